/*
 * Turns the attributes, child elements and text of a parsed element into values of described C++
 * types. Read takes a class apart field by field; ReadElement picks a reader by the kind of the
 * value, and for classes, lists, maps and pointers this leads back to Read or ReadElement. What
 * fits in a line of text goes through ReadText, which returns false and a problem that its callers
 * pass on to Report. References are resolved from _owner, and _offset is moved along with the
 * reading so that a mistake without a position of its own still gets a line.
 */
#include "engine/assets/XmlFields.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>

#include "engine/Node.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::engine {

namespace {

// Compares as unsigned char, since a UTF-8 byte above 127 may be negative as a char and would be
// cut off like a space.
std::string_view Trim(std::string_view text) {
    while (!text.empty() && static_cast<unsigned char>(text.front()) <= ' ') text.remove_prefix(1);
    while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ') text.remove_suffix(1);
    return text;
}

// Returns views into the given text, which must outlive them. Blank text has no items, but a gap
// between separators is an empty one: "a,,b" gives three and "a," gives two.
std::vector<std::string_view> Split(std::string_view text) {
    std::vector<std::string_view> items;
    if (Trim(text).empty()) return items;
    // One semicolon anywhere makes it the separator, so that items may have commas in them: "1,2;
    // 3,4" gives "1,2" and "3,4". A list of lists works this way, as ReadText splits each item
    // again.
    char separator = text.find(';') == text.npos ? ',' : ';';
    while (true) {
        size_t end = text.find(separator);
        items.push_back(Trim(text.substr(0, end)));
        if (end == text.npos) return items;
        text.remove_prefix(end + 1);
    }
}

bool ReadInteger(std::string_view text, const ValueType& type, void* value) {
    long long number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must reach to the end of the text, so "12px" is refused and not read as 12.
    if (error != std::errc() || end != text.data() + text.size()) return false;
    type.WriteInteger(value, number);
    // Reading the number back shows whether the type could hold it: 300 cut to eight bits would
    // come back as 44. The value has been overwritten by then, even when this fails.
    return type.ReadInteger(value) == number;
}

// Follows a path like "padding.left", moving type and object on with every step. On success object
// is the place of the last field. On failure type is the class where the search stopped, and
// ReadAttribute lists its fields in the message.
const ValueType* FieldPath(const ClassInfo*& type, void*& object, std::string_view path) {
    while (true) {
        size_t dot = path.find('.');
        const Field* field = type->Find(path.substr(0, dot));
        if (!field) return nullptr;
        object = field->In(object);
        const ValueType& value = field->type();
        if (dot == path.npos) return &value;
        // A path may lead through a pointer that is still null: its target is made on the way, so
        // that there is something to write into.
        if (value.kind == ValueKind::Pointer && value.get && !value.object) {
            void* target = value.get(object);
            object = target ? target : value.make ? value.make(object) : nullptr;
        } else if (value.kind != ValueKind::Class) {
            return nullptr;
        }
        if (!object || !value.describedClass) return nullptr;
        type = &value.describedClass();
        path.remove_prefix(dot + 1);
    }
}

bool IsAsset(const ValueType& type) {
    return type.describedClass && type.describedClass().Is(ClassOf<Asset>());
}

// "Panel/Ok" from the root down; failing that, the only node below it whose path ends so.
const Node* FindNode(const Node& root, std::string_view path, int& matches) {
    // A direct hit ends the search in this branch, so nodes further below it with the same ending
    // don't count as rivals.
    if (const Node* found = root.Find(path)) {
        matches = 1;
        return found;
    }
    const Node* found = nullptr;
    for (const auto& child : root.Children()) {
        int below = 0;
        const Node* inside = FindNode(*child, path, below);
        if (below) found = inside;
        // Adds up the branches: if two panels each have an "Ok" and the root has none, "Ok" gives
        // 2, and ReadReference reports it as ambiguous. The node returned has a meaning only if
        // the count is 1.
        matches += below;
    }
    return found;
}

}  // namespace

void XmlFields::Report(ptrdiff_t offset, const std::string& what) {
    size_t end = std::min(static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)), _data.Bytes.size());
    auto line = 1 + std::count(_data.Bytes.begin(), _data.Bytes.begin() + static_cast<ptrdiff_t>(end), '\n');
    _problems.push_back(_data.Place + ":" + std::to_string(line) + ": " + what);
}

void XmlFields::Report(const pugi::xml_node& where, const std::string& what) {
    Report(where.offset_debug(), what);
}

