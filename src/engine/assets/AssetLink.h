#pragma once

#include "engine/Application.h"
#include "engine/TextForms.h"
#include "engine/assets/Assets.h"

namespace vellicor::engine {

// A field that names a shipped asset without loading it: it loads on first use, and its user releases it.
template <class T>
class AssetLink {
public:
    using LinkedAsset = T;

    AssetLink() = default;
    explicit AssetLink(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    bool IsEmpty() const { return _name.empty(); }
    // Returns null for an empty link, and throws AssetError if the asset is missing.
    const std::shared_ptr<T>& Get() const {
        if (!_asset && !_name.empty()) _asset = App().GetAssets().Get<T>(_name);
        return _asset;
    }
    void Release() { _asset.reset(); }

private:
    std::string _name;
    mutable std::shared_ptr<T> _asset;
};

template <class T>
struct TextForm<AssetLink<T>> {
    static bool Parse(std::string_view text, AssetLink<T>& value) {
        value = AssetLink<T>(std::string(text));
        return true;
    }
    static std::string Print(const AssetLink<T>& value) { return value.Name(); }
};

}  // namespace vellicor::engine
