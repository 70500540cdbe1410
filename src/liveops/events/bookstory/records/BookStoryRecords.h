/*
 * Defines the records that hold the book's flags, packages and progress, each with a Describe that
 * ties its fields to numbers. An EventProgressModel belongs to one event and holds an
 * EventProgressVariantModel for each balance, so that progress under one balance stays apart from
 * that under another. MigrateDefaultVariant brings a record with a single progress into this form.
 * The field numbers and flag bits are part of what is stored, so changing one changes the meaning
 * of data already saved.
 */
#pragma once

#include "liveops/events/kit/lasting/LastingRecords.h"

// What the story book stores on the device.
namespace vellicor::bookstory {

using events::LevelsMode;

// Both enums use some of the same bits for different facts: IsPromoPopupShown is 2 here and 64 in
// the next one. A flag must therefore be tested only against the field that holds its own kind.
enum class BookStoryEventsDataFlags : uint64_t { IsTutorialHandShown = 1, IsPromoPopupShown = 2 };

// The two groups share one range of bits, because MigrateDefaultVariant copies an event's Flags
// whole into a variant. A bit used in both groups would change its meaning there. The bits from 1
// to 1024 are all taken, so the next free one is 2048.
enum class BookStoryEventDataFlags : uint64_t {
    // ---- Of an event ----
    IsWidgetShown = 1,
    IsAvatarPromotionPopupShown = 16,
    IsAvatarRewardPopupShown = 32,
    IsPromoPopupShown = 64,
    GradualConditionsPassed = 256,
    GradualAnimationShown = 512,
    GradualBannerAnimationShown = 1024,
    // ---- Of its progress under one balance ----
    NeedWidgetAnimation = 2,
    NeedWidgetBadge = 4,
    NeedWidgetBadgeAnimation = 8,
    IsLevelsModeSet = 128,
};

// Adds no fields of its own; it only gives the inherited ones their numbers in this record.
struct CommonModuleModel : events::LastingCommonData {
    static void Describe(auto& fields) {
        using Self = CommonModuleModel;
        fields.template Class<Self>(ClassId(2), ContainerId(2));
        fields("IsTutorialPopUpShown", &Self::IsTutorialPopUpShown, At(1));
        fields("CachedEvents", &Self::CachedEvents, At(2));
        fields("Version", &Self::Version, At(3));
        fields("Flags", &Self::Flags, At(4));
    }
};

// The numbers begin at 3 and need not be closed up: a field is known by its number, not by its
// position in the list.
struct EventPackagesModel : events::LastingPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<EventPackagesModel>(ClassId(5), ContainerId(5));
        fields("PackagesCurrent", &EventPackagesModel::PackagesCurrent, At(3), Array);
        fields("PackagesUpdate", &EventPackagesModel::PackagesUpdate, At(4));
    }
};

// The progress under one balance. An item is a level, a step of points or a piece, by the mode.
struct EventProgressVariantModel {
    int32_t EventProgress = -1;  // the index of the current item; -1 until a balance has been read
    float ItemProgress = 0;      // within that item, from 0 to 1
    std::string CurrentLevelId;
    uint32_t CurrentStage = 1;  // the piece of the chapter's picture that the item works towards
    // Counts from 1 like ProgressInfo::ChapterNumber, but its type holds no more than 255.
    uint8_t CurrentChapter = 1;
    // The last finished item that the screen has shown, and how much of the next one; then the same for the cards.
    int32_t LastAwardedEventProgress = -1;
    // This pair counts finished items, whereas EventProgress points at the current one. So 2 with
    // 0.5 here is the same place as EventProgress 3 with ItemProgress 0.5, and the defaults, -1
    // with 0, mean that nothing has been shown yet.
    float LastAwardedItemProgress = 0;
    int32_t LastAwardedOnWidgetEventProgress = -1;
    float LastAwardedOnWidgetItemProgress = 0;
    uint64_t Flags = 0;
    // The type is written with its namespace because the member has the same name, which would
    // otherwise change meaning inside the struct.
    events::LevelsMode LevelsMode = events::LevelsMode::Default;
    uint32_t Currency = 0;

    bool Has(BookStoryEventDataFlags flag) const { return events::HasBits(Flags, flag); }
    void Set(BookStoryEventDataFlags flag, bool isOn = true) { events::SetBits(Flags, flag, isOn); }

