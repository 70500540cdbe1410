#include "liveops/awards/ui/AwardIconLayout.h"

namespace vellicor::awards {

// The label is scaled as a node, because its font size belongs to its style.
void AwardIconLayoutWithAdditional::SetScale(float scale) {
    for (const Ref<Rectangle>& element : _additional) _places.ApplyScale(*element, scale);
    _rankText->GetNode()->SetScale(scale);
    AwardIconLayout::SetScale(scale);
}

void AwardIconLayoutWithAdditional::ProceedAdditionalParams(const AwardParams& additionalParams) {
    if (const uint32_t* place = additionalParams.Find(_rankKey)) return SetRank(*place);
    _rankText->SetText({});  // a pooled layout still has the place of its last award
}

void AwardIconLayoutWithAdditional::SetRank(uint32_t place) {
    _rankFont->OnFirstActivated();
    _rankFont->SetProjectFontStyle(place < 100 ? _defaultRankTextStyle : _bigRankTextStyle);
    _rankText->SetText(std::to_string(place));
}

}  // namespace vellicor::awards
