/*
 * Builds the one button that leaves the win screen. The strategy for the level's type gives its
 * text, and a press either leaves at once or hides the buttons and hands the leaving step to the
 * game field's hide animation.
 */
#include "screens/win/flows/WinButtonsProviders.h"

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "game/board/GameField.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModelData.h"
#include "screens/win/WinScreenView.h"

namespace vellicor::screens {

std::string DefaultWinButtonsProvider::GetContinueButtonKey(const levels::LevelModelData& level) {
    return ProjectContext::GetInstance<levels::LevelStrategyRegistry>()->Get(level.Type).GetWinScreenButtonLockKey();
}

std::vector<WinScreenButtonConfig> DefaultWinButtonsProvider::GetButtonsConfigForGame(
    std::shared_ptr<levels::LevelModelData> level, WinScreenView& view, game::GameField& gameField) {
    // The preset brings the colours and a text key of its own, which is replaced below.
    WinScreenButtonConfig next = WinScreenButtonConfig::DefaultWhite();
    next.AnalyticsActionName = "next";
    next.TextLocKey = GetContinueButtonKey(*level);
    next.IsDefaultCall = true;
    // Holds the level by shared pointer, so it stays alive until the action is gone.
    const Action leave = [level] { ProjectContext::GetInstance<app::ScreenManager>()->BackFromWinScreen(*level, {}); };
    next.Action = [leave, view = Ref(&view), gameField = Ref(&gameField)](bool playAnimation,
                                                                          const Action& unsubscribe) {
        Call(unsubscribe);
        // Without the animation neither the view nor the field is touched.
        if (!playAnimation) return leave();
        view->HideButtons(WinScreenView::ButtonsFadeSeconds);
        view->Picture().SetShadowPreviewActive(false);  // the picture shrinks away from it
        gameField->StartHideAnimation(leave);
    };
    return {next};
}

}  // namespace vellicor::screens
