/*
 * Holds the module's tunable values as plain structs nested in one asset, TodaysGoalsSettings. The
 * Describe functions pair a stored field name with a member, and the initialisers give the value
 * that a new object starts with. Some values are merely defaults for the remote configuration,
 * which can replace them when the module is initialised.
 */
#pragma once

#include <algorithm>

#include "engine/assets/Asset.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::goals {

// The remote "tdg_game_banner_type" is cast straight to this enum, so the numbers must stay as
// they are.
enum class TodaysGoalsGameBannerType : int32_t { Disabled = 0, Tongue = 1, Toast = 2 };

// The banner that shows the goals during a level.
struct TodaysGoalsGameBannerSettings {
    // The quoted names, not the members' names, identify the fields, so a member can be renamed
    // freely while its string has to stay. A new member needs its own line here to be described.
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsGameBannerSettings>();
        fields("defaultBannerType", &TodaysGoalsGameBannerSettings::DefaultBannerType);
        fields("toastView", &TodaysGoalsGameBannerSettings::ToastView);
        fields("tongueView", &TodaysGoalsGameBannerSettings::TongueView);
        fields("showOnGoalReached", &TodaysGoalsGameBannerSettings::ShowOnGoalReached);
        fields("showOnPercentReached", &TodaysGoalsGameBannerSettings::ShowOnPercentReached);
        fields("showOnTimeoutReached", &TodaysGoalsGameBannerSettings::ShowOnTimeoutReached);
        fields("showInterval", &TodaysGoalsGameBannerSettings::ShowInterval);
        fields("showDuration", &TodaysGoalsGameBannerSettings::ShowDuration);
    }

    // Used as the default when the remote banner type is read, so the remote value wins over it.
    TodaysGoalsGameBannerType DefaultBannerType = TodaysGoalsGameBannerType::Disabled;
    std::shared_ptr<Template> ToastView, TongueView;
    bool ShowOnGoalReached = true;
    bool ShowOnPercentReached = true;            // when the progress crosses a block of the bar
    bool ShowOnTimeoutReached = true;            // whenever ShowInterval has passed
    // By default, ten minutes between showings and two seconds on screen.
    float ShowInterval = 600, ShowDuration = 2;  // seconds
};

// How the reward popup shows one kind of item.
struct TodaysGoalsRewardPopupPageSettings {
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsRewardPopupPageSettings>();
        fields("name", &TodaysGoalsRewardPopupPageSettings::Name);
        fields("pageView", &TodaysGoalsRewardPopupPageSettings::PageView);
        fields("isCountable", &TodaysGoalsRewardPopupPageSettings::IsCountable);
        fields("isTopCounterEnabled", &TodaysGoalsRewardPopupPageSettings::IsTopCounterEnabled);
        fields("itemIcon", &TodaysGoalsRewardPopupPageSettings::ItemIcon);
        fields("itemFlyingIcon", &TodaysGoalsRewardPopupPageSettings::ItemFlyingIcon);
    }

    // FindPage compares this exactly, including upper and lower case.
    std::string Name;  // of the item
    std::shared_ptr<Template> PageView;
    bool IsCountable = false, IsTopCounterEnabled = false;
    std::shared_ptr<Sprite> ItemIcon, ItemFlyingIcon;
};

struct TodaysGoalsRewardPopupSettings {
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsRewardPopupSettings>();
        fields("pageSettings", &TodaysGoalsRewardPopupSettings::PageSettings);
    }

    // The first match wins if a name occurs twice, and an unlisted name gives null. The pointer
    // leads into PageSettings, so it must not be kept across changes to that vector.
    const TodaysGoalsRewardPopupPageSettings* FindPage(std::string_view itemName) const {  // may return null
        const auto page = std::ranges::find(PageSettings, itemName, &TodaysGoalsRewardPopupPageSettings::Name);
        return page == PageSettings.end() ? nullptr : &*page;
    }

    std::vector<TodaysGoalsRewardPopupPageSettings> PageSettings;
};

