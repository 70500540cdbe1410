#pragma once

#include "engine/Rectangle.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::ui {

// What fits a layout again whenever the screen or its safe area changes. A square reference is taken for one that isn't
// laid out yet, twice at most.
class SafeAreaFitter : public SafeAreaBase {
public:
    static void Describe(auto& fields) { fields.template Class<SafeAreaFitter, SafeAreaBase>(); }

    bool IsApplied() const override { return _isApplied; }
    void Apply() override { Apply(false); }
    void ApplyForce() override { Apply(true); }

    void OnLateUpdate() override;

protected:
    virtual Rectangle* Reference() const = 0;  // fills the screen; may be null
    // `safe` is the safe area in the units of the reference, from its lower left corner.
    virtual void Fit(const Area& safe, Vec2 reference) = 0;

private:
    void Apply(bool force);
    bool IsLaidOut(Vec2 reference);

    bool _isApplied = false;
    bool _isInitialized = false;
    int _ratioCheckCount = 0;
    Area _lastArea;
    int _width = 0;
    Vec2 _lastReference;
};

// Sizes the bars that lie over the unsafe edges of the screen.
class SafeAreaBorders : public SafeAreaFitter {
public:
    static void Describe(auto& fields) {
        fields.template Class<SafeAreaBorders, SafeAreaFitter>();
        fields("fullScreen", &SafeAreaBorders::_fullScreen);
        fields("top", &SafeAreaBorders::_top);
        fields("bottom", &SafeAreaBorders::_bottom);
        fields("left", &SafeAreaBorders::_left);
        fields("right", &SafeAreaBorders::_right);
        fields("autoApply", &SafeAreaBorders::_autoApply);
    }

    Rectangle* Top() const { return _top.Get(); }
    Rectangle* Bottom() const { return _bottom.Get(); }
    Rectangle* Left() const { return _left.Get(); }
    Rectangle* Right() const { return _right.Get(); }
    void SetFullScreen(Rectangle* fullScreen) { _fullScreen = fullScreen; }  // applied with the next change or call

    void OnRotate(JexoScreenOrientation) override {}  // follows the screen by itself
    void OnStarted() override;

protected:
    Rectangle* Reference() const override { return _fullScreen.Get(); }
    void Fit(const Area& safe, Vec2 reference) override;

private:
    Ref<Rectangle> _fullScreen, _top, _bottom, _left, _right;
    bool _autoApply = true;
};

// Keeps its own rectangle within the safe area of the screen, which its parent fills; it may reach under the bars at
// the top or at the bottom.
class SafeAreaContent : public SafeAreaFitter {
public:
    static void Describe(auto& fields) {
        fields.template Class<SafeAreaContent, SafeAreaFitter>();
        fields("manualApply", &SafeAreaContent::_manualApply);
        fields("ignoreTop", &SafeAreaContent::_ignoreTop);
        fields("ignoreBottom", &SafeAreaContent::_ignoreBottom);
    }

    // The margins of the last application, in canvas units.
    virtual float BottomSafeAreaSize() const { return _bottomSize; }
    virtual void SetBottomSafeAreaSize(float size) { _bottomSize = size; }
    virtual float TopSafeAreaSize() const { return _topSize; }
    virtual void SetTopSafeAreaSize(float size) { _topSize = size; }

    void OnRotate(JexoScreenOrientation newOrientation) override;
    void OnStarted() override;

protected:
    Rectangle* Reference() const override;
    void Fit(const Area& safe, Vec2 reference) override;

private:
    Routine ApplyAtFrameEnd();

    bool _manualApply = false;
    bool _ignoreTop = false, _ignoreBottom = false;
    JexoScreenOrientation _currentOrientation = JexoScreenOrientation::Nothing;
    float _bottomSize = 0, _topSize = 0;
};

}  // namespace vellicor::ui
