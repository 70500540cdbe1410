/*
 * Builds a byte stream by appending to one vector, which begins with the head of the stream. Every
 * method returns the same object, so calls are chained and their order is the order of the bytes.
 * Nothing is checked: ids, counts and the closing record are up to the caller.
 */
#pragma once

#include <string_view>

#include "storage/Bytes.h"

namespace vellicor::tests {

// Spells out an object graph of an older version, record by record. The root has the id 1.
struct NrbfStream {
    storage::Bytes Bytes = {0, 1, 0, 0, 0, 255, 255, 255, 255, 1, 0, 0, 0, 0, 0, 0, 0};

    NrbfStream& Raw(std::initializer_list<uint8_t> bytes) {
        Bytes.insert(Bytes.end(), bytes);
        return *this;
    }
    // type_identity_t keeps the type from being deduced from the argument, so Put(2) always writes
    // four bytes and other widths have to be named, as in Put<int64_t>(5000). The bytes are copied
    // as they lie in memory, so the machine has to be little-endian like the format.
    template <class Number = int32_t>
    NrbfStream& Put(std::type_identity_t<Number> number) {
        const auto* first = reinterpret_cast<const uint8_t*>(&number);
        Bytes.insert(Bytes.end(), first, first + sizeof number);
        return *this;
    }
    NrbfStream& Text(std::string_view text) {
        if (text.size() < 128) {
            Bytes.push_back(static_cast<uint8_t>(text.size()));
        } else {
            // The length goes out in groups of seven bits, the lowest first, with the top bit set
            // while more follow: 300 becomes 172 and 2. Two bytes are enough up to 16383.
            Raw({static_cast<uint8_t>(text.size() | 0x80), static_cast<uint8_t>(text.size() >> 7)});
        }
        Bytes.insert(Bytes.end(), text.begin(), text.end());
        return *this;
    }
    NrbfStream& Reference(int id) { return Raw({9}).Put(id); }
    NrbfStream& String(int id, std::string_view text) { return Raw({6}).Put(id).Text(text); }
    NrbfStream& ByteArray(int id, storage::ByteView bytes) {
        Raw({15}).Put(id).Put(static_cast<int32_t>(bytes.size())).Raw({2});
        Bytes.insert(Bytes.end(), bytes.begin(), bytes.end());
        return *this;
    }
};

// The old cloud profile, dated 5000, with two items of data version 1.
inline storage::Bytes LegacyProfile(std::string_view key1, storage::ByteView data1, std::string_view key2,
                                    storage::ByteView data2) {
    const std::string item = "Talvenor.Sync.SyncDataItem";
    // The hundred letters bring this name to 138 bytes, so that it needs a length of two bytes.
    const std::string list = "List`1[[" + item + ", " + std::string(100, 'x') + "]]";
    NrbfStream s;
    s.Raw({12}).Put(2).Text("Sync");
    s.Raw({5}).Put(1).Text("Talvenor.Sync.RemoteProfileData").Put(3).Text("Items").Text("AppVersion").Text("SyncDate");
    s.Raw({3, 1, 0}).Text(list).Raw({9}).Put(2).Reference(3).String(4, "2.9.0").Put<int64_t>(5000);
    s.Raw({4}).Put(3).Text(list).Put(3).Text("_items").Text("_size").Text("_version");
    s.Raw({4, 0, 0}).Text(item + "[]").Put(2).Raw({8, 8}).Reference(5).Put(2).Put(2);
    // The array has four places, of which two refer to items and two are null, while the list
    // gives its size as 2. A reader must not take the empty places for items.
    s.Raw({7}).Put(5).Raw({0}).Put(1).Put(4).Raw({4}).Text(item).Put(2).Reference(6).Reference(7).Raw({13, 2});
    s.Raw({5}).Put(6).Text(item).Put(3).Text("Key").Text("Data").Text("DataVersion").Raw({1, 7, 0, 2, 7}).Put(2);
    s.String(8, key1).Reference(9).Put<int16_t>(1);
    // This item names object 6 and takes over its class, so only the values follow.
    s.Raw({1}).Put(7).Put(6).String(10, key2).Reference(11).Put<int16_t>(1);
    return s.ByteArray(9, data1).ByteArray(11, data2).Raw({11}).Bytes;
}

}  // namespace vellicor::tests