struct TodaysGoalsProgressBarSettings {
    // Three of these add up to 99.99 and not 100, so a sum of the blocks must not be compared with
    // exactly 100.
    static constexpr float OneThird = 33.33f;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsProgressBarSettings>();
        fields("blockPercents", &TodaysGoalsProgressBarSettings::BlockPercents);
    }

    // One entry for one block of the bar, in percent; the default is three equal blocks.
    std::vector<float> BlockPercents{OneThird, OneThird, OneThird};  // used unless the balance has its own
};

struct TodaysGoalsUiSettings {
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsUiSettings>();
        fields("isOverrideSorting", &TodaysGoalsUiSettings::IsOverrideSorting);
        fields("sortingIndex", &TodaysGoalsUiSettings::SortingIndex);
        fields("canShowWhatsNewPopup", &TodaysGoalsUiSettings::CanShowWhatsNewPopup);
        fields("rewardPopupSettings", &TodaysGoalsUiSettings::RewardPopupSettings);
        fields("progressBarSettings", &TodaysGoalsUiSettings::ProgressBarSettings);
        fields("gameBannerSettings", &TodaysGoalsUiSettings::GameBannerSettings);
        fields("secretLevelFlareInterval", &TodaysGoalsUiSettings::SecretLevelFlareInterval);
    }

    bool IsOverrideSorting = false;  // of the two error popups
    int SortingIndex = 0;
    bool CanShowWhatsNewPopup = false;
    TodaysGoalsRewardPopupSettings RewardPopupSettings;
    TodaysGoalsProgressBarSettings ProgressBarSettings;
    TodaysGoalsGameBannerSettings GameBannerSettings;
    float SecretLevelFlareInterval = 5;  // seconds
};

// Handed over by the host as a shared pointer, which the root's record and the parameters provider
// both hold, so a change made here at run time is seen by both.
class TodaysGoalsSettings : public Asset {
public:
    static constexpr const char* Shipped = "goals/Settings";

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsSettings, Asset>();
        fields("url", &TodaysGoalsSettings::Url);
        fields("developmentUrl", &TodaysGoalsSettings::DevelopmentUrl);
        fields("requestTimeoutBalance", &TodaysGoalsSettings::RequestTimeoutBalance);
        fields("requestTimeoutContent", &TodaysGoalsSettings::RequestTimeoutContent);
        fields("useOwnRetryDelays", &TodaysGoalsSettings::UseOwnRetryDelays);
        fields("retryDelays", &TodaysGoalsSettings::RetryDelays);
        fields("isEnabledByDefault", &TodaysGoalsSettings::IsEnabledByDefault);
        fields("isSilentMode", &TodaysGoalsSettings::IsSilentMode);
        fields("uiSettings", &TodaysGoalsSettings::UiSettings);
    }

    // No value and an empty list are different answers. With UseOwnRetryDelays off the result has
    // no value, even if RetryDelays is filled; with it on, an empty RetryDelays is returned as an
    // empty list.
    std::optional<std::vector<int>> OverrideRetryDelays() const {
        return UseOwnRetryDelays ? std::optional(RetryDelays) : std::nullopt;
    }

    std::string Url, DevelopmentUrl;
    int RequestTimeoutBalance = 10;  // seconds, for both requests to the service
    int RequestTimeoutContent = 10;  // seconds, for a package
    bool UseOwnRetryDelays = false;
    std::vector<int> RetryDelays;
    // Also decides how the remote number is read: when true, anything but 0 keeps the module on;
    // when false, nothing but 1 turns it on.
    bool IsEnabledByDefault = true;  // the default of "tdg_enabled"
    // Starts as true, so the module stays hidden until the asset or the remote value says
    // otherwise.
    bool IsSilentMode = true;        // the default of "tdg_silent"
    TodaysGoalsUiSettings UiSettings;
};

}  // namespace vellicor::goals
