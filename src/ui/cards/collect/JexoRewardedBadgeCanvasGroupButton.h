#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/TouchArea.h"

namespace vellicor::ui::cards {

// The invisible target of a button whose tint should fade whole groups rather than one graphic.
class JexoRewardedBadgeCanvasGroupButton : public TouchArea {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoRewardedBadgeCanvasGroupButton, TouchArea>();
        fields("groups", &JexoRewardedBadgeCanvasGroupButton::_groups);
    }

    void FadeColor(const Color& target, float seconds, bool unscaledTime, bool withAlpha) override;

private:
    std::vector<Ref<CanvasGroup>> _groups;
};

}  // namespace vellicor::ui::cards
