#pragma once

#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::ui {

// A window that takes no input while it waits for an answer from outside, such as that of the device's store. The back key
// goes on working, so an answer that never comes doesn't trap the player.
template <class View>
class WaitingWindowController : public AbstractWindowController<View> {
public:
    // The navigation also calls this when a popup over the window has closed, which may be before the answer.
    void Subscribe() override {
        this->_manager->SetOnEscape(WhileAlive(this, [this] { OnEscape(); }));
        if (!_isWaiting) AbstractWindowController<View>::Subscribe();
    }

protected:
    bool IsWaiting() const { return _isWaiting; }
    void BeginWaiting() {
        _isWaiting = true;
        this->Unsubscribe();
        OnWaitingChanged(true);
    }
    void EndWaiting() {
        if (!std::exchange(_isWaiting, false)) return;
        if (this->_manager && this->_manager->GetTop() == this) Subscribe();
        if (this->_view) OnWaitingChanged(false);
    }
    void GiveUpWaiting() { _isWaiting = false; }  // for a window that is about to close

    virtual void OnWaitingChanged(bool isWaiting) {}
    virtual void OnEscape() { this->_manager->Back(); }

    void OnHide(bool playAnimation, Action onComplete) override {
        GiveUpWaiting();
        AbstractWindowController<View>::OnHide(playAnimation, std::move(onComplete));
    }

private:
    bool _isWaiting = false;
};

}  // namespace vellicor::ui
