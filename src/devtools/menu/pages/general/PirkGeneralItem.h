#pragma once

#include "devtools/menu/PirkItem.h"

namespace vellicor::devtools {

// The page with the clocks, the version and the session, and with the tools that change them. It reaches the
// application only through the dispatcher, whose setters decide whether a change takes effect.
class PirkGeneralItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "General"; }
    Node* CreateView(Node* parent) override;
};

}  // namespace vellicor::devtools
