/*
 * Passes a button's tint on to a list of canvas groups by tweening each alpha to the tint's alpha,
 * after the base class has handled the colour.
 */
#include "ui/cards/collect/JexoRewardedBadgeCanvasGroupButton.h"

#include "engine/tween/Tween.h"
#include "ui/cards/AnimationConstants.h"

namespace vellicor::ui::cards {

void JexoRewardedBadgeCanvasGroupButton::FadeColor(const Color& target, float seconds, bool unscaledTime,
                                                   bool withAlpha) {
    TouchArea::FadeColor(target, seconds, unscaledTime, withAlpha);
    if (!withAlpha) return;
    // Killing an unfinished fade puts its group at the old target, so this comes before the
    // comparison below.
    Tween::KillAll(this);
    for (const Ref<CanvasGroup>& group : _groups) {
        if (!group || group->Alpha() == target.a) continue;
        Tween::FadeTo(group, target.a, seconds)
            ->SetEase(AnimationConstants::BadgeButtonFadeEase)
            ->SetId(this)
            ->OnKill(group, [group, alpha = target.a] { group->SetAlpha(alpha); });
    }
}

}  // namespace vellicor::ui::cards
