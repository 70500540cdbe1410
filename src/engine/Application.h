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
    std::string DataFolder;    // everything that is kept between runs
    std::string AssetsFolder;  // the packed assets
    std::vector<std::string> Arguments;
    std::shared_ptr<ClockSource> Time;  // the machine's by default
    uint64_t Seed = 0;                  // 0: another one each run

    static std::string BuildVersion();
};

// The running application: owner of everything that is one of a kind. There is one at a time, and another may follow it
// in the same process.
class Application {
public:
    explicit Application(ApplicationOptions options);
    ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;

    static Application* Running();  // none before the start and after the end

    void Run();    // until somebody quits
    bool Frame();  // one frame; false once the application should end
    void Quit() { _quitting = true; }

    const ApplicationOptions& Options() const { return _options; }
    const DeviceProfile& Device() const;
    bool HasFocus() const { return _focused; }

    // Something that shows has changed: the next frame is drawn anew.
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

    // The one T of this run, made at its first use: for what is static by nature. From any thread.
    template <class T>
    T& Shared() {
        return _runState.Get<T>();
    }

    Event<bool> FocusChanged;
    Event<bool> PauseChanged;  // true while minimised
    Event<> ScreenChanged;     // size or orientation; the device profile tells
    Event<> Quitting;          // before anything is torn down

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

// The running application; throws when there is none.
Application& App();

}  // namespace vellicor::engine
