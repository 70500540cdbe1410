/*
 * Ties a camera to the renderer's list while it is enabled, and converts points between pixels,
 * the viewport and the world. The conversions build on each other: PixelSize gives the aspect,
 * which with the size gives ViewSize, and the screen pair only adds a factor of PixelSize to the
 * viewport pair. Setters store first, then report the change to the application.
 */
#include "engine/drawing/Camera.h"

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/drawing/Renderer.h"

namespace vellicor::engine {

Camera* Camera::Main() {
    for (Camera* camera : App().GetRenderer().Cameras()) {
        if (!camera->_target) return camera;
    }
    return nullptr;
}

void Camera::OnEnabled() {
    App().GetRenderer().AddCamera(this);
}

void Camera::OnDisabled() {
    App().GetRenderer().RemoveCamera(this);
}

void Camera::SetSize(float size) {
    _size = size;
    App().MarkChanged();
}

void Camera::SetBackground(const Color& color) {
    _background = color;
    App().MarkChanged();
}

void Camera::SetClears(bool clears) {
    _clears = clears;
    App().MarkChanged();
}

void Camera::SetTarget(std::shared_ptr<Texture> target) {
    // Comes before the move, so a refused texture leaves the old target in place.
    if (target && !target->IsTarget())
        throw std::invalid_argument("a camera draws into textures of Texture::MakeTarget");
    _target = std::move(target);
    App().MarkChanged();
}

void Camera::Render() {
    App().GetRenderer().DrawCamera(*this);
}

Vec2 Camera::PixelSize() const {
    if (_target) return _target->Size();
    const DeviceProfile& device = App().Device();
    return {static_cast<float>(device.Width), static_cast<float>(device.Height)};
}

float Camera::Aspect() const {
    Vec2 pixels = PixelSize();
    return pixels.x / pixels.y;
}

// With a size of 5 and 1920 by 1080 pixels this is about 17.8 by 10.
Vec2 Camera::ViewSize() const {
    return {_size * 2 * Aspect(), _size * 2};
}

Area Camera::View() const {
    Vec2 center = GetNode()->WorldPosition().XY(), half = ViewSize() / 2;
    return Area::Of(center - half, center + half);
}

// Only the place and the turn of the node count: a camera has no scale.
Vec3 Camera::ViewportToWorld(Vec2 point) const {
    // Measured from the middle: in a view of 16 by 10, (1, 0.5) becomes (8, 0), which the node's
    // rotation then turns.
    Vec2 offset = (point - Vec2{0.5f, 0.5f}) * ViewSize();
    Vec3 world = GetNode()->WorldPosition() + GetNode()->WorldRotation() * Vec3(offset);
    return {world.x, world.y, 0};
}

Vec2 Camera::WorldToViewport(Vec3 point) const {
    // Takes off the place before the turn, the reverse order of ViewportToWorld.
    Vec3 offset = GetNode()->WorldRotation().Inverse() * (point - GetNode()->WorldPosition());
    return offset.XY() / ViewSize() + Vec2{0.5f, 0.5f};
}

Vec3 Camera::ScreenToWorld(Vec2 pixel) const {
    return ViewportToWorld(pixel / PixelSize());
}

Vec2 Camera::WorldToScreen(Vec3 point) const {
    return WorldToViewport(point) * PixelSize();
}

}  // namespace vellicor::engine
