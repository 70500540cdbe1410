#pragma once

#include "core/json/JsonValue.h"
#include "platform/config/ConfigTimeoutHandler.h"
#include "platform/config/IConfigController.h"
#include "platform/transport/DataUpdater.h"

namespace vellicor::platform {

// The remote configuration as the native module delivers it, again and again. The game starts reading at once when the
// document belongs to its own version, else after a wait of 3 seconds from construction, with the latest that came.
class JexoConfig : public EInitializeBase, public IConfigController {
public:
    static constexpr const char* Tag = "[config]";

    explicit JexoConfig(bool skipVersionCheck);

    bool IsConfigLoaded() const override { return _isConfigLoaded && _timeoutHandler->IsFinished(); }
    std::string GetParamDictionaryJson() const override { return _configData; }
    // Nobody can wait any longer: as long as no document has come, everything has its default.
    void GoOnWithout();

    // Like TryGetMergedValue, also while the wait runs, as soon as a document has come.
    template <class T>
    bool TryGetMergedValueWithoutInitializationCheck(std::string_view key, const T& defaultValue, T& value) {
        value = T{};
        T read{};
        if (!Merge(key, TypeOf<T>(), &defaultValue, &read)) return false;
        value = std::move(read);
        return true;
    }

protected:
    void OnInitialize() override;
    bool Read(std::string_view key, const ValueType& type, void* value) override;
    bool ReadMerged(std::string_view key, const ValueType& type, const void* defaultValue, void* value) override;

private:
    void OnConfigUpdated(const std::string& data);
    void OnTimeout();
    void InvokeConfigUpdate();
    bool IsNewVersion() const;
    void CheckInitialized() const;
    const JsonValue& Document() const;
    bool Convert(std::string_view key, const ValueType& type, void* value) const;
    bool Merge(std::string_view key, const ValueType& type, const void* defaultValue, void* value) const;

    std::shared_ptr<DataUpdater> _implementation;
    bool _skipVersionCheck;
    bool _isConfigLoaded = false;
    std::string _configData;
    JsonValue _config;
    std::shared_ptr<ConfigTimeoutHandler> _timeoutHandler;
};

}  // namespace vellicor::platform
