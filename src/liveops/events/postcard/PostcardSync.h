#pragma once

#include "engine/Object.h"
#include "liveops/events/postcard/PostcardRecords.h"
#include "storage/Bytes.h"

namespace vellicor::postcard {

class PostcardController;
class PostcardEvent;

// Makes the cloud's copy of the postcard events, and merges such a copy back. Progress of one segment is joined cell by
// cell. Of two segments the one with the further progress stays, on both devices. An event that was won anywhere is over
// everywhere; its other ends are for each device's own clock and configuration to tell.
class PostcardSync : public Object {
public:
    static constexpr int16_t DataVersion = 1;

    explicit PostcardSync(PostcardController& controller);

    storage::Bytes GetData() const;
    // Returns what went wrong, or an empty text. What was merged before a failure stays merged.
    std::string SetData(storage::ByteView bytes, int16_t dataVersion) const;

private:
    std::string Apply(const PostcardSyncData& data) const;
    std::string ApplyCurrentEventsData(const std::vector<PostcardCurrentEventSyncData>& current) const;
    void ApplyToStoredEvent(const PostcardCurrentEventSyncData& synced) const;
    void HotApplySyncData(PostcardEvent& event, const PostcardCurrentEventSyncData& synced) const;
    void HotApplyProgress(PostcardEvent& event, const PostcardCurrentEventSyncData& own,
                          const PostcardCurrentEventSyncData& synced) const;
    bool SyncsLevelsInProgress() const;

    Ref<PostcardController> _controller;
};

}  // namespace vellicor::postcard
