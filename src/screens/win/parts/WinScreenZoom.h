#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "screens/win/parts/WinScreenPainter.h"

namespace vellicor::screens {

// What the win screen looks like while the picture is shown large: a backdrop covers everything else. Cards and buttons
// usually lie over the picture, so they are moved under that backdrop for this time.
class WinScreenZoom : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenZoom, Component>();
        fields("background", &WinScreenZoom::_background);
        fields("closeButton", &WinScreenZoom::_closeButton);
        fields("bottomForegroundLayer", &WinScreenZoom::_bottomForegroundLayer);
        fields("buttonsLayer", &WinScreenZoom::_buttonsLayer);
        fields("widgetsLayer", &WinScreenZoom::_widgetsLayer);
        fields("painter", &WinScreenZoom::_painter);
    }

    bool IsOpen() const { return _isOpen; }
    void Open();
    void Close();
    void CloseAtOnce() { SetActive(_isOpen = false); }

private:
    void SetActive(bool isActive);
    Tween::Pointer Fade(float alpha);

    Ref<CanvasGroup> _background, _closeButton;
    Ref<Canvas> _bottomForegroundLayer, _buttonsLayer, _widgetsLayer;
    Ref<WinScreenPainter> _painter;
    Tween::Pointer _fade;
    bool _isOpen = false;
};

}  // namespace vellicor::screens
