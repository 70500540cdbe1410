#pragma once

#include "devtools/menu/PirkItem.h"

namespace vellicor::devtools {

// The game's page of the debug menu, with the shortcuts that testers need most. An action that was carried out
// collapses the menu, so that its effect can be seen.
class VellicorDbgPirkItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "VellicorDbg"; }
    Node* CreateView(Node* parent) override;
};

// Collapses the menu to its tiny view.
void ClosePirk();

}  // namespace vellicor::devtools
