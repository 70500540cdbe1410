/*
 * Shows a face with up to two captions, pops it in, plays it and fades it out again. Initialize
 * stores the data, picks the face and lays out the texts; PlayAnimation needs that face and joins
 * the pop-in, the face's own sequence and the hiding into one. Layout scales the element's node to
 * fit its area, while the animation works on Root and Group. The particles are created without a
 * parent, and are therefore placed, stopped and destroyed by hand.
 */
#include "ui/controls/emoji/JexoEmojiElementBase.h"

#include "core/di/ProjectContext.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/TextFieldExt.h"
#include "ui/controls/TextPill.h"
#include "ui/controls/UiElementsController.h"
#include "ui/effects/ParticleSystemScaleSetter.h"

namespace vellicor::ui {

std::shared_ptr<Template> FindEmoji(const UiElementsEmojisScriptableSettings& emojis, int emojiId) {
    for (const std::shared_ptr<Template>& candidate : emojis.EmojisPrefabs) {
        // Reads the id from the template's prototype, so the search instantiates nothing. Empty
        // entries and templates without a face are passed over; the first match wins.
        const auto* face = candidate ? candidate->Prototype().Get<JexoEmojiAnimationBase>() : nullptr;
        if (face && face->EmojiId == emojiId) return candidate;
    }
    return nullptr;
}

// ---- Layout ----

void JexoEmojiElementBase::Initialize(JexoEmojiData data,
                                      std::shared_ptr<UiElementsEmojisScriptableSettings> emojisData) {
    _data = std::move(data);
    if (!emojisData) emojisData = ProjectContext::GetInstance<UiElementsController>()->Settings->Emojis;
    if (emojisData) UpdateEmojiInstance(*emojisData);
    UpdateTexts();
    for (const Ref<Node>& backing : {EmojiBackground, EmojiShadow}) {
        if (backing) backing->SetActive(_data->ShowBackground);
    }
}

void JexoEmojiElementBase::OnEnabled() {
    if (_data) UpdateTexts();
}

void JexoEmojiElementBase::UpdateEmojiInstance(const UiElementsEmojisScriptableSettings& emojis) {
    if (_emojiInstance && _emojiInstance->EmojiId == _data->EmojiId) return;
    if (_emojiInstance) _emojiInstance->GetNode()->Destroy();
    std::shared_ptr<Template> face = FindEmoji(emojis, _data->EmojiId);
    if (!face) return;
    _emojiInstance = face->Instantiate<JexoEmojiAnimationBase>(EmojiParent->GetNode());
    _emojiInstance->GetRectangle()->SetAnchoredPosition({});
    // Saved before the first play, while the parts still have the template's pose, to which
    // PlayAnimation later returns them.
    _emojiInstance->SaveInitialState();
}

void JexoEmojiElementBase::UpdateTexts() {
    float height = TextTopOffset + LayOut(Text, _data->Text);
    // A sub-caption is not shown without a main text: the empty string makes LayOut hide its
    // bubble.
    if (float subHeight = LayOut(SubText, _data->Text.empty() ? "" : _data->SubText); subHeight > 0) {
        SubText.Bubble->SetInsetAndSize(Edge::Top, height + OffsetBetweenTexts, subHeight);
        height += OffsetBetweenTexts + subHeight;
    }
    height = std::max(height, EmojiParent->Size().y);
    GetRectangle()->SetHeight(height);
    // With a top offset of 100, texts of 40 and 30 and a gap of 10, the height is 180; an area 90
    // high then gives a scale of 0.5. The limit of 1 keeps a small element from being enlarged.
    float scale = _data->FitEmojiHeightInAreaSize && height > 0 ? std::min(1.f, _data->EmojiAreaSize.y / height) : 1;
    GetNode()->SetScale({scale, scale, 1});
}

float JexoEmojiElementBase::LayOut(const Caption& caption, const std::string& text) const {
    if (!caption.Label) return 0;
    caption.Bubble->GetNode()->SetActive(!text.empty());
    if (text.empty()) return 0;
    engine::Text& label = *caption.Label;
    PrepareFont(label);
    label.SetText(_data->IsArabic && _data->NeedArabicFix ? presentation::ArabicFixer::Fix(text) : text);

    float room = std::max(_data->EmojiAreaSize.x - 2 * Paddings, 0.f);
    Vec2 margins = caption.Paddings * 2;
    // The margins come off the width for wrapping and are added back, so this is the size of the
    // bubble, not of the text.
    Vec2 wanted = label.PreferredSizeWithin(std::max(room, caption.MinSize.x) - margins.x) + margins;
    // The bubble hugs its longest line, also after wrapping. One that would be wider than a short caption shrinks to it,
    // with a little room to spare.
    float width = std::max(std::min(wanted.x, room), caption.MinSize.x);
    // With a room of 260, a minimum of 120 and 10 to spare, a wanted width of 80 first becomes 120
    // and then 90; one of 240 stays 240.
    width = std::min(width, wanted.x + static_cast<float>(TextSizeAdditionalWidth));
    float height = std::max(wanted.y, caption.MinSize.y);
    caption.Bubble->SetSize({width, height});
    label.GetRectangle()->SetSize(Vec2{width, height} - margins);
    presentation::TextFieldExt::FixArabicLines(&label, _data->IsArabic, "");
    return height;
}

// ---- Playing ----

std::shared_ptr<Sequence> JexoEmojiElementBase::PlayAnimation(Action onComplete) {
    using enum JexoEmojiAnimationBase::AnimationAppendType;
    // Old sequences are killed before ShowAnimation sets the start pose, since their kill handlers
    // set scale, alpha and activity themselves.
    Tween::KillAll(GetNode());
    JexoEmojiAnimationBase& face = *_emojiInstance;
    face.StopAllAnimations();
    // Stopping completes the face's tweens, which can leave an end pose, so the restore must
    // follow it and come before the new sequence is built.
    face.RestoreInitialState();

    float start = face.AppendType == Append ? Duration : face.AppendType == Join ? DelayBeforeParticles : 0;
    std::shared_ptr<Sequence> play = ShowAnimation();
    play->Insert(start, face.PlayAnimation(WhileAlive(this, &JexoEmojiElementBase::OnEmojiAnimationCompleted)));
    // Appended last, so the hiding waits for the face as well, and onComplete runs after the
    // hiding.
    return play->Append(HideAnimation())->AppendCallback(std::move(onComplete));
}

void JexoEmojiElementBase::ShowAs(float scale, float alpha) {
    Root->SetScale({scale, scale, 1});
    Group->SetAlpha(alpha);
}

std::shared_ptr<Sequence> JexoEmojiElementBase::ShowAnimation() {
    // Made small and transparent before the node is activated, so it does not flash at full size.
    ShowAs(MinScale, 0);
    GetNode()->SetActive(true);
    return Sequence::Make()
        ->SetLink(GetNode())
        ->SetId(GetNode())
        ->Append(Tween::ScaleTo(Root, 1, Duration)->SetEase(AnimationCurveShow))
        ->Join(Tween::FadeTo(Group, 1, Duration)->SetEase(AnimationCurveShow))
        ->InsertCallback(DelayBeforeParticles, this, &JexoEmojiElementBase::CreateAndPlayParticleSystem)
        ->OnKill(this, [this] { ShowAs(1, 1); });
}

std::shared_ptr<Sequence> JexoEmojiElementBase::HideAnimation() {
    return Sequence::Make()
        ->SetLink(GetNode())
        ->SetId(GetNode())
        ->Append(Tween::ScaleTo(Root, Vec3(MinScale, MinScale, 1), Duration)->SetEase(controls::Constants::JexoBoth))
        ->Join(Tween::FadeTo(Group, 0, Duration)->SetEase(controls::Constants::JexoBoth))
        ->OnKill(this, [this] {
            ShowAs(MinScale, 0);
            GetNode()->SetActive(false);
        });
}

void JexoEmojiElementBase::CreateAndPlayParticleSystem() {
    if (!_data || !_data->ShowParticles || !ParticleSystemPrefab) return;
    if (!_particleSystem) _particleSystem = ParticleSystemPrefab->Instantiate<ParticleSystemScaleSetter>();
    _particleSystem->GetNode()->SetWorldPosition(GetNode()->WorldPosition());
    _particleSystem->Setup(_data->CameraOrthographicSize);
    _particleSystem->GetNode()->SetActive(true);
    _particleSystem->PlayParticles(true);
}

void JexoEmojiElementBase::OnDisabled() {
    // Hiding deactivates the node, and the particles, not being its children, would otherwise play
    // on.
    if (_particleSystem) _particleSystem->StopParticles();
}

void JexoEmojiElementBase::OnDestroyed() {
    if (_particleSystem) _particleSystem->GetNode()->Destroy();
}

}  // namespace vellicor::ui
