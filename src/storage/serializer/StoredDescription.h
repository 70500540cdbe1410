#pragma once

#include <array>
#include <vector>

#include "storage/serializer/ByteReader.h"

namespace vellicor::storage {

// The classes as they were when a container was written: what its reader follows, whatever the classes are today.
class StoredDescription {
public:
    struct Type {
        uint8_t code;
        uint8_t index;  // of a field
        uint32_t next;  // the first type after this one and those within it
    };
    struct Class {
        uint8_t id;
        uint8_t fieldCount;
        uint32_t firstField;
    };

    StoredDescription(ByteReader& data, size_t length);

    const Class* Find(uint8_t classId) const;  // the first of that id
    const Type& At(uint32_t position) const { return _types[position]; }

private:
    void ReadType(ByteReader& data, uint8_t index, int depth);

    std::vector<Class> _classes;
    std::vector<Type> _types;  // fields one after another, the types within a type right after it
};

}  // namespace vellicor::storage
