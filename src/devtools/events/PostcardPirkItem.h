#pragma once

#include "devtools/events/PostcardPirkUiBlocks.h"
#include "devtools/menu/PirkItem.h"

namespace vellicor::devtools {

// The postcard event's page of the debug menu. A tester picks one of the live events, and can then read its state,
// change its progress, and open any of its popups.
class PostcardPirkItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "postcard"; }
    Node* CreateView(Node* parent) override;
};

// Builds that page on the fast menu of its node, and shows it as long as the event type is switched on.
class PostcardPirkScreenController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PostcardPirkScreenController, Component>(); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool Build();

    Ref<Node> _moduleIsDisabled;
    std::vector<std::shared_ptr<PostcardPirkUiBlockBase>> _blocks;
};

}  // namespace vellicor::devtools
