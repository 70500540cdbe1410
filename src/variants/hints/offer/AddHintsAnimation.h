#pragma once

#include <optional>

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "game/window/HintView.h"

namespace vellicor::variants {

struct AddHintsAnimationSettings {
    Ref<Rectangle> HintPositionCenter;  // the circle lies here, around the hint button
    Ref<game::HintView> HintView;
    Ref<Rectangle> HintPosition;  // where the hint button belongs
    int HintCount = 0;
    int CircleSize = 0;
    Color CircleColor;
    Action OnBeforeAnimation, OnAfterAnimation;  // may be empty
};

// New hints pop up in a burst, jump, and fly onto the hint button, whose count bumps. Meanwhile the animation borrows the
// button from the game screen, so that it stands above the dim.
class AddHintsAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AddHintsAnimation, Component>();
        fields("root", &AddHintsAnimation::_root);
        fields("fade", &AddHintsAnimation::_fade);
        fields("body", &AddHintsAnimation::_body);
        fields("count", &AddHintsAnimation::_count);
        fields("countText", &AddHintsAnimation::_countText);
        fields("rays", &AddHintsAnimation::_rays);
        fields("raysRotationSpeed", &AddHintsAnimation::_raysRotationSpeed);
        fields("wave1", &AddHintsAnimation::_wave1);
        fields("wave3", &AddHintsAnimation::_wave3);
        fields("stars", &AddHintsAnimation::_stars);
        fields("circle", &AddHintsAnimation::_circle);
        fields("circleBackground", &AddHintsAnimation::_circleBackground);
        fields("circleFade", &AddHintsAnimation::_circleFade);
    }

    void Initialize(AddHintsAnimationSettings settings);
    bool IsValid() const;
    void Enable() { _root->GetNode()->SetActive(true); }
    void Disable() { _root->GetNode()->SetActive(false); }

    void Play(Action updateHintView, Action onComplete, const Action& playFlySound);
    // Gives the button back and restores every part, without completing. Call it before the node is destroyed, or the
    // button is destroyed with it.
    void Stop();

    void OnResized() override;

private:
    // What a run changes beyond its own parts.
    struct Borrowed {
        Ref<Node> Parent;
        int SiblingIndex = 0;
        Vec2 Position;
        Vec3 Scale;
    };

    void Prepare();
    void BorrowButton();
    void ReturnButton();
    Routine FollowLayout();
    Sequence::Pointer NextPhase();
    void Appear();
    void RotateRays();
    void Jump();
    void Fly();
    void BumpCount();
    void RestoreCount();
    void Unfade();

    Ref<CanvasGroup> _root, _body, _count, _rays;
    Ref<Image> _fade;  // covers the whole screen
    Ref<Text> _countText;
    float _raysRotationSpeed = -20;  // degrees a second
    Ref<Particles> _wave1, _wave3, _stars;
    Ref<Rectangle> _circle;
    Ref<Image> _circleBackground, _circleFade;

    AddHintsAnimationSettings _settings;
    Action _updateHintView, _onComplete;
    bool _isPlaying = false;
    Borrowed _borrowed;
    float _fadeAlpha = 0, _circleFadeAlpha = 0;
    Vec3 _bodyPosition;
    std::optional<Vec2> _countPivot;  // while the count bumps around its centre
    Tween::Pointer _phase, _raysRotation;
};

}  // namespace vellicor::variants
