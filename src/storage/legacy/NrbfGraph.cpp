/*
 * Reads a stream of typed records into a graph of plain nodes, and hands out their values on
 * request. NrbfReader walks the stream once, front to back, and fills the graph's classes, nodes
 * and table of ids. NrbfValue then looks up members and follows references only when a caller asks
 * for them. Texts and byte arrays stay views into the stream until they are copied out. Two limits
 * bound the cost: the reader counts the values it makes, and the graph charges for what callers
 * take out.
 */
#include "storage/legacy/NrbfGraph.h"

#include <algorithm>

#include "engine/Files.h"
#include "storage/serializer/ByteReader.h"

namespace vellicor::storage {

namespace {

// Callers make a record of each item, and an item takes a byte at least.
constexpr size_t WorkPerByte = 16, WorkPerItem = WorkPerByte;

[[noreturn]] void RefuseGraph(const std::string& why) {
    throw RecordError("The object graph " + why);
}

}  // namespace

// Reads the records of a stream into a graph.
class NrbfReader {
public:
    NrbfReader(NrbfGraph& graph, ByteView stream) : _graph(graph), _bytes(stream) {}

    void ReadStream() {
        if (_bytes.Read<RecordType>() != RecordType::Header) RefuseGraph("has no header");
        _graph._rootId = _bytes.Read<int32_t>();
        _bytes.Take(3 * sizeof(int32_t));  // the header's id and the format's version
        // Records at the top level have no parent to hold them. They are reached later through
        // their ids, so the root may stand anywhere among them.
        for (RecordType type; (type = NextRecordType()) != RecordType::End;) ReadRecord(type, 0);
    }

private:
    using Node = NrbfGraph::Node;
    using Class = NrbfGraph::Class;
    using MemberType = NrbfGraph::MemberType;

    // Counts nodes, the members that classes describe and the places that runs of nulls fill. The
    // bytes of a byte array don't count, as they stay in the stream.
    static constexpr size_t MaxValues = 200'000;

    enum class RecordType : uint8_t {
        Header = 0,
        ObjectOfKnownClass = 1,
        ObjectOfSystemClass = 4,
        ObjectOfClass = 5,
        String = 6,
        Array = 7,
        Primitive = 8,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        FewNulls = 13,
        ManyNulls = 14,
        PrimitiveArray = 15,
        ObjectArray = 16,
        StringArray = 17,
    };
    enum Kind : uint8_t {
        PrimitiveKind = 0,
        ObjectKind = 2,
        SystemClassKind = 3,
        ClassKind = 4,
        PrimitiveArrayKind = 7
    };
    enum Primitive : uint8_t {
        Boolean = 1,
        Byte = 2,
        Decimal = 5,
        Double = 6,
        Int16 = 7,
        Int32 = 8,
        Int64 = 9,
        SByte = 10,
        Single = 11,
        TimeSpanTicks = 12,
        DateTicks = 13,
        UInt16 = 14,
        UInt32 = 15,
        UInt64 = 16,
    };

    // Library records may stand before any other; their names are of no use here.
    RecordType NextRecordType() {
        RecordType type;
        while ((type = _bytes.Read<RecordType>()) == RecordType::Library) {
            _bytes.Read<int32_t>();
            ReadText();
        }
        return type;
    }

    // The length comes first, seven bits in each byte.
    ByteView ReadText() {
        size_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const auto part = _bytes.Read<uint8_t>();
            length |= static_cast<size_t>(part & 0x7F) << shift;
            if (part < 0x80) return {_bytes.Take(length), length};
        }
        RefuseGraph("has a text without a length");
    }

    size_t ReadCount() {
        const auto count = _bytes.Read<int32_t>();
        // Cast to size_t, a negative count would become a huge one.
        if (count < 0) RefuseGraph("has a negative count");
        return static_cast<size_t>(count);
    }

