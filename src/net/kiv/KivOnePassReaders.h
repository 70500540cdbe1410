#pragma once

#include <string>
#include <vector>

#include "net/kiv/KivFailMessage.h"
#include "net/kiv/KivStream.h"

// Take resources out of a package of format 1.0 without keeping its tables. A stream is read from its current position.
// On failure they return false and leave the result empty. They log nothing and work on any thread.
namespace vellicor::net {

struct OptimizedSingleResourceKivPackageParser {
    static bool TryGetBytes(const KivInput& package, KivKey resource, Bytes& bytes, KivFailMessage& failMessage);
    static bool TryGetString(const KivInput& package, KivKey resource, std::string& text, KivFailMessage& failMessage);
};

// All of the resources in the order asked for, or none of them.
struct OptimizedMultipleResourceKivPackageParser {
    static bool TryGetByteFiles(const KivInput& package, const std::vector<std::string>& resourceNames,
                                std::vector<Bytes>& files, KivFailMessage& failMessage);
    // An empty list of hashes returns false without a reason.
    static bool TryGetByteFiles(const KivInput& package, const std::vector<uint32_t>& resourceHashes,
                                std::vector<Bytes>& files, KivFailMessage& failMessage);

    template <class Key>
    static bool TryGetStringFiles(const KivInput& package, const std::vector<Key>& resources,
                                  std::vector<std::string>& texts, KivFailMessage& failMessage) {
        std::vector<Bytes> files;
        bool isRead = TryGetByteFiles(package, resources, files, failMessage);
        texts.clear();
        for (const Bytes& file : files) texts.emplace_back(file.begin(), file.end());
        return isRead;
    }
};

}  // namespace vellicor::net
