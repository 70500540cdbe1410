#pragma once

#include "game/win/IFinishFx.h"

namespace vellicor::variants {

// A flash over the picture, with stars. The start settles for the whole run whether there is one.
class FinishFx : public game::IFinishFx {
public:
    void Initialize();
    void PlayAnimation(Vec2 initialLevelSize, game::GameWindowViewAbObjects& abObjects) override;

private:
    bool _isEnabled = false;
};

}  // namespace vellicor::variants
