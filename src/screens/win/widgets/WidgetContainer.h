#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/LineLayout.h"

namespace vellicor::screens {

// The slot of one card in the win screen's column: the card, and usually a spacer below it.
class WidgetContainer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetContainer, Component>();
        fields("layoutGroup", &WidgetContainer::_layoutGroup);
        fields("layoutElement", &WidgetContainer::_layoutElement);
    }

    void Initialize(LayoutElement* emptySpace) { _emptySpace = emptySpace; }
    LayoutElement* EmptySpace() const { return _emptySpace.Get(); }  // may be null

    // Holds the slot at this height and stops arranging it, so that the card can be moved by hand.
    void Pin(float height) { SetHeight(height, false); }
    void Unpin() { SetHeight(-1, true); }
    // Gives the slot's room to the cards below.
    void Collapse() { GetNode()->SetActive(false); }

private:
    void SetHeight(float height, bool isArranged) {
        _layoutGroup->SetEnabled(isArranged);
        _layoutElement->SetMinHeight(height);
        _layoutElement->SetPreferredHeight(height);
    }

    Ref<VerticalLayout> _layoutGroup;
    Ref<LayoutElement> _layoutElement, _emptySpace;
};

}  // namespace vellicor::screens
