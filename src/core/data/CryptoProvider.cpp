/*
 * Turns a password into a key and an initialization vector at construction and runs both
 * directions through one AES routine that uses them. The text methods wrap the byte methods: clear
 * text becomes bytes, then cipher bytes, then Base64, and deciphering goes backwards. Empty input
 * is refused with invalid_argument before the cipher runs; a failing OpenSSL call throws
 * runtime_error.
 */
#include "core/data/CryptoProvider.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/Files.h"

namespace vellicor::core {

namespace {

using Bytes = std::vector<uint8_t>;

// Used where no salt is given. Changing it or the count below changes the key, and data written
// earlier no longer deciphers.
constexpr std::string_view DefaultSalt = "Brisk Oatmeal";
constexpr int Iterations = 1000;

void Check(bool done) {
    if (!done) throw std::runtime_error("the data can't be enciphered or deciphered");
}

void NeedSome(std::span<const uint8_t> bytes, const char* name) {
    if (bytes.empty()) throw std::invalid_argument(std::string(name) + " is null or empty");
}

Bytes Cipher(std::span<const uint8_t> data, const uint8_t* key, const uint8_t* iv, bool encrypt) {
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    Check(EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key, iv, encrypt) == 1);
    // Padding adds 1 to 16 bytes, so 16 spare ones are enough: 16 clear bytes come out as 32, and
    // so do 20.
    Bytes result(data.size() + 16);
    int first = 0, last = 0;
    Check(EVP_CipherUpdate(context.get(), result.data(), &first, data.data(), static_cast<int>(data.size())) == 1);
    // Writes behind what the update gave. Enciphering adds the padded block here; deciphering
    // checks the padding, so damaged data can fail at this point.
    Check(EVP_CipherFinal_ex(context.get(), result.data() + first, &last) == 1);
    result.resize(static_cast<size_t>(first + last));
    return result;
}

std::string ToBase64(const Bytes& bytes) {
    // Four characters for every three bytes begun, and one for the zero that EVP_EncodeBlock
    // appends: 16 bytes give 24 characters in room for 25.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}

Bytes FromBase64(std::string_view text) {
    Bytes bytes(text.size() / 4 * 3 + 3);
    int length = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                                 static_cast<int>(text.size()));
    Check(length >= 0);
    // EVP_DecodeBlock counts padding as zero bytes: 24 characters ending in two equals signs give
    // 18, of which 16 are real.
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    bytes.resize(static_cast<size_t>(length) - padding);
    return bytes;
}

}  // namespace

CryptoProviderBase::CryptoProviderBase(std::string_view password)
    : CryptoProviderBase(password, BytesOf(DefaultSalt)) {}

CryptoProviderBase::CryptoProviderBase(std::string_view password, std::span<const uint8_t> salt) {
    if (password.empty()) throw std::invalid_argument("null or empty password");
    if (salt.empty()) throw std::invalid_argument("null or empty salt");
    std::array<uint8_t, 48> derived;
    Check(PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), salt.data(),
                                 static_cast<int>(salt.size()), Iterations, derived.size(), derived.data()) == 1);
    // The first 32 derived bytes are the key and the next 16 the vector. Stored data stays
    // readable only while this split stays.
    std::copy_n(derived.begin(), _keyBytes.size(), _keyBytes.begin());
    std::copy_n(derived.begin() + _keyBytes.size(), _iv.size(), _iv.begin());
}

Bytes CryptoProviderBase::EncryptString(std::string_view str) {
    return EncryptBytes(BytesOf(str));
}

Bytes CryptoProviderBase::EncryptBytes(std::span<const uint8_t> clearBytes) {
    NeedSome(clearBytes, "clearBytes");
    return Cipher(clearBytes, _keyBytes.data(), _iv.data(), true);
}

std::string CryptoProviderBase::DecryptString(std::span<const uint8_t> cipherBytes) {
    Bytes bytes = DecryptBytes(cipherBytes);
    return {bytes.begin(), bytes.end()};
}

Bytes CryptoProviderBase::DecryptBytes(std::span<const uint8_t> cipherBytes) {
    NeedSome(cipherBytes, "cipherBytes");
    return Cipher(cipherBytes, _keyBytes.data(), _iv.data(), false);
}

std::string CryptoProviderBase::GetEncryptedString(std::string_view clearString) {
    return ToBase64(EncryptString(clearString));
}

std::string CryptoProviderBase::GetDecryptedString(std::string_view cipherString) {
    return DecryptString(FromBase64(cipherString));
}

Bytes CryptoProviderBase::GetSalt(uint8_t length) {
    Bytes salt(length);
    // A new byte starts at 0, so each is drawn at least once.
    for (uint8_t& byte : salt) {
        while (byte == 0) Check(RAND_bytes(&byte, 1) == 1);
    }
    return salt;
}

}  // namespace vellicor::core
