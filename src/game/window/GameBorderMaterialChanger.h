#pragma once

#include "engine/drawing/Drawable.h"
#include "engine/tween/Ease.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::game {

// Fades the material of a frame by its own value for that.
class GameBorderMaterialChanger : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameBorderMaterialChanger, Component>();
        fields("renderer", &GameBorderMaterialChanger::_renderer);
        fields("ease", &GameBorderMaterialChanger::_ease);
    }

    void ChangeAlpha(float targetAlpha, float duration);
    void SetAlpha(float alpha);

    void OnDestroyed() override;

private:
    Ref<Drawable> _renderer;
    Ease _ease = Ease::InOutCubic;
    std::shared_ptr<Tween> _alphaTween;
};

}  // namespace vellicor::game
