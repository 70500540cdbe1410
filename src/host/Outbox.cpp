/*
 * Writes each message, stamped with the time, to a numbered JSON file, and does nothing when there
 * is no data folder.
 */
#include "host/Outbox.h"

#include <fmt/format.h>

#include <filesystem>

#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace vellicor::host {

void Outbox::Put(const std::string& kind, JsonValue message) {
    namespace fs = std::filesystem;
    if (App().Options().DataFolder.empty()) return;
    const fs::path folder = fs::path(App().Options().DataFolder) / "device/outbox";
    message["time"] = DateTime::Now().ToRoundTripText();
    Contain([&] {
        fs::create_directories(folder);
        auto number = std::distance(fs::directory_iterator(folder), fs::directory_iterator());
        fs::path file;
        // Starts from the number of entries: with three in the folder, the first try is 0004.
        // After a deletion that name may be taken, so the loop counts on.
        do file = folder / fmt::format("{:04}-{}.json", ++number, kind);
        while (fs::exists(file));
        WriteWholeFile(file.string(), BytesOf(message.ToText() + "\n"));
        LogInfo("Kept in " + file.string());
    });
}

}  // namespace vellicor::host
