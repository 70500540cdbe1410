/*
 * Supplies the curve that window transitions share, and the fade of a dimming image, used both by
 * sliding windows and by the background of modals.
 */
#include "ui/windows/transitions/TransitionWindow.h"

#include "engine/tween/Tween.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui {

const Curve& TransitionCurve() {
    return Curves::Default();
}

void PlayBlackout(Image& image, JexoTransitionType type, float duration, const Curve& curve, bool staysOn) {
    if (type != JexoTransitionType::Forward && type != JexoTransitionType::Back) throw std::out_of_range("type");
    bool isForward = type == JexoTransitionType::Forward;
    image.GetNode()->SetActive(true);  // which may give it the theme's colour
    // Read after switching on, since that may change the colour. An image at 0.6 fades from 0 to
    // 0.6 going forward, and from 0.6 to 0 going back.
    float alpha = image.Alpha();
    if (isForward) image.SetAlpha(0);
    Tween::FadeTo(&image, isForward ? alpha : 0, duration)
        ->SetEase(curve)
        ->SetUnscaled()
        ->SetLink(&image)
        ->OnComplete(&image, [image = &image, alpha, isOff = !(isForward && staysOn)] {
            // After Back the image stands at 0; without this the next Forward would read 0 as its
            // target and show nothing.
            image->SetAlpha(alpha);
            if (isOff) image->GetNode()->SetActive(false);
        });
}

void TransitionWindowBehaviour::PlayContentBlackoutFade(JexoTransitionType type, float duration, const Curve& curve) {
    PlayBlackout(*_contentBlackout, type, duration, curve, false);
}

void TransitionWindowBehaviour::DisableBlackout() {
    _contentBlackout->GetNode()->SetActive(false);
}

}  // namespace vellicor::ui
