#include "host/modules/ReportModules.h"

#include "platform/crash/JexoExceptionLoggerAndroid.h"

namespace vellicor::host {

AnalyticsModule::AnalyticsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("AnalyticsSetProperty", [this](const std::string& key, const std::string& value) {
        std::lock_guard lock(_mutex);
        _properties[key] = value;
    });
    Method("AnalyticsRemoveProperty", [this](const std::string& key) {
        std::lock_guard lock(_mutex);
        _properties.erase(key);
    });
    Method("AnalyticsSendEvent", [this](const std::string& eventId, const std::string& json) {
        std::string common;
        {
            std::lock_guard lock(_mutex);
            if (!_properties.empty()) common = " " + ToJson(_properties);
        }
        _device->Analytics().Write(eventId + " " + json + common);
    });
}

MetricsModule::MetricsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    LocalLog& log = _device->Metrics();
    Method("RegisterMetrics", [&log](const std::string& metrics) { log.Write("register " + metrics); });
    Method("UnregisterMetric", [&log](const std::string& key) { log.Write("unregister " + key); });
    Method("IncMetric", [&log](const std::string& key, const std::string& by) { log.Write(key + " += " + by); });
    Method("SetMetric", [&log](const std::string& key, const std::string& value) { log.Write(key + " = " + value); });
    Method("ResetMetrics", [&log] { log.Write("reset"); });
}

CrashlyticsModule::CrashlyticsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    LocalLog& log = _device->Crashes();
    Method("LogToFirebase", [&log](const std::string& line) { log.Write(line); });
    Method("SetFirebaseCustomValue",
           [&log](const std::string& key, const std::string& value) { log.Write(key + " = " + value); });
    Method("LogEngineException", [&log](const std::shared_ptr<NativeObject>& exception) {
        auto* report = dynamic_cast<platform::NativeException*>(exception.get());
        if (!report) throw NativeCallError("LogEngineException needs an exception");
        log.Write(report->Text);
    });
}

}  // namespace vellicor::host
