/*
 * Draws an icon and a text as one centred pair on an animated button. Setting an icon fixes the
 * width of the icon's slot, and the layout pass then reads that width to place both parts. A new
 * icon or text is therefore centred only after the next UpdateLayout.
 */
#include "ui/cards/collect/JexoWalletsCollectScreenButtonAds.h"

#include "ui/cards/CardTools.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui::cards {

namespace {

void ApplyIconData(Image& image, const JexoWalletsCollectScreenAdsButtonIconData& data) {
    image.SetSprite(data.Icon);
    image.GetNode()->SetScale({data.MirrorForRtl && IsArabicLanguage() ? -1.f : 1.f, 1, 1});
    // Without the override the image keeps its current size and position.
    if (!data.OverrideSizeAndPosition) return;
    image.GetRectangle()->SetSize(data.Size);
    image.GetNode()->SetPosition(data.Position);
}

}  // namespace

void JexoWalletsCollectScreenButtonAds::UpdateText(std::string text, bool needUpdateSize) {
    Text->SetText(std::move(text));
    if (needUpdateSize) UpdateLayout();
}

void JexoWalletsCollectScreenButtonAds::UpdateLayout() {
    JexoAnimatedButton::UpdateLayout();
    ArrangeIconAndText();
}

void JexoWalletsCollectScreenButtonAds::ArrangeIconAndText() {
    PrepareFont(*Text);
    // With an icon 40 wide, an offset of 10 and a text of 150, the lead is 50. The label goes to x
    // 25 and the icon to -80, so with centred pivots the pair spans -100 to 100.
    float lead = IconRectTransform->Size().x + IconOffsetFromText;
    float room = Root->Size().x - 2 * static_cast<float>(LayoutSettings ? LayoutSettings->TextPadding : 0);
    float text = std::min(Text->PreferredWidth(), room - lead);  // a longer text shrinks to fit
    Rectangle& label = *Text->GetRectangle();
    label.SetWidth(text);
    label.SetAnchoredPosition({lead / 2, label.AnchoredPosition().y});
    IconRectTransform->SetAnchoredPosition({-(text + IconOffsetFromText) / 2, IconRectTransform->AnchoredPosition().y});
}

void JexoWalletsCollectScreenButtonAds::SetIcon(const JexoWalletsCollectScreenAdsButtonIconData& icon) {
    bool isCustom = icon.Icon != nullptr;
    DefaultIcon->GetNode()->SetActive(!isCustom);
    DefaultIconShadow->GetNode()->SetActive(!isCustom);
    CustomIcon->GetNode()->SetActive(isCustom);
    // Empty data takes the previous sprite off the custom image when the default icon returns.
    ApplyIconData(*CustomIcon, isCustom ? icon : JexoWalletsCollectScreenAdsButtonIconData{});
    IconRectTransform->SetWidth(isCustom && icon.OverrideSizeAndPosition ? icon.Size.x : DefaultIconWidth);
}

void JexoWalletsCollectScreenButtonAds::ApplyDefaultIconData(const JexoWalletsWidgetDefaultAdsButtonIconData& data) {
    ApplyIconData(*DefaultIcon, data.Icon);
    DefaultIconShadow->GetNode()->SetActive(data.Shadow.has_value());
    if (data.Shadow) ApplyIconData(*DefaultIconShadow, *data.Shadow);
}

}  // namespace vellicor::ui::cards
