#pragma once

#include "game/win/IFinishFx.h"

namespace vellicor::variants {

// A flash over the picture, with stars.
class FinishFx : public game::IFinishFx {
public:
    void PlayAnimation(Vec2 initialLevelSize, game::GameWindowViewAbObjects& abObjects) override;
};

}  // namespace vellicor::variants
