#pragma once

#include "devtools/menu/PirkItem.h"

namespace vellicor::devtools {

// The page with the facts of the system and the ids of the device. A click on a row copies its value.
class PirkInfoItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "Info"; }
    Node* CreateView(Node* parent) override;
};

}  // namespace vellicor::devtools
