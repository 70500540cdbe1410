/*
 * Deletes what the game has stored and then brings the running services in line with the emptied
 * folder. RemoveUserData waits for the player's data and the cloud, flushes the records, lets
 * background work finish and calls WipeAllData; only after that does it inform the records, the
 * player's data and the cloud. A write still under way during the wipe could put a file back.
 */
#include "start/WipeData.h"

#include <filesystem>

#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "core/threading/BackgroundWork.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/Preferences.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::start {

using namespace app;
using savedata::PlayerData;
using savedata::SyncDestinationManagerCloud;

bool WipeAllData() {
    namespace fs = std::filesystem;
    bool isAllGone = true;
    App().GetPreferences().DeleteAll();
    try {
        App().GetPreferences().Save();
    } catch (const std::exception& failed) {
        isAllGone = false;
        EDebugUtils::LogToLocalAndAnalytics("wipe_data", "preferences", failed, GameHandledReason::write_exception);
    }
    std::error_code error;
    fs::directory_iterator entry(ApplicationUtils::PersistentDirectory(), error);
    // The calls with an error code don't throw, so an entry that can't be deleted is reported and
    // the loop goes on to the next one.
    for (; !error && entry != fs::directory_iterator(); entry.increment(error)) {
        std::error_code failed;
        fs::remove_all(entry->path(), failed);
        if (!failed) continue;
        isAllGone = false;
        EDebugUtils::LogToLocalAndAnalytics("wipe_data", entry->path().filename().string(), failed.message(),
                                            GameHandledReason::write_exception);
    }
    // A folder that doesn't exist holds nothing to delete and counts as success. After another
    // error the listing has broken off, so entries may remain.
    if (error && error != std::errc::no_such_file_or_directory) {
        EDebugUtils::LogToLocalAndAnalytics("wipe_data", nullptr, error.message(), GameHandledReason::read_exception);
        return false;
    }
    return isAllGone;
}

void RemoveUserData(const std::function<void()>& onRemoved) {
    ProjectContext::AddCallback<PlayerData, SyncDestinationManagerCloud>(
        [onRemoved](Ref<PlayerData> playerData, Ref<SyncDestinationManagerCloud> cloud) {
            Ref<storage::LocalStorage> records = ProjectContext::GetInstance<storage::LocalStorage>();
            records->IO().Flush();  // nothing is written meanwhile
            BackgroundWork::WaitUntilIdle();
            bool isAllGone = WipeAllData();
            // These steps also follow a partial wipe; only the callback depends on the result.
            records->ForgetRecords();
            playerData->SetIsSyncProgressEnabled(false);
            cloud->OnUserDataRemoved();
            if (isAllGone && onRemoved) onRemoved();
        },
        true);
}

}  // namespace vellicor::start
