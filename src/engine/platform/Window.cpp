#include "engine/platform/Window.h"

#include <GLES3/gl3.h>
// This one needs the types of the header above.
#include <GLES2/gl2ext.h>
#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>
#include <string_view>
#include <thread>
#include <utility>

#include "engine/Log.h"

namespace vellicor::engine {

namespace {

constexpr double FramesPerSecond = 60;
constexpr std::int64_t FingerAsMouse = -2;
constexpr int LongestSide = 16384;  // SDL's limit, which a headless window would meet only when it is first drawn

[[noreturn]] void Fail(const std::string& what) {
    throw std::runtime_error(what + ": " + SDL_GetError());
}

// SDL may be set to report a touch as a mouse, too. It is a finger all the same.
std::int64_t FingerOf(Uint32 mouse) {
    return mouse == SDL_TOUCH_MOUSEID ? FingerAsMouse : WindowEvent::MouseFinger;
}

// The factor by which a device shrinks to fit the desktop beside its panels and below a title bar.
float FitDesktop(const DeviceProfile& device) {
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return 1;
    constexpr float titleBar = 48;
    return std::min({1.f, static_cast<float>(usable.w) / static_cast<float>(device.Width),
                     (static_cast<float>(usable.h) - titleBar) / static_cast<float>(device.Height)});
}

SDL_Window* CreateWindow(int width, int height) {
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    SDL_Window* window =
        SDL_CreateWindow("Vellicor", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!window) Fail("The window cannot be opened");
    return window;
}

// Xlib ends the process at an error of the X server, such as those of a missing driver. While this lives, errors pass,
// and what has failed says so by itself.
class XErrorsPass {
public:
    XErrorsPass() {
        void* xlib = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD);  // SDL has loaded it if the desktop needs it
        if (!xlib) return;
        _setHandler = reinterpret_cast<SetHandler>(dlsym(xlib, "XSetErrorHandler"));
        if (_setHandler) _before = _setHandler([](void*, void*) { return 0; });
        dlclose(xlib);
    }
    ~XErrorsPass() {
        if (_setHandler) _setHandler(_before);
    }
    XErrorsPass(const XErrorsPass&) = delete;
    XErrorsPass& operator=(const XErrorsPass&) = delete;

private:
    using Handler = int (*)(void* display, void* error);
    using SetHandler = Handler (*)(Handler);
    SetHandler _setHandler = nullptr;
    Handler _before = nullptr;
};

}  // namespace

Window::Window(const DeviceProfile& device, bool headless) : _full(device), _device(device), _headless(headless) {
    try {
        Open();
    } catch (...) {
        Close();
        throw;
    }
}

Window::~Window() {
    Close();
}

void Window::Open() {
    // A finger is no mouse and a mouse is told apart below, so neither is to be made up from the other.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Ctrl+C in the terminal closes the window, so that everything is saved. In a test it simply ends the process.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, _headless ? "1" : "0");
    if (_headless) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("The screen cannot be used");
    // Without a desktop SDL would go on with a window that nobody sees.
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!_headless && !SDL_GetHint(SDL_HINT_VIDEODRIVER) && (driver == "offscreen" || driver == "dummy")) {
        throw std::runtime_error("there is no desktop to open a window on; is DISPLAY or WAYLAND_DISPLAY set?");
    }

    const DeviceProfile fitted = _headless ? _full : _full.Scaled(FitDesktop(_full));
    _width = fitted.Width;
    _height = fitted.Height;
    if (std::max(_width, _height) > LongestSide) throw std::runtime_error("no window can be so large");
    if (!_headless) OpenGraphics();
    SDL_StopTextInput();
    Measure();
}

void Window::OpenGraphics() {
    if (_context) return;
    const XErrorsPass xErrors;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);

    // After a fault or a suspend the driver may have lost all pictures. Present asks for that where it can tell.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);

    if (!_window) _window = CreateWindow(_width, _height);
    _context = SDL_GL_CreateContext(_window);
    if (!_context) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
        _context = SDL_GL_CreateContext(_window);
    }
    if (!_context) Fail("OpenGL ES 3 cannot be used");
    // Colours are drawn as they are to be seen. A window that is meant for linear ones would make them pale.
    if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(GL_FRAMEBUFFER_SRGB_EXT);
    const bool isKhronos = SDL_GL_ExtensionSupported("GL_KHR_robustness");
    if (isKhronos || SDL_GL_ExtensionSupported("GL_EXT_robustness")) {
        _askForReset = reinterpret_cast<unsigned (*)()>(
            SDL_GL_GetProcAddress(isKhronos ? "glGetGraphicsResetStatusKHR" : "glGetGraphicsResetStatusEXT"));
    }

    if (!_headless) {
        // A display of another rhythm would give frames of uneven length: then the timer in Present keeps the time.
        SDL_DisplayMode mode{};
        bool suits = SDL_GetWindowDisplayMode(_window, &mode) == 0 && std::abs(mode.refresh_rate - FramesPerSecond) < 3;
        _waitsForDisplay = SDL_GL_SetSwapInterval(suits ? 1 : 0) == 0 && suits;
    }
}

