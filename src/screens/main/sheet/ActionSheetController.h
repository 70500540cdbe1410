#pragma once

#include "screens/main/list/LibraryScrollController.h"
#include "screens/main/sheet/ActionSheetView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::screens {

// A short list of choices that slides up from the bottom of the screen. Open it as a popup.
class ActionSheetController : public ui::AbstractWindowController<ActionSheetView>,
                              public ui::IOpen<ActionSheetSettings> {
public:
    std::string ScreenId() const override { return "action_sheet"; }
    void Open(ActionSheetSettings settings) override;
    void Cancel();

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    void OnScrolled(Vec2 velocity, float position);

    Action _onCancel;
    Ref<LibraryScrollController> _libraryScrollController;
};

}  // namespace vellicor::screens
