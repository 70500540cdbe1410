/*
 * Fills the slider's pages and lays them out in two passes. Configure creates a page's block,
 * notes its height and writes the text. BuildLayout then receives the greatest block height of all
 * pages and sets the text below it, so a page's full height is known only after the second pass.
 */
#include "ui/windows/popups/JexoSliderPage.h"

#include "engine/drawing/Image.h"
#include "presentation/localization/ArabicFixers.h"
#include "ui/windows/popups/PopupText.h"

namespace vellicor::ui {

void JexoSliderPageContentSimpleConfigurable::Configure(const std::any& data) {
    // The pointer form of any_cast gives null for an empty value or another type, where the other
    // form would throw.
    const auto* picture = std::any_cast<JexoSliderPageContentSimpleConfigurableData>(&data);
    if (!picture) return GetNode()->SetActive(false);
    Node* subContent = _subContentRt->GetNode();
    if (picture->SubContentType == JexoSliderPageContentSimpleConfigurableType::Image) {
        auto* image = subContent->Add<Image>();
        // Otherwise the picture could catch touches meant for what lies beneath it.
        image->SetRaycastTarget(false);
        image->SetSprite(picture->ImageTyped);
    } else if (picture->RectTransformTyped) {
        picture->RectTransformTyped->Instantiate<Rectangle>(subContent)->Stretch();
    }
    _subContentRt->SetSizeDelta(picture->SubContentSize);
    if (picture->UseArabicReverse) subContent->Add<presentation::TransformArabicFixer>();
    _contentHeight = picture->ContentHeight;
}

void JexoSliderPageVcContentTemplatePlusText::Configure(const JexoSliderPageData& data, bool keysAsText) {
    if (data.ContentTemplate) {
        auto* content = data.ContentTemplate->Instantiate<JexoSliderPageContentBase>(_contentParent->GetNode());
        content->Rt()->Stretch();
        content->Configure(data.ContentData);
        _contentHeight = content->GetHeight();
    }
    ShowPopupText(*_text, data.KeyText, keysAsText);
}

void JexoSliderPageVcContentTemplatePlusText::BuildLayout(float maxBaseHeight) {
    _contentParent->SetHeight(maxBaseHeight);
    // With a tallest block of 200, a space of 24 and a text of 40, the text starts at 224 and the
    // page is 264 high, even if its own block measures only 150.
    float textTop = maxBaseHeight + _spaceBetweenTextAndContent, textHeight = _text->PreferredHeight();
    _text->GetRectangle()->SetInsetAndSize(Edge::Top, textTop, textHeight);
    _fullHeight = textTop + textHeight;
}

}  // namespace vellicor::ui
