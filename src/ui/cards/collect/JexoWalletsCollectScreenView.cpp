/*
 * Holds the popup's parts and lends its show and hide steps to callbacks given at each opening.
 * Initialize stores the callbacks and resets what an earlier opening left behind. Later size
 * changes are filtered here, and only real ones are passed on.
 */
#include "ui/cards/collect/JexoWalletsCollectScreenView.h"

#include "engine/assets/Template.h"
#include "ui/cards/wallets/WalletTools.h"

namespace vellicor::ui::cards {

void JexoWalletsCollectScreenView::Initialize(const JexoWalletsWidgetData& data, Animation playShow, Animation playHide,
                                              Action onResized) {
    Canvas->SetOverrideSorting(data.IsOverrideSorting);
    Canvas->SetSortingOrder(data.SortingIndex);
    _playShowAnimationCallback = std::move(playShow);
    _playHideAnimationCallback = std::move(playHide);
    _onResized = std::move(onResized);
    // The size at opening counts as known, so it isn't reported as a change.
    _lastSize = GetRectangle()->Size();
    Reset();
}

void JexoWalletsCollectScreenView::Reset() {
    LayoutElement& space = *ContentLayoutElements.SpaceBeforeItemsParent;
    // The first reset remembers the original flexible height, and later ones restore it however it
    // was changed in between.
    if (!_spaceBeforeItems) _spaceBeforeItems = space.FlexibleHeight();
    space.SetFlexibleHeight(*_spaceBeforeItems);
    ButtonsContentOneButton->GetNode()->SetActive(false);
    ButtonsContentTwoButtons->GetNode()->SetActive(false);
    RewardedMultiplierSelector->GetNode()->SetActive(false);
    RewardedMultiplierAnimation->GetNode()->SetActive(false);
    ItemsParent->SetAnchoredPosition({});
    // The list is emptied before the overlays are destroyed; those already gone are skipped.
    for (const Ref<Node>& overlay : std::exchange(_overlays, {})) {
        if (overlay) overlay->Destroy();
    }
}

JexoWalletLayoutType JexoWalletsCollectScreenView::GetLayoutType(float fullscreenWidth) const {
    // A width equal to the threshold already counts as large.
    return fullscreenWidth >= LargeItemScreenWidth ? JexoWalletLayoutType::Large : JexoWalletLayoutType::Small;
}

const JexoWalletsCollectScreenView::LayoutSettings& JexoWalletsCollectScreenView::GetLayoutSettings() const {
    return LayoutFor(LayoutSettingsList, GetLayoutType(SafeAreaContent->Size().x));
}

Node* JexoWalletsCollectScreenView::AddOverlay(const Template& prefab) {
    Node* overlay = prefab.Instantiate(ItemsRectTransform->GetNode());
    // The layout group must pass over the overlay, or it would take up space among the items.
    overlay->GetOrAdd<LayoutElement>()->SetIgnore(true);
    _overlays.emplace_back(overlay);
    return overlay;
}

void JexoWalletsCollectScreenView::PlayShow(Action showLogic, Action onComplete) {
    // Without a callback there is no animation, and both steps run immediately.
    if (_playShowAnimationCallback) return _playShowAnimationCallback(std::move(showLogic), std::move(onComplete));
    Call(showLogic);
    Call(onComplete);
}

void JexoWalletsCollectScreenView::PlayHide(Action hideLogic, Action onComplete) {
    if (_playHideAnimationCallback) return _playHideAnimationCallback(std::move(hideLogic), std::move(onComplete));
    Call(onComplete);
    Call(hideLogic);
}

void JexoWalletsCollectScreenView::OnResized() {
    // A change while inactive isn't recorded, so the next call on an active node still reports it.
    if (!GetNode()->Active() || Approximately(GetRectangle()->Size(), _lastSize)) return;
    // Stored before the callback, so that a layout pass which triggers this again at the same size
    // stops at the check above.
    _lastSize = GetRectangle()->Size();
    Call(_onResized);
}

}  // namespace vellicor::ui::cards
