/*
 * Declares a failure popup whose view refers to two buttons and whose controller decides what they
 * do. The view only passes handlers on to its buttons, so what a button means is changed in the
 * controller. OnUnsubscribe clears both buttons, which lets the view be subscribed afresh.
 */
#pragma once

#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::app {

class SomethingWrongPopupView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<SomethingWrongPopupView, AbstractWindowView>();
        fields("okButton", &SomethingWrongPopupView::_okButton);
        fields("contactButton", &SomethingWrongPopupView::_contactButton);
    }

    void Subscribe(Action onOk, Action onContact);
    using AbstractWindowView::Subscribe;

protected:
    void OnUnsubscribe() override;

private:
    Ref<ui::JexoButton> _okButton, _contactButton;
};

// Tells the player that something has failed, and offers the help desk.
class SomethingWrongPopupController : public ui::AbstractWindowController<SomethingWrongPopupView> {
public:
    std::string ScreenId() const override { return "something_wrong_popup"; }

protected:
    void OnSubscribe() override;
    void OnShow(bool playAnimation, Action onComplete) override;

private:
    void OnOkButton();
    void OnContactButton();
};

}  // namespace vellicor::app
