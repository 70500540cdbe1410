/*
 * Changes the player's progress, and plays moves in the current level, on behalf of the cheat
 * pages. The piece cheats look up the level in play, check that it is playable, and place pieces
 * with FireMatchEvents as the way to count them. The gallery cheats change the saved progress,
 * then rebuild the gallery window and tell the events of the new total. The daily challenge cheats
 * pass the work to DcCheats. Most of these end by calling the action that closes the cheat's own
 * window.
 */
#include "devtools/cheats/LevelsLockerCheat.h"

#include <algorithm>

#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "devtools/cheats/DcCheats.h"
#include "devtools/cheats/LevelInPlay.h"
#include "engine/Scenes.h"
#include "game/board/LevelPlay.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/TutorialView.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/flow/BaseLevelStrategy.h"
#include "levels/model/MainModel.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowController.h"
#include "storage/local/LocalStorage.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {

namespace {

constexpr int LevelsUntilSpecialLevels = 11;

levels::Levels& LevelsOfGallery() {
    return ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
}

savedata::PlayerData& CheatingPlayer() {
    return *ProjectContext::GetInstance<savedata::PlayerData>();
}

// Runs the whole change inside the storage's SaveTogether, so that its many writes are saved as
// one.
void SaveProgressTogether(const Action& change) {
    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether(change);
}

void TellEventsOfNewTotal() {
    app::OptionalService<app::IEventsAdapterApi>().OnTotalCompletedLevelsCountChanged();
}

// A bonus level may be the challenge of its day, too.
void CompleteDaysOfBonusLevels(int from, int to) {
    // The end is excluded and capped at the gallery's size: from 10 to 14 looks at indices 10 to
    // 13. When the new count is not above the old one, the loop doesn't run.
    for (int index = from; index < std::min(to, LevelsOfGallery().TotalLevels()); ++index) {
        savedata::AdditionalLevelData bonusLevel;
        // Indices without additional level data are ordinary levels, and have no day to complete.
        if (!CheatingPlayer().AdditionalLevels().TryGetAdditionalLevelData(index, bonusLevel)) continue;
        if (const auto level = LevelsOfGallery().TryGetLevelModelByGeneralIndex(index)) {
            levels::BaseLevelStrategy::AttemptCompleteDcLevelWithId(level->Data->OrvilId);
        }
    }
}

}  // namespace

// ---- The level in play ----

void LevelsLockerCheat::UnlockLevel() const {
    Call(_closeWindow);
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    if (!level) return CompleteNextLevel();
    // Win records its matches without going through the play's MatchPiece, so the hint and the
    // tutorial's hand are stopped here first.
    ProjectContext::GetInstance<game::VellicorGameEvents>()->ForceStopHint();
    if (auto* tutorial = App().GetScenes().Find<game::TutorialView>()) tutorial->StopHandAnimation();
    level->Win();
}

void LevelsLockerCheat::MatchOnePiece() const {
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    if (!level || !level->IsPlayable()) return;
    if (const auto pieces = level->PiecesOfStage(); !pieces.empty()) level->Place(*pieces.front(), FireMatchEvents);
}

void LevelsLockerCheat::MatchHintPiece() const {
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    if (!level || !level->IsPlayable()) return;
    // There may be no hinted piece, and then nothing is placed.
    if (game::DraggablePiece* piece = level->Play().HintedPiece()) level->Place(*piece, FireMatchEvents);
}

void LevelsLockerCheat::CompleteStageMinusOnePiece() const {
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    if (!level || !level->IsPlayable()) return;
    const game::DraggablePieces pieces = level->PiecesOfStage();
    // Writing i + 1 < size avoids size() - 1, which would wrap round to a huge number for an empty
    // stage. Five pieces place four; one piece or none places nothing.
    for (size_t i = 0; i + 1 < pieces.size(); ++i) level->Place(*pieces[i], FireMatchEvents);
}

