#pragma once

#include <functional>

#include "engine/Object.h"

namespace vellicor::engine {
class Sequence;
}
namespace vellicor::levels {
class MainModel;
}

namespace vellicor::game {

class IGameWindowView;
class LevelData;
class PieceEvents;
class PieceGroup;
class VellicorGameEvents;

// Leads from stage to stage, and after the last one to the reward.
class LevelGroupsController : public Object {
public:
    struct Data {
        Ref<levels::MainModel> MainModel;
        Ref<game::LevelData> LevelData;
        Ref<IGameWindowView> GameWindowView;
        Ref<game::PieceEvents> PieceEvents;
        Ref<VellicorGameEvents> GameEvents;
        Action CompleteLevel;
        Action ShowReward;
    };

    explicit LevelGroupsController(Data data);

    // From the start of a change until the next stage is there; for good after the last one.
    bool IsBusy() const { return _isBusy; }
    void OnLevelPreShow();
    // The current stage has no place left to fill. With a wait, the last piece shines first.
    void CompleteGroup(std::shared_ptr<PieceGroup> group, bool waitForLastElementHighlight, Action onComplete);
    void Dispose();

private:
    int SecondsSinceLastGroup();
    void EndGroup(std::shared_ptr<PieceGroup> group, bool allCompleted, const Action& onComplete);
    void OpenNextGroup(const Action& onComplete);

    Data _data;
    double _lastGroupFinishedTime;  // real time
    std::shared_ptr<Sequence> _sequence;
    bool _isBusy = false;
};

}  // namespace vellicor::game
