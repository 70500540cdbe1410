/*
 * Declares the component that joins the list's controller, its data creator and the pool of state
 * views. Initialize must come first: the other methods use the controller or the creator, which
 * are null until then.
 */
#pragma once

#include "screens/main/list/LibraryScrollController.h"

namespace vellicor::screens {

// Puts the gallery's levels into its list. It owns the rows' data and the pool, whose idle views hang under its node.
class LevelsScroll : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelsScroll, Component>();
        fields("cellSizeComingSoon", &LevelsScroll::_cellSizeComingSoon);
        fields("cellSizeError", &LevelsScroll::_cellSizeError);
        fields("miniatureStateViewProvider", &LevelsScroll::_miniatureStateViewProvider);
    }

    void Initialize(Ref<LibraryScrollController> controller, GalleryDataCreator::Click onMiniatureClick);
    void FillScroll(int totalLevels, Action errorButton);
    // Integer division of a zero-based index: level 7 at 3 per row is in row 2. The count may
    // change as the device is turned.
    int GetRowIndex(int levelIndex) const { return levelIndex / _controller->CountPerRow(); }
    std::vector<LevelMiniatureView*> GetActiveMiniatures(int generalIndex) const {
        return _dataCreator->GetActiveMiniatures(generalIndex);
    }

private:
    std::shared_ptr<ui::DeviceSpecificFloat> _cellSizeComingSoon, _cellSizeError;
    std::shared_ptr<MiniatureStateViewProvider> _miniatureStateViewProvider;

    Ref<LibraryScrollController> _controller;
    std::shared_ptr<MiniatureStatePool> _miniatureStatePool;
    std::shared_ptr<GalleryDataCreator> _dataCreator;
};

}  // namespace vellicor::screens
