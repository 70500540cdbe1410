/*
 * Declares the celebration overlay and two helpers: pools that keep Base effects between
 * celebrations, and an anchor that moves effect parts to the field's sides. The overlay's look and
 * timing are described fields, while Play supplies the variant, pool and field of the current
 * showing. The pool is handed in from outside, so that its instances can outlast a single overlay.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "variants/animations/EffectPool.h"
#include "variants/animations/celebration/StageCelebrationVariant.h"

namespace vellicor::variants {

// The pools of one level's celebrations, one for each effect template.
class CelebrationEffectPool : public Object {
public:
    explicit CelebrationEffectPool(Node* root) : _root(root) {}

    // Makes the pool on the first request for a template. The reference holds until Clear, which
    // drops the pools.
    EffectPool& Of(const std::shared_ptr<Template>& effect);
    // Destroys the released instances only; those still in use belong to the node they are shown
    // under.
    void Clear();

private:
    // Released instances wait under this node. It must not be part of an overlay, or they would be
    // destroyed with it.
    Ref<Node> _root;
    // Keyed by address. Each pool shares ownership of its template, so the address can't pass to
    // another template while the entry exists.
    std::map<const Template*, std::shared_ptr<EffectPool>> _pools;
};

// Pins the parts of a fanfare to the left or the right side of the field, whichever is nearer.
class CelebrationFieldSideAnchor : public Component {
public:
    // Elements that keep the same distance from their side of the field.
    struct ElementSet {
        static void Describe(auto& fields) {
            fields.template Class<ElementSet>();
            fields("elements", &ElementSet::Elements);
            fields("sideOffset", &ElementSet::SideOffset);
        }

        std::vector<Ref<Node>> Elements;
        // Measured inwards: added to the left side, subtracted from the right one.
        float SideOffset = 0;
    };

    static void Describe(auto& fields) {
        fields.template Class<CelebrationFieldSideAnchor, Component>();
        fields("sets", &CelebrationFieldSideAnchor::_sets);
    }

    // The sign of an element's x picks its side; its height is kept.
    void AlignToFieldSides(const Rectangle& field);

private:
    std::vector<ElementSet> _sets;
};

// A face and a word of praise that pop up over the field, among the effects of their variant.
class StageCelebrationOverlayView : public Component {
public:
    // The members from _variant down are left out, because Play and StartEffects fill them for
    // each showing.
    static void Describe(auto& fields) {
        fields.template Class<StageCelebrationOverlayView, Component>();
        fields("group", &StageCelebrationOverlayView::_group);
        fields("content", &StageCelebrationOverlayView::_content);
        fields("emojiParent", &StageCelebrationOverlayView::_emojiParent);
        fields("textPlate", &StageCelebrationOverlayView::_textPlate);
        fields("text", &StageCelebrationOverlayView::_text);
        fields("effectParent", &StageCelebrationOverlayView::_effectParent);
        fields("fanfareMask", &StageCelebrationOverlayView::_fanfareMask);
        fields("baseEffects", &StageCelebrationOverlayView::_baseEffects);
        fields("ballsEffects", &StageCelebrationOverlayView::_ballsEffects);
        fields("fanfareEffects", &StageCelebrationOverlayView::_fanfareEffects);
        fields("ballsBottomOffset", &StageCelebrationOverlayView::_ballsBottomOffset);
        fields("showDuration", &StageCelebrationOverlayView::_showDuration);
        fields("fadeDuration", &StageCelebrationOverlayView::_fadeDuration);
        fields("initialScale", &StageCelebrationOverlayView::_initialScale);
        fields("scaleShowEasing", &StageCelebrationOverlayView::_scaleShowEasing);
        fields("scaleHideEasing", &StageCelebrationOverlayView::_scaleHideEasing);
        fields("fadeShowEasing", &StageCelebrationOverlayView::_fadeShowEasing);
        fields("fadeHideEasing", &StageCelebrationOverlayView::_fadeHideEasing);
    }

    // Calls onComplete when the face has gone and the effects have ended.
    void Play(StageCelebrationVariant variant, const std::string& text, const Template& emoji,
              CelebrationEffectPool& pool, Rectangle& field, Action onComplete);
    // Does nothing before Play. Effects that haven't started yet are aligned when they do.
    void OnOrientationChanged();

private:
    using Templates = std::vector<std::shared_ptr<Template>>;

    // Chooses by _variant, so it is valid only once Play has set that.
    const Templates& Effects() const;
    void ShowEmoji(const Template& emoji);
    void StartEffects();
    void ReleasePooledEffects();
    void PlaceOnField();
    void FitFanfareMask();
    // Meant for the effects in _spawned; pooled ones are never moved.
    void Align(Node& effect);

    // The group carries the fade and _content the scaling.
    Ref<CanvasGroup> _group;
    // _effectParent takes Base and Balls effects; those of a fanfare go under _fanfareMask, which
    // clips them.
    Ref<Node> _content, _emojiParent, _textPlate, _effectParent;
    Ref<Text> _text;
    Ref<RectangleMask> _fanfareMask;
    Templates _baseEffects, _ballsEffects, _fanfareEffects;
    // _showDuration covers both fades. _initialScale is where the content starts and where it
    // returns to as it fades out.
    float _ballsBottomOffset = 0, _showDuration = 0, _fadeDuration = 0, _initialScale = 1;
    Ease _scaleShowEasing = Ease::Linear, _scaleHideEasing = Ease::Linear;
    Ease _fadeShowEasing = Ease::Linear, _fadeHideEasing = Ease::Linear;

    StageCelebrationVariant _variant = StageCelebrationVariant::Base;
    // Not owned: the controller holds the pool and may drop it, so the references are checked
    // before a release.
    Ref<CelebrationEffectPool> _pool;
    Ref<Rectangle> _field;
    // Each instance with the pool it must return to. If the overlay is destroyed early, they go
    // with it and never return.
    std::vector<std::pair<Ref<EffectPool>, Ref<Node>>> _pooled;
    // Effects made for this overlay alone, which are destroyed along with it.
    std::vector<Ref<Node>> _spawned;
};

}  // namespace vellicor::variants
