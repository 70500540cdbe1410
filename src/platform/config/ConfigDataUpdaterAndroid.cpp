/*
 * Starts the native configuration module and hands each document it sends to the resolver, then
 * passes on what the resolver gives back.
 */
#include "platform/config/ConfigDataUpdaterAndroid.h"

#include "core/json/JsonValue.h"
#include "platform/config/JexoConfig.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

void ConfigDataUpdaterAndroid::OnInitialize() {
    // Registered before the module starts, so that a document sent right away isn't missed.
    JexoDispatcher::RegisterListener(this);
    AndroidInvoker::CallStatic(AndroidModule::Config, "ConfigInit", JexoConfig::Tag);
}

void ConfigDataUpdaterAndroid::OnNativeMessage(const std::string& message, const std::string& data) {
    if (message != "EConfigReceived") return;
    // The document comes as a text inside the message's JSON, so it is still unparsed here.
    _configResolver->SetConfigData(JsonValue::Parse(data)["config"].To<std::string>());
    OnDataReceived(_configResolver->ConfigData());
}

}  // namespace vellicor::platform
