/*
 * Packs and unpacks whole buffers in memory, through static functions or through an interface
 * whose gzip version forwards to them and holds no state.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace vellicor::core {

// Bytes in and out of gzip streams. What can't be read gives none.
struct GZipUtils {
    using Bytes = std::vector<uint8_t>;
    // Empty input gives a stream that unpacks to an empty buffer, not none.
    static std::optional<Bytes> Compress(std::span<const uint8_t> bytes);
    // The limit counts unpacked bytes. A stream that exceeds it gives none, not a shortened
    // result; exactly maxSize bytes still pass. Empty input gives none.
    static std::optional<Bytes> DecompressFile(std::span<const uint8_t> bytes, size_t maxSize = SIZE_MAX);
    static std::optional<Bytes> DecompressWeb(std::span<const uint8_t> bytes) { return DecompressFile(bytes); }
};

class ICompressDataProvider {
public:
    virtual ~ICompressDataProvider() = default;
    virtual std::optional<std::vector<uint8_t>> Compress(std::span<const uint8_t> data) = 0;
    virtual std::optional<std::vector<uint8_t>> Decompress(std::span<const uint8_t> data) = 0;
};

class GZipCompressDataProvider : public ICompressDataProvider {
public:
    std::optional<std::vector<uint8_t>> Compress(std::span<const uint8_t> data) override {
        return GZipUtils::Compress(data);
    }
    std::optional<std::vector<uint8_t>> Decompress(std::span<const uint8_t> data) override {
        return GZipUtils::DecompressFile(data);
    }
};

}  // namespace vellicor::core
