/*
 * Puts the level's loose pieces into a newly made shared list and shuffles that, so each call
 * returns its own order.
 */
#include "game/deck/DeckSortAlgorithm.h"

#include "app/common/ListExtensions.h"
#include "game/board/LevelGroups.h"

namespace vellicor::game {

DeckOrder DeckSortAlgorithmDefault::ShuffleNewGame(LevelGroups& groups, levels::LevelModel&) {
    auto order = std::make_shared<DraggablePieces>(groups.GetAllDraggablePieces());
    app::ListExtensions::ShuffleInPlace(*order);
    return order;
}

}  // namespace vellicor::game
