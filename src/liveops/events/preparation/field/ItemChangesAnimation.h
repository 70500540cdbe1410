#pragma once

#include <memory>
#include <vector>

#include "liveops/events/preparation/field/EventPreparationItemsContainer.h"
#include "liveops/events/preparation/field/ParticleEffects.h"

namespace vellicor::preparation {

// Returns the sequence in which one step changes the scene: old items go, new ones come one after the other, and the
// light changes. The new items exist from this call on, and are clear until their turn.
Sequence::Pointer AnimateItemChanges(const ItemChanges& changes, EventPreparationItemsContainer& scene,
                                     EventPreparationParticleSystemsContainer& particles,
                                     const std::shared_ptr<Material>& highlight);

// Returns the one change that leads to the same scene as all of these steps. What they show and hide again is left out.
ItemChanges MergeItemChanges(const std::vector<RewardInfo>& steps);

}  // namespace vellicor::preparation
