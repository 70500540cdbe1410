/*
 * Connects the list to the player's progress and to the launch of levels. A tap looks up the
 * level's model: if there is one, the launch command runs, and if not, the tap is remembered
 * behind a loading window. New content hides the window and repeats the tap, which may lead to
 * another wait. Initialize must run before FillScroll, which uses what it sets up.
 */
#include "screens/main/list/GalleryScroll.h"

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/launch/PlayPreviewAnimationCommand.h"

namespace vellicor::screens {

void GalleryScroll::Initialize(Action onLevelNotAvailable) {
    _launchCommand = std::make_shared<LaunchLevelCommandWithActionSheet>(_scrollController, std::move(onLevelNotAvailable));
    _levelsScroll->Initialize(_scrollController, WhileAlive(this, &GalleryScroll::OnMiniatureClick));
}

void GalleryScroll::FillScroll(Action errorButton) {
    _levelsScroll->FillScroll(ProjectContext::GetInstance<levels::MainModel>()->GetLevels().TotalLevels(),
                              std::move(errorButton));
}

int GalleryScroll::GetCurrentLevelRowIndex() const {
    auto player = ProjectContext::GetInstance<savedata::PlayerData>();
    const int lastPlayed = player->LastPlayedLevelIndex();
    // A last played index of 0 falls back to the completed count: with 7 completed and 3 per row,
    // that is row 7 / 3 = 2.
    return _levelsScroll->GetRowIndex(lastPlayed >= 1 ? lastPlayed : player->CompletedLevelsCount());
}

void GalleryScroll::PlayPreviewAnimations() {
    PlayPreviewAnimationCommand::Execute(*_levelsScroll, *_animationParent);
}

void GalleryScroll::OnMiniatureClick(const LevelMiniatureData& level) {
    // Stops a repeated tap too, if the gallery was unsubscribed during the wait.
    if (!_isSubscribed) return;
    levels::Levels& levels = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
    auto model = levels.TryGetLevelModelByGeneralIndex(level.IndexInScroll);
    if (!model) return WaitForContent(level);
    _launchCommand->Execute(model, level.IndexInScroll, app::Constants::Windows::GalleryScreen);
}

// The loading window stands until new content arrives, or until the player gives up with its back button.
void GalleryScroll::WaitForContent(const LevelMiniatureData& level) {
    // If a level is waiting already, the newer tap replaces it; the handlers are in place and must
    // not be added twice.
    if (std::exchange(_lastLevelMiniatureData, level)) return;
    auto loading = ProjectContext::GetInstance<app::LoadingWindow>();
    loading->OnHide.Add(this, &GalleryScroll::OnHideLoadingWindow);
    app::OptionalService<app::IDailyChallengeCalendar>().OnContentUpdated.Add(this, &GalleryScroll::OnDcContentUpdated);
    loading->Show(true);
}

void GalleryScroll::OnDcContentUpdated() {
    // Copied first, because the window's hide handler clears the field.
    const std::optional<LevelMiniatureData> level = _lastLevelMiniatureData;
    ProjectContext::GetInstance<app::LoadingWindow>()->Hide();
    if (level) OnMiniatureClick(*level);
}

void GalleryScroll::OnHideLoadingWindow() {
    _lastLevelMiniatureData.reset();
    ProjectContext::GetInstance<app::LoadingWindow>()->OnHide.RemoveAll(this);
    app::OptionalService<app::IDailyChallengeCalendar>().OnContentUpdated.RemoveAll(this);
}

}  // namespace vellicor::screens
