/*
 * Passes analytics calls to the native side. Properties and plain events go through a class handle
 * fetched once at construction, while consent events and crash log entries go to modules of their
 * own by way of AndroidInvoker.
 */
#include "platform/analytics/AnalyticsAndroid.h"

#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

AnalyticsAndroid::AnalyticsAndroid() : _nativeClass(AndroidInvoker::GetNativeClass(AndroidModule::Analytics)) {}

void AnalyticsAndroid::SetCommonParam(const std::string& key, const std::string& value) {
    _nativeClass->CallStatic("AnalyticsSetProperty", {key, value});
}

void AnalyticsAndroid::RemoveCommonParam(const std::string& key) {
    _nativeClass->CallStatic("AnalyticsRemoveProperty", {key});
}

void AnalyticsAndroid::SendEvent(const std::string& eventId, const std::string& json, bool withConsentParams) {
    // The consent route takes the event's id alone; json goes out only on the other route.
    if (withConsentParams) {
        AndroidInvoker::CallStatic(AndroidModule::Consent, "SendEventWithConsentParams", TalvenorAnalytics::Tag,
                                   {eventId});
    } else {
        _nativeClass->CallStatic("AnalyticsSendEvent", {eventId, json});
    }
}

void AnalyticsAndroid::LogToFirebase(const std::string& log) {
    AndroidInvoker::CallStatic(AndroidModule::Crashlytics, "LogToFirebase", TalvenorAnalytics::Tag, {log});
}

void AnalyticsAndroid::SetFirebaseCustomValue(const std::string& key, const std::string& value) {
    AndroidInvoker::CallStatic(AndroidModule::Crashlytics, "SetFirebaseCustomValue", TalvenorAnalytics::Tag,
                               {key, value});
}

}  // namespace vellicor::platform
