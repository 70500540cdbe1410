/*
 * Serves resources from packages of both formats, either in one call that opens and forgets the
 * package or through an object that keeps it open. KivProvider moves only forward, from new to
 * initialised to disposed, and its queries test that state inside TryKivRead, so misuse comes back
 * as an ordinary failure. Its package and maps are filled and cleared together.
 */
#include "net/kiv/KivProviders.h"

namespace vellicor::net {

bool KivSingleResourceProvider::TryGetBytes(const KivInput& package, KivKey resource, Bytes& bytes,
                                            KivFailMessage& failMessage) {
    bytes.clear();
    return TryKivRead(failMessage, [&] {
        std::shared_ptr<KivStream> stream = package.Open();
        // KivPackage takes the position it finds as the start of the package, so the rewind must
        // come first.
        stream->Seek(0);
        bytes = KivPackage(stream, KivPackage::Versions::All).Read(resource.Hash);
    });
}

bool KivSingleResourceProvider::TryGetString(const KivInput& package, KivKey resource, std::string& text,
                                             KivFailMessage& failMessage) {
    Bytes bytes;
    bool isRead = TryGetBytes(package, resource, bytes, failMessage);
    text.assign(bytes.begin(), bytes.end());
    return isRead;
}

bool KivProvider::TryInitialize(const KivInput& package, KivFailMessage& failMessage, bool isSupportCategories) {
    // A refused second call leaves the loaded package in use. After Dispose or a failed attempt
    // the object can't be initialised again.
    if (_package || _isDisposed) {
        failMessage = {_isDisposed ? KivFailReason::UsageAfterDispose : KivFailReason::DoubleInitialization};
        return false;
    }
    bool isInitialized = TryKivRead(failMessage, [&] {
        _package.emplace(package.OpenToKeep(), KivPackage::Versions::All);
        // Needed when categories aren't loaded, as otherwise only their walk makes this check.
        _package->CheckCategoriesFit();
        if (isSupportCategories) {
            // Set even if the package has no categories, so that TryGetCategory can tell an absent
            // category from a table that wasn't loaded.
            _categories.emplace();
            _package->ForEachCategory(
                [&](const auto& entry) { _categories->emplace(entry.CategoryHashName, entry.Count); });
        }
        _package->ForEachResource([&](const KivResourceHeader& entry) {
            _resources.emplace(entry.NameHash, entry);
            return true;
        });
    });
    if (!isInitialized) Dispose();
    return isInitialized;
}

void KivProvider::Dispose() {
    *this = {};
    // Must follow the reset, which clears this flag too.
    _isDisposed = true;
}

void KivProvider::CheckupOnUsage() const {
    if (!_package) throw KivFailure{{_isDisposed ? KivFailReason::UsageAfterDispose : KivFailReason::NotInitialized}};
}

bool KivProvider::TryGetBytes(KivKey resource, Bytes& bytes, KivFailMessage& failMessage) {
    bytes.clear();
    return TryKivRead(failMessage, [&] {
        // Must precede the lookup, since the empty map of an unused provider would otherwise give
        // ResourceNotFound.
        CheckupOnUsage();
        auto found = _resources.find(resource.Hash);
        if (found == _resources.end()) throw KivFailure{{KivFailReason::ResourceNotFound}};
        _package->CheckBodyStart(found->second);
        bytes = _package->Extract(found->second);
    });
}

bool KivProvider::TryGetString(KivKey resource, std::string& text, KivFailMessage& failMessage) {
    Bytes bytes;
    bool isRead = TryGetBytes(resource, bytes, failMessage);
    text.assign(bytes.begin(), bytes.end());
    return isRead;
}

bool KivProvider::TryGetCategory(KivKey category, int& count, KivFailMessage& failMessage) const {
    count = 0;
    return TryKivRead(failMessage, [&] {
        CheckupOnUsage();
        if (!_categories) throw KivFailure{KivFailMessage::Error("Categories are not supported by this provider")};
        auto found = _categories->find(category.Hash);
        if (found == _categories->end()) throw KivFailure{{KivFailReason::ResourceNotFound}};
        count = found->second;
    });
}

bool KivProvider::TryCheckContainsResource(KivKey resource, bool& result, KivFailMessage& failMessage) const {
    // The map is empty before initialisation and after disposal, so the result is then false. An
    // absent resource also gives false, but the call itself still returns true.
    result = _resources.contains(resource.Hash);
    return TryKivRead(failMessage, [&] { CheckupOnUsage(); });
}

}  // namespace vellicor::net
