/*
 * Binds one gallery cell to a level and keeps its picture and state view in step. SetData finds
 * the level and lets the resolver, the mystery cell or the default choose what to show. States
 * with a picture go through RequestToLoadPreview, which either applies a loaded preview at once or
 * shows the Loading state until a callback arrives. A failed load waits for the internet or for a
 * growing delay and asks again. Init must come before SetData, and each reserved preview and
 * borrowed view is given back before another takes its place.
 */
#include "screens/main/miniature/LevelMiniatureView.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "core/di/ProjectContext.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "screens/main/miniature/LevelMiniatureButtonBonus.h"

namespace vellicor::screens {

namespace {

// Waits between attempts while the internet is reachable, indexed by _reloadAttempts. They add up
// to 15 seconds over four retries.
constexpr float RetryDelaysSeconds[] = {1, 2, 4, 8};

}  // namespace

void LevelMiniatureView::Init(Ref<levels::PreviewLoader> previewLoader, Ref<MiniatureStatePool> statePool) {
    _previewLoader = previewLoader;
    _statePool = statePool;
    _internetStateProvider = ProjectContext::GetInstance<net::IInternetStateProvider>();
    if (_button) _button->Subscribe(this, &LevelMiniatureView::OnButtonClicked);
}

// The index is read first because the data is moved away on the next line. OnDataSet is called
// before the level is looked up, so the list hears of the binding even when no level has this
// index.
void LevelMiniatureView::SetData(LevelMiniatureData data) {
    const int index = data.IndexInScroll;
    _data = std::move(data);
    // A waiting animation belongs to the level shown before and must not play on the new one.
    _pendingAnimation = {};
    _data->ViewCallbacks.OnDataSet({index, this});
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(index);
    if (!level) return;
    _levelModel = std::move(level);

    const int next = mainModel->NextLevelIndex();
    // With next = 5, index 4 is open, 5 is next and 6 is locked.
    const MiniatureResolveContext context{index, index > next, _levelModel->Data->IsCompleted, index == next};
    const bool isAdditional = _levelModel->BonusLevelData.has_value();
    // An unlocked bonus level goes straight to its mystery cell. A locked one may still be taken
    // over by a provider, for instance to show the stub.
    const bool asksProviders = !isAdditional || context.IsLockedLevel;
    if (!asksProviders || !ProjectContext::GetInstance<MiniatureViewResolver>()->TryResolve(*this, context)) {
        isAdditional ? ShowMystery(context) : ShowDefaultState(context);
    }
    ItemDataWasSet(this);
}

// The state view goes back while the cell is still active, and the reservation is dropped before
// the node is switched off.
void LevelMiniatureView::Recycle() {
    _pendingAnimation = {};
    ReleaseActiveState();
    ReleasePreviewLoading();
    GetNode()->SetActive(false);
}

void LevelMiniatureView::OnDestroyed() {
    ReleasePreviewLoading();
    // Emptying _data first makes sure that OnDestroy is reported once, and that late preview
    // callbacks find no data.
    if (auto data = std::exchange(_data, std::nullopt)) data->ViewCallbacks.OnDestroy({data->IndexInScroll, this});
}

// ---- States ----

template <class T>
T* LevelMiniatureView::ShowState(MiniatureViewState state) {
    // A view already in this state is kept and just filled again. A null instance is asked for
    // again even if the state is the same, as the pool gives null for a state without a template.
    if (_activeState != state || !_activeInstance) {
        ReleaseActiveState();
        _activeState = state;
        _activeInstance = _statePool->Get(state, GetNode());
    }
    // The template of a state must hold a T: the cast to a reference throws std::bad_cast
    // otherwise. Locked has two possible types, the stub and the default one with a picture.
    return _activeInstance ? &dynamic_cast<T&>(*_activeInstance) : nullptr;
}

void LevelMiniatureView::ReleaseActiveState() {
    if (_activeState) _statePool->Release(*_activeState, _activeInstance.Get());
    _activeState.reset();
    _activeInstance = nullptr;
}

void LevelMiniatureView::ShowDefaultState(const MiniatureResolveContext& context) {
    ShowPreviewState(context.IsLockedLevel      ? MiniatureViewState::Locked
                     : context.IsCompletedLevel ? MiniatureViewState::Completed
                                                : MiniatureViewState::Available);
}

void LevelMiniatureView::ShowLockedStubArt(int indexInScroll) {
    // The stub shows no picture, so a preview reserved for the last level is let go.
    ReleasePreviewLoading();
    if (auto* stub = ShowState<LockedStubMiniatureStateView>(MiniatureViewState::Locked)) {
        stub->SetLevelNumber(indexInScroll);
    }
}

void LevelMiniatureView::ShowMystery(const MiniatureResolveContext& context) {
    ReleasePreviewLoading();
    auto* cell = ShowState<LevelMiniatureButtonBonus>(MiniatureViewState::Mystery);
    if (!cell) return;
    cell->SetData(context.IndexInScroll);
    cell->UpdateState({ProgressPercent(), context.IsLockedLevel, context.IsCompletedLevel, context.IsNextLevel});
}

void LevelMiniatureView::ShowPreviewState(MiniatureViewState target) {
    _pendingPreviewTarget = target;
    _reloadAttempts = 0;
    const levels::LevelContentMeta& meta = _levelModel->ContentMeta;
    const levels::LevelContentRequestData request{_levelModel->Data->OrvilId, meta.OpenedPreviewCrc, meta.Quality};
    // The old reservation must be released under its own key before that key is overwritten. If
    // the request is the same, it is kept, so binding the same level again does not drop its
    // picture.
    if (_requestData != request) ReleasePreviewLoading();
    _requestData = request;
    RequestToLoadPreview();
}

void LevelMiniatureView::ApplyResolvedPreview(levels::LevelPreview& preview) {
    const MiniatureViewState state = _pendingPreviewTarget;
    if (state == MiniatureViewState::Completed) {
        if (auto* view = ShowState<CompletedMiniatureStateView>(state)) {
            view->SetSprite(preview.Solved());
            view->SetProgress(ProgressPercent());
        }
    } else if (state == MiniatureViewState::Available) {
        if (auto* view = ShowState<AvailableMiniatureStateView>(state)) {
            view->SetSprite(preview.Unsolved());
            view->SetLevelNumber(_data->IndexInScroll);
            view->SetProgress(ProgressPercent());
        }
    } else if (auto* view = ShowState<LockedDefaultMiniatureStateView>(state)) {
        view->SetSprite(preview.Unsolved());
        view->SetLevelNumber(_data->IndexInScroll);
    }
    // Plays the animation that was asked for during loading. The state is no longer Loading here,
    // so the call reaches the view, and the exchange empties the slot so that it plays once.
    Call(std::exchange(_pendingAnimation, {}));
}

int LevelMiniatureView::ProgressPercent() const {
    // The cast cuts off the fraction: 0.999 gives 99, and 0.004 gives 0, for which no label is
    // shown.
    return static_cast<int>(_levelModel->Data->Progress() * 100);
}

// ---- The preview ----

void LevelMiniatureView::RequestToLoadPreview() {
    StopWaiting();
    // A picture that is already loaded is applied at once, without passing through the Loading
    // view.
    if (auto preview = _previewLoader->TryGetLoadedSprite(this, *_requestData)) return ApplyResolvedPreview(*preview);
    // A stop source that was asked to stop stays stopped, so after OnDisabled a new load needs a
    // fresh one.
    _cancellation = {};
    ShowState<LoadingMiniatureStateView>(MiniatureViewState::Loading);
    _previewLoader->LoadPreview(this, *_requestData, _cancellation.get_token(),
                                WhileAlive(this, &LevelMiniatureView::OnSpriteLoadSucceed),
                                WhileAlive(this, &LevelMiniatureView::OnSpriteLoadFailed));
}

void LevelMiniatureView::OnSpriteLoadSucceed(const levels::LevelContentRequestData& request,
                                             const levels::PreviewLoader::Preview& preview) {
    // The cell may have been bound to another level since the load began, and an answer to an
    // older request is dropped.
    if (_data && request == _requestData) ApplyResolvedPreview(*preview);
}

void LevelMiniatureView::OnSpriteLoadFailed() {
    if (!_data || !GetNode()->Active()) return;
    // Waiting for the internet uses up no attempt, and the count starts again at 0 when it
    // returns.
    if (!_internetStateProvider->IsReachable()) {
        _internetWait = _internetStateProvider->DoWithInternetAvailable(
            WhileAlive(this, &LevelMiniatureView::RestartPreviewLoading));
    } else if (_reloadAttempts < std::size(RetryDelaysSeconds)) {
        // The first failure waits 1 second and the fourth 8. After a fifth failure in a row
        // nothing more is scheduled, and the Loading view stays.
        _retryRoutine = StartRoutine(RetryAfterDelay(RetryDelaysSeconds[_reloadAttempts++]));
    }
}

Routine LevelMiniatureView::RetryAfterDelay(float delaySeconds) {
    co_await WaitReal(delaySeconds);
    // The handle is cleared first because RequestToLoadPreview calls StopWaiting, which would
    // otherwise stop the routine that is running here.
    _retryRoutine = {};
    RequestToLoadPreview();
}

void LevelMiniatureView::RestartPreviewLoading() {
    if (!_requestData || !GetNode()->Active()) return;
    _reloadAttempts = 0;
    RequestToLoadPreview();
}

void LevelMiniatureView::StopWaiting() {
    _retryRoutine.Stop();
    if (_internetStateProvider) _internetStateProvider->Cancel(std::exchange(_internetWait, 0));
}

void LevelMiniatureView::ReleasePreviewLoading() {
    StopWaiting();
    // The exchange lets this be called repeatedly: a second call finds no request and releases
    // nothing.
    const auto request = std::exchange(_requestData, std::nullopt);
    if (request && _previewLoader) _previewLoader->Release(this, *request);
}

// ---- Animations and touches ----

void LevelMiniatureView::StartCompletedAnimation(Rectangle& animationParent) {
    if (_activeState == MiniatureViewState::Loading) {
        // There is one slot, so a later request replaces an earlier one.
        _pendingAnimation = [this, parent = Ref(&animationParent)] { StartCompletedAnimation(*parent); };
    } else if (auto* animatable = dynamic_cast<ICompletedAnimatable*>(_activeInstance.Get())) {
        animatable->StartCompletedAnimation(animationParent);
        // The mark is cleared only when a view takes the animation, not when it is put off or the
        // view cannot play it.
        _levelModel->Data->IsFirstComplete = false;
    }
}

void LevelMiniatureView::StartUnlockAnimation(float delay, bool showParticles) {
    if (_activeState == MiniatureViewState::Loading) {
        _pendingAnimation = [this, delay, showParticles] { StartUnlockAnimation(delay, showParticles); };
    } else if (auto* animatable = dynamic_cast<IUnlockAnimatable*>(_activeInstance.Get())) {
        animatable->StartUnlockAnimation(delay, showParticles);
    }
}

void LevelMiniatureView::OnPointerDown(PointerEvent&) {
    if (_activeInstance) _activeInstance->OnPointerDown();
}

void LevelMiniatureView::OnPointerUp(PointerEvent&) {
    if (_activeInstance) _activeInstance->OnPointerUp();
}

void LevelMiniatureView::OnButtonClicked() {
    // A copy, since the click may reload the list and bind this view anew.
    if (auto data = _data; data && data->OnClick) data->OnClick(*data);
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
}

}  // namespace vellicor::screens
