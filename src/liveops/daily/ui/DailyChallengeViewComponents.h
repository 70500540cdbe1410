#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "presentation/themes/ThemedComponent.h"
#include "ui/controls/Curves.h"
#include "ui/controls/JexoAnimatedButton.h"
#include "ui/effects/MeshEffect.h"
#include "ui/effects/ParticleSystemScaleSetter.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::engine {
class Template;
}

// The small components of the daily challenge's templates.
namespace vellicor::daily {

// Replaces a graphic by the ellipse within its rectangle, with a gradient from top to bottom.
class DailyChallengeCircleMeshEffect : public ui::MeshEffect {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCircleMeshEffect;
        fields.template Class<Self, MeshEffect>();
        fields("topColor", &Self::TopColor);
        fields("bottomColor", &Self::BottomColor);
        fields("pointsCount", &Self::PointsCount);
        fields("verticalMaximum", &Self::VerticalMaximum);
    }

    Color TopColor, BottomColor;
    int PointsCount = 72;       // unless it is a multiple of 4, the graphic keeps its own mesh
    float VerticalMaximum = 1;  // the ellipse is cut off above this share of its height

    void ChangeMesh(Mesh& mesh) override;
};

// Gives that ellipse its colours by theme keys.
class DailyThemedMeshEffectColor : public presentation::ThemedComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyThemedMeshEffectColor, ThemedComponent>();
        fields("meshEffect", &DailyThemedMeshEffectColor::MeshEffect);
        fields("top", &DailyThemedMeshEffectColor::ColorKeyTop);
        fields("bottom", &DailyThemedMeshEffectColor::ColorKeyBottom);
    }

    Ref<DailyChallengeCircleMeshEffect> MeshEffect;  // by default the one on this node
    std::string ColorKeyTop, ColorKeyBottom;

protected:
    void OnInitialize() override;
    void OnApply() override;
};

// Slides down into its place when it starts, also while the game is paused.
class DailyChallengeMovingObject : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeMovingObject, Component>();
        fields("delay", &DailyChallengeMovingObject::_delay);
        fields("time", &DailyChallengeMovingObject::_time);
        fields("offset", &DailyChallengeMovingObject::_offset);
        fields("curve", &DailyChallengeMovingObject::_curve);
    }

    void OnStarted() override;

private:
    float _delay = 0.3f, _time = 1;
    float _offset = 300;
    Curve _curve = ui::Curves::Default();
};

// Gives another rectangle the placement of this one.
class DailyChallengeRectDuplication : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeRectDuplication, Component>();
        fields("currentRect", &DailyChallengeRectDuplication::_currentRect);
        fields("targetRect", &DailyChallengeRectDuplication::_targetRect);
    }

    void OnStarted() override { OnResized(); }
    void OnResized() override;

private:
    Ref<Rectangle> _currentRect, _targetRect;
};

// The switches of a run that takes screenshots.
struct DailyChallengeScreencastSettings {
    static DailyChallengeScreencastSettings& Instance();

    bool IsScreencast = false;  // popups come and go without their animation
};

// Lets a popup spring up over a dimmed screen, and shrink away again.
class PopupDefaultAnimation : public Component, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<PopupDefaultAnimation, Component>();
        fields("showCurve", &PopupDefaultAnimation::_showCurve);
        fields("hideCurve", &PopupDefaultAnimation::_hideCurve);
        fields("background", &PopupDefaultAnimation::_background);
        fields("content", &PopupDefaultAnimation::_content);
    }

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

private:
    Sequence::Pointer Begin();

    Curve _showCurve = ui::Curves::FastOvershoot(), _hideCurve = ui::Curves::SteepInOut();
    Ref<Image> _background;
    Ref<CanvasGroup> _content;
    Sequence::Pointer _sequence;
};

// Makes a popover as high as its text whenever it appears.
class DailyChallengePopoverLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengePopoverLayoutController;
        fields.template Class<Self, Component>();
        fields("content", &Self::_content);
        fields("text", &Self::_text);
        fields("paddingLeft", &Self::_paddingLeft);
        fields("paddingTop", &Self::_paddingTop);
    }

    void OnEnabled() override;

private:
    Ref<Rectangle> _content;
    Ref<Text> _text;
    float _paddingLeft = 16, _paddingTop = 8;
};

// A button whose label is only as wide as its words, so that something can stand right beside them.
class DailyChallengeAnimatedButton : public ui::JexoAnimatedButton {
public:
    static void Describe(auto& fields) { fields.template Class<DailyChallengeAnimatedButton, JexoAnimatedButton>(); }

    void UpdateLayout() override;
};

// Lets confetti fall from the upper edge of its rectangle.
class DailyChallengeParticles : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeParticles, Component>();
        fields("portrait", &DailyChallengeParticles::_portrait);
        fields("landscape", &DailyChallengeParticles::_landscape);
    }

    void Play();  // does nothing until Clear, once it has played
    void Hide();  // for a turn of the screen, which the effect was not made for
    void Clear();

    void OnDestroyed() override { Clear(); }

private:
    std::shared_ptr<Template> _portrait, _landscape;
    Ref<ui::ParticleSystemScaleSetter> _instance;  // it stands in the world, outside this tree
};

}  // namespace vellicor::daily
