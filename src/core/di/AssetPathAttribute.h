#pragma once

#include <stdexcept>

#include "engine/assets/Asset.h"

namespace vellicor::core {

// Says that a text field holds the name of an asset, and of which class that asset is.
struct AssetPathAttribute {
    const ClassInfo* TargetType;

    // Throws std::invalid_argument for null and for a class that is no asset.
    explicit AssetPathAttribute(const ClassInfo* type) : TargetType(type) {
        if (!type || !type->Is(ClassOf<Asset>()))
            throw std::invalid_argument("the type of an asset path must be an asset");
    }
};

}  // namespace vellicor::core
