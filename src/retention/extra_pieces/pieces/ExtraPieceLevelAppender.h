#pragma once

#include "retention/extra_pieces/event/ExtraPieceDataProvider.h"

namespace vellicor::savedata {
class ClientAdditionalLevelsCatalogProvider;
}

namespace vellicor::retention {

// Draws the event's special levels from the player's own copy of the bonus catalogue.
class ExtraPieceLevelAppender : public Object {
public:
    ExtraPieceLevelAppender(Ref<ExtraPieceDataProvider> data,
                            Ref<savedata::ClientAdditionalLevelsCatalogProvider> catalog, int availableBeforeDays)
        : _data(std::move(data)), _catalog(std::move(catalog)), _availableBeforeDays(availableBeforeDays) {}

    // Fills the list up to the level after the current one, so that this is downloaded in time.
    void AppendLevelsIfNeeded();
    // Replaces a level that has left the catalogue. If the player had pieces of it, the new one is unlocked at once.
    bool TryReloadLevelAtIndex(int index);

private:
    std::optional<int> DrawLevel(const char* failure);

    Ref<ExtraPieceDataProvider> _data;
    Ref<savedata::ClientAdditionalLevelsCatalogProvider> _catalog;
    int _availableBeforeDays;
};

}  // namespace vellicor::retention
