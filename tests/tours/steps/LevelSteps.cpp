/*
 * Steps that wait for a level, play it or open one. The board, piece and level steps first wait
 * for the game screen, so they can follow directly on whatever opens a level. Puzzler then does
 * the playing, while opening goes through the level opener, with no touch on the gallery. The
 * table at the end ties the step names to these functions.
 */
#include <algorithm>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Puzzler.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void AwaitGameScreen(Tour& tour) {
    tour.Expect("a level", [] { return app::ScreenManager::ActualScreenId() == "game_screen"; });
}

void AwaitBoard(Tour& tour, StepValue) {
    AwaitGameScreen(tour);
    // A piece counts once it is initialized, in the deck, not being moved in the scroll, and its
    // node's place is inside the screen. One such piece is enough.
    tour.Expect("a piece in the deck", [&] {
        return std::ranges::any_of(App().GetScenes().FindAll<game::DraggablePiece>(), [&](game::DraggablePiece* piece) {
            return piece->IsInitialized() && !piece->IsMovedInScroll() &&
                   piece->State == game::DraggablePieceState::InDeck &&
                   Area::Of({}, tour.ScreenSize()).Contains(tour.Place(piece->GetNode()));
        });
    });
}

void PlacePieces(Tour& tour, StepValue count) {
    AwaitGameScreen(tour);
    // A count of zero or less places nothing, and a fraction is cut off, so 2.7 places two pieces.
    for (int left = static_cast<int>(NumberOf(count)); left > 0; --left) Puzzler(tour).PlacePiece();
}

void SolveLevel(Tour& tour, StepValue) {
    AwaitGameScreen(tour);
    Puzzler(tour).PlayLevel();
}

void OpenLevelAt(Tour& tour, StepValue place) {
    // The game opens something by itself at its start.
    tour.Expect("the first screen", [] { return app::ScreenManager::ActualScreenId().ends_with("_screen"); });
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    // The level is looked up before it is opened, so that the last wait can compare the main
    // model's latest level with this very one.
    auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(static_cast<int>(NumberOf(place)));
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(level, "gallery_screen");
    tour.Expect("the level", [&] { return mainModel->LastLevelModel == level; });
}

const Steps LevelSteps("Levels", {
                                     {"board", "waits until a level has appeared, with pieces in its deck", AwaitBoard},
                                     {"pieces=COUNT", "puts so many pieces where they belong", PlacePieces},
                                     {"level", "plays until the level is won", SolveLevel},
                                     {"open=INDEX", "opens the gallery's level at this place, from 0, without a touch",
                                      OpenLevelAt},
                                 });

}  // namespace
}  // namespace vellicor::tests
