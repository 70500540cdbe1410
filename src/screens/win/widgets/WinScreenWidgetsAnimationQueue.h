#pragma once

#include "engine/assets/Template.h"
#include "engine/ui/ScrollView.h"
#include "screens/win/widgets/IWinScreenWidgetAdapter.h"

namespace vellicor::app {
class IEventsAdapterApi;
}

namespace vellicor::screens {

// Puts the win screen's cards into their column, each starting while the one before it still appears. The chain is
// complete when the last card has played its own animation; only then do Show, Hide and Subscribe reach the cards. What
// one card fails at costs neither the other cards nor the screen anything.
class WinScreenWidgetsAnimationQueue : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WinScreenWidgetsAnimationQueue;
        fields.template Class<Self, Component>();
        fields("scroll", &Self::_scroll);
        fields("widgetContainer", &Self::_widgetContainer);
        fields("widgetContainerTemplate", &Self::_widgetContainerTemplate);
        fields("widgetEmptySpaceTemplate", &Self::_widgetEmptySpaceTemplate);
    }

    Event<> NewWidgetCreated;
    Event<> WidgetHidden;         // a subscribed card has hidden itself
    Event<> WalletsWidgetPlayed;  // or is gone

    void Initialize(std::vector<WidgetData> widgetData, app::IEventsAdapterApi& eventsAdapterApi);
    // Destroys the cards.
    void UnInitialize();
    void Play(Action onComplete);
    // Destroys the cards and plays them again from the start.
    void ReplayWidgets(Action onComplete = {});
    void DestroyAllWidgetContainersForScreencast();
    Node* CardsColumn() const { return _widgetContainer->GetNode(); }

    void Subscribe();
    void Unsubscribe();
    void Show();
    void Hide();
    // The cards' entrances stand still as long as any source has paused them.
    void Pause(const void* pauseSource);
    void Resume(const void* pauseSource);
    void OnOrientationChanged();
    void ForceUpdateWalletData(const JexoId& id);

    // Scrolls until the lower edge of a card's container is as far from the screen's foot as the column's end can be.
    void ScrollToWidget(const Rectangle& widgetContainer, float duration, Action onComplete);
    // Jumps to the first card that matches.
    void WarpToWidget(const std::function<bool(IWinScreenWidgetAdapter&)>& match = {});

private:
    enum class Chain { Idle, Playing, Complete };
    struct Entry {
        WidgetData Data;
        bool IsFinished = false;  // its own animation is over, or it is gone

        bool HasBegun() const { return IsFinished || Data.WidgetAdapter->HasController(); }
    };
    using Adapter = IWinScreenWidgetAdapter;

    void CreateAndShowWidgetAtIndex(size_t index);
    void CreateWidget(const WidgetData& widgetData, size_t index);
    void PlayAppearAnimation(Adapter& adapter, size_t index);
    void LeaveOut(Adapter& adapter, size_t index);
    void OnWidgetFinished(size_t index);
    void CompleteIfFinished();
    void SubscribeInternal();
    void OnWidgetHide() { WidgetHidden(); }
    void OnEventsCoreTerminateWidgetRequest(const JexoId& id);
    void UpdateAnimationsPauseState();
    float CalculateWidgetBottomNormalizedYPos(const Rectangle& widgetContainer) const;
    // Returns a copy, since a card may end the queue inside any call.
    std::vector<std::shared_ptr<Adapter>> Adapters() const;
    void ForEachCard(const std::function<void(Adapter&)>& call) const;

    Ref<ScrollView> _scroll;
    Ref<Rectangle> _widgetContainer;
    std::shared_ptr<Template> _widgetContainerTemplate, _widgetEmptySpaceTemplate;

    std::vector<Entry> _entries;  // those that have their card come first
    Ref<app::IEventsAdapterApi> _eventsAdapterApi;
    std::vector<const void*> _pauseSources;
    Chain _chain = Chain::Idle;
    Action _onComplete;
    bool _shown = false;
    bool _subscribed = false;
};

}  // namespace vellicor::screens
