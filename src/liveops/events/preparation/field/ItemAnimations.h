#pragma once

#include <memory>

#include "engine/drawing/Material.h"
#include "engine/tween/Sequence.h"

namespace vellicor::preparation {

class EventPreparationItem;

// The ways in which an item comes and goes. The item owns one of the two families.
class EventPreparationItemAnimationBase {
public:
    using Highlight = const std::shared_ptr<Material>&;  // the tint from which an appearing item starts

    explicit EventPreparationItemAnimationBase(EventPreparationItem& item) : _item(item) {}
    virtual ~EventPreparationItemAnimationBase() = default;

    // `playEffect` is called at the moment at which the item's particles should burst.
    virtual Tween::Pointer GetShowTween(Highlight material, float delay, Action playEffect) const = 0;
    virtual Tween::Pointer GetReplaceTween(Highlight material, float delay, Action playEffect) const = 0;
    virtual Tween::Pointer GetHideTween(float delay, Action playEffect) const = 0;  // the item stays, but clear

    // Two plainer styles.
    virtual Tween::Pointer GetSimpleShowTween() const = 0;
    virtual Tween::Pointer GetSimpleHideTween() const = 0;
    virtual Tween::Pointer GetOldShowTween() const = 0;
    virtual Tween::Pointer GetOldHideTween() const = 0;

protected:
    // Fades the picture in or out, from the opposite opacity, whatever it shows before.
    Sequence::Pointer Fade(bool appears, float duration, Ease ease, float delay = 0) const;

    EventPreparationItem& _item;
};

// A thing swells, glints twice and settles.
class EventPreparationItemAnimationObject : public EventPreparationItemAnimationBase {
public:
    using EventPreparationItemAnimationBase::EventPreparationItemAnimationBase;

    Tween::Pointer GetShowTween(Highlight material, float delay, Action playEffect) const override;
    Tween::Pointer GetReplaceTween(Highlight material, float delay, Action playEffect) const override;
    Tween::Pointer GetHideTween(float delay, Action playEffect) const override;
    Tween::Pointer GetSimpleShowTween() const override { return Fade(true, AppearDuration, Ease::OutSine); }
    Tween::Pointer GetSimpleHideTween() const override { return Fade(false, AppearDuration, Ease::OutSine); }
    Tween::Pointer GetOldShowTween() const override { return Blink(true); }
    Tween::Pointer GetOldHideTween() const override { return Blink(false); }

private:
    static constexpr float AppearDuration = 0.4f;

    Sequence::Pointer Swell(const std::shared_ptr<Material>& glint, float delay) const;
    Action RestoringMaterial() const;
    Tween::Pointer Blink(bool appears) const;
};

// A glow or a shade only fades. It keeps its own times, and has no particles.
class EventPreparationItemAnimationLighting : public EventPreparationItemAnimationBase {
public:
    using EventPreparationItemAnimationBase::EventPreparationItemAnimationBase;

    Tween::Pointer GetShowTween(Highlight, float, Action) const override { return Fade(true, 0.5f, Ease::OutSine); }
    Tween::Pointer GetReplaceTween(Highlight, float, Action) const override { return GetShowTween({}, 0, {}); }
    Tween::Pointer GetHideTween(float, Action) const override { return GetOldHideTween(); }
    Tween::Pointer GetSimpleShowTween() const override { return Fade(true, 1, Ease::Unset); }
    Tween::Pointer GetSimpleHideTween() const override { return Fade(false, 1, Ease::Unset); }
    Tween::Pointer GetOldShowTween() const override { return Fade(true, 1, Ease::OutSine, 1); }
    Tween::Pointer GetOldHideTween() const override { return Fade(false, 1, Ease::OutSine, 1); }
};

}  // namespace vellicor::preparation
