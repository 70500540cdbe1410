/*
 * Turns a cell index into row data: indices below the number of level rows yield miniatures, and
 * the one after them the closing row. UpdateParams must set the counts before the list asks.
 * Miniatures report back through the callbacks put into each level's data, and these reports keep
 * up the record that GetActiveMiniatures searches.
 */
#include "screens/main/list/GalleryDataCreator.h"

#include <algorithm>

namespace vellicor::screens {

void GalleryDataCreator::UpdateParams(int totalLevels, int countPerRow, float previewRowHeight, Action onErrorClick) {
    _totalLevels = totalLevels;
    // GetNumberOfRows divides by this, so zero or less becomes 1.
    _countPerRow = std::max(countPerRow, 1);
    _previewRowHeight = previewRowHeight;
    _onErrorClick = std::move(onErrorClick);
}

float GalleryDataCreator::GetCellViewSize(int dataIndex) const {
    return dataIndex < GetNumberOfRows() ? _previewRowHeight : GetLastCell()->GetCellHeight();
}

std::unique_ptr<ICellData> GalleryDataCreator::GetCellData(int dataIndex) {
    return dataIndex < GetNumberOfRows() ? CreateForRow(dataIndex) : GetLastCell();
}

std::unique_ptr<ICellData> GalleryDataCreator::CreateForRow(int row) {
    auto data = std::make_unique<MiniaturesRowData>();
    data->Height = _previewRowHeight;
    data->Loader = _settings.Loader;
    data->StatePool = _settings.StatePool;
    const MiniatureViewCallbacks callbacks{WhileAlive(this, &GalleryDataCreator::OnMiniatureViewDataSet),
                                           WhileAlive(this, &GalleryDataCreator::OnMiniatureViewDestroy)};
    // The last row may be short: with 10 levels and 3 per row, row 3 starts at 9 and stops at
    // min(12, 10), so it holds index 9 alone.
    for (int index = row * _countPerRow; index < std::min((row + 1) * _countPerRow, _totalLevels); ++index) {
        data->Levels.push_back({index, _click, callbacks, row + 1, index + 1});
    }
    return data;
}

std::unique_ptr<ICellData> GalleryDataCreator::GetLastCell() const {
    if (_regularLevelsData->RemoteLevelsCount() > 0) {
        auto comingSoon = std::make_unique<RowDataComingSoon>();
        comingSoon->Height = _settings.CellSizeComingSoon->Value();
        return comingSoon;
    }
    auto error = std::make_unique<RowDataErrorMessage>();
    error->Height = _settings.CellSizeError->Value();
    error->OnClick = _onErrorClick;
    return error;
}

void GalleryDataCreator::OnMiniatureViewDataSet(const MiniatureViewCallbacks::Data& data) {
    // A view is reused for other levels, so its old entry goes first; otherwise it would be found
    // under two indices.
    std::erase_if(_activeViews, [&](const auto& entry) { return entry.View == data.View; });
    _activeViews.push_back(data);
}

std::vector<LevelMiniatureView*> GalleryDataCreator::GetActiveMiniatures(int generalIndex) const {
    std::vector<LevelMiniatureView*> views;
    for (const auto& [index, view] : _activeViews) {
        if (index == generalIndex) views.push_back(view);
    }
    return views;
}

}  // namespace vellicor::screens
