/*
 * Runs a one-page popup on top of the hooks that a derived popup supplies. ShowLogic fills the
 * texts, creates the event's content and passes its height to LayOut. Subscribing turns the
 * entries of Choices into click handlers that end in Press, which reports, plays the sound, runs
 * the callback and then closes the popup if that is still needed.
 */
#include "liveops/events/ui/popups/CommonMessagePopup.h"

#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"

namespace vellicor::events {

void CommonMessagePopup::ShowLogic(Action onComplete) {
    // The base gets an empty action, because onComplete has to wait until the layout below is
    // done.
    AbstractWindowViewController::ShowLogic({});
    ShowEventText(*_title, Common().LocalizedTitle);
    ShowEventText(*_text, Common().LocalizedText);
    LayOut(ShowContent());
    FixLinesIfArabic(*_title);
    FixLinesIfArabic(*_text);
    Call(onComplete);
}

// Null means that there is no template, which differs from a height of 0: each LayOut picks its
// own replacement for it.
std::optional<float> CommonMessagePopup::ShowContent() {
    if (_content) _content->GetNode()->Destroy();
    if (!Common().PopupContentTemplate) return std::nullopt;
    _content = Common().PopupContentTemplate->Instantiate<CommonPopupContentBase>(_contentHolder->GetNode());
    Bind(*_content->GetNode());
    _content->SetEventId(Common().Meta.EventId);
    return _content->ShowAndGetHeight();
}

void CommonMessagePopup::SetLabel(const Button& button, std::string text) {
    ShowEventText(*Ref(button.GetInChildren<Text>(true)), std::move(text));
}

void CommonMessagePopup::ShowTimer(const std::optional<CommonUiTimerSettings>& timer) {
    if (!_timer) return;
    if (!timer) return _timer->StopTimer(true);
    _timer->Initialize(MakeTimerFormatter(Common().EventType, Common().Meta.EventId, timer->Keys));
    _timer->StartTimer(timer->FinishDateTime, ui::CountdownEnd::Zeros);
}

void CommonMessagePopup::OnRealClose() {
    if (_timer) _timer->StopTimer(true);
    if (_content) _content->AfterHide();
}

// ---- Buttons ----

void CommonMessagePopup::OnSubscribe() {
    // This default has to come first, since a choice with IsBackKey replaces it in the loop.
    _manager->SetOnEscape(WhileAlive(this, [this] { _manager->Back(); }));
    for (const Choice& choice : Choices()) {
        const Action press = WhileAlive(this, [this, choice] { Press(choice); });
        if (choice.Control) choice.Control->Clicked.AddCall(this, press);
        if (choice.IsBackKey) _manager->SetOnEscape(press);
    }
}

void CommonMessagePopup::OnUnsubscribe() {
    // Choices() builds new entries here, which is enough because handlers are removed by their
    // owner and not by comparing actions.
    for (const Choice& choice : Choices()) {
        if (choice.Control) choice.Control->Clicked.RemoveAll(this);
    }
    if (_manager) _manager->SetOnEscape({});
}

// The choice is a copy, so it outlives the handler that held it if OnPressed makes the popup
// unsubscribe.
void CommonMessagePopup::Press(Choice choice) {
    ReportAction(choice.Reported);
    Call(Common().SoundClick);
    Call(choice.OnPressed);

    // The callback may have closed the popup, or opened a window over it. Then going back would close that window.
    if (!choice.Closes || !IsStillOpen()) return;
    if (_manager->GetTop() == this) {
        _manager->Back();
    } else {
        // Closing by type needs _controllerType, so a derived popup has to open through OpenAs.
        _manager->Close(*_controllerType, false);
    }
}

}  // namespace vellicor::events
