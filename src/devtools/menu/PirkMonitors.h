#pragma once

#include "devtools/menu/PirkValues.h"
#include "engine/DateTime.h"
#include "engine/text/Text.h"

// The values that the compact view measures.
namespace vellicor::devtools {

// The paths of the device's classes for debugging.
struct PirkNativeClasses {
    static constexpr const char* AppUtils = "com.talvenor.pirk.AppUtils";
    static constexpr const char* CpuUtils = "com.talvenor.pirk.CpuUtils";
    static constexpr const char* RamUtils = "com.talvenor.pirk.RamUtils";
    static constexpr const char* CrashlyticsUtils = "com.talvenor.pirk.CrashlyticsUtils";
};

class PirkFpsCounter : public PirkValueBase<float> {
public:
    explicit PirkFpsCounter(int framesPerSample = 3) : _framesPerSample(std::max(framesPerSample, 1)) {}

    void OnNewFrame(float delta);  // the rate stays as it was while the game's time stands still
    float GetValue() override { return _rate; }
    bool EqualsPrev(const float& rate) const override;

    // `frameInterval` is n if only every n-th frame is drawn.
    static void FpsToUI(Text* text, float rate, int frameInterval = 1);

private:
    int _framesPerSample;
    int _frames = 0;
    float _seconds = 0, _rate = 0;
};

class PirkCpuUsage : public PirkValueBase<int> {
public:
    int GetValue() override;  // per cent, or -1
};

class PirkRamUsage : public PirkValueBase<std::string> {
public:
    std::string GetValue() override;
};

class PirkNetState : public PirkValueBase<bool> {
public:
    bool GetValue() override;
};

// The whole days since the installation, or -1.
class PirkDaysState : public PirkValueBase<int> {
public:
    void UpdateInstallDate(std::optional<DateTime> date, bool isOriginal);
    int GetValue() override;
    bool IsOriginal() const override { return _isOriginal; }

private:
    std::optional<DateTime> _installDate;
    bool _isOriginal = true;
};

}  // namespace vellicor::devtools
