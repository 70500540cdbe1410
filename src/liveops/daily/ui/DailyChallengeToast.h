#pragma once

#include <set>

#include "liveops/daily/DailyChallengeEnums.h"
#include "ui/windows/templates/ToastController.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::daily {

// Tells the player that a cup's picture can't be loaded. Each kind of toast comes at most once while a screen is shown.
class DailyChallengeToast : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeToast, Component>();
        fields("toast", &DailyChallengeToast::_template);
        fields("screen", &DailyChallengeToast::_screen);
    }

    void Allow() { _available = {DailyChallengeToastType::error, DailyChallengeToastType::offline}; }
    void Forbid() { _available.clear(); }

    // While the screen takes no input, a request waits for ShowPending.
    void Request(DailyChallengeToastType type, bool isInteractive);
    void ShowPending();
    bool IsShown() const { return _isShown; }
    void Dismiss();  // at once, and with a request that is still waiting

    void ApplyLocalization();
    void OnOrientationChanged();

private:
    void Show(DailyChallengeToastType type);
    void Close();
    ui::ToastControllerSettings GetToastSettings();

    std::shared_ptr<Template> _template;
    ToastScreen _screen = ToastScreen::calendar;

    Ref<ui::ToastController> _toast;
    std::set<DailyChallengeToastType> _available;
    Tween::Pointer _timer;
    bool _isPending = false, _isShown = false;
};

}  // namespace vellicor::daily
