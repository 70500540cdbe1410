#pragma once

#include "engine/Event.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Particles.h"
#include "engine/tween/Tween.h"

namespace vellicor::engine {
class Template;
}
namespace vellicor::game {
class DraggablePiece;
}

namespace vellicor::variants {

// A beam of light that rises from a piece towards its place, with a glow at its foot and stars along it.
class HintLightsAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<HintLightsAnimation, Component>();
        fields("sheen", &HintLightsAnimation::_sheen);
        fields("light", &HintLightsAnimation::_light);
        fields("stars", &HintLightsAnimation::_stars);
        fields("group", &HintLightsAnimation::_group);
    }

    // Creates the lights beside the piece in its parent, at this sorting order. A hundred units of the template measure
    // one unit of the world on every device, since the beam's length is given in those.
    static HintLightsAnimation& CreateFor(game::DraggablePiece& piece, const Template& lights, int sortingOrder);

    Event<> Ticked;  // every frame

    Image* Sheen() const { return _sheen.Get(); }
    Image* Light() const { return _light.Get(); }
    Particles* Stars() const { return _stars.Get(); }

    // A zero direction keeps the beam's angle. The length becomes its vertical scale.
    void PointTo(Vec3 direction, float length);
    void Play();
    void Show();
    void Hide(Action onComplete);
    // Hides the lights, destroys them, and then calls back.
    void Dismiss(Action onGone = {});

    void OnLateUpdate() override { Ticked(); }

private:
    Tween::Pointer Fade(float alpha);

    // Each part may be missing.
    Ref<Image> _sheen, _light;
    Ref<Particles> _stars;
    Ref<CanvasGroup> _group;

    Tween::Pointer _fade;
    std::optional<float> _sheenBaseAlpha;
};

}  // namespace vellicor::variants
