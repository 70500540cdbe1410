#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/RunState.h"
#include "engine/platform/DeviceProfile.h"

namespace vellicor::engine {

class Assets;
class Audio;
class Clock;
class ClockSource;
class Hooks;
class Input;
class Layout;
class Log;
class MainThread;
class Preferences;
class Random;
class Renderer;
class Routines;
class Scenes;
class Tweens;
class Window;

struct ApplicationOptions {
    std::string PackageId = "com.talvenor.vellicor";
    std::string Version = BuildVersion();
    DeviceProfile Device = DeviceProfile::Named("phone");
    bool Headless = false;
    std::string DataFolder;    // holds everything that is kept between runs
    std::string AssetsFolder;  // holds the packed assets
    std::vector<std::string> Arguments;
    std::shared_ptr<ClockSource> Time;  // null means the machine's clock
    uint64_t Seed = 0;                  // 0 means a different seed in each run

    static std::string BuildVersion();
};

// The running application owns everything that exists only once. There is one application at a time, and another may
// follow it in the same process.
class Application {
public:
    explicit Application(ApplicationOptions options);
    ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;

    static Application* Running();  // returns null before the start and after the end

    void Run();    // runs frames until Quit is called
    bool Frame();  // runs one frame; returns false once the application should end
    void Quit() { _quitting = true; }

    const ApplicationOptions& Options() const { return _options; }
    const DeviceProfile& Device() const;
    bool HasFocus() const { return _focused; }

    // Call this when something visible has changed, so that the next frame is drawn again.
    void MarkChanged() { ++_changes; }
    uint64_t Changes() const { return _changes; }

    Log& GetLog() { return *_log; }
    Clock& GetClock() { return *_clock; }
    Random& GetRandom() { return *_random; }
    MainThread& GetMainThread() { return *_mainThread; }
    Hooks& GetHooks() { return *_hooks; }
    Routines& GetRoutines() { return *_routines; }
    Scenes& GetScenes() { return *_scenes; }
    Window& GetWindow() { return *_window; }
    Preferences& GetPreferences() { return *_preferences; }
    Assets& GetAssets() { return *_assets; }
    Input& GetInput() { return *_input; }
    Tweens& GetTweens() { return *_tweens; }
    Layout& GetLayout() { return *_layout; }
    Renderer& GetRenderer() { return *_renderer; }
    Audio& GetAudio() { return *_audio; }

    // Returns this run's only T, and creates it on first use. It replaces a static variable for a class's private state;
    // services belong in the container. Any thread may call it.
    template <class T>
    T& Shared() {
        return _runState.Get<T>();
    }

    Event<bool> FocusChanged;
    Event<bool> PauseChanged;  // the argument is true while the window is minimised
    Event<> ScreenChanged;     // the size or orientation changed; Device() has the new values
    Event<> Quitting;          // raised before anything is torn down

private:
    void HandleWindowEvents();

    ApplicationOptions _options;
    bool _quitting = false;
    bool _focused = true;
    bool _paused = false;
    uint64_t _changes = 1;
    RunState _runState;
    std::unique_ptr<Log> _log;
    std::unique_ptr<Clock> _clock;
    std::unique_ptr<Random> _random;
    std::unique_ptr<MainThread> _mainThread;
    std::unique_ptr<Hooks> _hooks;
    std::unique_ptr<Routines> _routines;
    std::unique_ptr<Window> _window;
    std::unique_ptr<Preferences> _preferences;
    std::unique_ptr<Assets> _assets;
    std::unique_ptr<Renderer> _renderer;
    std::unique_ptr<Audio> _audio;
    std::unique_ptr<Tweens> _tweens;
    std::unique_ptr<Layout> _layout;
    std::unique_ptr<Input> _input;
    std::unique_ptr<Scenes> _scenes;
};

// Returns the running application, and throws if there is none.
Application& App();

}  // namespace vellicor::engine
