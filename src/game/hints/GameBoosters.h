#pragma once

#include "game/hints/Booster.h"

namespace vellicor::game {

class IGameWindowView;
class LevelPlay;

// The boosters of one game screen, behind its hint buttons. BoostersInput tells whether they may be used now.
class GameBoosters : public Object {
public:
    GameBoosters(LevelPlay& level, IGameWindowView& view);

    void UseHint(HintButtonPlacement placement) { _rootBooster->HandleTap(placement); }
    void Dispose() { _rootBooster->Dispose(); }

private:
    std::shared_ptr<Booster> _rootBooster;
};

}  // namespace vellicor::game
