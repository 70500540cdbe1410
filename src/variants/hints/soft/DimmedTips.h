#pragma once

#include <vector>

#include "game/window/IGameWindowView.h"
#include "variants/hints/AbTooltip.h"

namespace vellicor::engine {
class Image;
}
namespace vellicor::game {
class FadeSpotlight;
}

namespace vellicor::variants {

struct DimmedTip {
    Rectangle& Anchor;
    const char* TextKey;
    AbTooltip::Direction Direction;
    float Gap;
    Action OnHidden, OnDimGone;
};

// Shows tips on the game screen, each beside a part of it that stands out from the dimmed rest.
class DimmedTips : public Object {
public:
    DimmedTips(Ref<game::IGameWindowView> view, float hideDelay) : _view(std::move(view)), _hideDelay(hideDelay) {}

    AbTooltip* Show(const DimmedTip& tip);           // returns null if the game has no tips, or the screen is gone
    game::GameWindowViewAbObjects* Objects() const;  // returns null once the screen is gone

private:
    bool IsAnyUp() const;
    [[nodiscard]] static Action Spotlight(game::FadeSpotlight* spotlight, Rectangle& anchor);  // returns the way back
    static void DimIn(Image& fade, Action then);
    void DimOut(Action then);

    Ref<game::IGameWindowView> _view;
    float _hideDelay;
    std::vector<Ref<AbTooltip>> _tips;
};

}  // namespace vellicor::variants
