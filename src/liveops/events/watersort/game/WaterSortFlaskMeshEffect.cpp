/*
 * Draws a flask's liquid as level bands, with a surface on top and one at each change of colour.
 * Fills and drains change the volume, and OnLateUpdate turns the changes into a redraw. The colour
 * list may run ahead of the volume: portions on their way are already listed but stay unseen until
 * the volume reaches them. The mesh and the surfaces take their levels from the same shares and
 * the same stored angle, which keeps them together.
 */
#include "liveops/events/watersort/game/WaterSortFlaskMeshEffect.h"

#include <numbers>

namespace vellicor::watersort {

namespace {

constexpr float SurfaceAspect = 5;     // the width of a surface over its height
constexpr float ThinnestBand = 1e-3f;  // in portions

}  // namespace

void WaterSortFlaskMeshEffect::Initialize(WaterSortFlaskColorsData palette, uint32_t capacity) {
    _palette = std::move(palette);
    // Shares and angles are divided by the capacity, so it must not be 0.
    _capacity = std::max(capacity, 1u);
}

void WaterSortFlaskMeshEffect::UpdateData(std::vector<uint32_t> colors) {
    // The fills are killed before the volume is set, or they would go on adding to it.
    for (const auto& fill : std::exchange(_fills, {})) fill->Kill();
    _topSurface->StopSurfaceAnimation();
    for (const auto& surface : _internalSurfaces) surface->StopSurfaceAnimation();
    _colors = std::move(colors);
    _volume = static_cast<float>(_colors.size());
    _requiredUpdateFlasks = false;
    Redraw();
}

void WaterSortFlaskMeshEffect::AddColorAnimated(float delay, uint32_t color, int count, Action playSound) {
    _fillsOnLiquid = !_colors.empty();
    _colors.insert(_colors.end(), static_cast<size_t>(count), color);
    auto rise = [this, added = 0.f](float portions) mutable {
        // The tween reports the total so far, and only the difference is added: 0.5 and then 0.8
        // add 0.5 and 0.3. Overlapping fills can therefore raise the same volume together.
        _volume += portions - std::exchange(added, portions);
        _requiredUpdateFlasks = true;
    };
    std::erase_if(_fills, [](const auto& fill) { return !fill->IsActive(); });
    _fills.push_back(
        Sequence::Make()
            ->AppendInterval(delay)
            ->AppendCallback(std::move(playSound))
            ->Append(Tween::Value(0, count, TransfuseDuration * static_cast<float>(count), rise)->SetEase(Ease::Linear))
            ->SetLink(this));
}

void WaterSortFlaskMeshEffect::DrainTo(float volume) {
    _volume = volume;
    // The volume has to be set first, as BandCount reads it. At 2.4 the third portion is still
    // partly there and 3 colours stay; at 2 its colour goes. Colours of a fill still on its way
    // would be cut off too, so a flask should not drain while it is being filled.
    _colors.resize(BandCount());
    _isStale = true;
}

// The authored angles are spread over the capacity, so that one list serves flasks of any size.
float WaterSortFlaskMeshEffect::GetAngleForAnimation(float volume, int direction) const {
    if (_layersAngles.empty()) return 0;
    const size_t last = _layersAngles.size() - 1;
    // With 5 angles and a capacity of 4, a volume of 2.5 gives place 2.5, halfway between the
    // third and the fourth angle. A full flask lands on the last angle, where the bound on the
    // upper index keeps the read inside the list.
    const float place = Clamp01(volume / static_cast<float>(_capacity)) * static_cast<float>(last);
    const auto below = static_cast<size_t>(place);
    return static_cast<float>(direction) *
           Lerp(_layersAngles[below], _layersAngles[std::min(below + 1, last)], place - static_cast<float>(below));
}

int WaterSortFlaskMeshEffect::AddColorAnimationCount() const {
    return static_cast<int>(std::ranges::count_if(_fills, [](const auto& fill) { return fill->IsActive(); }));
}

float WaterSortFlaskMeshEffect::FillTimeLeft() const {
    float longest = 0;
    for (const auto& fill : _fills) {
        // The time left includes a delay that has not yet passed.
        if (fill->IsActive()) longest = std::max(longest, fill->Duration() - fill->Elapsed());
    }
    return longest;
}

TiltedVessel WaterSortFlaskMeshEffect::Vessel() const {
    // The angle is the one stored by the last Redraw, not the flask's present one.
    return {GetRectangle()->Size(), _angle};
}

size_t WaterSortFlaskMeshEffect::BandCount() const {
    // A partly filled portion counts as a band, but a sliver below the threshold does not: 2.4
    // gives 3 bands and 2.0005 gives 2. The bound by the list keeps every band index valid for
    // _colors.
    return std::min(_colors.size(), static_cast<size_t>(std::max(std::ceil(_volume - ThinnestBand), 0.f)));
}

float WaterSortFlaskMeshEffect::ShareBelow(size_t band) const {
    // The volume cuts off the topmost band. With a capacity of 4, a volume of 2.5 and a layer
    // space of 0.9, band 2 starts at 0.45 and ends at 0.5625.
    return _maxLayerSpace * std::min(static_cast<float>(band), _volume) / static_cast<float>(_capacity);
}

// Each band is drawn in two strips, which are lightest where they meet.
void WaterSortFlaskMeshEffect::ChangeMesh(Mesh& mesh) {
    mesh.Clear();
    const Area area = GetRectangle()->Local();
    const TiltedVessel vessel = Vessel();
    const float sheenX = area.width * _sheenPlace;
    for (size_t band = 0; band < BandCount(); ++band) {
        const float bottom = vessel.LevelOf(ShareBelow(band)), top = vessel.LevelOf(ShareBelow(band + 1));
        const Color dark = _palette.Liquid(_colors[band]), light = _palette.Surface(_colors[band]);
        for (float wallX : {0.f, area.width}) {
            // A sheen right at a wall leaves a strip without width, and the blend below would
            // divide by zero.
            if (wallX == sheenX) continue;
            const auto strip = vessel.Band(bottom, top, std::min(wallX, sheenX), std::max(wallX, sheenX));
            const auto first = static_cast<int>(mesh.Vertices.size());
            for (Vec2 corner : strip.Corners()) {
                // The blend runs from 0 at the wall to 1 at the sheen on both sides. At width 100
                // with the sheen at 30, the corners at 15 and at 65 both get 0.5.
                const int added =
                    mesh.AddVertex(area.Min() + corner, Lerp(dark, light, (corner.x - wallX) / (sheenX - wallX)));
                // The strip is convex, so a fan from its first corner covers it. Fewer than three
                // corners give no triangle.
                if (added >= first + 2) mesh.AddTriangle(first, added - 1, added);
            }
        }
    }
}

void WaterSortFlaskMeshEffect::OnLateUpdate() {
    const bool hasRisen = std::exchange(_requiredUpdateFlasks, false);
    // An exact comparison is enough, because _angle was read from the same node.
    if (hasRisen || _isStale || _flask->Euler().z != _angle) Redraw();
    if (!hasRisen) return;
    // The surfaces are animated after Redraw, which creates and places those that are needed.
    _topSurface->PlaySurfaceAnimation(_fillsOnLiquid);
    for (const auto& surface : _internalSurfaces) surface->PlaySurfaceAnimation(false);
}

void WaterSortFlaskMeshEffect::Redraw() {
    _isStale = false;
    // The angle is stored before the surfaces are placed, since Vessel uses it.
    _angle = _flask->Euler().z;
    SetDirty();
    UpdateLayersSurfaces();
}

void WaterSortFlaskMeshEffect::UpdateLayersSurfaces() {
    const size_t bands = BandCount();
    size_t used = 0;
    for (size_t band = 1; band < bands; ++band) {
        // Neighbours of one colour look like a single layer. Colours 1, 1, 2, 3 give surfaces
        // below the third and the fourth band, each in the colour of the liquid above it.
        if (_colors[band] != _colors[band - 1]) PlaceSurface(*InternalSurface(used++), band, band);
    }
    for (size_t i = 0; i < _internalSurfaces.size(); ++i) _internalSurfaces[i]->GetNode()->SetActive(i < used);

    _topSurface->GetNode()->SetActive(bands > 0);
    if (bands > 0) {
        PlaceSurface(*_topSurface, bands, bands - 1);
    } else {
        const Area area = GetRectangle()->Local();
        // The node is moved even though it is hidden, because a pour measures its stream against
        // it.
        _topSurface->GetNode()->SetPosition({area.Center().x, area.y});  // a stream falls to the floor
    }
}

WaterSortFlaskSurface* WaterSortFlaskMeshEffect::InternalSurface(size_t index) {
    // Indices are asked for in rising order without gaps, so adding one surface is enough. Surplus
    // ones are hidden and used again later.
    if (index == _internalSurfaces.size()) {
        _internalSurfaces.push_back(
            _internalSurfacePrefab->Instantiate<WaterSortFlaskSurface>(_internalSurfaceParent.Get()));
    }
    return _internalSurfaces[index].Get();
}

void WaterSortFlaskMeshEffect::PlaceSurface(WaterSortFlaskSurface& surface, size_t bandsBelow, size_t colorBand) {
    const Area area = GetRectangle()->Local();
    const TiltedVessel vessel = Vessel();
    const auto [left, right] = vessel.SurfaceAt(vessel.LevelOf(ShareBelow(bandsBelow)));
    const Vec2 middle = (left + right) / 2;
    const bool isTop = &surface == _topSurface.Get();

    // In the round bottom the top of the liquid is only as wide as the chord at its height.
    const float radius = area.width / 2, belowCentre = radius - middle.y;
    // The bottom is taken as a half circle. At width 100 and height 20, the centre is 30 above the
    // surface, and the chord is 2 * sqrt(2500 - 900) = 80.
    const float width = isTop && belowCentre > 0
                            ? 2 * std::sqrt(std::max(radius * radius - belowCentre * belowCentre, 0.f))
                            : Distance(left, right);
    // A long surface in a tilted flask would hide the thin bands beneath it, so it flattens with the tilt.
    const float upright = std::abs(std::cos(_angle * std::numbers::pi_v<float> / 180));

    // At a tilt of 60 degrees the factor is 0.65, so a surface 100 wide or more in a flask of
    // width 100 is 13 high instead of 20.
    surface.GetRectangle()->SetSize({width, std::min(width, area.width) / SurfaceAspect * Lerp(0.3f, 1, upright)});
    surface.GetNode()->SetPosition(area.Min() + middle);
    // The opposite angle cancels the flask's tilt and keeps the surface level.
    surface.GetNode()->SetEuler({0, 0, -_angle});
    surface.SetColor(isTop, _palette.Liquid(_colors[colorBand]), _palette.Surface(_colors[colorBand]));
}

}  // namespace vellicor::watersort
