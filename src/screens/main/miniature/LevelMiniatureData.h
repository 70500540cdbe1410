#pragma once

#include <functional>

namespace vellicor::screens {

class LevelMiniatureView;

// How the list learns which view shows which level.
struct MiniatureViewCallbacks {
    struct Data {
        int GeneralIndex = 0;
        LevelMiniatureView* View = nullptr;
        bool operator==(const Data&) const = default;
    };
    std::function<void(const Data&)> OnDataSet, OnDestroy;
};

// One level of the gallery, as the list hands it to a miniature.
struct LevelMiniatureData {
    int IndexInScroll = 0;  // from 0, regular and bonus levels together
    std::function<void(const LevelMiniatureData&)> OnClick;
    MiniatureViewCallbacks ViewCallbacks;
    int RowNumber = 0, NumberInScroll = 0;  // from 1, for reports
};

}  // namespace vellicor::screens
