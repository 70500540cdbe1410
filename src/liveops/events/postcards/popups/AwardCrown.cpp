/*
 * Looks up the crown of a medal and dresses a picture and a number with it, or hides the node if
 * there is none.
 */
#include "liveops/events/postcards/popups/AwardCrown.h"

#include "engine/Node.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"

namespace vellicor::postcards {

using Crowns = PostcardsLeaderboardsEventCrownsScriptable;

const Crowns::RankInfo* Crowns::Find(uint16_t medal) const {
    // The first entry wins if a medal is listed twice. The pointer leads into RanksInfo, so it
    // must not outlive a change of that list.
    const auto found = std::ranges::find(RanksInfo, medal, &RankInfo::SubType);
    return found == RanksInfo.end() ? nullptr : &*found;
}

void AwardCrown::Show(const StagePlace& place) {
    // The test for 0 matters because an entry without a subType also has 0 and would be found.
    const Crowns::RankInfo* look = place.Medal != 0 && place.Crowns ? place.Crowns->Find(place.Medal) : nullptr;
    GetNode()->SetActive(look != nullptr);
    if (!look) return;
    _crownImage->SetSprite(look->Picture);
    events::ShowEventText(*_crownRank, std::to_string(place.Rank));
    _crownRank->SetColor(look->TextColor);
    Material& letters = *_crownRank->OwnMaterial();
    letters.SetFloat("_OutlineWidth", _outlineWidth);
    letters.SetColor("_OutlineColor", look->OutlineColor);
    letters.SetFloat("_UnderlaySoftness", _underlaySoftness);
    letters.SetColor("_UnderlayColor", look->BlurColor);
}

}  // namespace vellicor::postcards
