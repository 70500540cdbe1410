/*
 * Drives effects made of several emitters and lays them over items. Each setter of an effect
 * passes its value on to the emitters below its node. The container keeps pools that grow by
 * copying their first effect and hand out the same effects by index again, so a new call for a
 * pool moves and reshapes those given out before. It only prepares them; the caller plays them.
 */
#include "liveops/events/preparation/field/ParticleEffects.h"

#include <algorithm>
#include <climits>

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::preparation {

// ---- One effect ----

std::vector<Particles*> EventPreparationComplexParticleSystem::ParticleSystems() const {
    return GetNode()->GetAllInChildren<Particles>(true);
}

void EventPreparationComplexParticleSystem::Play() {
    // An emitter that is still playing would not begin again.
    Stop();
    for (Particles* emitter : ParticleSystems()) emitter->Play(false);
}

void EventPreparationComplexParticleSystem::Stop() {
    for (Particles* emitter : ParticleSystems()) emitter->Stop(false);
}

void EventPreparationComplexParticleSystem::SetShape(const Image& image) {
    // The shape is the sprite in its own units, so it is scaled up to the rectangle: a sprite of 2
    // by 1 in a rectangle of 300 by 100 gives 150 and 100. The image must have a sprite, which
    // LayOver checks first.
    const Vec2 size = image.GetRectangle()->Size(), own = image.GetSprite()->Bounds().Size();
    for (Particles* emitter : ParticleSystems()) {
        emitter->Shape = ParticleShape::Sprite;
        emitter->ShapeSprite = image.GetSprite();
        emitter->ShapeScale = {size.x / own.x, size.y / own.y, 1};
    }
}

void EventPreparationComplexParticleSystem::SetEmission(float rateOverTime) {
    for (Particles* emitter : ParticleSystems()) emitter->RateOverTime = ParticleValue{rateOverTime};
}

void EventPreparationComplexParticleSystem::SetSortingOrder(int sortingOrder) {
    const std::vector<Particles*> emitters = ParticleSystems();
    int lowest = INT_MAX;
    // The lowest order is found before any is changed. Orders 3, 5 and 8 become 10, 12 and 15 for
    // a sortingOrder of 10, and a later call with 20 makes them 20, 22 and 25.
    for (const Particles* emitter : emitters) lowest = std::min(lowest, emitter->SortingOrder());
    for (Particles* emitter : emitters) emitter->SetSortingOrder(sortingOrder + emitter->SortingOrder() - lowest);
}

void EventPreparationComplexParticleSystem::SetSortingLayer(int sortingLayer) {
    for (Particles* emitter : ParticleSystems()) emitter->SetSortingLayer(sortingLayer);
}

// ---- All of them ----

void EventPreparationParticleSystemsContainer::ConfigureSortingOrder(int sortingOrder) {
    for (auto* effect : GetNode()->GetAllInChildren<EventPreparationComplexParticleSystem>(true)) {
        effect->SetSortingOrder(sortingOrder);
    }
}

void EventPreparationParticleSystemsContainer::ConfigureSortingLayer(int sortingLayer) {
    for (auto* effect : GetNode()->GetAllInChildren<EventPreparationComplexParticleSystem>(true)) {
        // The new gift box and the new lighting keep the layer they have.
        if (effect != NewGiftBox.Get() && effect != NewLighting.Get()) effect->SetSortingLayer(sortingLayer);
    }
}

auto EventPreparationParticleSystemsContainer::GetOldItemsParticleSystems(const FieldItems& items) -> Effects {
    Effects effects = LayOver(_oldItems, items);
    // Without the nulls, an effect's index no longer tells its item. Code that pairs the two by
    // index needs GetNewItemsParticleSystems.
    std::erase_if(effects, [](const Effect& effect) { return !effect; });
    return effects;
}

auto EventPreparationParticleSystemsContainer::GetTrailsParticleSystems(size_t count) -> Effects {
    Effects trails;
    // If the pool is empty, the result still has `count` entries, all null.
    for (size_t i = 0; i < count; ++i) trails.push_back(Pooled(_trails, i));
    return trails;
}

auto EventPreparationParticleSystemsContainer::LayOver(Effects& pool, const FieldItems& items) -> Effects {
    constexpr float RateForEachPixel = 0.0005f;
    Effects effects;
    size_t used = 0;
    for (const auto& item : items) {
        const Image& picture = *item->Picture;
        // Items that are lights or have no sprite take nothing from the pool, so it grows only as
        // far as the other items need.
        const Effect effect = item->IsLighting() || !picture.GetSprite() ? nullptr : Pooled(pool, used++);
        effects.push_back(effect);
        if (!effect) continue;
        const Vec2 pixels = picture.GetSprite()->PixelSize();
        effect->GetNode()->SetWorldPosition(picture.GetNode()->WorldPosition());
        effect->SetShape(picture);
        // The rate follows the sprite's area, so that large and small pictures are covered equally
        // densely: 200 by 100 pixels give 20000 * 0.0005 = 10.
        effect->SetEmission(pixels.x * pixels.y * RateForEachPixel);
    }
    return effects;
}

auto EventPreparationParticleSystemsContainer::Pooled(Effects& pool, size_t index) -> Effect {
    if (pool.empty()) return nullptr;
    // The first effect is the source of each copy and must not be null. Index 2 in a pool of one
    // makes two copies, which stay in the pool for later calls.
    while (pool.size() <= index) {
        pool.emplace_back(pool.at(0)->GetNode()->Copy(GetNode())->Get<EventPreparationComplexParticleSystem>());
    }
    return pool[index];
}

}  // namespace vellicor::preparation
