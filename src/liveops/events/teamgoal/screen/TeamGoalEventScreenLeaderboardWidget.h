#pragma once

#include <deque>

#include "engine/tween/Sequence.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLeaderboardWidgetItem.h"

namespace vellicor::teamgoal {

// A climbing card grows and slides over those that it overtakes, which shrink and fade. The times are in seconds.
struct TeamGoalEventScreenLeaderboardWidgetAnimationParameters {
    float CardScaleDuration = 0.2f, CardMoveDuration = 0.5f, CardScaleBackDelay = 0.6f;
    float CardMaxScale = 1.2f, CardMinScale = 0.8f, CardMinAlpha = 0.15f;
    Ease CardScaleEase = Ease::InOutSine, CardMoveEase = Ease::InOutSine;

    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenLeaderboardWidgetAnimationParameters;
        fields.template Class<Self>();
        fields("cardScaleDuration", &Self::CardScaleDuration);
        fields("cardMoveDuration", &Self::CardMoveDuration);
        fields("cardScaleBackDelay", &Self::CardScaleBackDelay);
        fields("cardMaxScale", &Self::CardMaxScale);
        fields("cardMinScale", &Self::CardMinScale);
        fields("cardMinAlpha", &Self::CardMinAlpha);
        fields("cardScaleEase", &Self::CardScaleEase);
        fields("cardMoveEase", &Self::CardMoveEase);
    }
};

// The team's cards side by side, from the last place to the first. A change of places is queued when the jewel is
// found, and shown when that jewel has reached the animal.
class TeamGoalEventScreenLeaderboardWidget : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenLeaderboardWidget;
        fields.template Class<Self, Component>();
        fields("card", &Self::_prefab);
        fields("spaceBetweenItems", &Self::_spaceBetweenItems);
        fields("animation", &Self::_parameters);
    }

    using Item = TeamGoalEventScreenLeaderboardWidgetItem;

    void Initialize(std::shared_ptr<TeamGoalEvent> event,
                    std::shared_ptr<const TeamGoalEventScreenScriptableData> skin);
    void Show();                    // shows the present ranking at once
    void UpdateView();              // notes the present ranking, and leaves the cards alone
    void PlayAnimationFromQueue();  // plays the queued changes one by one, and ends with the noted ranking

    const std::vector<Ref<Item>>& Items() const { return _items; }  // by slot
    void OnResized() override { UpdateContentLayout(); }

private:
    using Players = TeamGoalEventUiDataProvider::Players;
    struct AnimationDataSet {
        size_t From = 0, To = 0;  // the slots of the member who climbs
        Players Previous, Actual;
    };

    std::optional<AnimationDataSet> CompareData(const Players& actual) const;
    void ShowMainContent(const Players& players);
    void CreateItemsIfNeeded(size_t count);
    void UpdateContentLayout();
    float ItemWidth() const;
    float SlotX(size_t slot) const;
    Sequence::Pointer CardsMoveAnimation(const AnimationDataSet& change);
    Sequence::Pointer MoveCard(size_t from, size_t to, float scale, float alpha) const;

    std::shared_ptr<Template> _prefab;
    float _spaceBetweenItems = 3;
    TeamGoalEventScreenLeaderboardWidgetAnimationParameters _parameters;

    std::shared_ptr<TeamGoalEvent> _event;
    std::shared_ptr<const TeamGoalEventScreenScriptableData> _skin;
    std::vector<Ref<Item>> _items;
    Players _playersData;
    std::deque<AnimationDataSet> _animationData;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::teamgoal
