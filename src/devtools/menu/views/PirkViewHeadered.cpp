/*
 * Wires the header's buttons to OnApply and OnBack, both of which lead back to the main view, and
 * creates the menu in the body when it is first asked for.
 */
#include "devtools/menu/views/PirkViewHeadered.h"

namespace vellicor::devtools {

void PirkViewHeadered::OnInitialize() {
    const auto* header = Get<PirkHeader>();
    if (!header) return;
    // An empty title leaves the template's own text in place.
    if (!_title.empty()) header->Title->SetText(_title);
    if (header->Apply) header->Apply->Clicked.Add(this, &PirkViewHeadered::OnApply);
    if (header->Back) header->Back->Clicked.Add(this, &PirkViewHeadered::OnBack);
}

void PirkViewHeadered::OnShow() {
    SetAlpha(Data().MenuAlpha, MinMenuAlpha);
}

void PirkViewHeadered::OnApply() {
    // Must come first: opening the main view unloads this one, which clears the save callback.
    DataChanged();
    OpenMainView();
}

void PirkViewHeadered::OnBack() {
    OpenMainView();
}

void PirkViewHeadered::SetOnApplyActive(bool active) {
    if (const auto* header = Get<PirkHeader>(); header && header->Apply) header->Apply->GetNode()->SetActive(active);
}

PirkFastMenu* PirkViewHeadered::Menu() {
    if (!_menu) _menu = PirkUiTemplates::GetFastMenuInstance(Ref(Get<PirkHeader>())->Body.Get(), "Menu");
    return _menu.Get();
}

}  // namespace vellicor::devtools
