#pragma once

#include "engine/Rectangle.h"
#include "engine/tween/Sequence.h"

namespace vellicor::ui {

// The pose of one part of a face.
struct JexoEmojiElementState {
    Vec2 AnchoredPosition, SizeDelta;
    Vec3 Scale;
    Quat Rotation;

    static JexoEmojiElementState Of(const Rectangle& element);
    void RestoreElementState(Rectangle& element) const;
};

// An animated face. A screen takes its template from the kit's settings and plays it, or has a JexoEmojiElementBase
// show it with a caption.
class JexoEmojiAnimationBase : public Component {
public:
    // Where the reaction element starts the face: after its pop-in, with its particles, or at once.
    enum class AnimationAppendType { Append = 0, Join = 1, InsertToStart = 2 };

    static void Describe(auto& fields) {
        fields.template Class<JexoEmojiAnimationBase, Component>();
        fields("emojiId", &JexoEmojiAnimationBase::EmojiId);
        fields("appendType", &JexoEmojiAnimationBase::AppendType);
    }

    int EmojiId = 0;
    AnimationAppendType AppendType = AnimationAppendType::Append;

    // Plays from the pose that the parts have now.
    virtual std::shared_ptr<Sequence> PlayAnimation(Action onComplete = {}) = 0;
    // The pose of every part below the face.
    void SaveInitialState();
    void RestoreInitialState();
    void StopAllAnimations() { Tween::KillAll(GetNode(), true); }

private:
    std::vector<std::pair<Ref<Rectangle>, JexoEmojiElementState>> _elementStates;
};

}  // namespace vellicor::ui
