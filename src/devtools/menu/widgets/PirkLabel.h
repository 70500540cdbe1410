#pragma once

#include "engine/text/Text.h"
#include "engine/ui/LineLayout.h"

// The controls that only show or arrange something.
namespace vellicor::devtools {

class PirkLabel : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkLabel, Component>();
        fields("label", &PirkLabel::_label);
    }

    Text* Label() const { return _label.Get(); }

private:
    Ref<Text> _label;
};

// Marks the template of an empty row.
class PirkSpace : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PirkSpace, Component>(); }
};

// A row whose children stand side by side.
class PirkHorizontLay : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PirkHorizontLay, Component>(); }

    HorizontalLayout* LayoutGroup() const { return Get<HorizontalLayout>(); }
};

// The open list of a drop-down. It stands in the middle of the screen, where all of it can be reached.
class PirkDropdownList : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkDropdownList, Component>();
        fields("content", &PirkDropdownList::_content);
    }

    void OnEnabled() override;

private:
    Ref<Node> _content;
};

// Keeps a layout from making the text on its node narrower than one line needs. The node also has a LayoutElement.
class TrimWidth : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TrimWidth, Component>();
        fields("rightPadding", &TrimWidth::_rightPadding);
    }

    // Sets a text, and trims it if its node has this component.
    static void SetText(Text& label, std::string text);

    void Trim();
    void OnStarted() override { Trim(); }

private:
    float _rightPadding = 0;
};

// Makes the height of its rectangle count in pixels of the screen, for hairlines.
class PirkResolutionDepended : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PirkResolutionDepended, Component>(); }

    void ScaleElementsVertical();
    void OnStarted() override { ScaleElementsVertical(); }
};

}  // namespace vellicor::devtools
