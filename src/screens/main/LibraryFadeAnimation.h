#pragma once

#include "engine/drawing/Image.h"
#include "engine/tween/Tween.h"

namespace vellicor::screens {

// A cover over a menu screen, from under which the screen appears and under which it vanishes.
class LibraryFadeAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LibraryFadeAnimation, Component>();
        fields("fadeImage", &LibraryFadeAnimation::_fadeImage);
    }

    // A fade that still runs jumps to its end first, and its callback runs.
    void PlayShow(Action onComplete) { Fade(0, std::move(onComplete)); }
    void PlayHide(Action onComplete) { Fade(1, std::move(onComplete)); }
    void SetCovered(bool isCovered);  // at once

private:
    void Fade(float targetAlpha, Action onComplete);
    void CompleteFade();

    Ref<Image> _fadeImage;
    Tween::Pointer _fade;
};

}  // namespace vellicor::screens
