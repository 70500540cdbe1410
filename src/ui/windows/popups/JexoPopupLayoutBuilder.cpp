/*
 * Sizes the popup's panel from its measured parts. In Build, y runs down from the top edge over
 * title, content and text, while the buttons are placed up from the bottom edge; the panel's
 * height joins the two. The width has to be set and the texts written before Build, which measures
 * them.
 */
#include "ui/windows/popups/JexoPopupLayoutBuilder.h"

#include <algorithm>

#include "engine/text/Text.h"

namespace vellicor::ui {

namespace {

float TextHeight(const Ref<Rectangle>& label) {
    auto* text = label->Get<Text>();
    return text ? text->PreferredHeight() : label->Size().y;
}

}  // namespace

void JexoPopupLayoutBuilder::ConfigureWidth() {
    float room = _fullRt->Size().x - 2 * _layoutSettings.SelfMinOuterSideOffset;
    // With the default settings, a screen 320 wide leaves 320 - 2 * 16 = 288, which the panel
    // takes; at 400 the room is 368 and the maximum of 327 wins.
    _selfRt->SetWidth(std::min(_layoutSettings.SelfMaxSize, room));
}

void JexoPopupLayoutBuilder::PreActivateContent() {
    for (const Ref<Rectangle>& part : {_customContent, _text, _btn2}) part->GetNode()->SetActive(true);
}

void JexoPopupLayoutBuilder::Build(std::optional<float> contentHeight, bool hasText, bool hasButton2) {
    const JexoPopupLayoutSettings& space = _layoutSettings;
    _customContent->GetNode()->SetActive(contentHeight.has_value());
    _text->GetNode()->SetActive(hasText);
    _btn2->GetNode()->SetActive(hasButton2);

    float titleHeight = std::max(space.TitleMinSize, TextHeight(_title));
    _title->SetInsetAndSize(Edge::Top, space.TopOffset, titleHeight);
    float y = space.TopOffset + titleHeight;
    if (contentHeight) {
        y += space.TitleToContentSpace;
        _customContent->SetInsetAndSize(Edge::Top, y, *contentHeight);
        y += *contentHeight;
    }
    if (hasText) {
        y += contentHeight ? space.ContentToTextSpace : space.TitleToTextSpace;
        float textHeight = TextHeight(_text);
        _text->SetInsetAndSize(Edge::Top, y, textHeight);
        y += textHeight;
    }

    float bottom = space.BottomOffsetSingleButton;
    if (hasButton2) {
        float height2 = _btn2->Size().y;
        _btn2->SetInsetAndSize(Edge::Bottom, space.BottomOffsetMultiButtons, height2);
        bottom = space.BottomOffsetMultiButtons + height2 + space.ButtonsSpace;
    }
    float height1 = _btn1->Size().y;
    _btn1->SetInsetAndSize(Edge::Bottom, bottom, height1);
    // With the defaults, a title of 28, a text of 40 and one button of 48, y is 32 + 28 + 16 + 40
    // = 116 and the height 116 + 32 + 24 + 48 = 220. A second button of 48 raises bottom from 24
    // to 16 + 48 + 10 = 74, and the height to 270.
    _selfRt->SetHeight(y + (hasText ? space.TextToButtonSpace : space.ContentToButtonSpace) + bottom + height1);
}

}  // namespace vellicor::ui
