#pragma once

#include <memory>
#include <string>

#include "engine/Describe.h"
#include "storage/Bytes.h"

namespace vellicor::storage {

// Records as bytes and back. A record is any class whose description gives it a ClassId, and a ContainerId when it is
// stored or sent on its own; its fields are those with an index:
//
//     struct HistoryRecord {
//         int OrvilId = 0;
//         uint32_t DateTimeUnix = 0;
//
//         static void Describe(auto& fields) {
//             fields.template Class<HistoryRecord>(ClassId(39));
//             fields("OrvilId", &HistoryRecord::OrvilId, At(0));
//             fields("DateTimeUnix", &HistoryRecord::DateTimeUnix, At(1));
//         }
//     };
//
// Fields may be numbers, bool, enumerations, texts, other records, and lists and maps of all these; std::shared_ptr or
// std::optional where a text, collection or record may be missing. A missing record can't be written. An index keeps
// its meaning and type for good: containers describe their fields, so that older and newer classes read one another.
// Any thread.
class JexoSerializer {
public:
    // A record as a whole container. They throw, the ones that try answer false with the error's text.
    template <class T>
    static Bytes Serialize(const T& record) {
        return Serialize(ClassOf<T>(), &record);
    }
    template <class T>
    static Bytes Serialize(const std::shared_ptr<T>& record) {
        return Serialize(ClassOf<T>(), record.get());
    }
    template <class T>
    static std::shared_ptr<T> Deserialize(ByteView container) {
        return std::static_pointer_cast<T>(Deserialize(ClassOf<T>(), container));
    }
    template <class T>
    static bool TrySerialize(const T& record, Bytes& container, std::string* error = nullptr) {
        return TrySerialize(ClassOf<T>(), &record, container, error);
    }
    template <class T>
    static bool TrySerialize(const std::shared_ptr<T>& record, Bytes& container, std::string* error = nullptr) {
        return TrySerialize(ClassOf<T>(), record.get(), container, error);
    }
    template <class T>
    static bool TryDeserialize(ByteView container, std::shared_ptr<T>& record, std::string* error = nullptr) {
        std::shared_ptr<void> read;
        bool success = TryDeserialize(ClassOf<T>(), container, read, error);
        record = std::static_pointer_cast<T>(read);
        return success;
    }

    // The field values alone, which only tell something to whoever knows the class.
    template <class T>
    static Bytes SerializeFields(const T& record) {
        return SerializeFields(ClassOf<T>(), &record);
    }

    // The same for a record whose class is known at run time only.
    static Bytes Serialize(const ClassInfo& type, const void* record);
    static std::shared_ptr<void> Deserialize(const ClassInfo& type, ByteView container);
    static bool TrySerialize(const ClassInfo& type, const void* record, Bytes& container, std::string* error);
    static bool TryDeserialize(const ClassInfo& type, ByteView container, std::shared_ptr<void>& record,
                               std::string* error);
    static Bytes SerializeFields(const ClassInfo& type, const void* record);

    // Reports of what lenient records let pass.
    static void LogNullRef(const ClassInfo& type);
    static void LogException(const std::exception& error);
};

}  // namespace vellicor::storage
