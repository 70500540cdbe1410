/*
 * Narrows an event's configured awards to those that count for a stage, then returns the id,
 * fetches the pictures or claims them. Id and Claim both go through Pick and so follow the same
 * rule of the type, while Cache passes on the whole list.
 */
#include "liveops/events/kit/EventAwards.h"

#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/KitController.h"

namespace vellicor::events {

EventAwards::List EventAwards::Pick(AwardPick pick, const List& awards, uint32_t stage) {
    if (pick == AwardPick::All) return awards;
    auto picked = awards.begin();
    // If neither search below applies, the first award stands. Of awards with equal values the
    // earliest wins: LowestValue over 3, 1, 1 takes the second.
    if (pick == AwardPick::ByStage) picked = std::ranges::find(awards, stage, &MasterConfigEventAward::Value);
    if (pick == AwardPick::LowestValue) picked = std::ranges::min_element(awards, {}, &MasterConfigEventAward::Value);
    return picked == awards.end() ? List{} : List{*picked};
}

uint32_t EventAwards::Id(uint32_t stage) const {
    const List picked = Pick(_event.Info().Awards, _event.Config().Awards, stage);
    return picked.empty() ? 0 : picked.front().AwardId;
}

void EventAwards::Cache() const {
    _event.Controller().Core().Awards->CacheAwards(_event.Config().Awards);
}

EventAwards::List EventAwards::Claim(uint32_t stage, const awards::AwardParams& params) const {
    List claimed = Pick(_event.Info().Awards, _event.Config().Awards, stage);
    // Awards without an id are dropped before claiming, so they are missing from the returned list
    // too.
    std::erase_if(claimed, [](const MasterConfigEventAward& award) { return award.AwardId == 0; });
    for (const MasterConfigEventAward& award : claimed) {
        _event.Controller().Core().Awards->ClaimAward(award.AwardId, true, params);
    }
    return claimed;
}

}  // namespace vellicor::events
