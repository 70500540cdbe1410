#pragma once

#include <optional>

#include "app/ads/IAdsVellicorManager.h"
#include "game/hints/StoreBoosterBase.h"
#include "variants/hints/offer/HintOfferController.h"
#include "variants/hints/offer/HintOfferWindowController.h"

namespace vellicor::variants {

// Opens the hint offer when the player has no hint left, and carries out what is chosen there. The window closes as soon
// as hints were earned or bought; the next booster and the controller do the crediting.
class HintStoreBooster : public game::StoreBoosterBase {
public:
    HintStoreBooster(const game::HintBoosterData& data, HintOfferController& controller, std::shared_ptr<Booster> next);

    void Dispose() override;

protected:
    void ShowStore() override;

private:
    void CloseStore();
    void UpdateHintButton();

    void WatchVideo();
    void OnRewardedState(app::RewardedState state);
    void OnWindowClosed(ui::IWindowController* window);

    void Buy(const HintOfferData& offer);
    void OnPackDelivered(const std::string& productId);
    void OnPurchaseFailed(const platform::JexoStoreErrorMessage& error);
    HintOfferData EndPurchase();
    void ReportPurchase(const HintOfferData& offer, bool isSuccess) const;

    Ref<game::IGameWindowView> _view;
    Ref<ui::WindowsManager> _windows;
    Ref<HintOfferController> _controller;

    Ref<HintOfferWindowController> _window;         // while it is open
    std::optional<HintOfferData> _purchasingOffer;  // until the store has answered
    bool _isWatchingVideo = false, _isRewardApplied = false, _isRewardedPopupOpen = false;
};

}  // namespace vellicor::variants
