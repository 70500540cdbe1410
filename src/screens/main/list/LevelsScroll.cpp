/*
 * Wires up the gallery's list: Initialize builds the pool and the data creator and gives the
 * latter to the controller, and FillScroll then renews the rows.
 */
#include "screens/main/list/LevelsScroll.h"

#include "core/di/ProjectContext.h"

namespace vellicor::screens {

void LevelsScroll::Initialize(Ref<LibraryScrollController> controller, GalleryDataCreator::Click onMiniatureClick) {
    _controller = controller;
    // Made before the creator, whose settings take the pool and pass it on to each row of
    // miniatures.
    _miniatureStatePool = std::make_shared<MiniatureStatePool>(_miniatureStateViewProvider, GetNode());
    _dataCreator = std::make_shared<GalleryDataCreator>(
        ProjectContext::GetInstance<levels::RegularLevelsData>(), std::move(onMiniatureClick),
        GalleryDataCreatorSettings{ProjectContext::GetInstance<levels::PreviewLoader>(), _miniatureStatePool,
                                   _cellSizeComingSoon, _cellSizeError});
    _controller->Init(_dataCreator);
}

void LevelsScroll::FillScroll(int totalLevels, Action errorButton) {
    // Precedes UpdateContent, because the reload reads these counts and sizes.
    _dataCreator->UpdateParams(totalLevels, _controller->CountPerRow(), _controller->ScrollItemSize(),
                               std::move(errorButton));
    _controller->UpdateContent();
}

}  // namespace vellicor::screens
