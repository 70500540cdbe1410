/*
 * Declares the menu item that creates the Reflections page and the view that draws it. The view
 * rebuilds its rows when it is enabled or when the list of registered objects changes; in between,
 * a click opens or closes a single row.
 */
#pragma once

#include "devtools/menu/PirkItem.h"
#include "devtools/menu/pages/reflections/ReflectedValue.h"
#include "devtools/menu/widgets/PirkListRows.h"
#include "engine/assets/Template.h"

namespace vellicor::devtools {

class PirkReflectionsItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "Reflections"; }
    Node* CreateView(Node* parent) override;
};

// Shows the objects of PirkReflection as a tree, whose rows open and close with a click.
class PirkReflectionsView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkReflectionsView, Component>();
        fields("content", &PirkReflectionsView::_content);
        fields("topRow", &PirkReflectionsView::_topRow);
        fields("subRow", &PirkReflectionsView::_subRow);
    }

    void OnCreated() override;
    // A changed field raises no event, so the rows are made anew when the page appears.
    void OnEnabled() override { Rebuild(); }

private:
    void Rebuild();
    void SetUp(PirkReflectionListItem* row, const ReflectedValue& value);
    void ToggleRow(PirkReflectionListItem* row, const ReflectedValue& value);

    Ref<Node> _content;
    // _topRow is for registered objects, _subRow for their children and actions.
    std::shared_ptr<Template> _topRow, _subRow;
};

}  // namespace vellicor::devtools
