/*
 * Fills a promo card's picture, title and text from its data and measures them for the card's
 * height. OnInit shows the art, the texts and the locked overlay before it measures; a later
 * change of width measures again and reports through ContentHeightUpdate.
 */
#include "ui/cards/JexoPromoWidgetContent.h"

#include "ui/cards/CardTools.h"

namespace vellicor::ui::cards {

bool JexoPromoWidgetContent::OnInit(std::shared_ptr<JexoAbstractWidgetContentData> data) {
    _data = std::dynamic_pointer_cast<JexoPromoWidgetContentData>(data);
    if (!_data) return false;
    Art.Show(*_data);
    auto [title, text] = _data->GetTexts();
    auto [titleColor, textColor] = _data->GetTextColors();
    ShowLeadingText(*Title, title, titleColor);
    ShowLeadingText(*Text, text, textColor);
    CreateLockedContent(_data, LockedLook::Overlay);
    _width = GetRectangle()->Size().x;
    UpdateContentSize();
    return _isInitialized = true;
}

void JexoPromoWidgetContent::OnUnload() {
    if (_data) Call(_data->OnUnload);
}

void JexoPromoWidgetContent::OnResized() {
    float width = GetRectangle()->Size().x;
    // _isInitialized is set only after the data was accepted, so _data can be used below. An
    // unchanged width needs no new measuring.
    if (!_isInitialized || Approximately(width, _width)) return;
    _width = width;
    UpdateContentSize();
    Call(_data->ContentHeightUpdate);
}

float JexoPromoWidgetContent::MeasureFace() {
    auto [title, text] = _data->GetTexts();
    float titleHeight =
        std::max(Title->PreferredSizeOf(title, Title->GetRectangle()->Size().x).y, Layout.DefaultTitleHeight);
    // With the default layout a text that wants 40 gets 32 and one that wants 15 gets 26. The
    // title has a lower bound only.
    float textHeight = std::clamp(Text->PreferredSizeOf(text, Text->GetRectangle()->Size().x).y,
                                  Layout.DefaultTextHeight, Layout.MaximumTextHeight);
    Title->GetRectangle()->SetHeight(titleHeight);
    Text->GetRectangle()->SetInsetAndSize(Edge::Bottom, 0, textHeight);
    ShowWrappedText(*Title, title);
    ShowWrappedText(*Text, text);
    // The override changes only the least height: if the texts need 66, a ContentHeight of 50
    // still gives 66, and one of 90 gives 90.
    float least = _data->OverrideMinContentHeight ? _data->ContentHeight : Layout.DefaultHeight;
    return std::max(least, Layout.HeightAround(titleHeight, textHeight));
}

}  // namespace vellicor::ui::cards
