#pragma once

#include <any>
#include <stdexcept>
#include <string>

#include "storage/Bytes.h"

namespace vellicor::adapters {

// A received record could not be applied.
class SyncDataException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A received record, once it is read. Apply throws if the record turns out to be unusable.
class IAppliable {
public:
    virtual ~IAppliable() = default;
    virtual void Apply() = 0;
};

// Collects one record from the game, or applies a received one to it. A model serves a single call.
class SyncModelBase : public IAppliable {
public:
    explicit SyncModelBase(const char* name) : _name(name) {}
    void Collect();
    void Apply() final;  // does nothing for an invalid model
    virtual storage::Bytes Serialize() = 0;

protected:
    virtual void CollectInternal() = 0;
    virtual bool IsValid() const = 0;
    virtual void ApplyInternal() = 0;
    [[noreturn]] void ThrowSyncException(const std::string& cause) const;

private:
    bool HasProjectContext(const char* action) const;

    const char* _name;  // for reports
};

// A model that holds its record as bytes, and decodes them only when it is applied.
class SyncModelBinaryBase : public SyncModelBase {
public:
    using SyncModelBase::SyncModelBase;
    storage::Bytes Serialize() final { return Data; }
    // Decodes the record for inspection, without applying it. The result is empty if that fails.
    virtual std::any TryDeserializeDebug() const { return {}; }

    storage::Bytes Data;

protected:
    bool IsValid() const final { return !Data.empty(); }
};

}  // namespace vellicor::adapters
