#pragma once

#include <string>
#include <vector>

namespace vellicor::desktop {

// Returns the languages that the user's desktop speaks, the favourite first, as "de" or "pt-BR". Without any: English.
std::vector<std::string> DesktopLanguages();

}  // namespace vellicor::desktop
