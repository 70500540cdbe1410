#pragma once

#include <functional>
#include <string>

namespace vellicor::core {

// Lets the device show a web page by itself, in place of the browser. It is kept in App().Shared.
struct LocalPages {
    std::function<bool(const std::string& address)> TryShow;  // returns false to leave the address to the browser
};

}  // namespace vellicor::core
