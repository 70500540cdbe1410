/*
 * Declares the press animation of an item and the settings asset that it reads. Pointer events
 * start the tweens, while enabling and disabling set the normal scale directly. Items without an
 * asset get one with the default values below.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "engine/input/PointerEvent.h"
#include "engine/tween/Tween.h"
#include "ui/controls/Curves.h"

namespace vellicor::screens {

// Durations, scales and curve of a press, kept apart from the component so that items can share
// them.
class ItemPressAnimationSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<ItemPressAnimationSettings, Asset>();
        fields("duration", &ItemPressAnimationSettings::Duration);
        fields("durationBack", &ItemPressAnimationSettings::DurationBack);
        fields("unpressedScale", &ItemPressAnimationSettings::UnpressedScale);
        fields("pressedScale", &ItemPressAnimationSettings::PressedScale);
        fields("defaultCurve", &ItemPressAnimationSettings::DefaultCurve);
    }

    // In seconds: the first for the press, the second for the release.
    float Duration = 0.1f, DurationBack = 0.1f;
    // Factors for x and y that replace the node's scale and don't multiply it, so an item whose
    // own size isn't 1 needs its own UnpressedScale.
    float UnpressedScale = 1, PressedScale = 0.97f;
    Curve DefaultCurve = ui::Curves::Default();
};

// Shrinks an item a little while a finger is on it. A mirrored item stays mirrored.
class ItemPressAnimation : public Component, public IPointerDownHandler, public IPointerUpHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<ItemPressAnimation, Component>();
        fields("animationRect", &ItemPressAnimation::_animationRect);
        fields("settings", &ItemPressAnimation::_settings);
    }

    void SetStateNormal();

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnCreated() override;
    void OnEnabled() override { SetStateNormal(); }
    // An item disabled during a press would otherwise keep its pressed size.
    void OnDisabled() override { SetStateNormal(); }

private:
    Vec3 ScaleOf(float scale) const;
    void ScaleTo(float scale, float seconds);

    Ref<Rectangle> _animationRect;                          // its own unless set
    std::shared_ptr<ItemPressAnimationSettings> _settings;  // the defaults unless set
    Tween::Pointer _currentTween;
};

}  // namespace vellicor::screens