void Window::Close() {
    if (_context) SDL_GL_DeleteContext(_context);
    if (_window) SDL_DestroyWindow(_window);
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    if (_headless) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

bool Window::Next(WindowEvent& event) {
    if (_next == _events.size()) {
        _events.clear();
        _next = 0;
        Collect();
    }
    if (_events.empty()) return false;
    event = std::move(_events[_next++]);
    return true;
}

void Window::Post(WindowEvent event) {
    _events.push_back(std::move(event));
}

void Window::Collect() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Translate(event);
}

void Window::Translate(const SDL_Event& event) {
    using Kind = WindowEvent::Kind;
    switch (event.type) {
        case SDL_QUIT:
            Post({.What = Kind::Quit});
            break;
        case SDL_WINDOWEVENT:
            TranslateWindow(event);
            break;

        // The mouse is one finger: it exists only while its button is down.
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            _mouseDown = true;
            AddTouch(Kind::TouchDown, FingerOf(event.button.which), event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION:
            if (_mouseDown) AddTouch(Kind::TouchMoved, FingerOf(event.motion.which), event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT || !std::exchange(_mouseDown, false)) break;
            AddTouch(Kind::TouchUp, FingerOf(event.button.which), event.button.x, event.button.y);
            break;
        case SDL_MOUSEWHEEL:
            AddTouch(Kind::Wheel, WindowEvent::MouseFinger, event.wheel.mouseX, event.wheel.mouseY);
            _events.back().TurnX = event.wheel.preciseX;
            _events.back().TurnY = event.wheel.preciseY;
            break;

        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            Kind kind = event.type == SDL_FINGERDOWN ? Kind::TouchDown
                        : event.type == SDL_FINGERUP ? Kind::TouchUp
                                                     : Kind::TouchMoved;
            int width = 0, height = 0;
            SDL_GetWindowSize(_window, &width, &height);
            AddTouch(kind, event.tfinger.fingerId, event.tfinger.x * static_cast<float>(width),
                     event.tfinger.y * static_cast<float>(height));
            break;
        }

        case SDL_KEYDOWN:
        case SDL_KEYUP:
            Post({.What = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                  .Key = event.key.keysym.sym,
                  .Modifiers = event.key.keysym.mod,
                  .Repeated = event.key.repeat != 0});
            break;
        case SDL_TEXTINPUT:
            Post({.What = Kind::Text, .Text = event.text.text});
            break;
        case SDL_TEXTEDITING:
            Post({.What = Kind::Composition, .Text = event.edit.text});
            break;
        default:
            break;
    }
}

void Window::TranslateWindow(const SDL_Event& event) {
    using Kind = WindowEvent::Kind;
    if (_headless) return;  // its events come from Post, whenever SDL's window may be made
    if (event.window.windowID != SDL_GetWindowID(_window)) return;
    switch (event.window.event) {
        case SDL_WINDOWEVENT_CLOSE:  // SDL_QUIT may not follow while TextureUploader has its hidden window
            Post({.What = Kind::Quit});
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            Post({.What = Kind::FocusGained});
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // Whatever releases the button now is not told to this window.
            if (std::exchange(_mouseDown, false)) {
                Post({.What = Kind::TouchCancelled, .Finger = WindowEvent::MouseFinger});
            }
            Post({.What = Kind::FocusLost});
            break;
        case SDL_WINDOWEVENT_EXPOSED:
            Post({.What = Kind::Exposed});
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SIZE_CHANGED: {
            bool minimised = std::exchange(_minimised, (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) != 0);
            const int width = _width, height = _height;
            Measure();
            if (minimised != _minimised || width != _width || height != _height) Post({.What = Kind::Resized});
            break;
        }
        default:
            break;
    }
}

void Window::AddTouch(WindowEvent::Kind kind, std::int64_t finger, float windowX, float windowY) {
    int width = 0, height = 0;
    SDL_GetWindowSize(_window, &width, &height);
    float pixels = width > 0 ? static_cast<float>(_width) / static_cast<float>(width) : 1;
    Post({.What = kind,
          .Finger = finger,
          .X = windowX * pixels - static_cast<float>(MarginX()),
          .Y = static_cast<float>(_height - MarginY()) - windowY * pixels});
}

