#pragma once

#include "liveops/events/postcards/views/PostcardStageView.h"
#include "ui/controls/Pager.h"

namespace vellicor::postcards {

// The cards of an event side by side, one of which is shown ("postcards/viewer").
class PostcardViewer : public Component {
public:
    static void Describe(auto& fields) {
        using Self = PostcardViewer;
        fields.template Class<Self, Component>();
        fields("pager", &Self::_pager);
        fields("alphaForSlides", &Self::_alphaForSlides);
        fields("alphaForSlidesCounters", &Self::_alphaForSlidesCounters);
        fields("cardSpacePhone", &Self::_cardSpacePhone);
        fields("cardSpaceTablet", &Self::_cardSpaceTablet);
    }

    Event<> Swiped;  // the turn has begun; at either end it leads back to the same card

    // Replaces the cards, and shows the first. Returns the level to select, or null.
    PostcardLevelView* Show(const CardContext& context, float cardSize);
    void SetCardSize(float cardSize);

    int Count() const { return static_cast<int>(_stageViews.size()); }
    PostcardStageView* StageView(int index) const;  // null if there is no such card
    int SelectedSlideIndex() const { return _pager->CurrentPageIndex(); }
    float CardSpace() const;

    // The card after the last is the first. The callback of a turn that is still under way runs before this one starts.
    void MoveContentToSlideIndex(int index, bool withAnimation, Action onComplete = {});
    void SetSwipeEnabled(bool isEnabled) { _pager->SetSwipeEnabled(isEnabled); }
    void Hide() { _onArrived = {}; }

    void OnCreated() override;

private:
    void OnSwiped(int from, int to);
    void Arrive() { Call(std::exchange(_onArrived, {})); }
    void Focus(bool withAnimation);

    Ref<ui::Pager> _pager;
    bool _alphaForSlides = false;          // the other cards are dimmed, and take no taps
    bool _alphaForSlidesCounters = false;  // the other cards hide their counters
    float _cardSpacePhone = 10, _cardSpaceTablet = 56;

    std::vector<Ref<PostcardStageView>> _stageViews;
    Ref<events::KitEvent> _event;
    float _cardSize = 0;
    Action _onArrived;
};

}  // namespace vellicor::postcards
