#pragma once

#include <memory>
#include <string>

#include "engine/text/Font.h"

namespace vellicor::tests {

std::string ReadText(const std::string& path);

// Of the fonts that the application is built with.
std::shared_ptr<Font> LoadFont(const std::string& file = "quicksand/Quicksand-Bold.ttf");

}  // namespace vellicor::tests
