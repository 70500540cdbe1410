#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/input/PointerEvent.h"
#include "engine/platform/Window.h"

namespace vellicor::engine {

class PointerRouter;

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// A finger on the screen, or the mouse while its button is down.
struct Touch {
    int Finger = 0;  // the lowest number that was free
    TouchPhase Phase = TouchPhase::Began;
    Vec2 Position;  // device pixels, origin at the lower left
    Vec2 PressPosition;
    Vec2 Delta;  // since the last frame
};

// Receives typed text. While a receiver is set, the keyboard counts as open.
class ITextReceiver {
public:
    virtual ~ITextReceiver() = default;
    virtual void OnText(const std::string& text) = 0;
    virtual void OnComposition(const std::string& text) {}
    virtual void OnKey(int key, int modifiers) {}
};

// Collects touches, keys and the wheel, and sends them to the controls that they hit. Any code can also read them for
// one frame, even if a control handled them. A touch always begins and ends in different frames, however quick it was.
class Input {
public:
    Input();
    ~Input();

    // ---- Touches of this frame, the ended ones too ----
    const std::vector<Touch>& Touches() const { return _touches; }
    const Touch* FindTouch(int finger) const;
    bool MultiTouch() const { return _multiTouch; }
    void SetMultiTouch(bool on) { _multiTouch = on; }  // if it is off, only the first finger counts

    // ---- The primary pointer: the finger that came down first ----
    bool PointerWentDown() const { return PrimaryIs(TouchPhase::Began); }
    bool TapBegan() const;  // the same, but for the second press of a double click, which means what the first has hit
    bool PointerIsDown() const;
    bool PointerWentUp() const { return PrimaryIs(TouchPhase::Ended) || PrimaryIs(TouchPhase::Canceled); }
    Vec2 PointerPosition() const { return _pointerPosition; }  // also after the release
    bool PointerIsMouse() const { return _pointerIsMouse; }    // also after the release

    // ---- Keys, by SDL's codes ----
    bool WentDown(int key) const;
    bool IsDown(int key) const;
    bool BackWentDown() const;

    // ---- Text ----
    ITextReceiver* TextReceiver() const { return _textReceiver.Get(); }
    void SetTextReceiver(ITextReceiver* receiver);

    // ---- Targets ----
    // Returns everything that can be touched at a point of the screen, the topmost first.
    std::vector<Node*> TargetsAt(Vec2 pixel) const;
    // Simulates a press and a release at that point. Returns false if nothing there handles clicks.
    bool Click(Node* node);
    Node* Selected() const { return _selected.Get(); }
    void Select(Node* node);  // null clears the selection

    void Take(const WindowEvent& event);  // queues the event for this frame's step
    void Run();

private:
    struct Finger;

    bool PrimaryIs(TouchPhase phase) const;
    bool Handle(const WindowEvent& event);  // returns false if the event must wait for the next frame
    bool HandleTouch(const WindowEvent& event);
    void Begin(const WindowEvent& event);
    void HandleKey(const WindowEvent& event);
    void Route(Finger& finger);

    std::vector<WindowEvent> _events, _taken;  // waiting, and in work
    std::vector<std::unique_ptr<Finger>> _fingers;
    std::vector<Touch> _touches;
    int _primary = -1;  // finger id
    Vec2 _pointerPosition;
    bool _pointerIsMouse = false;
    bool _multiTouch = true;
    std::vector<int> _keysDown, _keysWentDown;
    Ref<ITextReceiver> _textReceiver;
    Ref<Node> _selected;
    std::unique_ptr<PointerRouter> _router;
    uint64_t _seenChanges = 0;
};

}  // namespace vellicor::engine
