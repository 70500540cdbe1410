#pragma once

#include "engagement/rate_us/RateUsController.h"
#include "engine/drawing/Canvas.h"
#include "engine/ui/Button.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "presentation/sound/PlaybackController.h"
#include "ui/windows/core/AbstractWindowController.h"

// What the module's three windows share.
namespace vellicor::engagement::rate_us {

struct RateUsWindowSettings {
    Ref<RateUsController> Controller;
    RateUsAnalytics::Placement Placement{};
    int SortingOrder = 0;  // 0 keeps the canvas's own
    RateUsNoButtonMode NoButtonMode = RateUsNoButtonMode::Default;
};

class RateUsViewBase : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) { fields.template Class<RateUsViewBase, AbstractWindowView>(); }

    // Gives every label of the window the texts and fonts that the facade has selected.
    virtual void SetLocalization(const RateUsLocalizationFacade& facade) {
        for (auto* label : GetNode()->GetAllInChildren<RateUsLocalizedTmpTextField>(true))
            label->SetLocalization(facade);
    }
    void SetSortingOrder(int order) {
        if (order == 0) return;
        Get<Canvas>()->SetOverrideSorting(true);
        Get<Canvas>()->SetSortingOrder(order);
    }

protected:
    // The button is heard until the window is unsubscribed. It may be null.
    void Listen(const Ref<Button>& button, Action action) {
        if (button) _heard.emplace_back(button)->Clicked.AddCall(this, std::move(action));
    }
    void OnUnsubscribe() override {
        for (const Ref<Button>& button : std::exchange(_heard, {})) button->Clicked.RemoveAll(this);
    }

private:
    std::vector<Ref<Button>> _heard;
};

// A window that the player must answer: the back key does nothing in it.
template <class View>
class RateUsControllerBase : public ui::AbstractWindowController<View>, public ui::IOpen<RateUsWindowSettings> {
public:
    void Open(RateUsWindowSettings settings) override {
        _settings = settings;
        const RateUsLocalizationFacade& facade = Module().LocalizationFacade();
        this->_localization = facade.LocalizationListener.get();
        this->_view->SetLocalization(facade);
        this->_view->SetSortingOrder(_settings.SortingOrder);
    }

protected:
    void OnSubscribe() override {
        this->_manager->SetOnEscape([] {});
    }
    void OnUnsubscribe() override {
        if (this->_manager) this->_manager->SetOnEscape({});
    }

    RateUsController& Module() const { return *_settings.Controller; }
    int SuccessCounter() const { return Module().Controller().SuccessCounter(); }
    static void PlayClick() { presentation::PlaybackController::PlaySound("rate_us_click"); }
    // Marks a request to the help desk as coming from this module.
    platform::TicketFields FeedbackMark() const { return {{Module().Zendesk().Fields->RateUsFeedback, "true"}}; }

    RateUsWindowSettings _settings;
};

}  // namespace vellicor::engagement::rate_us
