#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/RoundedCorners.h"
#include "engine/tween/Tween.h"

namespace vellicor::variants {

// The card on which a piece lies in the deck. Positions are in the deck's content.
class PieceTile : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PieceTile, Component>();
        fields("group", &PieceTile::_canvasGroup);
        fields("roundedImages", &PieceTile::_roundedImages);
        fields("radius", &PieceTile::_radius);
    }

    void Initialize(Vec2 size, float tileRounding);  // the larger the rounding, the tighter the corners
    void Place(Vec2 position);                       // at once; it ends a move
    void AnimateShow();
    void AnimateHide(Action onComplete);
    void OnMoveAnimationStart(Vec2 position, float moveDuration, float delay, const Curve& curve);
    void OnMoveWithLineSwitchAnimationStart(Vec2 position, Vec2 pathPoint, float moveDuration, float delay,
                                            const Curve& curve);
    void OnMoveAnimationCancel() { SafeKill(std::exchange(_move, nullptr)); }

private:
    void Fade(float shown, float seconds, float delay);
    void StartMove(const std::shared_ptr<Tween>& way, float delay);

    Ref<CanvasGroup> _canvasGroup;
    std::vector<Ref<RoundedCorners>> _roundedImages;
    float _radius = 16;  // at a rounding of 1
    std::shared_ptr<Tween> _showOrHide, _move;
};

}  // namespace vellicor::variants
