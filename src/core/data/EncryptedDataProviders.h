#pragma once

#include <memory>

#include "core/data/CryptoProvider.h"
#include "core/data/FileDataProviderBase.h"
#include "core/json/IJsonProvider.h"

namespace vellicor::core {

// Simple values as plain text and the others as JSON, enciphered. An empty text can't be stored. What doesn't decipher
// throws when it is read.
class EncryptedPrefsDataProvider : public IDataProvider {
public:
    EncryptedPrefsDataProvider(std::shared_ptr<IJsonProvider> jsonProvider,
                               std::shared_ptr<ICryptoProvider> cryptoProvider);

    void Delete(const std::string& key) override;
    void DeleteAll() override;  // all preferences of the application
    bool HasKey(const std::string& key) override;
    void ForceSave() override;

protected:
    void Write(const std::string& key, const void* value, const ValueType& type) override;
    bool Read(const std::string& key, void* value, const ValueType& type) override;

private:
    std::shared_ptr<IJsonProvider> _jsonProvider;
    std::shared_ptr<ICryptoProvider> _cryptoProvider;  // keys are enciphered, too
};

// The same in a file a key. Writing never fails outward: it is logged, and so is a file that can't be opened, which then
// counts as missing. Shipped files are only read.
class EncryptedFileDataProvider : public FileDataProviderBase {
public:
    EncryptedFileDataProvider(std::shared_ptr<IJsonProvider> jsonProvider,
                              std::shared_ptr<ICryptoProvider> cryptoProvider, std::string prepath,
                              std::string extension);

protected:
    void Write(const std::string& key, const void* value, const ValueType& type) override;
    bool Read(const std::string& key, void* value, const ValueType& type) override;
    void WriteFile(const std::string& fullPath, const void* value, const ValueType& type) override;
    bool ReadFile(const std::string& fullPath, void* value, const ValueType& type) override;

private:
    std::shared_ptr<IJsonProvider> _jsonProvider;
    std::shared_ptr<ICryptoProvider> _cryptoProvider;
    bool _isStreaming = false;  // the folder belongs to what was shipped
};

}  // namespace vellicor::core
