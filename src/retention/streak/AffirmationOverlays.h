#pragma once

#include <string>

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "game/window/AffirmationHeight.h"
#include "retention/streak/OverlayParts.h"

namespace vellicor::retention {

struct AffirmationData {
    Ref<game::GameScreenShadow> GameScreenShadow;  // may be null
    Ref<CanvasGroup> Rays;                         // may be null
    std::string AffirmationText;
};

// A few words between the finished picture and the continue button. The screen darkens behind them, and rays turn
// behind the picture.
class AffirmationAnimationBase : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AffirmationAnimationBase, Component>();
        fields("height", &AffirmationAnimationBase::_height);
        fields("raysRotationSpeed", &AffirmationAnimationBase::_raysRotationSpeed);
        fields("text", &AffirmationAnimationBase::_text);
    }

    float Height() const { return _height; }  // the room that it needs
    virtual void Initialize(AffirmationData data);
    virtual void UpdateText(const std::string& text);
    void Play();

protected:
    static constexpr float StartDelay = 0.5f;

    // Sets the start values and adds the overlay's own movements.
    virtual void Animate(Sequence& sequence) = 0;

    Ref<Text> _text;

private:
    void PlayShadowAnimation(float delay, float duration);
    void PlayRaysAnimation(float delay, float duration);
    void PlayRaysRotation();

    float _height = 0;
    float _raysRotationSpeed = -20;
    AffirmationData _data;
};

// The text fades in as a whole.
class Affirmation1Animation : public AffirmationAnimationBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<Affirmation1Animation, AffirmationAnimationBase>();
        fields("group", &Affirmation1Animation::_group);
    }

protected:
    void Animate(Sequence& sequence) override;

private:
    Ref<CanvasGroup> _group;
};

// An ornament fades in, and then the text line by line.
class Affirmation2Animation : public AffirmationAnimationBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<Affirmation2Animation, AffirmationAnimationBase>();
        fields("image", &Affirmation2Animation::_image);
        fields("lines", &Affirmation2Animation::_lines);
    }

protected:
    void Animate(Sequence& sequence) override;

private:
    Ref<Image> _image;
    Ref<TextLineOpacity> _lines;
};

// A scroll pops up and unrolls.
class Affirmation3Animation : public AffirmationAnimationBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<Affirmation3Animation, AffirmationAnimationBase>();
        fields("scroll", &Affirmation3Animation::_scrollRoot);
        fields("group", &Affirmation3Animation::_group);
        fields("scrollShadow", &Affirmation3Animation::_scrollShadow);
        fields("startSize", &Affirmation3Animation::_startSize);
        fields("endSize", &Affirmation3Animation::_endSize);
    }

protected:
    void Animate(Sequence& sequence) override;

private:
    Ref<Rectangle> _scrollRoot;
    Ref<CanvasGroup> _group;
    Ref<Image> _scrollShadow;
    float _startSize = 50, _endSize = 339;
};

// A flame beside the length of the streak. Its text is that length.
class DailyStreakAffirmation : public AffirmationAnimationBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyStreakAffirmation, AffirmationAnimationBase>();
        fields("group", &DailyStreakAffirmation::_group);
        fields("flame", &DailyStreakAffirmation::_flame);
    }

    void UpdateText(const std::string& text) override;

protected:
    void Animate(Sequence& sequence) override;

private:
    Ref<CanvasGroup> _group;
    StreakFlame _flame;
};

}  // namespace vellicor::retention
