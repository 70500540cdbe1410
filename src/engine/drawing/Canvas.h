#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawingPart.h"

namespace vellicor::engine {

enum class CanvasMode {
    Camera,   // fills what its camera sees, in the world, among the sprites
    Overlay,  // fills the screen, over everything that cameras draw; its units are device pixels
    World,    // stands where its node stands
};

// The root of a piece of interface. Its rectangle follows the screen's size, and a scaler sets how many pixels make a
// unit. Canvases can be nested: an inner one may have its own sorting order, and can be closed to touches.
class Canvas : public DrawingPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<Canvas, DrawingPart>();
        fields("mode", &Canvas::_mode);
        fields("camera", &Canvas::_camera);
        fields("overrideSorting", &Canvas::_overrideSorting);
        fields("sortingLayer", &Canvas::_sortingLayer);
        fields("sortingOrder", &Canvas::_sortingOrder);
        fields("raycasts", &Canvas::_raycasts);
        fields("scaleFactor", &Canvas::_scaleFactor);
    }

    // These return the canvas above and the outermost one. A canvas without another above it is its own root.
    Canvas* ParentCanvas() const;
    Canvas* RootCanvas() const;
    bool IsRoot() const { return !ParentCanvas(); }

    CanvasMode Mode() const { return _mode; }  // of the root; inner ones follow it
    void SetMode(CanvasMode mode);
    // Returns the camera that draws the root and converts its touches: the one that was set, or else the main one.
    // Returns null for an overlay.
    Camera* GetCamera() const;
    void SetCamera(Camera* camera);

    // Decides whether an inner canvas has its own sorting order. A root always has.
    bool OverridesSorting() const { return _overrideSorting; }
    void SetOverrideSorting(bool override);
    int SortingLayer() const;  // in effect
    int SortingOrder() const;  // in effect
    void SetSortingLayer(std::string name);
    void SetSortingLayer(int id);
    void SetSortingOrder(int order);

    // Decides whether touches reach the graphics of this canvas. It does not affect inner canvases.
    bool Raycasts() const { return _raycasts; }
    void SetRaycasts(bool raycasts) { _raycasts = raycasts; }

    Vec2 PixelSize() const;     // of the root, in device pixels
    float ScaleFactor() const;  // returns the root's device pixels per unit
    void SetScaleFactor(float pixelsPerUnit);
    // Sets the size and position of a root from the screen and the scale factor. This also happens once a frame.
    void Fit();

    void OpenBranch(DrawingBranch& branch, DrawingList& list) override;
    void OnLateUpdate() override;

    void OnEnabled() override;

private:
    CanvasMode _mode = CanvasMode::Camera;
    Ref<Camera> _camera;
    bool _overrideSorting = false;
    std::string _sortingLayer;
    int _sortingOrder = 0;
    bool _raycasts = true;
    float _scaleFactor = 1;

    bool _isInner = false;  // as last drawn
    bool _fitted = false;
    Vec2 _fittedSize, _fittedPlace;
    float _fittedScale = 0;
};

}  // namespace vellicor::engine