// Nested calls pass no owner and so keep the one of the outermost call. An unknown name is
// reported and skipped, and the other fields are still read.
void XmlFields::Read(const pugi::xml_node& element, const ClassInfo& type, void* object, const Node* owner) {
    if (owner) _owner = owner;
    // Attributes are reported at the line of their element. The old offset is put back at the end,
    // so that the caller's next report doesn't point into this element.
    ptrdiff_t outer = std::exchange(_offset, element.offset_debug());
    for (pugi::xml_attribute attribute : element.attributes()) ReadAttribute(attribute, type, object);
    for (pugi::xml_node child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        const Field* field = type.Find(child.name());
        if (field) {
            _offset = child.offset_debug();
            ReadElement(child, field->type(), field->In(object));
        } else {
            Report(child, type.name + " has no field '" + child.name() + "'");
        }
    }
    _offset = outer;
}

void XmlFields::ReadAttribute(const pugi::xml_attribute& attribute, const ClassInfo& type, void* object) {
    std::string problem;
    const ClassInfo* owner = &type;
    const ValueType* value = FieldPath(owner, object, attribute.name());
    if (!value) {
        for (const Field& field : owner->fields) problem += (problem.empty() ? "; it has " : ", ") + field.name;
        Report(_offset, type.name + " has no field '" + attribute.name() + "'" + problem);
    } else if (!ReadText(attribute.value(), *value, object, problem)) {
        Report(_offset, std::string(attribute.name()) + "=\"" + attribute.value() + "\": " + problem);
    }
}

// The order of the cases matters. A list without child elements is read from its text, as in an
// attribute, and a pointer to an asset is written as a name, so both end in the last case.
void XmlFields::ReadElement(const pugi::xml_node& element, const ValueType& type, void* value) {
    _offset = element.offset_debug();
    bool hasElements =
        element.find_child([](const pugi::xml_node& child) { return child.type() == pugi::node_element; });
    if (type.kind == ValueKind::Class) {
        Read(element, type.describedClass(), value);
    } else if (type.kind == ValueKind::List && hasElements) {
        ReadList(element, type, value);
    } else if (type.kind == ValueKind::Map) {
        ReadMap(element, type, value);
    } else if (type.kind == ValueKind::Pointer && !IsAsset(type)) {
        ReadPointer(element, type, value);
    } else {
        pugi::xml_attribute attribute = element.attribute("value");
        std::string problem;
        // A value attribute goes before the text inside the element; either can give the value.
        if (!ReadText(attribute ? attribute.value() : element.text().get(), type, value, problem)) {
            Report(element, std::string(element.name()) + ": " + problem);
        }
    }
}

void XmlFields::ReadList(const pugi::xml_node& element, const ValueType& type, void* list) {
    // The items are collected first, so that the list gets its final size at once and the places
    // of its items don't move while they are read.
    std::vector<pugi::xml_node> items;
    for (pugi::xml_node child : element.children()) {
        if (child.type() == pugi::node_element) items.push_back(child);
    }
    type.clear(list);  // a template that changes another gives the whole list
    type.resize(list, items.size());
    const ValueType& item = type.element();
    auto* place = static_cast<char*>(type.data(list));
    for (size_t i = 0; i < items.size(); ++i) ReadElement(items[i], item, place + i * item.size);
}

void XmlFields::ReadMap(const pugi::xml_node& element, const ValueType& type, void* map) {
    const ValueType& keyType = type.key();
    // As with lists, what the map held before is dropped, so an element gives the whole map.
    type.clear(map);
    // Places of values are final once all keys are in.
    for (bool keysOnly : {true, false}) {
        for (pugi::xml_node child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            // Keys are texts, numbers or members of an enumeration.
            pugi::xml_attribute given = child.attribute("key");
            // Without a key attribute the element's name is the key: <en value="Yes"/> is stored
            // under "en".
            std::string text = given ? given.value() : child.name(), problem;
            long long number = 0;
            void* key = keyType.kind == ValueKind::String ? static_cast<void*>(&text) : &number;
            if (keyType.kind != ValueKind::String && !ReadText(text, keyType, key, problem)) {
                // Both rounds come across a key that can't be read, but only the first reports it.
                if (keysOnly) Report(child, "key=\"" + text + "\": " + problem);
                continue;
            }
            // The first round puts the key in. The second calls this again with the same key to
            // get the place where its value is to be read.
            void* value = type.insert(map, key);
            if (keysOnly) continue;
            // A value that is a class would otherwise report "key" as an unknown field. It can
            // only go in the second round, since both need to read it. Removing an attribute that
            // isn't there does nothing.
            child.remove_attribute(given);
            ReadElement(child, type.element(), value);
        }
    }
}

