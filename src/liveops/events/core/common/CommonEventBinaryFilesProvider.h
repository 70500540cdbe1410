#pragma once

#include <string>

#include "liveops/events/core/delivery/PathFilesUtils.h"

namespace vellicor::events {

// The files of one event type. Every operation fails until it is initialised, so a disabled type touches no file.
class CommonEventBinaryFilesProvider {
public:
    void Initialize(std::string moduleDirectory) { _moduleDirectory = std::move(moduleDirectory); }
    const std::string& ModuleDirectory() const { return _moduleDirectory; }

    PathFilesUtils Syncable() const { return PathFilesUtils::Syncable(_moduleDirectory); }
    PathFilesUtils Downloadable() const { return PathFilesUtils::Downloadable(_moduleDirectory); }

private:
    std::string _moduleDirectory;
};

}  // namespace vellicor::events
