#pragma once

#include "engine/Rectangle.h"

namespace vellicor::ui {

// Keeps its rectangle in the middle between two borders, above and below it.
class CenterRectTransform : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CenterRectTransform, Component>();
        fields("topBorder", &CenterRectTransform::_topBorder);
        fields("bottomBorder", &CenterRectTransform::_bottomBorder);
    }

    void OnCreated() override { Center(); }
    void OnUpdate() override { Center(); }

private:
    void Center();

    Ref<Rectangle> _topBorder, _bottomBorder;
    float _previousTop = 0, _previousBottom = 0;
};

}  // namespace vellicor::ui
