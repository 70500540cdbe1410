#pragma once

#include "storage/serializer/SerializationFacade.h"

namespace vellicor::savedata {

// The records that the game keeps, or receives, on their own.
const storage::SerializationFacade& LevelDataFacade();

// Turns them into bytes and back. What fails is reported, and answers empty bytes or none.
class BinaryDataFacadeDecorator {
public:
    template <class T>
    static storage::Bytes Serialize(const std::shared_ptr<T>& record) {
        return Serialize(ClassOf<T>(), record.get());
    }
    template <class T>
    static bool TryDeserialize(storage::ByteView bytes, std::shared_ptr<T>& record) {
        record = std::static_pointer_cast<T>(Deserialize(ClassOf<T>(), bytes));
        return record != nullptr;
    }

private:
    static storage::Bytes Serialize(const ClassInfo& type, const void* record);
    static std::shared_ptr<void> Deserialize(const ClassInfo& type, storage::ByteView bytes);
};

}  // namespace vellicor::savedata
