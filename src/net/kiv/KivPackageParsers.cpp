/*
 * Holds two kinds of reader over KivPackage: one loads the chosen tables into maps and serves
 * resources from the open package, the other extracts a single resource at once. Both open their
 * input through OpenForParser and test its length before they walk a table. The package is stored
 * only after its tables were read, so a filled map implies an open package.
 */
#include "net/kiv/KivPackageParsers.h"

#include "engine/Log.h"

namespace vellicor::net {

namespace {

// A file that can't be opened is logged; one that is not a package is refused in silence.
std::optional<KivPackage> OpenForParser(const KivInput& input) {
    std::shared_ptr<KivStream> stream;
    std::optional<KivPackage> package;
    KivFailMessage failure;
    // Opening and parsing the header are separate steps, because only a failure of the first is
    // logged, and not even that when the given bytes are empty.
    if (TryKivRead(failure, [&] { stream = input.OpenToKeep(); })) {
        TryKivRead(failure, [&] { package.emplace(stream, KivPackage::Versions::V1_0Only); });
    } else if (failure.Reason != KivFailReason::PackageBytesAreNull) {
        LogHandledError("A Kiv package can't be opened: " + failure.GetAsStringMessage());
    }
    return package;
}

bool HasResourcesAndData(const KivPackage& package) {
    return package.Header().ResourcesCount > 0 && package.Header().DataStart() < package.Length();
}

std::optional<std::string> AsText(const std::optional<Bytes>& bytes) {
    return bytes ? std::optional(std::string(bytes->begin(), bytes->end())) : std::nullopt;
}

}  // namespace

bool KivPackageParserBase::IsLongEnough(const KivPackage& package) const {
    return HasResourcesAndData(package);
}

// The resources count isn't looked at. With two categories the package needs more than 13 + 12 +
// 12 = 37 bytes, even if it declares no resources.
bool KIVPackageParser::IsLongEnough(const KivPackage& package) const {
    return package.Header().ResourceTableStart() + KivFormat::ResourceHeaderSize < package.Length();
}

bool KivPackageParserBase::Initialize(const KivInput& input) {
    Dispose();
    std::optional<KivPackage> package = OpenForParser(input);
    if (!package || !IsLongEnough(*package)) return false;
    KivFailMessage failure;
    bool isRead = TryKivRead(failure, [&] {
        // For categories and resources alike, emplace ignores a key that is already present, so
        // the first of several entries with the same hash is kept.
        if (_kept.Categories) {
            package->ForEachCategory(
                [&](const auto& entry) { _categories.emplace(entry.CategoryHashName, entry.Count); });
        }
        if (!_kept.Resources) return;
        package->ForEachResource([&](const KivResourceHeader& entry) {
            _resources.emplace(entry.NameHash, entry);
            return true;
        });
    });
    if (isRead) {
        _package = std::move(package);
    } else {
        LogHandledError("A Kiv package can't be read: " + failure.GetAsStringMessage());
        // The walk may have stopped halfway, so entries that were already added are dropped.
        Dispose();
    }
    return isRead;
}

void KivPackageParserBase::Dispose() {
    _package.reset();
    _categories.clear();
    _resources.clear();
}

std::optional<Bytes> KivPackageParserBase::ResourceBytes(KivKey resource) {
    std::optional<Bytes> bytes;
    KivFailMessage failure;
    auto found = _resources.find(resource.Hash);
    // A hash is found only while _package is set, so the dereference needs no test. The result is
    // assigned after a complete extraction and otherwise stays empty.
    if (found != _resources.end()) TryKivRead(failure, [&] { bytes = _package->Extract(found->second); });
    return bytes;
}

std::optional<std::string> KivPackageParserBase::ResourceString(KivKey resource) {
    return AsText(ResourceBytes(resource));
}

int KivPackageParserBase::CategoryCount(KivKey category) const {
    auto found = _categories.find(category.Hash);
    // Kept counts are unsigned 16-bit numbers, so -1 can't be mistaken for one.
    return found == _categories.end() ? -1 : found->second;
}

bool SingleResourceKivPackageParser::Initialize(const KivInput& input, KivKey resource) {
    _resourceData.reset();
    std::optional<KivPackage> package = OpenForParser(input);
    if (!package || !HasResourcesAndData(*package)) return false;

    // The table is searched in whole batches, so a later entry with the same hash in the same batch wins.
    constexpr uint64_t BatchSize = 4096 / KivFormat::ResourceHeaderSize;
    KivFailMessage failure;
    bool isRead = TryKivRead(failure, [&] {
        std::optional<KivResourceHeader> found;
        uint64_t seen = 0;
        package->ForEachResource([&](const KivResourceHeader& entry) {
            if (entry.NameHash == resource.Hash) found = entry;
            // A batch is 4096 / 12 = 341 entries. Matches at entries 5 and 300 give the 300th, but
            // matches at 5 and 342 give the 5th, because the walk ends after entry 341.
            return ++seen % BatchSize != 0 || !found;
        });
        if (found) _resourceData = package->Extract(*found);
    });
    // No data means either an absent resource, where isRead is true, or a failure, where it is
    // false. Data of zero length goes on to be dropped and refused.
    if (!_resourceData || !_resourceData->empty()) return isRead;
    _resourceData.reset();
    return false;
}

std::optional<std::string> SingleResourceKivPackageParser::TryGetResourceString() const {
    return AsText(_resourceData);
}

}  // namespace vellicor::net
