/*
 * Declares the window as a view that knows just its two buttons and a controller that knows what
 * they mean. The controller gives the view one callback for each button when it subscribes, and
 * both end in Choose.
 */
#pragma once

#include "economy/focus/FocusModeWindowSettings.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::economy {

class FocusModeUnlockedView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<FocusModeUnlockedView, AbstractWindowView>();
        fields("tryButton", &FocusModeUnlockedView::_tryButton);
        fields("claimButton", &FocusModeUnlockedView::_claimButton);
    }

    void OnSubscribe(Action onTryClick, Action onClaimClick);

protected:
    void OnUnsubscribe() override;

private:
    Ref<ui::JexoButton> _tryButton, _claimButton;
};

// Announces focus mode and hands over the first pass.
class FocusModeUnlockedController : public ui::AbstractWindowController<FocusModeUnlockedView>,
                                    public ui::IOpen<FocusModeUnlockedSettings> {
public:
    std::string ScreenId() const override { return "focus_mode_unlocked"; }
    // Begins a new round: the settings are replaced and the earlier choice is forgotten.
    void Open(FocusModeUnlockedSettings settings) override;

protected:
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    void Choose(const Action& choice, const char* analyticsAction);

    // Owns the callbacks for as long as the window may need them; the final hide takes OnClose
    // out.
    FocusModeUnlockedSettings _settings;
    // Set by the first choice and cleared by Open.
    bool _hasChosen = false;
};

}  // namespace vellicor::economy
