/*
 * Stores values by turning them into text with SimpleText and enciphering that text, either into
 * the application's preferences or into files. Reading takes the same steps backwards. The file
 * store leaves the way from key to path to its base class, which calls back into WriteFile and
 * ReadFile here.
 */
#include "core/data/EncryptedDataProviders.h"

#include <filesystem>
#include <stdexcept>

#include "core/data/SimpleText.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Preferences.h"

namespace vellicor::core {

namespace {

// Hands the pointer back so that the check can stand inside an initializer list.
template <class T>
std::shared_ptr<T> Needed(std::shared_ptr<T> provider, const char* name) {
    if (!provider) throw std::invalid_argument(std::string(name) + " is null");
    return provider;
}

}  // namespace

EncryptedPrefsDataProvider::EncryptedPrefsDataProvider(std::shared_ptr<IJsonProvider> jsonProvider,
                                                       std::shared_ptr<ICryptoProvider> cryptoProvider)
    : _jsonProvider(Needed(std::move(jsonProvider), "jsonProvider")),
      _cryptoProvider(Needed(std::move(cryptoProvider), "cryptoProvider")) {}

// The enciphered key is the name looked up later, so the crypto provider must give the same text
// for the same key each time. With a random vector, Read, HasKey and Delete would miss what was
// written.
void EncryptedPrefsDataProvider::Write(const std::string& key, const void* value, const ValueType& type) {
    App().GetPreferences().Set(_cryptoProvider->GetEncryptedString(key),
                               _cryptoProvider->GetEncryptedString(SimpleText::WriteAny(*_jsonProvider, value, type)));
}

bool EncryptedPrefsDataProvider::Read(const std::string& key, void* value, const ValueType& type) {
    // A missing entry and an empty one look the same here: both give false, and GetValue answers
    // with its default.
    std::string text = App().GetPreferences().Text(_cryptoProvider->GetEncryptedString(key)).value_or("");
    if (text.empty()) return false;
    SimpleText::ReadAny(*_jsonProvider, _cryptoProvider->GetDecryptedString(text), value, type);
    return true;
}

void EncryptedPrefsDataProvider::Delete(const std::string& key) {
    App().GetPreferences().Delete(_cryptoProvider->GetEncryptedString(key));
}
void EncryptedPrefsDataProvider::DeleteAll() {
    App().GetPreferences().DeleteAll();
}
bool EncryptedPrefsDataProvider::HasKey(const std::string& key) {
    return App().GetPreferences().Has(_cryptoProvider->GetEncryptedString(key));
}
void EncryptedPrefsDataProvider::ForceSave() {
    App().GetPreferences().Save();
}

// The comma expression checks both providers before the base takes the path. It checks copies, so
// the parameters still hold the pointers when the members are initialized.
EncryptedFileDataProvider::EncryptedFileDataProvider(std::shared_ptr<IJsonProvider> jsonProvider,
                                                     std::shared_ptr<ICryptoProvider> cryptoProvider,
                                                     std::string prepath, std::string extension)
    : FileDataProviderBase(
          (Needed(jsonProvider, "jsonProvider"), Needed(cryptoProvider, "cryptoProvider"), std::move(prepath)),
          std::move(extension)),
      _jsonProvider(std::move(jsonProvider)),
      _cryptoProvider(std::move(cryptoProvider)) {
    const std::string& shipped = App().Options().AssetsFolder;
    // An empty folder name would be a prefix of every path, so it is ruled out first.
    _isStreaming = !shipped.empty() && _prepath.starts_with(shipped);
}

// Contains what GetPath throws for a bad key. WriteFile has a guard of its own because
// SetValueByFullPath enters there directly.
void EncryptedFileDataProvider::Write(const std::string& key, const void* value, const ValueType& type) {
    Contain([&] { FileDataProviderBase::Write(key, value, type); });
}

void EncryptedFileDataProvider::WriteFile(const std::string& fullPath, const void* value, const ValueType& type) {
    if (_isStreaming) return;
    Contain([&] {
        WriteWholeFile(fullPath, _cryptoProvider->EncryptString(SimpleText::WriteAny(*_jsonProvider, value, type)));
    });
}

// An empty key counts as missing, while one that leads out of the folder still throws from
// GetPath.
bool EncryptedFileDataProvider::Read(const std::string& key, void* value, const ValueType& type) {
    return !key.empty() && FileDataProviderBase::Read(key, value, type);
}

bool EncryptedFileDataProvider::ReadFile(const std::string& fullPath, void* value, const ValueType& type) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(fullPath, error)) return false;
    std::optional<std::vector<uint8_t>> bytes;
    // Only opening and reading are contained. Deciphering and parsing stay outside, so their
    // exceptions reach the caller.
    Contain([&] { bytes = ReadWholeFile(fullPath); });
    if (!bytes) return false;
    SimpleText::ReadAny(*_jsonProvider, _cryptoProvider->DecryptString(*bytes), value, type);
    return true;
}

}  // namespace vellicor::core
