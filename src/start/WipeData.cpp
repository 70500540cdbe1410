#include "start/WipeData.h"

#include <filesystem>

#include "app/common/EDebugUtils.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/Preferences.h"

namespace vellicor::start {

using namespace app;

bool WipeAllData() {
    namespace fs = std::filesystem;
    App().GetPreferences().DeleteAll();
    App().GetPreferences().Save();
    bool isAllGone = true;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::directory_iterator(ApplicationUtils::PersistentDirectory(), error)) {
        std::error_code failed;
        fs::remove_all(entry.path(), failed);
        if (!failed) continue;
        isAllGone = false;
        EDebugUtils::LogToLocalAndAnalytics("wipe_data", entry.path().filename().string(), failed.message(),
                                            GameHandledReason::write_exception);
    }
    if (error && error != std::errc::no_such_file_or_directory) {
        EDebugUtils::LogToLocalAndAnalytics("wipe_data", nullptr, error.message(), GameHandledReason::read_exception);
        return false;
    }
    return isAllGone;
}

}  // namespace vellicor::start
