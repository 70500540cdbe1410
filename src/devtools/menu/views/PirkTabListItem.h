#pragma once

#include "devtools/menu/PirkItem.h"
#include "devtools/menu/ViewData.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

// The settings view's list of pages, in which pages are hidden and reordered.
namespace vellicor::devtools {

class PirkTabListItemDragClone;

class PirkTabListItem : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkTabListItem, Component>();
        fields("text", &PirkTabListItem::_text);
        fields("leftButton", &PirkTabListItem::_leftButton);
        fields("minus", &PirkTabListItem::_minus);
        fields("plus", &PirkTabListItem::_plus);
        fields("rightButton", &PirkTabListItem::_rightButton);
        fields("pressedColor", &PirkTabListItem::_pressedColor);
        fields("activeColor", &PirkTabListItem::_activeColor);
        fields("hiddenColor", &PirkTabListItem::_hiddenColor);
    }

    // The row edits the data, which must outlive it. The clone may be null.
    void Init(const IPirkItem& item, ViewData& data, PirkTabListItemDragClone* dragClone);
    const std::string& FullName() const { return _fullName; }
    ViewData& Data() const { return *_data; }

    void SetVisibility(bool isVisible);
    void InvertVisibility();
    void Copy(const PirkTabListItem& other);  // as it looks with its right button pressed

private:
    Ref<Text> _text;
    Ref<Button> _leftButton;
    Ref<Node> _minus, _plus;
    Ref<Graphic> _rightButton;
    Color _activeColor, _hiddenColor, _pressedColor;

    std::string _fullName;
    ViewData* _data = nullptr;
};

// The copy of a row that follows the finger.
class PirkTabListItemDragClone : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PirkTabListItemDragClone, Component>(); }

    PirkTabListItem* ItemClone() const { return Get<PirkTabListItem>(); }
    void MoveTo(Vec3 worldPosition) { GetNode()->SetWorldPosition(worldPosition); }
};

// The handle of a row. The row changes places with each neighbour that the finger reaches.
class PirkDragController : public Component, public IPointerDownHandler, public IPointerUpHandler, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkDragController, Component>();
        fields("row", &PirkDragController::_row);
        fields("swapThreshold", &PirkDragController::_swapThreshold);
    }

    void SetDragCloneItem(PirkTabListItemDragClone* dragCloneItem) { _clone = dragCloneItem; }

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    bool TrySwap(int direction, float pointerY);
    void RenewLooksAndOrder();

    Ref<PirkTabListItem> _row;
    float _swapThreshold = 10;  // units between the finger and the neighbour's middle
    Ref<PirkTabListItemDragClone> _clone;
};

}  // namespace vellicor::devtools
