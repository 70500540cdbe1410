/*
 * Follows a pointer from press to release and tells the nodes it concerns. Down must come first:
 * it settles who may be clicked and dragged. Move starts a drag once the pointer has gone far
 * enough, and Up sends the release, then a click or the end of the drag. Look and Enter keep the
 * entered nodes in step with what lies under the pointer. The last mouse press is kept beyond its
 * release, so that the next can be compared with it.
 */
#include "engine/input/PointerRouter.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphic.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/input/Input.h"
#include "engine/input/QuickClicks.h"
#include "engine/ui/Places.h"

namespace vellicor::engine {

namespace {

constexpr float DragInches = 0.04f;         // what a finger may tremble
constexpr double DoubleClickSeconds = 0.4;  // from press to press
constexpr int SlowFrames = 4;  // while the game is busy, these may hold a double click, however long they take

// At 460 dots per inch this is 18.4 pixels. Below 100 the floor of 4 pixels takes over, also where
// the density is 0.
float LargestTremble() {
    return std::max(DragInches * App().Device().Dpi, 4.0f);
}

}  // namespace

Vec3 PointerEvent::ToWorld(Vec2 pixel) const {
    return PixelToWorld(pixel, Eye.Get());
}

// Leaves what no longer lies around the target, from the inside out, then enters what does now.
void PointerRouter::Enter(Pointer& pointer, Node* hit) {
    Ref<Node> target = hit;
    pointer.Event.Hit = target;
    // The buffer is taken out of the pointer, so a handler that leads back here finds an empty
    // one, not the list being walked. Entered is copied because it shrinks in the loop.
    std::vector<Ref<Node>> nodes = std::exchange(pointer.Spare, {});
    nodes = pointer.Entered;
    for (const Ref<Node>& node : nodes) {
        if (node && target && target->IsInside(node.Get())) continue;
        std::erase(pointer.Entered, node);
        SendTo(node, &IPointerExitHandler::OnPointerExit, pointer.Event);
    }
    nodes.clear();
    // The parents are gathered before any enter handler runs, so one that moves a node can't
    // divert the walk.
    for (Node* node = target.Get(); node; node = node->Parent()) nodes.push_back(node);
    for (const Ref<Node>& node : nodes) {
        if (!node || std::ranges::find(pointer.Entered, node) != pointer.Entered.end()) continue;
        pointer.Entered.push_back(node);
        SendTo(node, &IPointerEnterHandler::OnPointerEnter, pointer.Event);
    }
    nodes.clear();
    pointer.Spare = std::move(nodes);
}

void PointerRouter::Look(Pointer& pointer) {
    Graphic* top = FindTopHit(pointer.Event.Position).What;
    Node* hit = top ? top->GetNode() : nullptr;
    // With nothing under the pointer Enter runs even if Hit is null already, so what is still in
    // Entered gets its exit.
    if (pointer.Event.Hit != hit || !hit) Enter(pointer, hit);
}

void PointerRouter::Down(Pointer& pointer) {
    PointerEvent& event = pointer.Event;
    Hit top = FindTopHit(event.Position);
    // Move leaves the camera alone, so ToWorld keeps to that of the press throughout a drag.
    event.Eye = top.Eye;
    Ref<Node> hit = top.What ? top.What->GetNode() : nullptr;
    Enter(pointer, hit.Get());
    Input& input = App().GetInput();
    if (input.Selected() && input.Selected() != FindSelectable(hit.Get())) input.Select(nullptr);

    pointer.ClickTarget = FindHandler<IPointerClickHandler>(hit.Get());
    pointer.DragTarget = FindHandler<IDragHandler>(hit.Get());
    event.Pressed = FindHandler<IPointerDownHandler>(hit.Get());
    if (!event.Pressed) event.Pressed = pointer.ClickTarget;
    // For a finger EndsDoubleClick is not called, which also leaves the last mouse press
    // untouched.
    event.MayClick = !pointer.IsMouse || !EndsDoubleClick(pointer);
    SendTo(event.Pressed, &IPointerDownHandler::OnPointerDown, event);
    SendTo(pointer.DragTarget, &IDragHandler::OnPotentialDrag, event);
}

// Many people double-click everything at a desk, and mean one click. The second would press what the first has opened.
// Whoever goes on clicking means each click.
bool PointerRouter::EndsDoubleClick(const Pointer& pointer) {
    const Clock& clock = App().GetClock();
    const MousePress now{pointer.Event.Position, clock.UnscaledTime(), clock.FrameCount(), pointer.ClickTarget};
    const std::optional<MousePress> last = std::exchange(_mousePress, now);
    if (!last || Distance(last->Place, now.Place) > LargestTremble()) return false;
    // A press seen at 10.9 after a frame step of 0.7 may have come at 10.2. Against a last one at
    // 10.0 that is 0.2 seconds, still quick.
    const double earliest = now.Time - clock.UnscaledDeltaTime();  // it has come since the last frame began
    // Both limits must be passed: 0.6 seconds over 3 frames still count as quick.
    if (earliest - last->Time > DoubleClickSeconds && now.Frame - last->Frame > SlowFrames) return false;
    _mousePress->Count = last->Count + 1;
    // Three quick presses count 1, 2, 3, and only the second can be refused.
    if (_mousePress->Count != 2) return false;
    return !now.Target || now.Target != last->Target || !now.Target->GetInParents<QuickClicks>();
}

void PointerRouter::Move(Pointer& pointer, Vec2 position) {
    PointerEvent& event = pointer.Event;
    event.Delta = position - event.Position;
    event.Position = position;
    Look(pointer);
    if (!event.IsDragging && pointer.DragTarget) {
        if (event.Movement().Length() > LargestTremble()) BeginDrag(pointer);
    }
    if (event.IsDragging) SendTo(event.Dragged, &IDragHandler::OnDrag, event);
}

// What was pressed is let go, unless it is the same that is dragged now.
void PointerRouter::BeginDrag(Pointer& pointer) {
    PointerEvent& event = pointer.Event;
    event.IsDragging = true;
    event.MayClick = false;
    event.Dragged = pointer.DragTarget;
    if (event.Pressed != event.Dragged) {
        // Pressed is emptied before the call, so Up has nobody left to tell of the same release.
        SendTo(std::exchange(event.Pressed, nullptr), &IPointerUpHandler::OnPointerUp, event);
    }
    SendTo(event.Dragged, &IDragHandler::OnBeginDrag, event);
}

void PointerRouter::Up(Pointer& pointer, bool cancelled) {
    PointerEvent& event = pointer.Event;
    event.Cancelled = cancelled;
    if (pointer.IsMouse && (cancelled || event.IsDragging)) _mousePress.reset();
    event.Delta = {};
    Look(pointer);
    Ref<Node> released = FindHandler<IPointerClickHandler>(event.Hit.Get());
    // Press and release are compared by the handler they lead to, so sliding from one child of a
    // button to another still clicks.
    bool clicked = event.MayClick && !cancelled && released && released == pointer.ClickTarget;
    SendTo(std::exchange(event.Pressed, nullptr), &IPointerUpHandler::OnPointerUp, event);
    if (clicked && event.MayClick) SendTo(released, &IPointerClickHandler::OnPointerClick, event);
    if (event.IsDragging) {
        event.IsDragging = false;
        SendTo(event.Dragged, &IDragHandler::OnEndDrag, event);
    }
    Enter(pointer, nullptr);
}

void PointerRouter::Wheel(PointerEvent& event) {
    Hit top = FindTopHit(event.Position);
    if (!top.What) return;
    event.Eye = top.Eye;
    event.Hit = top.What->GetNode();
    SendTo(Ref<Node>(FindHandler<IWheelHandler>(event.Hit.Get())), &IWheelHandler::OnWheel, event);
}

bool PointerRouter::Click(Node* node, PointerEvent& event) {
    Ref<Node> taker = FindHandler<IPointerClickHandler>(node);
    SendTo(taker, &IPointerClickHandler::OnPointerClick, event);
    return taker != nullptr;
}

Node* PointerRouter::FindSelectable(Node* node) {
    return FindHandler<ISelectionHandler>(node);
}

}  // namespace vellicor::engine
