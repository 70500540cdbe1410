/*
 * Translates callbacks about play into TodaysGoalsEvents values: a used booster and a matched
 * piece each map to one fixed event and go straight to Report, while a completed level has a
 * handler of its own. The dependencies arrive through Initialize, so the object can be built first
 * and wired up later.
 */
#pragma once

#include "engine/Object.h"
#include "liveops/adapters/goals/TodaysGoalsEvents.h"

namespace vellicor::game {
class DraggablePiece;
class VellicorGameEvents;
}  // namespace vellicor::game
namespace vellicor::levels {
class LevelModel;
class LevelStrategyRegistry;
}  // namespace vellicor::levels

namespace vellicor::adapters {

class TodaysGoalsAppStateSender;

// Turns what happens on the board into the events that goals count.
class TodaysGoalsProjectEventHandler : public Object {
public:
    void Initialize(Ref<TodaysGoalsAppStateSender> appStateSender, Ref<levels::LevelStrategyRegistry> strategies,
                    game::VellicorGameEvents& gameEvents);

private:
    void LevelComplete(levels::LevelModel* levelModel, bool wasUsedHint);
    void BoosterUsed() { Report(TodaysGoalsEvents::tg_use_hints); }
    // The piece is ignored, so a match is reported the same way whichever piece it was.
    void PieceMatch(game::DraggablePiece*) { Report(TodaysGoalsEvents::tg_puzzle_pcs); }
    void Report(TodaysGoalsEvents event);

    Ref<TodaysGoalsAppStateSender> _appStateSender;
    Ref<levels::LevelStrategyRegistry> _levelStrategyRegistry;
};

}  // namespace vellicor::adapters
