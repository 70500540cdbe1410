#pragma once

#include "ui/windows/core/BrokenWindow.h"
#include "ui/windows/core/WaitingWindowController.h"
#include "variants/hints/offer/HintOfferWindowView.h"
#include "variants/hints/offer/HintStoreAnalytics.h"

namespace vellicor::variants {

// The popup that offers more hints. It never closes itself: its opener decides. The back key only leaves it while it waits
// for a purchase.
class HintOfferWindowController : public ui::WaitingWindowController<HintOfferWindowView>,
                                  public ui::IOpen<HintOfferWindowSettings>,
                                  public ui::IOwesAnswer {
public:
    std::string ScreenId() const override { return HintStoreAnalytics::ScreenId; }

    void Open(HintOfferWindowSettings settings) override {
        _onCloseClick = settings.OnCloseClick;
        _view->Open(std::move(settings));
    }

    // So many hints fly to the hint button when the window closes.
    int PurchasedCount() const { return _view->PurchasedCount; }
    void SetPurchasedCount(int count) { _view->PurchasedCount = count; }

    void OnPurchaseStarted() {
        BeginWaiting();
        _view->OnPurchaseStarted();
    }
    void OnPurchaseFinished(Action onComplete) {
        _view->OnPurchaseFinished(WhileAlive(this, [this, onComplete = std::move(onComplete)] {
            EndWaiting();
            Call(onComplete);
        }));
    }
    void OnBack() { Call(Action(_onCloseClick)); }
    void AnswerAsClosed() override { OnBack(); }

protected:
    void OnSubscribe() override { _view->OnSubscribe(WhileAlive(this, &HintOfferWindowController::OnBack)); }
    void OnEscape() override {
        if (IsWaiting()) OnBack();
    }

private:
    Action _onCloseClick;
};

}  // namespace vellicor::variants
