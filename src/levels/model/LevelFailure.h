#pragma once

#include <exception>
#include <memory>

namespace vellicor::levels {

// Why a level can't be had or started; may be null.
using LevelFailure = std::shared_ptr<const std::exception>;

}  // namespace vellicor::levels
