#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "liveops/events/core/EventPlayRequest.h"
#include "liveops/events/core/records/MasterConfig.h"
#include "liveops/events/kit/EventFlag.h"

// What the records of the lasting types have in common. The types store these fields under different indices, so each
// derives its records from these and describes all fields itself.
namespace vellicor::events {

enum class LastingState : uint8_t {
    New,
    Wait,  // for its start conditions
    Active,
    Completed,  // the player has won it, and its time is not over
    Finished,   // its time is over, and the player has yet to see that
    FullyFinished,
    DisappearedFromConfig,
};

inline bool IsTerminal(LastingState state) {
    return state >= LastingState::FullyFinished;
}

// What moves an event on.
enum class LevelsMode : uint8_t {
    Default,      // each of its own levels
    AnyLevel,     // each counted level of the main game
    ScorePoints,  // the points scored in these
    Currency,     // what these pay, once it is spent on the event's screen
};

inline bool IsKnown(LevelsMode mode) {
    return mode <= LevelsMode::Currency;
}

inline EventLevelMode ToEventLevelMode(LevelsMode mode) {
    if (mode == LevelsMode::AnyLevel || mode == LevelsMode::Currency) return EventLevelMode::Any;
    return mode == LevelsMode::ScorePoints ? EventLevelMode::ScorePoints : EventLevelMode::Self;
}

// A stored word of flags keeps the bits that this version doesn't know.
template <class Flag>
bool HasBits(uint64_t word, Flag flag) {
    return (word & static_cast<uint64_t>(flag)) == static_cast<uint64_t>(flag);
}
template <class Flag>
void SetBits(uint64_t& word, Flag flag, bool isOn = true) {
    word = isOn ? word | static_cast<uint64_t>(flag) : word & ~static_cast<uint64_t>(flag);
}

struct CachedEventModel {
    uint32_t EventId = 0;
    LastingState State = LastingState::New;

    static void Describe(auto& fields) {
        fields.template Class<CachedEventModel>(ClassId(4));
        fields("EventId", &CachedEventModel::EventId, At(1));
        fields("State", &CachedEventModel::State, At(2));
    }
};

// The record of a type as a whole.
struct LastingCommonData {
    static constexpr uint64_t PromoPopupShown = 2;  // among the flags

    bool IsTutorialPopUpShown = false;
    std::vector<CachedEventModel> CachedEvents;  // every event that this device has met, with its last state
    std::string Version;                         // of the module that last opened the record
    uint64_t Flags = 0;
};

// Times are seconds since 1970 on the device's own clock, and 0 until the event starts.
struct LastingProgressData {
    LastingState State = LastingState::New;
    uint32_t StartTime = 0, FinishTime = 0;
    uint32_t ContentSegment = 0;
    uint32_t OnboardingValue = 0;
    bool IsBannerShown = false, IsEventScreenShown = false, IsFinishPopupShown = false;
    uint64_t Flags = 0;
    uint32_t VariantIndex = 0;  // the game's A/B variant that was applied last
    uint32_t BalanceIndex = 0;  // the balance that the package has for it; each balance has a progress of its own
    ShownValues GradualLaunchShownValues;
};

struct LastingPackagesData {
    EventPackageList PackagesCurrent;  // one of each package type
    EventPackageList PackagesUpdate;   // newer versions, which replace them at the next start
};

}  // namespace vellicor::events
