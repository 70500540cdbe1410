/*
 * Plays the window in which bought currencies fly to their counters. OpenPurchaseAnimation turns
 * the gains into settings and opens the controller, which passes them to the view; the view makes
 * one flight for each gain and plays them all inside its show animation. When the show ends, the
 * view asks the controller to close the window, and the buyer's action runs after the hiding. From
 * Open to OnFinalize the header is unsubscribed, and the flights set its counters. If the window
 * can't open, the header is updated at once and the action is still called.
 */
#include "economy/ui/animation/AnimatePurchaseWindow.h"

#include "core/threading/FrameTask.h"
#include "economy/ui/EconomyWindows.h"
#include "economy/ui/parts/ShopTools.h"
#include "engine/Log.h"
#include "ui/windows/core/CloseWindow.h"

namespace vellicor::economy {

namespace {

constexpr float WindowFadeDuration = 0.2f;
constexpr float DelayBetweenRewards = 0.1f;
constexpr float FirstRewardStay = 0.5f;  // if there are several; the later ones stay less by their delay
constexpr float ShortestShow = 1.25f, PauseAfterLanding = 0.15f;

}  // namespace

// ---- The view ----

void AnimatePurchaseWindowView::Initialize(const AnimatePurchaseWindowSettings& settings, Action onComplete,
                                           StoreCurrencyHeader* header) {
    _onComplete = std::move(onComplete);
    _header = header;
    _canvas->SetSortingOrder(settings.SortingOrder);
    CreateContent(settings.Configs);
}

void AnimatePurchaseWindowView::CreateContent(const std::vector<CurrencyChangeConfig>& configs) {
    for (const CurrencyChangeConfig& change : configs) {
        // Only growth is shown: a change from 5 to 5, or from 5 to 3, makes no flight.
        if (change.To <= change.From) continue;
        Flight flight{.Target = change.OverrideTarget, .Change = change};
        if (!flight.Target) flight.Target = CreateTarget(change.Type);
        // Checked before the item is created, so a currency without a counter takes no place in
        // the container's rows.
        if (!flight.Target) continue;
        flight.Item = CreateItem(change.Type);
        _flights.push_back(std::move(flight));
    }
}

ICurrencyAnimationTarget* AnimatePurchaseWindowView::CreateTarget(PurchaseItemCurrencyId type) {
    if (const auto prefab = _prefabProvider->GetTargetPrefab(type)) {
        return prefab->Instantiate(_targetsParent.Get())->Get<ShopPurchaseTargetView>();
    }
    LogError("[Shop] Target prefab for " + EnumName(type) + " is null");
    return nullptr;
}

ShopPurchaseItemView* AnimatePurchaseWindowView::CreateItem(PurchaseItemCurrencyId type) {
    const auto prefab = _prefabProvider->GetItemPrefab(type);
    ShopPurchaseItemView* item = prefab ? _container->InsertItemView(*prefab) : nullptr;
    // The item starts out transparent and appears when its own Animate runs. If it is null, the
    // flight is kept all the same, so that CreateRewards can still set the counter.
    item ? item->Initialize() : LogError("[Shop] Item prefab for " + EnumName(type) + " is null");
    return item;
}

void AnimatePurchaseWindowView::PlayShow(Action showLogic, Action onComplete) {
    // One above this canvas, so the header's counters are drawn over the window: with a sorting
    // order of 10 the header gets 11. The claim is held until HideLogic.
    if (_header) _headerClaim = _header->PushSortOrderAll(_canvas->SortingOrder() + 1);
    showLogic();
    // The show is reported as complete before the window asks to be closed, so the closing doesn't
    // start in the middle of the show.
    StartRoutine(FrameTask::Run(Animate(), [onComplete = std::move(onComplete), close = _onComplete] {
        Call(onComplete);
        Call(close);
    }));
}

Routine AnimatePurchaseWindowView::Animate() {
    _fadeGroup->SetAlpha(0);
    // Counters are hidden before the fade starts; each comes back through PrepareShow when its
    // item begins.
    for (const Flight& flight : _flights) flight.Target->Hide();
    co_await FrameTask::Ended(Tween::FadeTo(_fadeGroup, 1, WindowFadeDuration));
    co_await CreateRewards();
}

Routine AnimatePurchaseWindowView::CreateRewards() {
    std::vector<Routine> rewards;
    for (const auto& [item, target, change] : _flights) {
        if (!item) {
            target->SetAmount(change.To);
            continue;
        }
        // Counts the flights started so far, so a flight without an item leaves no gap. The third
        // item has a delay of 0.2 s and stays 0.5 - 0.2 = 0.3 s. Delay and stay add up to 0.5 s
        // for each item, so they rise together, and the second use of the delay then spaces their
        // landings 0.1 s apart.
        const float delay = DelayBetweenRewards * static_cast<float>(rewards.size());
        rewards.push_back(item->Animate({.Target = target,
                                         .StartAmount = change.From,
                                         .RewardAmount = change.To - change.From,
                                         .Delay = delay,
                                         .StayDelay = _flights.size() == 1 ? 0 : FirstRewardStay - delay,
                                         .OnComplete = change.OnAnimationComplete}));
    }
    // Matters when no item flies, since popping up, rising and flying already take 0.75 + 0.45 +
    // 0.55 = 1.75 s.
    rewards.push_back(FrameTask::Delay(ShortestShow));
    co_await FrameTask::WhenAll(std::move(rewards));
    co_await FrameTask::Delay(PauseAfterLanding);

    // The hide animations are all started before the wait, so the counters vanish together and not
    // one after another.
    std::vector<Routine> hides;
    for (const Flight& flight : _flights) hides.push_back(FrameTask::Ended(flight.Target->AnimateHide()));
    co_await FrameTask::WhenAll(std::move(hides));
}

void AnimatePurchaseWindowView::PlayHide(Action hideLogic, Action onComplete) {
    // The window is hidden only after it has faded out; calling hideLogic earlier would cut the
    // fade off.
    Tween::FadeTo(_fadeGroup, 0, WindowFadeDuration)->OnComplete([hideLogic, onComplete] {
        hideLogic();
        Call(onComplete);
    });
}

void AnimatePurchaseWindowView::HideLogic(Action onComplete) {
    // The window may be closed from outside while a counter still shows the amount before the purchase.
    for (const Flight& flight : std::exchange(_flights, {})) {
        if (flight.Target) flight.Target->SetAmount(flight.Change.To);
    }
    // Ends the claim that PlayShow took. The flights were moved out above, so a second call sets
    // no counter again.
    _headerClaim.Back();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

// ---- The controller ----

void AnimatePurchaseWindowController::Open(AnimatePurchaseWindowSettings settings) {
    // Two actions are at work: the buyer's is kept here until the window has gone, while the view
    // gets one that only closes the window.
    _onComplete = settings.OnComplete;
    _header = Economy().Controller()->GetOrCreateStoreHeader();
    if (_header) _header->Unsubscribe();
    _view->Initialize(settings, WhileAlive(this, [this] { ui::CloseWindow(*_manager, this); }), _header.Get());
}

void AnimatePurchaseWindowController::OnHide(bool playAnimation, Action onComplete) {
    // A window that is only covered plays again when it returns, and completes then.
    Action completion = IsStillOpen() ? Action() : std::exchange(_onComplete, {});
    AbstractWindowController::OnHide(playAnimation, [onComplete = std::move(onComplete), completion] {
        Call(onComplete);
        Call(completion);
    });
}

void AnimatePurchaseWindowController::OnFinalize() {
    // The counterpart of Unsubscribe in Open; without it the header would stay unsubscribed after
    // the window has gone.
    if (_header) _header->Subscribe();
}

void OpenPurchaseAnimation(ui::IWindowsManager& windowsManager, std::vector<CurrencyGain> gains, int sortingOrder,
                           Action onComplete) {
    IapEconomyController& economy = *Economy().Controller();
    AnimatePurchaseWindowSettings settings{.OnComplete = std::move(onComplete), .SortingOrder = sortingOrder};
    const StoreCurrencyHeader* header = economy.GetOrCreateStoreHeader();
    for (const auto [type, from, to] : gains) {
        CurrencyChangeConfig change{.From = from, .To = to, .Type = type};
        // Coins use the header's counter whenever there is a header, skipits only if the economy
        // has them as well. Without an override the view creates a counter from a template.
        if (header && type == PurchaseItemCurrencyId::Coin) change.OverrideTarget = &header->CoinsItem();
        if (header && type == PurchaseItemCurrencyId::Skipit && economy.HasSkipitsFeature()) {
            change.OverrideTarget = &header->SkipitItem();
        }
        settings.Configs.push_back(std::move(change));
    }
    // Only the top window is looked at. A second purchase during the animation isn't queued: it
    // takes the path below.
    const bool isPlaying = dynamic_cast<AnimatePurchaseWindowController*>(windowsManager.GetTop());
    const bool canOpen = !isPlaying && economy.WindowsManager();
    // The settings are copied and not moved, because OnComplete is still needed below if the
    // window doesn't open.
    if (canOpen && windowsManager.Open<AnimatePurchaseWindowController>(settings, true)) return;
    for (const CurrencyGain& gain : gains) economy.UpdateCurrencyHeaderValue(gain.Type);
    Call(settings.OnComplete);
}

}  // namespace vellicor::economy
