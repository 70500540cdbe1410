#include "engine/drawing/Renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/Scenes.h"
#include "engine/drawing/Batcher.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/platform/Window.h"

namespace vellicor::engine {

Renderer::Renderer()
    : _contextLife(std::make_shared<bool>(true)),
      _list(std::make_unique<DrawingList>()),
      _programs(std::make_unique<Programs>()),
      _batcher(std::make_unique<Batcher>()),
      _spriteMaterial(Material::Make("Sprites/Default")),
      _textMaterial(Material::Make("Text/DistanceField")),
      _particleMaterial(Material::Make("Mobile/Particles/Alpha Blended")) {}

Renderer::~Renderer() {
    *_contextLife = false;
}

void Renderer::MarkOrderChanged() {
    _orderChanged = true;
    App().MarkChanged();
}

const DrawingList& Renderer::InOrder() {
    if (_orderChanged) {
        _orderChanged = false;
        _list->Build({App().GetScenes().Root(), App().GetScenes().PersistentRoot()});
    }
    return *_list;
}

void Renderer::AddCamera(Camera* camera) {
    auto place = std::ranges::upper_bound(_cameras, camera->Depth(), {}, [](Camera* other) { return other->Depth(); });
    _cameras.insert(place, camera);
    App().MarkChanged();
}

void Renderer::RemoveCamera(Camera* camera) {
    std::erase(_cameras, camera);
    App().MarkChanged();
}

void Renderer::Run() {
    if (_paused || _drawnChanges == App().Changes() || App().GetWindow().IsMinimised()) return;
    Draw();
    _programs->PrepareNext();
    App().GetWindow().Present();
}

void Renderer::Draw() {
    // What is marked meanwhile, by a text whose letters are new, is drawn next time.
    uint64_t changes = App().Changes();
    _figures = {};
    ++_drawnFrames;
    InOrder();
    _list->RefreshGroups();
    for (bool toScreen : {false, true}) {  // what was drawn into textures shows on the screen at once
        for (size_t i = 0; i < _cameras.size(); ++i) {
            if (toScreen == !_cameras[i]->Target()) DrawCamera(*_cameras[i]);
        }
    }
    DrawOverlays();
    _drawnChanges = changes;
}

std::shared_ptr<Texture> Renderer::TakePicture() {
    const DeviceProfile& device = App().Device();
    if (App().GetWindow().IsMinimised()) return nullptr;
    Draw();
    App().MarkChanged();  // it isn't presented
    std::shared_ptr<Texture> picture = Texture::MakeTarget(device.Width, device.Height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, picture->Framebuffer());
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, device.Width, device.Height, 0, 0, device.Width, device.Height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return picture;
}

namespace {

void Prepare(Vec2 pixels, unsigned framebuffer, const Color* background) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, static_cast<GLsizei>(pixels.x), static_cast<GLsizei>(pixels.y));
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(0xFF);
    glClearStencil(0);
    GLbitfield cleared = GL_STENCIL_BUFFER_BIT;
    if (background) {
        float alpha = background->a;
        glClearColor(background->r * alpha, background->g * alpha, background->b * alpha, alpha);
        cleared |= GL_COLOR_BUFFER_BIT;
    }
    glClear(cleared);
}

}  // namespace

void Renderer::DrawCamera(Camera& camera) {
    Vec2 pixels = camera.PixelSize();
    if (pixels.x <= 0 || pixels.y <= 0) return;
    if (camera.Target() && !camera.Target()->Id()) return;
    InOrder();
    _list->RefreshGroups();
    Prepare(pixels, camera.Target() ? camera.Target()->Framebuffer() : 0,
            camera.Clears() ? &camera.Background() : nullptr);

    Batcher::Pass pass;
    pass.Through = &camera;
    pass.Layers = camera.Layers();
    Vec2 half = camera.ViewSize() / 2;
    Quat turn = camera.GetNode()->WorldRotation();
    Vec3 right = turn * Vec3(1, 0), up = turn * Vec3(0, 1), place = camera.GetNode()->WorldPosition();
    pass.View.Axes = {right.x / half.x, up.x / half.y, right.y / half.x, up.y / half.y};
    pass.View.Origin = {-(right.x * place.x + right.y * place.y) / half.x, -(up.x * place.x + up.y * place.y) / half.y};
    Vec2 reach{std::abs(right.x) * half.x + std::abs(up.x) * half.y,
               std::abs(right.y) * half.x + std::abs(up.y) * half.y};
    pass.Seen = Area::Of(place.XY() - reach, place.XY() + reach);
    _batcher->Draw(*_list, pass, *_programs, _figures);
    if (camera.Target()) glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void Renderer::DrawOverlays() {
    bool any = std::ranges::any_of(_list->Items, [](const DrawingList::Item& item) {
        return item.Root && item.Root->Mode() == CanvasMode::Overlay;
    });
    bool cleared = std::ranges::any_of(_cameras, [](Camera* camera) { return !camera->Target(); });
    if (!any && cleared) return;
    const DeviceProfile& device = App().Device();
    Vec2 pixels{static_cast<float>(device.Width), static_cast<float>(device.Height)};
    Prepare(pixels, 0, cleared ? nullptr : &Black);
    Batcher::Pass pass;
    pass.Seen = {0, 0, pixels.x, pixels.y};
    pass.View = {{2 / pixels.x, 0, 0, 2 / pixels.y}, {-1, -1}};
    _batcher->Draw(*_list, pass, *_programs, _figures);
}

}  // namespace vellicor::engine
