/*
 * Computes digests with OpenSSL and writes them as hexadecimal text. Bytes in memory and files go
 * through the same small class, which takes pieces and gives the digest at the end. Texts are
 * first turned into the bytes of the wanted encoding, so the same text has different digests in
 * UTF-8 and UTF-16.
 */
#include "core/data/HashUtils.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "core/extensions/TextExtensions.h"
#include "engine/Files.h"

namespace vellicor::core {

namespace {

namespace fs = std::filesystem;

const EVP_MD* AlgorithmOf(HashAlgorithmType type) {
    switch (type) {
        case HashAlgorithmType::SHA1:
            return EVP_sha1();
        case HashAlgorithmType::SHA256:
            return EVP_sha256();
        case HashAlgorithmType::SHA384:
            return EVP_sha384();
        case HashAlgorithmType::SHA512:
            return EVP_sha512();
        default:
            return EVP_md5();
    }
}

// One object makes one digest: add as many pieces as needed, then finish once.
class Hasher {
public:
    explicit Hasher(HashAlgorithmType type) { EVP_DigestInit_ex(_context.get(), AlgorithmOf(type), nullptr); }
    void Add(std::span<const uint8_t> bytes) { EVP_DigestUpdate(_context.get(), bytes.data(), bytes.size()); }
    HashUtils::Digest Finish() {
        // Room for the longest digest, then cut to the real length: SHA-256 leaves 32 bytes.
        HashUtils::Digest digest(EVP_MAX_MD_SIZE);
        unsigned length = 0;
        EVP_DigestFinal_ex(_context.get(), digest.data(), &length);
        digest.resize(length);
        return digest;
    }

private:
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> _context{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

// Reads 64 KB at a time, so a large file needs no more memory than a small one.
std::optional<HashUtils::Digest> HashOfFile(const fs::path& path, HashAlgorithmType type) {
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), &std::fclose);
    if (!file) return {};
    Hasher hasher(type);
    uint8_t buffer[65536];
    while (size_t read = std::fread(buffer, 1, sizeof buffer, file.get())) hasher.Add({buffer, read});
    // The loop stops at a read error just as at the end of the file. Without this test, the digest
    // of a part would pass for that of the whole.
    if (std::ferror(file.get())) return {};
    return hasher.Finish();
}

}  // namespace

HashUtils::Digest HashUtils::GetHash(std::span<const uint8_t> bytes, HashAlgorithmType type) {
    Hasher hasher(type);
    hasher.Add(bytes);
    return hasher.Finish();
}

std::string HashUtils::GetHashUtf8Encoding(std::string_view source, HashAlgorithmType type) {
    return HashToString(GetHash(BytesOf(source), type), true, false);
}

std::string HashUtils::GetHashUnicodeEncoding(std::string_view source, HashAlgorithmType type) {
    std::vector<uint8_t> bytes;
    // Low byte first and without a byte order mark: "A" becomes 41 00.
    auto add = [&](char32_t unit) {
        bytes.push_back(static_cast<uint8_t>(unit));
        bytes.push_back(static_cast<uint8_t>(unit >> 8));
    };
    for (char32_t character : DecodeUtf8(source)) {
        // Beyond 16 bits a character takes two units: 1F600 less 10000 is F600, whose upper bits
        // give D83D and whose lower ten give DE00. Subtracting doesn't change the lower ten bits,
        // so the second line can skip it.
        if (character >= 0x10000) {
            add(0xD800 + ((character - 0x10000) >> 10));
            add(0xDC00 + (character & 0x3FF));
        } else {
            add(character);
        }
    }
    return HashToString(GetHash(bytes, type), true, false);
}

std::optional<std::vector<std::optional<HashUtils::Digest>>> HashUtils::GetHashAllFilesInDirectory(
    const std::string& path, HashAlgorithmType type) {
    std::error_code error;
    std::vector<std::optional<Digest>> digests;
    fs::directory_iterator entry(path, error);
    if (error) return {};
    // The system decides the order, and the digests carry no file names.
    for (; entry != fs::directory_iterator(); entry.increment(error)) {
        if (!entry->is_directory(error)) digests.push_back(HashOfFile(entry->path(), type));
    }
    return digests;
}

bool HashUtils::CompareFilesByHash(const std::string& directoryPath, const std::string& fileName0,
                                   const std::string& fileName1, HashAlgorithmType type) {
    const fs::path directory = directoryPath;
    return CompareFilesByHash((directory / fileName0).string(), (directory / fileName1).string(), type);
}

bool HashUtils::CompareFilesByHash(const std::string& filePath0, const std::string& filePath1, HashAlgorithmType type) {
    auto first = HashOfFile(filePath0, type), second = HashOfFile(filePath1, type);
    // Both files must have been read, so two missing files don't count as equal.
    return first && second && CompareByteHash(*first, *second);
}

// Lengths count, too: digests of different sizes are never equal.
bool HashUtils::CompareByteHash(std::span<const uint8_t> a1, std::span<const uint8_t> a2) {
    return std::ranges::equal(a1, a2);
}

std::string HashUtils::HashToString(std::span<const uint8_t> array, bool isLowerCase, bool withSpaces) {
    const char* digits = isLowerCase ? "0123456789abcdef" : "0123456789ABCDEF";
    std::string text;
    for (size_t i = 0; i < array.size(); ++i) {
        text += digits[array[i] >> 4];
        text += digits[array[i] & 15];
        // The last group gets its space as well: 16 bytes with spaces give 36 characters, the last
        // of them a space.
        if (withSpaces && i % 4 == 3) text += ' ';
    }
    return text;
}

}  // namespace vellicor::core
