#pragma once

#include <optional>

#include "core/data/ObjectGraph.h"

namespace vellicor::core {

// Turns values into bytes and back: texts and bytes as they are, all else as a graph of objects. What can't be written
// gives none, what can't be read the default; a value of another type throws std::bad_cast.
class IBinarySerializer {
public:
    using Bytes = std::vector<uint8_t>;
    virtual ~IBinarySerializer() = default;

    template <class T>
    std::optional<Bytes> Serialize(const T& data) {
        Bytes bytes;
        return Write(&data, TypeOf<T>(), bytes) ? std::optional(std::move(bytes)) : std::nullopt;
    }
    template <class T>
    T Deserialize(const std::optional<Bytes>& bytes, const T& defaultValue = T()) {
        T value{};
        return bytes && Read(*bytes, &value, TypeOf<T>()) ? value : defaultValue;
    }

protected:
    virtual bool Write(const void* value, const ValueType& type, Bytes& bytes) = 0;
    virtual bool Read(const Bytes& bytes, void* value, const ValueType& type) = 0;
};

class BinarySerializer : public IBinarySerializer {
protected:
    bool Write(const void* value, const ValueType& type, Bytes& bytes) override;
    bool Read(const Bytes& bytes, void* value, const ValueType& type) override;
};

}  // namespace vellicor::core
