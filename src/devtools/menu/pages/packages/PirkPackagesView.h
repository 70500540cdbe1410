#pragma once

#include "devtools/menu/PirkItem.h"
#include "engine/ui/Button.h"

namespace vellicor::devtools {

// An application that wants this page adds it to the controller. The game doesn't.
class PirkPackagesItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "Packages"; }
    Node* CreateView(Node* parent) override;
};

// Shows the build's list of packages line by line.
class PirkPackagesView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkPackagesView, Component>();
        fields("content", &PirkPackagesView::_content);
        fields("copy", &PirkPackagesView::_copy);
        fields("save", &PirkPackagesView::_save);
        fields("share", &PirkPackagesView::_share);
    }

    void OnStarted() override;

private:
    void ShowLines(const std::string& text);
    void Save();

    Ref<Node> _content;
    Ref<Button> _copy, _save, _share;
    std::string _text;
};

}  // namespace vellicor::devtools
