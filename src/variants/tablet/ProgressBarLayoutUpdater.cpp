/*
 * Aligns the progress bar's groups once at the start, depending on whether the current level's
 * type has a title. MainModel must already hold a level with its data.
 */
#include "variants/tablet/ProgressBarLayoutUpdater.h"

#include "core/di/ProjectContext.h"
#include "engine/Rectangle.h"
#include "levels/model/MainModel.h"
#include "screens/win/flows/WinScreenTitleProviders.h"

namespace vellicor::variants {

void ProgressBarLayoutUpdater::OnStarted() {
    const levels::LevelType type = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data->Type;
    const bool hasTitle = ProjectContext::GetInstance<screens::WinScreenTitleProviderAggregate>()->HasTitle(type);
    // Works from the current height, so a second run would shorten the button again: with a
    // padding of 14, 100 becomes 86, then 72.
    if (_hintButton) _hintButton->SetHeight(_hintButton->Size().y - _hintButtonBottomPadding);

    const Alignment alignment = hasTitle ? Alignment::LowerCenter : Alignment::MiddleCenter;
    _progressBarGroup->SetChildAlignment(alignment);
    _mainCenterGroup->SetChildAlignment(alignment);
    Padding padding = _mainCenterGroup->GetPadding();
    padding.Bottom = hasTitle ? _bottomPadding : 0;
    _mainCenterGroup->SetPadding(padding);
}

}  // namespace vellicor::variants
