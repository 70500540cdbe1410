/*
 * Finds assets and files by name in the shipped bundles, and keeps the loaders that make assets
 * from bytes. The constructor registers loaders first and then opens the folder's bundles in the
 * order of their paths. Load and File take the first bundle that has the name, so that order
 * decides between duplicates. Bundles from Open and OpenBytes go to the caller and don't join this
 * search.
 */
#include "engine/assets/Assets.h"

#include <algorithm>
#include <filesystem>

#include "engine/Log.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/EngineClasses.h"
#include "engine/assets/Settings.h"
#include "engine/assets/Template.h"

namespace vellicor::engine {

Assets::Assets(const std::string& folder) : _registry(std::make_unique<ComponentRegistry>()) {
    // Loaders are added before the return for an empty folder, since bundles opened later need
    // them too.
    AddLoader<Template>(&Template::Load);
    InstallEngineClasses(*this);
    if (folder.empty()) return;
    std::vector<std::string> paths;
    std::error_code error;
    // If the folder can't be opened, the error code is set and the loop has no rounds, rather than
    // an exception leaving the constructor.
    for (const auto& file : std::filesystem::directory_iterator(folder, error)) {
        if (file.path().extension() == ".bundle") paths.push_back(file.path());
    }
    if (error) LogError("The assets folder " + folder + " can't be read: " + error.message());
    // A directory lists its files in no particular order, so sorting fixes which bundle is
    // searched first. It compares characters: "b10.bundle" comes before "b2.bundle".
    std::sort(paths.begin(), paths.end());
    for (const std::string& path : paths) Contain([&] { _shipped.push_back(Open(path)); });
}

// Defined here because ComponentRegistry is incomplete in the header, and the unique_ptr needs the
// whole class to delete it.
Assets::~Assets() = default;

std::shared_ptr<Bundle> Assets::Open(const std::string& path) {
    return std::make_shared<Bundle>(*this, BundleFile::Open(path));
}

std::shared_ptr<Bundle> Assets::OpenBytes(std::string bytes, const std::string& name) {
    return std::make_shared<Bundle>(*this, BundleFile::Read(std::move(bytes), name));
}

void Assets::CheckAll() {
    for (const auto& bundle : _shipped) {
        // Holds the file during the loop, since `entry` refers into it.
        std::shared_ptr<const BundleFile> file = bundle->_file;
        for (size_t i = 0; i < file->Entries().size(); ++i) {
            const BundleFile::Entry& entry = file->Entries()[i];
            if (entry.Type == Bundle::FileType) continue;
            if (KindOf(entry.Type)) {
                Contain([&] { bundle->LoadEntry(static_cast<int>(i)); });
            } else {
                LogError(entry.Place + ": nothing is called <" + entry.Type + ">");
            }
        }
    }
}

void Assets::ReleaseUnreferenced() {
    // Bundles refer to each other.
    auto loaded = [&] {
        size_t count = 0;
        for (const auto& bundle : _shipped) count += bundle->_loaded.size();
        return count;
    };
    // Repeats until a round frees nothing. Say an unused asset of bundle A holds one of bundle B,
    // and B is visited first: round one frees A's, round two B's, and a third finds the count
    // unchanged at 0.
    for (size_t before = 0; before != loaded();) {
        before = loaded();
        for (const auto& bundle : _shipped) bundle->ReleaseUnreferenced();
    }
}

void Assets::AddLoader(const ClassInfo& type, Loader loader, size_t firstBytes) {
    // A later loader for the same class name replaces the earlier one.
    _kinds[type.name] = {&type, std::move(loader), firstBytes};
}

const Assets::Kind* Assets::KindOf(const std::string& className) const {
    if (auto found = _kinds.find(className); found != _kinds.end()) return &found->second;
    std::string problem;
    const ComponentRegistry::Entry* entry = _registry->Find(className, problem);
    if (!entry || !entry->Class->Is(ClassOf<Asset>())) return nullptr;
    // A registered class that derives from Asset but has no loader is read as settings. It is
    // stored under its name, so the next lookup ends at the first line. Elements of an
    // unordered_map stay in place as it grows, so the returned pointer remains valid.
    return &(_kinds[className] = {entry->Class, &LoadSettings});
}

bool Assets::HasOf(const ClassInfo& type, std::string_view name) const {
    return std::any_of(_shipped.begin(), _shipped.end(), [&](const auto& b) { return b->HasOf(type, name); });
}

std::vector<std::string> Assets::NamesOf(const ClassInfo& type) const {
    std::vector<std::string> names;
    for (const auto& bundle : _shipped) {
        // The lists are simply joined, so a name that two bundles have appears twice.
        for (std::string& name : bundle->NamesOf(type)) names.push_back(std::move(name));
    }
    return names;
}

std::shared_ptr<Object> Assets::Load(const ClassInfo& type, std::string_view name) const {
    for (const auto& bundle : _shipped) {
        if (std::shared_ptr<Object> asset = bundle->Load(type, name)) return asset;
    }
    return nullptr;
}

bool Assets::HasFile(std::string_view path) const {
    return std::any_of(_shipped.begin(), _shipped.end(), [&](const auto& b) { return b->HasFile(path); });
}

std::string Assets::File(std::string_view path) const {
    for (const auto& bundle : _shipped) {
        if (bundle->HasFile(path)) return bundle->File(path);
    }
    // A missing file throws, unlike a missing asset, for which Load returns null.
    throw AssetError("no file is called '" + std::string(path) + "'");
}

std::vector<std::string> Assets::Files(std::string_view folder) const {
    std::vector<std::string> files;
    for (const auto& bundle : _shipped) {
        for (std::string& file : bundle->Files(folder)) files.push_back(std::move(file));
    }
    return files;
}

}  // namespace vellicor::engine
