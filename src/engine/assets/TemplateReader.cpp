/*
 * Builds a tree of nodes from a template's XML in two passes. The first goes down the elements
 * with ReadNode and ReadChild, which find or make the nodes, place them and add their components,
 * but only note the component elements in _components. ReadComponents then fills the fields. A
 * node that names another template starts as a detached copy of it, which the elements inside then
 * change. Mistakes in single elements are collected in _fields and the reading goes on, while a
 * text that is no XML throws.
 */
#include "engine/assets/TemplateReader.h"

#include <algorithm>
#include <optional>

#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/TextForms.h"
#include "engine/assets/Template.h"

namespace vellicor::engine {

namespace {

constexpr const char* NodeElement = "Node";
constexpr const char* NodeAttributes[] = {"name",   "active", "layer", "template", "position", "rotation", "scale",
                                          "anchor", "pivot",  "size",  "width",    "height",   "margin",   "rectangle"};
// Any of these, if not empty, gives a node a rectangle. They have to stand in NodeAttributes too,
// or ReadNode reports them as unknown.
constexpr const char* RectangleAttributes[] = {"anchor", "pivot", "size", "width", "height", "margin"};

struct Anchor {
    // The centre, which stays for an axis that no word decides.
    Vec2 Min{0.5f, 0.5f}, Max{0.5f, 0.5f};
};

// "stretch top": the words that name an axis fill it, the others what is left.
std::optional<Anchor> ParseAnchor(std::string_view text) {
    Anchor anchor;
    bool stretch = false, hasX = false, hasY = false;
    while (!text.empty()) {
        size_t end = std::min(text.find_first_of(" -"), text.size());
        std::string_view word = text.substr(0, end);
        // After the last word `end` is the size of the text, and end + 1 would lie beyond it.
        text.remove_prefix(std::min(end + 1, text.size()));
        if (word == "left" || word == "right") {
            anchor.Min.x = anchor.Max.x = word == "right" ? 1 : 0;
            hasX = true;
        } else if (word == "top" || word == "bottom") {
            anchor.Min.y = anchor.Max.y = word == "top" ? 1 : 0;
            hasY = true;
        } else if (word == "stretch") {
            stretch = true;
        } else if (word != "center" && !word.empty()) {
            // Numbers such as "0.5 1" end up here too, and ReadRectangle then reads them as
            // fractions.
            return std::nullopt;
        }
    }
    // Decided after all words are read, so their order doesn't matter: "stretch top" and "top
    // stretch" both give Min (0, 1) and Max (1, 1). "center" names no axis, so "stretch center"
    // fills both.
    if (stretch && !hasX) anchor.Min.x = 0, anchor.Max.x = 1;
    if (stretch && !hasY) anchor.Min.y = 0, anchor.Max.y = 1;
    return anchor;
}

}  // namespace

std::shared_ptr<Node> TemplateReader::Read() {
    _text.Add(_data.Bytes.size());
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(_data.Bytes.data(), _data.Bytes.size());
    if (!result) {
        _fields.Report(result.offset, result.description());
        throw AssetError(Problems().back());
    }
    pugi::xml_node root = document.document_element();
    std::shared_ptr<Node> node = MakeNode(root);
    if (std::string_view(root.name()) != NodeElement) _fields.Report(root, "a template is a <Node>");
    if (!root.attribute("name") && !root.attribute("template")) {
        // A nameless root is called after the last part of the asset's name: "ui/button" gives
        // "button". Without a slash, rfind returns npos, and npos + 1 wraps to 0, which takes the
        // whole name.
        node->SetName(_data.Name.substr(_data.Name.rfind('/') + 1));
    }
    ReadNode(root, *node, !root.attribute("template").empty(), true);
    ReadComponents();
    _text.Add(0);  // throws if a part was left out because it was too much
    return node;
}

void TemplateReader::LogProblems() const {
    for (const std::string& problem : Problems()) LogError(problem);
}

std::shared_ptr<Node> TemplateReader::MakeNode(const pugi::xml_node& element) {
    std::shared_ptr<Template> other;
    if (pugi::xml_attribute name = element.attribute("template")) {
        try {
            other = _data.Others.Get<Template>(name.value());
        } catch (const AssetError& error) {
            // An empty node takes the place of a template that can't be had, so that the rest is
            // still read. The count below stands outside the try, so an AssetError from there ends
            // the reading.
            _fields.Report(element, error.what());
        }
    }
    if (!other) return Node::Make();
    _text.Add(*other);
    return other->InstantiateDetached();
}

// `changes` means that the node comes from another template, so its children and components are
// searched before new ones are made. `rectangle` is what the nodes above decided, and holds for
// this one and those below unless the element says otherwise.
void TemplateReader::ReadNode(const pugi::xml_node& element, Node& node, bool changes, bool rectangle) {
    for (pugi::xml_attribute attribute : element.attributes()) {
        std::string_view name = attribute.name();
        if (std::find(std::begin(NodeAttributes), std::end(NodeAttributes), name) == std::end(NodeAttributes)) {
            _fields.Report(element, "a node has no attribute '" + std::string(name) + "'");
        }
    }
    if (pugi::xml_attribute given = element.attribute("rectangle")) rectangle = given.as_bool();
    bool own = std::any_of(std::begin(RectangleAttributes), std::end(RectangleAttributes),
                           [&](const char* name) { return !element.attribute(name).empty(); });
    // The inherited default gives a rectangle only to new nodes. One from another template stays
    // without, unless this element has an attribute that needs one or asks for it with "rectangle"
    // itself.
    if ((own || (rectangle && (!changes || element.attribute("rectangle")))) && !node.GetRectangle()) {
        node.Add<Rectangle>()->SetAnchoredPosition({});  // at its anchors, wherever the parent's pivot is
    }
    // Comes after the rectangle was added, because the position goes to the rectangle if there is
    // one.
    ReadPlace(element, node);

    // The components that elements of this node have already claimed, so that two elements of one
    // class don't end up in the same component.
    std::vector<Component*> changed;
    for (pugi::xml_node child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        if (std::string_view(child.name()) == NodeElement) {
            ReadChild(child, node, changes, rectangle);
        } else {
            AddComponent(child, node, changed, changes);
        }
    }
}

void TemplateReader::ReadChild(const pugi::xml_node& element, Node& parent, bool changes, bool rectangle) {
    pugi::xml_attribute name = element.attribute("name");
    // An element with a template of its own always makes a new node, even if there is one of the
    // same name.
    Node* existing = changes && name && !element.attribute("template") ? parent.Find(name.value()) : nullptr;
    if (existing) {
        // From here on the existing node decides, not the default from above: new nodes inside it
        // get rectangles only if it has one.
        ReadNode(element, *existing, true, existing->GetRectangle() != nullptr);
        return;
    }
    // A path can only lead to a node that exists. A plain name that isn't found goes on and adds a
    // node.
    if (changes && std::string_view(name.value()).find('/') != std::string_view::npos) {
        _fields.Report(element, "there is no node '" + std::string(name.value()) + "' to change");
        return;
    }
    // Counts the new nodes on the way down; changing an existing one returns above and adds
    // nothing.
    if (_depth == MaxDepth) {
        _fields.Report(element, "nodes are nested too deeply");
        return;
    }
    ++_depth;
    Node* child = parent.Adopt(MakeNode(element));
    // Inside a new node there is something to change only if it has a template itself, so the
    // parent's `changes` isn't passed on.
    ReadNode(element, *child, !element.attribute("template").empty(), rectangle);
    --_depth;
}

void TemplateReader::Numbers(const pugi::xml_node& element, const char* attribute, std::vector<float>& numbers,
                             size_t least, size_t most) {
    numbers.clear();
    const pugi::xml_attribute given = element.attribute(attribute);
    if (!given) return;
    // Tries the counts in turn, and the size of `numbers` tells the caller which one fitted. It is
    // empty if the attribute is missing, or if no count fitted, which is reported.
    for (size_t count = least; count <= most; ++count) {
        numbers.resize(count);
        if (ParseNumbers(given.value(), numbers.data(), static_cast<int>(count))) return;
    }
    numbers.clear();
    _fields.Report(element, std::string(attribute) + "=\"" + given.value() + "\": expected " + std::to_string(least) +
                                " to " + std::to_string(most) + " numbers");
}

void TemplateReader::ReadPlace(const pugi::xml_node& element, Node& node) {
    if (pugi::xml_attribute name = element.attribute("name")) {
        std::string_view text = name.value();
        // A name with a slash is the path by which ReadChild found the node, so it must not rename
        // it.
        if (text.find('/') == text.npos) node.SetName(std::string(text));
    }
    if (pugi::xml_attribute active = element.attribute("active")) {
        std::string_view text = active.value();
        if (text != "true" && text != "false") _fields.Report(element, "active: expected true or false");
        // Whatever isn't "false" switches the node on, even a value that was just reported.
        node.SetActive(text != "false");
    }
    if (pugi::xml_attribute layer = element.attribute("layer")) node.SetLayer(layer.as_int());

    std::vector<float> n;
    // Has to come before the position, because an anchor sets the anchored position back to zero.
    if (node.GetRectangle()) ReadRectangle(element, node);
    if (Numbers(element, "position", n, 2, 3); !n.empty()) {
        // This sets x and y to 0 along with the depth, so it has to happen before the anchored
        // position is set.
        if (n.size() == 3) node.SetPosition({0, 0, n[2]});
        if (Rectangle* rectangle = node.GetRectangle()) {
            rectangle->SetAnchoredPosition({n[0], n[1]});
        } else {
            node.SetPosition({n[0], n[1], n.size() == 3 ? n[2] : 0});
        }
    }
    if (Numbers(element, "rotation", n, 1, 3); n.size() == 1) {
        node.SetEuler({0, 0, n[0]});
    } else if (n.size() == 3) {
        node.SetEuler({n[0], n[1], n[2]});
    }
    if (Numbers(element, "scale", n, 1, 3); !n.empty()) {
        // "2" scales all three axes, while "2 3" gives (2, 3, 1).
        node.SetScale(n.size() == 1 ? Vec3{n[0], n[0], n[0]} : Vec3{n[0], n[1], n.size() == 3 ? n[2] : 1});
    }
}

void TemplateReader::ReadRectangle(const pugi::xml_node& element, Node& node) {
    Rectangle& rectangle = *node.GetRectangle();
    std::vector<float> n;
    if (pugi::xml_attribute text = element.attribute("anchor")) {
        std::optional<Anchor> anchor = ParseAnchor(text.value());
        if (anchor) {
            // Only an anchor in words moves the pivot, to the middle of the anchors: (0.5, 1) for
            // "stretch top". Fractions leave it alone.
            rectangle.SetPivot((anchor->Min + anchor->Max) / 2);
        } else {
            Numbers(element, "anchor", n, 2, 4);
            if (n.size() == 2) anchor = Anchor{{n[0], n[1]}, {n[0], n[1]}};
            if (n.size() == 4) anchor = Anchor{{n[0], n[1]}, {n[2], n[3]}};
        }
        if (anchor) {
            rectangle.SetAnchors(anchor->Min, anchor->Max);
            // A stretched side is as long as the parent's, an anchored one keeps its length.
            Vec2 size = rectangle.SizeDelta();
            if (anchor->Min.x != anchor->Max.x) size.x = 0;
            if (anchor->Min.y != anchor->Max.y) size.y = 0;
            rectangle.SetSizeDelta(size);
            rectangle.SetAnchoredPosition({});
        }
    }
    // Follows the anchor, so that a given pivot wins over the one that the words chose. With a
    // single number n.back() is n[0], and it holds for both axes.
    if (Numbers(element, "pivot", n, 1, 2); !n.empty()) rectangle.SetPivot({n[0], n.back()});
    // Starts from the present size, so that an axis without an attribute keeps its length. Width
    // and height come after size and override it.
    Vec2 size = rectangle.SizeDelta();
    if (Numbers(element, "size", n, 1, 2); !n.empty()) size = {n[0], n.back()};
    if (Numbers(element, "width", n, 1, 1); !n.empty()) size.x = n[0];
    if (Numbers(element, "height", n, 1, 1); !n.empty()) size.y = n[0];
    rectangle.SetSizeDelta(size);
    // Comes last, because it works with the anchors and the size set above.
    if (element.attribute("margin")) ReadMargin(element, rectangle);
}

void TemplateReader::ReadMargin(const pugi::xml_node& element, Rectangle& rectangle) {
    std::vector<float> n;
    Numbers(element, "margin", n, 1, 4);
    if (n.empty()) return;
    // A missing number repeats the opposite side: "16 8 4" means left 16, top 8, right 4 and
    // bottom 8.
    float left = n[0], top = n[n.size() > 1 ? 1 : 0];
    float right = n.size() > 2 ? n[2] : left, bottom = n.size() > 3 ? n[3] : top;
    Vec2 min = rectangle.AnchorMin(), max = rectangle.AnchorMax();
    Vec2 offsetMin = rectangle.OffsetMin(), offsetMax = rectangle.OffsetMax();
    // Offsets are counted from the anchors, so a margin on the far side is negative. A margin of
    // 16 puts a stretched axis at 16 and -16. With a length of 80 it gives 16 to 96 at anchor 0,
    // and -96 to -16 at anchor 1. An anchor in between, such as 0.5, lies at no edge, and the axis
    // stays as it is.
    auto axis = [](float low, float high, float before, float after, float& from, float& to) {
        float size = to - from;
        if (low != high) {
            from = before, to = -after;
        } else if (low == 0) {
            from = before, to = before + size;
        } else if (low == 1) {
            from = -after - size, to = -after;
        }
    };
    axis(min.x, max.x, left, right, offsetMin.x, offsetMax.x);
    // The bottom comes first, since y points up.
    axis(min.y, max.y, bottom, top, offsetMin.y, offsetMax.y);
    rectangle.SetOffsetMin(offsetMin);
    rectangle.SetOffsetMax(offsetMax);
}

void TemplateReader::AddComponent(const pugi::xml_node& element, Node& node, std::vector<Component*>& changed,
                                  bool changes) {
    std::string problem;
    const ComponentRegistry::Entry* entry = _data.Registry.Find(element.name(), problem);
    if (!entry || !entry->Component || !entry->Component->Make) {
        _fields.Report(element, !entry              ? problem
                                : !entry->Component ? "<" + entry->Class->name + "> is no component"
                                                    : "<" + entry->Class->name + "> is abstract");
        return;
    }
    Component* component = nullptr;
    for (const auto& existing : node.Components()) {
        bool taken = std::find(changed.begin(), changed.end(), existing.get()) != changed.end();
        // Takes the first unclaimed component of exactly this class, not of a derived one. If a
        // template has two of a class, a second element changes the second, and a third adds a new
        // one.
        if (changes && !component && !taken && existing->Type().Class == entry->Class) component = existing.get();
    }
    if (!component) component = node.Add(*entry->Component);
    changed.push_back(component);
    // The element is only a handle into the document, which is local to Read, so it is of use only
    // until Read returns.
    _components.push_back({element, entry, component});
}

// Only when the tree is complete, since a field may refer to any node or component of it.
void TemplateReader::ReadComponents() {
    for (const auto& [element, entry, component] : _components) {
        _fields.Read(element, *entry->Class, entry->Class->fromObject(component), component->GetNode());
        // Runs right after the component's own fields were read, when those of later components
        // are still unread.
        std::string mistake = entry->Checked ? entry->Checked(*component) : std::string();
        if (!mistake.empty()) _fields.Report(element, mistake);
    }
}

}  // namespace vellicor::engine
