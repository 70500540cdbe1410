#pragma once

#include <memory>

#include "core/di/IContext.h"
#include "liveops/events/core/IEventTypeController.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::adapters {

// Binds the texts that the win screen asks of the world map.
void InstallWorldMapTexts(ContextBase& context);

std::shared_ptr<events::IEventTypeController> CreateWorldMap(IContext& services);

}  // namespace vellicor::adapters
