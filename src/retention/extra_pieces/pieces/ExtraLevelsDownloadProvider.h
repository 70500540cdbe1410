#pragma once

#include "levels/assets/ILevelDownloadProvider.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "retention/extra_pieces/event/ExtraPieceDataProvider.h"

namespace vellicor::retention {

// Finds the event's special levels in the bonus catalogue, and has those that are still to be played downloaded.
class ExtraLevelsDownloadProvider : public Object, public levels::ILevelDownloadProvider {
public:
    ExtraLevelsDownloadProvider(Ref<levels::ILevelCatalog> catalog, Ref<ExtraPieceDataProvider> data)
        : _catalog(std::move(catalog)), _data(std::move(data)) {}

    Event<int> InvalidLevelFound;  // the download list has met an index whose level has left the catalogue

    // Reports a level that the catalogue no longer has, and returns null.
    std::shared_ptr<levels::LevelModel> GetLevelModelAtIndex(int index);

    bool RequiresToKeepLevels() const override { return false; }
    bool IsReadyToRequest() const override { return true; }
    bool ShouldKeepLevel(int orvilId) override;
    std::vector<levels::DownloadLevelRequest> GetLevelIdsToBeDownloaded() override;

private:
    std::shared_ptr<levels::LevelModel> FindLevel(int index);

    Ref<levels::ILevelCatalog> _catalog;
    Ref<ExtraPieceDataProvider> _data;
};

}  // namespace vellicor::retention
