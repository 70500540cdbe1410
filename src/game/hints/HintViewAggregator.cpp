/*
 * Chooses who draws the hint button and holds the drawing of its sign. GetHintViewLogic asks the
 * registered logics and falls back on DefaultHintView, which turns the stock and the state of
 * adverts into a single HintSign. ShowHintSign then switches the parts of the button to match.
 */
#include "game/hints/HintViewAggregator.h"

#include <string>

#include "app/ads/IAdsVellicorManager.h"
#include "game/hints/DefaultHintView.h"
#include "game/window/HintView.h"

namespace vellicor::game {

namespace {

constexpr int MaxShownAmount = 99;

// A part that the button doesn't have is passed over.
void SetActive(Node* node, bool active) {
    if (node) node->SetActive(active);
}
void SetActive(Component* component, bool active) {
    if (component) component->GetNode()->SetActive(active);
}

}  // namespace

HintViewAggregator::HintViewAggregator() : _default(std::make_shared<DefaultHintView>()) {}

std::shared_ptr<IHintViewLogic> HintViewAggregator::GetHintViewLogic(app::IAdsVellicorManager& ads, HintView& hintView,
                                                                     int availableHints) const {
    auto logic = _providers.HighestThat([&](IHintViewLogic& it) { return it.CanShow(ads, hintView, availableHints); });
    return logic ? logic : _default;
}

// Sets each part on or off at every call, so nothing stays behind from the sign before; None hides
// them all.
void ShowHintSign(HintView& view, HintSign sign, int availableHints) {
    if (Text* amount = view.HintButtonAmountText(); amount && sign == HintSign::Amount) {
        // 99 is shown as "99", and 100 as "99+".
        amount->SetText(availableHints > MaxShownAmount ? std::to_string(MaxShownAmount) + "+"
                                                        : std::to_string(availableHints));
    }
    SetActive(view.HintButtonAmountContainer(), sign == HintSign::Amount);
    SetActive(view.HintButtonAmountText(), sign == HintSign::Amount);
    SetActive(view.HintButtonVideoIconContainer(), sign == HintSign::Video);
    SetActive(view.AdText(), sign == HintSign::Video);
    SetActive(view.PlusText(), false);
    SetActive(view.HintButtonPlusIcon(), sign == HintSign::Plus);
}

void DefaultHintView::UpdateHintView(app::IAdsVellicorManager& ads, HintView& view, int availableHints) {
    const HintSign sign = availableHints > 0 ? HintSign::Amount : HintSign::Video;
    // With adverts off there is no sign at all, even for a player who has hints.
    ShowHintSign(view, ads.IsAdsEnabled() ? sign : HintSign::None, availableHints);
}

}  // namespace vellicor::game
