#pragma once

#include "core/data/FileDataProviderBase.h"

namespace vellicor::core {

// Values as graphs of objects, bytes as they are. What can't be written or read is logged; reading then gives the
// default.
class BinaryFileDataProvider : public FileDataProviderBase {
public:
    explicit BinaryFileDataProvider(std::string prepath);

protected:
    bool Read(const std::string& key, void* value, const ValueType& type) override;
    void WriteFile(const std::string& fullPath, const void* value, const ValueType& type) override;
    bool ReadFile(const std::string& fullPath, void* value, const ValueType& type) override;
};

// The same, compressed by gzip. The folder must exist.
class CompressedBinaryFileDataProvider : public FileDataProviderBase {
public:
    explicit CompressedBinaryFileDataProvider(std::string prepath) : FileDataProviderBase(std::move(prepath)) {}

protected:
    void WriteFile(const std::string& fullPath, const void* value, const ValueType& type) override;
    bool ReadFile(const std::string& fullPath, void* value, const ValueType& type) override;
};

}  // namespace vellicor::core
