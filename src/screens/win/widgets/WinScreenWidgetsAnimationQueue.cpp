#include "screens/win/widgets/WinScreenWidgetsAnimationQueue.h"

#include "app/events/IEventsAdapterApi.h"
#include "core/extensions/CollectionExtensions.h"
#include "engine/Log.h"
#include "engine/tween/Sequence.h"
#include "ui/cards/wallets/JexoWalletsWidgetController.h"

namespace vellicor::screens {

namespace {

bool ShowsWallets(const IWinScreenWidgetAdapter& adapter) {
    return dynamic_cast<const ui::cards::JexoWalletsWidgetData*>(adapter.EventCoreData()) != nullptr;
}

}  // namespace

std::vector<std::shared_ptr<IWinScreenWidgetAdapter>> WinScreenWidgetsAnimationQueue::Adapters() const {
    std::vector<std::shared_ptr<Adapter>> adapters;
    for (const Entry& entry : _entries) adapters.push_back(entry.Data.WidgetAdapter);
    return adapters;
}

void WinScreenWidgetsAnimationQueue::ForEachCard(const std::function<void(Adapter&)>& call) const {
    for (const auto& adapter : Adapters()) Contain([&] { call(*adapter); });
}

void WinScreenWidgetsAnimationQueue::Initialize(std::vector<WidgetData> widgetData,
                                                app::IEventsAdapterApi& eventsAdapterApi) {
    _entries.clear();
    for (WidgetData& data : widgetData) _entries.push_back({std::move(data)});
    _eventsAdapterApi = &eventsAdapterApi;
    eventsAdapterApi.TerminateWidgetRequest.Add(this,
                                                &WinScreenWidgetsAnimationQueue::OnEventsCoreTerminateWidgetRequest);
}

void WinScreenWidgetsAnimationQueue::UnInitialize() {
    Tween::KillAll(this);
    if (_eventsAdapterApi) _eventsAdapterApi->TerminateWidgetRequest.RemoveAll(this);
    Unsubscribe();
    Hide();
    _chain = Chain::Idle;
    _onComplete = nullptr;
    for (const Entry& entry : std::exchange(_entries, {})) Contain([&] { entry.Data.WidgetAdapter->UnInitialize(); });
}

void WinScreenWidgetsAnimationQueue::ReplayWidgets(Action onComplete) {
    if (!_eventsAdapterApi) return;
    std::vector<WidgetData> widgetData;
    for (const Entry& entry : _entries) widgetData.push_back(entry.Data);
    const bool wasShown = _shown;
    UnInitialize();
    Initialize(std::move(widgetData), *_eventsAdapterApi);
    _shown = wasShown;
    _subscribed = true;
    Play(std::move(onComplete));
}

void WinScreenWidgetsAnimationQueue::DestroyAllWidgetContainersForScreencast() {
    for (const auto& child : std::vector(_widgetContainer->GetNode()->Children())) {
        if (child->Get<WidgetContainer>()) child->Destroy();
    }
}

// ---- The chain ----

void WinScreenWidgetsAnimationQueue::Play(Action onComplete) {
    _chain = Chain::Playing;
    _onComplete = std::move(onComplete);
    CreateAndShowWidgetAtIndex(0);
    CompleteIfFinished();
}

void WinScreenWidgetsAnimationQueue::CreateAndShowWidgetAtIndex(size_t index) {
    if (index >= _entries.size() || _entries[index].HasBegun()) return;
    const WidgetData data = _entries[index].Data;
    try {
        CreateWidget(data, index);
        PlayAppearAnimation(*data.WidgetAdapter, index);
    } catch (...) {
        LogCurrentException();
        LeaveOut(*data.WidgetAdapter, index);
    }
    NewWidgetCreated();
}

void WinScreenWidgetsAnimationQueue::PlayAppearAnimation(Adapter& adapter, size_t index) {
    // Only entries without a card are ever removed, so the index holds. Which card is the last may still change.
    const Action finish = WhileAlive(this, [this, index] { OnWidgetFinished(index); });
    WidgetAppearAnimationParams params;
    params.NextWidgetShow = WhileAlive(this, [this, index] { CreateAndShowWidgetAtIndex(index + 1); });
    params.OnAppearComplete = WhileAlive(this, [this, adapter = Ref(&adapter), finish] {
        if (adapter) adapter->PlayWidgetAnimation(finish, this);
    });
    if (ShowsWallets(adapter)) {
        params.OnWalletsAnimationComplete = WhileAlive(this, [this] { WalletsWidgetPlayed(); });
    }
    params.OnTerminate = finish;
    params.LinkTarget = this;
    adapter.PlayAppearAnimation(params);
    if (!_pauseSources.empty()) adapter.PauseAnimation();
}

// The screen's buttons wait for the wallets card, and every other card for the one before it.
void WinScreenWidgetsAnimationQueue::LeaveOut(Adapter& adapter, size_t index) {
    Contain([&] { adapter.UnInitialize(); });
    OnWidgetFinished(index);
    if (ShowsWallets(adapter)) WalletsWidgetPlayed();
    CreateAndShowWidgetAtIndex(index + 1);
}

void WinScreenWidgetsAnimationQueue::CreateWidget(const WidgetData& widgetData, size_t index) {
    auto* container = _widgetContainerTemplate->Instantiate<WidgetContainer>(_widgetContainer->GetNode());
    if (widgetData.NeedEmptySpace) {
        container->Initialize(_widgetEmptySpaceTemplate->Instantiate<LayoutElement>(container->GetNode()));
    }
    widgetData.WidgetAdapter->Initialize({container}, static_cast<int>(index));
}

void WinScreenWidgetsAnimationQueue::OnWidgetFinished(size_t index) {
    if (index >= _entries.size()) return;
    _entries[index].IsFinished = true;
    CompleteIfFinished();
}

void WinScreenWidgetsAnimationQueue::CompleteIfFinished() {
    if (_chain != Chain::Playing || (!_entries.empty() && !_entries.back().IsFinished)) return;
    _chain = Chain::Complete;
    if (_subscribed) SubscribeInternal();
    Call(std::exchange(_onComplete, {}));
}

void WinScreenWidgetsAnimationQueue::OnEventsCoreTerminateWidgetRequest(const JexoId& id) {
    // The waiting cards go first: a card that is terminated starts the next one.
    bool dropsWallets = false;
    std::erase_if(_entries, [&](const Entry& entry) {
        const Adapter& adapter = *entry.Data.WidgetAdapter;
        if (entry.HasBegun() || !adapter.EventCoreData() || adapter.EventCoreData()->JexoId != id) return false;
        dropsWallets |= ShowsWallets(adapter);
        return true;
    });
    const auto adapters = Adapters();
    for (auto adapter = adapters.rbegin(); adapter != adapters.rend(); ++adapter) {
        Contain([&] { (*adapter)->OnWidgetTerminationRequest(id); });
    }
    if (dropsWallets) WalletsWidgetPlayed();
    CompleteIfFinished();
}

// ---- What the screen passes on ----

void WinScreenWidgetsAnimationQueue::Subscribe() {
    if (!std::exchange(_subscribed, true) && _chain == Chain::Complete) SubscribeInternal();
}

void WinScreenWidgetsAnimationQueue::SubscribeInternal() {
    ForEachCard([this](Adapter& adapter) {
        adapter.Hidden.Add(this, &WinScreenWidgetsAnimationQueue::OnWidgetHide);
        adapter.Subscribe();
    });
}

void WinScreenWidgetsAnimationQueue::Unsubscribe() {
    if (!std::exchange(_subscribed, false) || _chain != Chain::Complete) return;
    ForEachCard([this](Adapter& adapter) {
        adapter.Hidden.RemoveAll(this);
        adapter.Unsubscribe();
    });
}

void WinScreenWidgetsAnimationQueue::Show() {
    if (std::exchange(_shown, true) || _chain != Chain::Complete) return;
    ForEachCard([](Adapter& adapter) { adapter.Show(); });
}

void WinScreenWidgetsAnimationQueue::Hide() {
    if (!std::exchange(_shown, false) || _chain != Chain::Complete) return;
    ForEachCard([](Adapter& adapter) { adapter.Hide(); });
}

void WinScreenWidgetsAnimationQueue::Pause(const void* pauseSource) {
    _pauseSources.push_back(pauseSource);
    UpdateAnimationsPauseState();
}

void WinScreenWidgetsAnimationQueue::Resume(const void* pauseSource) {
    RemoveFirst(_pauseSources, pauseSource);
    UpdateAnimationsPauseState();
}

void WinScreenWidgetsAnimationQueue::UpdateAnimationsPauseState() {
    ForEachCard(
        [this](Adapter& adapter) { _pauseSources.empty() ? adapter.ResumeAnimation() : adapter.PauseAnimation(); });
}

void WinScreenWidgetsAnimationQueue::OnOrientationChanged() {
    ForEachCard([](Adapter& adapter) { adapter.OnOrientationChanged(); });
}

void WinScreenWidgetsAnimationQueue::ForceUpdateWalletData(const JexoId& id) {
    if (_entries.empty()) return;
    Component* first = _entries.front().Data.WidgetAdapter->GetCard();
    if (auto* wallets = dynamic_cast<ui::cards::JexoWalletsWidgetController*>(first))
        wallets->ForceUpdateWidgetData(id);
}

// ---- Scrolling ----

float WinScreenWidgetsAnimationQueue::CalculateWidgetBottomNormalizedYPos(const Rectangle& widgetContainer) const {
    const float range = _scroll->Content()->Size().y - _scroll->Viewport()->Size().y;
    if (range <= 0) return 1;
    const Vec3 lowerEdge = _widgetContainer->GetNode()->ToLocal(widgetContainer.WorldCorners()[0]);
    const float below = lowerEdge.y - _widgetContainer->Local().y;
    return Clamp01(below / range);
}

void WinScreenWidgetsAnimationQueue::ScrollToWidget(const Rectangle& widgetContainer, float duration,
                                                    Action onComplete) {
    if (!_scroll->Vertical()) return Call(onComplete);
    const float position = CalculateWidgetBottomNormalizedYPos(widgetContainer);
    auto move = [scroll = _scroll](float y) { scroll->SetVerticalPosition(y); };
    Tween::Value(_scroll->Position().y, position, duration, move)
        ->SetEase(Ease::InOutSine)
        ->SetId(this)
        ->SetLink(this)
        ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void WinScreenWidgetsAnimationQueue::WarpToWidget(const std::function<bool(IWinScreenWidgetAdapter&)>& match) {
    for (const auto& adapter : Adapters()) {
        if (match && !match(*adapter)) continue;
        if (Rectangle* card = adapter->GetWidgetRectTransform()) ScrollToWidget(*card, 0, {});
        return;
    }
}

}  // namespace vellicor::screens
