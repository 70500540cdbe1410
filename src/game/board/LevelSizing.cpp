/*
 * Works out how large a level is, which camera size shows it whole, and how its particles and
 * constraints follow when it is scaled. The calculator boxes in the sprites, and its result is
 * what the size command takes to place the level and choose the camera. The two correctors
 * remember earlier state: one which systems it has already changed, the other the offsets from
 * before the scaling.
 */
#include "game/board/LevelSizing.h"

#include <algorithm>
#include <cmath>

#include "core/screen/ScreenUtils.h"
#include "engine/ParentConstraint.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

namespace {

constexpr float BottomOffset = 0.21f;     // of the screen's height: the deck; the bar above needs less
constexpr float Margin = 100, Step = 10;  // in units of the world

ParticleValue Multiplied(ParticleValue value, float by) {
    value.Min *= by;
    value.Max *= by;  // of curves it is the factor
    return value;
}

}  // namespace

Vec2 LevelSizeCalculator::Compute(const std::vector<Ref<Node>>& backgroundObjects) {
    Vec2 min, max;
    for (const Ref<Node>& object : backgroundObjects) {
        auto* renderer = object ? object->Get<SpriteRenderer>() : nullptr;
        if (!renderer) continue;
        const Vec3 middle = object->WorldPosition();
        const Vec2 half = renderer->Size() / 2;
        min = {std::min(min.x, middle.x - half.x), std::min(min.y, middle.y - half.y)};
        max = {std::max(max.x, middle.x + half.x), std::max(max.y, middle.y + half.y)};
    }
    return max - min;
}

Vec2 LevelSizeCalculator::ComputeOfLevel(const std::vector<Ref<Node>>& backgroundObjects, const Node& level) {
    Vec2 size = Compute(backgroundObjects);
    // One flat side is enough to drop the background's result: all sprite renderers below the
    // level are then measured instead.
    if (size.x <= 0 || size.y <= 0) {
        std::vector<Ref<Node>> pictures;
        for (auto* renderer : level.GetAllInChildren<SpriteRenderer>(true)) pictures.push_back(renderer->GetNode());
        size = Compute(pictures);
    }
    return {std::max(size.x, 1.f), std::max(size.y, 1.f)};
}

float CalculateSizeCommand::Execute(Vec2 levelSize) {
    const Vec3 place = _transform->WorldPosition();
    // The level's root goes down by half the level's height, so a level 1000 high lies at y =
    // -500, while x and z stay. This comes before the check of the screen, so the level is placed
    // even when the result is 0.
    _transform->SetWorldPosition({place.x, -levelSize.y / 2, place.z});

    const float width = static_cast<float>(DeviceScreen::Width()), height = static_cast<float>(DeviceScreen::Height());
    if (width <= 0 || height <= 0) return 0;

    // The first step beyond the picture's width at which the picture fits.
    float needed = (levelSize.y + Margin) / 2 / (1 - 2 * BottomOffset);
    // The height must fit into 1 - 2 × 0.21 = 58% of the view, since the deck's share is left free
    // at both ends. Other than on tablets, the width has to fit as well, and the larger demand
    // wins.
    if (!ScreenUtils::IsTablet()) needed = std::max(needed, (levelSize.x + Margin) / 2 / (width / height));
    // Floor plus one goes strictly past the needed size. A level of 1000 × 1000 at an aspect of
    // 0.5 needs max(948, 1100) = 1100, which makes 11 steps and a size of 1110. On a tablet 948
    // gives a negative count, so the minimum of one step applies: 1010.
    const float steps = std::floor((needed - levelSize.x) / Step) + 1;
    return levelSize.x + std::max(steps, 1.0f) * Step;
}

void ParticlesSizeFixer::Fix(const std::vector<Particles*>& systems, float sizeMultiplier) {
    for (Particles* system : systems) {
        // Fixing multiplies the values in place, so a second pass over the same system would scale
        // it twice.
        if (!system || std::ranges::find(_fixedSystems, Ref<Particles>(system)) != _fixedSystems.end()) continue;
        system->Gravity = Multiplied(system->Gravity, sizeMultiplier);
        // Paths grow with the level, so the rate per unit shrinks: at a multiplier of 2, 10 units
        // at 3 particles each become 20 units at 1.5, still 30 particles.
        system->RateOverDistance = Multiplied(system->RateOverDistance, 1 / sizeMultiplier);
        if (system->Scaling == ParticleScaling::Local) system->Scaling = ParticleScaling::Hierarchy;
        if (system->InWorldSpace) system->NoiseStrength = Multiplied(system->NoiseStrength, sizeMultiplier);
        _fixedSystems.push_back(system);
    }
}

LevelResizeCorrector::LevelResizeCorrector(Node* levelParent, Vec3 initialScale)
    : _levelParent(levelParent), _initialScale(initialScale) {
    // The offsets are copied here as the reference for every later correction, so construct this
    // while they still belong to initialScale.
    for (auto* constraint : levelParent->GetAllInChildren<ParentConstraint>(true)) {
        _constraints.push_back({constraint, constraint->TranslationOffsets});
    }
}

void LevelResizeCorrector::Correct() {
    if (_constraints.empty() || !_levelParent) return;
    const Vec3 scale = _levelParent->WorldScale();
    // Growth is relative to the initial scale, whose x and y must not be 0. From 2 to 3 it is 1.5,
    // and an offset of 40 becomes 60. Depth is left alone.
    const Vec3 growth{scale.x / _initialScale.x, scale.y / _initialScale.y, 1};
    for (const ConstraintData& data : _constraints) {
        if (!data.Constraint) continue;
        auto& offsets = data.Constraint->TranslationOffsets;
        // Starting from the saved offsets each time keeps repeated calls from adding up. The
        // resize gives the transform a slot for each saved offset.
        offsets.resize(data.StartTranslationOffsets.size());
        std::ranges::transform(data.StartTranslationOffsets, offsets.begin(),
                               [&](Vec3 start) { return start * growth; });
    }
}

}  // namespace vellicor::game
