#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "storage/Bytes.h"

namespace vellicor::storage {

class NrbfValue;

// A stream in the published [MS-NRBF] format, in which older versions stored graphs of objects. It is read into plain
// values: no name in the stream creates an object, and sizes and depth are bounded. The caller picks the members that it
// knows. Whatever is malformed, or of another kind than asked for, throws RecordError. So does a graph that hands out far
// more than the stream holds, since thousands of references may lead to one large object.
//
//     NrbfGraph graph(bytes);
//     for (NrbfValue item : graph.Root().As("Shop.Basket")["Items"].Items()) ids.push_back(item["Id"].Integer());
class NrbfGraph {
public:
    explicit NrbfGraph(ByteView stream);  // refers to the stream, which must outlive the graph and its values
    NrbfValue Root() const;

private:
    friend class NrbfValue;
    friend class NrbfReader;

    struct MemberType {
        uint8_t Kind = 0, Primitive = 0;
    };
    struct Class {
        std::string_view Name;
        std::vector<std::string_view> MemberNames;
        std::vector<MemberType> MemberTypes;
    };
    struct Node {
        enum { Null, Reference, Integer, Real, Text, ByteArray, Array, Object } Kind = Null;
        int64_t Number = 0;  // the value of an integer, or the id that a reference names
        double RealNumber = 0;
        ByteView Content = {};
        const Class* Type = nullptr;
        std::vector<const Node*> Children = {};
    };

    const Node& Resolve(const Node* node) const;
    void Charge(size_t work) const;

    std::deque<Class> _classes;
    std::deque<Node> _nodes;
    std::map<int32_t, const Node*> _byId;
    int32_t _rootId = 0;
    mutable size_t _work;  // that callers may still cause by asking for texts, bytes and items
};

// One value of a graph. A missing member is null, and null reads as zero or empty.
class NrbfValue {
public:
    bool IsNull() const { return _node->Kind == Node::Null; }
    const NrbfValue& As(std::string_view className) const;  // throws unless it is an object of this class
    NrbfValue operator[](std::string_view member) const;

    int64_t Integer() const;  // also of a bool, an enumeration, a date or a time span
    double Real() const;
    std::string Text() const;
    Bytes ToBytes() const;
    std::vector<NrbfValue> Items() const;  // of an array or a generic list

private:
    friend class NrbfGraph;
    using Node = NrbfGraph::Node;
    NrbfValue(const NrbfGraph& graph, const Node* node) : _graph(&graph), _node(&graph.Resolve(node)) {}
    const Node& NullOr(decltype(Node::Kind) kind) const;

    const NrbfGraph* _graph;
    const Node* _node;
};

}  // namespace vellicor::storage
