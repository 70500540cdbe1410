#pragma once

#include <memory>
#include <string_view>

#include "engine/Node.h"

namespace vellicor::engine {

// A number of a node or of what shows on it, by name:
//     x y z angle scale scaleX scaleY   its place
//     width height                      its rectangle
//     alpha red green blue fill         what it shows; alpha is its group's if it has one
//     active                            0 or 1
//     material._Name                    a value of its own material
class NodeProperty {
public:
    // Returns null if the node has no such property.
    static std::unique_ptr<NodeProperty> Find(Node* node, std::string_view name);
    virtual ~NodeProperty() = default;

    virtual float Get() const = 0;
    virtual void Set(float value) = 0;
    virtual bool IsGone() const = 0;
};

}  // namespace vellicor::engine
