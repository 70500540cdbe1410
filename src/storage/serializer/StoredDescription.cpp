/*
 * Parses a container's description into two flat vectors: classes, each with the position of its
 * first field, and types, stored depth first so that a reader can step over nested ones.
 */
#include "storage/serializer/StoredDescription.h"

namespace vellicor::storage {

StoredDescription::StoredDescription(ByteReader& data, size_t length) {
    size_t end = data.Offset() + length;
    while (data.Offset() < end) {
        // Braces guarantee evaluation from left to right, so the id is read before the field
        // count.
        Class stored{data.Read<uint8_t>(), data.Read<uint8_t>(), static_cast<uint32_t>(_types.size())};
        for (int i = 0; i < stored.fieldCount; ++i) ReadType(data, data.Read<uint8_t>(), 0);
        _classes.push_back(stored);
    }
}

void StoredDescription::ReadType(ByteReader& data, uint8_t index, int depth) {
    if (depth > MaxDepth) throw RecordError("[Serializer] Too deep nesting in a description");
    size_t place = _types.size();
    uint8_t code = data.Read<uint8_t>();
    _types.push_back({code, index, 0});
    int within = code == ArrayCode || code == ListCode ? 1 : code == DictionaryCode ? 2 : 0;
    for (int i = 0; i < within; ++i) ReadType(data, 0, depth + 1);
    // Set by position, since the recursion may have moved the vector. A dictionary at 4 with two
    // plain types within fills 4 to 6 and gets 7.
    _types[place].next = static_cast<uint32_t>(_types.size());
}

const StoredDescription::Class* StoredDescription::Find(uint8_t classId) const {
    for (const Class& stored : _classes) {
        if (stored.id == classId) return &stored;
    }
    return nullptr;
}

}  // namespace vellicor::storage
