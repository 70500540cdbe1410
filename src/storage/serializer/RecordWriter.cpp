/*
 * Turns a record into bytes in two passes over the same plan. Sizer walks the record first, adds
 * up the bytes and throws RecordError for null records, counts over the limit and nesting that is
 * too deep. Writer then walks it again and fills a place of that size, leaving those limits to the
 * first pass and checking only that it stays within the place. Both passes resolve pointers
 * through TargetOf and must agree on every width. Texts, lists and maps start with a two-byte
 * count.
 */
#include "storage/serializer/RecordWriter.h"

#include <cstring>

#include "storage/serializer/JexoSerializer.h"

namespace vellicor::storage {

namespace {

const std::string& TextAt(const void* value) {
    return *static_cast<const std::string*>(value);
}

// The address of the first item; the callers step from it by the item's size in memory, so the
// items must lie in one block.
const char* ItemsOf(const ValuePlan& list, const void* value) {
    return static_cast<const char*>(list.type->data(const_cast<void*>(value)));
}

// Returns what a pointer leads to. A lenient record that is null is replaced by a new one, which `made` keeps; for an
// absent text or collection the result is null.
const void* TargetOf(const ValuePlan& pointer, const void* value, std::shared_ptr<void>& made) {
    // Each pass calls this and makes its own replacement, so sizes agree only if make() yields
    // records that take equally many bytes every time.
    const void* target = pointer.type->get(const_cast<void*>(value));
    const RecordPlan* record = pointer.element->record;
    if (target || !record) return target;
    if (!record->info->isLenient) {
        throw RecordError("[Serializer] Try serialize null object of type '" + record->info->name + "'");
    }
    JexoSerializer::LogNullRef(*record->info);
    made = record->info->make();
    return made.get();
}

// Writer::Count stores a count in two bytes, where 65536 would turn into 0, so longer values have
// to be refused before anything is written.
size_t CheckCount(size_t count, const ValuePlan& plan) {
    if (count <= MaxCount) return count;
    const char* what = plan.coding == ValuePlan::String ? "string. length (bytes)"
                       : plan.coding == ValuePlan::Map  ? "dictionary. length"
                       : plan.IsBytes()                 ? "byte[]. length"
                       : plan.code == ArrayCode         ? "array. length"
                                                        : "list. length";
    throw RecordError("Try serialize too long " + std::string(what) + ": " + std::to_string(count) + ". limit: 65535");
}

// Counts the bytes, and is where whatever can't be written is found out.
class Sizer {
public:
    // Starts from the width that the plan has already summed up and visits only the varying
    // fields: 12 fixed bytes and a text of 5 give 12 + 2 + 5 = 19. The depth counter turns a
    // record that leads back to itself into a RecordError instead of endless recursion.
    size_t Record(const RecordPlan& plan, const void* record) {
        if (++_depth > MaxDepth) {
            throw RecordError("[Serializer] Too deep nesting in type '" + plan.info->name + "'");
        }
        size_t size = plan.fixedWidth;
        for (const FieldPlan* field : plan.varying) {
            size += Value(field->value, static_cast<const char*>(record) + field->offset);
        }
        --_depth;
        return size;
    }

private:
    size_t Value(const ValuePlan& plan, const void* value) {
        switch (plan.coding) {
            case ValuePlan::String:
                return 2 + CheckCount(TextAt(value).size(), plan);
            case ValuePlan::List:
                return List(plan, value);
            case ValuePlan::Map:
                return Map(plan, value);
            case ValuePlan::Record:
                return Record(*plan.record, value);
            case ValuePlan::Pointer: {
                // Must outlive the call of Value, since a replaced record is owned by nothing
                // else. An absent text or collection takes the 2 bytes of a zero count, so in the
                // data it looks like an empty one.
                std::shared_ptr<void> made;
                const void* target = TargetOf(plan, value, made);
                return target ? Value(*plan.element, target) : 2;
            }
            default:
                return plan.width;
        }
    }

    size_t List(const ValuePlan& plan, const void* value) {
        size_t count = CheckCount(plan.type->count(value), plan);
        const ValuePlan& element = *plan.element;
        // A width other than zero holds for every item, so none is visited: 3 items of 4 bytes
        // give 2 + 3 * 4 = 14.
        if (size_t width = element.Width()) return 2 + count * width;
        size_t size = 2;
        const char* item = ItemsOf(plan, value);
        if (element.coding == ValuePlan::String) {
            for (const std::string& text : std::span(reinterpret_cast<const std::string*>(item), count)) {
                size += 2 + CheckCount(text.size(), element);
            }
            return size;
        }
        // The step is the item's size in memory, which may differ from the bytes it takes in the
        // data.
        for (size_t i = 0; i < count; ++i, item += element.type->size) size += Value(element, item);
        return size;
    }

