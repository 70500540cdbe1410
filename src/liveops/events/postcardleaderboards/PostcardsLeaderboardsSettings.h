/*
 * Describes the data that designers supply for the race: the settings asset with the server
 * addresses and particle look, and the assets that come in an event's packages. Each type lists
 * its fields in a static Describe, which takes any visitor and pairs a text key with a member
 * pointer. The bundle data holds paths, while the leaderboard and widget settings hold the sprites
 * and templates themselves. Apart from MaterialOfParticles, there is no logic here.
 */
#pragma once

#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Material.h"
#include "engine/text/Font.h"
#include "liveops/events/kit/stages/StageAssets.h"

namespace vellicor::postcardleaderboards {

// Where the leaderboard server is. In the first address, {0} is the installation, {1} the user, {2} the event and {3}
// the stage.
struct PostcardsLeaderboardsBackendSettings {
    // The visitor is a template parameter, so one list of fields can serve whatever kind of
    // visitor is passed in. A member that is missing from the list is invisible to all of them.
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsBackendSettings;
        fields.template Class<Self>();
        // The keys differ from the member names here: "releaseUrl" fills ServerUrl and
        // "releaseTimestamp" fills TimestampUrl. Members can be renamed freely, but changing a key
        // breaks the match with data that uses it.
        fields("releaseUrl", &Self::ServerUrl);
        fields("releaseTimestamp", &Self::TimestampUrl);
    }

    // ServerUrl is a mask that is filled in for each stage request. TimestampUrl is used as it
    // stands, so placeholders in it would not be replaced.
    std::string ServerUrl, TimestampUrl;
};

struct LeaderboardsSettings {
    static void Describe(auto& fields) {
        fields.template Class<LeaderboardsSettings>();
        fields("particlesMaterial", &LeaderboardsSettings::ParticlesMaterial);
        fields("particlesMaterialShader", &LeaderboardsSettings::ParticlesMaterialShader);
        fields("enabledAutorotation", &LeaderboardsSettings::EnabledAutorotation);
        // A nested struct with its own Describe, so its two addresses sit one level deeper than
        // the fields around it.
        fields("backendSettings", &LeaderboardsSettings::BackendSettings);
        fields("regularFont", &LeaderboardsSettings::RegularFont);
        fields("mediumFont", &LeaderboardsSettings::MediumFont);
    }

    // The material and the shader name can be set independently, and MaterialOfParticles combines
    // them.
    AssetLink<Material> ParticlesMaterial;
    std::string ParticlesMaterialShader;
    bool EnabledAutorotation = false;
    PostcardsLeaderboardsBackendSettings BackendSettings;
    AssetLink<Font> RegularFont, MediumFont;  // for the players' names

    // Returns null if the templates' own materials are to stay.
    std::shared_ptr<Material> MaterialOfParticles() const {
        // There are four cases. With neither field set the result is null; with a material alone
        // it is a copy of it; with a shader alone it is a new material with that shader; with both
        // it is the copy with its shader replaced.
        if (ParticlesMaterial.IsEmpty() && ParticlesMaterialShader.empty()) return nullptr;
        // The linked material is copied because the next step may change its shader, and that
        // would otherwise alter the shared asset for everyone who uses it. Each call makes a new
        // material, so a caller with many particle systems should keep the result.
        const auto material =
            ParticlesMaterial.IsEmpty() ? Material::Make(Shader::Default()) : ParticlesMaterial.Get()->Copy();
        // Has to come after the material is made, since it replaces the shader that the copy or
        // the default brought along.
        if (!ParticlesMaterialShader.empty()) material->SetShader(Shader::Find(ParticlesMaterialShader));
        return material;
    }
};

class PostcardsLeaderboardsSettingsScriptable : public events::StageSettings {
public:
    static constexpr const char* Shipped = "events/PostcardsLeaderboardsSettings";

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsSettingsScriptable;
        // Names the base class as well as the type itself, as the other derived types here do.
        fields.template Class<Self, StageSettings>();
        fields("particlesSortingLayer", &Self::ParticlesSortingLayer);
        fields("leaderboardsSettings", &Self::Leaderboards);
    }

    std::string ParticlesSortingLayer;
    LeaderboardsSettings Leaderboards;
};

// ---- In an event's packages ----

class PostcardsLeaderboardsEventBannerData : public events::StageBannerData {
public:
    static void Describe(auto& fields) {
        // Adds no fields to the base, but still registers its own type.
        fields.template Class<PostcardsLeaderboardsEventBannerData, StageBannerData>();
    }
};

class PostcardsLeaderboardsEventBundleData : public events::StageBundleData {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsEventBundleData;
        fields.template Class<Self, StageBundleData>();
        fields("widgetSettingsPath", &Self::WidgetSettingsPath);
        fields("leaderboardScreenSettingsPath", &Self::LeaderboardScreenSettingsPath);
        fields("crownsScriptablePath", &Self::CrownsScriptablePath);
        fields("crownsPopupScriptablePath", &Self::CrownsPopupScriptablePath);
        fields("maintenanceContentPath", &Self::MaintenanceContentPath);
        fields("promoWidgetDataPath", &Self::PromoWidgetDataPath);
    }

    // These are paths and not assets, so holding the bundle data does not by itself hold what they
    // point to.
    std::string WidgetSettingsPath, LeaderboardScreenSettingsPath;
    std::string CrownsScriptablePath, CrownsPopupScriptablePath, MaintenanceContentPath, PromoWidgetDataPath;
};

class PostcardsLeaderboardsLeaderboardSettingsScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsLeaderboardSettingsScriptable;
        fields.template Class<Self, Asset>();
        fields("curtain", &Self::Curtain);
        fields("light", &Self::Light);
        fields("medals", &Self::Medals);
        fields("list", &Self::List);
        fields("content", &Self::Content);
    }

    // Shared pointers keep these assets alive for as long as the settings asset lives.
    std::shared_ptr<Sprite> Curtain, Light, Medals;
    std::shared_ptr<Template> List, Content;
};

class PostcardsLeaderboardsWidgetSettingsScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsWidgetSettingsScriptable;
        fields.template Class<Self, Asset>();
        fields("widgetEventScreen", &Self::WidgetEventScreen);
        fields("widgetWinScreen", &Self::WidgetWinScreen);
        fields("notStartedState", &Self::NotStartedState);
        fields("notInternetState", &Self::NotInternetState);
        fields("connectionState", &Self::ConnectionState);
        fields("generalState", &Self::GeneralState);
        fields("finishedState", &Self::FinishedState);
    }

    std::shared_ptr<Template> WidgetEventScreen, WidgetWinScreen;
    // One template for each state that the widget can be in, separate from the two templates above
    // for the screens it appears on.
    std::shared_ptr<Template> NotStartedState, NotInternetState, ConnectionState, GeneralState, FinishedState;
};

}  // namespace vellicor::postcardleaderboards
