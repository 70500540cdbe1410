#pragma once

#include "liveops/events/preparation/records/PreparationBalance.h"

// What the preparation stores on the device.
namespace vellicor::preparation {

enum class PreparationEventFlags : uint64_t {
    NeedWidgetAnimation = 1,  // this one and the badge only speak of balance 0
    IsWidgetCompleted = 2,    // the card has played its completed state
    NeedBadgeOnWidget = 4,
    IsWin = 8,
    IsBannerHidden = 16,
    IsWidgetShown = 1024,
    IsSegmentSet = 2048,
    IsAvatarPromotionPopupShown = 4096,
    IsAvatarRewardPopupShown = 8192,
    IsPromoPopupShown = 16384,
    GradualConditionsPassed = 32768,
    GradualAnimationShown = 65536,
    GradualBannerAnimationShown = 131072,
    IsLastAwardedEventProgressMigrated = 262144,
};

enum class PreparationEventVariantFlags : uint64_t {
    NeedWidgetAnimation = 1,
    NeedBadgeOnWidget = 2,
    IsLastAwardedEventProgressMigrated = 4,
};

enum class PreparationEventPackagesFlags : uint64_t {
    BannerLoaded = 1,  // the arrival of these two has been reported
    ResourcesLoaded = 2,
    IsBalanceSet = 4,  // by an older version, which kept the balance in this record
    NeedCustomActionSheet = 16,
    IsLevelsModeMigrated = 64,
};

struct EventsPersistantData : events::LastingCommonData {
    bool IsPlayButtonPressed = false;

    static void Describe(auto& fields) {
        using Self = EventsPersistantData;
        fields.template Class<Self>(ClassId(2), ContainerId(2));
        fields("isTutorialPopUpShown", &Self::IsTutorialPopUpShown, At(1));
        fields("cachedEvents", &Self::CachedEvents, At(2));
        fields("isPlayButtonPressed", &Self::IsPlayButtonPressed, At(3));
        fields("version", &Self::Version, At(4));
        fields("additionalFlags", &Self::Flags, At(5));
    }
};

// The progress under one balance.
struct VariantProgress {
    int32_t EventProgress = 0;  // never beyond the last reward's range, also once the event is won
    std::string CurrentLevelId;
    float CurrentLevelProgress = 0;
    int32_t LastAwardedEventProgress = -1;  // that the screen has shown; then the same for the cards
    int32_t LastAwardedOnWidgetEventProgress = -1;
    events::LevelsMode LevelsMode = events::LevelsMode::Default;
    bool IsLevelsModeSet = false;
    uint32_t Currency = 0, CurrencyEarnedTotal = 0, CurrencySpentTotal = 0;
};

struct EventVariantPersistantData : VariantProgress {
    uint64_t Flags = 0;

    static void Describe(auto& fields) {
        using Self = EventVariantPersistantData;
        fields.template Class<Self>(ClassId(5));
        fields("currentLevelId", &Self::CurrentLevelId, At(1));
        fields("eventProgress", &Self::EventProgress, At(3));
        fields("lastAwardedEventProgress", &Self::LastAwardedEventProgress, At(4));
        fields("currentLevelProgress", &Self::CurrentLevelProgress, At(5));
        fields("lastAwardedOnWidgetEventProgress", &Self::LastAwardedOnWidgetEventProgress, At(6));
        fields("levelsMode", &Self::LevelsMode, At(7));
        fields("isLevelsModeSet", &Self::IsLevelsModeSet, At(8));
        fields("flags", &Self::Flags, At(9));
        fields("Currency", &Self::Currency, At(10));
        fields("CurrencyEarnedTotal", &Self::CurrencyEarnedTotal, At(11));
        fields("CurrencySpentTotal", &Self::CurrencySpentTotal, At(12));
    }
};

// The record of one event. It holds the progress under balance 0 itself, so read any progress through Variant().
struct EventPersistantData : events::LastingProgressData, VariantProgress {
    OrderedMap<uint32_t, EventVariantPersistantData> Variants;  // by the index of the balance
    std::string LastAwardedLevelId;                             // these two are only kept for older versions
    std::vector<uint32_t> VipModeItemsIndices;

