#pragma once

#include "savedata/records/CrashLevelReloaderContainer.h"

namespace vellicor::levels {

class AssetsManager;

// Notes which level is being loaded. A note that is still there at the next start means that the level brought the
// application down, so its content is deleted and comes anew.
class CrashLevelReloader : public Object {
public:
    explicit CrashLevelReloader(savedata::SaveDataStorage& storage)
        : _wrapper(savedata::CrashLevelReloaderDataWrapper::Create(storage)) {}
    void Init(Ref<AssetsManager> assetsManager);

    void SetLoadingLevelId(int orvilId);
    void ClearLoadingLevelId();

private:
    void OnQuitting();

    std::shared_ptr<savedata::CrashLevelReloaderDataWrapper> _wrapper;
    Ref<AssetsManager> _assetsManager;
};

}  // namespace vellicor::levels
