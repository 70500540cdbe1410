/*
 * Gives each state of a level miniature its own view class: loading, locked with or without the
 * picture, available, completed. A press reaches the common base, which passes a scale to its
 * press tween; the preview layer adds the picture, and the concrete views hand numbers, progress
 * and animations on to the components that they refer to. The two interfaces at the top let a
 * caller start an animation without knowing which view carries it out. Those references are filled
 * through Describe and are used without a null check, so they must be bound before a setter or an
 * animation is called.
 */
#pragma once

#include "engine/drawing/Material.h"
#include "screens/main/miniature/LevelMiniatureAnimations.h"
#include "screens/main/miniature/MiniatureProgressSetter.h"

namespace vellicor::screens {

// Implemented by the completed view alone. The parent comes by reference, so a caller must have a
// rectangle for the animation before it asks for one.
class ICompletedAnimatable {
public:
    virtual ~ICompletedAnimatable() = default;
    virtual void StartCompletedAnimation(Rectangle& animationParent) = 0;
};

class IUnlockAnimatable {
public:
    virtual ~IUnlockAnimatable() = default;
    virtual void StartUnlockAnimation(float delay, bool showParticles) = 0;
};

struct MiniatureLevelNumberUtils {
    // Shows the number of the level at this index, in white.
    static void SetLevelNumber(Text& text, int indexInScroll);
};

// What a miniature shows in one of its states. It is stretched over the miniature, which passes presses on to it.
class MiniatureStateViewBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<MiniatureStateViewBase, Component>(); }

    // Press and release pass fixed values, not factors on the last one: two presses in a row ask
    // for 0.95 twice, not for 0.9025, and a release asks for 1 whatever came before.
    void OnPointerDown() { PressTo(0.95f); }
    void OnPointerUp() { PressTo(1); }
    void OnDisabled() override;

private:
    void PressTo(float scale);

    Tween::Pointer _press;
};

class LoadingMiniatureStateView : public MiniatureStateViewBase {
public:
    static void Describe(auto& fields) { fields.template Class<LoadingMiniatureStateView, MiniatureStateViewBase>(); }
};

// Base of the states that show the level's preview.
class PreviewMiniatureStateView : public MiniatureStateViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<PreviewMiniatureStateView, MiniatureStateViewBase>();
        fields("previewImage", &PreviewMiniatureStateView::_previewImage);
    }

    void SetSprite(std::shared_ptr<Sprite> sprite);

private:
    Ref<Image> _previewImage;  // its material gives it the look of the state
};

// Shows the picture as well as the number, which it sets through the same helper as the available
// view, so a change to the helper changes both.
class LockedDefaultMiniatureStateView : public PreviewMiniatureStateView {
public:
    static void Describe(auto& fields) {
        fields.template Class<LockedDefaultMiniatureStateView, PreviewMiniatureStateView>();
        fields("levelNumberText", &LockedDefaultMiniatureStateView::_levelNumberText);
    }

    void SetLevelNumber(int index) { MiniatureLevelNumberUtils::SetLevelNumber(*_levelNumberText, index); }

private:
    Ref<Text> _levelNumberText;
};

// A locked level that gives nothing of its picture away.
class LockedStubMiniatureStateView : public MiniatureStateViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<LockedStubMiniatureStateView, MiniatureStateViewBase>();
        fields("levelNumberText", &LockedStubMiniatureStateView::_levelNumberText);
        fields("levelNumberColorPhone", &LockedStubMiniatureStateView::_levelNumberColorPhone);
        fields("levelNumberColorTablet", &LockedStubMiniatureStateView::_levelNumberColorTablet);
    }

    // Unlike the other number setters this one is not a plain call to the shared helper, as this
    // state has two colour keys of its own.
    void SetLevelNumber(int index);

private:
    Ref<Text> _levelNumberText;
    std::string _levelNumberColorPhone, _levelNumberColorTablet;  // keys of the theme
};

class AvailableMiniatureStateView : public PreviewMiniatureStateView, public IUnlockAnimatable {
public:
    static void Describe(auto& fields) {
        fields.template Class<AvailableMiniatureStateView, PreviewMiniatureStateView>();
        fields("progressSetter", &AvailableMiniatureStateView::_progressSetter);
        fields("levelNumberText", &AvailableMiniatureStateView::_levelNumberText);
        fields("animations", &AvailableMiniatureStateView::_animations);
    }

    void SetLevelNumber(int index) { MiniatureLevelNumberUtils::SetLevelNumber(*_levelNumberText, index); }
    void SetProgress(int progress) { _progressSetter->SetProgress(progress, false); }
    void StartUnlockAnimation(float delay, bool showParticles) override {
        _animations->StartUnlockAnimation(delay, showParticles);
    }
    // This replaces the base's OnDisabled, so the base's own handling runs only where the body
    // calls it by name.
    void OnDisabled() override;

private:
    Ref<MiniatureProgressSetter> _progressSetter;
    Ref<Text> _levelNumberText;
    Ref<LevelMiniatureAnimations> _animations;
};

class CompletedMiniatureStateView : public PreviewMiniatureStateView, public ICompletedAnimatable {
public:
    static void Describe(auto& fields) {
        fields.template Class<CompletedMiniatureStateView, PreviewMiniatureStateView>();
        fields("progressSetter", &CompletedMiniatureStateView::_progressSetter);
        fields("animations", &CompletedMiniatureStateView::_animations);
    }

    // Passes true where the available view passes false; the call to the progress setter is
    // otherwise the same in both states.
    void SetProgress(int progress) { _progressSetter->SetProgress(progress, true); }
    void StartCompletedAnimation(Rectangle& parent) override { _animations->StartCompletedAnimation(parent); }
    void OnDisabled() override;

private:
    Ref<MiniatureProgressSetter> _progressSetter;
    Ref<LevelMiniatureAnimations> _animations;
};

}  // namespace vellicor::screens
