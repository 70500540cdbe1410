/*
 * Moves a content rectangle behind a viewport by changing its anchored position. Touches, the
 * wheel, the bars and the position setters do so at once through `SetContentPosition`, which a
 * subclass can override. In the late step `OnLateUpdate` looks at the result: it takes the speed
 * from a running drag, or else lets the content glide or spring back, then updates the bars and
 * raises `Scrolled`. Edges are judged in the viewport's space, with `Measure` for the boxes and
 * `BackInside` for the correction.
 */
#include "engine/ui/ScrollView.h"

#include <cmath>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/input/Handlers.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

namespace {

constexpr float Vec2::*Axes[] = {&Vec2::x, &Vec2::y};
constexpr float Slack = 0.001f;       // gaps below it count as closed
constexpr float SlowestGlide = 1;     // units a second
constexpr float LongestStep = 0.1f;   // so that a frame that took long doesn't throw the content away
constexpr float VelocityMemory = 10;  // a tenth of a second of the drag counts for the glide

// A critically damped spring, exact for any length of a frame.
void Spring(float& value, float& velocity, float target, float seconds, float smoothTime) {
    // From 10 towards 0, without speed and with a smooth time of 0.1, the stiffness is 20. After
    // 0.1 seconds push is 20 and decay 0.135, so the value is about 4.1 and the velocity about
    // -54.
    float stiffness = 2 / std::max(smoothTime, 0.0001f);
    float away = value - target;
    float push = (velocity + stiffness * away) * seconds;
    float decay = std::exp(-stiffness * seconds);
    value = target + (away + push) * decay;
    velocity = (velocity - stiffness * push) * decay;
}

// How far content gives way that is pulled by `distance` over its edge.
float Rubber(float distance, float viewSize) {
    if (viewSize <= 0) return 0;
    // The result keeps the sign of the distance and stays below the view's size: 100 units over
    // the edge of a view of 100 give about 35.
    return (1 - 1 / (std::abs(distance) * 0.55f / viewSize + 1)) * viewSize * (distance < 0 ? -1.0f : 1.0f);
}

}  // namespace

Rectangle* ScrollView::Viewport() const {
    return _viewport ? _viewport.Get() : GetRectangle();
}

void ScrollView::SetDirections(bool horizontal, bool vertical) {
    _horizontal = horizontal;
    _vertical = vertical;
    _restingView = 0;  // content that had to stay beyond its end may go back now
}

void ScrollView::SetBars(ScrollBar* horizontal, ScrollBar* vertical, ScrollBarMode mode) {
    bool listens = IsActive();
    // Going through both handlers takes the listener off the old bars and puts it on the new ones.
    // It also ends a drag and a glide.
    if (listens) OnDisabled();
    _horizontalBar = horizontal;
    _verticalBar = vertical;
    _barMode = mode;
    if (listens) OnEnabled();
}

void ScrollView::OnEnabled() {
    for (const Ref<ScrollBar>& bar : {_horizontalBar, _verticalBar}) {
        if (bar) bar->Changed.Add(this, &ScrollView::BarMoved);
    }
    // `OnLateUpdate` has two early exits. Clearing the bounds opens the one that compares them,
    // clearing the resting version the one before it.
    _lastBounds = {};
    _restingView = 0;  // the next update shows the bars, even if nothing has moved
}

void ScrollView::OnDisabled() {
    for (const Ref<ScrollBar>& bar : {_horizontalBar, _verticalBar}) {
        if (bar) bar->Changed.Remove(this, &ScrollView::BarMoved);
    }
    _isDragging = false;
    _takenOver = nullptr;
    _velocity = {};
}

// ---- Where the content is ----

ScrollView::Bounds ScrollView::Measure() const {
    const Rectangle* viewport = Viewport();
    Bounds bounds{viewport->Local(), {}};
    const Node* space = viewport->GetNode();
    Vec2 min, max;
    bool first = true;
    // All corners are converted, so content that is turned or scaled counts with the box around
    // it.
    for (Vec3 corner : _content->WorldCorners()) {
        Vec2 point = space->ToLocal(corner).XY();
        min = first ? point : Vec2{std::min(min.x, point.x), std::min(min.y, point.y)};
        max = first ? point : Vec2{std::max(max.x, point.x), std::max(max.y, point.y)};
        first = false;
    }
    // Content that fits keeps to the side of its pivot.
    for (float Vec2::*axis : Axes) {
        float missing = bounds.View.Size().*axis - (max.*axis - min.*axis);
        if (missing <= 0) continue;
        // The box grows to the view's size away from the pivot. With a view of 100, content of 40
        // and a pivot of 1, the lower end moves down by 60 and the upper end stays, so the content
        // later aligns with the top.
        min.*axis -= missing * (_content->Pivot().*axis);
        max.*axis = min.*axis + bounds.View.Size().*axis;
    }
    bounds.Content = Area::Of(min, max);
    return bounds;
}

