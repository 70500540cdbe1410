#pragma once

#include <string>

namespace vellicor::engine {

// The shipped assets by name.
class Assets {
public:
    explicit Assets(const std::string& folder) {}
};

}  // namespace vellicor::engine
