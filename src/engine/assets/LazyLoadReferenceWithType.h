#pragma once

#include "engine/assets/Asset.h"

namespace vellicor::engine {

// Names an asset together with its class, for a field that takes assets of any class. Like an AssetLink, it loads the
// asset on first use.
class LazyLoadReferenceWithType {
public:
    static void Describe(auto& fields) {
        fields.template Class<LazyLoadReferenceWithType>();
        fields("type", &LazyLoadReferenceWithType::_typeStr);
        fields("name", &LazyLoadReferenceWithType::_name);
    }

    LazyLoadReferenceWithType() = default;
    LazyLoadReferenceWithType(std::string type, std::string name) : _typeStr(std::move(type)), _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    bool IsSet() const { return !_name.empty(); }
    bool IsBroken() const;  // set, but to an asset that doesn't exist

    const ClassInfo* GetObjectType() const;  // null if there is no such class
    // Returns null if the reference isn't set or is broken.
    const std::shared_ptr<Object>& GetAsset() const;
    template <class T>
    std::shared_ptr<T> GetAsset() const {
        return std::dynamic_pointer_cast<T>(GetAsset());
    }

private:
    std::string _typeStr, _name;
    mutable std::shared_ptr<Object> _asset;
};

}  // namespace vellicor::engine
