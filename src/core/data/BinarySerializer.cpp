/*
 * Converts between values and bytes by type: byte vectors are copied, strings become their
 * characters with no length or terminator, and the rest goes through ObjectGraph. A
 * SerializationError is reported as false, from which the templates of IBinarySerializer make an
 * empty result or the default.
 */
#include "core/data/BinarySerializer.h"

namespace vellicor::core {

bool BinarySerializer::Write(const void* value, const ValueType& type, Bytes& bytes) {
    if (*type.type == typeid(Bytes)) {
        bytes = *static_cast<const Bytes*>(value);
    } else if (type.kind == ValueKind::String) {
        const auto& text = *static_cast<const std::string*>(value);
        bytes.assign(text.begin(), text.end());
    } else {
        try {
            bytes = ObjectGraph::Write(value, type);
        } catch (const SerializationError&) {
            return false;
        }
    }
    return true;
}

bool BinarySerializer::Read(const Bytes& bytes, void* value, const ValueType& type) {
    if (*type.type == typeid(Bytes)) {
        *static_cast<Bytes*>(value) = bytes;
    } else if (type.kind == ValueKind::String) {
        static_cast<std::string*>(value)->assign(bytes.begin(), bytes.end());
    } else {
        try {
            ObjectGraph::Read(bytes, value, type);
        } catch (const SerializationError&) {
            // The value may be partly filled by now; Deserialize drops it for the default.
            return false;
        }
    }
    return true;
}

}  // namespace vellicor::core
