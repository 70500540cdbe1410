#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::app {

// Numbers of the game that A/B groups and the remote configuration may change. On its own it answers the defaults.
class IConfigValues : public Object {
public:
    virtual int GetConfigValue(const std::string& name, int defaultValue) { return defaultValue; }
};

}  // namespace vellicor::app
