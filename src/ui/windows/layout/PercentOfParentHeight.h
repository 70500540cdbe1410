#pragma once

#include "engine/Rectangle.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::ui {

class IWindowsManager;

// Puts an element at a share of its parent's height, above the border of the safe area.
class PercentOfParentHeight : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PercentOfParentHeight, Component>();
        fields("percent", &PercentOfParentHeight::_percent);
        fields("safeArea", &PercentOfParentHeight::_safeArea);
        fields("changeOnLandscape", &PercentOfParentHeight::_changeOnLandscape);
        fields("percentOnLandscape", &PercentOfParentHeight::_percentOnLandscape);
    }

    float Percent() const { return _percent; }
    void SetPercent(float percent) { Set(_percent, percent); }
    bool ChangeOnLandscape() const { return _changeOnLandscape; }
    void SetChangeOnLandscape(bool change);
    float PercentOnLandscape() const { return _percentOnLandscape; }
    void SetPercentOnLandscape(float percent) { Set(_percentOnLandscape, percent); }

    void OnStarted() override { Place(); }
    void OnDestroyed() override;

private:
    void Set(float& field, float value);
    void Place();
    void OnSafeAreaApplied();
    void OnOrientationChanged(JexoScreenOrientation) { Place(); }
    void FollowOrientation(bool follows);

    float _percent = 0;
    Ref<SafeAreaBorders> _safeArea;
    bool _changeOnLandscape = false;
    float _percentOnLandscape = 0;
    bool _isSubscribed = false, _isSubscribedToLandscape = false;
    Ref<IWindowsManager> _windowsManager;
};

}  // namespace vellicor::ui
