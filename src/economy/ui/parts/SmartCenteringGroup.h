#pragma once

#include "engine/Rectangle.h"

namespace vellicor::economy {

// Keeps a rectangle in the middle of a container, unless it would come too near an edge there. If it can't keep both
// distances, it keeps the left one.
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

    void OnEnabled() override { Center(); }
    void OnResized() override { Center(); }
    void OnLateUpdate() override { Center(); }

private:
    void Center() {
        if (!_container || !_target) return;
        const float room = (_container->Size().x - _target->Size().x) / 2;  // on either side
        const float x = std::max(std::min(room - _constraintRight, 0.0f), _constraintLeft - room);
        const Vec2 position = _target->AnchoredPosition();
        if (!Approximately(position.x, x)) _target->SetAnchoredPosition({x, position.y});
    }

    Ref<Rectangle> _container, _target;
    float _constraintLeft = 0, _constraintRight = 0;
};

}  // namespace vellicor::economy
