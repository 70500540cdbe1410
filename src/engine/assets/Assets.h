#pragma once

#include <cstdint>
#include <functional>
#include <unordered_map>

#include "engine/assets/Bundle.h"

namespace vellicor::engine {

class ComponentRegistry;

// What a loader makes its asset from.
struct AssetData {
    const std::string& Name;
    std::string_view Bytes;     // valid during the call only
    const AssetSource& Others;  // what the asset refers to: of its own bundle first, then the shipped ones
    const std::string& Place;   // for reports: the authored file
    const ComponentRegistry& Registry;
    size_t Size = 0;                        // of all bytes, even if the loader asked for the first ones only
    std::function<std::string()> AllBytes;  // unpacks them; the loader may keep this for later
};

// The assets of the game by name: those that are shipped, in the bundles of the assets folder, and those of bundles
// that are opened on the way (levels, previews, downloads), each of which is looked into by itself.
//
//     auto icon = App().GetAssets().Get<Sprite>("icons/star");
//     std::shared_ptr<Bundle> level = App().GetAssets().Open(path);
class Assets : public AssetSource {
public:
    // Opens every bundle of the folder; without a folder there are no shipped assets.
    explicit Assets(const std::string& folder);
    ~Assets() override;

    // These open and check a bundle from a file or from its bytes. They throw AssetError.
    std::shared_ptr<Bundle> Open(const std::string& path);
    std::shared_ptr<Bundle> OpenBytes(std::string bytes, const std::string& name);

    // Reads every shipped asset once, and logs each mistake with its file and line. The content check uses it.
    void CheckAll();

    // Frees the shipped assets that are no longer in use. It is called at every change of scene.
    void ReleaseUnreferenced();

    // Returns the registry of the components and settings that templates may name.
    ComponentRegistry& Registry() { return *_registry; }

    // A loader creates assets of one class from their bytes. Each system of the engine adds its loaders in its
    // constructor. With `firstBytes`, only so many are unpacked beforehand.
    using Loader = std::function<std::shared_ptr<Asset>(const AssetData&)>;
    template <class T>
    void AddLoader(std::shared_ptr<T> (*load)(const AssetData&), size_t firstBytes = SIZE_MAX) {
        AddLoader(
            ClassOf<T>(), [load](const AssetData& data) -> std::shared_ptr<Asset> { return load(data); }, firstBytes);
    }
    void AddLoader(const ClassInfo& type, Loader loader, size_t firstBytes = SIZE_MAX);

    bool HasOf(const ClassInfo& type, std::string_view name) const override;
    std::vector<std::string> NamesOf(const ClassInfo& type) const override;
    bool HasFile(std::string_view path) const override;
    std::string File(std::string_view path) const override;
    std::vector<std::string> Files(std::string_view folder = {}) const override;

protected:
    std::shared_ptr<Object> Load(const ClassInfo& type, std::string_view name) const override;

private:
    friend class Bundle;

    struct Kind {
        const ClassInfo* Type;
        Loader Load;
        size_t FirstBytes = SIZE_MAX;
    };
    const Kind* KindOf(const std::string& className) const;

    std::unique_ptr<ComponentRegistry> _registry;
    mutable std::unordered_map<std::string, Kind> _kinds;  // settings classes join at their first use
    std::vector<std::shared_ptr<Bundle>> _shipped;
};

}  // namespace vellicor::engine
