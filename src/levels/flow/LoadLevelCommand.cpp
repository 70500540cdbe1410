/*
 * Loads a level's content and either hands it to the caller or leads the player back with a popup.
 * Execute numbers its runs, so a late answer to an older run is ignored. Content that arrives must
 * still pass the start conditions, and a refusal takes the same path as a failed load. The id of
 * the loading level is set at the start and cleared on either outcome. DownloadLevelCommand uses
 * the same loader without run numbers, conditions or navigation.
 */
#include "levels/flow/LoadLevelCommand.h"

#include "app/analytics/ILoadLevelAnalytics.h"
#include "app/common/EDebugUtils.h"
#include "app/common/OptionalService.h"
#include "app/navigation/ScreenManager.h"
#include "app/popups/NoInternetPopupController.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "levels/assets/AssetsManager.h"
#include "levels/assets/CrashLevelReloader.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "levels/model/MainModel.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::levels {

using app::OptionalService;

namespace {

constexpr double PopupDelay = 0.5;  // seconds after the player is back

// Only levels of the gallery are kept on the device.
bool IsKept(const LevelModel& level) {
    return level.Data->Type == LevelType::Progression;
}

// The config is taken by value because the routine goes on after the caller has returned.
Routine ShowNoInternetPopup(app::NoInternetPopupConfig config) {
    co_await WaitReal(PopupDelay);
    auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    // Asked after the wait, so the placement names the window that is on top when the popup opens.
    // With no window open, the config's own placement stays.
    if (ui::IWindowController* top = windows->GetTop()) config.Placement = top->ScreenId();
    windows->Open<app::NoInternetPopupController>(std::move(config), true);
}

}  // namespace

void LoadLevelCommand::Execute(std::shared_ptr<LevelModel> level, Callbacks callbacks) {
    // If run 1 is still loading when run 2 starts, _run becomes 2 and both callbacks of run 1
    // return without effect. They also leave the loading id alone, which by then belongs to run 2.
    const int run = ++_run;
    ProjectContext::GetInstance<MainModel>()->Clear();
    ProjectContext::GetInstance<CrashLevelReloader>()->SetLoadingLevelId(level->Data->OrvilId);
    Contain([&] { OptionalService<app::ILoadLevelAnalytics>().StartLoadLevel(*level); });

    auto isCurrent = [me = Ref(this), run] { return me && me->_run == run; };
    auto fail = [level, callbacks, isCurrent](const LevelFailure& failure) {
        if (isCurrent()) Fail(level, callbacks, failure);
    };
    auto succeed = [level, callbacks, isCurrent, fail](std::shared_ptr<Node> levelObject) {
        if (!isCurrent()) return;
        LevelFailure mismatch;
        if (ProjectContext::GetInstance<LevelStartConditionCollection>()->Match(*level, mismatch)) {
            // OnComplete runs before the loading id is cleared, so the id still names this level
            // while the caller works with the content.
            if (callbacks.OnComplete) callbacks.OnComplete({level, std::move(levelObject)});
            ProjectContext::GetInstance<CrashLevelReloader>()->ClearLoadingLevelId();
            return;
        }
        fail(mismatch);
        // A condition may refuse without giving a reason; mismatch is then null and an empty text
        // is logged.
        app::EDebugUtils::LogToLocalAndAnalytics("level-" + std::to_string(level->Data->OrvilId), "condition_mismatch",
                                                 mismatch ? mismatch->what() : "",
                                                 app::GameHandledReasonClient::invalid_usage);
    };
    ProjectContext::GetInstance<AssetsManager>()->LoadLevelAsync(level, IsKept(*level), succeed, fail);
}

void LoadLevelCommand::Fail(std::shared_ptr<LevelModel> level, const Callbacks& callbacks,
                            const LevelFailure& failure) {
    ProjectContext::GetInstance<CrashLevelReloader>()->ClearLoadingLevelId();

    app::NoInternetPopupConfig popup;
    const LevelType type = level->Data->Type;
    // Type and id are chosen separately: an extra level gets the General popup with the id
    // "special_level_no_internet", a daily one the DC popup, normally with "no_internet".
    popup.PopupType = type == LevelType::DC ? app::NoInternetPopupType::DC : app::NoInternetPopupType::General;
    popup.ScreenIdOverride = GetNoInternetPopupIdForAnalytics(type, failure);
    popup.OnOkClick = callbacks.OnLoadFailedPopupClick;
    // Whoever asked for the level forgets about it when told, and would then no longer be the way back.
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromGameScreen(
        *level, [popup, failure, onFailed = callbacks.OnFailed] {
            // The caller is told once the player is back, and the popup follows after its delay.
            // Contain keeps a failing callback from costing the player the explanation.
            Contain([&] {
                if (onFailed) onFailed(failure);
            });
            App().GetRoutines().Start(ShowNoInternetPopup(popup));
        });
}

std::string LoadLevelCommand::GetNoInternetPopupIdForAnalytics(LevelType type, const LevelFailure& failure) {
    // A null failure is fine here: dynamic_cast of a null pointer yields null, and the type alone
    // decides.
    const bool isSpecial = type == LevelType::Extra ||
                           dynamic_cast<const ExtraPiecesLevelStartMismatchException*>(failure.get()) != nullptr;
    return isSpecial ? "special_level_no_internet" : "no_internet";
}

// Downloads don't replace one another, so several may run at once and each reports to its own
// callbacks.
void DownloadLevelCommand::Execute(std::shared_ptr<LevelModel> level,
                                   std::function<void(const LevelLoadedData&)> onComplete,
                                   std::function<void(const LevelFailure&)> onFailed) {
    Contain([&] { OptionalService<app::ILoadLevelAnalytics>().StartLoadLevel(*level); });
    auto succeed = [level, onComplete = std::move(onComplete)](std::shared_ptr<Node> levelObject) {
        if (onComplete) onComplete({level, std::move(levelObject)});
    };
    ProjectContext::GetInstance<AssetsManager>()->LoadLevelAsync(level, IsKept(*level), succeed, std::move(onFailed));
}

}  // namespace vellicor::levels
