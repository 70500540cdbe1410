/*
 * Fills the hint shop's cards, passes their clicks on and animates the popup. Initialize has to
 * come before ShowLogic, which uses the header and sort order that it stores. Prices, handlers and
 * animations all go through Cards(), which lists just the cards whose nodes are active, so what is
 * in sight must be settled before they run. Showing runs its logic first and then animates, while
 * hiding animates first, because its logic destroys the cards of the row.
 */
#include "economy/ui/hints/HintShopView.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/store/StoreController.h"
#include "core/di/ProjectContext.h"
#include "ui/controls/Curves.h"

namespace vellicor::economy {

namespace {

// Added to the window's sort order: at 100 the header gets 102 and the purchase awaiter 105, which
// puts the awaiter over both.
constexpr int HintHeaderOrderOffset = 2, HintAwaiterOrderOffset = 5;
constexpr float CloseOffsetOverBundle = 20;  // clears the bundle's badge

constexpr float BackgroundFadeDuration = 0.3f;
// Each card starts one stagger after the card before it. With five cards the last starts at 0.1 s
// and ends at 0.6 s.
constexpr float CardStartScale = 0.8f, CardShowDuration = 0.5f, CardStagger = 0.025f;
// Cards fade from 0.1 to 0.3 s and shrink from 0.1 to 0.4 s, so the shrinking outlasts the
// background's fade and sets the length of the whole.
constexpr float CardHideDelay = 0.1f, CardFadeDuration = 0.2f, CardShrinkDuration = 0.3f;

}  // namespace

// ---- Filling ----

void HintShopView::Initialize(const HintShopSettings& settings, StoreCurrencyHeader* header,
                              std::shared_ptr<ShopBundleGraphicProvider> graphicProvider) {
    _header = header;
    _graphicProvider = std::move(graphicProvider);
    _styleType = settings.StyleType;
    _purchaseAwaiter->CancelShow();
    _purchaseAwaiter->Initialize();
    _storeCanvas->SetOverrideSorting(settings.OverrideSortOrder);
    // Without the override the header's order keeps its last value, which is 2 at first.
    if (settings.OverrideSortOrder) {
        _storeCanvas->SetSortingOrder(settings.SortOrder);
        _awaiterCanvas->SetSortingOrder(settings.SortOrder + HintAwaiterOrderOffset);
        _headerSortOrder = settings.SortOrder + HintHeaderOrderOffset;
    }

    ShowBundle(settings);
    _hintsRowContent->SetActive(!settings.HintsRow.empty());
    for (const auto& pack : settings.HintsRow) {
        if (!_hintItemPrefab) break;  // the shop's bundle is damaged, which the log tells
        auto* card = _hintItemPrefab->Instantiate<HintShopItemView>(_hintsRowContent.Get());
        card->Initialize(*pack);
        // The list's size before the card is added serves as its index: 0 for the first card, 1
        // for the second.
        card->ShowPicture(_hintItems.size());
        _hintItems.emplace_back(card);
    }
    _hintSingleItem->GetNode()->SetActive(settings.HintSingle != nullptr);
    if (settings.HintSingle) UpdateHintSingle(*settings.HintSingle);
}

// Picks the card without focus only if the feature is off and that card exists. If it is missing,
// the fault is reported and the default card steps in.
bool HintShopView::NeedNoFocusBundleItem(bool hasFocusFeature) const {
    if (hasFocusFeature) return false;
    if (_bundleNoFocusItem) return true;
    ReportEconomyFault("_bundleNoFocusItem",
                       "Hint shop bundle item without focus is not in the bundle. Using default item!",
                       GameHandledReason::no_file);
    return false;
}

void HintShopView::ShowBundle(const HintShopSettings& settings) {
    const PurchaseItemBundle* offer = settings.StarterPack ? settings.StarterPack.get() : settings.Bundle.get();
    const Ref<BundleShopItemView> used =
        NeedNoFocusBundleItem(settings.HasFocusFeature) ? _bundleNoFocusItem : _bundleItem;
    // Goes over both cards, so that a change of offer leaves no stale one in sight. With no offer
    // both are switched off.
    for (const Ref<BundleShopItemView>& card : {_bundleItem, _bundleNoFocusItem}) {
        if (card) card->GetNode()->SetActive(offer && card == used);
    }
    if (offer) used->Initialize(*offer);
    // Only the height changes: 20 with an offer and 0 without, so a later call without an offer
    // puts the button back.
    if (_closeButtonContainer) {
        _closeButtonContainer->SetAnchoredPosition(
            {_closeButtonContainer->AnchoredPosition().x, offer ? CloseOffsetOverBundle : 0});
    }
}

void HintShopView::UpdateHintSingle(const PurchaseItemHint& item) {
    _hintSingleItem->Initialize(item,
                                _graphicProvider ? _graphicProvider->GetSingleShopHintStyle(_styleType) : nullptr);
}

// Collects the cards anew on each call, since offers come and go. The pointers don't own the
// cards, so don't keep them past HideLogic. The order decides which card springs up first.
std::vector<ShopItemView*> HintShopView::Cards() const {
    std::vector<ShopItemView*> cards{_bundleItem.Get(), _bundleNoFocusItem.Get()};
    for (const Ref<HintShopItemView>& card : _hintItems) cards.push_back(card.Get());
    cards.push_back(_hintSingleItem.Get());
    std::erase_if(cards, [](const ShopItemView* card) { return !card || !card->GetNode()->ActiveSelf(); });
    return cards;
}

void HintShopView::OnProductsLoaded() {
    for (ShopItemView* card : Cards()) card->TrySetPrice();
}

// ---- Input ----

void HintShopView::Subscribe(ShopItemView::ClickHandler onItemClicked, Action onCloseClicked) {
    for (ShopItemView* card : Cards()) card->Subscribe(onItemClicked);
    if (_closeButtonGroup) _closeButtonGroup->SetActive(true);
    _closeButton->Subscribe(std::move(onCloseClicked));
}

// Reaches the same cards as Subscribe only if none was switched on or off in between, so change
// the bundle before subscribing, as the controller does.
void HintShopView::OnUnsubscribe() {
    for (ShopItemView* card : Cards()) card->Unsubscribe();
    if (_closeButtonGroup) _closeButtonGroup->SetActive(false);
    _closeButton->UnsubscribeAll();
}

void HintShopView::SetPurchaseAwaiterActive(bool isActive) {
    isActive ? _purchaseAwaiter->ShowLoading() : _purchaseAwaiter->HideLoading();
}

// ---- Showing and hiding ----

void HintShopView::ShowLogic(Action onComplete) {
    ProjectContext::GetInstance<app::StoreController>()->ProductsLoaded.Add(this, &HintShopView::OnProductsLoaded);
    // The last hide animation has left everything faded and shrunk.
    for (const Ref<CanvasGroup>& group : {_backgroundCanvasGroup, _closeButtonCanvasGroup}) group->SetAlpha(1);
    // The row's cards are new each time, but the bundle and single hint cards are reused and still
    // carry the values of the last hide.
    for (const ShopItemView* card : Cards()) {
        card->GetNode()->SetScale(1);
        if (auto* group = card->Get<CanvasGroup>()) group->SetAlpha(1);
    }
    // The claim is kept so that HideLogic can give the header's order back.
    if (_header) _headerClaim = _header->PushSortOrderAll(_headerSortOrder);
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

void HintShopView::HideLogic(Action onComplete) {
    SafeKill(std::exchange(_animation, nullptr));
    ProjectContext::GetInstance<app::StoreController>()->ProductsLoaded.RemoveAll(this);
    _headerClaim.Back();
    // Emptying the list along with the nodes keeps Cards() from touching destroyed cards, and lets
    // the next Initialize start with an empty row.
    for (const Ref<HintShopItemView>& card : std::exchange(_hintItems, {})) card->GetNode()->Destroy();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

// Begins an animation with what both have in common.
Sequence::Pointer HintShopView::StartFade(float alpha) {
    ProjectContext::GetInstance<app::AdsVellicorManager>()->HideBanner();
    // A show may still be running when a hide begins. Both drive the same alphas and scales, so
    // the older one has to go first.
    SafeKill(_animation);
    _animation = Sequence::Make()->SetLink(this)->SetUnscaled();
    for (const Ref<CanvasGroup>& group : {_backgroundCanvasGroup, _closeButtonCanvasGroup}) {
        _animation->Insert(0, Tween::FadeTo(group, alpha, BackgroundFadeDuration)->SetEase(ui::Curves::Default()));
    }
    return _animation;
}

void HintShopView::PlayShow(Action showLogic, Action onComplete) {
    // Has to come first: ShowLogic sets alpha and scale to 1, which would wipe out the start
    // values set below.
    showLogic();
    for (const Ref<CanvasGroup>& group : {_backgroundCanvasGroup, _closeButtonCanvasGroup}) group->SetAlpha(0);
    const Sequence::Pointer show = StartFade(1)->OnComplete(std::move(onComplete));
    for (float start = 0; const ShopItemView* card : Cards()) {
        card->GetNode()->SetScale(CardStartScale);
        show->Insert(start, Tween::ScaleTo(card->GetNode(), 1, CardShowDuration)->SetEase(ui::Curves::Overshoot()));
        start += CardStagger;
    }
}

void HintShopView::PlayHide(Action hideLogic, Action onComplete) {
    const Sequence::Pointer hide = StartFade(0);
    const Curve& ease = ui::Curves::Default();
    for (const ShopItemView* card : Cards()) {
        hide->Insert(CardHideDelay, Tween::ScaleTo(card->GetNode(), 0, CardShrinkDuration)->SetEase(ease));
        // A card without a canvas group only shrinks.
        if (auto* group = card->Get<CanvasGroup>()) {
            hide->Insert(CardHideDelay, Tween::FadeTo(group, 0, CardFadeDuration)->SetEase(ease));
        }
    }
    // The logic waits for the end because the tweens still work on the row's cards, which
    // HideLogic destroys. The caller hears of the end only after that.
    hide->OnComplete([hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        hideLogic();
        Call(onComplete);
    });
}

}  // namespace vellicor::economy
