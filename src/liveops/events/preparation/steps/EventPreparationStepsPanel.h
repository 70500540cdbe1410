#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/ui/ScrollView.h"
#include "liveops/events/preparation/steps/EventPreparationStepItem.h"

namespace vellicor::preparation {

// The row of steps. Any step can be scrolled to its middle. Only the steps in sight have items, which come from a pool.
class EventPreparationStepsPanel : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventPreparationStepsPanel;
        fields.template Class<Self, Component>();
        fields("group", &Self::_group);
        fields("scroll", &Self::_scroll);
        fields("item", &Self::_itemPrefab);
        fields("line", &Self::_line);
    }

    Event<EventPreparationStepItem&> ItemClicked;

    void Configure(uint32_t eventId, StepsData stepsData);
    EventPreparationStepItem* GetItem(int index) const;  // null if that step is out of sight

    void SetInteractable(bool interactable);  // its scrolling and its items
    void ForceScrollToIndex(int index);
    void SetGiftScale(float scale);

    // ---- New data ----

    void ForceUpdateStepsData(StepsData stepsData);  // the items redraw when the row next moves
    void UpdateStepsDataWithAnimation(StepsData stepsData);
    void CreateItemsInTheList(int index);  // for a step out of sight, so that the row can scroll to it

    // The pale gifts of these steps are coloured whenever they come into sight.
    void SetAwardedIndexesList(std::vector<int> indexes) { _awardedIndexes = std::move(indexes); }

    // ---- Animations. Each ends the one before it. The first two do nothing for a step that has no item. ----

    Tween::Pointer RunStartAnimation(int index);  // scrolls to the step, fills its ring and pops its gift
    void RunScrollToAnimation(int index, float duration);
    void RunHideAnimation();
    void StopAnimations();  // they jump to their ends

    void OnCreated() override;
    void OnResized() override;

private:
    void LayOut();
    void RefreshVisibleRange();
    EventPreparationStepItem& ItemAt(int index);
    Ref<EventPreparationStepItem> CreateItem();
    void Place(EventPreparationStepItem& item, int index) const;
    Tween::Pointer ScrollTo(int index, float duration);

    int Count() const { return static_cast<int>(_stepsData.size()); }
    float ItemWidth() const;
    float ContentOffset() const;  // what lies before the first item and after the last
    float PositionOf(int index) const { return Count() > 1 ? -ItemWidth() * static_cast<float>(index) : 0; }

    Ref<CanvasGroup> _group;
    Ref<ScrollView> _scroll;  // its content is anchored at the left edge
    std::shared_ptr<Template> _itemPrefab;
    Ref<Rectangle> _line;

    uint32_t _eventId = 0;
    StepsData _stepsData;
    std::map<int, Ref<EventPreparationStepItem>> _items;
    std::vector<Ref<EventPreparationStepItem>> _pooledItems;
    std::vector<int> _awardedIndexes;
    int _centredIndex = 0;  // the step that the row was last sent to
    bool _isInteractable = true;
    Tween::Pointer _tween;
};

}  // namespace vellicor::preparation