Vec2 ScrollView::BackInside(const Bounds& bounds, Vec2 shift) const {
    Vec2 back;
    if (_movement == ScrollMovement::Unrestricted) return back;
    for (float Vec2::*axis : Axes) {
        if (!(axis == &Vec2::x ? _horizontal : _vertical)) continue;
        // `low` is negative when the content starts inside the view, `high` positive when it ends
        // inside. Content from 20 to 220 in a view from 0 to 100 gives a low of -20, which is just
        // the way back.
        float low = bounds.View.Min().*axis - (bounds.Content.Min().*axis + shift.*axis);
        float high = bounds.View.Max().*axis - (bounds.Content.Max().*axis + shift.*axis);
        // The side where reading starts wins: left and top.
        const bool gapLow = low < -Slack;
        const bool gapHigh = high > Slack;
        if (axis == &Vec2::x ? gapLow : gapLow && !gapHigh) {
            back.*axis = low;
        } else if (gapHigh) {
            back.*axis = high;
        }
    }
    return back;
}

Vec2 ScrollView::Position() const {
    if (!IsReady()) return {0, 1};
    Bounds bounds = Measure();
    Vec2 position{0, 1};
    for (float Vec2::*axis : Axes) {
        float hidden = bounds.Content.Size().*axis - bounds.View.Size().*axis;
        // Content from -50 to 250 in a view from 0 to 100 hides 200 units and stands at 50 / 200 =
        // 0.25. Content pulled over an edge gives values outside 0..1.
        if (hidden > Slack) position.*axis = (bounds.View.Min().*axis - bounds.Content.Min().*axis) / hidden;
    }
    return position;
}

void ScrollView::SetPosition(Vec2 position) {
    SetHorizontalPosition(position.x);
    SetVerticalPosition(position.y);
}

void ScrollView::SetAlong(float Vec2::*axis, float position) {
    if (!IsReady()) return;
    // The layout has to be done before the measuring, because the hidden length depends on the
    // content's size.
    App().GetLayout().Finish(_content->GetNode());
    Bounds bounds = Measure();
    float hidden = bounds.Content.Size().*axis - bounds.View.Size().*axis;
    Vec2 place = _content->AnchoredPosition();
    // Adds the distance from where the content's lower end is to where it belongs: 200 hidden
    // units and a position of 0.25 put it 50 below the view's lower end. Content that fits goes to
    // the same place for any position.
    place.*axis += bounds.View.Min().*axis - std::max(hidden, 0.0f) * position - bounds.Content.Min().*axis;
    _velocity.*axis = 0;
    SetContentPosition(place);
}

void ScrollView::ShiftContent(Vec2 delta) {
    if (!IsReady()) return;
    // `OnDrag` reckons from the drag's start, so without this the next movement of the finger
    // would undo the shift. Moving the last position along keeps the shift from being taken for
    // speed of the finger.
    _contentStart += delta;
    _lastPosition += delta;
    SetContentPosition(_content->AnchoredPosition() + delta);
}

void ScrollView::SetContentPosition(Vec2 position) {
    Vec2 before = _content->AnchoredPosition();
    // A direction that is switched off keeps its coordinate, whatever the caller asks for.
    if (!_horizontal) position.x = before.x;
    if (!_vertical) position.y = before.y;
    _content->SetAnchoredPosition(position);
}

// ---- Touches ----

Node* ScrollView::Outer() const {
    return FindHandler<IDragHandler>(GetNode()->Parent());
}

void ScrollView::OnPotentialDrag(PointerEvent& event) {
    if (!IsActive()) return;
    // Which way the drag will go isn't known yet, so the enclosing handler hears of the touch too;
    // a scroll view there stops its own glide.
    SendTo(Ref<Node>(Outer()), &IDragHandler::OnPotentialDrag, event);
    _velocity = {};  // a touch stops the glide
}

