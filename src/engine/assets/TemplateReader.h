#pragma once

#include <pugixml.hpp>

#include "engine/Node.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/TemplateTextCount.h"
#include "engine/assets/XmlFields.h"

namespace vellicor::engine {

// Reads a template's text into a tree of nodes:
//
//     <Node name="Card" anchor="stretch top" margin="16" height="80">
//         <Image sprite="ui/card"/>                            a component, by its class
//         <Node name="Ok" template="ui/button" position="0 8">  another template, with changes
//             <Node name="Label"><Text key="ok"/></Node>
//         </Node>
//     </Node>
//
// Attributes of a node: name, active, layer, template, position (of the pivot; against the anchor when there is a
// rectangle), rotation (degrees; one number turns the picture), scale. Of its rectangle:
//   anchor   the place in the parent: left, right, top, bottom, center, stretch, or two of them ("left", "stretch top",
//            "right bottom"), where the pivot goes along; or the fractions "x y" or "min x, min y, max x, max y"
//   pivot    fractions "x y"
//   size, width, height   beyond what the anchors span
//   margin   the distance to the anchored edges: "all", "sideways updown" or "left top right bottom"
// Every node has a rectangle, unless it or one above it says rectangle="false", as worlds of sprites do.
//
// With template="…" the nodes and components inside change the nodes of the same names ("Panel/Ok" reaches deeper) and
// the components of the same classes, and add those that are new.
class TemplateReader {
public:
    explicit TemplateReader(const AssetData& data) : _data(data), _fields(data) {}

    // Throws AssetError for a text that is no XML, and for one that is too long with the templates in it.
    std::shared_ptr<Node> Read();
    TemplateTextCount& TextCount() { return _text; }
    const std::vector<std::string>& Problems() const { return _fields.Problems(); }
    void LogProblems() const;

private:
    void ReadNode(const pugi::xml_node& element, Node& node, bool changes, bool rectangle);
    void ReadChild(const pugi::xml_node& element, Node& parent, bool changes, bool rectangle);
    std::shared_ptr<Node> MakeNode(const pugi::xml_node& element);
    void ReadPlace(const pugi::xml_node& element, Node& node);
    void ReadRectangle(const pugi::xml_node& element, Node& node);
    void ReadMargin(const pugi::xml_node& element, Rectangle& rectangle);
    void AddComponent(const pugi::xml_node& element, Node& node, std::vector<Component*>& changed, bool changes);
    void ReadComponents();
    void Numbers(const pugi::xml_node& element, const char* attribute, std::vector<float>& numbers, size_t least,
                 size_t most);

    struct ComponentElement {
        pugi::xml_node Element;
        const ComponentRegistry::Entry* Entry;
        Component* Target;
    };

    static constexpr int MaxDepth = 200;  // a bundle from a server may hold anything

    const AssetData& _data;
    XmlFields _fields;
    std::vector<ComponentElement> _components;
    TemplateTextCount _text;
    int _depth = 0;
};

}  // namespace vellicor::engine
