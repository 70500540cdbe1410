/*
 * Assembles the page the first time its controller is enabled, and afterwards only switches
 * between the blocks and a notice that the module is disabled. Enabling shows the blocks, which
 * lets them subscribe to their sources, and disabling hides them again.
 */
#include "devtools/events/PostcardPirkItem.h"

#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/widgets/DebugWidgets.h"
#include "engine/Log.h"
#include "liveops/events/postcard/PostcardController.h"

namespace vellicor::devtools {

namespace {

Node* CreateSection(PirkFastMenu& menu, const std::string& name) {
    Node* section = CreateColumn(menu.Content(), name);
    PirkUiTemplates::CreateText(section, name)->SetBold(true);
    return section;
}

}  // namespace

Node* PostcardPirkItem::CreateView(Node* parent) {
    Node* panel = PirkUiTemplates::GetFastMenuInstance(parent, GetItemName())->GetNode();
    panel->Add<PostcardPirkScreenController>();
    return panel;
}

bool PostcardPirkScreenController::Build() {
    PirkFastMenu* menu = Get<PirkFastMenu>();
    if (!menu) {
        LogError("PostcardPirkScreenController. can't get PirkFastMenu");
        return false;
    }
    _moduleIsDisabled = CreateSection(*menu, "MODULE IS DISABLED");
    // This block is made first because the other three take a reference to it and read the
    // selection from it.
    const auto general = std::make_shared<PostcardPirkUiBlockGeneral>(CreateSection(*menu, "GENERAL:"));
    _blocks = {general, std::make_shared<PostcardPirkUiBlockCommon>(CreateSection(*menu, "COMMON:"), *general),
               std::make_shared<PostcardPirkUiBlockProgress>(CreateSection(*menu, "PROGRESS:"), *general),
               std::make_shared<PostcardPirkUiBlockPopups>(CreateSection(*menu, "POPUPS:"), *general)};
    for (const auto& block : _blocks) block->Build();
    // Packages arrive while the page is open.
    menu->StartRefresh(WhileAlive(general, &PostcardPirkUiBlockGeneral::CallSelectionChanged));
    return true;
}

void PostcardPirkScreenController::OnEnabled() {
    // An empty list means that the page is not built yet, so a Build that found no menu is tried
    // again at the next enabling.
    if (_blocks.empty() && !Build()) return;
    const auto* controller = postcard::PostcardController::Instance();
    const bool isEnabled = controller && controller->IsEnabled();
    _moduleIsDisabled->SetActive(!isEnabled);
    for (const auto& block : _blocks) {
        block->Root()->SetActive(isEnabled);
        // The general block's Show dereferences the controller instance, so it must not run
        // without one. A null instance makes isEnabled false.
        if (isEnabled) block->Show();
    }
}

void PostcardPirkScreenController::OnDisabled() {
    // This reaches blocks that were never shown too, so Hide has to cope with a missing
    // subscription.
    for (const auto& block : _blocks) block->Hide();
}

}  // namespace vellicor::devtools
