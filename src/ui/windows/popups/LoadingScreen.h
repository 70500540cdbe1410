#pragma once

#include "engine/ui/Button.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::ui {

// The simpler loading screen: its back button leads back, and the action that it is opened with runs once, just before
// it disappears.
class LoadingScreen : public AbstractWindowViewController, public IOpen<Action> {
public:
    static void Describe(auto& fields) {
        fields.template Class<LoadingScreen, AbstractWindowViewController>();
        fields("backButton", &LoadingScreen::_backButton);
    }

    std::string ScreenId() const override { return "loading_screen"; }
    void Open(Action screenClosed) override { _screenClosed = std::move(screenClosed); }

protected:
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

private:
    void OnBackButtonPressed() { _manager->Back(); }

    Ref<Button> _backButton;
    Action _screenClosed;
};

}  // namespace vellicor::ui
