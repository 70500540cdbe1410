#pragma once

#include "devtools/menu/PirkItem.h"

// The two pages of the native modules.
namespace vellicor::devtools {

void InstallNativePagesClasses();  // registers the components of this folder

// The developer's page. When it is first activated, it also offers the device's values to the rest of the menu.
class PirkWrappersDev : public IPirkItem, public IPirkItemActivated {
public:
    std::string GetItemName() const override { return "DevWrappers"; }
    Node* CreateView(Node* parent) override;
    void Activate() override;
    void Deactivate() override {}

private:
    bool _isInitialized = false;
};

// The tester's page.
class PirkWrappersQA : public IPirkItem {
public:
    std::string GetItemName() const override { return "QAWrappers"; }
    Node* CreateView(Node* parent) override;
};

}  // namespace vellicor::devtools
