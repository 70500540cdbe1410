#pragma once

#include "engine/drawing/Image.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"

namespace vellicor::screens {

// What moves on a miniature after a win: the finished picture flies from the middle of the screen into its cell, and
// the border and the number of the next level light up. It sits on the root of a state view.
class LevelMiniatureAnimations : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelMiniatureAnimations, Component>();
        fields("viewContainer", &LevelMiniatureAnimations::_viewContainer);
        fields("shadowImage", &LevelMiniatureAnimations::_shadowImage);
        fields("particleSystem", &LevelMiniatureAnimations::_particleSystem);
        fields("customNumberLevelText", &LevelMiniatureAnimations::_customNumberLevelText);
        fields("textColorDefault", &LevelMiniatureAnimations::_textColorDefault);
        fields("borderImage", &LevelMiniatureAnimations::_borderImage);
        fields("borderColorLocked", &LevelMiniatureAnimations::_borderColorLocked);
    }

    // While it flies, the state view hangs under `animationParent`, above the list and outside its clipping.
    void StartCompletedAnimation(Rectangle& animationParent);
    void StartUnlockAnimation(float delay, bool showParticles);

    void StopUnlockAnimation();
    void FinishUnlockAnimation();  // jumps to its end
    void StopAllAnimations();      // a flying view returns to its cell
    void KillAnimations();         // a flying view stays as it is
    // Gives a view whose flight was killed its normal shape again. The pool calls it before the view is reused.
    void FinalizePendingReparent();

    void OnDestroyed() override { KillAnimations(); }

private:
    void StartAnimateBorder(float delay, bool showParticles);
    void StartAnimateLevelNumber(float delay);
    void ChangeParent(Node* newParent);
    void OnAnimationComplete();

    Ref<Rectangle> _viewContainer;  // stretched over the state view; it holds all that is seen
    Ref<Image> _shadowImage, _borderImage;
    Ref<Particles> _particleSystem;
    Ref<Text> _customNumberLevelText;
    std::string _textColorDefault, _borderColorLocked;  // keys of the theme

    Tween::Pointer _borderSequence, _levelNumberSequence, _completeSequence;
    Ref<Node> _initialParent;  // the cell, from the start of a flight until the view has its normal shape again
};

}  // namespace vellicor::screens
