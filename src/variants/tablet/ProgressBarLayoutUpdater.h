#pragma once

#include "engine/ui/LayoutGroup.h"

namespace vellicor::variants {

// Moves the progress bar down where the kind of level has a title above it.
class ProgressBarLayoutUpdater : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ProgressBarLayoutUpdater, Component>();
        fields("progressBarGroup", &ProgressBarLayoutUpdater::_progressBarGroup);
        fields("mainCenterGroup", &ProgressBarLayoutUpdater::_mainCenterGroup);
        fields("hintButton", &ProgressBarLayoutUpdater::_hintButton);
        fields("bottomPadding", &ProgressBarLayoutUpdater::_bottomPadding);
        fields("hintButtonBottomPadding", &ProgressBarLayoutUpdater::_hintButtonBottomPadding);
    }

    void OnStarted() override;

private:
    Ref<LayoutGroup> _progressBarGroup, _mainCenterGroup;
    Ref<Rectangle> _hintButton;  // may be null
    float _bottomPadding = 10, _hintButtonBottomPadding = 14;
};

}  // namespace vellicor::variants
