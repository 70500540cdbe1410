#pragma once

#include <cstdint>
#include <future>
#include <span>
#include <stop_token>
#include <string>

namespace vellicor::core {

// The checksum of gzip, zlib and PNG. Files are read piece by piece; one that can't be read throws, from the call or
// the future's get.
struct CrcCalculator {
    static constexpr int BufferSizeInKilobytes = 512;
    static constexpr int KilobytesToBytes = 1024;
    static constexpr int BufferSizeInBytes = BufferSizeInKilobytes * KilobytesToBytes;

    static std::future<uint32_t> GetCrcAsync(std::string filePath, std::stop_token cancellation = {});
    static uint32_t GetCrc(const std::string& filePath);
    static uint32_t GetCrc(std::span<const uint8_t> data);
};

struct CrcValidator {
    static std::future<bool> IsFileValidAsync(std::string filePath, uint32_t validCrc);
    static bool IsFileValid(const std::string& filePath, uint32_t validCrc) {
        return CrcCalculator::GetCrc(filePath) == validCrc;
    }
};

}  // namespace vellicor::core
