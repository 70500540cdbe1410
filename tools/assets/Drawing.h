#pragma once

#include <string>
#include <string_view>

#include "Picture.h"

namespace vellicor::tools {

// Draws an SVG text, stretched to this many pixels. `line` is where the text stands in the authored file.
Picture DrawSvg(std::string_view svg, int width, int height, const std::string& place, int line = 0);

// A drawing of an art set: the content of its <svg> element, and the size of the element's view box.
struct ArtDrawing {
    std::string Body;
    double Width = 0, Height = 0;
};

// One of the npm packages of drawings, as a single JSON file.
class ArtSet {
public:
    explicit ArtSet(const std::string& path);
    bool Find(std::string_view name, ArtDrawing& drawing) const;

private:
    std::string_view Entry(std::string_view section, std::string_view name) const;

    std::string _path, _text;
    size_t _aliases = 0;
    double _width = 0, _height = 0;
};

}  // namespace vellicor::tools
