#pragma once

#include "engine/ui/ScrollView.h"

namespace vellicor::screens {

// Scrolls a list together with what stands above it. The outer content holds both and is a little taller than this
// node; the viewport is the list's. Every movement goes to the outer content first, as far as that can move, and the
// rest goes to the list. So the banners slide away when the player scrolls down, and are back at once on the way up.
class GalleryMainScroll : public ScrollView {
public:
    static void Describe(auto& fields) {
        fields.template Class<GalleryMainScroll, ScrollView>();
        fields("outerContent", &GalleryMainScroll::_outerContent);
    }

    Event<> OuterMoved;
    Event<> Resized;

    Rectangle& OuterContent() const { return *_outerContent; }
    float OuterRange() const;

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;
    void OnLateUpdate() override;
    void OnResized() override { Resized(); }

protected:
    void SetContentPosition(Vec2 anchoredPosition) override;

private:
    // Returns the part of the distance that the outer content has taken.
    float MoveOuter(float distance);

    Ref<Rectangle> _outerContent;
    int _finger = 0;
    float _fingerY = 0;
    float _outerDragged = 0;  // in this frame
    float _outerSpeed = 0;    // under the finger, which the glide inherits
};

}  // namespace vellicor::screens
