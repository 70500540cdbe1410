#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "net/kiv/KivPackage.h"

// Readers of format 1.0 that only say whether they succeeded. They refuse a package that ends with its tables, which
// the other readers accept.
namespace vellicor::net {

// Opens a package once, keeps the tables that its variant asks for, and serves any number of resources.
class KivPackageParserBase {
public:
    virtual ~KivPackageParserBase() = default;

    bool Initialize(const KivInput& package);
    void Dispose();

    // These return nothing for a resource that is absent or can't be read in full.
    std::optional<Bytes> ResourceBytes(KivKey resource);
    std::optional<std::string> ResourceString(KivKey resource);
    bool ContainsHash(KivKey resource) const { return _resources.contains(resource.Hash); }
    int CategoryCount(KivKey category) const;  // -1 if it is absent or not kept

protected:
    struct Tables {
        bool Categories = false, Resources = false;
    };
    explicit KivPackageParserBase(Tables kept) : _kept(kept) {}
    virtual bool IsLongEnough(const KivPackage& package) const;

private:
    Tables _kept;
    std::optional<KivPackage> _package;
    std::unordered_map<uint32_t, uint16_t> _categories;
    std::unordered_map<uint32_t, KivResourceHeader> _resources;
};

struct QuickKivPackageParser : KivPackageParserBase {
    QuickKivPackageParser() : KivPackageParserBase({.Resources = true}) {}
};

struct CategorizedQuickKivPackageParser : KivPackageParserBase {
    CategorizedQuickKivPackageParser() : KivPackageParserBase({.Categories = true, .Resources = true}) {}
};

struct CategoriesOnlyKivPackageParser : KivPackageParserBase {
    CategoriesOnlyKivPackageParser() : KivPackageParserBase({.Categories = true}) {}
};

// Keeps both tables. Unlike the others it accepts a package without resources, if some bytes follow its categories.
class KIVPackageParser : public CategorizedQuickKivPackageParser {
    bool IsLongEnough(const KivPackage& package) const override;
};

// Reads one resource while it is initialised, and keeps nothing else.
class SingleResourceKivPackageParser {
public:
    // Returns true also if the package lacks the resource, but false if the resource is empty.
    bool Initialize(const KivInput& package, KivKey resource);

    const std::optional<Bytes>& TryGetResourceBytes() const { return _resourceData; }
    std::optional<std::string> TryGetResourceString() const;

private:
    std::optional<Bytes> _resourceData;
};

}  // namespace vellicor::net