// A second finger doesn't tear at what the first one drags.
bool ScrollView::IsElsewhere(const PointerEvent& event) const {
    return (_isDragging || _takenOver) && event.Finger != _finger;
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    if (!IsActive() || IsElsewhere(event)) return;
    _finger = event.Finger;
    _takenOver = nullptr;
    float across = std::abs(event.Movement().x), along = std::abs(event.Movement().y);
    // The names fit a vertical view, so a horizontal one swaps them. A movement of (30, 10) goes
    // across a vertical view and is offered to the outer handler. With no such handler the view
    // keeps the drag.
    if (_horizontal) std::swap(across, along);
    if (_horizontal != _vertical && across > along) {
        _takenOver = Outer();
        SendTo(_takenOver, &IDragHandler::OnBeginDrag, event);
        if (_takenOver) return;
    }
    if (event.Button != PointerButton::Primary || !IsReady()) return;
    // Measured in the viewport's space, since the content's own space moves along with the finger.
    _dragStart = Viewport()->GetNode()->ToLocal(event.World()).XY();
    _contentStart = _content->AnchoredPosition();
    _isDragging = true;
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (IsElsewhere(event)) return;
    if (_takenOver) {
        SendTo(_takenOver, &IDragHandler::OnDrag, event);
        return;
    }
    if (!_isDragging || event.Button != PointerButton::Primary || !IsActive() || !IsReady()) return;
    Vec2 finger = Viewport()->GetNode()->ToLocal(event.World()).XY();
    Bounds bounds = Measure();
    // Reckoned from the start of the drag and not from the last event, so the resistance beyond an
    // edge doesn't add up from one event to the next.
    Vec2 target = _contentStart + finger - _dragStart;
    Vec2 shift = target - _content->AnchoredPosition();
    SetContentPosition(target + Stretched(bounds, shift));
}

// Beyond the edges elastic content follows the finger less and less.
Vec2 ScrollView::Stretched(const Bounds& bounds, Vec2 shift) const {
    Vec2 back = BackInside(bounds, shift);
    if (_movement != ScrollMovement::Elastic) return back;
    // Pulled 100 too far in a view of 100, `back` is -100 and its rubber part about -35. The
    // correction of -65 leaves the content about 35 over the edge.
    return back - Vec2{Rubber(back.x, bounds.View.width), Rubber(back.y, bounds.View.height)};
}

void ScrollView::OnEndDrag(PointerEvent& event) {
    if (IsElsewhere(event)) return;
    // Cleared before the event is passed on, so the view is already free for another finger. After
    // its own drag the velocity stays, and the glide starts from it.
    if (Ref<Node> outer = std::exchange(_takenOver, nullptr)) {
        SendTo(outer, &IDragHandler::OnEndDrag, event);
        return;
    }
    if (event.Button == PointerButton::Primary) _isDragging = false;
}

void ScrollView::OnWheel(PointerEvent& event) {
    if (!IsActive() || !IsReady()) return;
    Vec2 turn = event.Turn;
    bool sideways = std::abs(turn.x) > std::abs(turn.y);
    if (!(sideways ? _horizontal : _vertical)) {
        // A view that ignores the wheel, such as a pager, doesn't keep it from others.
        const auto ignoresWheel = [](Node* node) {
            const auto* view = node->Get<ScrollView>();
            return view && view->_wheelSensitivity == 0;
        };
        Node* outer = FindHandler<IWheelHandler>(GetNode()->Parent());
        while (outer && ignoresWheel(outer)) outer = FindHandler<IWheelHandler>(outer->Parent());
        if (outer) {
            SendTo(Ref<Node>(outer), &IWheelHandler::OnWheel, event);
            return;
        }
        // With nobody else to take it, the turn is laid onto the direction in which this view does
        // scroll.
        turn = sideways ? Vec2{0, -turn.x} : Vec2{-turn.y, 0};
    }
    Bounds bounds = Measure();
    Vec2 shift = turn * -_wheelSensitivity;
    if (!_horizontal) shift.x = 0;
    if (!_vertical) shift.y = 0;
    // The wheel stops at the edges even when the movement is elastic: with 20 units left, a shift
    // of 50 gets a correction of -30.
    shift += BackInside(bounds, shift);
    SetContentPosition(_content->AnchoredPosition() + shift);
}

// ---- Movement ----

