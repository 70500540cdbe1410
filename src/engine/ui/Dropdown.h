#pragma once

#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::engine {

// Lets the user choose one of several texts. A tap opens the list above everything else; a tap on an item or beside the
// list closes it. The list is an inactive child that holds one item, a button with a text, from which the others are
// copied.
class Dropdown : public Selectable, public IPointerClickHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<Dropdown, Selectable>();
        fields("options", &Dropdown::_options);
        fields("value", &Dropdown::_value);
        fields("caption", &Dropdown::_caption);
        fields("list", &Dropdown::_list);
        fields("item", &Dropdown::_item);
    }

    const std::vector<std::string>& Options() const { return _options; }
    void SetOptions(std::vector<std::string> options);
    int Value() const { return _value; }
    void SetValue(int value);
    void SetValueQuietly(int value);  // does not raise the event
    void SetParts(Text* caption, Node* list, Button* item);

    bool IsOpen() const { return static_cast<bool>(_opened); }
    void Open();
    void Close();

    Event<int> Changed;

    void OnPointerClick(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Show();

    std::vector<std::string> _options;
    int _value = 0;
    Ref<Text> _caption;
    Ref<Node> _list;
    Ref<Button> _item;
    Ref<Node> _opened;  // the whole screen, with the list on it
};

}  // namespace vellicor::engine