    // Call this before making room for what is counted: a record of a few bytes may announce
    // millions of members or nulls.
    void CountValues(size_t count) {
        if ((_values += count) > MaxValues) RefuseGraph("is too large");
    }

    // The reference stays valid while more nodes are added, because a deque doesn't move its
    // elements when it grows at the end. The table of ids and the lists of children rely on that.
    Node& Add(Node node) {
        CountValues(1);
        return _graph._nodes.emplace_back(std::move(node));
    }

    // The id is the first field of the records that come here, so it has to be read before
    // anything else of theirs.
    Node& AddWithId(Node node) {
        Node& added = Add(std::move(node));
        if (!_graph._byId.emplace(_bytes.Read<int32_t>(), &added).second) RefuseGraph("uses an id twice");
        return added;
    }

    // The depth rises by one with each object or array inside another. The check bounds the
    // recursion through ReadObject, ReadArray and ReadChild, so that nested records can't exhaust
    // the stack.
    const Node* ReadRecord(RecordType type, int depth) {
        if (depth > MaxDepth) RefuseGraph("is too deep");
        switch (type) {
            case RecordType::ObjectOfKnownClass:
            case RecordType::ObjectOfSystemClass:
            case RecordType::ObjectOfClass:
                return ReadObject(type, depth);
            case RecordType::Array:
            case RecordType::PrimitiveArray:
            case RecordType::ObjectArray:
            case RecordType::StringArray:
                return ReadArray(type, depth);
            case RecordType::String: {
                Node& text = AddWithId({Node::Text});
                text.Content = ReadText();
                return &text;
            }
            case RecordType::Primitive:
                return &Add(ReadPrimitive(_bytes.Read<uint8_t>()));
            case RecordType::Reference:
                // The reference is kept as a node and not followed yet, since its target may come
                // later in the stream or be an object that is still being read.
                return &Add({Node::Reference, _bytes.Read<int32_t>()});
            case RecordType::Null:
                return &Add({});
            default:
                RefuseGraph("has a record of an unknown type");
        }
    }

    // All whole numbers, booleans and dates become a 64-bit Integer, so callers needn't know the
    // width that was stored. A Decimal arrives as text and stays text.
    Node ReadPrimitive(uint8_t primitive) {
        switch (primitive) {
            case Boolean:
            case Byte:
                return {Node::Integer, _bytes.Read<uint8_t>()};
            case SByte:
                return {Node::Integer, _bytes.Read<int8_t>()};
            case Int16:
                return {Node::Integer, _bytes.Read<int16_t>()};
            case UInt16:
                return {Node::Integer, _bytes.Read<uint16_t>()};
            case Int32:
                return {Node::Integer, _bytes.Read<int32_t>()};
            case UInt32:
                return {Node::Integer, _bytes.Read<uint32_t>()};
            case Int64:
            case UInt64:
            case TimeSpanTicks:
                return {Node::Integer, _bytes.Read<int64_t>()};
            case DateTicks:  // the two highest bits tell the date's kind
                // The mask keeps the lower 62 bits: 0x4000000000000005 becomes 5.
                return {Node::Integer, _bytes.Read<int64_t>() & (INT64_MAX >> 1)};
            case Single:
                return {.Kind = Node::Real, .RealNumber = _bytes.Read<float>()};
            case Double:
                return {.Kind = Node::Real, .RealNumber = _bytes.Read<double>()};
            case Decimal:
                return {.Kind = Node::Text, .Content = ReadText()};
            default:
                RefuseGraph("has a number of an unknown type");
        }
    }

    // What follows a kind depends on the kind. Even details without a use must be read, or the
    // next read would start in the middle of them.
    void ReadTypeDetails(MemberType& type) {
        if (type.Kind == PrimitiveKind || type.Kind == PrimitiveArrayKind) type.Primitive = _bytes.Read<uint8_t>();
        if (type.Kind == SystemClassKind || type.Kind == ClassKind) ReadText();
        if (type.Kind == ClassKind) _bytes.Read<int32_t>();  // its library
    }