void Window::Measure() {
    if (!_headless && !_minimised) {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(_window, &width, &height);
        _minimised = width == 0 || height == 0;
        if (!_minimised) _width = width, _height = height;
    }
    if (_minimised) return;
    // A window drawn wider than high is a device held sideways, unless the screen is held one way.
    const bool isWide = _width > _height;
    const bool landscape = _orientation == ScreenOrientation::AutoRotation ? isWide : IsLandscape(_orientation);
    if (landscape != IsLandscape(_full.Orientation)) {
        _full = _full.Turned(landscape ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
    }
    float factor = std::min(static_cast<float>(_width) / static_cast<float>(_full.Width),
                            static_cast<float>(_height) / static_cast<float>(_full.Height));
    _device = _full.Scaled(factor);
    // A phone held sideways has little height: it hides its status bar, and only a narrow edge is kept free.
    if (landscape && !_full.IsTablet()) _device.StatusBar /= 4;
    // The device fills a window of its own orientation, and keeps its shape in one of the other.
    const bool fills = landscape == isWide;
    _device.Width = fills ? _width : std::clamp(_device.Width, 1, _width);
    _device.Height = fills ? _height : std::clamp(_device.Height, 1, _height);
}

void Window::MeasureAgain() {
    const int width = _device.Width, height = _device.Height;
    Measure();
    if (width != _device.Width || height != _device.Height) Post({.What = WindowEvent::Kind::Resized});
}

void Window::Present() {
    if (_minimised || !_context) return;
    SDL_GL_SwapWindow(_window);
    if (!_askForReset || _askForReset() == GL_NO_ERROR) return;
    _askForReset = nullptr;
    LogWarning("the graphics driver was reset, so the game ends here; everything is saved");
    Post({.What = WindowEvent::Kind::Quit});
}

void Window::WaitForNextFrame() {
    if (_headless) return;
    // Where the display sets the rhythm, Present has waited already, and this is for frames that drew nothing and
    // for a covered window. A little less than a frame then, so that the next one is not late for the display.
    double seconds = 1 / FramesPerSecond - (_waitsForDisplay ? 0.002 : 0);
    auto frequency = static_cast<double>(SDL_GetPerformanceFrequency());
    double passed = static_cast<double>(SDL_GetPerformanceCounter() - _frameEnd) / frequency;
    if (passed < seconds) std::this_thread::sleep_for(std::chrono::duration<double>(seconds - passed));
    _frameEnd = SDL_GetPerformanceCounter();
}

void Window::Turn(ScreenOrientation orientation) {
    if (_orientation == ScreenOrientation::AutoRotation && !_forbidden.contains(orientation)) Show(orientation);
}

void Window::AllowRotation(ScreenOrientation orientation, bool allowed) {
    allowed ? void(_forbidden.erase(orientation)) : void(_forbidden.insert(orientation));
}

void Window::SetOrientation(ScreenOrientation orientation) {
    _orientation = orientation;
    if (orientation != ScreenOrientation::AutoRotation) Show(orientation);
    MeasureAgain();  // the desktop may not let the window turn
}

void Window::Show(ScreenOrientation orientation) {
    if (!_minimised && IsLandscape(orientation) != (_device.Width > _device.Height)) {
        Resize(_device.Height, _device.Width);
    }
}

void Window::Resize(int width, int height) {
    if (_headless) {
        ResizeHeadless(width, height);
        return;
    }
    int windowWidth = 0, drawable = 0;
    SDL_GetWindowSize(_window, &windowWidth, nullptr);
    SDL_GL_GetDrawableSize(_window, &drawable, nullptr);
    float pixels = windowWidth > 0 && drawable > 0 ? static_cast<float>(drawable) / static_cast<float>(windowWidth) : 1;
    SDL_SetWindowSize(_window, static_cast<int>(std::lround(static_cast<float>(width) / pixels)),
                      static_cast<int>(std::lround(static_cast<float>(height) / pixels)));
}

void Window::Minimise() {
    _headless ? ResizeHeadless(0, 0) : SDL_MinimizeWindow(_window);
}

void Window::ResizeHeadless(int width, int height) {
    // Without a display a window keeps the surface that it was made with, so a new size takes a new window.
    _minimised = width == 0 || height == 0;
    if (!_minimised) _width = width, _height = height;
    if (!_minimised && _context) {
        SDL_Window* window = CreateWindow(width, height);
        SDL_GL_MakeCurrent(window, _context);
        SDL_DestroyWindow(std::exchange(_window, window));
    }
    Measure();
    Post({.What = WindowEvent::Kind::Resized});
}

void Window::AcceptText(bool accept) {
    accept ? SDL_StartTextInput() : SDL_StopTextInput();
}

}  // namespace vellicor::engine
