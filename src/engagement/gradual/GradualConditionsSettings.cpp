/*
 * Loads the built-in configuration from the assets folder and reports a mistake if there is
 * nothing in it.
 */
#include "engagement/gradual/GradualConditionsSettings.h"

#include <filesystem>

#include "engine/Application.h"
#include "engine/Files.h"

namespace vellicor::engagement {

storage::Bytes GradualConditionsSettings::DefaultConfig() const {
    const auto path = std::filesystem::path(App().Options().AssetsFolder) / DefaultConfigTextAsset;
    // Passing an error code keeps a missing file from throwing; the test is then simply false.
    std::error_code missing;
    return std::filesystem::is_regular_file(path, missing) ? ReadWholeFile(path) : storage::Bytes();
}

std::string GradualConditionsSettings::Check() const {
    return DefaultConfig().empty() ? "Default config is null or empty" : "";
}

}  // namespace vellicor::engagement
