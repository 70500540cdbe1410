#pragma once

#include "engine/input/PointerEvent.h"
#include "liveops/goals/ui/GoalsViewTools.h"

namespace vellicor::goals {

// A banner that reports on the goals during a level. It slides in from an edge of the screen and leaves the same way,
// by itself or when it is swiped there.
class TodaysGoalsGameBanner : public Component, public IDragHandler {
public:
    static constexpr float ShowHideDuration = 0.3f;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsGameBanner, Component>();
        fields("content", &TodaysGoalsGameBanner::_content);
    }

    Event<> Hide;  // it has gone

    virtual void Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, const Rectangle& container);
    virtual void Subscribe() {}
    virtual void Unsubscribe() {}
    virtual void SetInitialState() = 0;
    virtual void PlayShow() = 0;
    void PlayHide(bool needAnimation);
    bool IsVisible() const { return _content->GetNode()->ActiveSelf(); }

    void OnEndDrag(PointerEvent& event) override;

protected:
    virtual Vec2 AnimationOffset() const = 0;  // from its resting place to where it comes from

    Sequence::Pointer SlideIn();  // activates the content, and stops whatever runs
    void HideAfterShowDuration();
    void Keep(Tween::Pointer animation) { _animations.push_back(std::move(animation)); }
    void StopAnimations();

    Ref<TodaysGoalsUiDataProvider> _uiDataProvider;

private:
    Sequence::Pointer Slide(Vec2 offset, float alpha);
    void Hidden();

    Ref<CanvasGroup> _content;

    Vec2 _startAnchoredPosition;
    std::vector<Tween::Pointer> _animations;
};

}  // namespace vellicor::goals
