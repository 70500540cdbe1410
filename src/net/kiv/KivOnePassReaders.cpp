/*
 * Takes one or several resources out of a package within a single call: it opens the input, parses
 * the header, searches the table and decodes the bodies, all inside TryKivRead, which reports how
 * it went. Names are reduced to hashes first, and the text variant converts what the byte variant
 * returns. Results are cleared at the start and assigned only when everything was read, so a
 * failure leaves them empty.
 */
#include "net/kiv/KivOnePassReaders.h"

#include <fmt/format.h>

#include "net/kiv/KivPackage.h"

namespace vellicor::net {

namespace {

// Runs a step of the multiple reader, whose failures name the resource that they belong to.
template <class Step>
auto WithFileIndex(int index, int reportedIndex, Step step) {
    try {
        return step();
    } catch (const KivFailure& failure) {
        throw KivFailure{
            KivFailMessage::Error(fmt::format("{}. File index: {}.", failure.Message.Exception, index), reportedIndex)};
    }
}

// The search starts again at the top of the table for each hash, so hashes may come in any order
// and may repeat.
Bytes ReadOneOfSeveral(KivPackage& package, uint32_t hash, int index) {
    auto resource = WithFileIndex(index, index, [&] { return package.FindFirst(hash); });
    // Thrown outside WithFileIndex, which carries over only the text and the index and would drop
    // this reason.
    if (!resource) throw KivFailure{{KivFailReason::ResourceNotFound, "", index}};
    WithFileIndex(index, index, [&] { package.CheckBodyStart(*resource); });
    // A body that can't be extracted is reported with index -1; its real index stands only in the
    // text.
    return WithFileIndex(index, -1, [&] { return package.Extract(*resource); });
}

}  // namespace

bool OptimizedSingleResourceKivPackageParser::TryGetBytes(const KivInput& package, KivKey resource, Bytes& bytes,
                                                          KivFailMessage& failMessage) {
    bytes.clear();
    return TryKivRead(failMessage, [&] {
        if (resource.IsEmptyName) throw KivFailure{{KivFailReason::InvalidResourceName}};
        bytes = KivPackage(package.Open(), KivPackage::Versions::V1_0Only).Read(resource.Hash);
    });
}

bool OptimizedSingleResourceKivPackageParser::TryGetString(const KivInput& package, KivKey resource, std::string& text,
                                                           KivFailMessage& failMessage) {
    Bytes bytes;
    bool isRead = TryGetBytes(package, resource, bytes, failMessage);
    text.assign(bytes.begin(), bytes.end());
    return isRead;
}

bool OptimizedMultipleResourceKivPackageParser::TryGetByteFiles(const KivInput& package,
                                                                const std::vector<std::string>& resourceNames,
                                                                std::vector<Bytes>& files,
                                                                KivFailMessage& failMessage) {
    files.clear();
    // Set ahead for the early exits: for the names "a", "", "b" the loop returns at the second one
    // with index 1, before the package is opened. An empty list also ends with this reason.
    failMessage = {KivFailReason::InvalidResourceName};
    std::vector<uint32_t> hashes;
    for (const std::string& name : resourceNames) {
        failMessage.ResourceIndex = static_cast<int>(hashes.size());
        if (name.empty()) return false;
        hashes.push_back(HashValue::Hash(name));
    }
    return !hashes.empty() && TryGetByteFiles(package, hashes, files, failMessage);
}

bool OptimizedMultipleResourceKivPackageParser::TryGetByteFiles(const KivInput& package,
                                                                const std::vector<uint32_t>& resourceHashes,
                                                                std::vector<Bytes>& files,
                                                                KivFailMessage& failMessage) {
    files.clear();
    bool isRead = TryKivRead(failMessage, [&] {
        KivPackage opened(package.Open(), KivPackage::Versions::V1_0Only);
        opened.CheckCategoriesFit();
        // Collected apart, so that a failure at the third resource doesn't leave two in the
        // result.
        std::vector<Bytes> read;
        for (uint32_t hash : resourceHashes)
            read.push_back(ReadOneOfSeveral(opened, hash, static_cast<int>(read.size())));
        files = std::move(read);
    });
    return isRead && !files.empty();
}

}  // namespace vellicor::net
