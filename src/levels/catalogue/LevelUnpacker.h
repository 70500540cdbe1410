#pragma once

#include <functional>
#include <memory>

#include "engine/Namespaces.h"

namespace vellicor::engine {
class BundleFile;
class Node;
class TextureUploader;
}  // namespace vellicor::engine

namespace vellicor::levels {

// Turns a level's bundle into its level object without holding up a frame: the file is read, and its pictures are
// checked, unpacked and put on the graphics card, in the background.
class LevelUnpacker {
public:
    using Source = std::function<std::shared_ptr<const BundleFile>()>;  // runs in the background, and may throw
    using Callback = std::function<void(std::shared_ptr<Node> levelObject)>;

    LevelUnpacker();

    // Calls back in a later frame. A level that is damaged anywhere is logged and yields null, since with only some of
    // its pictures it could never be finished. So does a bundle without a level.
    void Unpack(Source source, Callback callback);

private:
    std::shared_ptr<TextureUploader> _uploader;
};

}  // namespace vellicor::levels
