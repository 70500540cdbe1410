#include "economy/hooks/HintHooks.h"

#include "app/ads/IAdsVellicorManager.h"
#include "game/hints/DefaultHintView.h"
#include "game/window/HintView.h"
#include "game/window/IGameWindowView.h"
#include "savedata/player/PlayerData.h"
#include "ui/SortingOrders.h"

namespace vellicor::economy {

HintIapEconomyStoreBooster::HintIapEconomyStoreBooster(const game::HintBoosterData& data,
                                                       Ref<IapEconomyController> controller,
                                                       std::shared_ptr<Booster> next)
    : _controller(std::move(controller)), _playerData(data.PlayerData), _next(std::move(next)) {
    Visual = std::make_shared<game::BoosterVisualEmpty>();
    _next->Stopped.AddCall(this, [this] { OnStopped(); });
}

void HintIapEconomyStoreBooster::StartUse(Action onComplete) {
    if (_playerData->GetBoosterCount(savedata::BoosterType::Hint) > 0) return _next->StartUse(std::move(onComplete));
    OnStopped();
    _controller->OpenHintShopWindow(true, ui::SortingOrders::Deck + 5);
}

void HintIapEconomyStoreBooster::Dispose() {
    _next->Dispose();
    Booster::Dispose();
}

std::shared_ptr<game::VisualUseData> HintIapEconomyStoreBooster::GetVisualUseData(Action onComplete) {
    auto data = std::make_shared<game::VisualUseData>();
    data->OnComplete = std::move(onComplete);
    return data;
}

void IapEconomyHintViewProvider::OnInitialize() {
    _initializedOnLevelStart = true;
    if (GameWindowView) GameWindowView->UpdateHintButton();
}

void IapEconomyHintViewProvider::UpdateHintView(app::IAdsVellicorManager& ads, game::HintView& hintView,
                                                int availableHints) {
    using enum game::HintSign;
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
