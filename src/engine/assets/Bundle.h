#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::engine {

class Assets;
class BundleFile;
class Component;

// A missing or unreadable asset or bundle; the text names it and says what is wrong.
class AssetError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Looks up assets by name and class. The class may be a base of the asset's own class. It may also be a component
// class; the result is then that component of the named template, which is only for reading and for Node::Copy.
class AssetSource {
public:
    virtual ~AssetSource() = default;

    // Returns the asset, and throws AssetError if it does not exist or cannot be read.
    template <class T>
    std::shared_ptr<T> Get(std::string_view name) const {
        return Cast<T>(GetOf(ClassOf<T>(), name));
    }
    // Returns null if there is no such asset. If it cannot be read, this logs an error and also returns null.
    template <class T>
    std::shared_ptr<T> Find(std::string_view name) const {
        return Cast<T>(FindOf(ClassOf<T>(), name));
    }
    template <class T>
    std::shared_ptr<T> First() const {
        std::vector<std::string> names = Names<T>();
        return names.empty() ? nullptr : Get<T>(names.front());
    }
    template <class T>
    std::vector<std::shared_ptr<T>> All() const {
        std::vector<std::shared_ptr<T>> all;
        for (const std::string& name : Names<T>()) {
            if (std::shared_ptr<T> asset = Find<T>(name)) all.push_back(std::move(asset));
        }
        return all;
    }
    // These two load nothing. Names come in the order of packing.
    template <class T>
    bool Has(std::string_view name) const {
        return HasOf(ClassOf<T>(), name);
    }
    template <class T = Asset>
    std::vector<std::string> Names() const {
        return NamesOf(ClassOf<T>());
    }

    // These do the same for a class that is only known at run time.
    std::shared_ptr<Object> GetOf(const ClassInfo& type, std::string_view name) const;
    std::shared_ptr<Object> FindOf(const ClassInfo& type, std::string_view name) const;
    virtual bool HasOf(const ClassInfo& type, std::string_view name) const = 0;
    virtual std::vector<std::string> NamesOf(const ClassInfo& type) const = 0;

    // These read files that were packed unchanged, such as texts and server content, by path: "content/catalogue.json".
    virtual bool HasFile(std::string_view path) const = 0;
    virtual std::string File(std::string_view path) const = 0;  // throws AssetError
    virtual std::vector<std::string> Files(std::string_view folder = {}) const = 0;

protected:
    // Returns null if there is no such asset, and throws if it cannot be read.
    virtual std::shared_ptr<Object> Load(const ClassInfo& type, std::string_view name) const = 0;

private:
    template <class T>
    static std::shared_ptr<T> Cast(std::shared_ptr<Object> object) {
        T* target = static_cast<T*>(object.get());
        return std::shared_ptr<T>(std::move(object), target);
    }
};

// An opened file of packed assets. It was read into memory as a whole, so the file may be replaced meanwhile. Assets
// refer to others of the same bundle first, then to the shipped ones.
class Bundle : public Object, public AssetSource {
public:
    Bundle(Assets& assets, std::shared_ptr<const BundleFile> file);  // by Assets::Open
    ~Bundle() override;

    const std::string& Name() const;
    // After this call nothing can be loaded from the bundle. Loaded assets either stay with their holders or are
    // destroyed.
    void Unload(bool destroyAssets);
    // Releases the loaded assets that nothing else holds. They are loaded again on demand.
    void ReleaseUnreferenced();

    bool HasOf(const ClassInfo& type, std::string_view name) const override;
    std::vector<std::string> NamesOf(const ClassInfo& type) const override;
    bool HasFile(std::string_view path) const override;
    std::string File(std::string_view path) const override;
    std::vector<std::string> Files(std::string_view folder = {}) const override;

protected:
    std::shared_ptr<Object> Load(const ClassInfo& type, std::string_view name) const override;

private:
    friend class Assets;

    static constexpr const char* FileType = "File";

    int Find(const ClassInfo& type, std::string_view name) const;
    std::shared_ptr<Asset> LoadEntry(int index) const;

    Assets& _assets;
    std::shared_ptr<const BundleFile> _file;
    mutable std::map<int, std::shared_ptr<Asset>> _loaded;  // by the entry's place in the file
    mutable std::vector<int> _loading;                      // entries that are being read, to notice circles
};

}  // namespace vellicor::engine
