#pragma once

#include "engine/ui/Button.h"

namespace vellicor::ui::banners {

// A button that also reports its press and its release, for the carousel's press animation.
class JexoBannerButton : public Button {
public:
    static void Describe(auto& fields) { fields.template Class<JexoBannerButton, Button>(); }

    Event<> OnPointerDownAction;
    Event<> OnPointerUpAction;

    void OnPointerDown(PointerEvent& event) override {
        OnPointerDownAction();
        Button::OnPointerDown(event);
    }
    void OnPointerUp(PointerEvent& event) override {
        OnPointerUpAction();
        Button::OnPointerUp(event);
    }
};

}  // namespace vellicor::ui::banners
