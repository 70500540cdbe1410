#pragma once

#include "core/json/IJsonProvider.h"
#include "economy/storefront/StoreFrontConfig.h"

namespace vellicor::economy {

class IStoreFrontConfigReader {
public:
    virtual ~IStoreFrontConfigReader() = default;
    // Returns null for the text "null", and throws JsonError for a text that doesn't fit.
    virtual std::shared_ptr<StoreFrontConfig> Read(std::string_view json) const = 0;
};

class DefaultStoreFrontConfigReader : public IStoreFrontConfigReader {
public:
    explicit DefaultStoreFrontConfigReader(Ref<IJsonProvider> json) : _json(std::move(json)) {}
    std::shared_ptr<StoreFrontConfig> Read(std::string_view json) const override;

private:
    Ref<IJsonProvider> _json;
};

// Takes focus passes out of everything on sale, for players who have no focus mode.
class FocusModeDisabledConfigReader : public DefaultStoreFrontConfigReader {
public:
    using DefaultStoreFrontConfigReader::DefaultStoreFrontConfigReader;
    std::shared_ptr<StoreFrontConfig> Read(std::string_view json) const override;
};

}  // namespace vellicor::economy