    const Class* ReadClass(RecordType type) {
        if (type == RecordType::ObjectOfKnownClass) {
            auto first = _graph._byId.find(_bytes.Read<int32_t>());
            // An id may also belong to a text or an array, which have no class, or to the very
            // object being read, whose class isn't set yet.
            if (first == _graph._byId.end() || !first->second->Type) RefuseGraph("refers to an unknown class");
            return first->second->Type;
        }
        Class& described = _graph._classes.emplace_back(Class{TextOf(ReadText()), {}, {}});
        const size_t members = ReadCount();
        CountValues(members);
        for (size_t i = 0; i < members; ++i) described.MemberNames.push_back(TextOf(ReadText()));
        // The stream holds all names, then all kinds, then all details, hence three loops. Merging
        // them would read the wrong bytes.
        for (size_t i = 0; i < members; ++i) described.MemberTypes.push_back({_bytes.Read<uint8_t>()});
        for (MemberType& member : described.MemberTypes) ReadTypeDetails(member);
        if (type == RecordType::ObjectOfClass) _bytes.Read<int32_t>();  // its library
        return &described;
    }

    const Node* ReadObject(RecordType type, int depth) {
        Node& object = AddWithId({Node::Object});
        // The class is set before the members are read, because an object among them may name this
        // one as the source of its own class.
        object.Type = ReadClass(type);
        const std::vector<MemberType>& members = object.Type->MemberTypes;
        // The number of children so far picks the type of the next member. If a run of two nulls
        // fills the first two of three members, the next child is read as members[2]. In the end
        // children and member names match by position.
        while (object.Children.size() < members.size()) {
            ReadChild(object, members[object.Children.size()], members.size(), depth);
        }
        return &object;
    }

    const Node* ReadArray(RecordType type, int depth) {
        Node& array = AddWithId({Node::Array});
        if (type == RecordType::Array) {
            const bool isPlain = _bytes.Read<uint8_t>() <= 1;  // single or jagged, and counted from zero
            if (!isPlain || ReadCount() != 1) RefuseGraph("has an array of an unknown shape");
        }
        const size_t length = ReadCount();
        MemberType element{type == RecordType::PrimitiveArray ? PrimitiveKind : ObjectKind};
        if (type == RecordType::Array) element.Kind = _bytes.Read<uint8_t>();
        ReadTypeDetails(element);
        // Bytes are taken as one view instead of a node for each. An array of 300,000 bytes can
        // thus be read, while as many Int32 elements would exceed MaxValues.
        if (element.Kind == PrimitiveKind && element.Primitive == Byte) {
            array.Kind = Node::ByteArray;
            array.Content = {_bytes.Take(length), length};
        } else {
            while (array.Children.size() < length) ReadChild(array, element, length, depth);
        }
        return &array;
    }

    // Appends one child, or a run of nulls.
    void ReadChild(Node& parent, MemberType type, size_t childCount, int depth) {
        std::vector<const Node*>& children = parent.Children;
        // A primitive has no record type in front of it; its bytes follow directly.
        if (type.Kind == PrimitiveKind) return children.push_back(&Add(ReadPrimitive(type.Primitive)));
        const RecordType record = NextRecordType();
        if (record != RecordType::FewNulls && record != RecordType::ManyNulls) {
            return children.push_back(ReadRecord(record, depth + 1));
        }
        const size_t nulls = record == RecordType::FewNulls ? _bytes.Read<uint8_t>() : ReadCount();
        // With ten places and seven children, a run of four nulls is refused, as 4 > 10 - 7. The
        // callers' loops ensure that a place is free, so the subtraction can't wrap.
        if (nulls > childCount - children.size()) RefuseGraph("has more nulls than places");
        CountValues(nulls);
        children.insert(children.end(), nulls, nullptr);
    }

    NrbfGraph& _graph;
    ByteReader _bytes;
    size_t _values = 0;
};

