/*
 * Finds assets in an opened bundle by name and class, loads them on first demand and shares the
 * result with later requests. GetOf and FindOf call Load, which lets Find choose an entry number
 * and LoadEntry turn that entry's bytes into an object. The loader receives a view of this bundle
 * backed by the shipped assets, so what it asks for can come back into LoadEntry before the outer
 * load has ended. _loaded keeps finished assets and _loading the numbers still in progress; both
 * are mutable because lookups are const.
 */
#include "engine/assets/Bundle.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"

namespace vellicor::engine {

namespace {

// What an asset of a bundle may refer to.
class BundleThenShipped : public AssetSource {
public:
    BundleThenShipped(const AssetSource& bundle, const AssetSource& shipped) : _bundle(bundle), _shipped(shipped) {}

    bool HasOf(const ClassInfo& type, std::string_view name) const override { return Of(type, name).HasOf(type, name); }
    // Lists the bundle's own names, though HasOf also accepts shipped ones: a name can be found
    // here without being listed.
    std::vector<std::string> NamesOf(const ClassInfo& type) const override { return _bundle.NamesOf(type); }
    bool HasFile(std::string_view path) const override { return _bundle.HasFile(path) || _shipped.HasFile(path); }
    std::string File(std::string_view path) const override {
        return (_bundle.HasFile(path) ? _bundle : _shipped).File(path);
    }
    std::vector<std::string> Files(std::string_view folder) const override { return _bundle.Files(folder); }

protected:
    std::shared_ptr<Object> Load(const ClassInfo& type, std::string_view name) const override {
        const AssetSource& source = Of(type, name);
        // HasOf is asked first because GetOf throws for a missing asset, where Load must return
        // null. The source is chosen by existence alone, so a damaged asset of the bundle is
        // reported and not replaced by a shipped one.
        return source.HasOf(type, name) ? source.GetOf(type, name) : nullptr;
    }

private:
    const AssetSource& Of(const ClassInfo& type, std::string_view name) const {
        return _bundle.HasOf(type, name) ? _bundle : _shipped;
    }

