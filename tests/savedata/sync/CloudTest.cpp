/*
 * Drives complete games on simulated devices, one at a time, and reads or writes the shared cloud
 * folder directly. Install() has to come first, since the other helpers work on the running device
 * it sets. Stored() and Store() are counterparts that unpack and pack the same file format, so a
 * test can play the part of another device.
 */
#include "tests/savedata/sync/CloudTest.h"

#include <fstream>

#include "app/navigation/ScreenManager.h"
#include "core/data/GZipUtils.h"
#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "engine/Files.h"
#include "host/DesktopHost.h"
#include "savedata/player/PlayerData.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/SyncDataPoint.h"

namespace vellicor::savedata {

tests::GamePlayer& CloudTest::Install(int pictures, int hints) {
    if (_running) _running->Stop();
    // Devices are kept until the test ends, and behind pointers, so a returned reference stays
    // valid when more are installed.
    _running = _devices.emplace_back(new tests::GamePlayer({.Scale = 0.25f})).get();
    if (pictures > 0) {
        Games(R"({"SignedIn": true, "SignIn": "Never"})");  // so that the permission stays undecided
        WaitForServices();
        Player().CompleteLevel(true, true, pictures);
        Player().SetBoosterValue(BoosterType::Hint, hints);
        // The progress was made in an earlier run, so the device comes to the cloud with pictures
        // it has already saved.
        Running().Restart();
    }
    Games(R"({"SignIn": "Success", "SignedIn": true, "Folder": ")" + CloudFolder.string() + "\"}");
    return Running();
}

void CloudTest::Open(tests::GamePlayer& device) {
    // Stopping first also makes this work as a restart when the device is the running one.
    _running->Stop();
    _running = &device;
    device.Skip(60);
    device.Start();
}

// Takes a JSON object as text: {"Seconds": 5} is sent as {"Games": {"Seconds": 5}}.
void CloudTest::Games(const std::string& settings) {
    const JsonValue patch = JsonValue::Parse(R"({"Games": )" + settings + "}");
    host::DesktopHost::Running().GetDevice().ChangeSettings(patch);
    Running().GetScenario().Answers.Patch(patch);
}

void CloudTest::WaitForServices() {
    Running().WaitUntil("the services", desktop::HaveServicesStarted);
}

void CloudTest::Settle() {
    Running().WaitUntil(
        "a screen", [] { return app::ScreenManager::ActualScreenId().ends_with("_screen"); }, 1200);
    // A retry that is merely waiting for its time does not hold this up.
    Running().WaitUntil(
        "the cloud", [] { return !Cloud().IsFetchProcess() && !Cloud().IsSyncProcess(); }, 6000);
}

void CloudTest::SyncNow() {
    // Merging comes first, so that the upload already contains what other devices have added.
    SyncDataPoint::SyncRemoteToLocal();
    SyncDataPoint::SyncLocalToRemote();
    Settle();
}

PlayerData& CloudTest::Player() {
    return *ProjectContext::GetInstance<PlayerData>();
}

int CloudTest::Hints() {
    return Player().GetBoosterCount(BoosterType::Hint);
}

SyncDataManager& CloudTest::Manager() {
    return *ProjectContext::GetInstance<SyncDataManager>();
}

SyncDestinationManagerCloud& CloudTest::Cloud() {
    return *ProjectContext::GetInstance<SyncDestinationManagerCloud>();
}

std::vector<std::string> CloudTest::Events(const std::string& name) {
    std::vector<std::string> events;
    std::ifstream log(Running().DataFolder() / "device/analytics.log");
    for (std::string line; std::getline(log, line);) {
        // The spaces on both sides keep a name from matching inside a longer one. The 2 skips them
        // both, so the parameters alone remain.
        const size_t at = line.find(" " + name + " ");
        if (at != std::string::npos) events.push_back(line.substr(at + name.size() + 2));
    }
    return events;
}

std::filesystem::path CloudTest::FileOf(const std::string& dataKey) const {
    return CloudFolder / ("CloudProfileBinaryData." + dataKey);
}

storage::Bytes CloudTest::Stored(const std::string& dataKey) const {
    if (!std::filesystem::exists(FileOf(dataKey))) return {};
    const storage::Bytes container = GZipUtils::DecompressFile(ReadWholeFile(FileOf(dataKey))).value();
    return storage::JexoSerializer::Deserialize<RemoteProfileData>(container)->GetDataBytes();
}

void CloudTest::Store(const RemoteProfileData& profile) {
    WriteWholeFile(FileOf(profile.Key), *GZipUtils::Compress(storage::JexoSerializer::Serialize(profile)));
}

// Needs a cloud that holds the player record, as Stored() otherwise hands over no bytes to read.
int CloudTest::PicturesInCloud() const {
    auto record = storage::JexoSerializer::Deserialize<SyncPlayerDataContainer>(Stored("sync_player_data"));
    return record->SyncPlayerData->CompletedLevelsCount;
}

int CloudTest::HintsInCloud() const {
    auto record = storage::JexoSerializer::Deserialize<BoostersDataContainer>(Stored("boosters_data"));
    return record->BoostersCount[BoosterType::Hint];
}

}  // namespace vellicor::savedata