    // A side without a fixed width counts as 0 in the product and is added entry by entry. With
    // keys of 4 bytes and texts as elements, 10 entries start at 2 + 10 * 4 = 42, and each text
    // then adds 2 plus its length.
    size_t Map(const ValuePlan& plan, const void* value) {
        size_t count = CheckCount(plan.type->count(value), plan);
        size_t keyWidth = plan.key->Width();
        size_t elementWidth = plan.element->Width();
        size_t size = 2 + count * (keyWidth + elementWidth);
        if (count == 0 || (keyWidth && elementWidth)) return size;
        plan.type->each(value, [&](const void* key, const void* element) {
            if (!keyWidth) size += Value(*plan.key, key);
            if (!elementWidth) size += Value(*plan.element, element);
        });
        return size;
    }

    int _depth = 0;
};

class Writer {
public:
    explicit Writer(std::span<uint8_t> place) : _at(place.data()), _end(place.data() + place.size()) {}

    void Record(const RecordPlan& plan, const void* record) {
        // Goes through all fields in plan order, fixed ones included, whereas Sizer skips those;
        // fixedWidth has to cover exactly the fields that aren't in varying.
        for (const FieldPlan& field : plan.fields) Value(field.value, static_cast<const char*>(record) + field.offset);
    }

private:
    void Value(const ValuePlan& plan, const void* value) {
        switch (plan.coding) {
            case ValuePlan::Bool:
            case ValuePlan::Fixed:
                // Copies the bytes as they lie in memory, so numbers keep the machine's byte
                // order.
                return Put(value, plan.width);
            case ValuePlan::String:
                return Text(TextAt(value));
            case ValuePlan::List:
                return List(plan, value);
            case ValuePlan::Map:
                Count(plan.type->count(value));
                return plan.type->each(value, [&](const void* key, const void* element) {
                    Value(*plan.key, key);
                    Value(*plan.element, element);
                });
            case ValuePlan::Record:
                return Record(*plan.record, value);
            case ValuePlan::Pointer: {
                std::shared_ptr<void> made;
                const void* target = TargetOf(plan, value, made);
                return target ? Value(*plan.element, target) : Count(0);
            }
        }
    }

    void List(const ValuePlan& plan, const void* value) {
        size_t count = plan.type->count(value);
        Count(count);
        // Leaves before the data pointer is used: an empty collection may have a null one, which
        // memcpy must not get even for 0 bytes.
        if (count == 0) return;
        const ValuePlan& element = *plan.element;
        const char* item = ItemsOf(plan, value);
        // Copies the whole list at once, which requires that items lie in memory without gaps, at
        // a distance of exactly element.width.
        if (element.coding == ValuePlan::Fixed) return Put(item, count * element.width);
        if (element.coding == ValuePlan::String) {
            for (const std::string& text : std::span(reinterpret_cast<const std::string*>(item), count)) Text(text);
            return;
        }
        for (size_t i = 0; i < count; ++i, item += element.type->size) Value(element, item);
    }

    // Most texts are short ids, for which a call of memcpy costs more than the copying.
    void Text(const std::string& text) {
        size_t size = text.size();
        Count(size);
        // From 8 to 16 bytes, two copies of 8 cover the text, overlapping if need be: for 11 bytes
        // they fill 0 to 7 and 3 to 10. Other lengths, and a text that no longer fits, go to Put,
        // which throws in the latter case.
        if (size < 8 || size > 16 || static_cast<size_t>(_end - _at) < size) return Put(text.data(), size);
        std::memcpy(_at, text.data(), 8);
        std::memcpy(_at + size - 8, text.data() + size - 8, 8);
        _at += size;
    }

    void Count(size_t count) {
        uint16_t number = static_cast<uint16_t>(count);
        Put(&number, sizeof number);
    }

    void Put(const void* data, size_t size) {
        // Compares with the room left instead of computing _at + size, which could point beyond
        // the place.
        if (size > static_cast<size_t>(_end - _at))
            throw RecordError("[Serializer] A record changed while it was written");
        std::memcpy(_at, data, size);
        _at += size;
    }

    uint8_t* _at;
    uint8_t* _end;
};

}  // namespace

// A new Sizer for each call starts at depth 0, even after an earlier one ended in an exception.
size_t SizeOfRecord(const RecordPlan& plan, const void* record) {
    return Sizer().Record(plan, record);
}

// The place needs at least the bytes that SizeOfRecord returned for this record; if it is too
// short, RecordError comes after the first part has already been written.
void WriteRecord(const RecordPlan& plan, const void* record, std::span<uint8_t> place) {
    Writer(place).Record(plan, record);
}

}  // namespace vellicor::storage
