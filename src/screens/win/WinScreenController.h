#pragma once

#include "app/common/Constants.h"
#include "app/events/IEventsAdapterApi.h"
#include "game/board/GameField.h"
#include "screens/win/WinScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::screens {

// What the win screen is opened with.
struct WinScreenConfig {
    bool IsLevelCompletedJustNow = false;                         // for the first time
    Ref<game::GameField> GameField;                               // with the finished picture
    std::shared_ptr<app::EventWinScreenData> EventWinScreenData;  // colours of a live event; may be none
};

// Shows the finished picture, and leads on from it.
class WinScreenController : public ui::AbstractWindowController<WinScreenView>, public ui::IOpen<WinScreenConfig> {
public:
    std::string ScreenId() const override { return app::Constants::Windows::WinScreen; }
    void Open(WinScreenConfig config) override;

protected:
    void OnSubscribe() override;
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    void OnPictureInPlace();
    void FitPicture();
    void OnNext();
    void OnEscape();
    bool BeginLeaving();
    static void Leave();

    WinScreenConfig _config;
    bool _isFirstShow = true;
    bool _isLeaving = false;
};

}  // namespace vellicor::screens
