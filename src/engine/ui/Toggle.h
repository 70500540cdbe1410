#pragma once

#include "engine/ui/Selectable.h"

namespace vellicor::engine {

// A switch with two states. Its mark is visible while it is on.
class Toggle : public Selectable, public IPointerClickHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<Toggle, Selectable>();
        fields("on", &Toggle::_on);
        fields("mark", &Toggle::_mark);
    }

    bool IsOn() const { return _on; }
    void SetOn(bool on);
    void SetOnQuietly(bool on);  // does not raise the event
    void SetMark(Graphic* mark);

    Event<bool> Changed;

    void OnPointerClick(PointerEvent& event) override;
    void OnEnabled() override;

private:
    void ShowMark(bool instant);

    bool _on = false;
    Ref<Graphic> _mark;
};

}  // namespace vellicor::engine
