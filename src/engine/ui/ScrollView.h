#pragma once

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/ScrollBar.h"

namespace vellicor::engine {

enum class ScrollMovement {
    Unrestricted,
    Elastic,  // may be pulled over its edges and springs back
    Clamped,
};
enum class ScrollBarMode {
    Permanent,
    AutoHide,
    AutoHideAndExpand,  // the viewport takes the room of a hidden bar
};

// A window onto content that is larger than it. The content, a child of the viewport, follows the finger, glides on
// after the release and stays within its edges. A drag across the directions in which the view scrolls belongs to what
// encloses it, for its whole length.
//
// Handlers and movement can be overridden, and called by others that share the view's touches.
class ScrollView : public Component, public IDragHandler, public IWheelHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<ScrollView, Component>();
        fields("content", &ScrollView::_content);
        fields("viewport", &ScrollView::_viewport);
        fields("horizontal", &ScrollView::_horizontal);
        fields("vertical", &ScrollView::_vertical);
        fields("movement", &ScrollView::_movement);
        fields("elasticity", &ScrollView::_elasticity);
        fields("inertia", &ScrollView::_inertia);
        fields("decelerationRate", &ScrollView::_decelerationRate);
        fields("wheelSensitivity", &ScrollView::_wheelSensitivity);
        fields("horizontalBar", &ScrollView::_horizontalBar);
        fields("verticalBar", &ScrollView::_verticalBar);
        fields("barMode", &ScrollView::_barMode);
    }

    Rectangle* Content() const { return _content.Get(); }
    void SetContent(Rectangle* content) { _content = content; }
    Rectangle* Viewport() const;  // the own rectangle unless one is set
    void SetViewport(Rectangle* viewport) { _viewport = viewport; }
    bool Horizontal() const { return _horizontal; }
    bool Vertical() const { return _vertical; }
    void SetDirections(bool horizontal, bool vertical);
    ScrollMovement Movement() const { return _movement; }
    void SetMovement(ScrollMovement movement) { _movement = movement; }
    void SetElasticity(float seconds) { _elasticity = seconds; }
    void SetInertia(bool inertia) { _inertia = inertia; }
    void SetDecelerationRate(float rate) { _decelerationRate = rate; }
    void SetBars(ScrollBar* horizontal, ScrollBar* vertical, ScrollBarMode mode);

    // 0 at the left and at the bottom, 1 at the right and at the top. Content that fits stands at its start.
    Vec2 Position() const;
    void SetPosition(Vec2 position);  // also beyond 0..1
    void SetHorizontalPosition(float position) { SetAlong(&Vec2::x, position); }
    void SetVerticalPosition(float position) { SetAlong(&Vec2::y, position); }

    // Moves the content by some of its units; a finger that holds it goes on from there.
    void ShiftContent(Vec2 delta);

    Vec2 Velocity() const { return _velocity; }  // of the content, in its units a second
    void SetVelocity(Vec2 velocity) { _velocity = velocity; }
    void StopMovement() { _velocity = {}; }
    bool IsDragging() const { return _isDragging; }
    void CancelDrag() { _isDragging = false; }  // the finger loses the content

    Event<Vec2> Scrolled;  // with the position, in the late step of the frame

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;

protected:
    // All movement ends here.
    virtual void SetContentPosition(Vec2 anchoredPosition);

private:
    struct Bounds {
        Area View, Content;  // in the viewport's space; the content counts as no smaller than the view
        bool operator==(const Bounds&) const = default;
    };
    bool IsReady() const { return _content && Viewport(); }
    bool IsElsewhere(const PointerEvent& event) const;
    Bounds Measure() const;
    // What leads content that is moved by `shift` back within its edges.
    Vec2 BackInside(const Bounds& bounds, Vec2 shift) const;
    Vec2 Stretched(const Bounds& bounds, Vec2 shift) const;
    void SetAlong(float Vec2::*axis, float position);
    void Glide(const Bounds& bounds, float seconds);
    void ShowBars(const Bounds& bounds);
    void BarMoved(float);
    Node* Outer() const;  // what takes the drags that go across

    Ref<Rectangle> _content, _viewport;
    bool _horizontal = true, _vertical = true;
    ScrollMovement _movement = ScrollMovement::Elastic;
    float _elasticity = 0.1f;
    bool _inertia = true;
    float _decelerationRate = 0.135f;
    float _wheelSensitivity = 1;
    Ref<ScrollBar> _horizontalBar, _verticalBar;
    ScrollBarMode _barMode = ScrollBarMode::Permanent;

    Vec2 _velocity;
    bool _isDragging = false;
    int _finger = -1;      // whose drag it is
    Ref<Node> _takenOver;  // by whom, for the length of the drag
    Vec2 _dragStart, _contentStart;
    Vec2 _lastPosition;
    Bounds _lastBounds;
    unsigned _restingView = 0, _restingContent = 0;  // the places' versions; 0 while something moves
};

}  // namespace vellicor::engine
