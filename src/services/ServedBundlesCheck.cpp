/*
 * Walks the served folder with its subfolders, opens each bundle and logs the entries that it
 * knows neither as a file nor as an asset. It then loads the bundle's assets through the running
 * application, so the application must exist first.
 */
#include "services/ServedBundlesCheck.h"

#include <filesystem>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "services/ContentService.h"

namespace vellicor::services {

void CheckServedBundles() {
    for (const auto& served : std::filesystem::recursive_directory_iterator(ServedFolder())) {
        if (served.path().extension() != ".bundle") continue;
        std::shared_ptr<const BundleFile> file = BundleFile::Open(served.path());
        auto bundle = std::make_shared<Bundle>(App().GetAssets(), file);
        for (const BundleFile::Entry& entry : file->Entries()) {
            if (bundle->HasFile(entry.Name) || bundle->Has<Asset>(entry.Name)) continue;
            LogError(entry.Place + ": nothing is called <" + entry.Type + ">");
        }
        // The result is dropped, since the call is here just to make the assets load.
        bundle->All<Asset>();
    }
}

}  // namespace vellicor::services