    static void Describe(auto& fields) {
        using Self = EventProgressVariantModel;
        // It has no container id, unlike the other records here, and is stored as a value in
        // EventProgressModel::VariantProgress.
        fields.template Class<Self>(ClassId(14));
        fields("ItemProgress", &Self::ItemProgress, At(1));
        fields("CurrentLevelId", &Self::CurrentLevelId, At(2));
        fields("CurrentStage", &Self::CurrentStage, At(3));
        fields("CurrentChapter", &Self::CurrentChapter, At(4));
        fields("LastAwardedEventProgress", &Self::LastAwardedEventProgress, At(5));
        fields("Flags", &Self::Flags, At(6));
        fields("EventProgress", &Self::EventProgress, At(7));
        fields("LevelsMode", &Self::LevelsMode, At(8));
        fields("LastAwardedOnWidgetEventProgress", &Self::LastAwardedOnWidgetEventProgress, At(9));
        fields("LastAwardedOnWidgetItemProgress", &Self::LastAwardedOnWidgetItemProgress, At(10));
        fields("LastAwardedItemProgress", &Self::LastAwardedItemProgress, At(11));
        fields("Currency", &Self::Currency, At(12));
    }
};

struct EventProgressModel : events::LastingProgressData {
    bool IsDisappearedFromConfig = false;
    bool IsWinPopupShown = false;
    bool IsCompleted = false;
    bool WasSegmentSet = false;
    OrderedMap<uint32_t, EventProgressVariantModel> VariantProgress;  // by the index of the balance

    // Older versions had one progress only, and kept it here.
    float CurrentItemProgress = 0;
    std::string CurrentLevelId;
    uint32_t CurrentStage = 1;
    uint8_t CurrentChapter = 1;
    int32_t LastAwardedEventProgress = -1;

    // Has to run after the record has been read, when the old fields have their stored values.
    // Once entry 0 exists it does nothing, so repeated calls cannot overwrite newer progress with
    // the old fields, which keep their values. For a fresh record it creates an entry at the start
    // of the book.
    void MigrateDefaultVariant() {
        if (VariantProgress.contains(0)) return;
        // Fields not named here take their defaults: EventProgress is -1, the mode is Default and
        // Currency is 0. The names must follow the order of declaration, as C++ requires of
        // designated initializers.
        VariantProgress[0] = {.ItemProgress = CurrentItemProgress,
                              .CurrentLevelId = CurrentLevelId,
                              .CurrentStage = CurrentStage,
                              .CurrentChapter = CurrentChapter,
                              .LastAwardedEventProgress = LastAwardedEventProgress,
                              .Flags = Flags};
    }

    static void Describe(auto& fields) {
        using Self = EventProgressModel;
        fields.template Class<Self>(ClassId(3), ContainerId(3));
        fields("State", &Self::State, At(1));
        fields("StartTime", &Self::StartTime, At(2));
        fields("FinishTime", &Self::FinishTime, At(3));
        // Numbers 4 to 8 belong to the old single progress. They must stay described, or
        // MigrateDefaultVariant would find only defaults to copy, and they must not be given to
        // other fields.
        fields("CurrentItemProgress", &Self::CurrentItemProgress, At(4));
        fields("CurrentLevelId", &Self::CurrentLevelId, At(5));
        fields("CurrentStage", &Self::CurrentStage, At(6));
        fields("CurrentChapter", &Self::CurrentChapter, At(7));
        fields("LastAwardedEventProgress", &Self::LastAwardedEventProgress, At(8));
        fields("ContentSegment", &Self::ContentSegment, At(9));
        fields("OnboardingValue", &Self::OnboardingValue, At(10));
        fields("IsBannerShown", &Self::IsBannerShown, At(11));
        fields("IsDisappearedFromConfig", &Self::IsDisappearedFromConfig, At(12));
        fields("IsFinishPopupShown", &Self::IsFinishPopupShown, At(13));
        fields("IsWinPopupShown", &Self::IsWinPopupShown, At(14));
        fields("IsCompleted", &Self::IsCompleted, At(15));
        fields("IsEventScreenShown", &Self::IsEventScreenShown, At(16));
        fields("WasSegmentSet", &Self::WasSegmentSet, At(17));
        fields("Flags", &Self::Flags, At(18));
        fields("VariantIndex", &Self::VariantIndex, At(19));
        fields("BalanceIndex", &Self::BalanceIndex, At(20));
        // New progress goes under a number of its own, so it can be stored beside the old fields
        // without changing how they are read.
        fields("VariantProgress", &Self::VariantProgress, At(21));
        fields("GradualLaunchShownValues", &Self::GradualLaunchShownValues, At(22));
    }
};

}  // namespace vellicor::bookstory
