#pragma once

#include "engine/Component.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::leaderboards {

// The unseen surface around a popover. A press on it closes the popover, and also clicks the controls beneath.
class TapThroughCloser : public Component, public IPointerDownHandler {
public:
    static void Describe(auto& fields) { fields.template Class<TapThroughCloser, Component>(); }

    Action OnClick;

    void OnPointerDown(PointerEvent& event) override;
};

// Marks a control that such a press shall not reach, for example the dimmed background that closes a modal window.
class NoTapThrough : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<NoTapThrough, Component>(); }
};

}  // namespace vellicor::leaderboards
