#pragma once

#include <optional>
#include <set>

#include "engine/Routine.h"
#include "liveops/awards/achievements/AchievementsRecords.h"
#include "liveops/awards/achievements/EAchievement.h"

namespace vellicor::awards {

class AwardsManager;

// What the achievement needs of the live events. Without them it is switched off.
class IParticipationEvents : public Object {
public:
    using FinishDates = OrderedMap<uint32_t, uint32_t>;  // event id to local seconds since 1970

    virtual bool IsEnabled() const { return false; }
    virtual std::optional<FinishDates> GetRunningEvents() const { return std::nullopt; }  // empty if it can't tell

    Event<uint32_t> EventLaunched, EventFinished;  // with the event's id
};

// The same of the tournaments.
class IParticipationTournaments : public Object {
public:
    virtual bool IsEnabled() const { return false; }

    Event<const std::string&> OnTournamentFinished;  // with the tournament's id
};

// Counts each event and tournament once, when it ends after the player has seen it running. An event that has ended
// while the game was closed counts at the next start.
class EventParticipateAchievement final : public CommonAchievement {
public:
    // The tournaments may be null, and may follow later.
    EventParticipateAchievement(std::vector<std::string> achievementIds, const AwardsManager& awards,
                                Ref<IParticipationEvents> events, Ref<IParticipationTournaments> tournaments,
                                storage::LocalStorage& storage);
    std::string TypeId() const override { return "ach_events_participate"; }
    void InitializeTournaments(const Ref<IParticipationTournaments>& tournaments);

    // Call it once the registry has restored the saved value, which would otherwise swallow what this adds.
    void CheckRecordedEvents();

private:
    void NoteRunningEvents();
    void OnEventLaunched(uint32_t eventId);
    void OnEventFinished(uint32_t eventId);
    void StoreFinishDate(uint32_t eventId, uint32_t date);
    void CountParticipation(int32_t hash);
    void StartRecheck();
    static Routine Recheck(Ref<EventParticipateAchievement> self);

    AchievementsFile<EventParticipateData> _file;
    Ref<IParticipationEvents> _events;
    std::set<uint32_t> _eventsWithoutDate;
    bool _isRechecking = false;
    bool _hasTournaments = false;
};

}  // namespace vellicor::awards
