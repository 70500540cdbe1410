#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace vellicor::core {

class ICryptoProvider {
public:
    using Bytes = std::vector<uint8_t>;
    virtual ~ICryptoProvider() = default;
    virtual Bytes EncryptString(std::string_view str) = 0;
    virtual Bytes EncryptBytes(std::span<const uint8_t> clearBytes) = 0;
    virtual std::string DecryptString(std::span<const uint8_t> cipherBytes) = 0;
    virtual Bytes DecryptBytes(std::span<const uint8_t> cipherBytes) = 0;
    // The same through Base64.
    virtual std::string GetEncryptedString(std::string_view clearString) = 0;
    virtual std::string GetDecryptedString(std::string_view cipherString) = 0;
};

// AES-256 in CBC mode. Key and vector come from the password and never change, so the same text always gives the same
// bytes. Nothing empty is enciphered. What doesn't decipher throws.
class CryptoProviderBase : public ICryptoProvider {
public:
    Bytes EncryptString(std::string_view str) override;
    Bytes EncryptBytes(std::span<const uint8_t> clearBytes) override;
    std::string DecryptString(std::span<const uint8_t> cipherBytes) override;
    Bytes DecryptBytes(std::span<const uint8_t> cipherBytes) override;
    std::string GetEncryptedString(std::string_view clearString) override;
    std::string GetDecryptedString(std::string_view cipherString) override;

    // Random bytes, none of them 0.
    static Bytes GetSalt(uint8_t length);

protected:
    explicit CryptoProviderBase(std::string_view password);
    CryptoProviderBase(std::string_view password, std::span<const uint8_t> salt);

private:
    std::array<uint8_t, 32> _keyBytes;
    std::array<uint8_t, 16> _iv;
};

class AesCryptoProvider : public CryptoProviderBase {
public:
    explicit AesCryptoProvider(std::string_view password) : CryptoProviderBase(password) {}
    AesCryptoProvider(std::string_view password, std::span<const uint8_t> salt) : CryptoProviderBase(password, salt) {}
};

// Writes and reads the same bytes as AesCryptoProvider.
class RijndaelCryptoProvider : public CryptoProviderBase {
public:
    explicit RijndaelCryptoProvider(std::string_view password) : CryptoProviderBase(password) {}
    RijndaelCryptoProvider(std::string_view password, std::span<const uint8_t> salt)
        : CryptoProviderBase(password, salt) {}
};

// Leaves everything as it is.
class MockCryptoProvider : public ICryptoProvider {
public:
    Bytes EncryptString(std::string_view str) override { return Bytes(str.begin(), str.end()); }
    Bytes EncryptBytes(std::span<const uint8_t> bytes) override { return Bytes(bytes.begin(), bytes.end()); }
    std::string DecryptString(std::span<const uint8_t> bytes) override { return {bytes.begin(), bytes.end()}; }
    Bytes DecryptBytes(std::span<const uint8_t> bytes) override { return Bytes(bytes.begin(), bytes.end()); }
    std::string GetEncryptedString(std::string_view text) override { return std::string(text); }
    std::string GetDecryptedString(std::string_view text) override { return std::string(text); }
};

}  // namespace vellicor::core
