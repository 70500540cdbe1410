#pragma once

#include <functional>
#include <string>

namespace vellicor::devtools {

enum class DownloadSource {
    LocalData = 0,
    LocalDataWebRequest = 1,
    StreamingAssetDataWebRequest = 2,
    StreamingAssetData = 3,
    WebData = 4,
};

struct PathResolver {
    // Returns where a resource lies, as a path or a "file:" address. Throws std::out_of_range for WebData.
    static std::string GetPath(const std::string& uid, DownloadSource source);
};

struct WebRequestLoader {
    using Callback = std::function<void(const std::string&)>;

    // Reads what PathResolver has located. In a later frame, one callback gets the content or the other the error.
    static void Download(const std::string& url, Callback onComplete, Callback onError);
};

// The list of the packages that the build was made with.
struct PackagesInfo {
    static constexpr const char* FileName = "pack.info";

    // The callback always gets a text: the list, or a note that it is missing.
    static void Load(std::function<void(const std::string&)> onComplete);
};

}  // namespace vellicor::devtools
