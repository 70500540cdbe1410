#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace vellicor::engine {

class Batcher;
class Camera;
class Canvas;
class Drawable;
class DrawingList;
class Material;
struct Mesh;
class Programs;
class Texture;

// Figures of the last frame that was drawn.
struct DrawingFigures {
    int Calls = 0;
    int Triangles = 0;
    int Drawables = 0;
};

// Draws what the scene shows, when it has changed: camera by camera, then the overlay canvases. Everything passes
// through one batcher, so a window takes few calls.
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    void Run();
    // Draws the frame as it is now, changed or not, and doesn't present it.
    void Draw();
    void DrawCamera(Camera& camera);
    // Returns a texture with what the screen would show now, or null while the screen has no size.
    std::shared_ptr<Texture> TakePicture();
    // While the renderer is paused, only `Draw` draws. Scripted play uses this, since nobody looks at its frames.
    void SetPaused(bool paused) { _paused = paused; }
    bool IsPaused() const { return _paused; }
    const DrawingFigures& Figures() const { return _figures; }
    uint64_t DrawnFrames() const { return _drawnFrames; }

    void MarkOrderChanged();
    // Returns everything that is drawn, the lowest first.
    const DrawingList& InOrder();

    // Returns the active cameras, the lowest depth first.
    const std::vector<Camera*>& Cameras() const { return _cameras; }
    void AddCamera(Camera* camera);
    void RemoveCamera(Camera* camera);

    // Returns false once the graphics context is gone. Objects that may outlive it check this.
    const std::shared_ptr<bool>& ContextLife() const { return _contextLife; }

    const std::shared_ptr<Material>& SpriteMaterial() const { return _spriteMaterial; }
    const std::shared_ptr<Material>& TextMaterial() const { return _textMaterial; }
    const std::shared_ptr<Material>& ParticleMaterial() const { return _particleMaterial; }

private:
    void DrawOverlays();
    unsigned Screen() const;  // the framebuffer that shows what has no target of its own
    bool IsWatched() const;

    bool _paused = false;
    std::shared_ptr<Texture> _picture;  // stands in for the window while it is taken
    int _lastDrawnFrame = 0;  // by the clock's count
    bool _orderChanged = true;
    uint64_t _drawnChanges = 0, _drawnFrames = 0;
    DrawingFigures _figures;
    std::shared_ptr<bool> _contextLife;
    std::unique_ptr<DrawingList> _list;
    std::unique_ptr<Programs> _programs;
    std::unique_ptr<Batcher> _batcher;
    std::vector<Camera*> _cameras;
    std::shared_ptr<Material> _spriteMaterial, _textMaterial, _particleMaterial;
};

}  // namespace vellicor::engine
