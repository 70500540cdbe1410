#pragma once

#include <vector>

#include "engine/Object.h"
#include "screens/main/miniature/LevelMiniatureData.h"

namespace vellicor::levels {
class PreviewLoader;
}

namespace vellicor::screens {

class MiniatureStatePool;

// What a row of the gallery's list shows. Its template id chooses the row's view.
class ICellData {
public:
    virtual ~ICellData() = default;
    virtual float GetCellHeight() const = 0;
    virtual int GetTemplateId() const = 0;
};

template <int Id>
struct CellData : ICellData {
    static constexpr int TemplateId = Id;
    float Height = 0;

    float GetCellHeight() const final { return Height; }
    int GetTemplateId() const final { return Id; }
};

struct MiniaturesRowData : CellData<1> {
    std::vector<LevelMiniatureData> Levels;
    Ref<levels::PreviewLoader> Loader;
    Ref<MiniatureStatePool> StatePool;
};

struct RowDataComingSoon : CellData<2> {};

struct RowDataErrorMessage : CellData<3> {
    Action OnClick;
};

// For lists that have a cell for each level.
struct MiniatureCellData : CellData<5> {
    LevelMiniatureData Level;
};

}  // namespace vellicor::screens
