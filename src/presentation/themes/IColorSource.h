#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/Math.h"

namespace vellicor::engine {
class Node;
}

namespace vellicor::presentation {

// Where a themed control looks its keys up: the game's theme, or the theme of an event or a tournament. Each source
// applies its own fallbacks.
class IColorSource {
public:
    virtual ~IColorSource() = default;

    virtual std::optional<Color> FindColor(const std::string& key) const = 0;
    // Returns false for a flag that the theme lacks.
    virtual bool IsOn(const std::string& key) const { return false; }

    // The game's current theme.
    static const std::shared_ptr<const IColorSource>& Global();
};

// A component that takes its colours from a source. It uses the game's theme until it is given another one.
class IColorSourceUser {
public:
    virtual ~IColorSourceUser() = default;
    virtual void SetColorSource(std::shared_ptr<const IColorSource> source) = 0;
};

// Hands the source to every user in the tree, including the inactive ones.
void SetColorSourceBelow(const Node& root, const std::shared_ptr<const IColorSource>& source);

}  // namespace vellicor::presentation
