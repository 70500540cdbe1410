/*
 * Defines what a postcard screen is set up with: a shared asset of templates, timings and layout
 * constants, and a bundle for one opening that refers to it. The screen parts call Arrange on the
 * asset without knowing the event type, and ScreenSettingsWithLayout passes that call to the
 * layout constants of the type. Copies of the bundle share the same event and asset.
 */
#pragma once

#include "engine/assets/Template.h"
#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/postcards/screen/ScreenLayout.h"
#include "liveops/events/postcards/views/PostcardWalletAnimationSettings.h"
#include "liveops/events/ui/EventUiSettings.h"

namespace vellicor::postcards {

// What an event's package says about its screen. Each type adds the constants of its own layout.
class PostcardEventScreenCreateSettings : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = PostcardEventScreenCreateSettings;
        fields.template Class<Self, Asset>();
        fields("stageView", &Self::StageView);
        fields("levelView", &Self::LevelView);
        fields("particleMaker", &Self::ParticleMaker);
        fields("walletAnimationSettings", &Self::WalletAnimationSettings);
    }

    std::shared_ptr<Template> StageView, LevelView;
    std::shared_ptr<Template> ParticleMaker;  // may be null
    // AnimationsOf hands out a pointer to this member together with the asset's shared pointer, so
    // whoever keeps the one must keep the other.
    PostcardWalletAnimationSettings WalletAnimationSettings;

    virtual ScreenLayout Arrange(const LayoutRoom& room) const = 0;
};

// Derived is the concrete asset, registered with the common base. Layout must offer an Arrange
// that can be called on a const object and takes the room.
template <class Derived, class Layout>
class ScreenSettingsWithLayout : public PostcardEventScreenCreateSettings {
public:
    static void Describe(auto& fields) {
        fields.template Class<Derived, PostcardEventScreenCreateSettings>();
        fields("dynamicConfiguratorSettings", &ScreenSettingsWithLayout::DynamicConfiguratorSettings);
    }

    Layout DynamicConfiguratorSettings;

    ScreenLayout Arrange(const LayoutRoom& room) const final { return DynamicConfiguratorSettings.Arrange(room); }
};

class PostcardEventScreenSettingsScriptable
    : public ScreenSettingsWithLayout<PostcardEventScreenSettingsScriptable,
                                      PostcardEventScreenDynamicConfiguratorSettings> {};

class PostcardsLeaderboardsEventScreenSettingsScriptable
    : public ScreenSettingsWithLayout<PostcardsLeaderboardsEventScreenSettingsScriptable,
                                      PostcardsLeaderboardsEventScreenDynamicConfiguratorSettings> {
public:
    PostcardsLeaderboardsEventScreenSettingsScriptable() {
        // These are set in the constructor, so they are in place before any described field is
        // filled in.
        WalletAnimationSettings.AdditionalSortingOrder = 100;
        WalletAnimationSettings.CountsDownByOnes = true;
    }
};

// What the screen is opened with.
struct PostcardEventScreenSettings {
    // Neither this nor the asset below may be null, as the screen parts use both without a check.
    std::shared_ptr<events::StageEvent> Ev;
    std::shared_ptr<const PostcardEventScreenCreateSettings> EventScreenSettings;
    std::string Placement;
    bool WithFade = true;
    bool IsFromWinScreen = false;  // the back button returns there
    events::SortingOverride Sorting;
    std::shared_ptr<Material> ConfettiMaterial;  // null leaves that of the template
};

}  // namespace vellicor::postcards
