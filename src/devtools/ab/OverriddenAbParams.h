#pragma once

#include "app/config/IAbParams.h"

namespace vellicor::app {
class VellicorAbController;
}

namespace vellicor::devtools {

// The tunable values that a tester has chosen on the device. While it is the controller's source, the remote
// configuration is not consulted at all: a key without a usable text here has its default.
class OverriddenAbParams : public app::IAbParams {
public:
    static constexpr int CurrentVersion = 1;

    explicit OverriddenAbParams(std::shared_ptr<app::IAbParams> defaultAbParams)
        : DefaultAbParams(std::move(defaultAbParams)) {}

    // Returns a record in which every key in use has the tools' own default.
    static std::shared_ptr<OverriddenAbParams> Create(const app::VellicorAbController& controller);
    // Returns null if the text is no record of the current version. Keys that this build lacks are dropped.
    static std::shared_ptr<OverriddenAbParams> FromJson(const std::string& json,
                                                        std::shared_ptr<app::IAbParams> defaultAbParams);
    std::string ToJson() const;

    const std::shared_ptr<app::IAbParams> DefaultAbParams;
    app::ConfigTexts Texts;

    void FireConfigUpdatedEvent() { ConfigUpdated(); }

    void Initialize() override {}
    app::ConfigTexts* ConfigParams() override { return &Texts; }
    const app::DefaultValueProvider& Defaults() const override { return DefaultAbParams->Defaults(); }
    bool Read(app::ConfigValue key, const ValueType& type, void* value) override;
    bool ReadMerged(app::ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override;
};

}  // namespace vellicor::devtools
