#include "game/window/GameWindowViewAbObjects.h"

#include "app/common/OptionalService.h"
#include "app/features/OptionalObjectsProvider.h"
#include "engine/drawing/Particles.h"

namespace vellicor::game {

Particles* GameWindowViewAbObjects::GetFreeStarParticles(Node* parent) {
    std::erase_if(_starParticles, [](const StarParticles& stars) { return !stars.Effect; });
    for (StarParticles& stars : _starParticles) {
        if (!stars.IsFree) continue;
        stars.IsFree = false;
        stars.Effect->GetNode()->SetParent(parent);
        stars.Effect->GetNode()->SetActive(true);
        return stars.Effect.Get();
    }
    auto& objects = app::OptionalService<app::OptionalObjectsProvider>();
    auto* made = objects.Create<Particles>(app::OptionalObjectType::StarsParticles, parent);
    if (made) _starParticles.push_back({made});
    return made;
}

void GameWindowViewAbObjects::ReleaseStarParticles(Particles* particles) {
    particles->GetNode()->SetActive(false);
    for (StarParticles& stars : _starParticles) stars.IsFree |= stars.Effect == particles;
}

}  // namespace vellicor::game
