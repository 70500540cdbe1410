/*
 * Turns an index in the event's list of levels into a level model by way of the bonus catalogue.
 * One lookup serves both the request for a single level and the list of downloads. They differ in
 * what a miss does: the first reports it and returns null, the second also raises
 * InvalidLevelFound and goes on with the next index.
 */
#include "retention/extra_pieces/pieces/ExtraLevelsDownloadProvider.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "levels/model/LevelModel.h"

namespace vellicor::retention {

namespace {

constexpr uint8_t SpecialLevelPriority = 1;

void ReportMissingLevel(int orvilId, const std::string& message) {
    app::EDebugUtils::LogToLocalAndAnalytics("bonus", fmt::format("level_{}", orvilId), message,
                                             app::GameHandledReason::no_file);
}

}  // namespace

std::shared_ptr<levels::LevelModel> ExtraLevelsDownloadProvider::FindLevel(int index) {
    const int id = _data->Data().GetLevelIdAtIndex(index);
    levels::LevelContentMeta content;
    uint32_t availableDate = 0;
    if (!_catalog->SearchBonusByOrvilId(id, content, availableDate)) return nullptr;
    // The text counts from 1 and the last argument from 0, so the event's first level gets "1" and
    // 0.
    return levels::LevelModel::CreateForSomeLevel(id, content.Crc, levels::LevelType::Extra, std::to_string(index + 1),
                                                  content.CdnCollection, _data->IsLevelCompleted(index), index);
}

std::shared_ptr<levels::LevelModel> ExtraLevelsDownloadProvider::GetLevelModelAtIndex(int index) {
    if (auto level = FindLevel(index)) return level;
    const int id = _data->Data().GetLevelIdAtIndex(index);
    ReportMissingLevel(id, fmt::format("Level with Orvil ID: {} not found", id));
    return nullptr;
}

// Completion is stored by index, so the id is first turned into its position in the event's list.
// An id that is not in the list is not kept.
bool ExtraLevelsDownloadProvider::ShouldKeepLevel(int orvilId) {
    const std::vector<int>& ids = _data->Data().GetLevelIds();
    const auto found = std::ranges::find(ids, orvilId);
    return found != ids.end() && !_data->IsLevelCompleted(static_cast<int>(found - ids.begin()));
}

std::vector<levels::DownloadLevelRequest> ExtraLevelsDownloadProvider::GetLevelIdsToBeDownloaded() {
    // Relies on the order of the enum: this state and those after it request nothing.
    if (_data->Data().EventState >= EventState::FinishedButNotDisposed) return {};
    std::vector<levels::DownloadLevelRequest> requests;
    for (int index = 0; index < _data->Data().GetLevelsCount(); ++index) {
        if (_data->IsLevelCompleted(index)) continue;
        if (auto level = FindLevel(index)) {
            requests.push_back({{std::move(level)}, SpecialLevelPriority});
        } else {
            ReportMissingLevel(_data->Data().GetLevelIdAtIndex(index), "Level with not found for autodownload");
            // The loop does not come back to this index, so a level that a handler puts in its
            // place is requested by the next call.
            InvalidLevelFound(index);
        }
    }
    return requests;
}

}  // namespace vellicor::retention
