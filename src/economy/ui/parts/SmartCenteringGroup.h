#pragma once

#include "engine/Rectangle.h"

namespace vellicor::economy {

// Keeps a rectangle in the middle of a container, together with what stands beside it, unless it would come too near an
// edge there. If it can't keep both distances, it keeps the left one.
class SmartCenteringGroup : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SmartCenteringGroup, Component>();
        fields("container", &SmartCenteringGroup::_container);
        fields("target", &SmartCenteringGroup::_target);
        fields("constraintLeft", &SmartCenteringGroup::_constraintLeft);
        fields("constraintRight", &SmartCenteringGroup::_constraintRight);
    }

    void SetConstraintLeft(float distance) { _constraintLeft = distance; }
    void SetConstraintRight(float distance) { _constraintRight = distance; }
    void SetBeside(Ref<Rectangle> beside) { _beside = std::move(beside); }  // it stands at the target's right end

    void OnEnabled() override { Center(); }
    void OnResized() override { Center(); }
    void OnLateUpdate() override { Center(); }

private:
    static constexpr float Gap = 6;

    void Center() {
        if (!_container || !_target) return;
        const float beside = _beside && _beside->GetNode()->ActiveSelf() ? _beside->Size().x + Gap : 0;
        const float room = (_container->Size().x - _target->Size().x) / 2;  // on either side
        const float x = std::max(std::min(room - _constraintRight, -beside / 2), _constraintLeft - room);
        const Vec2 position = _target->AnchoredPosition();
        if (!Approximately(position.x, x)) _target->SetAnchoredPosition({x, position.y});
    }

    Ref<Rectangle> _container, _target, _beside;
    float _constraintLeft = 0, _constraintRight = 0;
};

}  // namespace vellicor::economy