void XmlFields::ReadPointer(const pugi::xml_node& element, const ValueType& type, void* pointer) {
    // The element's name may choose a class derived from the pointer's.
    if (type.setShared && type.describedClass) {
        std::string problem;
        const ComponentRegistry::Entry* entry = _data.Registry.Find(element.name(), problem);
        // A name that is no fitting class isn't a mistake yet: it may be the field's own name, and
        // then the pointer's own type is made further down.
        if (entry && entry->Class->Is(type.describedClass())) {
            const ClassInfo& made = *entry->Class;
            if (made.makeObject && type.setObject) {
                std::shared_ptr<Object> object = made.makeObject();
                // The pointer gets its object before the fields are read, so a mistake in one of
                // them still leaves an object with the others filled in.
                type.setObject(pointer, object.get());
                Read(element, made, made.fromObject(object.get()));
            } else if (made.make) {
                std::shared_ptr<void> object = made.make();
                type.setShared(pointer, object);
                Read(element, made, object.get());
            } else {
                Report(element, "<" + made.name + "> is abstract");
            }
            return;
        }
    }
    // Reached when the element's name chose no class. The target is then read by the same element,
    // so its attributes and children are those of the new value.
    void* target = type.make ? type.make(pointer) : nullptr;
    if (target) {
        ReadElement(element, type.element(), target);
    } else {
        Report(element, "<" + std::string(element.name()) + "> names no class that fits here");
    }
}

std::string XmlFields::Expected(const ValueType& type) const {
    switch (type.kind) {
        case ValueKind::Bool:
            return "expected true or false";
        case ValueKind::Integer:
            return "expected a whole number within its range";
        case ValueKind::Float:
            return "expected a number";
        case ValueKind::Enum: {
            std::string names;
            for (const auto& member : type.enumeration().members) names += (names.empty() ? "" : ", ") + member.name;
            return "expected one of " + names;
        }
        case ValueKind::Text:
            return "can't be read as a value of this kind";
        default:
            return "is written as an element of its own";
    }
}

// Reads the name of an asset. A link only has its name checked against the known assets, while a
// pointer loads the asset now. An empty name is allowed in both and means none.
bool XmlFields::ReadAsset(const std::string& name, const ValueType& type, void* value, std::string& problem) {
    const ClassInfo& wanted = type.describedClass();
    if (type.kind == ValueKind::Text) {  // a link, which loads later
        if (name.empty() || _data.Others.HasOf(wanted, name)) return type.parse(value, name);
        problem = "no " + wanted.name + " is called so";
        return false;
    }
    // Cleared before loading, so that a failure leaves the field without an asset and not with the
    // previous one.
    type.clear(value);
    if (name.empty()) return true;
    try {
        std::shared_ptr<Object> asset = _data.Others.GetOf(wanted, name);
        return type.setObject(value, asset.get());
    } catch (const AssetError& error) {
        problem = error.what();
        return false;
    }
}

// Splits the text and replaces each asset name that has a * by all names that match it. A pattern
// without a match adds nothing and isn't reported. For items of other types a * is plain text.
std::vector<std::string> XmlFields::ListItems(std::string_view text, const ValueType& item) const {
    std::vector<std::string> items;
    for (std::string_view written : Split(text)) {
        const size_t star = IsAsset(item) ? written.find('*') : written.npos;
        if (star == written.npos) {
            items.emplace_back(written);
            continue;
        }
        std::vector<std::string> names = _data.Others.NamesOf(item.describedClass());
        std::ranges::sort(names);
        std::ranges::copy_if(names, std::back_inserter(items), [&](std::string_view name) {
            // The beginning is compared first, which also makes sure that the name is long enough
            // for substr. The end is looked for only behind it, so the two can't overlap: "ab*ba"
            // doesn't match "aba", of which just "a" is left. A second * would be taken literally.
            return name.starts_with(written.substr(0, star)) && name.substr(star).ends_with(written.substr(star + 1));
        });
    }
    return items;
}

bool XmlFields::ReadText(std::string_view text, const ValueType& type, void* value, std::string& problem) {
    if (IsAsset(type)) return ReadAsset(std::string(Trim(text)), type, value, problem);
    if (ReadPlainText(text, type, value, problem)) return true;
    // A more exact problem from further inside, such as one of a list's item, is kept. The general
    // text is only for readers that gave none.
    if (problem.empty()) problem = Expected(type);
    return false;
}

