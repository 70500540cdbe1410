/*
 * Turns a resource name and a source into an address, and reads what lies there without holding up
 * the caller. PackagesInfo::Load chains the two: GetPath locates the list in the assets folder,
 * Download reads it, and one callback receives either the content or a fixed note. Download opens
 * its url as a file path once the scheme is off, so it reads files only.
 */
#include "devtools/menu/pages/packages/PackagesInfo.h"

#include <stdexcept>
#include <utility>

#include "core/threading/BackgroundWork.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Namespaces.h"

namespace vellicor::devtools {

namespace {
constexpr std::string_view FileScheme = "file:///";
}

std::string PathResolver::GetPath(const std::string& uid, DownloadSource source) {
    switch (source) {
        case DownloadSource::LocalData:
            return core::ApplicationUtils::PersistentDirectory() + "/" + uid;
        case DownloadSource::LocalDataWebRequest:
            return std::string(FileScheme) + GetPath(uid, DownloadSource::LocalData);
        case DownloadSource::StreamingAssetDataWebRequest:
        case DownloadSource::StreamingAssetData:
            return App().Options().AssetsFolder + "/" + uid;
        default:
            throw std::out_of_range("source");
    }
}

void WebRequestLoader::Download(const std::string& url, Callback onComplete, Callback onError) {
    struct Result {
        bool IsRead = false;
        std::string Text;  // the content or the error
    };
    // A failed read is caught here and handed on as a value, so that the error's text can reach
    // onError.
    auto read = [path = url.substr(url.starts_with(FileScheme) ? FileScheme.size() : 0)]() -> Result {
        try {
            return {true, std::string(TextOf(ReadWholeFile(path)))};
        } catch (const std::exception& error) {
            return {false, error.what()};
        }
    };
    core::BackgroundWork::Run(read, [onComplete = std::move(onComplete), onError = std::move(onError)](Result result) {
        // An empty callback is skipped.
        if (const Callback& callback = result.IsRead ? onComplete : onError) callback(result.Text);
    });
}

void PackagesInfo::Load(std::function<void(const std::string&)> onComplete) {
    const std::string path = PathResolver::GetPath(FileName, DownloadSource::StreamingAssetDataWebRequest);
    WebRequestLoader::Download(path, onComplete, [onComplete](const std::string&) {
        onComplete("File not found: pack.info\nRun tools/build to generate it.");
    });
}

}  // namespace vellicor::devtools
