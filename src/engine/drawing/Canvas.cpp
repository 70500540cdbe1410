/*
 * Fits root canvases to the screen or the camera's view, and passes sorting, fading, clipping and
 * masking down the node tree. While the drawing list is built, each OpenBranch here writes into
 * the DrawingBranch that the nodes below inherit. Changes to sorting or to the links between
 * groups mark the list for rebuilding, while a new alpha, padding or inversion only marks the
 * application as changed. Questions about a single node are answered by climbing its parents, not
 * from the list.
 */
#include "engine/drawing/Canvas.h"

#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/RectangleMask.h"

namespace vellicor::engine {

// ---- Canvas ----

Canvas* Canvas::ParentCanvas() const {
    Node* parent = GetNode()->Parent();
    return parent ? parent->GetInParents<Canvas>() : nullptr;
}

Canvas* Canvas::RootCanvas() const {
    auto* canvas = const_cast<Canvas*>(this);
    while (Canvas* parent = canvas->ParentCanvas()) canvas = parent;
    return canvas;
}

void Canvas::SetMode(CanvasMode mode) {
    _mode = mode;
    Fit();
    MarkOrderChanged();
}

Camera* Canvas::GetCamera() const {
    const Canvas* root = RootCanvas();
    if (root->_mode == CanvasMode::Overlay) return nullptr;
    Camera* camera = root->_camera.Get();
    return camera ? camera : Camera::Main();
}

void Canvas::SetCamera(Camera* camera) {
    _camera = camera;
    Fit();
    MarkOrderChanged();
}

void Canvas::SetOverrideSorting(bool override) {
    _overrideSorting = override;
    MarkOrderChanged();
}

int Canvas::SortingLayer() const {
    // Climbs until a canvas overrides sorting or has no parent, and takes that one's layer. An
    // inner canvas's own layer has no effect until its override is set.
    const Canvas* parent = _overrideSorting ? nullptr : ParentCanvas();
    return parent ? parent->SortingLayer() : SortingLayerId(_sortingLayer);
}

int Canvas::SortingOrder() const {
    const Canvas* parent = _overrideSorting ? nullptr : ParentCanvas();
    return parent ? parent->SortingOrder() : _sortingOrder;
}

void Canvas::SetSortingLayer(std::string name) {
    _sortingLayer = std::move(name);
    MarkOrderChanged();
}

void Canvas::SetSortingLayer(int id) {
    SetSortingLayer(SortingLayerName(id));
}

void Canvas::SetSortingOrder(int order) {
    if (order == _sortingOrder) return;
    _sortingOrder = order;
    MarkOrderChanged();
}

void Canvas::OpenBranch(DrawingBranch& branch, DrawingList& list) {
    _isInner = branch.Root;
    if (!_isInner) branch.Root = this;
    // Leaving here keeps the layer and order that a canvas above wrote, which matches what
    // SortingLayer and SortingOrder find by climbing.
    if (_isInner && !_overrideSorting) return;
    branch.Layer = SortingLayerId(_sortingLayer);
    branch.Order = _sortingOrder;
}

Vec2 Canvas::PixelSize() const {
    Camera* camera = GetCamera();
    if (camera) return camera->PixelSize();
    const DeviceProfile& device = App().Device();
    return {static_cast<float>(device.Width), static_cast<float>(device.Height)};
}

float Canvas::ScaleFactor() const {
    return RootCanvas()->_scaleFactor;
}

void Canvas::SetScaleFactor(float pixelsPerUnit) {
    // The negated comparison turns away NaN as well as zero and negative values. Fit divides by
    // this factor.
    if (pixelsPerUnit == _scaleFactor || !(pixelsPerUnit > 0)) return;
    _scaleFactor = pixelsPerUnit;
    Fit();
    // The size of a pixel decides how thick a thin line is.
    if (!GetNode()) return;
    for (auto* graphic : GetNode()->GetAllInChildren<Graphic>()) graphic->MarkGeometryDirty();
}

void Canvas::OnEnabled() {
    DrawingPart::OnEnabled();
    Fit();
}

void Canvas::OnLateUpdate() {
    if (!_isInner) Fit();
}

void Canvas::Fit() {
    // The node is tested first because IsRoot reaches through it, so setters may be called before
    // there is a node.
    if (!GetNode() || !IsRoot() || _mode == CanvasMode::World) return;
    Vec2 pixels = PixelSize();
    Camera* camera = GetCamera();
    // World units per device pixel: the view is twice the camera's size in height, and 5 stands in
    // without a camera. Size 5 on 1920 x 1080 pixels gives 10 / 1080, about 0.00926. A scale
    // factor of 2 then makes 960 x 540 units at scale 0.0185, again 10 high.
    float perPixel = _mode == CanvasMode::Overlay ? 1 : (camera ? camera->Size() : 5) * 2 / pixels.y;
    Vec3 place = _mode == CanvasMode::Overlay ? Vec3(pixels / 2) : camera ? camera->GetNode()->WorldPosition() : Vec3();
    float scale = perPixel * _scaleFactor;
    Vec2 size = pixels / _scaleFactor;
    // Roots come here every frame, so equal results stop before the node is touched. Depth is not
    // compared because the node is put at z 0 anyway.
    if (_fitted && size == _fittedSize && scale == _fittedScale && place.XY() == _fittedPlace) return;
    _fitted = true;
    _fittedSize = size;
    _fittedScale = scale;
    _fittedPlace = place.XY();

    Rectangle* rectangle = GetNode()->GetOrAdd<Rectangle>();
    rectangle->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectangle->SetPivot({0.5f, 0.5f});
    rectangle->SetSizeDelta(size);
    GetNode()->SetScale(scale);
    GetNode()->SetWorldPosition({place.x, place.y, 0});
}

// ---- Groups ----

void CanvasGroup::SetAlpha(float alpha) {
    alpha = Clamp01(alpha);
    if (alpha == _alpha) return;
    _alpha = alpha;
    App().MarkChanged();
}

void CanvasGroup::SetInteractable(bool interactable) {
    if (interactable == _interactable) return;
    _interactable = interactable;
    TellListeners();
}

void CanvasGroup::TellListeners() const {
    if (!IsActive()) return;
    for (auto* listener : GetNode()->GetAllInChildren<ICanvasGroupListener>()) listener->OnCanvasGroupChanged();
}

void CanvasGroup::SetIgnoreParents(bool ignore) {
    if (ignore == _ignoreParents) return;
    _ignoreParents = ignore;
    MarkOrderChanged();
    TellListeners();
}

namespace {
// Walks the groups that rule a node, innermost first, until one says false.
template <class Call>
void EachGroup(const Node* node, Call call) {
    for (; node; node = node->Parent()) {
        for (const auto& component : node->Components()) {
            auto* group = component->IsDestroyed() ? nullptr : dynamic_cast<CanvasGroup*>(component.get());
            if (!group || !group->Enabled()) continue;
            // The group is called before its flag is read, so one that ignores its parents still
            // counts itself. If it has alpha 0.5 and a group above has 0.2, AlphaOf returns 0.5,
            // not 0.1.
            if (!call(*group) || group->IgnoresParents()) return;
        }
    }
}
}  // namespace

float CanvasGroup::AlphaOf(const Node* node) {
    float alpha = 1;
    EachGroup(node, [&](const CanvasGroup& group) {
        alpha *= group.Alpha();
        return true;
    });
    return alpha;
}

bool CanvasGroup::IsInteractable(const Node* node) {
    bool interactable = true;
    // The assignment is intended: it keeps the answer and also ends the walk at the first group
    // that says false.
    EachGroup(node, [&](const CanvasGroup& group) { return interactable = group.Interactable(); });
    return interactable;
}

bool CanvasGroup::IsHitByTouches(const Node* node) {
    bool hit = true;
    EachGroup(node, [&](const CanvasGroup& group) { return hit = group.BlocksInput(); });
    return hit;
}

void CanvasGroup::OpenBranch(DrawingBranch& branch, DrawingList& list) {
    branch.Group = list.AddGroup(this, _ignoreParents ? -1 : branch.Group);
}

// ---- Rectangle masks ----

void RectangleMask::SetPadding(Vec4 padding) {
    _padding = padding;
    App().MarkChanged();
}

Area RectangleMask::ClipArea() const {
    Rectangle* rectangle = GetRectangle();
    if (!rectangle) return {};
    Area area = rectangle->Local();
    // x and y move the near corner, z and w pull in the far one. A 100 x 50 area at 0, 0 with
    // padding 10, 5, 20, 5 becomes 70 x 40 at 10, 5. Too much padding gives size 0, not a negative
    // one.
    return {area.x + _padding.x, area.y + _padding.y, std::max(0.0f, area.width - _padding.x - _padding.z),
            std::max(0.0f, area.height - _padding.y - _padding.w)};
}

bool RectangleMask::ContainsWorld(Vec3 worldPoint) const {
    worldPoint.z = GetNode()->World().origin.z;
    return ClipArea().Contains(GetNode()->ToLocal(worldPoint).XY());
}

void RectangleMask::OpenBranch(DrawingBranch& branch, DrawingList& list) {
    // This is set before any part joins, so the clip also cuts graphics on the same node. Without
    // a rectangle, the clip from above stays in force.
    if (GetRectangle()) branch.Clip = list.AddClip(this, branch.Clip);
}

// ---- Masks of any shape ----

void Mask::SetShowGraphic(bool show) {
    _showGraphic = show;
    MarkOrderChanged();
}

void Mask::SetInverted(bool inverted) {
    _inverted = inverted;
    App().MarkChanged();
}

void Mask::OpenBranch(DrawingBranch& branch, DrawingList& list) {
    Graphic* shape = Get<Graphic>();
    // The index goes into OwnMask and not Mask, so the shape itself joins under the outer mask
    // only. Without an active shape no mask is added.
    if (shape && shape->IsActive()) branch.OwnMask = list.AddMask(this, shape, branch);
}

}  // namespace vellicor::engine
