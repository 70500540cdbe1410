#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// The level whose content is being loaded: one that is still here at the next start never got loaded.
struct CrashLevelReloaderContainer {
    int OrvilId = -1;  // none

    static void Describe(auto& fields) {
        fields.template Class<CrashLevelReloaderContainer>(ClassId(43), ContainerId(30));
        fields("OrvilId", &CrashLevelReloaderContainer::OrvilId, At(0));
    }
};

class CrashLevelReloaderDataWrapper final
    : public SaveFile<CrashLevelReloaderDataWrapper, CrashLevelReloaderContainer> {
public:
    static constexpr const char* FileName = "_crash_reloader_data";
};

}  // namespace vellicor::savedata
