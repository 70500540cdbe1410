#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// The version that was installed first, and all that have run since.
struct InstallVersionDataContainer {
    std::string InstallVersion;
    std::vector<std::string> VersionHistory;  // ascending, each once

    static void Describe(auto& fields) {
        fields.template Class<InstallVersionDataContainer>(ClassId(53), ContainerId(29));
        fields("InstallVersion", &InstallVersionDataContainer::InstallVersion, At(0));
        fields("VersionHistory", &InstallVersionDataContainer::VersionHistory, At(1));
    }
};

class InstallVersionDataWrapper final : public SaveFile<InstallVersionDataWrapper, InstallVersionDataContainer> {
public:
    static constexpr const char* FileName = "install_version_data";
};

}  // namespace vellicor::savedata
