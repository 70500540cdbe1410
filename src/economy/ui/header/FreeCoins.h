#pragma once

#include "engine/Routine.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"

// How the shop's tab tells that free coins are waiting.
namespace vellicor::economy {

// Shows a mark for as long as they are.
class FreeCoinsIndicator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FreeCoinsIndicator, Component>();
        fields("indicator", &FreeCoinsIndicator::_indicator);
    }

    void OnEnabled() override { _refresh = StartRoutine(Refresh()); }
    void OnDisabled() override { _refresh.Stop(); }

private:
    Routine Refresh();

    Ref<Node> _indicator;
    RoutineHandle _refresh;
};

// Says so in words over the gallery, once in a run, until the player touches a screen with tabs.
class FreeCoinsTooltipViewController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FreeCoinsTooltipViewController, Component>();
        fields("tooltip", &FreeCoinsTooltipViewController::_tooltip);
    }

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { HideAtOnce(); }

private:
    Routine HideAfterTouch();
    void HideAtOnce();

    Ref<CanvasGroup> _tooltip;
    Tween::Pointer _fade;
};

}  // namespace vellicor::economy