    EventPersistantData() { EventProgress = -1; }  // older versions stored the current level, and no progress

    // The progress under the current balance. Another balance invalidates the reference.
    VariantProgress& Variant();
    const VariantProgress* FindVariant(uint32_t balanceIndex) const;

    bool HasFlag(PreparationEventFlags flag) const { return events::HasBits(Flags, flag); }
    void SetFlag(PreparationEventFlags flag, bool isOn = true) { events::SetBits(Flags, flag, isOn); }
    // These are for the flags that each balance has for itself.
    bool HasFlag(PreparationEventVariantFlags flag) const;
    void SetFlag(PreparationEventVariantFlags flag, bool isOn = true);

    void MigrateLastAwardedEventProgress();

    static void Describe(auto& fields) {
        using Self = EventPersistantData;
        fields.template Class<Self>(ClassId(3), ContainerId(3));
        fields("state", &Self::State, At(1));
        fields("startTime", &Self::StartTime, At(2));
        fields("finishTime", &Self::FinishTime, At(3));
        fields("isBannerShown", &Self::IsBannerShown, At(4));
        fields("currentLevelProgress", &Self::CurrentLevelProgress, At(5));
        fields("currentLevelId", &Self::CurrentLevelId, At(6));
        fields("lastAwardedLevelId", &Self::LastAwardedLevelId, At(7));
        fields("contentSegment", &Self::ContentSegment, At(8));
        fields("onboardingValue", &Self::OnboardingValue, At(9));
        fields("needSkipFinishPopup", &Self::IsFinishPopupShown, At(10));
        fields("isEventScreenShown", &Self::IsEventScreenShown, At(11));
        fields("eventProgress", &Self::EventProgress, At(12));
        fields("lastAwardedEventProgress", &Self::LastAwardedEventProgress, At(13));
        fields("additionalFlags", &Self::Flags, At(14));
        fields("vipModeItemsIndices", &Self::VipModeItemsIndices, At(15));
        fields("variantIndex", &Self::VariantIndex, At(16));
        fields("balanceIndex", &Self::BalanceIndex, At(17));
        fields("variants", &Self::Variants, At(18));
        fields("lastAwardedOnWidgetEventProgress", &Self::LastAwardedOnWidgetEventProgress, At(19));
        fields("levelsMode", &Self::LevelsMode, At(20));
        fields("isLevelsModeSet", &Self::IsLevelsModeSet, At(21));
        fields("GradualLaunchShownValues", &Self::GradualLaunchShownValues, At(22));
        fields("Currency", &Self::Currency, At(23));
        fields("CurrencyEarnedTotal", &Self::CurrencyEarnedTotal, At(24));
        fields("CurrencySpentTotal", &Self::CurrencySpentTotal, At(25));
    }
};

struct EventPackagesPersistantData : events::LastingPackagesData {
    EventBalance Balance;
    uint64_t Flags = 0;

    static void Describe(auto& fields) {
        using Self = EventPackagesPersistantData;
        fields.template Class<Self>(ClassId(5), ContainerId(5));
        fields("balance", &Self::Balance, At(2));
        fields("packagesCurrent", &Self::PackagesCurrent, At(3), Array);
        fields("packagesUpdate", &Self::PackagesUpdate, At(4));
        fields("flags", &Self::Flags, At(5));
    }
};

// The entry of an event as the service has sent it last.
struct EventConfigData {
    events::MasterConfigEvent Config{.Meta = events::MasterConfigEventMeta{}};

    static void Describe(auto& fields) {
        fields.template Class<EventConfigData>(ClassId(1), ContainerId(1));
        fields("config", &EventConfigData::Config, At(1));
    }
};

}  // namespace vellicor::preparation
