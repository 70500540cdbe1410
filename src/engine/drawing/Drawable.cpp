/*
 * Connects drawing components to the renderer and caches what each one looks like. Changes to
 * sorting ask for a new drawing list, while changes to material or geometry only mark the
 * application as changed. Geometry is built lazily: marking it sets a flag, and the next call of
 * Geometry fills a mesh, lets the hooks on the node alter it, and stores the result. Sorting
 * layers are kept as names, whose places relative to "Default" are the ids that drawables sort by.
 */
#include "engine/drawing/Drawable.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Renderer.h"

namespace vellicor::engine {

// ---- Taking part ----

// A class that forgot to tell its base that it was disabled must not stay in the list.
DrawingPart::~DrawingPart() {
    // The list holds raw pointers to its drawables, so it must be rebuilt once one is gone.
    // MarkOrderChanged would do nothing here if the node were inactive.
    if (_isListed && Application::Running()) App().GetRenderer().MarkOrderChanged();
}

void DrawingPart::OnEnabled() {
    MarkOrderChanged();
}

void DrawingPart::OnDisabled() {
    MarkOrderChanged();
}

void DrawingPart::MarkOrderChanged() {
    if (GetNode() && GetNode()->Active()) App().GetRenderer().MarkOrderChanged();
}

// ---- Sorting layers ----

namespace {
struct SortingLayers {
    std::vector<std::string> Names{"Default"};
};
}  // namespace

int SortingLayerId(std::string_view name) {
    if (name.empty()) return 0;
    const std::vector<std::string>& names = App().Shared<SortingLayers>().Names;
    // Ids count from "Default", so layers named before it are negative. With Back, Default, Front,
    // zero is 1 and the ids are -1, 0 and 1.
    int zero = static_cast<int>(std::ranges::find(names, "Default") - names.begin());
    auto found = std::ranges::find(names, name);
    if (found != names.end()) return static_cast<int>(found - names.begin()) - zero;
    LogError("there is no sorting layer \"" + std::string(name) + "\"");
    return 0;
}

std::string SortingLayerName(int id) {
    const std::vector<std::string>& names = App().Shared<SortingLayers>().Names;
    int place = static_cast<int>(std::ranges::find(names, "Default") - names.begin()) + id;
    if (place >= 0 && place < static_cast<int>(names.size())) return names[static_cast<size_t>(place)];
    LogError("there is no sorting layer " + std::to_string(id));
    return "Default";
}

void DefineSortingLayers(std::vector<std::string> names) {
    // Both id lookups need "Default" in the list. Put first, it gives all the other layers
    // positive ids.
    if (std::ranges::find(names, "Default") == names.end()) names.insert(names.begin(), "Default");
    App().Shared<SortingLayers>().Names = std::move(names);
    App().GetRenderer().MarkOrderChanged();
}

// ---- Materials ----

const std::shared_ptr<Material>& Drawable::DefaultMaterial() const {
    return App().GetRenderer().SpriteMaterial();
}

const std::shared_ptr<Material>& Drawable::MaterialInUse() const {
    return _material && !_material->IsDestroyed() ? _material : DefaultMaterial();
}

void Drawable::SetSharedMaterial(std::shared_ptr<Material> material) {
    _material = std::move(material);
    // The next OwnMaterial then makes a new copy, so its changes don't reach others that share
    // this material.
    _ownsMaterial = false;
    App().MarkChanged();
}

const std::shared_ptr<Material>& Drawable::OwnMaterial() {
    if (!_ownsMaterial || !_material) {
        _material = MaterialInUse()->Copy();
        _ownsMaterial = true;
    }
    return _material;
}

void Drawable::SetOwnProperties(Properties properties) {
    _properties = std::move(properties);
    App().MarkChanged();
}

// ---- Geometry ----

void Drawable::OnEnabled() {
    _geometryDirty = true;
    DrawingPart::OnEnabled();
}

void Drawable::MarkGeometryDirty() {
    if (_geometryDirty) return;
    _geometryDirty = true;
    if (IsActive()) App().MarkChanged();
}

const DrawnMesh& Drawable::Geometry() {
    if (!_geometryDirty) return _mesh;
    // Cleared before building, so that a change marked during the build is not lost but causes
    // another one next time.
    _geometryDirty = false;
    // The memory of the mesh is kept for the next one; a hook that looks at another graphic gets a fresh one.
    static Mesh kept;
    Mesh mesh = std::move(kept);
    Contain([&] {
        BuildGeometry(mesh);
        for (size_t i = 0; i < GetNode()->Components().size(); ++i) {  // may grow meanwhile
            Component* component = GetNode()->Components()[i].get();
            if (!component->Type().ChangesMeshes || !component->IsActive()) continue;
            // Hooks run in component order, each on the result of the one before. A type flagged
            // ChangesMeshes must implement IMeshHook, since the cast is not checked.
            dynamic_cast<IMeshHook*>(component)->ChangeMesh(mesh);
        }
        for (uint32_t corner : mesh.Triangles) {
            if (corner < mesh.Vertices.size()) continue;
            // Emptied before the throw, so that no triangle with a missing corner can end up in
            // _mesh.
            mesh.Clear();
            throw std::out_of_range("a triangle's corner doesn't exist: " + GetNode()->Path());
        }
    });
    _mesh.Take(mesh);
    mesh.Clear();
    kept = std::move(mesh);
    return _mesh;
}

int Drawable::Depth() const {
    if (!IsActive()) return -1;
    // DrawingList::Build writes _depth, so the order has to be brought up to date before it is
    // read.
    App().GetRenderer().InOrder();
    return _depth;
}

// ---- Sorted by themselves ----

void SortedDrawable::SetSortingLayer(std::string name) {
    if (name == _sortingLayer) return;
    _sortingLayer = std::move(name);
    MarkOrderChanged();
}

void SortedDrawable::SetSortingOrder(int order) {
    if (order == _sortingOrder) return;
    _sortingOrder = order;
    MarkOrderChanged();
}

void SortedDrawable::SetMaskInteraction(MaskInteraction interaction) {
    if (interaction == _maskInteraction) return;
    _maskInteraction = interaction;
    // The list copies this value into its item, so it needs a rebuild even though the order stays
    // the same.
    MarkOrderChanged();
}

void SortedDrawable::Join(const DrawingBranch& branch, DrawingList& list) {
    // Interface groups, clips and masks leave sprites alone.
    list.Add(this, {}, SortingLayer(), SortingOrder(), _maskInteraction);
}

}  // namespace vellicor::engine
