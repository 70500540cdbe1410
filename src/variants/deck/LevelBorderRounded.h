#pragma once

#include "game/win/LevelBorderBase.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::variants {

// A frame with round corners whose line is equally wide on the screen, however large the picture is shown. It can stay
// around the finished picture.
class LevelBorderRounded : public game::LevelBorderBase, public game::IWinBorder {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelBorderRounded, LevelBorderBase>();
        fields("spriteRenderer", &LevelBorderRounded::_spriteRenderer);
    }

    void Initialize(Camera* camera, Rectangle* windowRoot, std::function<Vec2()> getReferenceResolution,
                    Vec3 initialLevelSize, Node* parent) override;
    void UpdateSize() override;
    void SetBackgroundColor(const Color&) override {}
    void UnInitialize() override;
    void Show() override { LevelBorderBase::Show(); }

    SpriteRenderer* GetSpriteRenderer() override { return _spriteRenderer.Get(); }
    float FrameWidth() override { return BorderWidth; }
    void EnableAutoResize() override;
    void DisableAutoResize() override;

private:
    // In units of the reference resolution. The inner part of the line lies over the picture.
    static constexpr float InnerBorderWidth = 1, BorderWidth = 5, CornerRounding = 8;

    float PixelSize() const;  // of such a unit in the world

    Ref<SpriteRenderer> _spriteRenderer;  // its sprite is one pixel
    Ref<Camera> _camera;
    Ref<Rectangle> _windowRoot;
    std::function<Vec2()> _getReferenceResolution;
    Vec3 _initialLevelSize;
    Ref<Node> _parent;
    std::shared_ptr<Tween> _resizing;
};

}  // namespace vellicor::variants
