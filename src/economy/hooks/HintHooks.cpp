/*
 * Chooses the sign and the lamp of the hint button, and opens the hint shop once the hints have
 * run out. The sign depends on whether the level began with the modifier in place, which
 * OnInitialize records for UpdateHintView. Purchases during the level reach the button through the
 * controller's CurrencyCountChanged event.
 */
#include "economy/hooks/HintHooks.h"

#include "app/ads/IAdsVellicorManager.h"
#include "economy/ui/EconomyWindows.h"
#include "game/hints/DefaultHintView.h"
#include "game/window/HintView.h"
#include "game/window/IGameWindowView.h"
#include "savedata/player/PlayerData.h"
#include "ui/SortingOrders.h"

namespace vellicor::economy {

void HintIapEconomyStoreBooster::ShowStore() {
    OnStopped();
    OpenHintShopWindow(ui::SortingOrders::Deck + 5);
}

void IapEconomyHintViewProvider::OnInitialize() {
    // The flag is raised before the redraw, so that with no hints left a sign chosen during it is
    // already the plus.
    _initializedOnLevelStart = true;
    if (GameWindowView) GameWindowView->UpdateHintButton();
}

void IapEconomyHintViewProvider::UpdateHintView(app::IAdsVellicorManager& ads, game::HintView& hintView,
                                                int availableHints) {
    using enum game::HintSign;
    // With 3 hints the amount wins whatever this holds. With 0 the sign is a plus, or else a video
    // if adverts are enabled and nothing if not.
    const game::HintSign whenEmpty = _initializedOnLevelStart ? Plus : ads.IsAdsEnabled() ? Video : None;
    game::ShowHintSign(hintView, availableHints > 0 ? Amount : whenEmpty, availableHints);
}

void UpdateHintsCountFromInApp::OnInitialize() {
    _controller->CurrencyCountChanged.Add(this, &UpdateHintsCountFromInApp::OnCurrencyCountChanged);
}

void UpdateHintsCountFromInApp::OnUnInitialize() {
    if (_controller) _controller->CurrencyCountChanged.RemoveAll(this);
}

void UpdateHintsCountFromInApp::OnCurrencyCountChanged(PurchaseItemCurrencyId id, int) {
    if (id == PurchaseItemCurrencyId::Hint && GameWindowView) GameWindowView->UpdateHintButton();
}

std::shared_ptr<Template> IapEconomyHintDecorator::GetLampIconTemplate() {
    if (_controller->IsFeatureEnabledAndHasStoreSections()) {
        return _controller->GraphicProvider()->HintButtonLampGsIpadIapEconomy;
    }
    return _optionalObjects->GetOptionalObjectTemplate(app::OptionalObjectType::HintButtonLampGsIpadDefault);
}

}  // namespace vellicor::economy