    // References only: LoadEntry makes this object on its stack, so a loader must not keep it
    // after returning.
    const AssetSource &_bundle, &_shipped;
};

bool IsComponent(const ClassInfo& type) {
    return type.Is(ClassOf<Component>());
}

}  // namespace

std::shared_ptr<Object> AssetSource::GetOf(const ClassInfo& type, std::string_view name) const {
    if (std::shared_ptr<Object> asset = Load(type, name)) return asset;
    throw AssetError("no " + type.name + " is called '" + std::string(name) + "'");
}

std::shared_ptr<Object> AssetSource::FindOf(const ClassInfo& type, std::string_view name) const {
    try {
        return Load(type, name);
    } catch (const AssetError& error) {
        LogError(error.what());
        return nullptr;
    }
}

Bundle::Bundle(Assets& assets, std::shared_ptr<const BundleFile> file) : _assets(assets), _file(std::move(file)) {}

Bundle::~Bundle() = default;

const std::string& Bundle::Name() const {
    static const std::string none;
    return _file ? _file->Name() : none;
}

void Bundle::Unload(bool destroyAssets) {
    _file.reset();
    // The map is emptied before the first Destroy, so whatever that sets off can't disturb the
    // loop.
    auto loaded = std::move(_loaded);
    _loaded.clear();
    for (auto& [index, asset] : loaded) {
        if (destroyAssets) asset->Destroy();
    }
}

void Bundle::ReleaseUnreferenced() {
    // A template that goes lets go of its sprites, these of their texture.
    while (std::erase_if(_loaded, [](const auto& entry) { return entry.second.use_count() == 1; })) {
    }
}

int Bundle::Find(const ClassInfo& type, std::string_view name) const {
    if (!_file) return -1;
    // Components are not entries themselves, so the search is for a template of that name. Whether
    // its root has the component shows only in Load, which throws if not.
    const ClassInfo& wanted = IsComponent(type) ? ClassOf<Template>() : type;
    for (int index : _file->Named(name)) {
        const Assets::Kind* kind = _assets.KindOf(_file->Entries()[static_cast<size_t>(index)].Type);
        if (kind && kind->Type->Is(wanted)) return index;
    }
    return -1;
}

bool Bundle::HasOf(const ClassInfo& type, std::string_view name) const {
    return Find(type, name) >= 0;
}

std::vector<std::string> Bundle::NamesOf(const ClassInfo& type) const {
    std::vector<std::string> names;
    if (!_file) return names;
    const ClassInfo& wanted = IsComponent(type) ? ClassOf<Template>() : type;
    for (const BundleFile::Entry& entry : _file->Entries()) {
        const Assets::Kind* kind = _assets.KindOf(entry.Type);
        if (kind && kind->Type->Is(wanted)) names.push_back(entry.Name);
    }
    return names;
}

std::shared_ptr<Object> Bundle::Load(const ClassInfo& type, std::string_view name) const {
    int index = Find(type, name);
    if (index < 0) return nullptr;
    std::shared_ptr<Asset> asset = LoadEntry(index);
    if (!IsComponent(type)) return asset;
    for (const auto& component : static_cast<Template&>(*asset).Prototype().Components()) {
        // The pointer shares ownership of the template but points at the component, so holding the
        // component keeps its template loaded.
        if (type.fromObject(component.get())) return {asset, component.get()};
    }
    throw AssetError("template '" + std::string(name) + "' has no " + type.name + " at its root");
}

std::shared_ptr<Asset> Bundle::LoadEntry(int index) const {
    if (auto found = _loaded.find(index); found != _loaded.end()) {
        // A destroyed asset is forgotten and loaded afresh.
        if (!found->second->IsDestroyed()) return found->second;
        _loaded.erase(found);
    }
    // Keeps `entry` valid even if Unload drops _file while the loader runs.
    std::shared_ptr<const BundleFile> file = _file;
    const BundleFile::Entry& entry = file->Entries()[static_cast<size_t>(index)];
    // If A needs B and B needs A, _loading holds A and B when A is asked for again.
    if (std::find(_loading.begin(), _loading.end(), index) != _loading.end()) {
        throw AssetError(entry.Place + ": '" + entry.Name + "' contains itself");
    }
    constexpr size_t MaxDepth = 50;  // each takes its part of the stack
    if (_loading.size() >= MaxDepth) throw AssetError(entry.Place + ": assets contain each other too deeply");
    // Takes the number off again on exceptions too; otherwise a failed entry would later seem to
    // contain itself.
    struct Mark {
        std::vector<int>& loading;
        ~Mark() { loading.pop_back(); }
    } mark{_loading};
    _loading.push_back(index);

    // Load passes only numbers from Find, which skips types without a kind, so the pointer is not
    // null.
    const Assets::Kind& kind = *_assets.KindOf(entry.Type);
    std::string bytes = file->Bytes(index, kind.FirstBytes);
    auto allBytes = [file, index] { return file->Bytes(index); };
    BundleThenShipped others(*this, _assets);
    std::shared_ptr<Asset> asset;
    try {
        asset = kind.Load({entry.Name, bytes, others, entry.Place, *_assets._registry, entry.Size, allBytes});
    } catch (const std::exception& error) {
        std::string what = error.what();
        // An error from a nested asset begins with that asset's place, so the outer place is put
        // before it and the text shows the chain.
        throw AssetError(what.starts_with(entry.Place) ? what : entry.Place + ": " + what);
    }
    if (!asset) throw AssetError(entry.Place + ": can't be read");
    if (!kind.Type->fromObject(asset.get())) throw AssetError(entry.Place + ": is no " + entry.Type);
    asset->SetName(entry.Name);
    _loaded[index] = asset;
    return asset;
}

bool Bundle::HasFile(std::string_view path) const {
    if (!_file) return false;
    const std::vector<int>& named = _file->Named(path);
    return std::any_of(named.begin(), named.end(),
                       [&](int i) { return _file->Entries()[static_cast<size_t>(i)].Type == FileType; });
}

std::string Bundle::File(std::string_view path) const {
    if (_file) {
        for (int index : _file->Named(path)) {
            if (_file->Entries()[static_cast<size_t>(index)].Type == FileType) return _file->Bytes(index);
        }
    }
    throw AssetError("no file is called '" + std::string(path) + "'");
}

std::vector<std::string> Bundle::Files(std::string_view folder) const {
    std::vector<std::string> files;
    if (!_file) return files;
    for (const BundleFile::Entry& entry : _file->Entries()) {
        // A plain prefix test: "ui" also matches "uikit/a", "ui/" does not, and an empty folder
        // matches every file.
        if (entry.Type == FileType && entry.Name.starts_with(folder)) files.push_back(entry.Name);
    }
    return files;
}

}  // namespace vellicor::engine
