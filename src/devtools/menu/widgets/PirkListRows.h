/*
 * Declares button rows for folders and files, and a tree row that wraps a button and holds its sub
 * rows as children. Texts are reached through references bound in Describe, and a name is read
 * back from its label instead of being stored a second time. The tree row keeps no flag for being
 * open; its number of children tells.
 */
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"

// The rows of the file browser and of the object inspector.
namespace vellicor::devtools {

class PirkDirItem : public Button {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkDirItem, Button>();
        fields("nameLabel", &PirkDirItem::_nameLabel);
    }

    const std::string& DirName() const { return _nameLabel->GetText(); }
    void SetDirName(std::string name);

private:
    Ref<Text> _nameLabel;
};

class PirkFileItem : public Button {
public:
    // A translucent dark grey, with an opacity of 153 / 255, or 0.6.
    static constexpr Color NormalColor{50 / 255.0f, 50 / 255.0f, 50 / 255.0f, 153 / 255.0f};
    static constexpr Color BrokenColor{1, 59 / 255.0f, 48 / 255.0f, 1};

    static void Describe(auto& fields) {
        fields.template Class<PirkFileItem, Button>();
        fields("nameLabel", &PirkFileItem::_nameLabel);
        fields("subLabel", &PirkFileItem::_subLabel);
    }

    const std::string& FileName() const { return _nameLabel->GetText(); }
    void SetFileName(std::string name);
    // Switches both the name's colour and the second label, so passing false restores the normal
    // look of a row.
    void SetBroken(bool isBroken);

    // A single slot, so assigning it replaces the previous listener. It fires on selection, not on
    // a click.
    Action SelectListener;

    void OnSelected() override;

private:
    Ref<Text> _nameLabel, _subLabel;
};

// A row of a tree. Its first child is the button with the text, and all further children are its sub rows.
class PirkReflectionListItem : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkReflectionListItem, Component>();
        fields("button", &PirkReflectionListItem::_button);
        fields("text", &PirkReflectionListItem::_text);
    }

    const std::string& Name() const { return _text->GetText(); }
    void SetName(std::string name);
    // Listeners add up: a second call does not replace the first.
    void AddClickListener(Action clicked) { _button->Clicked.AddCall(this, std::move(clicked)); }
    void SetInteractable(bool interactable) { _button->SetInteractable(interactable); }
    // The button counts as one child, so a row without sub rows has a count of 1.
    bool IsExpanded() const { return GetNode()->ChildCount() > 1; }
    void Collapse();

private:
    Ref<Button> _button;
    Ref<Text> _text;
};

}  // namespace vellicor::devtools
