/*
 * Shows the offer tiles in a popup and chooses how the popup closes. Open has to run first, as it
 * fills _settings and _usedTiles, on which the other methods rely. Without a purchase PlayHide
 * uses the ordinary popup animation; otherwise it fades the content and then lets the new hints
 * fly to the button. StopClosing ends either step early when the window is hidden or unloaded.
 */
#include "variants/hints/offer/HintOfferWindowView.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "core/di/ProjectContext.h"
#include "levels/model/MainModel.h"
#include "variants/hints/offer/HintStoreAnalytics.h"

namespace vellicor::variants {

namespace {

constexpr float OfferHideSeconds = 0.2f;

void PlayOfferClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
}

void PlayHintsFlySound() {
    app::OptionalService<app::ISoundManager>().PlayClip("HintAdd");
}

}  // namespace

void HintOfferWindowView::Open(HintOfferWindowSettings settings) {
    _settings = std::move(settings);
    _internet = ProjectContext::GetInstance<net::IInternetStateProvider>();
    // A count left from the last opening would start a flight on closing.
    PurchasedCount = 0;
    _usedTiles.clear();
    for (size_t i = 0; i < _tiles.size(); ++i) {
        const bool hasOffer = i < _settings.HintOffers.size();
        _tiles[i]->GetNode()->SetActive(hasOffer);
        // With three tiles and two offers the third tile is switched off and stays out of
        // _usedTiles. Offers beyond the last tile aren't shown.
        if (hasOffer) _usedTiles.emplace_back(_tiles[i])->Initialize(_settings.HintOffers[i]);
    }
    _addHintsAnimation->Disable();
    _loading->Initialize();
    const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    if (level) HintStoreAnalytics::SendHintOfferDisplay(*level);
}

// ---- Input and prices ----

void HintOfferWindowView::OnSubscribe(const Action& back) {
    // Captures the action by value, since the reference ends with this call and the click comes
    // later.
    _closeButton->Subscribe([back] {
        PlayOfferClick();
        back();
    });
    for (const Ref<HintOffer>& tile : _usedTiles) tile->Subscribe(PlayOfferClick);
    _internetRequest =
        _internet->DoWithInternetAvailable(WhileAlive(this, [this] { _settings.Store->LoadProducts(); }));
}

void HintOfferWindowView::OnUnsubscribe() {
    _closeButton->UnsubscribeAll();
    for (const Ref<HintOffer>& tile : _usedTiles) tile->Unsubscribe();
    // The provider is null if the window was never opened. The request is reset to 0, so it isn't
    // cancelled twice.
    if (_internet) _internet->Cancel(std::exchange(_internetRequest, 0));
}

void HintOfferWindowView::OnProductsLoaded() {
    for (const Ref<HintOffer>& tile : _usedTiles) tile->TrySetPrice();
}

// ---- Coming and going ----

void HintOfferWindowView::PlayShow(Action showLogic, Action onComplete) {
    ProjectContext::GetInstance<app::AdsVellicorManager>()->HideBanner();
    // Showing twice without hiding would otherwise refresh the prices twice for one load.
    _settings.Store->ProductsLoaded.RemoveAll(this);
    _settings.Store->ProductsLoaded.Add(this, &HintOfferWindowView::OnProductsLoaded);
    _popupAnimation->PlayShow(std::move(showLogic), std::move(onComplete));
    for (const Ref<HintOffer>& tile : _usedTiles) tile->Show();
}

void HintOfferWindowView::PlayHide(Action hideLogic, Action onComplete) {
    _settings.Store->ProductsLoaded.RemoveAll(this);
    // Holds its own list of tiles and not the window, which may be gone by the time this runs. A
    // tile may be gone too, hence the check.
    const Action finish = [tiles = _usedTiles, onComplete = std::move(onComplete)] {
        for (const Ref<HintOffer>& tile : tiles) {
            if (tile) tile->Hide();
        }
        Call(onComplete);
        ProjectContext::GetInstance<app::AdsVellicorManager>()->ShowBanner(platform::JexoBannerPosition::bottom,
                                                                           app::Constants::AdsPlacements::Bottom);
    };
    if (PurchasedCount <= 0) return _popupAnimation->PlayHide(std::move(hideLogic), finish);

    using Popup = ui::JexoPopupAnimation;
    _closing = Sequence::Make()
                   ->Append(Tween::FadeTo(_content, 0, OfferHideSeconds)->SetEase(Popup::HideEase))
                   ->Join(Tween::ScaleTo(_content, Vec3{Popup::StartScale, Popup::StartScale, 1}, OfferHideSeconds)
                              ->SetEase(Popup::HideEase))
                   ->SetUnscaled()
                   ->SetLink(this)
                   ->OnComplete(this, [this, hideLogic, finish] { PlayAddedHints(hideLogic, finish); });
}

void HintOfferWindowView::PlayAddedHints(const Action& hideLogic, const Action& finish) {
    // Without a button the size and colour are just placeholders: IsValid then fails and the popup
    // hides in the ordinary way.
    const game::HintView* button = _settings.HintView.Get();
    _addHintsAnimation->Initialize({
        .HintPositionCenter = _settings.HintPositionCenter,
        .HintView = _settings.HintView,
        .HintPosition = _settings.HintButtonPosition,
        .HintCount = PurchasedCount,
        .CircleSize = button ? button->CircleSize : 0,
        .CircleColor = button ? button->CircleColor : Clear,
        .OnBeforeAnimation = _settings.OnBeforeAnimation,
        .OnAfterAnimation = _settings.OnAfterAnimation,
    });
    if (!_addHintsAnimation->IsValid()) {
        // No flight will update the count, so it happens here.
        Call(_settings.UpdateHintView);
        return _popupAnimation->PlayHide(hideLogic, finish);
    }
    _addHintsAnimation->Enable();
    _addHintsAnimation->Play(
        _settings.UpdateHintView,
        [hideLogic, finish] {
            Call(hideLogic);
            finish();
        },
        PlayHintsFlySound);
}

void HintOfferWindowView::HideLogic(Action onComplete) {
    // The button has to leave the circle before the window is hidden.
    StopClosing();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void HintOfferWindowView::OnUnload() {
    StopClosing();
}

// The window may be hidden or destroyed in mid-flight, while it holds the game screen's hint button.
void HintOfferWindowView::StopClosing() {
    // Killed during the first 0.2 seconds, the fade doesn't go on to start the flight.
    SafeKill(std::exchange(_closing, nullptr));
    if (_addHintsAnimation) _addHintsAnimation->Stop();
    // An interrupted flight may not have updated the count yet. After a full one this can be a
    // second update, so the action has to bear repeating. The reset keeps OnUnload from doing it
    // once more after HideLogic.
    if (std::exchange(PurchasedCount, 0) > 0) Call(_settings.UpdateHintView);
}

}  // namespace vellicor::variants
