/*
 * Draws the registered objects as a tree of rows. Rebuild makes a row for each object, SetUp
 * labels it and ties its click to ToggleRow, and ToggleRow calls SetUp again for the children, so
 * a level is built only when its parent is opened. A rebuild replaces the whole tree, so rows that
 * were open come back closed.
 */
#include "devtools/menu/pages/reflections/PirkReflectionsView.h"

#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/reflections/PirkReflection.h"
#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

Node* PirkReflectionsItem::CreateView(Node* parent) {
    return PirkUiTemplates::CreateItem<PirkReflectionsView>(parent, "PirkReflectionsView")->GetNode();
}

void PirkReflectionsView::OnCreated() {
    PirkReflection::OnObjectsChanged().Add(this, &PirkReflectionsView::Rebuild);
}

void PirkReflectionsView::Rebuild() {
    DestroyRows(*_content);
    if (PirkReflection::IsEmpty()) PirkUiTemplates::CreateLabel(_content.Get(), "Empty.");
    for (const ReflectedValue& object : PirkReflection::Objects()) {
        SetUp(PirkSplitable::AppendRow(_topRow->Prototype(), _content.Get())->Get<PirkReflectionListItem>(), object);
    }
}

void PirkReflectionsView::SetUp(PirkReflectionListItem* row, const ReflectedValue& value) {
    row->SetName(value.GetName());
    row->GetNode()->SetName(row->Name());
    row->SetInteractable(value.IsExpandable());
    // The value is copied, since the caller's reference ends with its loop, long before a click.
    row->AddClickListener([this, row, value] { ToggleRow(row, value); });
}

void PirkReflectionsView::ToggleRow(PirkReflectionListItem* row, const ReflectedValue& value) {
    const bool opens = !row->IsExpanded() && value.IsExpandable();  // it may have gone or grown since it was listed
    // GetName finds the value anew, so closing a row also brings its count or text up to date.
    row->SetName(opens ? ReflectedValue::SetStatus(value.GetName(), true) : value.GetName());
    row->Collapse();
    if (!opens) return;
    auto addRow = [&] { return _subRow->Instantiate<PirkReflectionListItem>(row->GetNode()); };
    for (const ReflectedValue& child : value.Children()) SetUp(addRow(), child);
    for (const ReflectedValue::NamedAction& action : value.Actions()) {
        PirkReflectionListItem* actionRow = addRow();
        actionRow->SetName("=> " + action.Name + "()");
        // An action row skips SetUp: its click runs the method instead of toggling the row.
        actionRow->AddClickListener(action.Run);
    }
}

}  // namespace vellicor::devtools
