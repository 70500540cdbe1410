/*
 * Fades the cover with one tween at a time, ending the one under way before the next begins.
 */
#include "screens/main/LibraryFadeAnimation.h"

namespace vellicor::screens {

void LibraryFadeAnimation::SetCovered(bool isCovered) {
    CompleteFade();
    _fadeImage->SetAlpha(isCovered ? 1 : 0);
}

void LibraryFadeAnimation::Fade(float targetAlpha, Action onComplete) {
    constexpr float FadeDuration = 0.2f;
    CompleteFade();
    _fade = Tween::FadeTo(_fadeImage, targetAlpha, FadeDuration)
                ->SetEase(Ease::InOutSine)
                ->SetLink(this)
                ->OnComplete([this, onComplete = std::move(onComplete)] {
                    // Cleared before the callback: a fade that starts there stores itself in
                    // _fade, and clearing afterwards would lose it.
                    _fade = nullptr;
                    Call(onComplete);
                });
}

// A callback may start another fade.
void LibraryFadeAnimation::CompleteFade() {
    while (Tween::Pointer fade = std::exchange(_fade, nullptr)) fade->Kill(true);
}

}  // namespace vellicor::screens
