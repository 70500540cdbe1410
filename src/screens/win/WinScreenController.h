#pragma once

#include "app/common/Constants.h"
#include "game/board/GameField.h"
#include "game/win/IWinScreen.h"
#include "screens/win/WinScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::screens {

using game::WinScreenConfig;

class IWinScreenShowFlow;

// Celebrates the current level. It asks the flow registry what to show, and guards every way of leaving: nothing reacts
// until the player has collected what the level has earned.
class WinScreenController : public ui::AbstractWindowController<WinScreenView>, public ui::IOpen<WinScreenConfig> {
public:
    WinScreenController();

    std::string ScreenId() const override { return app::Constants::Windows::WinScreen; }
    void Open(WinScreenConfig config) override;
    WinScreenViewSettings GetViewSettings(IWinScreenShowFlow& flow);

    bool WalletsWidgetPlayed() const { return _view->WalletsWidgetPlayed(); }
    void ForceUpdateWalletData(const JexoId& id) { _view->ForceUpdateWalletData(id); }
    // Shows a notice for five seconds, unless there is one already.
    void ShowToast(std::string title, std::string description);

protected:
    void OnInit() override;
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnFinalize() override;

private:
    bool AcceptsPress();
    void Press(const WinScreenButtonAction& action, bool playAnimation);
    void OnEscape();
    void ZoomInLevelPreview();
    void ZoomOutLevelPreview();
    void HideToast();

    WinScreenConfig _config;
    std::shared_ptr<WinScreenTooltipController> _tooltipController;
    WinScreenButtonAction _onEscAction;
    Action _earlyPress;
    Tween::Pointer _toastTween;
};

}  // namespace vellicor::screens
