#pragma once

#include "engine/DateTime.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::engagement::rate_us {

// What the module needs of the platform.
class INativeRateUsProvider {
public:
    virtual ~INativeRateUsProvider() = default;

    // These two return how long ago it happened, and a zero span if none is known.
    virtual TimeSpan GetLastAnrDateTime() = 0;
    virtual TimeSpan GetLastCrashDateTime() = 0;
    virtual void ShowRateDialog(int delayMilliseconds) = 0;
    virtual bool OpenAppInPlayStore() = 0;
};

// Knows the times, and shows nothing.
class NativeRateUsProviderMock : public INativeRateUsProvider {
public:
    explicit NativeRateUsProviderMock(Ref<platform::IJexoUtils> utils) : _utils(utils) {}

    TimeSpan GetLastAnrDateTime() override;
    TimeSpan GetLastCrashDateTime() override;
    void ShowRateDialog(int) override {}
    bool OpenAppInPlayStore() override { return true; }

private:
    Ref<platform::IJexoUtils> _utils;
};

class NativeRateUsProviderIos : public NativeRateUsProviderMock {
public:
    using NativeRateUsProviderMock::NativeRateUsProviderMock;

    bool OpenAppInPlayStore() override;  // opens nothing; returns whether there is a network
};

class NativeRateUsProviderAndroid : public NativeRateUsProviderMock {
public:
    static constexpr const char* HelperClass = "com.talvenor.rateus.RateUsHelper";

    using NativeRateUsProviderMock::NativeRateUsProviderMock;

    void ShowRateDialog(int delayMilliseconds) override;
    bool OpenAppInPlayStore() override;
};

}  // namespace vellicor::engagement::rate_us
