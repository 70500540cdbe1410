/*
 * Ties a hint button to the game screen: presses go out through a callback that receives this
 * view's placement, and refreshes go to a logic object the aggregator picks for the current hint
 * count. UpdateHintView does nothing until Initialize has supplied the ads manager and player
 * data, while the button methods work without it and skip a button that isn't set.
 */
#include "game/window/HintView.h"

#include "app/ads/IAdsVellicorManager.h"
#include "core/di/ProjectContext.h"
#include "game/hints/HintViewAggregator.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

void HintView::Initialize(app::IAdsVellicorManager& ads, savedata::PlayerData& playerData) {
    _ads = &ads;
    _playerData = &playerData;
}

void HintView::Subscribe(std::function<void(HintButtonPlacement)> onBoosterButton) {
    if (!_hintButton) return;
    // Placement is copied here, so a later change to it doesn't reach handlers already subscribed.
    _hintButton->Subscribe([placement = Placement, onBoosterButton = std::move(onBoosterButton)] {
        if (onBoosterButton) onBoosterButton(placement);
    });
}

void HintView::UnsubscribeAll() {
    if (_hintButton) _hintButton->UnsubscribeAll();
}

void HintView::SetActive(bool active) {
    if (_hintButton) _hintButton->GetNode()->SetActive(active);
}

void HintView::SetInteractable(bool interactable) {
    if (_hintButton) _hintButton->SetInteractable(interactable);
    if (_button) _button->SetInteractable(interactable);
}

void HintView::UpdateHintView() {
    if (!_ads || !_playerData) return;
    auto logics = ProjectContext::GetInstance<HintViewAggregator>();
    if (!logics) return;
    const int count = _playerData->GetBoosterCount(savedata::BoosterType::Hint);
    // The same count serves the choice of logic and its update, so the two can't disagree.
    logics->GetHintViewLogic(*_ads, *this, count)->UpdateHintView(*_ads, *this, count);
}

Rectangle* HintView::VideoIconContainer() const {
    return _hintButtonVideoIconContainer ? _hintButtonVideoIconContainer->GetRectangle() : nullptr;
}
Rectangle* HintView::HintAmountContainer() const {
    return _hintButtonAmountContainer ? _hintButtonAmountContainer->GetRectangle() : nullptr;
}

}  // namespace vellicor::game
