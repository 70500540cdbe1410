#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/TextForms.h"
#include "engine/drawing/DrawingPart.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"

namespace vellicor::engine {

// Sorting layers by name, lowest first; a layer's id is its place, 0 for the default one.
int SortingLayerId(std::string_view name);  // an unknown name is reported, and 0
std::string SortingLayerName(int id);
void DefineSortingLayers(std::vector<std::string> names);  // "Default" is there unless named

// Whether a sprite heeds the sprite masks.
enum class MaskInteraction { None, VisibleInsideMask, VisibleOutsideMask };

// Everything that is seen. One order rules over sprites, particles and interface alike: sorting layer, sorting order,
// place in the tree.
class Drawable : public DrawingPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<Drawable, DrawingPart>();
        fields("material", &Drawable::_material);
    }

    // None stands for the class's default material.
    const std::shared_ptr<Material>& SharedMaterial() const { return _material; }
    void SetSharedMaterial(std::shared_ptr<Material> material);
    // A copy for this drawable alone, made when first asked for.
    const std::shared_ptr<Material>& OwnMaterial();
    // What is drawn with in the end.
    virtual const std::shared_ptr<Material>& MaterialInUse() const;

    // Values for this drawable alone, over those of its material.
    const Properties& OwnProperties() const { return _properties; }
    void SetOwnProperties(Properties properties);

    // In the node's space, or in the world's. Made anew only after a change.
    const DrawnMesh& Geometry();
    void MarkGeometryDirty();
    virtual bool IsInWorldSpace() const { return false; }
    // Over all colours of the geometry.
    virtual Color Tint() const { return White; }

    // Place in the drawing order: of two drawables the one with the higher depth is on top. -1 when not drawn.
    int Depth() const;

    virtual int SortingLayer() const { return 0; }
    virtual int SortingOrder() const { return 0; }

    void OnEnabled() override;

protected:
    // Fills an empty mesh with what is to be seen now.
    virtual void BuildGeometry(Mesh& mesh) = 0;
    virtual Texture* MainTexture() const { return nullptr; }  // none: the material's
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

// What is sorted by itself rather than by a canvas.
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
