#pragma once

#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"

namespace vellicor::postcards {

// The hand of the first tutorial page. It wanders over a postcard and taps a cell, for as long as it is enabled.
class PostcardTutorialStep1 : public Component {
public:
    static void Describe(auto& fields) {
        using Self = PostcardTutorialStep1;
        fields.template Class<Self, Component>();
        fields("hand", &Self::_hand);
        fields("cell", &Self::_cell);
        fields("handPos0", &Self::_handPos0);
        fields("handPos1", &Self::_handPos1);
        fields("handPos2", &Self::_handPos2);
        fields("handPos3", &Self::_handPos3);
        fields("handScale", &Self::_handScale);
        fields("durationFadeOn", &Self::_durationFadeOn);
        fields("durationMove", &Self::_durationMove);
        fields("durationScaleClick", &Self::_durationScaleClick);
        fields("durationCellFadeOn", &Self::_durationCellFadeOn);
        fields("durationFadeOff", &Self::_durationFadeOff);
        fields("fixHandOnArabic", &Self::_fixHandOnArabic);
    }

    void OnEnabled() override;
    void OnDisabled() override { SafeKill(std::exchange(_animation, nullptr)); }

private:
    Ref<Image> _hand, _cell;
    Vec2 _handPos0, _handPos1, _handPos2, _handPos3;
    float _handScale = 0.825f;  // while it presses
    float _durationFadeOn = 0.3f, _durationMove = 0.5f, _durationScaleClick = 0.3f;
    float _durationCellFadeOn = 0.3f, _durationFadeOff = 0.3f;
    bool _fixHandOnArabic = false;  // it stays a right hand in a mirrored window
    Sequence::Pointer _animation;
};

}  // namespace vellicor::postcards
