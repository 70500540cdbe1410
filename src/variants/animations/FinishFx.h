#pragma once

#include "variants/animations/IFinishFx.h"

namespace vellicor::variants {

// A flash over the picture, with stars.
class FinishFx : public IFinishFx {
public:
    void PlayAnimation(Vec2 initialLevelSize, game::GameWindowViewAbObjects& abObjects) override;
};

}  // namespace vellicor::variants