// The budget grows with the stream: 1,000 bytes allow 1,000 * 16 + 4096 = 20,096 units of work.
NrbfGraph::NrbfGraph(ByteView stream) : _work(stream.size() * WorkPerByte + 4096) {
    NrbfReader(*this, stream).ReadStream();
}

NrbfValue NrbfGraph::Root() const {
    // The local node may go away on return, because the value resolves it at once and keeps only
    // the target.
    const Node reference{Node::Reference, _rootId};
    return {*this, &reference};
}

// One step is enough: only texts, arrays and objects are entered under an id, so a reference can't
// lead to another reference. A null pointer stands for a place in a run of nulls or for a missing
// member.
const NrbfGraph::Node& NrbfGraph::Resolve(const Node* node) const {
    static const Node null;
    if (!node) return null;
    if (node->Kind != Node::Reference) return *node;
    auto target = _byId.find(static_cast<int32_t>(node->Number));
    if (target == _byId.end()) RefuseGraph("refers to an object that it lacks");
    return *target->second;
}

// Comparing first keeps the unsigned budget from wrapping below zero. The budget shrinks even
// through const values, so the values of one graph must not be read from several threads at once.
void NrbfGraph::Charge(size_t work) const {
    if (work > _work) RefuseGraph("describes more than it holds");
    _work -= work;
}

// Null passes for every kind, and its node holds the defaults: zero, no content and no children.
const NrbfValue::Node& NrbfValue::NullOr(decltype(Node::Kind) kind) const {
    if (!IsNull() && _node->Kind != kind) RefuseGraph("has a value of another kind");
    return *_node;
}

const NrbfValue& NrbfValue::As(std::string_view className) const {
    // Null has no class and is refused here as well, unlike in the other accessors.
    if (!_node->Type || _node->Type->Name != className) RefuseGraph("lacks a " + std::string(className));
    return *this;
}

NrbfValue NrbfValue::operator[](std::string_view member) const {
    // Null returns itself, so a chain of members can run through a missing object and end in null.
    if (!NullOr(Node::Object).Type) return *this;
    const std::vector<std::string_view>& names = _node->Type->MemberNames;
    const auto found = std::ranges::find(names, member);
    return {*_graph, found == names.end() ? nullptr : _node->Children[static_cast<size_t>(found - names.begin())]};
}

int64_t NrbfValue::Integer() const {
    // An enumeration is stored as an object with its number in value__. An object without that
    // member reads as zero.
    const bool isEnumeration = _node->Kind == Node::Object;
    return (isEnumeration ? (*this)["value__"] : *this).NullOr(Node::Integer).Number;
}

double NrbfValue::Real() const {
    return NullOr(Node::Real).RealNumber;
}

std::string NrbfValue::Text() const {
    const ByteView content = NullOr(Node::Text).Content;
    // Charged on every call, since the same text may be reached through many references and is
    // copied each time.
    _graph->Charge(content.size());
    return std::string(TextOf(content));
}

Bytes NrbfValue::ToBytes() const {
    const ByteView content = NullOr(Node::ByteArray).Content;
    _graph->Charge(content.size());
    return {content.begin(), content.end()};
}

// A generic list is an array with room to spare, and the number of places in use.
std::vector<NrbfValue> NrbfValue::Items() const {
    const bool isList = _node->Kind == Node::Object;
    const std::vector<const Node*>& places = (isList ? (*this)["_items"] : *this).NullOr(Node::Array).Children;
    // If _items has four places and _size is 3, three items are returned for 48 units of work. A
    // negative _size turns into a huge count and is refused by the next check.
    const size_t count = isList ? static_cast<size_t>((*this)["_size"].Integer()) : places.size();
    if (count > places.size()) RefuseGraph("has a list that is longer than its array");
    _graph->Charge(count * WorkPerItem);
    std::vector<NrbfValue> items;
    for (size_t i = 0; i < count; ++i) items.push_back({*_graph, places[i]});
    return items;
}

}  // namespace vellicor::storage
