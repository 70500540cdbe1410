/*
 * Turns a value and all that it points to into bytes and builds it again. The writer walks the
 * value by its ValueType into a JSON tree and numbers what it finds behind pointers, so a shared
 * object is stored once and cycles end. The reader walks the tree by the same types, fills the
 * caller's value in place and keeps the objects it makes by number for later references. Writer
 * and reader serve one call each, because the numbers mean something only within one graph.
 */
#include "core/data/ObjectGraph.h"

#include <cstring>
#include <unordered_map>

#include "core/di/ServiceType.h"
#include "core/extensions/TextExtensions.h"
#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

// The bytes are a mark, a length, and that many bytes of JSON: the root's type and value. An object behind a pointer is
// {"id", "class", "fields"} where it is met first, and {"ref"} afterwards.
namespace vellicor::core {

namespace {

constexpr char Mark[4] = {'V', 'O', 'G', '1'};

// Texts may hold any bytes, JSON may not: each byte becomes the character of its number.
std::string ToCharacters(const std::string& bytes) {
    std::string text;
    for (unsigned char byte : bytes) AppendUtf8(text, byte);
    return text;
}

// Undoes ToCharacters: byte E9 was stored as the character U+00E9, which takes two bytes in UTF-8,
// and becomes the single byte E9 again.
std::string ToBytes(const std::string& text) {
    std::string bytes;
    for (char32_t character : DecodeUtf8(text)) bytes += static_cast<char>(character);
    return bytes;
}

// The registry is asked with dots, so "a::B" is looked up as "a.B". An unknown name gives null,
// which the caller must test.
const ClassInfo* KnownClass(std::string fullName) {
    for (size_t at; (at = fullName.find("::")) != fullName.npos;) fullName.replace(at, 2, ".");
    std::string problem;
    const auto* entry = App().GetAssets().Registry().Find(fullName, problem);
    return entry ? entry->Class : nullptr;
}

class GraphWriter {
public:
    JsonValue Write(const void* value, const ValueType& type) {
        void* place = const_cast<void*>(value);
        switch (type.kind) {
            case ValueKind::String:
                return ToCharacters(*static_cast<const std::string*>(value));
            case ValueKind::Class:
                return WriteFields(value, type.describedClass());
            case ValueKind::Pointer:
                return WritePointer(place, type);
            case ValueKind::List: {
                // Items are reached by stepping the element's size from the first one, so a type
                // of this kind must keep them in one unbroken block.
                JsonValue::List list;
                auto* item = static_cast<const char*>(type.data(place));
                for (size_t i = type.count(value); i > 0; --i, item += type.element().size) {
                    list.push_back(Write(item, type.element()));
                }
                return list;
            }
            case ValueKind::Map: {
                // A list of pairs, because names in a JSON object can only be text: 3 mapped to
                // true becomes [[3,true]].
                JsonValue::List pairs;
                type.each(value, [&](const void* key, const void* item) {
                    pairs.push_back(JsonValue::List{Write(key, type.key()), Write(item, type.element())});
                });
                return pairs;
            }
            case ValueKind::Reference:
                throw SerializationError("nodes and components can't be serialized");
            default:
                return JsonValue::Of(value, type);
        }
    }

private:
    JsonValue WriteFields(const void* object, const ClassInfo& info) {
        JsonValue::Object fields;
        for (const Field& field : info.fields) fields.emplace_back(field.name, Write(field.In(object), field.type()));
        return fields;
    }

