#include "game/board/LevelSizing.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "engine/ParentConstraint.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

namespace {

constexpr float TopOffset = 0.05f, TopOffsetTabletLandscape = 0.12f, BottomOffset = 0.21f;  // of the screen's height
constexpr float Margin = 100, Step = 10;                                                    // in units of the world

bool FitsHeight(float height, float cameraSize, float topOffset) {
    const float half = (height + Margin) / 2 / cameraSize;
    const float top = (1 + half) / 2, bottom = (1 - half) / 2;
    return top > BottomOffset && bottom > BottomOffset && bottom < 1 - topOffset && top < 1 - topOffset;
}

bool FitsWidth(float width, float cameraSize, float aspect) {
    const float half = (width + Margin) / 2 / (cameraSize * aspect);
    return (1 + half) / 2 < 1 && (1 - half) / 2 > 0;
}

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

float CalculateSizeCommand::Execute(Vec2 levelSize) {
    const Vec3 place = _transform->WorldPosition();
    _transform->SetWorldPosition({place.x, -levelSize.y / 2, place.z});

    const float width = static_cast<float>(DeviceScreen::Width()), height = static_cast<float>(DeviceScreen::Height());
    if (width <= 0 || height <= 0) return 0;
    const bool isTablet = ScreenUtils::IsTablet();
    const float topOffset = isTablet && ScreenUtils::IsLandscape() ? TopOffsetTabletLandscape : TopOffset;
    float size = levelSize.x;
    do {
        size += Step;
    } while (!FitsHeight(levelSize.y, size, topOffset) || (!isTablet && !FitsWidth(levelSize.x, size, width / height)));
    return size;
}

void ParticlesSizeFixer::Fix(const std::vector<Particles*>& systems, float sizeMultiplier) {
    for (Particles* system : systems) {
        if (!system || std::ranges::find(_fixedSystems, Ref<Particles>(system)) != _fixedSystems.end()) continue;
        system->Gravity = Multiplied(system->Gravity, sizeMultiplier);
        system->RateOverDistance = Multiplied(system->RateOverDistance, 1 / sizeMultiplier);
        if (system->Scaling == ParticleScaling::Local) system->Scaling = ParticleScaling::Hierarchy;
        if (system->InWorldSpace) system->NoiseStrength = Multiplied(system->NoiseStrength, sizeMultiplier);
        _fixedSystems.push_back(system);
    }
}

LevelResizeCorrector::LevelResizeCorrector(Node* levelParent, Vec3 initialScale)
    : _levelParent(levelParent), _initialScale(initialScale) {
    for (auto* constraint : levelParent->GetAllInChildren<ParentConstraint>(true)) {
        _constraints.push_back({constraint, constraint->TranslationOffsets});
    }
}

void LevelResizeCorrector::Correct() {
    if (_constraints.empty() || !_levelParent) return;
    const Vec3 scale = _levelParent->WorldScale();
    const Vec3 growth{scale.x / _initialScale.x, scale.y / _initialScale.y, 1};
    for (const ConstraintData& data : _constraints) {
        if (!data.Constraint) continue;
        auto& offsets = data.Constraint->TranslationOffsets;
        offsets.resize(data.StartTranslationOffsets.size());
        std::ranges::transform(data.StartTranslationOffsets, offsets.begin(),
                               [&](Vec3 start) { return start * growth; });
    }
}

}  // namespace vellicor::game
