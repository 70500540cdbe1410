#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/TextForms.h"
#include "engine/drawing/Texture.h"

namespace vellicor::engine {

// An orthographic camera that sees an area of twice `Size` units in height around its node. It draws to the screen, or
// into a texture that can then be shown like any picture.
class Camera : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<Camera, Component>();
        fields("size", &Camera::_size);
        fields("background", &Camera::_background);
        fields("clears", &Camera::_clears);
        fields("depth", &Camera::_depth);
        fields("layers", &Camera::_layers);
        fields("target", &Camera::_target);
    }

    // Returns the first camera that draws to the screen, or null if the scene has no such camera.
    static Camera* Main();

    float Size() const { return _size; }  // half the height that it sees
    void SetSize(float size);
    const Color& Background() const { return _background; }
    void SetBackground(const Color& color);
    bool Clears() const { return _clears; }
    void SetClears(bool clears);          // false draws over what is there
    int Depth() const { return _depth; }  // lower ones draw first
    // A node is drawn if the bit of its layer is set.
    unsigned Layers() const { return _layers; }

    const std::shared_ptr<Texture>& Target() const { return _target; }  // null means the screen
    void SetTarget(std::shared_ptr<Texture> target);
    // Draws into its target now, also while disabled.
    void Render();

    Vec2 PixelSize() const;  // of the screen or the target
    float Aspect() const;    // width to height
    Vec2 ViewSize() const;   // in the world's units
    Area View() const;       // in the world, for a camera that isn't turned

    // Pixels and viewport (0..1) have their origin at the lower left. Points come back at the depth of the world's 0.
    Vec3 ScreenToWorld(Vec2 pixel) const;
    Vec2 WorldToScreen(Vec3 point) const;
    Vec3 ViewportToWorld(Vec2 point) const;
    Vec2 WorldToViewport(Vec3 point) const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    float _size = 5;
    Color _background{0, 0, 0, 1};
    bool _clears = true;
    int _depth = 0;
    unsigned _layers = ~0u;
    std::shared_ptr<Texture> _target;
};

}  // namespace vellicor::engine
