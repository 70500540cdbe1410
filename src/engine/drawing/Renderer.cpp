/*
 * Decides when a frame is needed and draws it: cameras with a target first, then those for the
 * screen, then the overlay canvases. `Run` compares the application's change count with the one
 * last drawn and presents the result; `Draw` does the work through the batcher. `TakePicture` runs
 * the same drawing but sets `_picture`, which `Screen` then returns in place of the window.
 */
#include "engine/drawing/Renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/Scenes.h"
#include "engine/drawing/Batcher.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/TextureLoader.h"
#include "engine/platform/Window.h"

namespace vellicor::engine {

namespace {

void Prepare(Vec2 pixels, unsigned framebuffer, const Color* background) {
    Window& window = App().GetWindow();
    window.OpenGraphics();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(framebuffer ? 0 : window.MarginX(), framebuffer ? 0 : window.MarginY(), static_cast<GLsizei>(pixels.x),
               static_cast<GLsizei>(pixels.y));
    // glClear obeys the scissor and the write masks, so both are reset before it.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(0xFF);
    glClearStencil(0);
    GLbitfield cleared = GL_STENCIL_BUFFER_BIT;
    if (background) {
        float alpha = background->a;
        // Premultiplied like the shaders' output: (1, 0.5, 0) at alpha 0.5 is cleared as (0.5,
        // 0.25, 0, 0.5).
        glClearColor(background->r * alpha, background->g * alpha, background->b * alpha, alpha);
        cleared |= GL_COLOR_BUFFER_BIT;
    }
    glClear(cleared);
}

// Darkens what the device leaves free of the window.
void ClearMargins() {
    const Window& window = App().GetWindow();
    const int x = window.MarginX(), y = window.MarginY();
    if (x == 0 && y == 0) return;
    const int right = x + window.Device().Width, top = y + window.Device().Height;
    const int width = right + x + 1, height = top + y + 1;  // an odd pixel goes to the far side
    // Each is x, y, width, height for glScissor. With a margin of 100 and a device 800 wide, the
    // right strip starts at 900; its width of 1001 reaches past the window, where nothing is
    // drawn.
    const int margins[4][4] = {{0, 0, x, height}, {right, 0, width, height}, {0, 0, width, y}, {0, top, width, height}};
    glEnable(GL_SCISSOR_TEST);
    glClearColor(0.16f, 0.13f, 0.11f, 1);
    for (const auto& margin : margins) {
        glScissor(margin[0], margin[1], margin[2], margin[3]);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glDisable(GL_SCISSOR_TEST);
}

// A window shows no transparency, whatever was blended into it.
void MakeOpaque(unsigned framebuffer) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glDisable(GL_SCISSOR_TEST);
    // Lets the clear touch alpha alone. The mask stays like this until `Prepare` opens it again.
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

// Making a target of the screen's size takes longer than a frame, so those that nobody holds any more are used again.
struct ScreenPictures {
    std::vector<std::shared_ptr<Texture>> Made;

    std::shared_ptr<Texture> Take(int width, int height) {
        std::erase_if(Made, [&](const auto& made) {
            return !made->IsTarget() || made->IsReadable() || made->Width() != width || made->Height() != height;
        });
        std::shared_ptr<Texture> spare;
        std::erase_if(Made, [&](const auto& made) {
            // A count of 1 means that only this list holds it. It must be read before `spare`
            // takes a copy. With A still held elsewhere and B and C free, B is returned, A stays
            // and C is dropped.
            const bool isSpare = made.use_count() == 1;
            if (isSpare && !spare) spare = made;
            return isSpare && spare != made;
        });
        return spare ? spare : Made.emplace_back(Texture::MakeTarget(width, height));
    }
};

}  // namespace

Renderer::Renderer()
    : _contextLife(std::make_shared<bool>(true)),
      _list(std::make_unique<DrawingList>()),
      _programs(std::make_unique<Programs>()),
      _batcher(std::make_unique<Batcher>()),
      _spriteMaterial(Material::Make("Sprites/Default")),
      _textMaterial(Material::Make("Text/DistanceField")),
      _particleMaterial(Material::Make("Mobile/Particles/Alpha Blended")) {}

// The body runs before the members are destroyed, so holders of the flag see false before the
// programs and materials go.
Renderer::~Renderer() {
    *_contextLife = false;
}

void Renderer::MarkOrderChanged() {
    _orderChanged = true;
    App().MarkChanged();
}

const DrawingList& Renderer::InOrder() {
    if (_orderChanged) {
        // Lowered before building, so a mark made during the build leads to another one.
        _orderChanged = false;
        _list->Build({App().GetScenes().Root(), App().GetScenes().PersistentRoot()});
    }
    return *_list;
}

void Renderer::AddCamera(Camera* camera) {
    // Goes behind cameras of equal depth, so those keep the order in which they were added. The
    // depth is read here once; a later change doesn't move the camera.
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
    // With nothing to show, returns before `Prepare` would open the graphics.
    if (!App().GetWindow().HasGraphics() && _cameras.empty() && InOrder().Items.empty()) return;
    TextureLoader& textures = App().Shared<TextureLoader>();
    // Leaves `_drawnChanges` alone, so the next call tries again.
    if (textures.IsBusy()) return;
    const bool isWhole = textures.DrawWhatIsThere([this] { Draw(); });
    _programs->PrepareNext();
    // `Draw` has already noted the changes as drawn; without a new mark the next call would stop
    // at once and this frame would never be presented.
    if (!isWhole) return App().MarkChanged();
    App().GetWindow().Present();
}

void Renderer::Draw() {
    // What is marked meanwhile, by a text whose letters are new, is drawn next time.
    uint64_t changes = App().Changes();
    _figures = {};
    ++_drawnFrames;
    _lastDrawnFrame = App().GetClock().FrameCount();
    InOrder();
    _list->RefreshGroups();
    for (bool toScreen : {false, true}) {  // what was drawn into textures shows on the screen at once
        for (size_t i = 0; i < _cameras.size(); ++i) {
            // The first round takes cameras with a target, the second those without.
            if (toScreen == !_cameras[i]->Target()) DrawCamera(*_cameras[i]);
        }
    }
    DrawOverlays();
    if (!_picture) ClearMargins();
    _drawnChanges = changes;
}

// A scripted player who films draws every few frames.
bool Renderer::IsWatched() const {
    constexpr int LongestGap = 15;
    // While paused, if the last frame drawn was number 100, this holds up to 115 and ends at 116.
    return !_paused || (_drawnFrames > 0 && App().GetClock().FrameCount() - _lastDrawnFrame <= LongestGap);
}

std::shared_ptr<Texture> Renderer::TakePicture() {
    const DeviceProfile& device = App().Device();
    if (App().GetWindow().IsMinimised()) return nullptr;
    if (!IsWatched()) return Texture::FromPixels(1, 1, std::vector<uint8_t>(4), true);
    // It isn't copied from the window, which the driver may smooth by itself or give a format of its own.
    const std::shared_ptr<Texture> picture = App().Shared<ScreenPictures>().Take(device.Width, device.Height);
    _picture = picture;
    // A shared pointer calls its deleter even for null, so `_picture` is reset on every way out,
    // exceptions included. Left set, it would catch later frames meant for the window.
    const std::shared_ptr<void> end(nullptr, [this](void*) { _picture = nullptr; });
    // What isn't there yet wasn't seen either, and a change of screens doesn't wait for it.
    if (_paused) {
        Draw();
    } else {
        App().Shared<TextureLoader>().DrawWhatIsThere([this] { Draw(); });
    }
    App().MarkChanged();  // it isn't presented
    MakeOpaque(picture->Framebuffer());
    return picture;
}

unsigned Renderer::Screen() const {
    return _picture ? _picture->Framebuffer() : 0;
}

void Renderer::DrawCamera(Camera& camera) {
    Vec2 pixels = camera.PixelSize();
    if (pixels.x <= 0 || pixels.y <= 0) return;
    if (camera.Target() && !camera.Target()->Id()) return;
    // Repeated here because this can also be called outside `Draw`.
    InOrder();
    _list->RefreshGroups();
    Prepare(pixels, camera.Target() ? camera.Target()->Framebuffer() : Screen(),
            camera.Clears() ? &camera.Background() : nullptr);

    Batcher::Pass pass;
    pass.Through = &camera;
    pass.Layers = camera.Layers();
    Vec2 half = camera.ViewSize() / 2;
    Quat turn = camera.GetNode()->WorldRotation();
    Vec3 right = turn * Vec3(1, 0), up = turn * Vec3(0, 1), place = camera.GetNode()->WorldPosition();
    // The first two numbers say where world x goes, the last two world y. For an unturned camera
    // at (3, 0) with a half size of (8, 4.5), the point (11, 0) gets 11/8 - 3/8 = 1, the right
    // edge.
    pass.View.Axes = {right.x / half.x, up.x / half.y, right.y / half.x, up.y / half.y};
    pass.View.Origin = {-(right.x * place.x + right.y * place.y) / half.x, -(up.x * place.x + up.y * place.y) / half.y};
    // Half the upright box around the turned view: a quarter turn makes (8, 4.5) into (4.5, 8).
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
    // Without a camera for the screen it goes on even when there are no overlays, so that black
    // replaces the old frame.
    if (!any && cleared) return;
    const DeviceProfile& device = App().Device();
    Vec2 pixels{static_cast<float>(device.Width), static_cast<float>(device.Height)};
    Prepare(pixels, Screen(), cleared ? nullptr : &Black);
    Batcher::Pass pass;
    pass.Seen = {0, 0, pixels.x, pixels.y};
    // Pixels to -1..1 from the lower left: at a width of 1920, x = 1920 gives 2 - 1 = 1.
    pass.View = {{2 / pixels.x, 0, 0, 2 / pixels.y}, {-1, -1}};
    _batcher->Draw(*_list, pass, *_programs, _figures);
}

}  // namespace vellicor::engine
