/*
 * Measures the label, adds margins and shown companions, and sets the widths of the pill and the
 * label's box. Changes of text and of localization both end in UpdateSize, which raises Resized
 * after the widths are set.
 */
#include "ui/controls/TextPill.h"

#include "presentation/localization/LocalizedTmpComponent.h"

namespace vellicor::ui {

void PrepareFont(const Text& text) {
    for (auto* localized : text.GetNode()->GetAll<presentation::LocalizedTmpComponent>()) localized->OnFirstActivated();
}

void TextPill::OnCreated() {
    UpdateSize();
    for (auto* localized : Label->GetNode()->GetAll<presentation::LocalizedTmpComponent>()) {
        localized->Changed.Add(this, &TextPill::UpdateSize);
    }
}

void TextPill::SetText(std::string text) {
    // The font has to be in place first, or the width would be measured with another one.
    PrepareFont(*Label);
    Label->SetText(std::move(text));
    UpdateSize();
}

float TextPill::WidthAroundText() const {
    float width = AdditionalWidth;
    for (const Companion& companion : Companions) {
        if (companion.Rect->GetNode()->ActiveSelf()) width += companion.Rect->Size().x + companion.Gap;
    }
    return width;
}

float TextPill::WidthFor(std::string_view text) const {
    PrepareFont(*Label);
    float width = std::max(Label->PreferredSizeOf(text).x + WidthAroundText(), MinWidth);
    // The maximum is applied last and so wins over the minimum.
    return MaxWidth > 0 ? std::min(width, MaxWidth) : width;
}

void TextPill::UpdateSize() {
    if (!UpdatesSize) return;
    PrepareFont(*Label);
    float width = WidthFor(Label->GetText());
    Rect()->SetWidth(width);
    // With a text of 100, margins of 24 and a maximum of 90, the pill is 90 wide and the label 66.
    Label->GetRectangle()->SetWidth(std::min(Label->PreferredWidth(), width - WidthAroundText()));
    Resized();
}

}  // namespace vellicor::ui
