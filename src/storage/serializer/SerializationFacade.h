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
        return SerializationFacade(std::move(name), {&ClassOf<Records>()...});
    }

    const std::vector<const ClassInfo*>& SupportedTypes() const { return _types; }
    bool IsTypeSupported(const ClassInfo& type) const { return std::ranges::find(_types, &type) != _types.end(); }

    template <class T>
    bool TrySerialize(const T& record, Bytes& container, std::string* error = nullptr) const {
        container.clear();
        return Check(ClassOf<T>(), error) && JexoSerializer::TrySerialize(record, container, error);
    }
    template <class T>
    bool TryDeserialize(ByteView container, std::shared_ptr<T>& record, std::string* error = nullptr) const {
        record = nullptr;
        return Check(ClassOf<T>(), error) && JexoSerializer::TryDeserialize(container, record, error);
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
