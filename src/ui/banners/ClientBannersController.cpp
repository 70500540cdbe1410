/*
 * Runs a banner's life from request to destruction. Initialize wires one registry and one markup
 * into the scroll controller and the animator. ShowBanners makes the first fill and starts
 * listening to the providers; later requests come through OnShowRequest and OnHideRequest. A show
 * request finds or creates a holder and hands it to the animator, whose callbacks let input in and
 * subscribe the view. A hide takes the holder out of _banners at once but destroys a shown one
 * when its animation is over. OnScreenShown has to come before ShowBanners, and Dispose is final.
 */
#include "ui/banners/ClientBannersController.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/Layout.h"

namespace vellicor::ui::banners {

void ClientBannersController::Initialize(ClientBannersControllerData data) {
    if (_isInitialized || _isDisposed) return;
    if (!ScrollController || !LayoutSettings || !AnimationSettings || !data.BannerHolderFactory) {
        return LogError("The carousel " + GetNode()->Path() + " lacks its scroll controller, settings or factory");
    }
    _data = std::move(data);
    if (!_data.Animator) _data.Animator = std::make_shared<BannerAnimator>();
    if (!_data.BannerComparer) _data.BannerComparer = std::make_shared<OrderComparer>();

    App().GetLayout().Finish(GetNode());  // the banner size comes from the viewport's
    _bannersRegistry = std::make_shared<BannersRegistry>(_data.BannerComparer);
    _markup = std::make_shared<LayoutApiMarkup>();
    _markup->Initialize(LayoutSettings, *_bannersRegistry, ScrollController->Viewport());
    _markup->LayoutMarkupChanged.Add(this, &ClientBannersController::OnMarkupChanged);
    ScrollController->Initialize(_markup, _bannersRegistry);
    ScrollController->SetScrollEnabled(true);
    _data.Animator->Initialize(_bannersRegistry, _markup, AnimationSettings, ScrollController.Get(), this);
    if (!FocusStateController) FocusStateController = GetNode()->Add<banners::FocusStateController>();
    FocusStateController->Initialize(_banners);
    _data.Animator->BannerMoved.AddCall(this, [this] {
        if (_isInitialized && IsScreenActive) FocusStateController->UpdateFocusStates();
    });
    // Set last: until then OnMarkupChanged, UpdateScrollEnabled and OnOrientationChanged return
    // early and don't touch half-built parts.
    _isInitialized = true;
}

void ClientBannersController::Dispose() {
    if (std::exchange(_isDisposed, true) || !_isInitialized) return;
    // Cleared before the parts are taken down, so that callbacks on the way, such as
    // OnMarkupChanged, return at once.
    _isInitialized = ShowPerformed = false;
    for (const Ref<IBannersProvider>& provider : _data.Providers) {
        if (!provider) continue;
        provider->OnBannerShowRequest.RemoveAll(this);
        provider->OnBannerHideByIdRequest.RemoveAll(this);
    }
    _data.Animator->Dispose();
    if (FocusStateController) FocusStateController->Dispose();
    if (ScrollController) ScrollController->Dispose();
    ForEachView([](IBannerHolder&, IBannerView& view) {
        view.Unsubscribe();
        view.SetFocus(false);
    });
    // The registry also knows those whose hide is still queued.
    _banners.insert(_banners.end(), _bannersRegistry->Order().begin(), _bannersRegistry->Order().end());
    // The list is emptied before the first node goes, and the handler is removed from each holder,
    // so its destruction doesn't come back through OnHolderDestroyed.
    for (const BannerHolderPointer& holder : std::exchange(_banners, {})) {
        holder->OnBeforeDestroy.RemoveAll(this);
        if (holder->IsValid()) holder->SelfRt()->GetNode()->Destroy();
    }
    _bannersRegistry->Clear();
    _pendingShowRequests.clear();
}

// ---- The screen's life ----

void ClientBannersController::ShowBanners(const BannersShowData& data) {
    if (!IsScreenActive || !_isInitialized) return;
    if (!ShowPerformed) {
        if (_data.Providers.empty()) return;
        for (const Ref<IBannersProvider>& provider : _data.Providers) {
            if (!provider) continue;
            std::vector<BannerCreationData> visible;
            Contain([&] { visible = provider->GetVisibleBanners(); });
            // Listening starts before the banners in hand are built, so requests raised by their
            // views meanwhile are heard.
            provider->OnBannerShowRequest.Add(this, &ClientBannersController::OnShowRequest);
            provider->OnBannerHideByIdRequest.Add(this, &ClientBannersController::OnHideRequest);
            for (const BannerCreationData& request : visible) HandleShowRequest(request, true);
        }
        _data.Animator->UpdateBannersPositions();
        _data.Animator->StartProcessingAnimations(true, false);
    }
    // Must precede the snap, because the scroll controller doesn't move while scrolling is off.
    UpdateScrollEnabled();
    if (data.Snap) ScrollController->SnapToBanner(data.Snap->Index, data.Snap->Instant, data.Snap->CurveOverride);
    FocusStateController->UpdateFocusStates();
    // Set last: shows that complete during the first fill skip their own focus and scroll updates,
    // which are made once above.
    ShowPerformed = true;
}

void ClientBannersController::OnScreenShown() {
    // A call before Initialize leaves IsScreenActive false and is lost, and a second call in a row
    // does nothing.
    if (!_isInitialized || std::exchange(IsScreenActive, true)) return;
    ForEachView([](IBannerHolder&, IBannerView& view) {
        view.SetScreenActive(true);
        view.OnScreenShown();
    });
    if (ShowPerformed) _data.Animator->StartProcessingAnimations(false, false);
    // The queue is taken out before the loop. IsScreenActive is already true, so requests that
    // arrive meanwhile go straight to HandleShowRequest and don't join it.
    for (const BannerCreationData& request : std::exchange(_pendingShowRequests, {})) HandleShowRequest(request, false);
    FocusStateController->UpdateFocusStates();
}

void ClientBannersController::OnScreenHidden() {
    if (!_isInitialized || !std::exchange(IsScreenActive, false)) return;
    _data.Animator->StopAnimating();
    ForEachView([](IBannerHolder&, IBannerView& view) {
        view.SetScreenActive(false);
        view.SetFocus(false);
        view.OnScreenHidden();
    });
}

void ClientBannersController::OnSubscribe() {
    if (std::exchange(_isSubscribed, true)) return;
    ForEachView([](IBannerHolder& holder, IBannerView& view) {
        // Banners still on their way in are left to OnShowCompleted, which subscribes them when
        // they arrive.
        if (holder.CurrentState == BannerViewState::Shown) view.Subscribe();
    });
}

void ClientBannersController::OnUnsubscribe() {
    if (!std::exchange(_isSubscribed, false)) return;
    ForEachView([](IBannerHolder&, IBannerView& view) { view.Unsubscribe(); });
}

void ClientBannersController::OnOrientationChanged() {
    if (!_isInitialized) return;
    // The markup goes first, since the scroll controller takes its width and positions from it.
    _markup->OnOrientationChanged();
    ScrollController->OnOrientationChanged();
    _data.Animator->OnOrientationChanged();
    UpdateScrollEnabled();
    FocusStateController->UpdateFocusStates();
}

// The canvas may follow a turn later than the screen reports it, and a desktop window changes its width without any.
void ClientBannersController::OnResized() {
    if (_isInitialized && ScrollController->Viewport()->Size().x != _markup->ViewportWidth()) OnOrientationChanged();
}

void ClientBannersController::OnEnabled() {
    if (_isInitialized) _data.Animator->TryResumeRequestsProcessing();
}

void ClientBannersController::OnDisabled() {
    if (_isInitialized) _data.Animator->PauseRequestsProcessing();
}

// ---- Arrivals ----

void ClientBannersController::OnShowRequest(const BannerCreationData& request) {
    if (IsScreenActive) return HandleShowRequest(request, false);
    if (!request.IsComplete()) return;
    // A parked banner keeps its place and takes the newest data: requests A, B and again A leave
    // the new A, then B.
    auto parked = std::ranges::find(_pendingShowRequests, request.BannerData->JexoId,
                                    [](const BannerCreationData& other) { return other.BannerData->JexoId; });
    if (parked == _pendingShowRequests.end()) return _pendingShowRequests.push_back(request);
    *parked = request;
}

void ClientBannersController::HandleShowRequest(const BannerCreationData& request, bool initialShow) {
    if (!request.IsComplete() || !_isInitialized) return;
    BannerHolderPointer holder = FindHolder(request.BannerData->JexoId);
    if (!holder) holder = CreateHolder(request);
    // Creating the view can already have destroyed the holder, when the view asks for its own hide
    // and OnHideRequest carries it out.
    if (!holder || !holder->IsValid()) return;
    if (!holder->IsViewCreated()) {
        return initialShow ? _data.Animator->AddHolder(holder) : _data.Animator->StartProcessingAnimations(true, true);
    }
    if (holder->CurrentState != BannerViewState::Undefined || !holder->BannerView()) return;
    holder->BannerView()->SetScreenActive(IsScreenActive);
    // Until its turn comes it lies unseen over other banners.
    holder->GetCanvasGroup()->SetBlocksInput(false);
    _data.Animator->Show(holder, WhileAlive(this, &ClientBannersController::OnShowStarted),
                         WhileAlive(this, &ClientBannersController::OnShowCompleted));
}

// Searches _banners alone. A banner whose hide is queued has left that list, so a new request for
// it gets a fresh holder while the old one leaves.
BannerHolderPointer ClientBannersController::FindHolder(const JexoId& id) const {
    auto found =
        std::ranges::find(_banners, id, [](const auto& held) { return held->CreationData.BannerData->JexoId; });
    return found == _banners.end() ? nullptr : *found;
}

// A banner that fails to build is reported and left out; the others still come.
BannerHolderPointer ClientBannersController::CreateHolder(const BannerCreationData& request) {
    BannerHolderPointer holder;
    try {
        std::shared_ptr<Template> viewTemplate = request.ViewPrefabGetter();
        if (!viewTemplate) return nullptr;
        holder = _data.BannerHolderFactory->GetBannerHolder(ScrollController->Content(), _markup->BannerSize());
        if (!holder) return nullptr;
        holder->GetCanvasGroup()->SetAlpha(0);
        holder->OnBeforeDestroy.Add(this, &ClientBannersController::OnHolderDestroyed);
        holder->CreationData = request;
        // Listed with its data before the view is made: if the view asks to be hidden during
        // CreateView, OnHideRequest has to find it by id.
        _banners.push_back(holder);
        if (!holder->IsViewCreated()) CreateView(*holder, *viewTemplate);
        return holder;
    } catch (...) {
        LogCurrentException();
        if (!holder) return nullptr;
        // Undoes the steps above; the handler goes before the node, so that OnHolderDestroyed
        // isn't called for a banner that failed to build.
        std::erase(_banners, holder);
        holder->OnBeforeDestroy.RemoveAll(this);
        if (holder->IsValid()) holder->SelfRt()->GetNode()->Destroy();
        return nullptr;
    }
}

void ClientBannersController::CreateView(IBannerHolder& holder, const Template& viewTemplate) {
    auto play = [&](void (BannerAnimator::*animation)(IBannerHolder*, Action)) {
        // The view may keep these calls longer than the holder or animator lives, so they hold
        // Refs, not raw pointers. Once the animator is gone, done isn't called either.
        return [animator = Ref(_data.Animator.get()), target = Ref(&holder), animation](Action done) {
            if (animator) (*animator.*animation)(target.Get(), std::move(done));
        };
    };
    Ref<IBannerView> view = viewTemplate.Instantiate<IBannerView>(holder.ContentRt()->GetNode());
    view->Initialize(holder.CreationData.BannerData, play(&BannerAnimator::BannerPointerDownAnimation),
                     play(&BannerAnimator::BannerPointerUpAnimation));
    if (!view) return;  // it has asked to be hidden already
    holder.Initialize(view.Get());
    if (_isSubscribed) {
        view->Subscribe();
        FocusStateController->UpdateFocusStates();
    }
    // Checked again, because subscribing or a change of focus may have destroyed the view.
    if (view) view->Show();
}

void ClientBannersController::OnShowStarted(IBannerHolder* holder) {
    if (!holder->BannerView()) return;
    holder->GetCanvasGroup()->SetBlocksInput(true);
    holder->BannerView()->Show();
}

void ClientBannersController::OnShowCompleted(IBannerHolder* holder) {
    if (!holder->BannerView()) return;
    holder->GetCanvasGroup()->SetBlocksInput(true);
    // A hide may have been requested during the show, and the same banner may even sit in another
    // holder by now. Such a holder was unsubscribed and must stay so.
    bool isHosted = FindHolder(holder->CreationData.BannerData->JexoId).get() == holder;
    if (_isSubscribed && isHosted) holder->BannerView()->Subscribe();
    if (!ShowPerformed) return;
    FocusStateController->UpdateFocusStates();
    UpdateScrollEnabled();
}

// ---- Departures ----

void ClientBannersController::OnHideRequest(const JexoId& id) {
    // Looked up before parked requests are erased, and the id is copied below, since it may refer
    // to data inside one of them.
    BannerHolderPointer holder = FindHolder(id);
    std::erase_if(_pendingShowRequests, [id](const auto& request) { return request.BannerData->JexoId == id; });
    if (!holder) return;
    // Leaving the list now lets the same banner return in a new holder while this one's hide still
    // runs.
    std::erase(_banners, holder);
    if (holder->CurrentState == BannerViewState::Undefined) return OnHideCompleted(holder.get());
    if (IBannerView* view = holder->BannerView()) view->Unsubscribe();
    _data.Animator->Hide(holder, {}, WhileAlive(this, &ClientBannersController::OnHideCompleted));
}

void ClientBannersController::OnHideCompleted(IBannerHolder* holder) {
    // Taken before OnHolderDestroyed, as the holder may be let go there; the Ref tells afterwards
    // whether the node still exists.
    Ref<Rectangle> slot = holder->SelfRt();
    FocusStateController->UpdateFocusStates();
    OnHolderDestroyed(holder);
    if (slot) slot->GetNode()->Destroy();
}

void ClientBannersController::OnHolderDestroyed(IBannerHolder* holder) {
    // Reached from OnHideCompleted, or from the holder's own event when its node is destroyed from
    // elsewhere. Removing the handler first keeps the Destroy in OnHideCompleted from running this
    // twice.
    holder->OnBeforeDestroy.RemoveAll(this);
    _data.Animator->OnHolderDestroy(holder);
    if (IBannerView* view = holder->BannerView()) view->SetFocus(false);
    if (IBannerView* view = holder->BannerView()) view->Hide();
    // Not by id: the same banner may have come back in another holder meanwhile.
    std::erase_if(_banners, [&](const BannerHolderPointer& hosted) { return hosted.get() == holder; });
    UpdateScrollEnabled();
    BeforeHolderDestroy(holder);
}

// ---- Scrolling ----

// The first banner that doesn't fit must be scrolled to while it arrives, not only afterwards.
void ClientBannersController::OnMarkupChanged() {
    if (!_isInitialized || ScrollController->IsScrollEnabled()) return;
    if (_markup->ContentSize() > _markup->ViewportWidth()) ScrollController->SetScrollEnabled(true);
}

void ClientBannersController::UpdateScrollEnabled() {
    if (!_isInitialized) return;
    float content = ScrollController->Content()->Size().x, viewport = ScrollController->Viewport()->Size().x;
    // Equal widths mean that the row fits: 1000 in 1000 turns scrolling off, which also cancels a
    // drag, while 1300 in 1000 keeps it on.
    ScrollController->SetScrollEnabled(!Approximately(content, viewport));
}

// Over a copy: a view that is called may make its provider show or hide banners.
void ClientBannersController::ForEachView(const std::function<void(IBannerHolder&, IBannerView&)>& action) {
    // The copied pointers keep the holders alive, and each view is fetched at its turn, so one
    // that went meanwhile is skipped.
    for (const BannerHolderPointer& holder : std::vector(_banners)) {
        if (IBannerView* view = holder->BannerView()) action(*holder, *view);
    }
}

}  // namespace vellicor::ui::banners
