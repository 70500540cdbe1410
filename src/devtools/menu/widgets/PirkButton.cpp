/*
 * Sets the texts, colours and marks of a menu row. The arrow and the check mark share one
 * container, and ShowMark keeps the three active flags consistent for both setters. Disable and
 * Enable combine a mark with the interactable state, so calling one after the other swaps the
 * marks.
 */
#include "devtools/menu/widgets/PirkButton.h"

#include "devtools/menu/widgets/PirkLabel.h"

namespace vellicor::devtools {

bool PirkButton::IsImageArrowRight() const {
    // Both flags count, since a mark that is active itself stays invisible while its container is
    // off.
    return _images->ActiveSelf() && _arrow->GetNode()->ActiveSelf();
}

bool PirkButton::IsImageCheckDone() const {
    return _images->ActiveSelf() && _check->GetNode()->ActiveSelf();
}

PirkButton* PirkButton::SetMainText(std::string text) {
    // Goes through TrimWidth so that the label's minimum width follows the new text, if the label
    // has that component.
    TrimWidth::SetText(*_mainLabel, std::move(text));
    return this;
}

PirkButton* PirkButton::SetMainColor(const Color& color) {
    _mainLabel->SetColor(color);
    return this;
}

PirkButton* PirkButton::SetSubText(std::string text) {
    _subLabel->SetText(std::move(text));
    return this;
}

PirkButton* PirkButton::SetSubColor(const Color& color) {
    _subLabel->SetColor(color);
    return this;
}

PirkButton* PirkButton::SetImageArrowRight(bool isShown) {
    ShowMark(*_arrow, *_check, isShown);
    return this;
}

PirkButton* PirkButton::SetImageCheckDone(bool isShown) {
    ShowMark(*_check, *_arrow, isShown);
    return this;
}

PirkButton* PirkButton::SetImageArrowRightColor(const Color& color) {
    _arrow->SetColor(color);
    return this;
}

PirkButton* PirkButton::SetImageArrowCheckDone(const Color& color) {
    _check->SetColor(color);
    return this;
}

void PirkButton::Disable() {
    SetImageCheckDone();
    SetInteractable(false);
}

void PirkButton::Enable() {
    SetInteractable(true);
    SetImageArrowRight();
}

void PirkButton::ShowMark(Graphic& mark, Graphic& other, bool isShown) {
    mark.GetNode()->SetActive(isShown);
    // Hiding a mark leaves the other alone; only showing one turns the other off.
    if (isShown) other.GetNode()->SetActive(false);
    // The container stays on while either mark is active. Hiding the arrow of a row that shows the
    // check mark therefore keeps the check mark visible.
    _images->SetActive(isShown || other.GetNode()->ActiveSelf());
}

}  // namespace vellicor::devtools
