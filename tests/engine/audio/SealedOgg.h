#pragma once

#include <cstdint>
#include <string>

namespace vellicor::tests {

// Gives the pages of a damaged Ogg file the checksums that fit, since a reader passes over any other page.
inline std::string SealedOgg(std::string file) {
    constexpr size_t ChecksumAt = 22, SegmentsAt = 26, HeadSize = 27;
    for (size_t start = file.find("OggS"); start != file.npos; start = file.find("OggS", start + 1)) {
        if (start + HeadSize > file.size()) break;
        size_t size = HeadSize + static_cast<uint8_t>(file[start + SegmentsAt]);
        if (start + size > file.size()) break;
        for (size_t i = start + HeadSize, end = start + size; i < end; ++i) size += static_cast<uint8_t>(file[i]);
        file.replace(start + ChecksumAt, 4, 4, '\0');
        uint32_t checksum = 0;
        for (char byte : file.substr(start, size)) {
            checksum ^= static_cast<uint32_t>(static_cast<uint8_t>(byte)) << 24;
            for (int bit = 0; bit < 8; ++bit) checksum = checksum << 1 ^ (checksum >> 31 ? 0x04C11DB7u : 0);
        }
        for (size_t i = 0; i < 4; ++i) file[start + ChecksumAt + i] = static_cast<char>(checksum >> i * 8);
    }
    return file;
}

}  // namespace vellicor::tests
