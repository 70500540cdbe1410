/*
 * Declares the factory that makes the postcard leaderboards' controller from the game's services.
 */
#pragma once

#include <memory>

#include "core/di/IContext.h"
#include "liveops/events/core/IEventTypeController.h"

namespace vellicor::adapters {

std::shared_ptr<events::IEventTypeController> CreatePostcardsLeaderboards(IContext& services);

}  // namespace vellicor::adapters
