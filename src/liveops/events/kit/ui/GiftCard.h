#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "ui/cards/JexoBaseWidgetController.h"

namespace vellicor::events {

// The standard card of an event with a gift for each step: the gift flies into the button, and a dot there says that
// the event's screen has something new.
class GiftCard : public ui::cards::JexoBaseWidgetController {
public:
    static void Describe(auto& fields) {
        fields.template Class<GiftCard, ui::cards::JexoBaseWidgetController>();
        fields("buttonBadge", &GiftCard::ButtonBadge);
        fields("animationTarget", &GiftCard::AnimationTarget);
    }

    Ref<CanvasGroup> ButtonBadge;
    Ref<Node> AnimationTarget;  // the gifts fly there

    // A copy flies, so that the gift itself can come back for the next step meanwhile.
    Sequence::Pointer FlyGift(const Ref<Image>& gift, float duration, bool bendsRight) const;
    // Swells the button from its middle, and lets it settle.
    Sequence::Pointer PopButton(float halfDuration, const Curve& curve);
};

// What a card does after the last step. `showCompleted` puts the nodes of the check mark in the place of the others.
Sequence::Pointer TurnToCheckMark(const Ref<CanvasGroup>& inProgress, const Ref<CanvasGroup>& completed,
                                  const Ref<CanvasGroup>& checkbox, Action showCompleted);

}  // namespace vellicor::events
