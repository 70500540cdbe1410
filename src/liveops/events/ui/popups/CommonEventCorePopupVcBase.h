#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/text/Text.h"
#include "liveops/events/ui/popups/CommonPopupSettings.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/popups/PopupStack.h"

namespace vellicor::events {

// Returns false once if the popup that is being opened was asked for without an animation.
bool TakeIsAnimatedOpen();

// Shows a text in the font of the language, so that it can be measured.
void ShowEventText(Text& label, std::string text);

// What all popups of events do around their content: they sort themselves, take the event's colours, report to
// analytics, and tell their caller when they open and close. `Window` is the kind of window that the popup is.
template <class Window>
class CommonEventCorePopupVcBase : public Window {
protected:
    virtual const CommonPopupSettings& Common() const = 0;
    virtual std::string AnalyticsScreen() const { return this->ScreenId(); }
    virtual std::string AnalyticsPlacement() const { return Common().OpenPlacement; }
    virtual void OnRealClose() {}  // before the caller hears of it

    std::string ScreenIdOr(const char* own) const { return Common().ScreenId.empty() ? own : Common().ScreenId; }

    // A popup calls it once it has stored its settings.
    void BeginOpen(ui::PopupStack& stack) {
        this->InitShowHideAnimations();
        if (!TakeIsAnimatedOpen()) {
            this->ShowAnimation = nullptr;
            this->HideAnimation = nullptr;
        }
        _isRealHide = false;
        _owesClose = true;

        const CommonPopupSettings& settings = Common();
        settings.Sorting.ApplyTo(*Ref(this->template Get<Canvas>()));
        EventsCoreAnalytics::Screen(settings.Meta, settings.Segment, AnalyticsScreen(), AnalyticsPlacement(),
                                    settings.Additions);
        stack.ConfigureWidth(this->GetRectangle());
        Bind(*this->GetNode());
        Call(settings.OnOpen);
    }

    void Bind(const Node& part) const { BindToEvent(part, Common().EventType, Common().Meta.EventId); }

    void ReportAction(const AnalyticsWord& action) const {
        const CommonPopupSettings& settings = Common();
        EventsCoreAnalytics::ScreenAction(settings.Meta, settings.Segment, AnalyticsScreen(), action,
                                          settings.Additions);
    }

    void HideLogic(Action onComplete) override {
        _isRealHide = true;
        Window::HideLogic(std::move(onComplete));
    }

    // This also runs when another popup only covers this one.
    void AfterHide() override {
        Window::AfterHide();
        if (!std::exchange(_isRealHide, false)) return;
        OnRealClose();
        if (std::exchange(_owesClose, false)) Call(Action(Common().OnClosed));
    }

private:
    bool _isRealHide = false, _owesClose = false;
};

}  // namespace vellicor::events
