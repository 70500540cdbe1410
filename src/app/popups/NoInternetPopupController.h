#pragma once

#include "app/popups/NoInternetPopupView.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::app {

struct NoInternetPopupConfig {
    NoInternetPopupType PopupType = NoInternetPopupType::General;
    std::string Placement;         // the screen that it covers
    Action OnOkClick;              // may be empty
    std::string ScreenIdOverride;  // its own name in reports, if it isn't the usual one
};

// Tells the player that something needs a connection.
class NoInternetPopupController : public ui::AbstractWindowController<NoInternetPopupView>,
                                  public ui::IOpen<NoInternetPopupConfig>,
                                  public ui::IOwesAnswer {
public:
    std::string ScreenId() const override;
    void Open(NoInternetPopupConfig config) override { _popupConfig = std::move(config); }
    void AnswerAsClosed() override { Call(std::exchange(_popupConfig.OnOkClick, {})); }

protected:
    void OnSubscribe() override;
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    void OnOkButton();

    NoInternetPopupConfig _popupConfig;
};

}  // namespace vellicor::app
