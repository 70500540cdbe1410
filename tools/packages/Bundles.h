#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "storage/Bytes.h"

namespace vellicor::tools {

struct BundleContext {
    std::filesystem::path Sources;  // assets/served
    std::filesystem::path Parts;    // holds each bundle's packed data, pictures and fonts, under the bundle's path
    std::string LanguageSettings;   // the file that lists the game's languages
};

// Makes one bundle of authored folders, given by their paths within the sources. If several of them have an asset or a
// text of the same name, the first one counts. Throws Mistake.
storage::Bytes MergeBundle(const std::vector<std::string>& folders, const BundleContext& context);

}  // namespace vellicor::tools
