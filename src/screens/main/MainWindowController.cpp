#include "screens/main/MainWindowController.h"

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"

namespace vellicor::screens {

using app::OptionalService;
using Windows = app::Constants::Windows;

namespace {

struct Hidden {
    bool IsHidden = false;
};

}  // namespace

bool MainWindowController::IsDisabled() {
    return App().Shared<Hidden>().IsHidden;
}

void MainWindowController::ReloadGallery() {
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    levels::Levels& levels = mainModel->GetLevels();
    levels.AppendAdditionalLevelIfNeeded();
    const int next = mainModel->NextLevelIndex();
    _next = next < levels.TotalLevels() ? levels.TryGetLevelModelByGeneralIndex(next) : nullptr;
    if (_next) return _view->ShowNext(*_next);

    std::vector<std::shared_ptr<levels::LevelModel>> finished;
    for (int i = 0; i < next; ++i) {
        if (auto level = levels.TryGetLevelModelByGeneralIndex(i)) finished.push_back(std::move(level));
    }
    _view->ShowFinished(finished, &MainWindowController::Look);
}

void MainWindowController::OnShow(bool playAnimation, Action onComplete) {
    ReloadGallery();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void MainWindowController::AfterShow() {
    App().Shared<Hidden>().IsHidden = false;
}

void MainWindowController::OnHide(bool playAnimation, Action onComplete) {
    App().Shared<Hidden>().IsHidden = true;
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void MainWindowController::OnUnload() {
    App().Shared<Hidden>().IsHidden = false;
}

void MainWindowController::OnSubscribe() {
    _view->Subscribe(WhileAlive(this, &MainWindowController::Play));
}

void MainWindowController::Play() {
    if (!_next) return;
    OptionalService<app::ISoundManager>().PlayButtonClick();
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(_next, Windows::GalleryScreen);
}

void MainWindowController::Look(std::shared_ptr<levels::LevelModel> level) {
    OptionalService<app::ISoundManager>().PlayButtonClick();
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = level;
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenWin(level, Windows::GalleryScreen);
}

}  // namespace vellicor::screens
