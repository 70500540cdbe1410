#pragma once

#include "core/data/IDataProvider.h"

namespace vellicor::core {

// A file a key in one folder. Every write reaches its file at once. Keys that lead out of the folder throw.
class FileDataProviderBase : public IPathDataProvider {
public:
    void Delete(const std::string& key) override;
    void DeleteAll() override;
    bool HasKey(const std::string& key) override;
    void ForceSave() override {}
    std::string GetPath(const std::string& key) const;

protected:
    // The files are named by their keys and, unless it is empty, the extension.
    explicit FileDataProviderBase(std::string prepath, std::string extension = {});
    void Write(const std::string& key, const void* value, const ValueType& type) override;
    bool Read(const std::string& key, void* value, const ValueType& type) override;

    std::string _prepath;

private:
    std::string _extension;
};

}  // namespace vellicor::core
