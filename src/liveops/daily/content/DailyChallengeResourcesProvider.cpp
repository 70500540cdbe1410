/*
 * Finds the pack that serves a date, reads it through the cache and takes one named resource out
 * of it. Both getters start with ReadPack, which asks the data controller for the file and the
 * cache manager for its bytes, and each call sets up a parser of its own.
 */
#include "liveops/daily/content/DailyChallengeResourcesProvider.h"

#include "liveops/daily/content/DailyChallengeCacheManager.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "net/kiv/KivPackageParsers.h"

namespace vellicor::daily {

std::optional<storage::Bytes> DailyChallengeResourcesProvider::GetResourceBytes(const DateTime& date,
                                                                                std::string_view assetName) {
    const auto pack = ReadPack(date);
    net::KIVPackageParser parser;
    return pack && parser.Initialize(*pack) ? parser.ResourceBytes(assetName) : std::nullopt;
}

std::optional<std::string> DailyChallengeResourcesProvider::GetResourceString(const DateTime& date,
                                                                              std::string_view assetName) {
    const auto pack = ReadPack(date);
    if (!pack) return std::nullopt;
    net::KIVPackageParser parser;
    return parser.Initialize(*pack) ? parser.ResourceString(assetName).value_or("") : "";
}

std::optional<storage::Bytes> DailyChallengeResourcesProvider::ReadPack(const DateTime& date) {
    const PackFile file = _dataController->GetFileByDateWithRepeatableReplacement(date);
    // The data controller may name a pack that is only in the catalogue, so a missing file ends
    // here and is not handled as damaged.
    if (!_cacheManager->IsFileAndDataExists(file)) return std::nullopt;
    auto pack = _cacheManager->ReadChecked(*file, "ResourceManager");
    // A pack that fails the checked read is deleted, and the event follows only if the deletion
    // succeeds. This call still returns nothing.
    if (!pack && _cacheManager->DeleteFile(*file)) FileInvalidated();
    return pack;
}

}  // namespace vellicor::daily
