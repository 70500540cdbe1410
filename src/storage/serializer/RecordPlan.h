#pragma once

#include <array>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "storage/Bytes.h"

// How the records of a class are coded, worked out once from its described fields. Writers and readers walk these
// plans; no code is generated for a class.
namespace vellicor::storage {

// A record that can't be written, or bytes that can't be read.
class RecordError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum TypeCode : uint8_t {  // other codes are class ids
    BoolCode = 200,
    ByteCode = 201,
    ShortCode = 202,
    UShortCode = 203,
    IntCode = 204,
    UIntCode = 205,
    LongCode = 206,
    ULongCode = 207,
    StringCode = 208,
    ArrayCode = 209,
    ListCode = 210,
    DictionaryCode = 211,
    FloatCode = 213,
};

// A reader takes the type of a field that it knows from the field's index, so a class may share its id with a plain
// type. A field that it doesn't know is skipped by its code, and only up to MaxSkippedClassId does that mean a class.
inline constexpr int MaxClassId = StringCode;
inline constexpr int MaxSkippedClassId = 199;
inline constexpr size_t MaxCount = 65535;  // of elements, and of a text's bytes
inline constexpr int MaxDepth = 64;        // of records and collections inside one another

struct RecordPlan;

struct ValuePlan {
    enum Coding : uint8_t {
        Bool,
        Fixed,  // the bytes in memory
        String,
        List,
        Map,
        Record,
        Pointer,  // to `element`; a null record can't be written, any other null counts as empty
    };

    Coding coding = Fixed;
    uint8_t code = 0;  // type code or class id
    size_t width = 0;  // encoded bytes of Bool and Fixed
    const ValueType* type = nullptr;
    const RecordPlan* record = nullptr;
    std::unique_ptr<ValuePlan> element;
    std::unique_ptr<ValuePlan> key;

    size_t Width() const;       // encoded bytes where all values take the same, else 0
    size_t LeastWidth() const;  // encoded bytes that each value takes at least
    bool IsBytes() const {
        return coding == List && code == ArrayCode && element->coding == Fixed && element->code == ByteCode;
    }
};

struct FieldPlan {
    uint8_t index;
    size_t offset;
    ValuePlan value;
};

struct RecordPlan {
    const ClassInfo* info = nullptr;
    uint8_t classId = 0;
    std::vector<FieldPlan> fields;  // the class's own before the inherited ones
    std::array<const FieldPlan*, 256> byIndex{};
    std::vector<const FieldPlan*> varying;  // fields of no fixed width
    size_t fixedWidth = 0;                  // of all the others together
    std::vector<const RecordPlan*> nested;  // record classes of the fields, in their order
    Bytes description;                      // the class's own
    Bytes descriptionBlock;                 // this class and all that it reaches, each once

    // The plan of a container's root.
    static const RecordPlan& Of(const ClassInfo& info);
};

inline size_t ValuePlan::Width() const {
    if (coding != Record) return width;
    return record->varying.empty() ? record->fixedWidth : 0;
}

}  // namespace vellicor::storage
