/*
 * Shares among its subclasses the way a page is hidden and the way a press on it is answered. A
 * subclass supplies ScreenId, which SendAction puts into each event, so the same action name can
 * be told apart by page.
 */
#pragma once

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "app/sound/IVibration.h"
#include "ui/windows/templates/AbstractWindowContent.h"

namespace vellicor::screens {

// What the settings page and the about page have in common.
class MePage : public ui::AbstractWindowContent {
public:
    static void Describe(auto& fields) { fields.template Class<MePage, AbstractWindowContent>(); }

    virtual std::string ScreenId() const = 0;

    void HideLogic() override { GetNode()->SetActive(false); }
    void OnUnload() override {}
    void OnOrientationChanged() override {}

protected:
    // Static, so that a subclass can also hand it on as a plain function pointer, as
    // SettingsForMeWindow does for the cloud alert.
    static void PlayTouchFeedback() {
        app::OptionalService<app::IVibration>().Vibrate(presentation::VibrationTypes::Selection);
        app::OptionalService<app::ISoundManager>().PlayButtonClick();
    }
    void SendAction(const std::string& action) const {
        app::OptionalService<app::IScreenEventsSender>().SendSettingsActionFromMe(ScreenId(), action);
    }
};

}  // namespace vellicor::screens
