#pragma once

#include <vector>

#include "liveops/awards/records/AwardModels.h"
#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::events {

class KitEvent;

// The awards that an event's configuration promises. The stage matters only to a type that gives one for each stage.
class EventAwards {
public:
    using List = std::vector<MasterConfigEventAward>;

    explicit EventAwards(KitEvent& event) : _event(event) {}

    static List Pick(AwardPick pick, const List& awards, uint32_t stage);

    uint32_t Id(uint32_t stage = 0) const;  // 0 if there is no such award
    void Cache() const;                     // fetches the pictures of all of them
    // Returns what was claimed. Claiming twice changes nothing.
    List Claim(uint32_t stage = 0, const awards::AwardParams& params = {}) const;

private:
    KitEvent& _event;
};

}  // namespace vellicor::events
