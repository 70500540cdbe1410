#pragma once

#include <functional>
#include <memory>

#include "engine/Namespaces.h"

namespace vellicor::engine {
class Bundle;
class BundleFile;
class Node;
}  // namespace vellicor::engine

namespace vellicor::levels {

// Opens the bundles of levels and previews without holding up a frame: the file is read, and its pictures are checked,
// unpacked and put on the graphics card, in the background. The callbacks run in a later frame.
class LevelUnpacker {
public:
    using Source = std::function<std::shared_ptr<const BundleFile>()>;  // runs in the background, and may throw

    // A bundle with a damaged picture is logged and yields null: a level with only some of its pictures could never be
    // finished.
    static void UnpackBundle(Source source, std::function<void(std::shared_ptr<Bundle>)> callback);
    // Makes the level object too. It is also null if the bundle holds no level.
    static void UnpackLevel(Source source, std::function<void(std::shared_ptr<Node> levelObject)> callback);
};

}  // namespace vellicor::levels
