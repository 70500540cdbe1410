#pragma once

#include "platform/analytics/IAnalytics.h"
#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

// Events through the native analytics module. With consent parameters the consent module sends the event by its name
// alone and adds its own parameters.
class AnalyticsAndroid : public IAnalytics {
public:
    AnalyticsAndroid();
    void SetCommonParam(const std::string& key, const std::string& value) override;
    void RemoveCommonParam(const std::string& key) override;
    void SendEvent(const std::string& eventId, const std::string& json, bool withConsentParams) override;
    void LogToFirebase(const std::string& log) override;
    void SetFirebaseCustomValue(const std::string& key, const std::string& value) override;

private:
    std::shared_ptr<IAndroidNativeInvoker> _nativeClass;
};

}  // namespace vellicor::platform
