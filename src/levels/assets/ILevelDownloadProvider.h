#pragma once

#include <vector>

#include "engine/Event.h"

namespace vellicor::levels {

class LevelModel;

struct DownloadLevelData {
    std::shared_ptr<levels::LevelModel> LevelModel;
    bool LoadPreview = false;
};

struct DownloadLevelRequest {
    levels::DownloadLevelData DownloadLevelData;
    uint8_t Priority = 0;  // the lowest comes first
};

// Wants levels to be on the device.
class ILevelDownloadProvider {
public:
    virtual ~ILevelDownloadProvider() = default;

    // Whether it has a say in what may be deleted.
    virtual bool RequiresToKeepLevels() const = 0;
    virtual bool ShouldKeepLevel(int orvilId) = 0;

    Event<> RequestToDownloadLevelsNow;
    virtual std::vector<DownloadLevelRequest> GetLevelIdsToBeDownloaded() = 0;
    // False while it can't know yet what it wants.
    virtual bool IsReadyToRequest() const = 0;
};

}  // namespace vellicor::levels
