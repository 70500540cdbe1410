#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "net/kiv/KivPackage.h"

// The only readers of both formats, 1.0 and 1.1. On failure they return false and leave the result empty. They log
// nothing.
namespace vellicor::net {

// Reads one resource a call and keeps nothing. A stream is rewound first.
struct KivSingleResourceProvider {
    static bool TryGetBytes(const KivInput& package, KivKey resource, Bytes& bytes, KivFailMessage& failMessage);
    static bool TryGetString(const KivInput& package, KivKey resource, std::string& text, KivFailMessage& failMessage);
};

// Keeps a package open, with its tables in memory, until it is disposed. It serves one thread at a time.
class KivProvider {
public:
    // A provider that fails to initialise is disposed.
    bool TryInitialize(const KivInput& package, KivFailMessage& failMessage, bool isSupportCategories = false);
    void Dispose();

    bool TryGetBytes(KivKey resource, Bytes& bytes, KivFailMessage& failMessage);
    bool TryGetString(KivKey resource, std::string& text, KivFailMessage& failMessage);
    bool TryGetCategory(KivKey category, int& count, KivFailMessage& failMessage) const;
    bool TryCheckContainsResource(KivKey resource, bool& result, KivFailMessage& failMessage) const;

private:
    void CheckupOnUsage() const;

    std::optional<KivPackage> _package;
    std::optional<std::unordered_map<uint32_t, uint16_t>> _categories;
    std::unordered_map<uint32_t, KivResourceHeader> _resources;
    bool _isDisposed = false;
};

}  // namespace vellicor::net
