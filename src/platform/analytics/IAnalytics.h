#pragma once

#include <string>
#include <string_view>

namespace vellicor::platform {

// Where events go. The parameters of an event are one JSON object.
class IAnalytics {
public:
    virtual ~IAnalytics() = default;
    virtual void SetCommonParam(const std::string& key, const std::string& value) = 0;
    virtual void RemoveCommonParam(const std::string& key) = 0;
    virtual void SendEvent(const std::string& eventId, const std::string& json, bool withConsentParams) = 0;
    virtual void LogToFirebase(const std::string& log) = 0;
    virtual void SetFirebaseCustomValue(const std::string& key, const std::string& value) = 0;
};

}  // namespace vellicor::platform
