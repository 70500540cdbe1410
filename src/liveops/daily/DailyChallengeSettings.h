/*
 * Holds the configuration of the daily challenge as assets. Each type lists its fields in
 * Describe, which pairs a stored name with a member, and the main settings link to the local
 * catalogue and the tutorial pages as assets of their own. Small accessors turn the raw fields
 * into what callers need: the banner for the device, its id and the first month of the calendar.
 */
#pragma once

#include "core/time/JexoId.h"
#include "engine/DateTime.h"
#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"
#include "engine/tween/Ease.h"
#include "liveops/daily/content/DailyChallengeMessages.h"

namespace vellicor::daily {

enum class DailyChallengeBackendPlatform { android, ios };

// The catalogue of the packs that come with the game.
class DailyChallengeLocalContentSettings : public Asset {
public:
    // The quoted names are independent of the members' names, as "response" and Response show. A
    // new member needs an entry here to be described along with the others.
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeLocalContentSettings, Asset>();
        fields("response", &DailyChallengeLocalContentSettings::Response);
        fields("Platform", &DailyChallengeLocalContentSettings::Platform);
        fields("Subfolder", &DailyChallengeLocalContentSettings::Subfolder);
    }

    // The same model that the content service's reply is parsed into.
    DailyChallengeBackendResponseModel Response;
    DailyChallengeBackendPlatform Platform = DailyChallengeBackendPlatform::android;
    std::string Subfolder;
};

// An asset of its own, which the settings reach through a link rather than hold directly.
class DailyChallengeTutorialPages : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeTutorialPages, Asset>();
        fields("Pages", &DailyChallengeTutorialPages::Pages);
    }

    std::vector<std::shared_ptr<Template>> Pages;
};

// The three numbers of a JexoId as plain described fields. BannerId() puts them together.
struct DailyChallengeBannerId {
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBannerId>();
        fields("SystemId", &DailyChallengeBannerId::SystemId);
        fields("SubsystemId", &DailyChallengeBannerId::SubsystemId);
        fields("ItemId", &DailyChallengeBannerId::ItemId);
    }

    uint32_t SystemId = 100002, SubsystemId = 0, ItemId = 0;
};

class DailyChallengeSettings : public Asset {
public:
    static constexpr const char* Shipped = "daily/Settings";

    // Several stored names differ from their members by more than case, such as "appIdAndroid" for
    // AppId and "apiReleaseUrl" for Url. When renaming a member, leave its string alone, or the
    // two no longer match what was stored.
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeSettings, Asset>();
        fields("UseOpenFade", &DailyChallengeSettings::UseOpenFade);
        fields("OpenFadeEase", &DailyChallengeSettings::OpenFadeEase);
        fields("OpenFadeDuration", &DailyChallengeSettings::OpenFadeDuration);
        fields("appIdAndroid", &DailyChallengeSettings::AppId);
        fields("useStaticData", &DailyChallengeSettings::UseStaticData);
        fields("monthBeforeInstallDate", &DailyChallengeSettings::MonthBeforeInstallDate);
        fields("installDateYear", &DailyChallengeSettings::InstallDateYear);
        fields("installDateMonth", &DailyChallengeSettings::InstallDateMonth);
        fields("requestTimeoutContent", &DailyChallengeSettings::RequestTimeoutContent);
        fields("apiReleaseUrl", &DailyChallengeSettings::Url);
        fields("useCustomImagesForDays", &DailyChallengeSettings::UseCustomImagesForDays);
        fields("tutorialPagesDefault3D", &DailyChallengeSettings::TutorialPages);
        fields("useCustomKiv", &DailyChallengeSettings::UseCustomKiv);
        fields("localContentSettingsAndroidProd", &DailyChallengeSettings::LocalContentSettings);
        fields("ClickSoundId", &DailyChallengeSettings::ClickSoundId);
        fields("dcBannerPrefabPhone", &DailyChallengeSettings::DcBannerPrefabPhone);
        fields("dcBannerPrefabTablet", &DailyChallengeSettings::DcBannerPrefabTablet);
        fields("bannerId", &DailyChallengeSettings::_bannerId);
    }

    // Returns a reference to the member itself, so copy the pointer if it must outlive these
    // settings. It is null if that kind of device has no template set.
    const std::shared_ptr<Template>& DcBannerPrefab() const;  // for this kind of device
    JexoId BannerId() const { return JexoId(_bannerId.SystemId, _bannerId.SubsystemId, _bannerId.ItemId); }
    // Returns a moment in the month with which a new player's calendar begins.
    DateTime FirstMonthOfNewPlayer() const;

    bool UseOpenFade = true;
    Ease OpenFadeEase = Ease::InOutQuad;
    float OpenFadeDuration = 0.3f;

    // The calendar begins either at a fixed month or some months before the installation.
    bool UseStaticData = false;
    // FirstMonthOfNewPlayer reads these two only while UseStaticData is true. The month counts
    // from 1 to 12.
    int InstallDateYear = 2021, InstallDateMonth = 1;
    // Read there only while UseStaticData is false. A 3 in January 2024 leads back to October
    // 2023.
    int MonthBeforeInstallDate = 3;

    // Goes out as text in a header of the catalogue request.
    int AppId = 0;  // at the content service
    // The base to which the request's path is joined. It may end with a slash or not.
    std::string Url;
    int RequestTimeoutContent = 0;  // seconds; 0 waits for ever
    bool UseCustomKiv = false;      // the host brings the levels itself, so no pack is needed
    AssetLink<DailyChallengeLocalContentSettings> LocalContentSettings;

    bool UseCustomImagesForDays = false;
    AssetLink<DailyChallengeTutorialPages> TutorialPages;
    std::string ClickSoundId;
    std::shared_ptr<Template> DcBannerPrefabPhone, DcBannerPrefabTablet;

private:
    DailyChallengeBannerId _bannerId;
};

}  // namespace vellicor::daily
