#pragma once

#include <optional>

#include "screens/main/launch/LaunchLevelCommand.h"
#include "screens/main/list/LevelsScroll.h"

namespace vellicor::screens {

// The list as the gallery's window sees it: it fills it, finds the player's row, and launches the level that is tapped.
class GalleryScroll : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GalleryScroll, Component>();
        fields("levelsScroll", &GalleryScroll::_levelsScroll);
        fields("scrollController", &GalleryScroll::_scrollController);
        fields("animationParent", &GalleryScroll::_animationParent);
    }

    void Initialize(Action onLevelNotAvailable);
    // Taps count only between these two.
    void Subscribe() { _isSubscribed = true; }
    void Unsubscribe() { _isSubscribed = false; }

    void FillScroll(Action errorButton);
    void ChangeAtOnce(const Action& changes) { _scrollController->ChangeAtOnce(changes); }
    void UpdateScrollPositionFactor(int rowIndex) { _scrollController->UpdateScrollPositionFactor(rowIndex); }
    bool WasMovedByPlayer() const { return _scrollController->HasLeftRow(); }
    float HeightOfRows(float count) const { return _scrollController->ScrollItemSize() * count; }
    int GetCurrentLevelRowIndex() const;
    void PlayPreviewAnimations();

private:
    void OnMiniatureClick(const LevelMiniatureData& level);
    void WaitForContent(const LevelMiniatureData& level);
    void OnDcContentUpdated();
    void OnHideLoadingWindow();

    Ref<LevelsScroll> _levelsScroll;
    Ref<LibraryScrollController> _scrollController;
    Ref<Rectangle> _animationParent;

    std::shared_ptr<LaunchLevelCommand> _launchCommand;
    std::optional<LevelMiniatureData> _lastLevelMiniatureData;  // was tapped, and waits for its content
    bool _isSubscribed = false;
};

}  // namespace vellicor::screens
