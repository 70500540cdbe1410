#pragma once

#include <string>
#include <vector>

#include "Picture.h"
#include "engine/assets/Packed.h"

namespace vellicor::engine {
class BundleWriter;
}

namespace vellicor::tools {

// How a picture is to be shown. Sizes are in its own pixels.
struct Showing {
    float PixelsPerUnit = 1;
    engine::Vec2 Pivot{0.5f, 0.5f};
    engine::Vec4 Border;  // left, bottom, right, top
};

// Gathers sprites on shared textures. Every sprite's edge is repeated around it, so that neither its neighbours nor
// clear pixels bleed into it where it is stretched, tiled or shown smaller.
class Atlas {
public:
    explicit Atlas(std::string name, int largestSide = 2048) : _name(std::move(name)), _largestSide(largestSide) {}

    // The size and the pivot are those of the whole picture, but only its visible part is stored.
    void Add(std::string name, std::string place, const Picture& whole, const Showing& showing);
    // Stores a picture as it is, since it was cut to its frame before.
    void AddFrame(std::string name, std::string place, Picture frame, const Showing& showing);
    void Write(engine::BundleWriter& bundle, bool smallerCopies) const;

private:
    struct Item {
        std::string Name, Place;
        Picture Frame;
        engine::PackedSprite Sprite;
    };
    struct Spot {
        int Page = 0, X = 0, Y = 0;
    };
    std::vector<Spot> Arrange(std::vector<Box>& pages) const;

    std::string _name;
    int _largestSide;
    std::vector<Item> _items;
};

}  // namespace vellicor::tools
