/*
 * Measures the safe area from the insets, from the device's own account, or through another
 * detector whose smallest results are remembered. The two measuring detectors keep their last
 * result between calls and renew it when enough frames have passed or a side of the screen has
 * changed. A pause stops this, but not a forced call.
 */
#include "core/screen/SafeAreaDetector.h"

#include <cmath>

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::core {

namespace {

Area Between(int bottom, int top) {
    return {0, static_cast<float>(bottom), static_cast<float>(DeviceScreen::Width()),
            static_cast<float>(DeviceScreen::Height() - top - bottom)};
}

}  // namespace

Area SafeAreaDetectorAndroid::SafeArea(bool force) {
    int frame = App().GetClock().FrameCount(), height = DeviceScreen::Height();
    // The stored height starts at 0, so the first call is due at once, whatever the frame.
    bool isDue = frame - _lastUpdatedFrame > _frameUpdateInterval || height != _lastUpdatedHeight;
    if (force || (isDue && !_paused)) {
        _top = _insets->GetStatusBarHeight();
        // The status bar is asked for at each renewal, the bottom margin is converted only for a
        // new height.
        if (height != _lastUpdatedHeight) _bottom = _insets->PointsToPixels(_safePointsBottom);
        _lastUpdatedFrame = frame;
        _lastUpdatedHeight = height;
    }
    return Between(_bottom, _top);
}

Area SafeAreaDetectorAndroid::SafeAreaWithoutKeyboard() {
    return Between(_insets->GetKeyboardHeight(), _insets->GetStatusBarHeight());
}

Area SafeAreaDetectorIos::SafeArea(bool force) {
    int frame = App().GetClock().FrameCount(), width = DeviceScreen::Width(), height = DeviceScreen::Height();
    bool isDue = frame - _lastUpdatedFrame > _frameUpdateInterval || width != _lastUpdatedWidth;
    if (force || (isDue && !_paused)) {
        _safeAreaCached = DeviceScreen::SafeArea();
        // An area as high as the whole screen leaves no room for a status bar. On a screen 1136
        // high with a top space of 32, the next line makes it 1104 high.
        bool tellsNothing = std::abs(_safeAreaCached.height - static_cast<float>(height)) < 0.1f;
        if (height <= 1136 && tellsNothing) _safeAreaCached = Between(0, _iphone5TopSafeSpace);
        _lastUpdatedFrame = frame;
        _lastUpdatedWidth = width;
    }
    return _safeAreaCached;
}

Area SafeAreaMinSizeDetector::SafeArea(bool force) {
    Area area = _safeAreaDetector->SafeArea(force);
    int width = DeviceScreen::Width(), height = DeviceScreen::Height();
    // During a turn the two can disagree: a tall area of 1080 by 2280 on a screen that is already
    // 2400 by 1080 isn't valid and is never stored.
    bool isValid = (area.width > area.height) == (width > height);
    auto known = _safeAreas.find({width, height});
    if (known == _safeAreas.end()) {
        if (isValid) _safeAreas.emplace(std::pair(width, height), area);
        return area;
    }
    // With 2280 stored, a measured 2320 still answers 2280, while 2200 replaces it for good.
    if (isValid && area.height < known->second.height) known->second = area;
    return known->second;
}

}  // namespace vellicor::core