bool XmlFields::ReadPlainText(std::string_view text, const ValueType& type, void* value, std::string& problem) {
    switch (type.kind) {
        case ValueKind::Bool: {
            text = Trim(text);
            bool truth = text == "true" || text == "1";
            *static_cast<bool*>(value) = truth;
            return truth || text == "false" || text == "0";
        }
        case ValueKind::Integer:
            return ReadInteger(Trim(text), type, value);
        case ValueKind::Float: {
            text = Trim(text);
            double number = 0;
            auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
            if (error != std::errc() || end != text.data() + text.size()) return false;
            // Tested as a float, so a number that only a double can hold, such as 1e39, is refused
            // as well.
            if (!std::isfinite(static_cast<float>(number))) return false;  // "nan" and "inf" count as numbers, too
            type.WriteNumber(value, number);
            return true;
        }
        case ValueKind::String:
            *static_cast<std::string*>(value) = text;
            // Only strings keep the spaces around them here; items of a list have already lost
            // theirs in Split.
            return true;
        case ValueKind::Enum: {
            std::optional<long long> member = type.enumeration().ValueOf(Trim(text));
            if (member) type.WriteInteger(value, *member);
            // A member may also be given by its number. Whether a member has that number isn't
            // checked.
            return member || ReadInteger(Trim(text), type, value);
        }
        case ValueKind::Text:
            return type.parse(value, Trim(text));
        case ValueKind::Reference: {
            text = Trim(text);
            // An empty text thus sets the reference to nothing, and so does one that can't be
            // resolved.
            type.clear(value);
            if (text.empty()) return true;
            if (text[0] != '#') {
                problem = "expected # and the path of a node";
                return false;
            }
            ReadReference(text.substr(1), type, value);
            // ReadReference reports its own problems, so this is true even if no node was found.
            // Otherwise the caller would report the same mistake again.
            return true;
        }
        case ValueKind::List: {
            const ValueType& item = type.element();
            const std::vector<std::string> items = ListItems(text, item);
            type.clear(value);
            type.resize(value, items.size());
            for (size_t i = 0; i < items.size(); ++i) {
                // The first bad item ends the reading: those before it are set, those behind it
                // stay as resize made them.
                if (!ReadText(items[i], item, static_cast<char*>(type.data(value)) + i * item.size, problem))
                    return false;
            }
            return true;
        }
        case ValueKind::Pointer: {
            // A pointer to a class needs an element of its own. Others, such as one to a number,
            // get a target that is read from the same text.
            void* target = type.make && type.element().kind != ValueKind::Class ? type.make(value) : nullptr;
            return target && ReadText(text, type.element(), target, problem);
        }
        case ValueKind::Class:
        case ValueKind::Map:
            return false;
    }
    return false;
}

// Finds the node from the root, or from the owner if the path begins with a dot, and then sets the
// value to it or to one of its components.
void XmlFields::ReadReference(std::string_view path, const ValueType& type, void* value) {
    const std::string written = "#" + std::string(path);
    const Node* from = _owner;
    if (path.starts_with('.')) {
        path.remove_prefix(1);
        // One dot is the owner, and each further ".." is a parent. "../../Ok" loses its first dot,
        // goes up and drops "./.", goes up again and drops ".", and ends as "Ok" two levels above
        // the owner. Going beyond the root gives null, which is reported as no such node.
        for (; path.starts_with('.') && from; path.remove_prefix(path.starts_with("./..") ? 3 : 1)) {
            from = from->Parent();
        }
        if (path.starts_with('/')) path.remove_prefix(1);
    } else {
        while (from && from->Parent()) from = from->Parent();
    }
    // With nothing left of the path, the starting node itself is meant: "#." is the owner and "#"
    // the root.
    int matches = from && path.empty();
    const Node* node = matches || !from ? from : FindNode(*from, path, matches);
    if (matches != 1) {
        Report(_offset,
               written + (matches ? ": several nodes are called so, name the path" : ": there is no such node"));
        return;
    }
    // The node itself is tried first, then its components in order; the first that the type
    // accepts is taken.
    bool set = type.setObject(value, const_cast<Node*>(node));
    for (size_t i = 0; !set && i < node->Components().size(); ++i) {
        set = type.setObject(value, node->Components()[i].get());
    }
    if (!set) Report(_offset, written + ": the node has no component that fits here");
}

}  // namespace vellicor::engine
