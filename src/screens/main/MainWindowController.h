#pragma once

#include "app/common/Constants.h"
#include "platform/app/IJexoAppController.h"
#include "screens/main/MainWindowView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::screens {

// The gallery, the game's main screen: the menu opens on it, and the player returns to it from a level.
class MainWindowController : public ui::AbstractWindowController<MainWindowView> {
public:
    // True while it is hidden under another window; it then comes back without the loading window.
    static bool IsDisabled();

    std::string ScreenId() const override { return app::Constants::Windows::GalleryScreen; }
    // Issues bonus levels if they are due, and builds the list anew.
    void ReloadGallery();

protected:
    void OnInit() override;
    void OnShow(bool playAnimation, Action onComplete) override;
    void AfterShow() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override;

private:
    static void UpdateCompletedLevelsCount();
    void OnErrorButtonClicked();
    void OnTabBarClicked(ui::TabBarButtonType button);
    void OnSessionStateChanged(platform::JexoSessionState state);
    void ShowPopupOrCrossPromo();

    bool _canShowCrossPromo = true;
};

}  // namespace vellicor::screens
