#pragma once

namespace vellicor {
namespace engine {}
namespace core {}
// The names of the two lowest layers are at home in every module.
using namespace engine;
using namespace core;
}  // namespace vellicor
