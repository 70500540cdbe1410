#pragma once

#include "engine/assets/Template.h"
#include "liveops/events/watersort/game/TiltedVessel.h"
#include "liveops/events/watersort/game/WaterSortFlaskColorsData.h"
#include "liveops/events/watersort/game/WaterSortFlaskSurface.h"
#include "ui/effects/MeshEffect.h"

namespace vellicor::watersort {

inline constexpr float TransfuseDuration = 0.3f;  // for one portion to leave or to arrive

// The liquid in a flask. It replaces the mesh of the image beside it by a band for each portion; the bands stay level
// and keep their volume however the flask is tilted. A mask above it cuts them to the shape of the glass.
class WaterSortFlaskMeshEffect : public ui::MeshEffect {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortFlaskMeshEffect;
        fields.template Class<Self, MeshEffect>();
        fields("flask", &Self::_flask);
        fields("topSurface", &Self::_topSurface);
        fields("internalSurface", &Self::_internalSurfacePrefab);
        fields("internalSurfaceParent", &Self::_internalSurfaceParent);
        fields("layersAngles", &Self::_layersAngles);
        fields("maxLayerSpace", &Self::_maxLayerSpace);
        fields("sheenPlace", &Self::_sheenPlace);
    }

    void Initialize(WaterSortFlaskColorsData palette, uint32_t capacity);
    // Shows these portions at rest, and ends whatever was flowing in.
    void UpdateData(std::vector<uint32_t> colors);

    // Lets portions arrive after a delay. Several fills may overlap.
    void AddColorAnimated(float delay, uint32_t color, int count, Action playSound);
    // Lowers the liquid while it is poured out. Portions that have run out are forgotten.
    void DrainTo(float volume);
    // Returns the tilt at which a flask with this volume begins to spill.
    float GetAngleForAnimation(float volume, int direction) const;

    float Volume() const { return _volume; }  // in portions, as shown
    int AddColorAnimationCount() const;
    float FillTimeLeft() const;
    bool RequiredUpdateFlasks() const { return _requiredUpdateFlasks; }  // it has risen since it was last drawn
    WaterSortFlaskSurface* Top() const { return _topSurface.Get(); }
    const WaterSortFlaskColorsData& Palette() const { return _palette; }

    void ChangeMesh(Mesh& mesh) override;
    void OnResized() override { _isStale = true; }
    void OnLateUpdate() override;

private:
    TiltedVessel Vessel() const;
    size_t BandCount() const;
    float ShareBelow(size_t band) const;
    void Redraw();
    void UpdateLayersSurfaces();
    WaterSortFlaskSurface* InternalSurface(size_t index);
    void PlaceSurface(WaterSortFlaskSurface& surface, size_t bandsBelow, size_t colorBand);

    Ref<Node> _flask;  // its angle is the tilt
    Ref<WaterSortFlaskSurface> _topSurface;
    std::shared_ptr<Template> _internalSurfacePrefab;
    Ref<Node> _internalSurfaceParent;
    std::vector<float> _layersAngles;  // from the empty flask to the full one
    float _maxLayerSpace = 0.9f;       // the share of the height that a full flask fills
    float _sheenPlace = 0.3f;          // the share of the width at which the liquid is lightest

    WaterSortFlaskColorsData _palette;
    uint32_t _capacity = 1;
    std::vector<uint32_t> _colors;  // including those that are still on their way
    float _volume = 0;
    float _angle = 0;
    std::vector<Ref<WaterSortFlaskSurface>> _internalSurfaces;
    std::vector<std::shared_ptr<Sequence>> _fills;
    bool _fillsOnLiquid = false;  // the latest fill found the flask not empty
    bool _requiredUpdateFlasks = false;
    bool _isStale = false;
};

}  // namespace vellicor::watersort
