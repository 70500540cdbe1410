/*
 * Computes CRC-32 checksums with zlib, of bytes in memory or of files read piece by piece. The
 * asynchronous methods run CrcOfFile on another thread, and what it throws comes out of the
 * future's get.
 */
#include "core/data/CrcCalculator.h"

#include <zlib.h>

#include <cerrno>
#include <cstdio>
#include <memory>
#include <stdexcept>
#include <system_error>
#include <vector>

namespace vellicor::core {

namespace {

uint32_t CrcOfFile(const std::string& path, const std::stop_token& cancellation) {
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), &std::fclose);
    if (!file) throw std::system_error(errno, std::generic_category(), path);
    std::vector<uint8_t> buffer(CrcCalculator::BufferSizeInBytes);
    uLong crc = 0;
    while (size_t read = std::fread(buffer.data(), 1, buffer.size(), file.get())) {
        if (cancellation.stop_requested()) throw std::runtime_error("cancelled");
        // Passing the previous result continues the checksum, so the size of the pieces doesn't
        // change it.
        crc = crc32_z(crc, buffer.data(), read);
    }
    // fread returns 0 at the end of the file and on an error alike; without this check the
    // checksum of a part would be returned.
    if (std::ferror(file.get())) throw std::system_error(EIO, std::generic_category(), path);
    return static_cast<uint32_t>(crc);
}

}  // namespace

std::future<uint32_t> CrcCalculator::GetCrcAsync(std::string filePath, std::stop_token cancellation) {
    return std::async(std::launch::async, &CrcOfFile, std::move(filePath), std::move(cancellation));
}

uint32_t CrcCalculator::GetCrc(const std::string& filePath) {
    return CrcOfFile(filePath, {});
}

uint32_t CrcCalculator::GetCrc(std::span<const uint8_t> data) {
    return static_cast<uint32_t>(crc32_z(0, data.data(), data.size()));
}

// A file that can't be opened makes get throw rather than give false.
std::future<bool> CrcValidator::IsFileValidAsync(std::string filePath, uint32_t validCrc) {
    return std::async(std::launch::async,
                      [path = std::move(filePath), validCrc] { return CrcOfFile(path, {}) == validCrc; });
}

}  // namespace vellicor::core
