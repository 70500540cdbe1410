#pragma once

#include <string>

#include "Document.h"

namespace vellicor::tools {

// Settings that are authored as JSON, {"BannerSettings": {"delay": 0.5}}, in the form that the game reads. Every value
// stays on its line, so that the game's reports name the right one.
std::string SettingsAsXml(const Json& document, const std::string& place);

}  // namespace vellicor::tools
