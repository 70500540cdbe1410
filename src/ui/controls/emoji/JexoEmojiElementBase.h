#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "ui/controls/emoji/JexoEmojiAnimationBase.h"

namespace vellicor::ui {

class ParticleSystemScaleSetter;
class UiElementsEmojisScriptableSettings;

struct JexoEmojiData {
    int EmojiId = 0;
    std::string Text{};  // without it there is no caption at all
    std::string SubText{};
    Vec2 EmojiAreaSize{};  // x limits the captions' width, y the fitted height
    bool ShowParticles = false;
    bool FitEmojiHeightInAreaSize = false;
    bool IsArabic = false;
    bool NeedArabicFix = false;  // the captions still have to be shaped
    bool ShowBackground = false;
    float CameraOrthographicSize = 5;
};

// The template of the face with this id, or null.
std::shared_ptr<Template> FindEmoji(const UiElementsEmojisScriptableSettings& emojis, int emojiId);

// A reaction: a face with up to two captions, which pops in, plays and pops out. In between it is inactive.
class JexoEmojiElementBase : public Component {
public:
    // A caption in its bubble.
    struct Caption {
        static void Describe(auto& fields) {
            fields.template Class<Caption>();
            fields("bubble", &Caption::Bubble);
            fields("label", &Caption::Label);
            fields("paddings", &Caption::Paddings);
            fields("minSize", &Caption::MinSize);
        }
        Ref<Rectangle> Bubble{};
        Ref<engine::Text> Label{};  // may be null
        Vec2 Paddings, MinSize;
    };

    static void Describe(auto& fields) {
        using Self = JexoEmojiElementBase;
        fields.template Class<Self, Component>();
        fields("emojiParent", &Self::EmojiParent);
        fields("background", &Self::EmojiBackground);
        fields("shadow", &Self::EmojiShadow);
        fields("text", &Self::Text);
        fields("subText", &Self::SubText);
        fields("textSizeAdditionalWidth", &Self::TextSizeAdditionalWidth);
        fields("particles", &Self::ParticleSystemPrefab);
        fields("offsetBetweenTexts", &Self::OffsetBetweenTexts);
        fields("textTopOffset", &Self::TextTopOffset);
        fields("paddings", &Self::Paddings);
        fields("root", &Self::Root);
        fields("canvasGroup", &Self::Group);
        fields("duration", &Self::Duration);
        fields("delayBeforeParticles", &Self::DelayBeforeParticles);
        fields("minScale", &Self::MinScale);
        fields("curveShow", &Self::AnimationCurveShow);
    }

    Ref<Rectangle> EmojiParent;
    Ref<Node> EmojiBackground, EmojiShadow;  // may be null
    Caption Text{.Paddings = {20, 10}, .MinSize = {110, 54}};
    Caption SubText{.Paddings = {20, 3}, .MinSize = {0, 34}};
    int TextSizeAdditionalWidth = 2;
    std::shared_ptr<Template> ParticleSystemPrefab;
    float OffsetBetweenTexts = 8, TextTopOffset = 54;
    float Paddings = 24;  // on each side of the area
    Ref<Node> Root;       // what pops
    Ref<CanvasGroup> Group;
    float Duration = 0.3f, DelayBeforeParticles = 0.15f;
    float MinScale = 0.5f;
    Curve AnimationCurveShow = CreateCurve(0.4f, 2.5f, 0.53f, 0.74f);

    // Without `emojisData` the faces are those of the kit's settings.
    void Initialize(JexoEmojiData data, std::shared_ptr<UiElementsEmojisScriptableSettings> emojisData = nullptr);
    JexoEmojiAnimationBase* EmojiInstance() const { return _emojiInstance.Get(); }
    // Starts over if it is playing. There has to be a face with the data's id.
    std::shared_ptr<Sequence> PlayAnimation(Action onComplete = {});

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    virtual void OnEmojiAnimationCompleted() {}
    virtual std::shared_ptr<Sequence> ShowAnimation();
    virtual std::shared_ptr<Sequence> HideAnimation();
    virtual void CreateAndPlayParticleSystem();

private:
    void UpdateEmojiInstance(const UiElementsEmojisScriptableSettings& emojis);
    void UpdateTexts();
    // Returns the bubble's height; 0 without a text.
    float LayOut(const Caption& caption, const std::string& text) const;
    void ShowAs(float scale, float alpha);

    std::optional<JexoEmojiData> _data;
    Ref<JexoEmojiAnimationBase> _emojiInstance;
    Ref<ParticleSystemScaleSetter> _particleSystem;  // a node of its own in the scene
};

}  // namespace vellicor::ui
