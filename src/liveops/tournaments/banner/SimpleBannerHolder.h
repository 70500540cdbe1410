#pragma once

#include "liveops/events/ui/banners/HolderBannersController.h"

// A host without a carousel holds the tournament's banner in the same slots as those of the events.
namespace vellicor::tournaments {

using events::IBannerHolder;
using events::SimpleBannerHolder;

}  // namespace vellicor::tournaments
