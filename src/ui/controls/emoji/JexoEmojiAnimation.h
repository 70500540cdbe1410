#pragma once

#include "ui/controls/emoji/JexoEmojiAnimationBase.h"

namespace vellicor::ui {

// A row of a face's timeline: what some parts do from one moment on. Of rows that overlap, the later one shows.
struct JexoEmojiMove {
    static void Describe(auto& fields) {
        fields.template Class<JexoEmojiMove>();
        fields("at", &JexoEmojiMove::Time);
        fields("for", &JexoEmojiMove::Duration);
        fields("parts", &JexoEmojiMove::Parts);
        fields("ease", &JexoEmojiMove::Easing);
        fields("yoyo", &JexoEmojiMove::YoyoLoops);
        fields("position", &JexoEmojiMove::Position);
        fields("offset", &JexoEmojiMove::Offset);
        fields("shift", &JexoEmojiMove::Shift);
        fields("angle", &JexoEmojiMove::Angle);
        fields("tilt", &JexoEmojiMove::Tilt);
        fields("spin", &JexoEmojiMove::Spin);
        fields("size", &JexoEmojiMove::Size);
        fields("scale", &JexoEmojiMove::Scale);
        fields("scaleY", &JexoEmojiMove::ScaleY);
        fields("alpha", &JexoEmojiMove::Alpha);
        fields("active", &JexoEmojiMove::Active);
        fields("fromAngle", &JexoEmojiMove::FromAngle);
        fields("fromScale", &JexoEmojiMove::FromScale);
        fields("fromAlpha", &JexoEmojiMove::FromAlpha);
    }

    float Time = 0, Duration = 0;
    std::vector<Ref<Rectangle>> Parts;
    std::optional<Ease> Easing;  // the face's by default
    int YoyoLoops = 1;

    // Places and angles are given in three ways: as they are, from the pose at the start of the play, and from wherever
    // the part is when its time comes. Only a spin can be more than half a turn.
    std::optional<Vec2> Position, Offset, Shift;
    std::optional<float> Angle, Tilt, Spin;
    std::optional<Vec2> Size, Scale;
    std::optional<float> ScaleY, Alpha;
    std::optional<bool> Active;  // until then, the opposite

    // These show from the start of the play.
    std::optional<float> FromAngle;
    std::optional<Vec2> FromScale;
    std::optional<float> FromAlpha;
};

// A face whose template holds its timeline beside its parts; see assets/templates/emoji. The ease Curve stands for the
// kit's default curve.
class JexoEmojiAnimation : public JexoEmojiAnimationBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoEmojiAnimation, JexoEmojiAnimationBase>();
        fields("length", &JexoEmojiAnimation::_length);
        fields("loops", &JexoEmojiAnimation::_loops);
        fields("ease", &JexoEmojiAnimation::_ease);
        fields("overallEase", &JexoEmojiAnimation::_overallEase);
        fields("moves", &JexoEmojiAnimation::_moves);
    }

    std::shared_ptr<Sequence> PlayAnimation(Action onComplete = {}) override;

private:
    float _length = 0;  // of a pass, if it ends with a pause
    int _loops = 1;
    Ease _ease = Ease::InOutSine;
    Ease _overallEase = Ease::Linear;
    std::vector<JexoEmojiMove> _moves;
};

}  // namespace vellicor::ui
