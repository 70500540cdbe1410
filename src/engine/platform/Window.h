#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "engine/platform/DeviceProfile.h"

struct SDL_Window;
union SDL_Event;

namespace vellicor::engine {

// Something that happened to the window.
struct WindowEvent {
    enum class Kind {
        TouchDown,
        TouchMoved,
        TouchUp,
        TouchCancelled,
        Wheel,
        KeyDown,
        KeyUp,
        Text,         // typed
        Composition,  // still being put together by an input method
        FocusGained,
        FocusLost,
        Resized,  // also when minimised and shown again
        Exposed,  // what it showed is lost
        Quit,
    };
    Kind What;
    std::int64_t Finger = 0;  // MouseFinger for the mouse
    float X = 0;              // of a touch or the wheel: device pixels, origin bottom-left
    float Y = 0;
    float TurnX = 0;  // of the wheel, in notches
    float TurnY = 0;
    int Key = 0;  // an SDL key code
    int Modifiers = 0;
    bool Repeated = false;  // the key is being held
    std::string Text;

    static constexpr std::int64_t MouseFinger = -1;
};

// The window that plays a device, with its OpenGL ES context. It fits the desktop's screen: the device keeps its
// shape and its inches, and has fewer pixels. Headless it needs no display, has the device's full size, draws in
// software, and what a person would do comes from `Post`.
class Window {
public:
    Window(const DeviceProfile& device, bool headless);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // Returns the device as the window shows it now. While the window is minimised it keeps its previous size, so that
    // layout and coordinate conversion go on working.
    const DeviceProfile& Device() const { return _device; }
    bool IsMinimised() const { return _minimised; }
    // While the screen is held one way and the window has the other shape, the device stands in the window's middle.
    // These are the pixels that stay free to its left and below it, and again on the opposite side.
    int MarginX() const { return (_width - _device.Width) / 2; }
    int MarginY() const { return (_height - _device.Height) / 2; }

    // A headless window makes its context only when this is called, since that takes longer than most tests do.
    void OpenGraphics();
    bool HasGraphics() const { return _context != nullptr; }

    // Takes the next event, or returns false if the queue is empty. `Device` already reflects the event.
    bool Next(WindowEvent& event);
    void Post(WindowEvent event);

    // Shows what was drawn. A frame that drew nothing doesn't call it: the last one stays.
    void Present();
    // Ends a frame: waits, so that there are 60 a second. Headless nothing waits.
    void WaitForNextFrame();

    // The player turns the device; the screen follows where that is allowed.
    void Turn(ScreenOrientation orientation);
    void AllowRotation(ScreenOrientation orientation, bool allowed);  // every way by default
    // Holds the screen one way, or lets it follow again: AutoRotation.
    void SetOrientation(ScreenOrientation orientation);
    ScreenOrientation Orientation() const { return _orientation; }
    // Asks for another size in device pixels. Headless, 0 by 0 minimises the window.
    void Resize(int width, int height);
    void Minimise();

    // Whether keys are typed text (and an input method may open); keys are reported either way.
    void AcceptText(bool accept);

private:
    void Open();
    void Close();
    void Show(ScreenOrientation orientation);
    void ResizeHeadless(int width, int height);
    void Collect();
    void Translate(const SDL_Event& event);
    void TranslateWindow(const SDL_Event& event);
    void AddTouch(WindowEvent::Kind kind, std::int64_t finger, float windowX, float windowY);
    void Measure();
    void MeasureAgain();

    DeviceProfile _full;          // as it was asked for
    DeviceProfile _device;        // as it is shown
    int _width = 0, _height = 0;  // of the window, in pixels; kept while it is minimised
    bool _headless;
    bool _minimised = false;
    bool _mouseDown = false;
    ScreenOrientation _orientation = ScreenOrientation::AutoRotation;
    std::set<ScreenOrientation> _forbidden;
    bool _waitsForDisplay = false;
    std::uint64_t _frameEnd = 0;  // performance counter
    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    unsigned (*_askForReset)() = nullptr;  // the driver's function, if it has one
    std::vector<WindowEvent> _events;
    size_t _next = 0;  // of them
};

}  // namespace vellicor::engine
