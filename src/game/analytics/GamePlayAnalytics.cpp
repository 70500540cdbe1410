/*
 * Collects figures from the level and main models and hands them to the screen and game event
 * senders, which it looks up through OptionalService for each event. The display of the win screen
 * leaves its time in an object shared by the application, and the later win event measures from
 * it, so SendWinScreenDisplay has to come before SendGameWin. The finish and quit events take the
 * match counters from MainModel, so they must be sent before those counters are reset for another
 * level.
 */
#include "game/analytics/GamePlayAnalytics.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <cmath>

#include "app/analytics/EventsSenders.h"
#include "app/analytics/IGameEventsSender.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "engine/DateTime.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/board/PieceInfo.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

using app::OptionalService;
using Windows = app::Constants::Windows;

namespace {

// At starts with the current time, so a win sent with no display before it counts from when this
// object was made, not from an empty date.
struct WinScreenDisplay {
    DateTime At = DateTime::UtcNow();
};

}  // namespace

void GamePlayAnalytics::SendWinScreenDisplay(const std::string& placement) {
    OptionalService<app::IScreenEventsSender>().SendDisplay(Windows::WinScreen, placement);
    App().Shared<WinScreenDisplay>().At = DateTime::UtcNow();
}

void GamePlayAnalytics::SendWinScreenAction(const std::string& action) {
    const int completed = ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount();
    OptionalService<app::IScreenEventsSender>().SendAction(Windows::WinScreen, action, completed);
}

void GamePlayAnalytics::SendGameWin() {
    const TimeSpan shown = DateTime::UtcNow() - App().Shared<WinScreenDisplay>().At;
    // The time is rounded to the nearest second, so 2.6 seconds are sent as 3. In the usual
    // rounding mode a half goes to the even number, so 2.5 becomes 2.
    OptionalService<app::IGameEventsSender>().SendGameWin(
        *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel,
        static_cast<int>(std::nearbyint(shown.TotalSeconds())), Windows::WinScreen);
}

void GamePlayAnalytics::SendGameFinish(levels::MainModel& mainModel, int) {
    levels::LevelModel& level = *mainModel.CurrentLevelModel;
    // A level in another mode than Game, such as one opened in Win, reports no finish.
    if (level.Data->Mode != levels::LevelMode::Game) return;
    OptionalService<app::IGameEventsSender>().SendGameFinish(level, level.Data->TimeSpentPerLevelInSeconds(),
                                                             mainModel.MatchSuccessCount, mainModel.IsDeckSwiped,
                                                             mainModel.MatchFailedCount);
}

void GamePlayAnalytics::SendQuitEvent(int timeSpent, LevelPlay* level) {
    // Without a level, its data or a current group there is nothing to describe, and no quit event
    // is sent.
    const auto group = level && level->GetLevelData() ? level->GetLevelData()->Groups()->CurrentLevelGroup() : nullptr;
    if (!group) return;
    std::vector<std::string> available;
    for (const Ref<DraggablePiece>& piece : group->DraggablePieces) {
        available.push_back(piece->OriginalPiece()->GetPieceInfo()->Id());
    }
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    std::vector<std::string> spawned = mainModel->CurrentLevelModel->Data->IdsOfMatchedPieces();
    // Spawned pieces are the matched ones followed by those still draggable. With a and b matched
    // and c left, PieceSpawn is "a,b,c" and PieceAvailable is "c". The insertion goes into a local
    // copy and leaves the model's data as it is.
    spawned.insert(spawned.end(), available.begin(), available.end());

    app::GameQuitData quit;
    quit.LevelModel = mainModel->CurrentLevelModel;
    quit.Time = timeSpent;
    quit.PieceAmount = level->GetLevelData()->TotalPiecesCount();
    quit.PieceSpawn = fmt::format("{}", fmt::join(spawned, ","));
    quit.MatchSuccess = mainModel->MatchSuccessCount;
    quit.PieceAvailable = fmt::format("{}", fmt::join(available, ","));
    quit.SwipeDeck = mainModel->IsDeckSwiped;
    quit.MatchFailed = mainModel->MatchFailedCount;
    quit.GroupStarted = mainModel->GroupsStartedCount;
    quit.GroupFinished = mainModel->GroupsFinishedCount;
    OptionalService<app::IGameEventsSender>().SendGameQuit(quit);
}

}  // namespace vellicor::game
