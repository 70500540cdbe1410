/*
 * Fills the rows of the browser and the inspector, with names set through TrimWidth so that a
 * row's minimum width can follow its text.
 */
#include "devtools/menu/widgets/PirkListRows.h"

#include "devtools/menu/widgets/PirkLabel.h"

namespace vellicor::devtools {

void PirkDirItem::SetDirName(std::string name) {
    TrimWidth::SetText(*_nameLabel, std::move(name));
}

void PirkFileItem::SetFileName(std::string name) {
    TrimWidth::SetText(*_nameLabel, std::move(name));
}

void PirkFileItem::SetBroken(bool isBroken) {
    _nameLabel->SetColor(isBroken ? BrokenColor : NormalColor);
    _subLabel->GetNode()->SetActive(isBroken);
}

void PirkFileItem::OnSelected() {
    // The button's own handling runs before the listener is told.
    Button::OnSelected();
    Call(SelectListener);
}

void PirkReflectionListItem::SetName(std::string name) {
    TrimWidth::SetText(*_text, std::move(name));
}

// Child 0 is the row's button and stays. Removing child 1 moves the next sub row into its place,
// and removal must be immediate, because the loop counts the children again each time.
void PirkReflectionListItem::Collapse() {
    while (IsExpanded()) GetNode()->Child(1)->DestroyNow();
}

}  // namespace vellicor::devtools
