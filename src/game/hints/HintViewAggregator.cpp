#include "game/hints/HintViewAggregator.h"

#include <string>

#include "app/ads/IAdsVellicorManager.h"
#include "game/hints/DefaultHintView.h"
#include "game/window/HintView.h"

namespace vellicor::game {

namespace {

constexpr int MaxShownAmount = 99;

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

void DefaultHintView::UpdateHintView(app::IAdsVellicorManager& ads, HintView& view, int availableHints) {
    const bool isCounted = ads.IsAdsEnabled();
    const bool hasAny = availableHints > 0;
    if (Text* amount = view.HintButtonAmountText(); amount && isCounted && hasAny) {
        amount->SetText(availableHints > MaxShownAmount ? std::to_string(MaxShownAmount) + "+"
                                                        : std::to_string(availableHints));
    }
    SetActive(view.HintButtonAmountContainer(), isCounted && hasAny);
    SetActive(view.HintButtonAmountText(), isCounted && hasAny);
    SetActive(view.HintButtonVideoIconContainer(), isCounted && !hasAny);
    SetActive(view.AdText(), isCounted && !hasAny);
    SetActive(view.PlusText(), false);
    SetActive(view.HintButtonPlusIcon(), false);
}

}  // namespace vellicor::game
