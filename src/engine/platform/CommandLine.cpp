/*
 * Turns the program's words into ApplicationOptions. A request for help is answered first;
 * otherwise Read takes each option together with the word after it and passes the rest on in their
 * order. Defaults are filled in after the last word, and the assets are looked for beside the
 * executable.
 */
#include "engine/platform/CommandLine.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <stdexcept>

namespace vellicor::engine {

namespace {

constexpr const char* Help =
    "Vellicor, a picture puzzle.\n"
    "  --device NAME     the device that the window plays: phone, phone-16-9, tablet or tablet-landscape\n"
    "  --languages LIST  the user's languages, the favourite first: pt-BR,en\n"
    "  --data FOLDER     where the game keeps what it stores\n"
    "  --help            this\n"
    "  vellicor://…      a link into the game\n";

// Its parent belongs to the game too: downloads lie beside what is stored.
std::filesystem::path DefaultDataFolder() {
    // A variable that is set but empty counts as missing.
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data) return std::filesystem::path(data) / "vellicor" / "files";
    const char* home = std::getenv("HOME");
    if (!home || !*home) throw std::runtime_error("there is no home folder to keep the game's data in: use --data");
    return std::filesystem::path(home) / ".local" / "share" / "vellicor" / "files";
}

std::vector<std::string> Split(const std::string& list) {
    std::vector<std::string> parts;
    // For "pt-BR,en" the comma is at 5, so the next part starts at 6 and runs to the end. Empty
    // parts are dropped: "pt-BR,,en" gives two.
    for (size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        end = list.find(',', start);
        if (std::string part = list.substr(start, end - start); !part.empty()) parts.push_back(part);
    }
    if (parts.empty()) throw std::invalid_argument("--languages needs at least one");
    return parts;
}

ApplicationOptions Read(const std::vector<std::string>& words) {
    ApplicationOptions options;
    std::vector<std::string> languages;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& name = words[i];
        if (!name.starts_with("--")) {
            options.Arguments.push_back(name);
            continue;
        }
        if (i + 1 == words.size()) throw std::invalid_argument(name + " needs a value");
        // The next word is the value whatever it looks like, even if it starts with two dashes.
        const std::string& value = words[++i];
        if (name == "--device") {
            options.Device = DeviceProfile::Named(value);
        } else if (name == "--languages") {
            languages = Split(value);
        } else if (name == "--data") {
            options.DataFolder = std::filesystem::absolute(value);
        } else {
            throw std::invalid_argument("there is no option " + name);
        }
    }
    // The device replaces the whole profile, languages included, so these wait until the end and
    // the order of the options doesn't matter.
    if (!languages.empty()) options.Device.Languages = languages;
    // Asked for only without --data, so a missing home folder does no harm when a folder is given.
    if (options.DataFolder.empty()) options.DataFolder = DefaultDataFolder();
    return options;
}

}  // namespace

std::optional<ApplicationOptions> ReadCommandLine(int count, char** words) {
    std::vector<std::string> list(words + 1, words + count);
    // Found anywhere, it wins over wrong options, as nothing has been read yet.
    if (std::ranges::find(list, "--help") != list.end()) {
        std::cout << Help;
        return std::nullopt;
    }
    ApplicationOptions options = Read(list);
    options.AssetsFolder = std::filesystem::canonical("/proc/self/exe").parent_path() / "assets";
    return options;
}

}  // namespace vellicor::engine
