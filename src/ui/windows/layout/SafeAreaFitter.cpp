#include "ui/windows/layout/SafeAreaFitter.h"

#include "core/screen/DeviceScreen.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/Routine.h"
#include "engine/ui/Layout.h"

namespace vellicor::ui {

// ---- SafeAreaFitter ----

bool SafeAreaFitter::IsLaidOut(Vec2 reference) {
    if (_isInitialized) return true;
    if (_ratioCheckCount <= 1 && static_cast<int>(reference.x) == static_cast<int>(reference.y)) {
        ++_ratioCheckCount;
        return false;
    }
    _isInitialized = true;
    return true;
}

void SafeAreaFitter::Apply(bool force) {
    Rectangle* rectangle = Reference();
    if (!rectangle || !IsLaidOut(rectangle->Size())) return;
    Vec2 size = rectangle->Size();
    _lastReference = size;
    // The canvas may not have followed a turn of the screen yet.
    bool isUpright = DeviceScreen::Width() < DeviceScreen::Height();
    Vec2 reference{std::min(size.x, size.y), std::max(size.x, size.y)};
    if (!isUpright) std::swap(reference.x, reference.y);
    _lastArea = force ? ScreenUtils::SafeAreaForce() : ScreenUtils::SafeArea();
    _width = DeviceScreen::Width();
    Fit(ScreenUtils::ScaledSafeArea(Area{0, 0, reference.x, reference.y}), reference);
    _isApplied = true;
    Applied();
}

void SafeAreaFitter::OnLateUpdate() {
    Rectangle* rectangle = Reference();
    if (!rectangle) return;
    bool isSame =
        _lastArea == ScreenUtils::SafeArea() && _width == DeviceScreen::Width() && _lastReference == rectangle->Size();
    if (!isSame) Apply(false);
}

// ---- SafeAreaBorders ----

void SafeAreaBorders::OnStarted() {
    if (_autoApply) ApplyForce();
}

void SafeAreaBorders::Fit(const Area& safe, Vec2 reference) {
    if (_top) _top->SetHeight(reference.y - safe.y - safe.height);
    if (_bottom) _bottom->SetHeight(safe.y);
    if (_left) _left->SetWidth(safe.x);
    if (_right) _right->SetWidth(reference.x - safe.x - safe.width);
}

// ---- SafeAreaContent ----

Rectangle* SafeAreaContent::Reference() const {
    Node* parent = GetNode()->Parent();
    return parent ? parent->GetRectangle() : nullptr;
}

void SafeAreaContent::OnStarted() {
    if (!_manualApply) ApplyForce();
}

void SafeAreaContent::Fit(const Area& safe, Vec2 reference) {
    SetBottomSafeAreaSize(safe.y);
    SetTopSafeAreaSize(reference.y - safe.height - BottomSafeAreaSize());
    float inset = _ignoreBottom ? 0 : BottomSafeAreaSize();
    float height = _ignoreTop ? reference.y - inset : safe.height + (_ignoreBottom ? BottomSafeAreaSize() : 0);
    GetRectangle()->SetInsetAndSize(Edge::Bottom, inset, height);
}

void SafeAreaContent::OnRotate(JexoScreenOrientation newOrientation) {
    if (newOrientation == _currentOrientation) return;
    _currentOrientation = newOrientation;
    GetRectangle()->Stretch();
    App().GetLayout().RebuildNow(GetNode());
    IsActive() ? static_cast<void>(StartRoutine(ApplyAtFrameEnd())) : ApplyForce();
}

Routine SafeAreaContent::ApplyAtFrameEnd() {
    co_await EndOfFrame();
    ApplyForce();
}

}  // namespace vellicor::ui
