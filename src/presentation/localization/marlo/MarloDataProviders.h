#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "engine/assets/Asset.h"
#include "storage/Bytes.h"

namespace vellicor::presentation {

// Where the records of a Marlo package come from.
class IMarloKivDataProvider {
public:
    virtual ~IMarloKivDataProvider() = default;
    // On failure the message says why.
    virtual bool TryGetKivData(uint32_t dataHash, storage::Bytes& bytes, std::string& message) = 0;
};

// A Kiv package of either format, as a file that is opened for each read, or as its bytes.
class MarloKivPackage : public IMarloKivDataProvider {
public:
    explicit MarloKivPackage(std::string path) : _package(std::move(path)) {}
    explicit MarloKivPackage(storage::Bytes bytes) : _package(std::move(bytes)) {}

    bool TryGetKivData(uint32_t dataHash, storage::Bytes& bytes, std::string& message) override;

private:
    std::variant<std::string, storage::Bytes> _package;
};

struct MarloFakeKivElement {
    uint32_t HashCode = 0;
    std::string BinFile;

    static void Describe(auto& fields) {
        fields.template Class<MarloFakeKivElement>();
        fields("hashCode", &MarloFakeKivElement::HashCode);
        fields("binFile", &MarloFakeKivElement::BinFile);
    }
};

// A package whose records are shipped as single files, which it names by their paths.
class MarloFakeKiv : public Asset, public IMarloKivDataProvider {
public:
    static void Describe(auto& fields) {
        fields.template Class<MarloFakeKiv, Asset>();
        fields("mainMetaBinFile", &MarloFakeKiv::MainMetaBinFile);
        fields("binFiles", &MarloFakeKiv::BinFiles);
    }

    bool TryGetKivData(uint32_t dataHash, storage::Bytes& bytes, std::string& message) override;

    std::string MainMetaBinFile;
    std::vector<MarloFakeKivElement> BinFiles;
};

}  // namespace vellicor::presentation
