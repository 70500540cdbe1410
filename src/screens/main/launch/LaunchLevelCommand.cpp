/*
 * Turns a tap on a level in the library into a launch, an action sheet or a refusal. The plain
 * command records the level as current and opens the game. The other one first works out whether
 * the level is available and reports the tap, then sends completed levels to the sheet and passes
 * the next level on to the plain command.
 */
#include "screens/main/launch/LaunchLevelCommand.h"

#include "core/di/ProjectContext.h"
#include "game/analytics/LevelAnalytics.h"
#include "levels/assets/AssetsManager.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "screens/main/tabs/LibraryAnalytics.h"

namespace vellicor::screens {

void LaunchLevelCommand::Execute(const Level& level, int, const std::string& sourceScreenId,
                                 game::LevelOpeningCallbacks callbacks) {
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = level;
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(level, false, sourceScreenId,
                                                                      std::move(callbacks));
}

void LaunchLevelCommandWithActionSheet::Execute(const Level& level, int scrollIndex, const std::string&,
                                                game::LevelOpeningCallbacks callbacks) {
    const levels::LevelModelData& data = *level->Data;
    const int next = ProjectContext::GetInstance<levels::MainModel>()->NextLevelIndex();
    // Completed levels and the next one can be opened: if next is 12, index 12 is available, but
    // 13 only if it is completed.
    const bool isAvailable = data.IsCompleted || scrollIndex == next;
    // Reported before the checks below, so taps on unavailable levels count too.
    LibraryAnalytics::OnThumbnailTap(isAvailable, data.IsCompleted, data.IsInProcess(),
                                     IsLevelDownloaded(*level, scrollIndex), game::LevelAnalytics::GetLevelId(*level));
    if (!isAvailable) return Call(_onLevelNotAvailable);
    if (data.IsCompleted) return ExecuteActionSheetCommand(level);
    // Only the next level gets this far, so its index is the one to report. It is captured by
    // value, as the callback runs later, when the level really starts.
    callbacks.OnStartClick = [next] { LibraryAnalytics::OnLevelStart(next); };
    LaunchLevelCommand::Execute(level, scrollIndex, LibraryAnalytics::GetCurrentMenuScreenId(), std::move(callbacks));
}

bool LaunchLevelCommandWithActionSheet::IsLevelDownloaded(const levels::LevelModel& level, int scrollIndex) {
    // Local levels come first in the list: with 20 of them, indices 0 to 19 pass without asking
    // the assets manager.
    return scrollIndex < ProjectContext::GetInstance<levels::RegularLevelsData>()->LocalLevelsCount ||
           ProjectContext::GetInstance<levels::AssetsManager>()->IsLevelDownloaded(level.Data->OrvilId);
}

void LaunchLevelCommandWithActionSheet::ExecuteActionSheetCommand(const Level& level) {
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = level;
    // A restarted level without progress has nothing to continue, so it is offered as Restart,
    // like one that was never restarted.
    const bool isBegunAgain = level->Data->WasRestarted() && level->Data->Progress() > 0;
    _actionSheetCommand->Execute(level, isBegunAgain ? ActionSheetType::Continue : ActionSheetType::Restart,
                                 _libraryScroll);
}

}  // namespace vellicor::screens
