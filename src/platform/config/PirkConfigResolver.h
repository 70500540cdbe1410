#pragma once

#include <optional>
#include <string>

#include "engine/Object.h"
#include "platform/transport/WrapperSaveHelper.h"

namespace vellicor::platform {

// Whether the debug menu is switched on for this run.
struct WrappersPirkState {
    static bool IsPirkEnable();
    static void SetPirkEnable(bool isEnable);
};

class IPirkConfigResolver {
public:
    virtual ~IPirkConfigResolver() = default;
    virtual std::string GetOriginal() const = 0;
    virtual std::optional<std::string> GetCustom() const = 0;
    // Null removes the replacement. Returns false for a text that is no JSON object.
    virtual bool SetCustom(const std::optional<std::string>& customJson) = 0;
};

// Lets the debug menu replace the whole configuration document by one that is stored on the device, and switches the
// menu on when a document asks for it.
class PirkConfigResolver : public Object, public IPirkConfigResolver {
public:
    std::string ConfigData() const { return GetCustom().value_or(_configData); }
    void SetConfigData(const std::string& document);

    std::string GetOriginal() const override { return _configData; }
    std::optional<std::string> GetCustom() const override;
    bool SetCustom(const std::optional<std::string>& customJson) override;

private:
    WrapperSaveHelper _saveHelper{0};
    bool _inited = false;
    std::string _configData;
};

}  // namespace vellicor::platform
