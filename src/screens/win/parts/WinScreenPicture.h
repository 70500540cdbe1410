#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "screens/win/parts/WinScreenPainter.h"

namespace vellicor::game {
class GameField;
class LevelPlay;
}  // namespace vellicor::game

namespace vellicor::screens {

// The finished picture of the win screen. It is the level itself, which comes from the board and docks into its place
// in the column. To be shown large, it docks into a bigger one before a backdrop that covers everything else. Cards and
// buttons usually lie over the picture, so they are moved under that backdrop for this time.
class WinScreenPicture : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WinScreenPicture;
        fields.template Class<Self, Component>();
        fields("place", &Self::_levelPreviewPlace);
        fields("bigPlace", &Self::_levelBigPreviewPlace);
        fields("shadow", &Self::_shadow);
        fields("background", &Self::_background);
        fields("closeButton", &Self::_closeButton);
        fields("bottomForegroundLayer", &Self::_bottomForegroundLayer);
        fields("buttonsLayer", &Self::_buttonsLayer);
        fields("widgetsLayer", &Self::_widgetsLayer);
        fields("painter", &Self::_painter);
    }

    Event<> Docked;  // into its place in the column

    void Initialize(const Ref<game::GameField>& gameField) { _gameField = gameField; }
    void MoveFromBoard(bool scaleFromZero);
    void ShowAgain();
    void FitToPlace();

    void ZoomInLevelPreview();
    void ZoomOutLevelPreview();
    void CloseZoomAtOnce() { SetZoomActive(_isZoomOpen = false); }
    void SetShadowPreviewActive(bool isActive);

    Rectangle* LevelPreviewPlace() const { return _levelPreviewPlace.Get(); }
    Rectangle* LevelBigPreviewPlace() const { return _levelBigPreviewPlace.Get(); }

private:
    game::LevelPlay& Level() const;
    void Dock(bool scaleFromZero);
    void OnDocked();
    void SetZoomActive(bool isActive);
    Tween::Pointer FadeZoom(float alpha);

    Ref<Rectangle> _levelPreviewPlace, _levelBigPreviewPlace;
    Ref<CanvasGroup> _shadow, _background, _closeButton;
    Ref<Canvas> _bottomForegroundLayer, _buttonsLayer, _widgetsLayer;
    Ref<WinScreenPainter> _painter;
    Ref<game::GameField> _gameField;
    Tween::Pointer _shadowFade, _zoomFade;
    bool _isZoomOpen = false;
};

}  // namespace vellicor::screens
