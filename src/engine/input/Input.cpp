/*
 * Turns the window's events into touch and key state that can be read for one frame, and passes
 * touches on to the pointer router. Take only queues; Run, once a frame, drops ended fingers,
 * applies the queue, publishes the touches and then routes them, so handlers already see the whole
 * frame's state. Events that come too early for their finger go back into the queue for the next
 * run.
 */
#include "engine/input/Input.h"

#include <SDL_keycode.h>

#include <algorithm>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphic.h"
#include "engine/input/BackKeyFilter.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/input/PointerRouter.h"
#include "engine/ui/Places.h"

namespace vellicor::engine {

namespace {
constexpr float NotchLength = 120;  // what a notch of the wheel scrolls, in a canvas's units
}

// What is kept of a finger between frames. State is copied out for readers, while Pointer goes
// through the router from press to release.
struct Input::Finger {
    std::int64_t Source = 0;  // the window's name for it
    Touch State;
    engine::Pointer Pointer;
    bool IsSettled = false;  // began or ended in this frame: the rest waits for the next one

    bool HasEnded() const { return State.Phase == TouchPhase::Ended || State.Phase == TouchPhase::Canceled; }
};

Input::Input() : _router(std::make_unique<PointerRouter>()) {}
Input::~Input() = default;

// ---- Touches ----

const Touch* Input::FindTouch(int finger) const {
    auto found = std::ranges::find(_touches, finger, &Touch::Finger);
    return found == _touches.end() ? nullptr : &*found;
}

bool Input::PrimaryIs(TouchPhase phase) const {
    const Touch* touch = FindTouch(_primary);
    return touch && touch->Phase == phase;
}

bool Input::TapBegan() const {
    const auto isPrimary = [&](const auto& finger) { return finger->State.Finger == _primary; };
    const auto finger = std::ranges::find_if(_fingers, isPrimary);
    return PointerWentDown() && finger != _fingers.end() && (*finger)->Pointer.Event.MayClick;
}

// An ended finger can still be found for one frame, so its release has to be ruled out.
bool Input::PointerIsDown() const {
    return FindTouch(_primary) && !PointerWentUp();
}

// Losing the focus takes every finger away, those too that only wait for their turn.
void Input::Take(const WindowEvent& event) {
    if (event.What != WindowEvent::Kind::FocusLost) {
        _events.push_back(event);
        return;
    }
    _keysDown.clear();
    std::vector<std::int64_t> sources;
    // The cancellations go behind the waiting events, so a press still in the queue begins first
    // and is cancelled in a later frame. A source may be listed twice; a cancellation that finds
    // no finger does nothing.
    for (const auto& finger : _fingers) sources.push_back(finger->Source);
    for (const WindowEvent& waiting : _events) {
        if (waiting.What == WindowEvent::Kind::TouchDown) sources.push_back(waiting.Finger);
    }
    for (std::int64_t source : sources) {
        _events.push_back({.What = WindowEvent::Kind::TouchCancelled, .Finger = source});
    }
}

void Input::Run() {
    // An ended finger stays in the list until the next run, so that run still happens and clears
    // the touches that show its end.
    if (_events.empty() && _fingers.empty() && _keysWentDown.empty()) return;
    _keysWentDown.clear();
    std::erase_if(_fingers, [](const auto& finger) { return finger->HasEnded(); });
    for (const auto& finger : _fingers) {
        finger->IsSettled = false;
        finger->State.Phase = TouchPhase::Stationary;
        finger->State.Delta = {};
    }
    // Fingers that are still down do not inherit the primary role. It stays free until the next
    // finger begins.
    if (std::ranges::find(_fingers, _primary, [](const auto& f) { return f->State.Finger; }) == _fingers.end()) {
        _primary = -1;
    }

    // First everything is readable as it is in this frame, then the controls hear of it.
    _taken.clear();
    // Events that must wait are appended to the queue during the loop, so the loop needs a list of
    // its own.
    _taken.swap(_events);
    std::vector<WindowEvent> wheels;
    for (const WindowEvent& event : _taken) {
        if (event.What == WindowEvent::Kind::Wheel) wheels.push_back(event);
        if (!Handle(event)) _events.push_back(event);
    }
    _touches.clear();
    for (const auto& finger : _fingers) _touches.push_back(finger->State);
    for (size_t i = 0; i < _fingers.size(); ++i) Route(*_fingers[i]);
    for (const WindowEvent& event : wheels) {
        PointerEvent turn;
        turn.Position = turn.PressPosition = {event.X, event.Y};
        turn.Turn = Vec2{event.TurnX, event.TurnY} * NotchLength;
        _router->Wheel(turn);
    }
    // Read after routing, so that the next run reacts only to changes made since, not to those of
    // the handlers just called.
    _seenChanges = App().Changes();
}

// Gives the router one finger's frame: a press alone, or else a move, or a fresh look if the
// finger rested while the application changed. The release comes last, so it happens at the final
// position.
void Input::Route(Finger& finger) {
    engine::Pointer& pointer = finger.Pointer;
    const Touch& touch = finger.State;
    if (touch.Phase == TouchPhase::Began) {
        pointer.Event.Finger = touch.Finger;
        pointer.Event.Position = pointer.Event.PressPosition = touch.Position;
        _router->Down(pointer);
        return;
    }
    if (touch.Position != pointer.Event.Position) {
        _router->Move(pointer, touch.Position);
    } else if (App().Changes() != _seenChanges) {
        _router->Look(pointer);
    }
    if (finger.HasEnded()) _router->Up(pointer, touch.Phase == TouchPhase::Canceled);
}

bool Input::Handle(const WindowEvent& event) {
    switch (event.What) {
        case WindowEvent::Kind::TouchDown:
        case WindowEvent::Kind::TouchMoved:
        case WindowEvent::Kind::TouchUp:
        case WindowEvent::Kind::TouchCancelled:
            return HandleTouch(event);
        case WindowEvent::Kind::KeyDown:
        case WindowEvent::Kind::KeyUp:
            HandleKey(event);
            return true;
        case WindowEvent::Kind::Text:
            if (_textReceiver) Contain([&] { _textReceiver->OnText(event.Text); });
            return true;
        case WindowEvent::Kind::Composition:
            if (_textReceiver) Contain([&] { _textReceiver->OnComposition(event.Text); });
            return true;
        default:
            return true;
    }
}

bool Input::HandleTouch(const WindowEvent& event) {
    auto found = std::ranges::find(_fingers, event.Finger, [](const auto& finger) { return finger->Source; });
    if (found == _fingers.end()) {
        if (event.What == WindowEvent::Kind::TouchDown) Begin(event);
        return true;
    }
    Finger& finger = **found;
    // A press, move and release that arrive together take two frames: the first shows Began, and
    // the other two events wait; the second applies both and shows Ended. Later events of the
    // finger wait as well, which keeps their order.
    if (finger.IsSettled) return false;
    if (event.What == WindowEvent::Kind::TouchDown) return true;  // is down already
    bool cancelled = event.What == WindowEvent::Kind::TouchCancelled;
    // A cancellation made by Take carries no position, so the last known one stays.
    if (!cancelled) {
        Vec2 position{event.X, event.Y};
        // Several moves in one frame add up: from 100 to 104 to 110 gives 10.
        finger.State.Delta += position - finger.State.Position;
        finger.State.Position = position;
        finger.State.Phase = TouchPhase::Moved;
        if (finger.State.Finger == _primary) _pointerPosition = position;
    }
    if (event.What != WindowEvent::Kind::TouchMoved) {
        finger.State.Phase = cancelled ? TouchPhase::Canceled : TouchPhase::Ended;
        finger.IsSettled = true;
    }
    return true;
}

void Input::Begin(const WindowEvent& event) {
    // The refused finger is not stored, so its later moves and release find nothing and are
    // dropped.
    if (!_multiTouch && std::ranges::any_of(_fingers, [](const auto& finger) { return !finger->HasEnded(); })) return;
    auto finger = std::make_unique<Finger>();
    // Numbers start at 0, so with 0 and 2 in use the new finger gets 1. One that ended in this
    // frame still holds its number.
    auto isTaken = [&](int id) {
        return std::ranges::any_of(_fingers, [&](const auto& other) { return other->State.Finger == id; });
    };
    while (isTaken(finger->State.Finger)) ++finger->State.Finger;
    finger->Source = event.Finger;
    finger->Pointer.IsMouse = event.Finger == WindowEvent::MouseFinger;
    finger->State.Position = finger->State.PressPosition = {event.X, event.Y};
    finger->IsSettled = true;
    // If the primary finger ended earlier in this same run, it still holds the role, and the new
    // finger does not become primary.
    if (_primary < 0) {
        _primary = finger->State.Finger;
        _pointerPosition = finger->State.Position;
        _pointerIsMouse = finger->Pointer.IsMouse;
    }
    _fingers.push_back(std::move(finger));
}

// ---- Keys ----

void Input::HandleKey(const WindowEvent& event) {
    // Removing the key first keeps it in the list once, however often it repeats.
    std::erase(_keysDown, event.Key);
    if (event.What == WindowEvent::Kind::KeyUp) return;
    _keysDown.push_back(event.Key);
    bool isBack = event.Key == SDLK_ESCAPE || event.Key == SDLK_AC_BACK;
    if (_textReceiver) {
        // The receiver gets repeated presses too, as a held delete key needs; WentDown reports
        // only the first.
        Contain([&] { _textReceiver->OnKey(event.Key, event.Modifiers); });
        if (isBack) return;  // has closed the keyboard, and nothing else
    }
    if (event.Repeated) return;
    // The function is copied before the call, so it may replace or clear the filter while it runs.
    // A key that it takes still counts as held for IsDown, but not as gone down.
    if (const auto tryTake = App().Shared<BackKeyFilter>().TryTake; isBack && tryTake && tryTake()) return;
    _keysWentDown.push_back(event.Key);
}

bool Input::WentDown(int key) const {
    return std::ranges::find(_keysWentDown, key) != _keysWentDown.end();
}

bool Input::IsDown(int key) const {
    return std::ranges::find(_keysDown, key) != _keysDown.end();
}

bool Input::BackWentDown() const {
    return WentDown(SDLK_ESCAPE) || WentDown(SDLK_AC_BACK);
}

void Input::SetTextReceiver(ITextReceiver* receiver) {
    // Null is always passed on, so the window stops accepting text even if no receiver is set any
    // more.
    if (receiver && _textReceiver == receiver) return;
    _textReceiver = receiver;
    App().GetWindow().AcceptText(receiver != nullptr);
}

// ---- Targets ----

std::vector<Node*> Input::TargetsAt(Vec2 pixel) const {
    std::vector<Node*> nodes;
    for (const Hit& hit : FindHits(pixel)) nodes.push_back(hit.What->GetNode());
    return nodes;
}

bool Input::Click(Node* node) {
    PointerEvent event;
    event.Hit = node;
    event.Eye = EyeOf(node);
    // Aims at the middle of the rectangle, or at the node's position if it has none, and projects
    // that to the pixel its camera shows it at.
    Vec3 middle = node->GetRectangle() ? node->ToWorld(node->GetRectangle()->Local().Center()) : node->WorldPosition();
    event.Position = event.PressPosition = WorldToPixel(middle, event.Eye.Get());
    return PointerRouter::Click(node, event);
}

void Input::Select(Node* node) {
    if (_selected == node) return;
    // The new selection is in place before any handler runs. If OnDeselected selects something
    // else, that inner call has already notified its node, and the check below keeps this one from
    // hearing that it was selected.
    Ref<Node> before = std::exchange(_selected, node);
    SendTo(before, &ISelectionHandler::OnDeselected);
    if (_selected == node) SendTo(_selected, &ISelectionHandler::OnSelected);
}

}  // namespace vellicor::engine
