#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace vellicor::core {

enum class NetworkReachability { NotReachable, ViaCarrier, ViaLocalNetwork };

// Where the application keeps its files, and what it can ask of the device. The folders are names only: nothing here
// creates them but CreateDirectory.
struct ApplicationUtils {
    static constexpr const char* DataFolderName = "TalvenorData";

    static std::string PersistentDirectory();
    static std::string AssetsDirectory();   // beside the persistent one
    static std::string SaveDirectory();     // records of the game and the bridge
    static std::string OpsSaveDirectory();  // records of live operations
    static std::string GameResources();     // downloaded content
    static std::string OpsResources();

    // Whether there is any network; it tells nothing about a server. The device answers, or whoever plays it.
    static NetworkReachability InternetReachability();
    static void SetInternetReachability(NetworkReachability reachability);
    static bool IsInternetConnection() { return InternetReachability() != NetworkReachability::NotReachable; }

    // 1 when the second version is the later one, -1 when the first is, 0 when they count as equal. A version or part
    // of one that is no number is older than any that is.
    static int CompareVersions(std::string_view first, std::string_view second);

    // The sum of all bytes modulo 256; of a text, the bytes of its UTF-32 form.
    static int CalculateChecksum(std::span<const uint8_t> bytes);
    static int CalculateChecksum(std::string_view text);

    static void GoToBackground();
    static void Quit();
    // Opens the second address in the browser. Without a display it is only noted in the log.
    static void OpenURL(const std::string& appUrl, const std::string& httpsUrl);
    static bool IsCanOpenAppUrl(const std::string& appUrl) { return true; }
    static bool IsBuildOrSimulator() { return true; }
    // False, and the error, when it can't be created.
    static bool CreateDirectory(const std::string& directory, std::exception_ptr& error);

    // For trying out the crash reports.
    [[noreturn]] static void TestCrash();
    [[noreturn]] static void TestNonfatal();
    static void TestAnr();
};

}  // namespace vellicor::core
