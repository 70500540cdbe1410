/*
 * Fits the panel to its root, width first because it decides how the texts wrap, then the height
 * from their line counts.
 */
#include "liveops/tournaments/promo/PopupPanelLayout.h"

#include <algorithm>

namespace vellicor::tournaments {

void PopupPanelLayout::UpdateLayout(const Rectangle& root) const {
    // With the default values a root 340 wide gives 340 - 32 = 308; 360 gives 328, cut to 327; 300
    // gives 268, raised to 288.
    Content->SetWidth(std::clamp(root.Size().x - 2 * PaddingLeftRight, MinWidth, PreferredWidth));
    const auto extraHeight = [](const Text& label, float lineHeight) {
        // Three lines of height 20 add 2 * 20 = 40; an empty label adds 0, not a negative height.
        return static_cast<float>(std::max(label.LineCount() - 1, 0)) * lineHeight;
    };
    const float description = extraHeight(*Description, DescriptionLineHeight);
    Content->SetHeight(BaseHeight + description + extraHeight(*Title, TitleLineHeight));
    MainContent->SetAnchoredPosition({MainContent->AnchoredPosition().x, description});
    for (const Ref<Text>& label : {Title, Description}) label->GetRectangle()->SetHeight(label->PreferredHeight());
}

}  // namespace vellicor::tournaments
