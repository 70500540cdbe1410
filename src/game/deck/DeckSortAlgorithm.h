#pragma once

#include "game/pieces/IPiecePositionController.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class LevelGroups;

// In which order the pieces of a level wait in the deck.
class DeckSortAlgorithmBase : public Object {
public:
    DeckOrder ShuffleForNewGame(LevelGroups& groups, levels::LevelModel& level) {
        return ShuffleNewGame(groups, level);
    }
    DeckOrder ShuffleForContinue(LevelGroups& groups, levels::LevelModel& level) {
        return ShuffleContinue(groups, level);
    }
    virtual void AddDebugInfo() {}
    virtual void RemoveDebugInfo() {}

protected:
    virtual DeckOrder ShuffleNewGame(LevelGroups& groups, levels::LevelModel& level) = 0;
    virtual DeckOrder ShuffleContinue(LevelGroups& groups, levels::LevelModel& level) = 0;
};

// All loose pieces in any order, another one each time.
class DeckSortAlgorithmDefault : public DeckSortAlgorithmBase {
protected:
    DeckOrder ShuffleNewGame(LevelGroups& groups, levels::LevelModel& level) override;
    DeckOrder ShuffleContinue(LevelGroups& groups, levels::LevelModel& level) override {
        return ShuffleNewGame(groups, level);
    }
};

}  // namespace vellicor::game
