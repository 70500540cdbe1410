/*
 * Builds the engine's parts, drives them frame by frame and takes them down again. The constructor
 * makes the parts in order of need, Run repeats Frame until Quit is called, and the destructor
 * ends the parts in reverse. The pointer behind App is set before the first part is made and
 * cleared after the last reset, so that parts can reach the application while they start and end.
 * Handlers of the application's own events run inside Contain, so that an error in one doesn't
 * stop the steps after it.
 */
#include "engine/Application.h"

#include <random>

#include "engine/AfterEnd.h"
#include "engine/Clock.h"
#include "engine/GameFocus.h"
#include "engine/Hooks.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/Input.h"
#include "engine/platform/Window.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

namespace {

// Set by the constructor and cleared by the destructor, or by a constructor that fails.
Application* running = nullptr;

// Kept in the run's shared state, so that each application has its own list.
struct LastActions {
    std::vector<std::function<void()>> Actions;
};

}  // namespace

void CallAfterEnd(std::function<void()> action) {
    App().Shared<LastActions>().Actions.push_back(std::move(action));
}

std::string ApplicationOptions::BuildVersion() {
    return VELLICOR_VERSION;
}

Application* Application::Running() {
    return running;
}

Application& App() {
    if (!running) throw std::logic_error("no application is running");
    return *running;
}

Application::Application(ApplicationOptions options) : _options(std::move(options)) {
    if (running) throw std::logic_error("an application is running already");
    running = this;
    try {
        _log = std::make_unique<Log>();
        _clock = std::make_unique<Clock>(_options.Time ? _options.Time : ClockSource::OfTheMachine());
        _random = std::make_unique<Random>(_options.Seed ? _options.Seed : std::random_device()());
        _mainThread = std::make_unique<MainThread>();
        _hooks = std::make_unique<Hooks>();
        _routines = std::make_unique<Routines>(*_clock);
        _window = std::make_unique<Window>(_options.Device, _options.Headless);
        _preferences = std::make_unique<Preferences>(_options.DataFolder);
        _assets = std::make_unique<Assets>(_options.AssetsFolder);
        _renderer = std::make_unique<Renderer>();
        _audio = std::make_unique<Audio>(_options.Headless);
        _tweens = std::make_unique<Tweens>();
        _layout = std::make_unique<Layout>();
        _input = std::make_unique<Input>();
        _scenes = std::make_unique<Scenes>();
    } catch (...) {
        // A constructor that throws gets no destructor call, so without this line no later
        // application could start.
        running = nullptr;
        throw;
    }
}

Application::~Application() {
    Contain([&] { Quitting(); });
    _scenes->Close();
    _hooks->RunDestructions();
    // The actions are moved out before the run state is cleared, and run at the very end, when App
    // would throw.
    const LastActions last = std::move(Shared<LastActions>());
    _runState.Clear();
    _mainThread->Forget();  // what it captured may still ask for the application
    // Saving waits until the destructions have run, so that values they set are still written.
    Contain([&] { _preferences->Save(); });
    // Members end in reverse order, with the application still there for those who ask.
    _scenes.reset();
    _input.reset();
    _layout.reset();
    _tweens.reset();
    _routines.reset();
    _audio.reset();
    _renderer.reset();
    _assets.reset();
    _preferences.reset();
    _window.reset();
    _hooks.reset();
    // The log, clock, random source and main thread aren't reset above. They end as members, after
    // this body.
    running = nullptr;
    for (const auto& action : last.Actions) Contain(action);
}

const DeviceProfile& Application::Device() const {
    return _window->Device();
}

// An error that none of its steps has contained ends a frame, not the game.
void Application::Run() {
    while (!_quitting) {
        bool isWhole = false;
        Contain([&] {
            Frame();
            isWhole = true;
        });
        // The failed frame never reached its own wait, and without this one a repeated error would
        // spin the loop.
        if (!isWhole) _window->WaitForNextFrame();
    }
}

// The order of a frame. Everything in the game relies on it.
bool Application::Frame() {
    _clock->BeginFrame();
    HandleWindowEvents();
    _mainThread->Run();
    const Node* scene = _scenes->Root();
    _scenes->ChangeIfRequested();
    // The roots are compared as pointers, before and after the change.
    const bool isNewScene = _scenes->Root() != scene;
    _hooks->RunStarts();
    _input->Run();
    // Input handlers may have added components, which have to start before the updates.
    _hooks->RunStarts();
    _hooks->RunUpdates();
    _routines->RunFrame();
    _tweens->Run();
    _hooks->RunLateUpdates();
    _layout->Run();
    _routines->RunFrameEnd();
    // Routines at the end of the frame may have changed the layout after its first run.
    _layout->Run();
    _hooks->RunDestructions();
    _audio->Run();
    _preferences->Run(_clock->RealTime());
    // A change of scenes takes long enough. The screen keeps its last picture until the next frame.
    if (!isNewScene) _renderer->Run();
    _window->WaitForNextFrame();
    return !_quitting;
}

void Application::HandleWindowEvents() {
    auto& focus = Shared<GameFocus>();
    auto updateFocus = [&] {
        const bool hasFocus = focus.HasFocus();
        // The exchange stores the new value first and raises the event only on a change, so
        // repeated window events stay silent.
        if (std::exchange(_focused, hasFocus) != hasFocus) Contain([&] { FocusChanged(hasFocus); });
    };
    updateFocus();  // a page of the device may have come or gone
    WindowEvent event;
    while (_window->Next(event)) {
        switch (event.What) {
            case WindowEvent::Kind::Quit:
                Quit();
                break;
            case WindowEvent::Kind::FocusGained:
            case WindowEvent::Kind::FocusLost:
                _input->Take(event);
                focus.IsWindowInFront = event.What == WindowEvent::Kind::FocusGained;
                updateFocus();
                break;
            case WindowEvent::Kind::Exposed:
                MarkChanged();
                break;
            case WindowEvent::Kind::Resized: {
                bool minimised = _window->IsMinimised();
                // Minimising raises PauseChanged(true) and no ScreenChanged. Restoring raises
                // PauseChanged(false) and then ScreenChanged. A plain resize raises ScreenChanged
                // alone.
                if (minimised != _paused) {
                    _paused = minimised;
                    if (minimised) _input->Take({.What = WindowEvent::Kind::FocusLost});  // nobody holds it any more
                    Contain([&] { PauseChanged(minimised); });
                }
                MarkChanged();
                if (!minimised) Contain([&] { ScreenChanged(); });
                break;
            }
            default:
                _input->Take(event);
                break;
        }
    }
}

}  // namespace vellicor::engine
