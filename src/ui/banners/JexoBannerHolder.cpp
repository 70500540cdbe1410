/*
 * Ties a holder's life to that of its view. When the view reports its destruction, the holder
 * destroys its own node, and OnDestroyed then stops the tweens before it tells the listeners.
 */
#include "ui/banners/JexoBannerHolder.h"

namespace vellicor::ui::banners {

void JexoBannerHolder::SetShown(bool isShown) {
    if (!IsDestroyed()) GetNode()->SetActive(isShown);
}

void JexoBannerHolder::Initialize(IBannerView* bannerView) {
    if (const auto& data = bannerView->GetBannerData()) ItemId = data->JexoId.ItemId;
    // Only the first view is kept and listened to; a later call changes no more than ItemId.
    if (std::exchange(_isViewCreated, true)) return;
    _view = bannerView;
    bannerView->OnBeforeDestroy.Add(this, &JexoBannerHolder::OnViewDestroy);
}

void JexoBannerHolder::OnViewDestroy(IBannerView*) {
    GetNode()->Destroy();
}

void JexoBannerHolder::OnDestroyed() {
    CurrentState = BannerViewState::Destroying;
    _animations.Dispose();
    OnBeforeDestroy(this);
}

BannerHolderPointer BannerHolderFactory::GetBannerHolder(Rectangle* parent, Vec2 bannerSize) {
    auto* holder = _holderPrefab->Instantiate<IBannerHolder>(parent->GetNode());
    holder->SelfRt()->SetSize(bannerSize);
    // The pointer shares the ownership of the whole object but points to its IBannerHolder part.
    return {ObjectOf(holder)->shared_from_this(), holder};
}

}  // namespace vellicor::ui::banners
