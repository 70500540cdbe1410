#pragma once

#include <optional>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "storage/Bytes.h"

namespace vellicor::daily {

class DailyChallengeCacheManager;
class DailyChallengeDataController;

// Reads resources out of the pack that serves a date.
class DailyChallengeResourcesProvider : public Object {
public:
    DailyChallengeResourcesProvider(Ref<DailyChallengeDataController> dataController,
                                    Ref<DailyChallengeCacheManager> cacheManager)
        : _dataController(std::move(dataController)), _cacheManager(std::move(cacheManager)) {}

    // Both return nothing without a sound pack. If the pack lacks the resource, the text is empty.
    std::optional<storage::Bytes> GetResourceBytes(const DateTime& date, std::string_view assetName);
    std::optional<std::string> GetResourceString(const DateTime& date, std::string_view assetName);

    Event<> FileInvalidated;  // a damaged pack has been deleted

private:
    std::optional<storage::Bytes> ReadPack(const DateTime& date);

    Ref<DailyChallengeDataController> _dataController;
    Ref<DailyChallengeCacheManager> _cacheManager;
};

}  // namespace vellicor::daily
