#pragma once

#include "economy/purchases/PurchaseTask.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::economy {

// A window that takes no input while its purchase runs. The back key still closes it, so a store that never answers
// doesn't trap the player; a payment that arrives afterwards is delivered all the same.
template <class View>
class PurchasingWindowController : public ui::AbstractWindowController<View>, public IPurchaseAwaiter {
public:
    bool IsAwaiting() const override { return _isAwaiting; }

    void Await() override {
        _isAwaiting = true;
        this->Unsubscribe();
        OnAwaitingChanged(true);
    }

    void Release() override {
        if (!std::exchange(_isAwaiting, false)) return;
        if (this->_manager && this->_manager->GetTop() == this) Subscribe();
        if (this->_view) OnAwaitingChanged(false);
    }

    // The navigation also calls this when the popup of a video has closed, which may be before the purchase ends.
    void Subscribe() override {
        this->_manager->SetOnEscape(WhileAlive(this, [this] { OnEscape(); }));
        if (!_isAwaiting) ui::AbstractWindowController<View>::Subscribe();
    }

protected:
    virtual void OnAwaitingChanged(bool isAwaiting) {}
    virtual void OnEscape() { this->_manager->Back(); }

    void OnHide(bool playAnimation, Action onComplete) override {
        _isAwaiting = false;
        ui::AbstractWindowController<View>::OnHide(playAnimation, std::move(onComplete));
    }

private:
    bool _isAwaiting = false;
};

}  // namespace vellicor::economy
