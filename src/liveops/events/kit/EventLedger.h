#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "liveops/events/core/common/CommonEventsProcessorBase.h"
#include "liveops/events/kit/EventMeta.h"
#include "liveops/events/kit/EventRecordFile.h"

namespace vellicor::events {

// Knows every event that a timed type has met on this device. An event's record lies in one of three lists:
//
//     Cached       the event may run
//     PreRemoved   its finish popup was shown, or it left the configuration; the next start clears it away
//     Finished     it is over for good, unless it was only removed from the configuration and comes back
//
// The first two are in the common record, the third is in the finish record. EventLedgerOf supplies these.
class EventLedger {
public:
    enum class List { Cached, PreRemoved, Finished };
    using MetaPointer = std::shared_ptr<EventMeta>;
    using Metas = std::vector<MetaPointer>;

    virtual ~EventLedger() = default;

    virtual std::string& Version() = 0;
    virtual uint64_t& CommonFlags() = 0;
    virtual bool IsNew() const = 0;
    virtual void SaveCommon() = 0;
    virtual void SaveFinished() = 0;
    void Save(const EventMeta& meta);  // the file that holds this record

    virtual Metas Items(List list) const = 0;
    virtual MetaPointer Find(List list, uint32_t eventId) const = 0;
    MetaPointer FindAnywhere(uint32_t eventId) const;
    // Moves a record to the end of a list, out of whichever list held its event. Saves nothing.
    void Place(MetaPointer meta, List list);

    virtual MetaPointer NewMeta() const = 0;  // it lies in no list
    // Returns the event's cached record, or caches a new one. Saves nothing.
    MetaPointer GetMetaData(const MasterConfigEvent& config, bool& isNew);
    StoredEventState GetStoredState(uint32_t eventId) const;
    uint32_t GetFinishedCount(bool onlyWon) const;

    // These save what they change. The first returns the records that it has marked.
    Metas SetRemoved(const std::vector<MasterConfigEvent>& presentedConfigs);
    void RestoreRemoved(uint32_t eventId);
    void PreRemove(const MetaPointer& meta);
    void Finish(const Metas& metas);

protected:
    virtual void Append(List list, MetaPointer meta) = 0;
    virtual void Remove(List list, uint32_t eventId) = 0;
};

// The ledger over a type's own records, which derive from CommonDataOf and FinishDataOf.
template <class CommonRecord, class FinishRecord>
class EventLedgerOf final : public EventLedger {
public:
    EventLedgerOf(KitController& controller, uint32_t typeId)
        : _common(controller, RecordPlace::Common(typeId)), _finish(controller, RecordPlace::Finish(typeId)) {}

    CommonRecord& Common() const { return *_common; }

    std::string& Version() override { return _common->Version; }
    uint64_t& CommonFlags() override { return _common->Flags; }
    bool IsNew() const override { return _common.IsNew(); }
    void SaveCommon() override { _common.Save(); }
    void SaveFinished() override { _finish.Save(); }
    Metas Items(List list) const override { return {Stored(list).begin(), Stored(list).end()}; }
    MetaPointer Find(List list, uint32_t eventId) const override {
        const auto found = std::ranges::find(Stored(list), eventId, &Meta::EventId);
        return found == Stored(list).end() ? nullptr : *found;
    }

private:
    using Meta = typename FinishRecord::MetaRecord;

    std::vector<std::shared_ptr<Meta>>& Stored(List list) const {
        if (list == List::Finished) return _finish->FinishedEvents;
        return list == List::Cached ? _common->CachedEvents : _common->PreRemovedEvents;
    }
    MetaPointer NewMeta() const override { return std::make_shared<Meta>(); }
    void Append(List list, MetaPointer meta) override { Stored(list).push_back(std::static_pointer_cast<Meta>(meta)); }
    void Remove(List list, uint32_t eventId) override {
        std::erase_if(Stored(list), [eventId](const auto& meta) { return meta->EventId == eventId; });
    }

    EventRecordFile<CommonRecord> _common;
    EventRecordFile<FinishRecord> _finish;
};

}  // namespace vellicor::events