    JsonValue WritePointer(void* pointer, const ValueType& type) {
        void* target = type.get(pointer);
        if (!target) return nullptr;
        // Taken even when the target turns out to be known, so numbers may be skipped: after
        // objects 1 and 2, a reference uses up 3 and the next object gets 4. The reader only needs
        // them to differ.
        const int id = ++_lastId;
        // Only these can be reached twice. An optional value may lie at its owner's own address.
        if (type.setShared && type.describedClass) {
            // The target is entered before its fields are written. An object that leads back to
            // itself then finds its own number; otherwise the recursion wouldn't end.
            const auto [known, isNew] = _ids.emplace(target, id);
            if (!isNew) return JsonValue::Object{{"ref", known->second}};
        }
        const ValueType& element = type.element();
        if (!type.describedClass) return JsonValue::Object{{"id", id}, {"value", Write(target, element)}};
        const ClassInfo* info = &type.describedClass();
        // An engine object is written as the class the registry finds for it, and target moves to
        // the address that belongs to that class. Other targets are written as the declared class.
        if (Object* object = type.object ? type.object(pointer) : nullptr) {
            info = App().GetAssets().Registry().ClassOfObject(*object, *info);
            if (!info) throw SerializationError(ServiceType::OfObject(*object).FullName() + " is not registered");
            target = info->fromObject(object);
        }
        return JsonValue::Object{{"id", id}, {"class", info->fullName}, {"fields", WriteFields(target, *info)}};
    }

    std::unordered_map<const void*, int> _ids;
    int _lastId = 0;
};

class GraphReader {
public:
    // The kinds must be handled as in GraphWriter::Write, since the JSON doesn't say which kind a
    // value had.
    void Read(const JsonValue& from, void* value, const ValueType& type) {
        switch (type.kind) {
            case ValueKind::String:
                *static_cast<std::string*>(value) = ToBytes(from.To<std::string>());
                return;
            case ValueKind::Class:
                return ReadFields(from, value, type.describedClass());
            case ValueKind::Pointer:
                return ReadPointer(from, value, type);
            case ValueKind::List: {
                type.resize(value, from.Count());
                // Taken after the resize, which may move the items.
                auto* item = static_cast<char*>(type.data(value));
                for (const JsonValue& stored : from.Items()) {
                    Read(stored, item, type.element());
                    item += type.element().size;
                }
                return;
            }
            case ValueKind::Map:
                return ReadMap(from, value, type);
            default:
                return from.Read(value, type);
        }
    }

private:
    void ReadFields(const JsonValue& from, void* object, const ClassInfo& info) {
        for (const auto& [name, stored] : from.Members()) {
            // Stored names that the class doesn't have are skipped, and fields without a stored
            // value keep what they held. A class can therefore gain or lose fields and still read
            // older bytes.
            if (const Field* field = info.Find(name)) Read(stored, field->In(object), field->type());
        }
    }

    void ReadMap(const JsonValue& from, void* value, const ValueType& type) {
        type.clear(value);
        for (const JsonValue& pair : from.Items()) {
            if (type.key().kind == ValueKind::String) {
                std::string key;
                Read(pair.At(0), &key, type.key());
                Read(pair.At(1), type.insert(value, &key), type.element());
            } else {
                // Keys other than text are read into this variable and inserted from its address,
                // so their type must fit into it.
                long long key = 0;
                Read(pair.At(0), &key, type.key());
                Read(pair.At(1), type.insert(value, &key), type.element());
            }
        }
    }

    void ReadPointer(const JsonValue& from, void* value, const ValueType& type) {
        if (from.IsNone()) return type.clear(value);
        if (const JsonValue* reference = from.Find("ref")) return Share(reference->To<int>(), value, type);
        int id = from["id"].To<int>();
        // The number isn't kept here, because the writer makes references only to shared objects
        // of a described class.
        if (!type.describedClass) {
            Read(from["value"], type.make(value), type.element());
            return;
        }
        const ClassInfo& declared = type.describedClass();
        std::string name = from["class"].To<std::string>();
        // The declared class is taken directly and needs no entry in the registry. Another one
        // must be registered and must pass the test against the declared class below.
        const ClassInfo* info = name == declared.fullName ? &declared : KnownClass(name);
        if (!info) throw SerializationError(name + " is not registered");
        if (!info->Is(declared)) throw std::bad_cast();
        if (!type.setShared) {  // an optional value
            ReadFields(from["fields"], type.make(value), *info);
            return;
        }
        const auto [place, isNew] = _made.try_emplace(id);
        if (!isNew) throw SerializationError("two objects have the same id");
        Made& made = place->second;
        made.Class = info;
        // Engine objects are held as such, and the address of their fields comes from fromObject.
        // For other classes the made pointer itself is that address.
        if (type.setObject && info->makeObject) {
            made.Object = info->makeObject();
            made.Target = info->fromObject(made.Object.get());
        } else if (info->make) {
            made.Shared = info->make();
            made.Target = made.Shared.get();
        } else {
            throw SerializationError(name + " can't be made");
        }
        void* target = made.Target;
        // The entry is complete before the fields are read, so a field that refers back to this
        // number finds the object. Sharing first also makes a pointer of the wrong type throw
        // before the fields are read.
        Share(id, value, type);
        ReadFields(from["fields"], target, *info);
    }

