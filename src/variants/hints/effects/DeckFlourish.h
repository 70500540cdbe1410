#pragma once

#include <vector>

#include "engine/Math.h"
#include "engine/tween/Sequence.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {
class IGameWindowView;
}

namespace vellicor::variants {

// Draws the eye to the deck: it scrolls with a swing, its colour warms, and its pieces swell and glow. However it is
// cut short, colours, sizes and glow return to what they were.
class DeckFlourish : public Object {
public:
    static constexpr float ScrollSeconds = 0.499f;
    static constexpr float PulseSeconds = 0.667f;

    // `swing` is how far the scroll winds up and overshoots.
    DeckFlourish(Ref<game::IGameWindowView> view, float swing, Color deckColor)
        : _view(std::move(view)), _swing(swing), _deckColor(deckColor) {}

    void Scroll(Vec2 target, Action onComplete);
    void Pulse();
    // Lets these pieces glow up and down once. Without any, it calls back at once.
    void Highlight(const game::DraggablePieces& pieces, Action onComplete);
    // Ends all of them without their callbacks.
    void Reset();

private:
    // Shows an effect at a strength from 0, which is the usual look, to 1.
    using Effect = std::function<void(float strength)>;
    struct Running {
        Sequence::Pointer Tween;
        Effect Show;
        void End();
    };

    Effect Warming() const;
    Effect Swelling() const;
    static Effect Glowing(const game::DraggablePieces& pieces, float emission);
    Sequence::Pointer Start(Running& slot, Effect effect, float rampSeconds, float holdSeconds);

    Ref<game::IGameWindowView> _view;
    float _swing;
    Color _deckColor;
    Sequence::Pointer _scroll;
    Running _color, _scale, _glow;
};

}  // namespace vellicor::variants
