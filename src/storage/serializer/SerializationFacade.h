/*
 * Lets a fixed list of record classes through to JexoSerializer and refuses all others. The
 * templates turn their type into its ClassInfo and call the overloads for run-time classes, where
 * Check comes before any serializing. A refusal is reported as false, with a message if the caller
 * passed a string for it.
 */
#pragma once

#include <algorithm>

#include "storage/serializer/JexoSerializer.h"

namespace vellicor::storage {

// The records that one module stores or sends on their own, for whoever deals with them by type:
//     const SerializationFacade RateUsSerializerFacade = SerializationFacade::Of<RateUsData>("RateUsSerializerFacade");
class SerializationFacade {
public:
    SerializationFacade(std::string name, std::vector<const ClassInfo*> types)
        : _name(std::move(name)), _types(std::move(types)) {}
    template <class... Records>
    static SerializationFacade Of(std::string name) {
        // Keeps the addresses of the ClassInfo objects without owning them, so they must outlive
        // the facade.
        return SerializationFacade(std::move(name), {&ClassOf<Records>()...});
    }

    const std::vector<const ClassInfo*>& SupportedTypes() const { return _types; }
    // Compares addresses, not names: another ClassInfo with the same name isn't supported.
    bool IsTypeSupported(const ClassInfo& type) const { return std::ranges::find(_types, &type) != _types.end(); }

    template <class T>
    bool TrySerialize(const T& record, Bytes& container, std::string* error = nullptr) const {
        return TrySerialize(ClassOf<T>(), &record, container, error);
    }
    template <class T>
    bool TryDeserialize(ByteView container, std::shared_ptr<T>& record, std::string* error = nullptr) const {
        std::shared_ptr<void> read;
        bool success = TryDeserialize(ClassOf<T>(), container, read, error);
        // The cast is unchecked and relies on ClassOf<T>() having been passed above. For an
        // unsupported type the record becomes null.
        record = std::static_pointer_cast<T>(read);
        return success;
    }

    // The same for a record whose class is known at run time only.
    bool TrySerialize(const ClassInfo& type, const void* record, Bytes& container, std::string* error) const {
        // Cleared before the check, so that a refused type doesn't leave the bytes of an earlier
        // call in the container.
        container.clear();
        return Check(type, error) && JexoSerializer::TrySerialize(type, record, container, error);
    }
    bool TryDeserialize(const ClassInfo& type, ByteView container, std::shared_ptr<void>& record,
                        std::string* error) const {
        record = nullptr;
        return Check(type, error) && JexoSerializer::TryDeserialize(type, container, record, error);
    }

private:
    bool Check(const ClassInfo& type, std::string* error) const {
        if (IsTypeSupported(type)) return true;
        if (error) *error = "Type '" + type.name + "' is not supported by '" + _name + "' facade";
        return false;
    }

    std::string _name;
    std::vector<const ClassInfo*> _types;
};

}  // namespace vellicor::storage
