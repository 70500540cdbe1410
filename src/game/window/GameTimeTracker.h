#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Routine.h"

namespace vellicor::levels {
class LevelModel;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::game {

class VellicorGameEvents;

// Measures how long the player is at the level, in real time: while the game has the focus, until the level is
// complete.
class GameTimeTracker : public Component {
public:
    static constexpr float TimeStep = 0.5f;  // seconds

    static void Describe(auto& fields) { fields.template Class<GameTimeTracker, Component>(); }

    Event<float> OnTick;  // once a step, with its length

    void Initialize(levels::MainModel& mainModel, VellicorGameEvents& gameEvents);
    void StartTracking();
    void StopTracking();  // adds whole seconds to the level's own time
    int GetTimeSpentInCurrentGame() const { return static_cast<int>(_timeSpentInCurrentGame + _seconds); }

    void OnCreated() override;
    void OnDestroyed() override { _ticking.Stop(); }

private:
    Routine Tick();
    void OnFocusChanged(bool hasFocus) { hasFocus ? StartTracking() : StopTracking(); }
    void OnLevelComplete(levels::LevelModel*, bool);

    Ref<levels::MainModel> _mainModel;
    float _seconds = 0;                 // of the current run
    float _timeSpentInCurrentGame = 0;  // of the runs before
    bool _isInProgress = false, _isLevelCompleted = false;
    RoutineHandle _ticking;
};

}  // namespace vellicor::game