void ScrollView::OnLateUpdate() {
    if (!IsReady()) return;
    unsigned view = Viewport()->GetNode()->PlaceVersion(), content = _content->GetNode()->PlaceVersion();
    bool isStill = !_isDragging && _velocity == Vec2{};
    // Still content is measured again only when the place of the viewport or the content has
    // changed.
    if (isStill && view == _restingView && content == _restingContent) return;
    Bounds bounds = Measure();
    float seconds = std::min(App().GetClock().UnscaledDeltaTime(), LongestStep);
    Vec2 position = _content->AnchoredPosition();
    if (_isDragging) {
        if (_inertia && seconds > 0) {
            Vec2 speed = (position - _lastPosition) / seconds;
            // A frame of 0.02 seconds moves the velocity a fifth of the way to the newest speed,
            // so one jerky frame just before the release counts little.
            _velocity = Lerp(_velocity, speed, Clamp01(seconds * VelocityMemory));
        }
    } else {
        Glide(bounds, seconds);
        position = _content->AnchoredPosition();
        // The glide may have moved the content, so the earlier bounds no longer hold.
        bounds = Measure();
    }
    // `isStill` dates from before the glide, so a frame that began with speed never counts as
    // rest, and content beyond its edge keeps being pulled back.
    bool rests = isStill && BackInside(bounds, {}) == Vec2{};
    _restingView = rests ? view : 0;
    _restingContent = rests ? content : 0;
    if (position == _lastPosition && bounds == _lastBounds) return;
    _lastPosition = position;
    _lastBounds = bounds;
    ShowBars(bounds);
    // The position is measured afresh, as `ShowBars` may just have resized the viewport.
    Scrolled(Position());
}

void ScrollView::Glide(const Bounds& bounds, float seconds) {
    Vec2 back = BackInside(bounds, {});
    // Content beyond an edge goes on even without speed, since it still has to be brought back.
    if ((back == Vec2{} && _velocity == Vec2{}) || seconds <= 0) return;
    Vec2 start = _content->AnchoredPosition(), position = start;
    for (float Vec2::*axis : Axes) {
        float& speed = _velocity.*axis;
        if (_movement == ScrollMovement::Elastic && back.*axis != 0) {
            float target = start.*axis + back.*axis;
            Spring(position.*axis, speed, target, seconds, _elasticity);
            // A spring only comes ever closer to its target, so the last bit is skipped to let the
            // content rest.
            if (std::abs(speed) < SlowestGlide && std::abs(position.*axis - target) < 0.1f) {
                position.*axis = target;
                speed = 0;
            }
            continue;
        }
        // The rate is the share of the speed that is left after a second, whatever the frame rate:
        // at 0.135, 1000 units a second fall to 135 after one second.
        speed = _inertia ? speed * std::pow(_decelerationRate, seconds) : 0;
        if (std::abs(speed) < SlowestGlide) speed = 0;
        position.*axis += speed * seconds;
    }
    if (_movement == ScrollMovement::Clamped) {
        // Checks the planned place rather than the present one, so clamped content stops right at
        // the edge and loses its speed in that direction.
        Vec2 stopped = BackInside(bounds, position - start);
        position += stopped;
        if (stopped.x != 0) _velocity.x = 0;
        if (stopped.y != 0) _velocity.y = 0;
    }
    if (position != start) SetContentPosition(position);
}

// ---- Bars ----

void ScrollView::ShowBars(const Bounds& bounds) {
    Vec2 position = Position();
    Vec2 room;  // that the bars take from the viewport
    for (float Vec2::*axis : Axes) {
        const Ref<ScrollBar>& bar = axis == &Vec2::x ? _horizontalBar : _verticalBar;
        if (!bar) continue;
        float content = bounds.Content.Size().*axis, view = bounds.View.Size().*axis;
        bool needed = content > view + Slack;
        // A view of 100 on content of 400 gives a handle of a quarter. `Show` raises no event, so
        // this doesn't come back through `BarMoved`.
        bar->Show(content > 0 ? Clamp01(view / content) : 1, position.*axis);
        if (_barMode != ScrollBarMode::Permanent) bar->GetNode()->SetActive(needed);
        Vec2 size = bar->GetRectangle()->Size();
        // The directions cross: a horizontal bar takes height from the viewport, a vertical one
        // width. A bar that isn't needed leaves 0, which gives its room back below.
        if (needed) (axis == &Vec2::x ? room.y : room.x) = axis == &Vec2::x ? size.y : size.x;
    }
    if (_barMode == ScrollBarMode::AutoHideAndExpand && _viewport) {
        if (_verticalBar) _viewport->SetOffsetMax({-room.x, _viewport->OffsetMax().y});
        if (_horizontalBar) _viewport->SetOffsetMin({_viewport->OffsetMin().x, room.y});
    }
}

void ScrollView::BarMoved(float) {
    // The event doesn't say which bar it came from, so the held one is asked. Setting the other
    // direction as well would stop its glide.
    if (_horizontalBar && _horizontalBar->IsHeld()) SetHorizontalPosition(_horizontalBar->Value());
    if (_verticalBar && _verticalBar->IsHeld()) SetVerticalPosition(_verticalBar->Value());
}

}  // namespace vellicor::engine
