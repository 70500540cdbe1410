/*
 * Builds the chips of the wallets card, lays them out in rows and swaps their start amounts for
 * new balances once the collect screen has finished. Initialize must succeed before Show, and
 * LaunchAnimation opens the collect screen only for a card that is shown. The screen works on the
 * same chip list through a shared pointer, so the list is changed in place and never replaced.
 * Host callbacks can remove chips or destroy the card, which is why several methods work on copies
 * or check again after a call.
 */
#include "ui/cards/wallets/JexoWalletsWidgetController.h"

#include "engine/assets/Template.h"
#include "ui/cards/collect/JexoWalletsCollectScreenController.h"

namespace vellicor::ui::cards {

void JexoWalletsWidgetController::Initialize(std::shared_ptr<JexoAbstractWidgetControllerData> data) {
    Data = std::dynamic_pointer_cast<JexoWalletsWidgetData>(data);
    // Data of another type makes the cast return null, and the card then hides just as it does
    // without earnings.
    _isInitialized = Data && Data->HasEarnings();
    if (!_isInitialized) return Hide();
    _cachedElementWidth = RootRect->Size().x;
    CreateWallets();
    // Hidden wallets take no place in the grid, so the visible chips alone decide the number of
    // rows.
    _rows.Resize(static_cast<int>(_visibleChips.size()), {Space, ElementsPerRow}, *RowPrefab,
                 InternalContentParentRect->GetNode());
    UpdateWidgetsLayout();
    SetHasAnimation(true);
}

void JexoWalletsWidgetController::CreateWallets() {
    // The exchange empties the shared list before the old chips are destroyed, so the list never
    // holds a chip that is going away.
    for (const auto& chip : std::exchange(*_chips, {})) chip->GetNode()->Destroy();
    _visibleChips.clear();
    for (const JexoWalletDataPair& wallet : Data->WalletsData) {
        if (!wallet.Data->HasEarning()) continue;
        auto* chip = Ref<Template>(wallet.WalletChipsPrefab)
                         ->Instantiate<JexoWalletChipsBehaviour>(InternalContentParentRect->GetNode());
        // The list's size before the append is the chip's index, so the first chip gets 0. Wallets
        // without an earning use up no index, but hidden ones do.
        chip->Initialize(wallet.Data, Data->AmountFormatter, Data->FullScreenWidth, static_cast<int>(_chips->size()));
        chip->UpdateText(false);
        chip->GetNode()->SetActive(!wallet.Data->IsHidden);
        _chips->emplace_back(chip);
        if (!wallet.Data->IsHidden) _visibleChips.emplace_back(chip);
    }
}

void JexoWalletsWidgetController::Show() {
    if (!_isInitialized || _chips->empty()) return Hide();
    _isShown = true;
    GetNode()->SetActive(true);
    OnShow();
    Data->ReportShown();
}

void JexoWalletsWidgetController::Hide() {
    _isShown = false;
    GetNode()->SetActive(false);
    OnHide();
}

void JexoWalletsWidgetController::OnDestroyed() {
    if (!Data) return;
    // The loop runs over a copy, so an unload callback may change WalletsData without invalidating
    // the iteration.
    for (const JexoWalletDataPair& wallet : std::vector(Data->WalletsData)) Call(wallet.Data->OnUnload);
}

// ---- Layout ----

void JexoWalletsWidgetController::UpdateRowsForAnimation() {
    _height = _rows.Arrange(_visibleChips);
    _layoutElement->SetPreferredHeight(_height);
    _layoutElement->SetMinHeight(_height);
}

void JexoWalletsWidgetController::UpdateWidgetsLayout() {
    constexpr float LeastReportedChange = 0.1f;
    for (const auto& chip : _visibleChips) chip->UpdateLayout();
    UpdateRowsForAnimation();
    // The comparison is with the last reported height, so small changes add up. After a report of
    // 100, a height of 100.08 stays silent, and 100.16 is reported.
    if (std::abs(_reportedHeight - _height) <= LeastReportedChange) return;
    _reportedHeight = _height;
    HeightChanged();
}

void JexoWalletsWidgetController::OnResized() {
    // Only a new width leads to a layout. The height that the layout itself sets therefore cannot
    // start another one.
    if (!_isInitialized || Approximately(RootRect->Size().x, _cachedElementWidth)) return;
    _cachedElementWidth = RootRect->Size().x;
    UpdateWidgetsLayout();
}

void JexoWalletsWidgetController::OnOrientationChanged() {
    if (!_isInitialized) return;
    // Running tweens would go on writing sizes and texts over the ones set below, so they end
    // first.
    KillChipTweens();
    bool showsResult = !HasAnimation() || (_collectScreen && _collectScreen->PlayHideAnimation());
    for (const auto& chip : *_chips) chip->UpdateText(showsResult);
    UpdateWidgetsLayout();
}

void JexoWalletsWidgetController::KillChipTweens() {
    for (const auto& chip : *_chips) Tween::KillAll(chip->GetNode());
    Tween::KillAll(GetNode());
}

// ---- Amounts ----

void JexoWalletsWidgetController::UpdateWidgetData() {
    // The balance already contains the earning. Asking for it before the collect screen has run
    // would overwrite the start amount from which the chips count up.
    if (!HasAnimation()) ForceUpdateWidgetData();
}

void JexoWalletsWidgetController::ForceUpdateWidgetData(std::optional<JexoId> id) {
    bool hasChanged = false;
    // UpdateAmountRequest runs the host's code, which may remove chips. The loop therefore uses a
    // copy of the list, holds the wallet by a shared pointer and tests the chip again after the
    // call.
    for (const auto& chip : WalletChips(*_chips)) {
        std::shared_ptr<JexoWalletData> wallet = chip ? chip->Data : nullptr;
        if (!wallet || !wallet->UpdateAmountRequest || (id && wallet->JexoId != *id)) continue;
        int balance = wallet->UpdateAmountRequest(*wallet);
        if (balance < 0 || !chip) continue;
        chip->UpdateTextWithCustomValue(balance);
        hasChanged = true;
    }
    if (hasChanged) UpdateWidgetsLayout();
}

// ---- The collect screen ----

void JexoWalletsWidgetController::LaunchAnimation(Action onComplete) {
    // _isShown comes first because it is true only after a successful Initialize, which guarantees
    // that Data is set. Earnings are checked again, since a termination request may have removed
    // wallets.
    bool canCollect = _isShown && Data->HasEarnings() && Data->GetWindowsManager;
    IWindowsManager* windows = canCollect ? Data->GetWindowsManager() : nullptr;
    if (!windows) return Call(onComplete);

    // The closure holds a Ref and not a bare pointer, because the card may be gone when the screen
    // finishes. onComplete may destroy it too, hence the second test.
    Action finish = [card = Ref(this), onComplete] {
        if (card) card->_collectScreen = nullptr;
        Call(onComplete);
        if (card) card->OnCollected();
    };
    JexoWalletsCollectScreenData screen{Data, RootRect, _chips,
                                        WhileAlive(this, &JexoWalletsWidgetController::UpdateRowsForAnimation), finish};
    IWindowController* opened = windows->Open<JexoWalletsCollectScreenController>(std::move(screen), true);
    _collectScreen = dynamic_cast<JexoWalletsCollectScreenController*>(opened);
    if (!opened) Call(onComplete);
}

void JexoWalletsWidgetController::OnCollected() {
    // From here on UpdateWidgetData asks for balances, and a change of orientation shows the
    // results.
    SetHasAnimation(false);
    for (const auto& chip : *_chips) chip->UpdateText(true);
    UpdateWidgetsLayout();
}

void JexoWalletsWidgetController::OnWidgetTerminationRequest(const JexoId& id) {
    auto matches = [&](const Ref<JexoWalletChipsBehaviour>& chip) { return chip->Data->JexoId == id; };
    if (std::ranges::none_of(*_chips, matches)) return;
    KillChipTweens();
    // This must precede the loop below, because the predicate reads the Data of chips that the
    // loop destroys.
    std::erase_if(_visibleChips, matches);
    for (const auto& chip : std::exchange(*_chips, {})) {
        if (matches(chip)) {
            chip->GetNode()->Destroy();
        } else {
            // The remaining chips are numbered anew from 0, so that one of them is still the first
            // if the removed chip was. Removing the first of three leaves 0 and 1.
            chip->Index = static_cast<int>(_chips->size());
            _chips->push_back(chip);
        }
    }
    std::erase_if(Data->WalletsData, [&](const JexoWalletDataPair& wallet) { return wallet.Data->JexoId == id; });
    // The screen is told last, when the shared chip list and the wallet data no longer contain the
    // wallet.
    if (_collectScreen) _collectScreen->OnWidgetTerminationRequest(id);
    if (IsDestroyed()) return;  // the host may have gone on when the screen closed
    UpdateWidgetsLayout();
    if (_chips->empty()) Hide();
}

}  // namespace vellicor::ui::cards
