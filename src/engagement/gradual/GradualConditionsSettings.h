#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "storage/Bytes.h"

namespace vellicor::engagement {

class GradualConditionsSettings : public Asset {
public:
    static constexpr const char* Shipped = "gradual/Settings";

    static void Describe(auto& fields) {
        fields.template Class<GradualConditionsSettings, Asset>();
        fields("defaultConfig", &GradualConditionsSettings::DefaultConfigTextAsset);
    }

    // The built-in copy of the configuration package, by its path within the built assets.
    std::string DefaultConfigTextAsset;

    storage::Bytes DefaultConfig() const;  // empty if the file is missing
    std::string Check() const;             // returns the mistake, or an empty text
};

}  // namespace vellicor::engagement
