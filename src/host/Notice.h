#pragma once

#include <functional>
#include <string>

namespace vellicor::host {

// A page of the device over the game, where a phone would show one of its own. The game loses the focus while it is
// open.
class Notice {
public:
    using Closed = std::function<void()>;

    static void Show(const std::string& title, const std::string& text);  // until the user closes it
    static void ShowFor(double seconds, const std::string& title, const std::string& text, Closed closed);
};

}  // namespace vellicor::host
