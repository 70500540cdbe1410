#pragma once

#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/BrokenWindow.h"
#include "variants/hints/offer/HintOfferWindowView.h"
#include "variants/hints/offer/HintStoreAnalytics.h"

namespace vellicor::variants {

// The popup that offers more hints. It never closes itself, not even by the back key: its opener decides.
class HintOfferWindowController : public ui::AbstractWindowController<HintOfferWindowView>,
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

    void OnPurchaseStarted() { _view->OnPurchaseStarted(); }
    void OnPurchaseFinished(Action onComplete) { _view->OnPurchaseFinished(std::move(onComplete)); }
    void OnBack() { Call(Action(_onCloseClick)); }
    void AnswerAsClosed() override { OnBack(); }

protected:
    void OnSubscribe() override {
        _manager->SetOnEscape([] {});
        _view->OnSubscribe(WhileAlive(this, &HintOfferWindowController::OnBack));
    }

private:
    Action _onCloseClick;
};

}  // namespace vellicor::variants
