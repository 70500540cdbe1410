#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "liveops/events/kit/KitEvent.h"
#include "ui/controls/TextPill.h"

namespace vellicor::postcards {

// Says above a card how many of its levels are complete.
class PostcardStageCounter : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardStageCounter, Component>();
        fields("pill", &PostcardStageCounter::_levelsCount);
        fields("group", &PostcardStageCounter::_counterCanvasGroup);
    }

    void Initialize(events::KitEvent& event) { _event = &event; }
    void SetActiveState(bool isActive) { GetNode()->SetActive(isActive); }
    void SetupCountProgress(uint32_t count, uint32_t from);
    void SetupAlphaToCounter(bool isShow, bool withAnimation);
    void UpdatePaddings();

private:
    Ref<ui::TextPill> _levelsCount;
    Ref<CanvasGroup> _counterCanvasGroup;
    Ref<events::KitEvent> _event;
    Tween::Pointer _tween;
};

// Fades a card or its counter while the pages turn. A running fade jumps to its end first.
void FadeWithPageTurn(Tween::Pointer& running, CanvasGroup& group, float alpha);

}  // namespace vellicor::postcards
