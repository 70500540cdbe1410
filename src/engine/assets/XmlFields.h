#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

namespace pugi {
class xml_node;
class xml_attribute;
}  // namespace pugi

namespace vellicor::engine {

class Node;

// Fills described objects from elements of an authored file. A mistake is noted with its line, and the rest is read all
// the same: the game then shows what it can, and the build's check reports them all.
//
//     <Title key="ok" size="20" padding.left="4" icons="ui/star, ui/sun">
//         <states><item stage="1" color="#FFF"/> … </states>
//         <names><en value="Yes"/><item key="pt-BR" value="Sim"/></names>
//     </Title>
//
// An attribute is a field; so is a child element, for lists, records and whatever doesn't fit on a line. The items of a
// list of base classes are named by their own class. In a list of assets, a name with one * ("*/MenuWindows") stands
// for all assets of the same bundle that match it, in alphabetical order.
class XmlFields {
public:
    explicit XmlFields(const AssetData& data) : _data(data) {}

    // References like "#Panel/Ok" lead into the tree of the owner, which must be complete.
    void Read(const pugi::xml_node& element, const ClassInfo& type, void* object, const Node* owner = nullptr);

    void Report(const pugi::xml_node& where, const std::string& what);
    void Report(ptrdiff_t offset, const std::string& what);
    const std::vector<std::string>& Problems() const { return _problems; }

private:
    void ReadAttribute(const pugi::xml_attribute& attribute, const ClassInfo& type, void* object);
    void ReadElement(const pugi::xml_node& element, const ValueType& type, void* value);
    void ReadList(const pugi::xml_node& element, const ValueType& type, void* list);
    void ReadMap(const pugi::xml_node& element, const ValueType& type, void* map);
    void ReadPointer(const pugi::xml_node& element, const ValueType& type, void* pointer);
    bool ReadText(std::string_view text, const ValueType& type, void* value, std::string& problem);
    bool ReadPlainText(std::string_view text, const ValueType& type, void* value, std::string& problem);
    bool ReadAsset(const std::string& name, const ValueType& type, void* value, std::string& problem);
    void ReadReference(std::string_view path, const ValueType& type, void* value);
    std::vector<std::string> ListItems(std::string_view text, const ValueType& item) const;
    std::string Expected(const ValueType& type) const;

    const AssetData& _data;
    std::vector<std::string> _problems;
    const Node* _owner = nullptr;  // what "#." means
    ptrdiff_t _offset = 0;         // of what is being read
};

}  // namespace vellicor::engine
