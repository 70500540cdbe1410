#include "storage/serializer/RecordReader.h"

#include "storage/serializer/Utf8.h"

namespace vellicor::storage {

namespace {

// The version byte and the header; leaves the reader at the descriptions.
size_t ReadHeader(ByteReader& data) {
    uint8_t version = data.Read<uint8_t>();
    if (version != 1) {
        throw RecordError("[Serializer] Required version not equal to supported. required " + std::to_string(version));
    }
    data.Take(8);  // type and version of the payload, and where the descriptions start
    size_t length = data.Read<uint16_t>();
    data.Take(8);  // place and length of the content
    return length;
}

size_t FixedWidth(uint8_t code) {
    switch (code) {
        case BoolCode:
        case ByteCode:
            return 1;
        case ShortCode:
        case UShortCode:
        case 212:
            return 2;
        case IntCode:
        case UIntCode:
        case FloatCode:
            return 4;
        case LongCode:
        case ULongCode:
        case 214:
            return 8;
        default:
            return 0;
    }
}

}  // namespace

class RecordReader::Nesting {
public:
    explicit Nesting(RecordReader& reader) : _reader(reader) {
        if (_reader._depth >= MaxDepth) throw RecordError("[Serializer] Too deep nesting in the data");
        ++_reader._depth;
    }
    ~Nesting() { --_reader._depth; }

private:
    RecordReader& _reader;
};

RecordReader::RecordReader(ByteView container)
    : _data(container), _work(container.size() * 16 + 4096), _description(_data, ReadHeader(_data)) {}

// Records without fields take no bytes, so that a few bytes could ask for endless work.
void RecordReader::Charge(size_t work) {
    if (work > _work) throw RecordError("[Serializer] The data describes more than it holds");
    _work -= work;
}

bool RecordReader::ReadRecord(const RecordPlan& plan, void* record) {
    Nesting nesting(*this);
    const StoredDescription::Class* stored = _description.Find(plan.classId);
    if (!stored) {
        if (plan.info->isLenient) return false;
        throw RecordError("[Serializer] Can't find deserialization description for type '" + plan.info->name + "'");
    }
    Charge(stored->fieldCount + 1u);
    uint32_t position = stored->firstField;
    for (int i = 0; i < stored->fieldCount; ++i) {
        const StoredDescription::Type& type = _description.At(position);
        if (const FieldPlan* field = plan.byIndex[type.index]) {
            ReadValue(field->value, static_cast<char*>(record) + field->offset);
        } else {
            SkipValue(type, position);
        }
        position = type.next;
    }
    return true;
}

void RecordReader::ReadValue(const ValuePlan& plan, void* value) {
    switch (plan.coding) {
        case ValuePlan::Bool:
            *static_cast<bool*>(value) = _data.Read<uint8_t>() == 1;
            break;
        case ValuePlan::Fixed:
            std::memcpy(value, _data.Take(plan.width), plan.width);
            break;
        case ValuePlan::String:
            *static_cast<std::string*>(value) = ToUtf8(TakeText());
            break;
        case ValuePlan::List:
            ReadList(plan, value);
            break;
        case ValuePlan::Map:
            ReadMap(plan, value);
            break;
        case ValuePlan::Record:
            ReadRecord(*plan.record, value);
            break;
        case ValuePlan::Pointer:
            ReadPointer(plan, value);
            break;
    }
}

std::string_view RecordReader::TakeText() {
    size_t size = _data.Read<uint16_t>();
    return {reinterpret_cast<const char*>(_data.Take(size)), size};
}

// Saves consist mostly of these.
void RecordReader::ReadTexts(std::vector<std::string>& texts, size_t count) {
    texts.reserve(count);
    for (size_t i = 0; i < count; ++i) {
        std::string_view text = TakeText();
        if (IsAscii(text)) {
            texts.emplace_back(text);
        } else {
            texts.push_back(RepairUtf8(text));
        }
    }
}

void RecordReader::ReadList(const ValuePlan& plan, void* value) {
    const ValuePlan& element = *plan.element;
    size_t count = _data.Read<uint16_t>();
    plan.type->clear(value);
    if (count == 0) return;
    if (size_t least = element.LeastWidth()) {
        if (count * least > _data.Left()) _data.Take(count * least);  // ends the reading before memory is asked for
    } else {
        Charge(count);
    }
    if (element.coding == ValuePlan::String) return ReadTexts(*static_cast<std::vector<std::string>*>(value), count);
    plan.type->resize(value, count);
    char* item = static_cast<char*>(plan.type->data(value));
    if (element.coding == ValuePlan::Fixed) {
        std::memcpy(item, _data.Take(count * element.width), count * element.width);
    } else {
        Nesting nesting(*this);
        for (size_t i = 0; i < count; ++i, item += element.type->size) ReadValue(element, item);
    }
}

void RecordReader::ReadMap(const ValuePlan& plan, void* value) {
    Nesting nesting(*this);
    size_t count = _data.Read<uint16_t>();
    plan.type->clear(value);
    std::string text;
    uint64_t number = 0;
    void* key = plan.key->coding == ValuePlan::String ? static_cast<void*>(&text) : &number;
    for (size_t i = 0; i < count; ++i) {
        ReadValue(*plan.key, key);
        void* element = plan.type->insert(value, key);
        if (plan.type->count(value) != i + 1) throw RecordError("[Serializer] A dictionary holds the same key twice");
        ReadValue(*plan.element, element);
    }
}

void RecordReader::ReadPointer(const ValuePlan& plan, void* value) {
    const ValuePlan& element = *plan.element;
    void* target = plan.type->make(value);
    bool present = true;
    if (element.coding == ValuePlan::Record) {
        present = ReadRecord(*element.record, target);
    } else {
        ReadValue(element, target);
        present = element.coding == ValuePlan::String
                      ? !static_cast<std::string*>(target)->empty()
                      : element.coding == ValuePlan::Pointer || element.type->count(target) > 0;
    }
    if (!present) plan.type->clear(value);
}

void RecordReader::SkipValue(const StoredDescription::Type& type, uint32_t position) {
    Charge(1);
    if (type.code <= MaxSkippedClassId) {
        SkipRecord(type.code);
    } else if (type.code == StringCode) {
        _data.Skip(_data.SkipCount());
    } else if (type.code >= ArrayCode && type.code <= DictionaryCode) {
        SkipItems(type, position);
    } else {
        _data.Skip(FixedWidth(type.code));
    }
}

void RecordReader::SkipItems(const StoredDescription::Type& type, uint32_t position) {
    Nesting nesting(*this);
    size_t count = _data.SkipCount();
    const StoredDescription::Type& first = _description.At(position + 1);
    size_t width = FixedWidth(first.code);
    if (type.code != DictionaryCode && width) return _data.Skip(count * width);
    for (size_t i = 0; i < count && _data.Left() > 0; ++i) {
        SkipValue(first, position + 1);
        if (type.code == DictionaryCode) SkipValue(_description.At(first.next), first.next);
    }
}

void RecordReader::SkipRecord(uint8_t classId) {
    Nesting nesting(*this);
    const StoredDescription::Class* stored = _description.Find(classId);
    if (!stored) {
        throw RecordError("JexoSerializer.SkipCustomTypeItemV2 Try skip unknown type with id: '" +
                          std::to_string(classId) + "'");
    }
    uint32_t position = stored->firstField;
    for (int i = 0; i < stored->fieldCount; ++i) {
        const StoredDescription::Type& type = _description.At(position);
        SkipValue(type, position);
        position = type.next;
    }
}

}  // namespace vellicor::storage
