#pragma once

#include "app/common/Constants.h"
#include "screens/main/MainWindowView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::screens {

// The game's main screen: the next unfinished picture, or all finished ones when none is left.
class MainWindowController : public ui::AbstractWindowController<MainWindowView> {
public:
    // While it is hidden under another window; it comes back without the loading window.
    static bool IsDisabled();

    std::string ScreenId() const override { return app::Constants::Windows::GalleryScreen; }
    void ReloadGallery();

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void AfterShow() override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override;

private:
    void Play();
    static void Look(std::shared_ptr<levels::LevelModel> level);

    std::shared_ptr<levels::LevelModel> _next;  // none when all are finished
};

}  // namespace vellicor::screens
