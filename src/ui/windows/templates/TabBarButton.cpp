/*
 * Draws one tab in its active or inactive colour, reports clicks with the tab's type, and lets the
 * bar place it in the row.
 */
#include "ui/windows/templates/TabBarButton.h"

#include <algorithm>

#include "presentation/themes/ThemeManager.h"

namespace vellicor::ui {

void TabBarButton::SetState(bool isActive) {
    _state = isActive;
    const Color color = presentation::ThemeManager::ColorOf(isActive ? _enabledColorKey : _disabledColorKey);
    for (const Ref<Graphic>& graphic : _graphics) graphic->SetColor(color);
}

void TabBarButton::Initialize() {
    if (!_textField) _textField = Text->Get<presentation::LocalizedTmpComponent>();
    if (_textField) _textField->OnFirstActivated();
}

void TabBarButton::OnSubscribe(std::function<void(TabBarButtonType)> onClick) {
    _button->Clicked.AddCall(this, [type = ButtonType, onClick = std::move(onClick)] { onClick(type); });
}

void TabBarButton::OnUnsubscribe() {
    _button->Clicked.RemoveAll(this);
}

void TabBarButton::Place(float x, float width) {
    Rectangle& own = *GetRectangle();
    own.SetAnchors({0, 0}, {0, 1});
    own.SetPivot({0, 0.5f});
    own.SetSizeDelta({width, 0});
    own.SetAnchoredPosition({x, 0});
}

void TabBarButton::UpdateLayoutForTablet() {
    Initialize();
    float width = GetRectangle()->Size().x, iconWidth = _icon->Size().x;
    float beforeLabel = iconWidth + _spaceBetweenIconAndText;
    // A long label is held to what the paddings leave, and the pair is then centred. With a width
    // of 200, an icon of 24 and both spaces at 8, a label of 60 puts the icon at 54 and the text
    // at 86; a label of 300 is held to 152 and the icon stands at 8.
    float labelWidth = std::min(Text->PreferredWidth(), width - 2 * _minPadding - beforeLabel);
    float left = (width - beforeLabel - labelWidth) / 2;
    _icon->SetInsetAndSize(Edge::Left, left, iconWidth);
    Text->GetRectangle()->SetInsetAndSize(Edge::Left, left + beforeLabel, labelWidth);
}

}  // namespace vellicor::ui
