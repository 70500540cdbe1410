#pragma once

#include <map>
#include <memory>
#include <utility>

#include "core/screen/DeviceScreen.h"

namespace vellicor::core {

// The part of the screen that no status bar, cut-out or keyboard covers: pixels, from the lower left corner.
class ISafeAreaDetector {
public:
    virtual ~ISafeAreaDetector() = default;
    // While paused, only `force` measures anew.
    virtual bool PauseSafeAreaUpdate() const = 0;
    virtual void SetPauseSafeAreaUpdate(bool pause) = 0;
    virtual Area SafeArea(bool force) = 0;
    virtual Area SafeAreaWithoutKeyboard() = 0;
};

// Asks for the status bar now and then, and keeps a margin at the bottom.
class SafeAreaDetectorAndroid : public ISafeAreaDetector {
public:
    explicit SafeAreaDetectorAndroid(int safePointsBottom, int frameUpdateInterval = 60,
                                     std::shared_ptr<IScreenInsets> insets = std::make_shared<DeviceScreenInsets>())
        : _safePointsBottom(safePointsBottom), _frameUpdateInterval(frameUpdateInterval), _insets(std::move(insets)) {}
    bool PauseSafeAreaUpdate() const override { return _paused; }
    void SetPauseSafeAreaUpdate(bool pause) override { _paused = pause; }
    Area SafeArea(bool force) override;
    Area SafeAreaWithoutKeyboard() override;

private:
    int _safePointsBottom;
    int _frameUpdateInterval;
    std::shared_ptr<IScreenInsets> _insets;
    int _lastUpdatedFrame = 0;
    int _lastUpdatedHeight = 0;
    int _top = 0;
    int _bottom = 0;
    bool _paused = false;
};

// Takes the device's own area, and room for the status bar on old small screens that don't tell of it.
class SafeAreaDetectorIos : public ISafeAreaDetector {
public:
    explicit SafeAreaDetectorIos(int frameUpdateInterval = 60) : SafeAreaDetectorIos(32, frameUpdateInterval) {}
    SafeAreaDetectorIos(int iphone5TopSafeSpace, int frameUpdateInterval)
        : _iphone5TopSafeSpace(iphone5TopSafeSpace), _frameUpdateInterval(frameUpdateInterval) {}
    bool PauseSafeAreaUpdate() const override { return _paused; }
    void SetPauseSafeAreaUpdate(bool pause) override { _paused = pause; }
    Area SafeArea(bool force) override;
    Area SafeAreaWithoutKeyboard() override { return SafeArea(true); }

private:
    int _iphone5TopSafeSpace;
    int _frameUpdateInterval;
    Area _safeAreaCached;
    int _lastUpdatedFrame = 0;
    int _lastUpdatedWidth = 0;
    bool _paused = false;
};

// The device's own area as it is.
class SafeAreaDetectorEngine : public ISafeAreaDetector {
public:
    bool PauseSafeAreaUpdate() const override { return _paused; }
    void SetPauseSafeAreaUpdate(bool pause) override { _paused = pause; }
    Area SafeArea(bool) override { return DeviceScreen::SafeArea(); }
    Area SafeAreaWithoutKeyboard() override { return DeviceScreen::SafeArea(); }

private:
    bool _paused = false;
};

// Goes on answering with the smallest area that another detector has found at a screen size, so that layouts don't jump
// when bars come and go. An area measured while the screen turns doesn't count.
class SafeAreaMinSizeDetector : public ISafeAreaDetector {
public:
    explicit SafeAreaMinSizeDetector(std::shared_ptr<ISafeAreaDetector> safeAreaDetector)
        : _safeAreaDetector(std::move(safeAreaDetector)) {}
    bool PauseSafeAreaUpdate() const override { return _safeAreaDetector->PauseSafeAreaUpdate(); }
    void SetPauseSafeAreaUpdate(bool pause) override { _safeAreaDetector->SetPauseSafeAreaUpdate(pause); }
    Area SafeArea(bool force) override;
    Area SafeAreaWithoutKeyboard() override { return _safeAreaDetector->SafeAreaWithoutKeyboard(); }

private:
    std::map<std::pair<int, int>, Area> _safeAreas;  // by the size of the screen
    std::shared_ptr<ISafeAreaDetector> _safeAreaDetector;
};

}  // namespace vellicor::core
