/*
 * Divides the greeting window into settings, a view that animates it and a controller that answers
 * the opener. Open passes the text to the view and keeps the callback. The view reports a close
 * request from its button or its timer through the action given to OnSubscribe. The opener is
 * answered once, whichever of the controller's two paths gets there first.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::retention {

struct AffirmationGreetingPopupSettings {
    std::string GreetingText;
    // May be empty. The controller empties its copy before the call, so it runs at most once.
    Action OnClose;
};

class AffirmationGreetingPopupView : public ui::AbstractWindowView,
                                     public ui::IShowAnimation,
                                     public ui::IHideAnimation {
public:
    // The view also animates _canvasGroup, which it inherits and so doesn't list here.
    static void Describe(auto& fields) {
        fields.template Class<AffirmationGreetingPopupView, ui::AbstractWindowView>();
        fields("closeButton", &AffirmationGreetingPopupView::_closeButton);
        fields("text", &AffirmationGreetingPopupView::_text);
        fields("particles", &AffirmationGreetingPopupView::_particles);
        fields("container", &AffirmationGreetingPopupView::_container);
    }

    void Initialize(const std::string& text);
    void OnSubscribe(Action onClose);
    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void OnUnsubscribe() override;

private:
    void OnClose();

    Ref<ui::JexoButton> _closeButton;
    Ref<Text> _text;
    std::vector<Ref<Particles>> _particles;
    Ref<Node> _container;
    Action _onClose;
    // Kept so that a close can stop them. _autoHide is either the four-second countdown or the
    // immediate close of a window whose time ran out while covered.
    std::shared_ptr<Tween> _showing, _autoHide;
    // Set by any close request, and cleared only by Initialize.
    bool _isTimeUp = false;
};

// Greets the player once a day. It closes by itself after four seconds, and ignores the back key.
class AffirmationGreetingPopupController : public ui::AbstractWindowController<AffirmationGreetingPopupView>,
                                           public ui::IOpen<AffirmationGreetingPopupSettings>,
                                           public ui::IOwesAnswer {
public:
    std::string ScreenId() const override { return "affirmation_greeting_popup"; }
    void Open(AffirmationGreetingPopupSettings settings) override;
    // Answers the opener without closing the window. A later OnClose then finds the callback empty
    // and doesn't answer again.
    void AnswerAsClosed() override { Call(std::exchange(_settings.OnClose, {})); }

protected:
    void OnSubscribe() override;

private:
    void OnClose();

    AffirmationGreetingPopupSettings _settings;
};

}  // namespace vellicor::retention
