#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"
#include "liveops/events/ui/popups/CommonPopupContent.h"
#include "ui/controls/Countdown.h"

namespace vellicor::events {

// The base of the popups of one page: a title, the event's content, a text, buttons, and maybe a countdown. The template
// "events/popups/message" has these parts; a derived popup says in which order they stand and what its buttons do.
class CommonMessagePopup : public CommonEventCorePopupVcBase<ui::AbstractWindowViewController> {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonMessagePopup, ui::AbstractWindowViewController>();
        fields("stack", &CommonMessagePopup::_stack);
        fields("title", &CommonMessagePopup::_title);
        fields("text", &CommonMessagePopup::_text);
        fields("contentHolder", &CommonMessagePopup::_contentHolder);
        fields("timer", &CommonMessagePopup::_timer);
    }

protected:
    static constexpr float HeightOfOneButton = 106;  // the room below the text

    struct Choice {
        Ref<Button> Control;
        AnalyticsWord Reported;
        Action OnPressed;
        bool IsBackKey = false;  // without such a choice, the back key closes the popup silently
        bool Closes = true;
    };

    // ---- Hooks ----

    const CommonMessageSettings& Common() const override = 0;
    virtual std::vector<Choice> Choices() const = 0;
    // Fills the popup's own parts and stacks its rows. The height is null if the popup has no content.
    virtual void LayOut(std::optional<float> contentHeight) = 0;

    // ---- Helpers ----

    // A popup calls it from its Open, once it has stored its settings.
    template <class Popup>
    void OpenAs() {
        _controllerType = &ui::ControllerType::Of<Popup>();
        BeginOpen(*_stack);
    }

    static void SetLabel(const Button& button, std::string text);
    void ShowTimer(const std::optional<CommonUiTimerSettings>& timer);  // hides the countdown if there is none

    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnRealClose() override;

    Ref<ui::PopupStack> _stack;
    Ref<Text> _title, _text;
    Ref<Rectangle> _contentHolder;
    Ref<ui::Countdown> _timer;  // may be null

private:
    std::optional<float> ShowContent();
    void Press(Choice choice);

    Ref<CommonPopupContentBase> _content;
    const ui::ControllerType* _controllerType = nullptr;
};

}  // namespace vellicor::events
