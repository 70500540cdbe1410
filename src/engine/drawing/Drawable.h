#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/TextForms.h"
#include "engine/drawing/DrawingPart.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"

namespace vellicor::engine {

// Sorting layers are named and ordered, the lowest first. A layer's id is its position; the default layer has id 0.
int SortingLayerId(std::string_view name);  // logs an unknown name and returns 0
std::string SortingLayerName(int id);
void DefineSortingLayers(std::vector<std::string> names);  // "Default" is there unless named

// Whether a sprite heeds the sprite masks.
enum class MaskInteraction { None, VisibleInsideMask, VisibleOutsideMask };

// The base class of everything visible. Sprites, particles and interface share one drawing order: by sorting layer,
// then by sorting order, then by position in the tree.
class Drawable : public DrawingPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<Drawable, DrawingPart>();
        fields("material", &Drawable::_material);
    }

    // Null stands for the default material of the class.
    const std::shared_ptr<Material>& SharedMaterial() const { return _material; }
    void SetSharedMaterial(std::shared_ptr<Material> material);
    // Returns a copy for this drawable alone, and creates it on first use.
    const std::shared_ptr<Material>& OwnMaterial();
    // Returns the material that is actually used for drawing.
    virtual const std::shared_ptr<Material>& MaterialInUse() const;

    // These values apply to this drawable alone, and override those of its material.
    const Properties& OwnProperties() const { return _properties; }
    void SetOwnProperties(Properties properties);

    // The geometry is in the node's space or in world space. It is rebuilt only after a change.
    const DrawnMesh& Geometry();
    void MarkGeometryDirty();
    virtual bool IsInWorldSpace() const { return false; }
    // This multiplies all colours of the geometry.
    virtual Color Tint() const { return White; }

    // Returns the position in the drawing order, where a higher depth is on top, or -1 if it is not drawn.
    int Depth() const;

    virtual int SortingLayer() const { return 0; }
    virtual int SortingOrder() const { return 0; }

    void OnEnabled() override;

protected:
    // Fills an empty mesh with what is to be seen now.
    virtual void BuildGeometry(Mesh& mesh) = 0;
    virtual Texture* MainTexture() const { return nullptr; }  // null means the material's texture
    virtual const std::shared_ptr<Material>& DefaultMaterial() const;

private:
    friend class Batcher;
    friend class DrawingList;

    std::shared_ptr<Material> _material;
    bool _ownsMaterial = false;
    Properties _properties;
    DrawnMesh _mesh;
    bool _geometryDirty = true;
    int _depth = -1;
};

// A drawable that has its own sorting order instead of a canvas's.
class SortedDrawable : public Drawable {
public:
    static void Describe(auto& fields) {
        fields.template Class<SortedDrawable, Drawable>();
        fields("sortingLayer", &SortedDrawable::_sortingLayer);
        fields("sortingOrder", &SortedDrawable::_sortingOrder);
        fields("maskInteraction", &SortedDrawable::_maskInteraction);
    }

    int SortingLayer() const override { return SortingLayerId(_sortingLayer); }
    void SetSortingLayer(int id) { SetSortingLayer(SortingLayerName(id)); }
    void SetSortingLayer(std::string name);
    int SortingOrder() const override { return _sortingOrder; }
    void SetSortingOrder(int order);
    MaskInteraction GetMaskInteraction() const { return _maskInteraction; }
    void SetMaskInteraction(MaskInteraction interaction);

    void Join(const DrawingBranch& branch, DrawingList& list) override;

private:
    std::string _sortingLayer;
    int _sortingOrder = 0;
    MaskInteraction _maskInteraction = MaskInteraction::None;
};

}  // namespace vellicor::engine
