/*
 * Declares the source of the gallery's row data and the settings it needs. The list asks for the
 * number of cells, and for sizes and data by index; the answers rest on the last UpdateParams.
 * Until that call there are no level rows, just the closing one.
 */
#pragma once

#include "levels/assets/PreviewLoader.h"
#include "levels/model/RegularLevelsData.h"
#include "screens/main/list/CellData.h"
#include "screens/main/miniature/MiniatureStatePool.h"
#include "ui/controls/DeviceSpecificValue.h"

namespace vellicor::screens {

struct GalleryDataCreatorSettings {
    Ref<levels::PreviewLoader> Loader;
    Ref<MiniatureStatePool> StatePool;
    std::shared_ptr<ui::DeviceSpecificFloat> CellSizeComingSoon, CellSizeError;
};

// Cuts the gallery's levels into rows. A closing row follows them: "coming soon", or an error while the catalogue has
// delivered nothing. It also knows which miniature shows which level.
class GalleryDataCreator : public Object {
public:
    using Click = std::function<void(const LevelMiniatureData&)>;

    GalleryDataCreator(Ref<levels::RegularLevelsData> regularLevelsData, Click click,
                       GalleryDataCreatorSettings settings)
        : _regularLevelsData(regularLevelsData), _click(std::move(click)), _settings(std::move(settings)) {}

    void UpdateParams(int totalLevels, int countPerRow, float previewRowHeight, Action onErrorClick);

    // Rounds up: 10 levels at 3 per row give 12 / 3 = 4 rows. No levels give 2 / 3 = 0, which
    // leaves just the closing cell.
    int GetNumberOfRows() const { return (_totalLevels + _countPerRow - 1) / _countPerRow; }  // of levels
    int GetNumberOfCells() const { return GetNumberOfRows() + 1; }
    float GetCellViewSize(int dataIndex) const;
    // Builds a new object at each call, which the caller owns.
    std::unique_ptr<ICellData> GetCellData(int dataIndex);

    std::vector<LevelMiniatureView*> GetActiveMiniatures(int generalIndex) const;

private:
    std::unique_ptr<ICellData> CreateForRow(int row);
    std::unique_ptr<ICellData> GetLastCell() const;
    void OnMiniatureViewDataSet(const MiniatureViewCallbacks::Data& data);
    void OnMiniatureViewDestroy(const MiniatureViewCallbacks::Data& data) { std::erase(_activeViews, data); }

    Ref<levels::RegularLevelsData> _regularLevelsData;
    Click _click;
    GalleryDataCreatorSettings _settings;
    int _totalLevels = 0, _countPerRow = 1;
    float _previewRowHeight = 0;
    Action _onErrorClick;
    // Holds at most one entry for each view. The pointers are not owned, so a view must report its
    // destruction.
    std::vector<MiniatureViewCallbacks::Data> _activeViews;
};

}  // namespace vellicor::screens
