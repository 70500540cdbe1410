#pragma once

#include <vector>

#include "engine/drawing/Particles.h"
#include "liveops/events/preparation/field/EventPreparationItem.h"

namespace vellicor::preparation {

// One effect, made of the emitters below its node. They scale with the hierarchy, and so with the screen's canvas.
class EventPreparationComplexParticleSystem : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EventPreparationComplexParticleSystem, Component>(); }

    void Play();
    void Stop();
    void SetShape(const Image& image);  // the particles are born over its sprite
    void SetEmission(float rateOverTime);
    void SetSortingOrder(int sortingOrder);  // of its lowest emitter; the others keep their distance
    void SetSortingLayer(int sortingLayer);

    std::vector<Particles*> ParticleSystems() const;
};

// The effects of the scene. Those of items and trails are copied when more than one is needed, and the copies are kept.
class EventPreparationParticleSystemsContainer : public Component {
public:
    using Effect = Ref<EventPreparationComplexParticleSystem>;
    using Effects = std::vector<Effect>;

    static void Describe(auto& fields) {
        using Self = EventPreparationParticleSystemsContainer;
        fields.template Class<Self, Component>();
        fields("giftBox", &Self::OldGiftBox);
        fields("newGiftBox", &Self::NewGiftBox);
        fields("lighting", &Self::OldLighting);
        fields("newLighting", &Self::NewLighting);
        fields("item", &Self::_oldItems);
        fields("newItem", &Self::_newItems);
        fields("trail", &Self::_trails);
    }

    Effect OldGiftBox, NewGiftBox, OldLighting, NewLighting;

    void ConfigureSortingOrder(int sortingOrder);
    void ConfigureSortingLayer(int sortingLayer);

    // These lay an effect over each item. For an item that is a light, or without an effect to copy, the first returns
    // null and the second nothing.
    Effects GetNewItemsParticleSystems(const FieldItems& items) { return LayOver(_newItems, items); }
    Effects GetOldItemsParticleSystems(const FieldItems& items);
    Effects GetTrailsParticleSystems(size_t count);

private:
    Effects LayOver(Effects& pool, const FieldItems& items);
    Effect Pooled(Effects& pool, size_t index);

    Effects _oldItems, _newItems, _trails;  // the template names the first of each
};

}  // namespace vellicor::preparation
