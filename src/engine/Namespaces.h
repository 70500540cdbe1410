#pragma once

namespace vellicor {
namespace engine {}
namespace core {}
// The names of the two lowest layers can be used without a prefix in every module.
using namespace engine;
using namespace core;
}  // namespace vellicor
