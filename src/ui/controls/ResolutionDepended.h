#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::ui {

// How much the canvas above a node grows to fill the screen; 0 where there is none.
float GetCanvasScale(const Node* node);

// Takes the growth of the canvas back from the heights of its layout element, once.
class UiElementsResolutionDependedLayoutElement : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiElementsResolutionDependedLayoutElement, Component>();
        fields("layoutElement", &UiElementsResolutionDependedLayoutElement::_layoutElement);
    }

    void OnCreated() override;

private:
    Ref<LayoutElement> _layoutElement;
};

// The same for the height of the own rectangle.
class UiElementsResolutionDependedObject : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<UiElementsResolutionDependedObject, Component>(); }

    void OnCreated() override;
};

}  // namespace vellicor::ui
