/*
 * Works out the application's folders, compares versions, sums checksums and passes requests on to
 * the window, the browser and the application. The folders all derive from the DataFolder option:
 * the persistent one lies inside it, the assets beside that, and the others below one of these
 * two. What the methods must remember between calls is kept in App().Shared.
 */
#include "core/utils/ApplicationUtils.h"

#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <filesystem>
#include <numeric>
#include <optional>
#include <stdexcept>
#include <thread>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "core/utils/LocalPages.h"
#include "core/utils/MachineNetwork.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/platform/Window.h"

extern char** environ;

namespace vellicor::core {

namespace {

namespace fs = std::filesystem;

struct Network {
    // The game's servers run in its own process unless told otherwise, so there is a network to play with.
    NetworkReachability Reachability = NetworkReachability::ViaLocalNetwork;
};

// Parts without a number give none.
std::optional<int> VersionPart(std::string_view version, size_t index) {
    // Each round cuts one part off the front, so index 2 of "1.4.2" leaves "2".
    for (; index > 0; --index) {
        size_t dot = version.find('.');
        if (dot == std::string_view::npos) return 0;  // a shorter version goes on with zeros
        version.remove_prefix(dot + 1);
    }
    std::string_view part = Trim(version.substr(0, version.find('.')));
    // "+3" is handed on as "3", but "+-3" keeps its plus, or it would be handed on as "-3".
    if (part.starts_with('+') && !part.starts_with("+-")) part.remove_prefix(1);
    int number = 0;
    return ParseWhole(part, number) ? std::optional(number) : std::nullopt;
}

size_t CountParts(std::string_view version) {
    return static_cast<size_t>(std::ranges::count(version, '.')) + 1;
}

// A web address, and nothing that the browser's starter could take for an option or a file.
bool IsWebAddress(const std::string& url) {
    std::string lower = ToLowerInvariant(url);
    return lower.starts_with("https://") || lower.starts_with("http://") || lower.starts_with("mailto:");
}

// Without a shell, whose rules an address could make use of.
void StartBrowser(const std::string& url) {
    // The arguments must be writable arrays, so both texts are copied into strings that outlive
    // the call. The address stays a single argument, whatever characters it holds.
    std::string program = "xdg-open", argument = url;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        LogError("No browser could be started for " + url);
        return;
    }
    // An ended child stays a zombie until it is waited for. A thread of its own does that, so the
    // caller isn't held up.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

[[noreturn]] void Throw(const char* message) {
    throw std::runtime_error(message);
}

}  // namespace

std::string ApplicationUtils::PersistentDirectory() {
    const std::string& folder = App().Options().DataFolder;
    if (folder.empty()) throw std::runtime_error("the application has no folder for its data");
    return fs::path(folder) / "files";
}

std::string ApplicationUtils::AssetsDirectory() {
    // parent_path only cuts off the last name, so the path is made absolute and tidied first:
    // /srv/game/files leads to /srv/game/TalvenorData.
    return fs::absolute(PersistentDirectory()).lexically_normal().parent_path() / DataFolderName;
}

std::string ApplicationUtils::SaveDirectory() {
    return fs::path(PersistentDirectory()) / "save";
}
std::string ApplicationUtils::OpsSaveDirectory() {
    return fs::path(PersistentDirectory()) / "save/ops";
}
std::string ApplicationUtils::GameResources() {
    return fs::path(AssetsDirectory()) / "resources/game";
}
std::string ApplicationUtils::OpsResources() {
    return fs::path(AssetsDirectory()) / "resources/ops";
}

NetworkReachability ApplicationUtils::InternetReachability() {
    const auto& machine = App().Shared<MachineNetwork>();
    // A network that is needed but down overrides whatever SetInternetReachability stored.
    if (machine.IsNeeded && !machine.IsUp()) return NetworkReachability::NotReachable;
    return App().Shared<Network>().Reachability;
}
void ApplicationUtils::SetInternetReachability(NetworkReachability reachability) {
    App().Shared<Network>().Reachability = reachability;
}

int ApplicationUtils::CompareVersions(std::string_view first, std::string_view second) {
    // An empty version is the older one: 1 when only the first is empty, -1 when only the second
    // is, 0 when both are.
    if (first.empty() || second.empty()) return static_cast<int>(first.empty()) - static_cast<int>(second.empty());
    size_t parts = std::max(CountParts(first), CountParts(second));
    // The first differing part decides, as a number and not as text: "1.9" against "1.10" gives 1,
    // and "1.2" against "1.2.0" gives 0.
    for (size_t i = 0; i < parts; ++i) {
        std::optional<int> a = VersionPart(first, i), b = VersionPart(second, i);
        if (!a) return b ? 1 : 0;
        if (!b) return -1;
        if (*a != *b) return *b > *a ? 1 : -1;
    }
    return 0;
}

int ApplicationUtils::CalculateChecksum(std::span<const uint8_t> bytes) {
    // Starting from 0u makes the sum unsigned, so a long input wraps around, which leaves the
    // remainder right because 256 divides the range. Bytes 200 and 100 give 300 % 256 = 44.
    return std::accumulate(bytes.begin(), bytes.end(), 0u) % 256;
}

int ApplicationUtils::CalculateChecksum(std::string_view text) {
    unsigned sum = 0;
    // A Unicode code point fits in 21 bits, so the fourth byte of its UTF-32 form is 0 and is left
    // out. U+00E9 adds 233, not the sum of its two UTF-8 bytes.
    for (char32_t c : DecodeUtf8(text)) sum += (c & 255) + (c >> 8 & 255) + (c >> 16 & 255);
    return static_cast<int>(sum % 256);
}

void ApplicationUtils::GoToBackground() {
    App().GetWindow().Minimise();
}

void ApplicationUtils::Quit() {
    App().Quit();
}

void ApplicationUtils::OpenURL(const std::string& appUrl, const std::string& httpsUrl) {
    // This check comes first, so neither a local page nor the browser gets an address of another
    // kind.
    if (!IsWebAddress(httpsUrl)) return LogWarning("Not opened, as it is no web address: " + httpsUrl);
    LogInfo("Opens " + httpsUrl);
    if (const auto& show = App().Shared<LocalPages>().TryShow; show && show(httpsUrl)) return;
    if (!App().Options().Headless) StartBrowser(httpsUrl);
}

bool ApplicationUtils::CreateDirectory(const std::string& directory, std::exception_ptr& error) {
    error = nullptr;
    try {
        fs::create_directories(directory);
        // create_directories also returns false for a folder that was there already, so its result
        // is no sign of failure. What counts is that a folder is there afterwards.
        if (!fs::is_directory(directory)) throw std::runtime_error(directory + " is no directory");
    } catch (...) {
        error = std::current_exception();
    }
    return !error;
}

// An exception that nothing catches.
void ApplicationUtils::TestCrash() {
    // An exception that leaves a thread's function ends the process through std::terminate, so no
    // handler further up the caller's stack can stop it.
    std::thread([] { Throw("This is a test crash, ignore."); }).join();
    std::abort();
}

void ApplicationUtils::TestNonfatal() {
    Throw("TestNonfatal");
}

void ApplicationUtils::TestAnr() {
    // Blocks the calling thread for seven seconds, so call it on the thread whose hang is to be
    // tried out.
    std::this_thread::sleep_for(std::chrono::milliseconds(7000));
}

}  // namespace vellicor::core
