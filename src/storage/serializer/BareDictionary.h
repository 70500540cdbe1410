#pragma once

#include <concepts>
#include <map>
#include <string>

#include "storage/serializer/ByteReader.h"

namespace vellicor::storage {

// A dictionary of numbers outside any container, as hand-made formats hold it: a 16-bit count, then keys and values.

template <class K, class V>
requires std::is_arithmetic_v<K> && std::is_arithmetic_v<V>
void SerializeDictionary(Bytes& bytes, const std::map<K, V>& map) {
    if (map.size() > UINT16_MAX) {
        throw RecordError("Try serialize too long dictionary. length: " + std::to_string(map.size()) +
                          ". limit: 65535");
    }
    auto append = [&](auto number) {
        const auto* first = reinterpret_cast<const uint8_t*>(&number);
        bytes.insert(bytes.end(), first, first + sizeof number);
    };
    append(static_cast<uint16_t>(map.size()));
    for (const auto& [key, value] : map) append(key), append(value);
}

// Reads from the offset and advances it. If the bytes end early or a key repeats, it returns false, leaves the map empty
// and the offset where the reading stopped.
template <class K, class V>
requires std::is_arithmetic_v<K> && std::is_arithmetic_v<V>
bool TryDeserializeDictionary(ByteView bytes, size_t& offset, std::map<K, V>& map, std::string* error = nullptr) {
    map.clear();
    if (error) error->clear();
    ByteReader reader(bytes);
    bool isRead = true;
    try {
        reader.Take(offset);
        for (auto left = reader.Read<uint16_t>(); left > 0; --left) {
            const K key = reader.Read<K>();
            if (!map.emplace(key, reader.Read<V>()).second)
                throw RecordError("[Serializer] A dictionary repeats a key");
        }
    } catch (const RecordError& failure) {
        map.clear();
        if (error) *error = failure.what();
        isRead = false;
    }
    offset = std::max(offset, reader.Offset());
    return isRead;
}

}  // namespace vellicor::storage
