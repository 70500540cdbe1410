#pragma once

#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::ui::cards {

// The multiplier's picture, which pops up with two shines and rays when a boost is granted. Afterwards it fades where
// it stands, or flies into a badge. Its sequences jump to their end state when they are killed.
class JexoWalletsRewardedMultiplierAnimation : public Component {
public:
    static void Describe(auto& fields) {
        using Self = JexoWalletsRewardedMultiplierAnimation;
        fields.template Class<Self, Component>();
        fields("area", &Self::_area);
        fields("multiplier", &Self::_multiplierImage);
        fields("shine1", &Self::_shineImage1);
        fields("shine2", &Self::_shineImage2);
        fields("rays", &Self::_rays);
    }

    Sequence::Pointer ShowSequence(const JexoWidgetsRewardedMultipliersSettings::MultiplierSettings& settings);
    Sequence::Pointer HideSequence();
    Sequence::Pointer MoveAndHideSequence(const Node& target);

private:
    Sequence::Pointer MoveToTargetAndHideSequence(Vec3 end);
    void Reset(float alpha);

    Ref<Rectangle> _area;  // the flight starts from one of its lower corners
    Ref<Image> _multiplierImage, _shineImage1, _shineImage2;
    std::vector<Ref<Image>> _rays;
};

}  // namespace vellicor::ui::cards
