/*
 * Moves event records between the cached, pre-removed and finished lists and answers questions
 * about an event's past from them. Place keeps an event in one list at a time, and the public
 * operations build on it. Since the lists are spread over two files, each operation must save the
 * file of every list that it has changed; Place and GetMetaData leave that to their callers.
 */
#include "liveops/events/kit/EventLedger.h"

#include <set>

namespace vellicor::events {

namespace {

constexpr EventLedger::List LedgerLists[] = {EventLedger::List::Cached, EventLedger::List::PreRemoved,
                                             EventLedger::List::Finished};

}  // namespace

EventLedger::MetaPointer EventLedger::FindAnywhere(uint32_t eventId) const {
    for (List list : LedgerLists) {
        if (MetaPointer meta = Find(list, eventId)) return meta;
    }
    return nullptr;
}

void EventLedger::Save(const EventMeta& meta) {
    // Compares the record itself, not just its id: a different record with the same id doesn't
    // count as the finished one.
    Find(List::Finished, meta.EventId).get() == &meta ? SaveFinished() : SaveCommon();
}

void EventLedger::Place(MetaPointer meta, List list) {
    // Removing by id also drops any other record of this event. The pointer is held by value, so
    // the record outlives its removal from the lists.
    for (List any : LedgerLists) Remove(any, meta->EventId);
    Append(list, std::move(meta));
}

EventLedger::MetaPointer EventLedger::GetMetaData(const MasterConfigEvent& config, bool& isNew) {
    MetaPointer meta = Find(List::Cached, config.Id());
    isNew = !meta;
    if (isNew) {
        meta = NewMeta();
        meta->EventId = config.Id();
        meta->Packages().Current = config.Packages;
        Append(List::Cached, meta);
    }
    meta->ClearFlag(EventFlag::AppearedFromSync);  // the configuration knows it now, and may withdraw it again
    meta->Adopt(config);
    return meta;
}

StoredEventState EventLedger::GetStoredState(uint32_t eventId) const {
    const MetaPointer meta = FindAnywhere(eventId);
    // Asked first, since a record in the finished list may also be marked as removed, and such an
    // event can still come back. An event with no record at all counts as Present.
    if (meta && meta->HasFlag(EventFlag::RemovedFromConfig)) return StoredEventState::Removed;
    return meta && meta == Find(List::Finished, eventId) ? StoredEventState::FullyFinished : StoredEventState::Present;
}

uint32_t EventLedger::GetFinishedCount(bool onlyWon) const {
    // A set, so that an event found in two lists counts once.
    std::set<uint32_t> ids;
    for (List list : LedgerLists) {
        for (const MetaPointer& meta : Items(list)) {
            const bool isOver =
                meta->GeneralState == GeneralState::Finished || meta->HasFlag(EventFlag::RemovedFromConfig);
            if (isOver && (!onlyWon || meta->FinishReason == FinishReason::Complete)) ids.insert(meta->EventId);
        }
    }
    return static_cast<uint32_t>(ids.size());
}

EventLedger::Metas EventLedger::SetRemoved(const std::vector<MasterConfigEvent>& presentedConfigs) {
    // This is a copy, so Place can change the cached list while the loop below runs.
    Metas removed = Items(List::Cached);
    // An event from another device may be missing from a configuration that was asked for before it was known here.
    std::erase_if(removed, [&](const MetaPointer& meta) {
        // An event from another device is spared only if the configuration has some events. An
        // empty one removes every cached event.
        return std::ranges::count(presentedConfigs, meta->EventId, &MasterConfigEvent::Id) > 0 ||
               (meta->HasFlag(EventFlag::AppearedFromSync) && !presentedConfigs.empty());
    });
    for (const MetaPointer& meta : removed) {
        meta->TransformToFinished(true);
        Place(meta, List::PreRemoved);
    }
    if (!removed.empty()) SaveCommon();
    return removed;
}

// A record that moves between the two files is written to its new one first, so that a kill in between doesn't lose it.
void EventLedger::RestoreRemoved(uint32_t eventId) {
    const MetaPointer meta = FindAnywhere(eventId);
    if (!meta || !meta->HasFlag(EventFlag::RemovedFromConfig)) return;
    // Must be read before Place, which takes the record out of the finished list.
    const bool wasFinished = Find(List::Finished, eventId) != nullptr;
    meta->TransformToActual();
    Place(meta, List::Cached);
    SaveCommon();
    if (wasFinished) SaveFinished();
}

void EventLedger::PreRemove(const MetaPointer& meta) {
    // A finished record stays in its list, and Save then picks the file that holds it.
    if (meta != Find(List::Finished, meta->EventId)) Place(meta, List::PreRemoved);
    Save(*meta);
}

void EventLedger::Finish(const Metas& metas) {
    if (metas.empty()) return;
    for (const MetaPointer& meta : metas) Place(meta, List::Finished);
    SaveFinished();
    SaveCommon();
}

}  // namespace vellicor::events