    // Serves both the first pointer to an object and later references. setObject reports whether
    // the object fits the pointer, but the other kind is held as shared_ptr<void>, which has lost
    // its type, so the class must be compared before setShared.
    void Share(int id, void* value, const ValueType& type) {
        auto found = _made.find(id);
        if (found == _made.end()) throw SerializationError("a reference leads nowhere");
        if (found->second.Object) {
            if (!type.setObject || !type.setObject(value, found->second.Object.get())) throw std::bad_cast();
        } else if (type.setShared && type.describedClass && found->second.Class->Is(type.describedClass())) {
            type.setShared(value, found->second.Shared);
        } else {
            throw std::bad_cast();
        }
    }

    // Either Object or Shared is filled, never both; Share tells the two cases apart by Object.
    struct Made {
        const ClassInfo* Class = nullptr;
        std::shared_ptr<engine::Object> Object;
        std::shared_ptr<void> Shared;
        void* Target = nullptr;
    };
    // Holds a share of each object made until the reader is gone.
    std::unordered_map<int, Made> _made;
};

// Write stores this name and Read compares it as text, so both sides must produce the same one for
// a type.
std::string NameOf(const ValueType& type) {
    return type.type->name();
}

}  // namespace

std::vector<uint8_t> ObjectGraph::Write(const void* value, const ValueType& type) {
    JsonValue graph;
    graph["type"] = NameOf(type);
    graph["value"] = GraphWriter().Write(value, type);
    std::string text = graph.ToText();
    auto length = static_cast<uint32_t>(text.size());
    // Four bytes of mark, four of length, then the text: 100 bytes of JSON make 108. The length is
    // copied in the machine's own byte order.
    std::vector<uint8_t> bytes(sizeof Mark + sizeof length + text.size());
    std::memcpy(bytes.data(), Mark, sizeof Mark);
    std::memcpy(bytes.data() + sizeof Mark, &length, sizeof length);
    std::memcpy(bytes.data() + sizeof Mark + sizeof length, text.data(), text.size());
    return bytes;
}

void ObjectGraph::Read(std::span<const uint8_t> bytes, void* value, const ValueType& type) {
    uint32_t length = 0;
    size_t start = sizeof Mark + sizeof length;
    // The size is tested first, so that the mark can be compared and the subtraction below can't
    // wrap around. With 20 bytes, the largest length that passes is 12.
    if (bytes.size() < start || std::memcmp(bytes.data(), Mark, sizeof Mark) != 0) {
        throw SerializationError("not a graph of objects");
    }
    std::memcpy(&length, bytes.data() + sizeof Mark, sizeof length);
    if (length > bytes.size() - start) throw SerializationError("the graph of objects is cut off");
    // Only JSON errors are translated; bad_cast, for a root or pointer of another type, goes out
    // as it is. The value is filled in place, so an exception may leave it partly read.
    try {
        JsonValue graph = JsonValue::Parse(TextOf(bytes.subspan(start, length)));
        if (graph["type"].To<std::string>() != NameOf(type)) throw std::bad_cast();
        GraphReader().Read(graph["value"], value, type);
    } catch (const JsonError& error) {
        throw SerializationError(error.what());
    }
}

}  // namespace vellicor::core
