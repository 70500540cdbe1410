#pragma once

#include "app/common/SceneSingleton.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Tween.h"

namespace vellicor::screens {

// Paper over the whole game scene, which covers the board as it goes. It fades the image on its own node.
class FadedPaper : public app::SceneSingleton<FadedPaper> {
public:
    static void Describe(auto& fields) { fields.template Class<FadedPaper, SceneSingleton>(); }

    // Each call replaces a running fade, whose callback is dropped.
    void Show(float duration, Action onComplete = {}) { Fade(0, 1, duration, Ease::OutSine, std::move(onComplete)); }
    void Hide(float duration, Action onComplete = {}) { Fade(1, 0, duration, Ease::InSine, std::move(onComplete)); }

private:
    void Fade(float from, float to, float duration, Ease ease, Action onComplete) {
        SafeKill(_tweener);
        _tweener = Tween::Value(from, to, duration, [image = Ref(Get<Image>())](float alpha) { image->SetAlpha(alpha); })
                       ->SetEase(ease)
                       ->SetLink(this)
                       ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
    }

    Tween::Pointer _tweener;
};

}  // namespace vellicor::screens
