#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace vellicor::core {

enum class HashAlgorithmType : int { MD5 = 0, SHA1 = 1, SHA256 = 2, SHA384 = 3, SHA512 = 4 };

// Digests of texts, as lower-case hexadecimal digits, and of files. A type without a name gives MD5.
struct HashUtils {
    using Digest = std::vector<uint8_t>;

    static std::string GetHashDefaultEncoding(std::string_view source, HashAlgorithmType type) {
        return GetHashUtf8Encoding(source, type);
    }
    static std::string GetHashUtf8Encoding(std::string_view source, HashAlgorithmType type);
    static std::string GetHashUnicodeEncoding(std::string_view source, HashAlgorithmType type);  // of its UTF-16

    // Of each file directly in the folder; none for one that can't be read, and none at all without the folder.
    static std::optional<std::vector<std::optional<Digest>>> GetHashAllFilesInDirectory(const std::string& path,
                                                                                        HashAlgorithmType type);
    static bool CompareFilesByHash(const std::string& directoryPath, const std::string& fileName0,
                                   const std::string& fileName1, HashAlgorithmType type);
    static bool CompareFilesByHash(const std::string& filePath0, const std::string& filePath1, HashAlgorithmType type);
    static bool CompareByteHash(std::span<const uint8_t> a1, std::span<const uint8_t> a2);

    static Digest GetHash(std::span<const uint8_t> bytes, HashAlgorithmType type);
    // With spaces, one after every group of eight digits.
    static std::string HashToString(std::span<const uint8_t> array, bool isLowerCase, bool withSpaces);
};

}  // namespace vellicor::core
