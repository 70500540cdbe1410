/*
 * Provides the ground that the storage tests stand on: a directory for records, a disk under the
 * test's control and access to the reports sent. Tests put files into the directory or go through
 * an IO from MakeIO(), then look at file names and reports. The IOs made by one test share its
 * disk and its analytics, so a hold or a failure set on the disk affects them all.
 */
#pragma once

#include <fcntl.h>

#include <algorithm>
#include <condition_variable>
#include <filesystem>
#include <fstream>

#include "core/json/JsonValue.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/MainThread.h"
#include "storage/local/IO.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::storage {

using Names = std::vector<std::string>;

inline Bytes BytesOf(std::string_view text) {
    return Bytes(text.begin(), text.end());
}
inline std::string TextOf(const Bytes& bytes) {
    return std::string(bytes.begin(), bytes.end());
}

// A disk whose free space is told, and that can be held up before it flushes.
class HeldDisk : public Disk {
public:
    // The base is built before FreeBytes, so the function passed to it may be called only after
    // construction.
    explicit HeldDisk(std::shared_ptr<AnalyticEvents> analytic) : Disk([this] { return FreeBytes.load(); }, analytic) {}

    void Flush(const File& file) override {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [&] { return !_isHeld; });
        // Counted before the failure is thrown, so failed flushes count too. Nothing is passed on
        // to Disk::Flush().
        ++Flushes;
        if (FailsToFlush) throw std::runtime_error("no flush");
    }
    // Changes the flag under the mutex that Flush() waits with, so that a waiting flush can't miss
    // the release.
    void Hold(bool isHeld) {
        std::lock_guard lock(_mutex);
        _isHeld = isHeld;
        _changed.notify_all();
    }

    std::atomic<int64_t> FreeBytes = 1 << 30;
    std::atomic<bool> FailsToFlush = false;
    std::atomic<int> Flushes = 0;

private:
    std::mutex _mutex;
    std::condition_variable _changed;
    bool _isHeld = false;
};

// Records in a directory of their own, "save/ops/notes", and the reports about them.
struct StorageTest : platform::BridgeTest {
    std::string Directory;
    std::shared_ptr<AnalyticEvents> Analytic;
    std::shared_ptr<HeldDisk> Storage;

    void SetUp() override {
        BridgeTest::SetUp();
        App->GetMainThread().Open();
        Directory = ApplicationUtils::OpsSaveDirectory() + "/notes";
        Analytic = std::make_shared<AnalyticEvents>(App->GetMainThread(), ApplicationUtils::PersistentDirectory());
        Storage = std::make_shared<HeldDisk>(Analytic);
    }
    void TearDown() override {
        // Reverse order of SetUp(): the disk was built with the analytics, and these with the main
        // thread of the base fixture.
        Storage.reset();
        Analytic.reset();
        BridgeTest::TearDown();
    }

    std::shared_ptr<IO> MakeIO(int saveFilesCount = 3) {
        return std::make_shared<IO>(saveFilesCount, App->GetMainThread(), Analytic, Storage);
    }
    std::string Path(const std::string& name) const { return Directory + "/" + name; }
    // Writes past the IO and replaces what is there, which lets a test plant damaged or foreign
    // files.
    void Put(const std::string& name, const std::string& text) {
        std::filesystem::create_directories(Directory);
        std::ofstream(Path(name)) << text;
    }
    Names Files() const {
        Names names;
        if (!std::filesystem::exists(Directory)) return names;
        for (const auto& entry : std::filesystem::directory_iterator(Directory))
            names.push_back(entry.path().filename());
        // A directory is listed in no particular order, so the names are sorted for comparison.
        std::ranges::sort(names);
        return names;
    }
    // What was reported since the last time, in full and by the operations' names.
    std::vector<JsonValue> FullReports() {
        // Reports reach the native side in a frame, so one has to run before they are taken.
        Frame();
        std::vector<JsonValue> reports;
        for (const std::string& json : Native->TakeReports()) {
            reports.push_back(JsonValue::Parse(json));
            EXPECT_EQ(reports.back()["module"].To<std::string>(), "local_data_storage");
            EXPECT_EQ(reports.back()["version"].To<std::string>(), "1.3.0");
        }
        return reports;
    }
    Names Reports() {
        Names names;
        for (const JsonValue& report : FullReports()) {
            std::string message = report["message"].To<std::string>();
            // "operation: " has 11 characters. In "operation: restore_backup_success | main" the "
            // |" is at 33, which leaves 22 characters; without a " |" the rest of the message is
            // taken.
            names.push_back(message.substr(11, message.find(" |") - 11));
        }
        return names;
    }
};

}  // namespace vellicor::storage
