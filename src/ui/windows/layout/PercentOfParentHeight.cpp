#include "ui/windows/layout/PercentOfParentHeight.h"

#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {

void PercentOfParentHeight::Set(float& field, float value) {
    if (field == value) return;
    field = value;
    Place();
}

void PercentOfParentHeight::SetChangeOnLandscape(bool change) {
    if (change == _changeOnLandscape) return;
    _changeOnLandscape = change;
    if (!change) FollowOrientation(false);
    Place();
}

void PercentOfParentHeight::FollowOrientation(bool follows) {
    if (follows == _isSubscribedToLandscape) return;
    if (follows && !_windowsManager) _windowsManager = GetInParents<IWindowsManager>();
    if (!_windowsManager) return;
    _isSubscribedToLandscape = follows;
    auto& changed = _windowsManager->OrientationChanged;
    follows ? changed.Add(this, &PercentOfParentHeight::OnOrientationChanged)
            : changed.Remove(this, &PercentOfParentHeight::OnOrientationChanged);
}

void PercentOfParentHeight::Place() {
    if (_safeArea && !_safeArea->IsApplied() && !_isSubscribed) {
        _safeArea->Applied.Add(this, &PercentOfParentHeight::OnSafeAreaApplied);
        _isSubscribed = true;
    }
    float percent = _percent;
    if (_changeOnLandscape) {
        FollowOrientation(true);
        bool isPortrait =
            !_windowsManager || SharesBit(_windowsManager->Orientation(), JexoScreenOrientation::Portrait);
        if (!isPortrait) percent = _percentOnLandscape;
    }
    Node* parent = GetNode()->Parent();
    Rectangle* own = GetRectangle();
    if (!own || !parent || !parent->GetRectangle()) return;
    float height = parent->GetRectangle()->Size().y;
    float y = percent * height / 100;
    if (_safeArea && _safeArea->IsApplied() && _safeArea->Bottom()) y += _safeArea->Bottom()->Size().y;
    own->SetAnchoredPosition({own->AnchoredPosition().x, y - height * own->AnchorMin().y});
}

void PercentOfParentHeight::OnSafeAreaApplied() {
    _isSubscribed = false;
    _safeArea->Applied.Remove(this, &PercentOfParentHeight::OnSafeAreaApplied);
    Place();
}

void PercentOfParentHeight::OnDestroyed() {
    if (_isSubscribed && _safeArea) _safeArea->Applied.Remove(this, &PercentOfParentHeight::OnSafeAreaApplied);
    FollowOrientation(false);
}

}  // namespace vellicor::ui
