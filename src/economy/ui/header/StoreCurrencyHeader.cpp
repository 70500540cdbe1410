/*
 * Looks after the one strip of counters that the screens share. GetOrCreateStoreHeader builds it
 * on demand, initializes it with the current amounts and then subscribes its taps; later changes
 * arrive through UpdateCurrencyHeaderValue. Screens bring counters into sight with PushSortOrders,
 * and the claim they receive keeps a token for each push and returns it in Back. Initialize has to
 * run first, since it sets the flag that the skipit calls depend on.
 */
#include "economy/ui/header/StoreCurrencyHeader.h"

#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/EconomyWindows.h"
#include "economy/ui/header/HeaderAnimations.h"
#include "economy/ui/parts/ShopTools.h"
#include "economy/ui/parts/SmartCenteringGroup.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

HeaderClaim& HeaderClaim::operator=(HeaderClaim&& other) noexcept {
    // Without this the old tokens would be lost and their counters would stay claimed. When a
    // screen renews its claim, the new push has already been made by now, so the counter isn't
    // hidden in between.
    Back();
    _pushes = std::exchange(other._pushes, {});
    return *this;
}

void HeaderClaim::Back() {
    for (const auto& [item, token] : std::exchange(_pushes, {})) {
        // A counter that no longer exists is skipped, so a claim may outlive the header.
        if (item) item->BackSortOrder(token);
    }
}

void StoreCurrencyHeader::Initialize(bool hasSkipits, int skipitCount, int coinsCount) {
    // Must be set before UpdateSkipitValue below, which does nothing while it is false.
    _hasSkipits = hasSkipits;
    for (const Ref<StoreCurrencyItem>& item : {_skipitItem, _coinsItem}) {
        item->Initialize();
        item->SetActive(false);  // until a screen claims it
    }
    UpdateSkipitValue(skipitCount);
    UpdateCoinsValue(coinsCount);
    _coinsItem->SetBadgeVisible(Economy().Controller()->IsBadgeActive());
    if (_focusModeAnimation) _focusModeAnimation->GetNode()->SetActive(false);
    _collectAnimation->Disable();
}

void StoreCurrencyHeader::Subscribe() {
    _skipitItem->Subscribe(
        WhileAlive(this, [this] { OnCounterClicked("counter_skipits", ShopScrollTarget::Skipits); }));
    _coinsItem->Subscribe(WhileAlive(this, [this] { OnCounterClicked("counter_coins", ShopScrollTarget::Coins); }));
}

void StoreCurrencyHeader::Unsubscribe() {
    _skipitItem->Unsubscribe();
    _coinsItem->Unsubscribe();
}

void StoreCurrencyHeader::OnCounterClicked(const char* action, ShopScrollTarget scrollTarget) {
    IapEconomyController& economy = *Economy().Controller();
    // Read before the shop opens, so that the tap is reported for the screen on which it was made.
    // With no screen on top, nothing is reported but the shop still opens.
    const std::string screen = IapEconomyController::TopScreenId(economy.WindowsManager());
    if (!screen.empty()) IapEconomyAnalytics::SendScreenAction(screen, action);
    OpenStoreFromHeader(scrollTarget);
    PlayButtonClick();
}

void StoreCurrencyHeader::Show() {
    GetNode()->SetActive(true);
    // Screens can reach the group through CanvasGroup, so a fade left on it is undone here.
    _canvasGroup->SetAlpha(1);
}

void StoreCurrencyHeader::UpdateSkipitValue(int count) {
    if (_hasSkipits) _skipitItem->UpdateValue(count);
}

void StoreCurrencyHeader::AnimateCoinsValue(int from, int to, int frames, float duration, Action onComplete) {
    _coinsItem->AnimateValue(from, to, frames, duration, std::move(onComplete));
}

void StoreCurrencyHeader::AnimateSkipitValue(int from, int to, int frames, float duration, Action onComplete) {
    // The callback still runs, at once, so a caller that waits for the count can go on.
    if (!_hasSkipits) return Call(onComplete);
    _skipitItem->AnimateValue(from, to, frames, duration, std::move(onComplete));
}

// An empty order leaves its counter unclaimed, and skipits are never claimed in an economy without
// them, which keeps their counter hidden. The caller has to store the result, because a claim that
// is dropped takes its pushes back immediately.
HeaderClaim StoreCurrencyHeader::PushSortOrders(std::optional<int> coinsOrder, std::optional<int> skipitOrder) {
    HeaderClaim claim;
    if (coinsOrder) claim.Push(*_coinsItem, *coinsOrder);
    if (skipitOrder && _hasSkipits) claim.Push(*_skipitItem, *skipitOrder);
    return claim;
}

void StoreCurrencyHeader::SetConstraintLeft(float distance) {
    _centeringGroup->SetConstraintLeft(distance);
}

void StoreCurrencyHeader::SetConstraintRight(float distance) {
    _centeringGroup->SetConstraintRight(distance);
}

void StoreCurrencyHeader::SetBeside(Ref<Rectangle> beside) {
    _centeringGroup->SetBeside(std::move(beside));
}

void StoreCurrencyHeader::ClearConstrains() {
    SetConstraintLeft(0);
    SetConstraintRight(0);
    SetBeside(nullptr);
}

void StoreCurrencyHeader::PlayFocusModeAnimation(Action onComplete) {
    // A header without the sign goes straight on to the callback.
    if (!_focusModeAnimation) return Call(onComplete);
    _focusModeAnimation->Play(std::move(onComplete));
}

void StoreCurrencyHeader::PlayWinScreenAnimation(int walletsCount, int valueFrom, int valueTo) {
    // With equal values nothing is played, and a run that is already under way isn't stopped
    // either.
    if (valueFrom != valueTo) _collectAnimation->PlayWinScreenAnimation(walletsCount, valueFrom, valueTo);
}

// ---- The controller's operations ----

StoreCurrencyHeader* IapEconomyController::GetOrCreateStoreHeader() {
    // Tested before the stored header, so one that was built earlier is no longer handed out when
    // the feature is off. Callers have to expect null here and when there is no windows manager.
    if (!IsFeatureEnabledAndHasStoreSections()) return nullptr;
    if (_storeHeader) return _storeHeader.Get();
    const ui::WindowsManager* windows = WindowsManager();
    if (!windows) return nullptr;
    _storeHeader = GraphicProvider()->StoreHeader->Instantiate(windows->GetNode())->Get<StoreCurrencyHeader>();
    _storeHeader->Initialize(HasSkipitsFeature(), GetCurrency(PurchaseItemCurrencyId::Skipit),
                             GetCurrency(PurchaseItemCurrencyId::Coin));
    _storeHeader->Subscribe();
    return _storeHeader.Get();
}

void IapEconomyController::UpdateCurrencyHeaderValue(PurchaseItemCurrencyId id) {
    // Nothing is lost without a header, as a new one reads the current amounts when it is created.
    if (!_storeHeader) return;
    if (id == PurchaseItemCurrencyId::Coin) _storeHeader->UpdateCoinsValue(GetCurrency(id));
    if (id == PurchaseItemCurrencyId::Skipit) _storeHeader->UpdateSkipitValue(GetCurrency(id));
}

}  // namespace vellicor::economy
