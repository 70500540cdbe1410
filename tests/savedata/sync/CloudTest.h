#pragma once

#include <gmock/gmock.h>

#include <filesystem>

#include "savedata/sync/SyncRecords.h"
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"
#include "tests/support/Game.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::savedata {

class PlayerData;
class SyncDataManager;

// The whole game on devices that share one cloud folder. Only one of them runs at a time.
class CloudTest : public testing::Test {
    const tests::TemporaryFolder _cloud;

protected:
    // Closes the running game, and installs it on another device. That one is signed in, and has not run a frame yet.
    tests::GamePlayer& Install(int pictures = 0, int hints = 1);
    void Open(tests::GamePlayer& device);  // closes the running game, and starts this device's
    tests::GamePlayer& Running() { return *_running; }

    void Games(const std::string& settings);  // changes the running device's GamesSettings, also for later starts
    void WaitForServices();
    void Settle();   // waits for the first screen, and until no request is open
    void SyncNow();  // does what a return to the gallery does, and settles

    static PlayerData& Player();
    static int Hints();
    static SyncDataManager& Manager();
    static SyncDestinationManagerCloud& Cloud();
    static SyncCloudPermissionState Permission() { return Cloud().PermissionController().PermissionState(); }
    std::vector<std::string> Events(const std::string& name);  // their parameters, from the running device's log

    std::filesystem::path FileOf(const std::string& dataKey) const;
    storage::Bytes Stored(const std::string& dataKey) const;  // returns no bytes if the cloud lacks it
    void Store(const RemoteProfileData& profile);
    int PicturesInCloud() const;
    int HintsInCloud() const;

    const std::filesystem::path CloudFolder = _cloud.Path();

private:
    std::vector<std::unique_ptr<tests::GamePlayer>> _devices;
    tests::GamePlayer* _running = nullptr;
};

}  // namespace vellicor::savedata
