/*
 * Declares the factories that build the book story and preparation controllers from the game's
 * services.
 */
#pragma once

#include <memory>

#include "core/di/IContext.h"
#include "liveops/events/core/IEventTypeController.h"

namespace vellicor::adapters {

std::shared_ptr<events::IEventTypeController> CreateBookStory(IContext& services);
std::shared_ptr<events::IEventTypeController> CreatePreparation(IContext& services);

}  // namespace vellicor::adapters
