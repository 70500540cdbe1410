/*
 * Seeds one application-wide random source with the Seed option, or with a number from
 * std::random_device when that is 0.
 */
#include "app/common/ListExtensions.h"

#include <random>

#include "engine/Application.h"

namespace vellicor::app {

ShuffleRandom::ShuffleRandom() : Source(App().Options().Seed ? App().Options().Seed : std::random_device()()) {}

Random& ShuffleRandom::Current() {
    return App().Shared<ShuffleRandom>().Source;
}

}  // namespace vellicor::app
