/*
 * Plays one celebration over the field: face and text fade and scale in, hold and go, while
 * particle effects run beside them. Play fits the overlay to the field and builds a sequence that
 * later calls StartEffects, ReleasePooledEffects and the completion. Base effects come from a pool
 * that outlives the overlay; those of the other variants are created for this overlay and aligned
 * to the field. After a change of orientation the same placing steps run again.
 */
#include "variants/animations/celebration/StageCelebrationOverlayView.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "presentation/localization/ShowText.h"
#include "ui/controls/emoji/JexoEmojiAnimationBase.h"

namespace vellicor::variants {

namespace {

constexpr float EffectsStartDelay = 0.1f, FieldClipPadding = 2;

// Returns the square that the picture takes of the field, in a node's space. The window may be mirrored.
Area FieldSeenFrom(const Node& node, const Rectangle& field) {
    const auto corners = field.WorldCorners();
    // Two opposite corners are enough. Mirrored, a can lie to the right of b, hence the absolute
    // differences and the midpoint.
    const Vec3 a = node.ToLocal(corners[0]), b = node.ToLocal(corners[2]);
    const float side = std::min(std::abs(b.x - a.x), std::abs(b.y - a.y));
    // The square is centred in the field. With x from -300 to 300 and y from -400 to 400 the side
    // is 600, and the square starts at -300 on both axes.
    return {(a.x + b.x - side) / 2, (a.y + b.y - side) / 2, side, side};
}

}  // namespace

EffectPool& CelebrationEffectPool::Of(const std::shared_ptr<Template>& effect) {
    std::shared_ptr<EffectPool>& pool = _pools[effect.get()];
    if (!pool) pool = std::make_shared<EffectPool>(effect, _root.Get());
    return *pool;
}

void CelebrationEffectPool::Clear() {
    for (const auto& [effect, pool] : std::exchange(_pools, {})) pool->Clear();
}

void CelebrationFieldSideAnchor::AlignToFieldSides(const Rectangle& field) {
    const Area sides = FieldSeenFrom(*GetNode(), field);
    for (const ElementSet& set : _sets) {
        for (const Ref<Node>& element : set.Elements) {
            Vec3 place = element->Position();
            // With sides at -300 and 300 and an offset of 20, an element at -150 moves to -280 and
            // one at 150 to 280. Zero counts as right. The sign survives, so aligning again picks
            // the same side.
            place.x = place.x < 0 ? sides.x + set.SideOffset : sides.MaxX() - set.SideOffset;
            element->SetPosition(place);
        }
    }
}

const StageCelebrationOverlayView::Templates& StageCelebrationOverlayView::Effects() const {
    using enum StageCelebrationVariant;
    return _variant == Fanfare ? _fanfareEffects : _variant == Balls ? _ballsEffects : _baseEffects;
}

void StageCelebrationOverlayView::Play(StageCelebrationVariant variant, const std::string& text, const Template& emoji,
                                       CelebrationEffectPool& pool, Rectangle& field, Action onComplete) {
    // These three come first, because PlaceOnField, Effects and the later callbacks read them.
    _variant = variant;
    _pool = &pool;
    _field = &field;
    presentation::ShowText(*_text, text);
    _textPlate->SetActive(!text.empty());
    PlaceOnField();
    ShowEmoji(emoji);

    float effectsEnd = EffectsStartDelay;
    for (const auto& effect : Effects()) {
        // Counted from the start of the sequence: lifetimes of 1.2 and 2 seconds give 2.1. The
        // prototypes are measured, since no instance exists yet.
        effectsEnd = std::max(effectsEnd, EffectsStartDelay + EffectLifetime(effect->Prototype()));
    }
    _group->SetAlpha(0);
    _content->SetScale(_initialScale);
    // The fades are part of _showDuration: 2 seconds with fades of 0.25 hold for 1.5. If the fades
    // fill it, the hold is zero. Completion waits for the later of _showDuration and effectsEnd.
    // The release is inserted before it, because on completion the controller destroys the overlay
    // with all its children.
    Sequence::Make()
        ->Append(Tween::FadeTo(_group, 1, _fadeDuration)->SetEase(_fadeShowEasing))
        ->Join(Tween::ScaleTo(_content, 1, _fadeDuration)->SetEase(_scaleShowEasing))
        ->AppendInterval(std::max(_showDuration - 2 * _fadeDuration, 0.0f))
        ->Append(Tween::FadeTo(_group, 0, _fadeDuration)->SetEase(_fadeHideEasing))
        ->Join(Tween::ScaleTo(_content, _initialScale, _fadeDuration)->SetEase(_scaleHideEasing))
        ->InsertCallback(EffectsStartDelay, this, &StageCelebrationOverlayView::StartEffects)
        ->InsertCallback(effectsEnd, this, &StageCelebrationOverlayView::ReleasePooledEffects)
        ->InsertCallback(std::max(_showDuration, effectsEnd),
                         [onComplete = std::move(onComplete)] { Call(onComplete); })
        ->SetLink(this);
}

void StageCelebrationOverlayView::ShowEmoji(const Template& emoji) {
    auto* face = emoji.Instantiate<ui::JexoEmojiAnimationBase>(_emojiParent.Get());
    face->GetRectangle()->SetAnchoredPosition({});
    face->PlayAnimation();
}

void StageCelebrationOverlayView::StartEffects() {
    const bool isFanfare = _variant == StageCelebrationVariant::Fanfare;
    // The mask gets its size before the effects are put under it.
    if (isFanfare) FitFanfareMask();
    for (const auto& effect : Effects()) {
        Node* instance = nullptr;
        // Only Base effects are reused. The others are adjusted to this field, so they are made
        // anew and remembered for OnOrientationChanged.
        if (_variant == StageCelebrationVariant::Base) {
            EffectPool& pool = _pool->Of(effect);
            instance = pool.Acquire(_effectParent.Get());
            _pooled.emplace_back(&pool, instance);
        } else {
            instance = effect->Instantiate(isFanfare ? _fanfareMask->GetNode() : _effectParent.Get());
            _spawned.emplace_back(instance);
            Align(*instance);
        }
        // Started after the aligning, so the particles begin at the final place.
        EffectPool::Play(*instance);
    }
}

void StageCelebrationOverlayView::ReleasePooledEffects() {
    // The exchange empties the list, so a second call has nothing to release.
    for (const auto& [pool, instance] : std::exchange(_pooled, {})) {
        if (pool) pool->Release(instance.Get());
    }
}

void StageCelebrationOverlayView::OnOrientationChanged() {
    if (!_field) return;
    // The overlay moves first, because the mask and the effects are then measured from its nodes.
    PlaceOnField();
    if (_variant == StageCelebrationVariant::Fanfare) FitFanfareMask();
    for (const Ref<Node>& effect : _spawned) {
        if (effect) Align(*effect);
    }
}

void StageCelebrationOverlayView::PlaceOnField() {
    const Vec2 middle = _field->WorldBounds().Center();
    GetNode()->SetWorldPosition({middle.x, middle.y, 0});
}

// On a phone the field is as wide as the screen, whose edges do the clipping.
void StageCelebrationOverlayView::FitFanfareMask() {
    _fanfareMask->SetEnabled(core::ScreenUtils::IsTablet());
    const Area field = FieldSeenFrom(*_fanfareMask->GetNode(), *_field), mask = _fanfareMask->GetRectangle()->Local();
    // Each padding is the way from the mask's edge in to the field's edge, plus FieldClipPadding:
    // a mask from -500 and a field from -300 give 200 + 2 = 202.
    _fanfareMask->SetPadding({field.x - mask.x + FieldClipPadding, field.y - mask.y + FieldClipPadding,
                              mask.MaxX() - field.MaxX() + FieldClipPadding,
                              mask.MaxY() - field.MaxY() + FieldClipPadding});
}

void StageCelebrationOverlayView::Align(Node& effect) {
    if (_variant == StageCelebrationVariant::Balls) {
        Vec3 place = effect.Position();
        // Only the height changes. A field whose lower edge is at -300 and an offset of 40 put the
        // effect at -260.
        place.y = FieldSeenFrom(*_effectParent, *_field).y + _ballsBottomOffset;
        effect.SetPosition(place);
    } else if (auto* anchor = effect.Get<CelebrationFieldSideAnchor>(); anchor && core::ScreenUtils::IsTablet()) {
        // On a phone the parts stay where the template has them.
        anchor->AlignToFieldSides(*_field);
    }
}

}  // namespace vellicor::variants
