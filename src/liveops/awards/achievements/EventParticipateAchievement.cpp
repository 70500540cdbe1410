/*
 * Follows live events from launch to finish and adds one to the achievement for each event or
 * tournament that ends. A launched event is first stored with its finish date, and only a stored
 * event can be counted later. The ids already counted are stored too, which keeps a repeated
 * finish from counting twice. Events whose date is still unknown are looked up again by a routine
 * until each has a date or has finished.
 */
#include "liveops/awards/achievements/EventParticipateAchievement.h"

#include "core/threading/RoutineManager.h"
#include "liveops/awards/AwardTime.h"
#include "liveops/awards/achievements/AchievementKinds.h"

namespace vellicor::awards {

EventParticipateAchievement::EventParticipateAchievement(std::vector<std::string> achievementIds,
                                                         const AwardsManager& awards, Ref<IParticipationEvents> events,
                                                         Ref<IParticipationTournaments> tournaments,
                                                         storage::LocalStorage& storage)
    : CommonAchievement(std::move(achievementIds)),
      _file(OpenAchievementsFile<EventParticipateData>(storage)),
      _events(std::move(events)) {
    // A player from before this record has taken part at least once for each award.
    const auto counted = static_cast<int>(_file->Data()->SortedParticipatedIdHashes.size());
    // The registry isn't listening yet at this point. It later compares this value with the saved
    // one and keeps the larger.
    SetValue(static_cast<float>(counted > 0 ? counted : AwardsAchievement::Count(awards, false)));
    if (_events->IsEnabled()) {
        _events->EventLaunched.Add(this, &EventParticipateAchievement::OnEventLaunched);
        _events->EventFinished.Add(this, &EventParticipateAchievement::OnEventFinished);
    }
    InitializeTournaments(tournaments);
}

void EventParticipateAchievement::InitializeTournaments(const Ref<IParticipationTournaments>& tournaments) {
    // The flag is set only after the other checks have passed, so a call with null or disabled
    // tournaments leaves room for a later one, while a second successful call can't subscribe
    // twice.
    if (!tournaments || !tournaments->IsEnabled() || std::exchange(_hasTournaments, true)) return;
    tournaments->OnTournamentFinished.AddCall(this,
                                              [this](const std::string& id) { CountParticipation(StringHash(id)); });
}

// The events start before this one, and those whose content is on the device have launched by now.
void EventParticipateAchievement::NoteRunningEvents() {
    const auto running = _events->GetRunningEvents();
    if (!running) return;
    for (const auto& [eventId, date] : *running) {
        const uint32_t* noted = _file->Data()->FinishDateUnixSecByLaunchedEventId.Find(eventId);
        // Comparing first avoids a file write for every running event whose date is unchanged.
        if (!noted || *noted != date) StoreFinishDate(eventId, date);
    }
}

void EventParticipateAchievement::CheckRecordedEvents() {
    // This has to be a copy, because OnEventFinished erases from the map during the loop.
    const auto recorded = _file->Data()->FinishDateUnixSecByLaunchedEventId;
    for (const auto& [eventId, date] : recorded) {
        if (date == 0) {
            _eventsWithoutDate.insert(eventId);
        } else if (AwardTimeNow() >= date) {
            OnEventFinished(eventId);
        }
    }
    // Comes after the loop, so an event whose old date has passed is counted before a new date can
    // replace it.
    NoteRunningEvents();
    StartRecheck();
}

void EventParticipateAchievement::OnEventLaunched(uint32_t eventId) {
    const auto running = _events->GetRunningEvents();
    if (!running) return;
    const uint32_t* date = running->Find(eventId);
    // The event is stored even without a date, or its finish would not be counted.
    StoreFinishDate(eventId, date ? *date : 0);
    if (date) return;
    _eventsWithoutDate.insert(eventId);
    StartRecheck();
}

void EventParticipateAchievement::OnEventFinished(uint32_t eventId) {
    _eventsWithoutDate.erase(eventId);
    // Erasing doubles as the check: an event that was never stored, or has finished already,
    // erases nothing and isn't counted.
    if (_file->Data()->FinishDateUnixSecByLaunchedEventId.erase(eventId))
        CountParticipation(static_cast<int32_t>(eventId));
}

void EventParticipateAchievement::StoreFinishDate(uint32_t eventId, uint32_t date) {
    _file->Data()->FinishDateUnixSecByLaunchedEventId[eventId] = date;
    _file->Write();
    _eventsWithoutDate.erase(eventId);
}

void EventParticipateAchievement::CountParticipation(int32_t hash) {
    std::vector<int32_t>& hashes = _file->Data()->SortedParticipatedIdHashes;
    const auto place = std::ranges::lower_bound(hashes, hash);
    // A known id ends here; otherwise the same position is where the new one keeps the list
    // sorted.
    if (place != hashes.end() && *place == hash) return;
    hashes.insert(place, hash);
    _file->Write();
    IncrementValue(1);
}

void EventParticipateAchievement::StartRecheck() {
    // The flag allows one routine at a time, and that one also picks up ids added while it waits.
    if (!_eventsWithoutDate.empty() && !std::exchange(_isRechecking, true))
        RoutineManager::Instance()->StartCor(Recheck(this));
}

// If the events can't tell what is running, it gives up for this run.
Routine EventParticipateAchievement::Recheck(Ref<EventParticipateAchievement> self) {
    while (!self->_eventsWithoutDate.empty()) {
        co_await WaitReal(10);
        // The object may have gone during the wait, so self is tested before it is used.
        const auto running = self ? self->_events->GetRunningEvents() : std::nullopt;
        if (!running) co_return;
        for (const auto& [eventId, date] : *running) {
            if (self->_eventsWithoutDate.contains(eventId)) self->StoreFinishDate(eventId, date);
        }
    }
    self->_isRechecking = false;
}

}  // namespace vellicor::awards
