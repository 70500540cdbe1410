#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::devtools {

// Shows any number of rows of one height through a few reused copies of its item, an inactive node. No operation takes
// longer for a longer list. In a template, the node also needs a TouchArea and the viewport a RectangleMask.
class PirkScrollView : public Component, public IDragHandler, public IWheelHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkScrollView, Component>();
        fields("viewport", &PirkScrollView::_viewport);
        fields("item", &PirkScrollView::_item);
        fields("inertia", &PirkScrollView::_inertia);
        fields("resetOnEnable", &PirkScrollView::_resetOnEnable);
        fields("inverse", &PirkScrollView::_inverse);
    }

    std::function<int()> CollectionCount;
    int Count() const { return CollectionCount ? CollectionCount() : 0; }
    bool Inverse() const { return _inverse; }  // the last element is at the top
    void SetInverse(bool inverse);

    void AllCollectionChanged();    // every view is filled again
    void CollectionCountChanged();  // only the views whose element has changed are filled again
    void Scroll(float distance);    // in units, towards the end of the list
    std::vector<Node*> GetItems() const;

    Event<Node*> ItemCreated;
    Event<Node*, int> IndexChanged;  // the view must now show this element

    void OnEnabled() override;
    void OnUpdate() override;
    void OnResized() override { CollectionCountChanged(); }
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;

private:
    struct ScrollItem {
        Ref<Node> View;
        int DataIndex = -1;
    };

    float ItemHeight() const { return _item ? _item->Size().y : 0; }
    float ToUnits(float pixels) const { return pixels / _viewport->GetNode()->WorldScale().y; }
    void ResizePool();
    void Bind(ScrollItem& item, int position, int count);

    Ref<Rectangle> _viewport, _item;
    float _inertia = 0.95f;  // the share of its speed that a fling keeps from frame to frame
    bool _resetOnEnable = false, _inverse = false;

    std::vector<ScrollItem> _items;  // from the top down
    double _offset = 0;              // a float would be too coarse for a long log
    int _first = 0;
    float _speed = 0;
    bool _isDragging = false;
};

}  // namespace vellicor::devtools