// Looks the level up anew, because a static function has no handle to it, and lets the play count
// the piece.
void LevelsLockerCheat::FireMatchEvents(game::DraggablePiece& piece) {
    if (const std::optional<LevelInPlay> level = LevelInPlay::Find()) level->Play().MatchPiece(piece);
}

// ---- The gallery ----

void LevelsLockerCheat::CompleteNextLevel() {
    const int completed = CheatingPlayer().CompletedLevelsCount();
    if (completed >= LevelsOfGallery().TotalRegularLevels()) return;
    // The number of completed levels is also the index of the next one: with 7 completed, index 7
    // is the eighth level.
    const auto level = LevelsOfGallery().TryGetLevelModelByGeneralIndex(completed);
    if (!level) return;
    CheatingPlayer().CompleteLevel(level->Data->Type == levels::LevelType::Progression, true, 1);
    app::OptionalService<app::ITournamentsWrapper>().ActivateTournamentsIfNeeded();
    UpdateMainWindowContent();
    TellEventsOfNewTotal();
}

void LevelsLockerCheat::UnlockNLevels(int count) const {
    if (count < 0) return;
    // The old count must be read before the reset, since it marks where the newly completed levels
    // begin.
    const int from = CheatingPlayer().CompletedLevelsCount();
    SaveProgressTogether([&] {
        // Resetting first makes the count absolute, so the cheat can also lower it: from 40
        // completed levels, a count of 25 leaves 25, not 65.
        CheatingPlayer().ResetCompletedLevelsCountAndLevelsData();
        CheatingPlayer().CompleteLevel(true, true, count);
        CompleteDaysOfBonusLevels(from, count);
    });
    app::OptionalService<app::ITournamentsWrapper>().ActivateTournamentsIfNeeded();
    // The additional level is appended before the gallery is rebuilt, so that the new view can
    // include it.
    LevelsOfGallery().AppendAdditionalLevelIfNeeded();
    UpdateMainWindowContent();
    Call(_closeWindow);
    TellEventsOfNewTotal();
}

void LevelsLockerCheat::UnlockAllLevels() const {
    UnlockNLevels(LevelsOfGallery().TotalLevels());
}

void LevelsLockerCheat::UnlockLevelsForSpecialLevelsUnlock() const {
    // The fixed step is added to the current count because UnlockNLevels expects a total: 30
    // completed levels ask for 41.
    UnlockNLevels(CheatingPlayer().CompletedLevelsCount() + LevelsUntilSpecialLevels);
}

void LevelsLockerCheat::LockAllLevels() const {
    SaveProgressTogether([] {
        for (int index = 0; index < LevelsOfGallery().TotalLevels(); ++index) {
            const auto level = LevelsOfGallery().TryGetLevelModelByGeneralIndex(index);
            if (!level) continue;
            // The level models are cleared one by one, besides the player's data below, as they
            // hold completion and progress of their own.
            level->Data->IsCompleted = false;
            level->Data->Clear();
        }
        CheatingPlayer().AdditionalLevels().ClearAll();
        CheatingPlayer().ResetCompletedLevelsCountAndLevelsData();
    });
    UpdateMainWindowContent();
    TellEventsOfNewTotal();
    Call(_closeWindow);
}

void LevelsLockerCheat::UpdateMainWindowContent() {
    const auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    if (!windows || !windows->IsOpened<screens::MainWindowController>()) return;
    // Everything is closed and the gallery opened afresh, so this must come after the progress has
    // changed. Callers that change the level list do that first, too.
    windows->CloseAll();
    auto* gallery = dynamic_cast<screens::MainWindowController*>(windows->Open<screens::MainWindowController>(false));
    if (gallery) gallery->ReloadGallery();
}

// ---- The daily challenge ----

void LevelsLockerCheat::CompleteAllDc() const {
    DcCheats::CompleteAllDc();
    Call(_closeWindow);
}

void LevelsLockerCheat::CompleteDcMonth() const {
    // The window is closed even if no month could be completed, as the call reports no result.
    DcCheats::CompleteSelectedDcMonth();
    Call(_closeWindow);
}

}  // namespace vellicor::devtools
