/*
 * Sets out what a modal transition may ask of a window, and implements it over a content
 * rectangle, a background, two blackouts and a mask. ModalWindowTransition moves the content
 * itself and calls the fades and switches around that movement. A Forward fade brings darkness in
 * and a Back fade takes it away. The transition looks windows up by the interface, so it doesn't
 * depend on the behaviour class.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Mask.h"
#include "ui/windows/transitions/TransitionWindow.h"

namespace vellicor::ui {

// A panel over a dimmed background, as ModalWindowTransition moves it.
class IAnimatedModalWindow {
public:
    virtual ~IAnimatedModalWindow() = default;
    // Where this is null, ContentOf falls back to the rectangle of the whole window.
    virtual Rectangle* GetContent() = 0;
    virtual void PlayBackgroundFade(JexoTransitionType type, float duration, const Curve& curve) = 0;
    virtual void DisableBackground() = 0;
    virtual void EnableBackground() = 0;
    virtual void PlayModalFullBlackout(JexoTransitionType type, float duration, const Curve& curve) = 0;
    virtual void PlayModalContentBlackout(JexoTransitionType type, float duration, const Curve& curve) = 0;
    // Switched on for the length of a Change slide and off again when that slide ends.
    virtual void SetMask(bool isOn) = 0;
};

class ModalWindowBehaviour : public Component, public IAnimatedModalWindow {
public:
    static void Describe(auto& fields) {
        fields.template Class<ModalWindowBehaviour, Component>();
        fields("content", &ModalWindowBehaviour::_contentRect);
        fields("contentBlackout", &ModalWindowBehaviour::_modalContentBlackoutCanvasGroup);
        fields("fullBlackout", &ModalWindowBehaviour::_modalFullBlackoutCanvasGroup);
        fields("background", &ModalWindowBehaviour::_background);
        fields("mask", &ModalWindowBehaviour::_mask);
        fields("maskGraphic", &ModalWindowBehaviour::_maskGraphic);
    }

    Rectangle* GetContent() override { return _contentRect.Get(); }
    void PlayBackgroundFade(JexoTransitionType type, float duration, const Curve& curve) override;
    void DisableBackground() override { _background->GetNode()->SetActive(false); }
    void EnableBackground() override { _background->GetNode()->SetActive(true); }
    void PlayModalFullBlackout(JexoTransitionType type, float duration, const Curve& curve) override;
    void PlayModalContentBlackout(JexoTransitionType type, float duration, const Curve& curve) override;
    void SetMask(bool isOn) override;

    void OnDisabled() override;  // back to how an uncovered modal looks

private:
    Ref<Rectangle> _contentRect;
    // The first darkens a modal that is being replaced (Change), the second a modal that stays
    // beneath a new one (New).
    Ref<CanvasGroup> _modalContentBlackoutCanvasGroup, _modalFullBlackoutCanvasGroup;
    Ref<Image> _background;
    // The mask and its graphic are each optional; SetMask switches whichever is set.
    Ref<Mask> _mask;
    Ref<Graphic> _maskGraphic;
};

}  // namespace vellicor::ui
