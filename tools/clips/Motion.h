#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

// A motion is a JSON file that moves the groups of some SVG drawings, each of which becomes one clip:
//
//     {
//       "Seconds": 2.5,
//       "Background": [0, 255, 0],                 the colour that the game keys out
//       "Drawings": ["../art/stage-0.svg", …],     square, by their paths from this file
//       "Groups": {"head": {"Turn": [[0, 0], [1.2, -6], [2.5, 0]]}, …}
//     }
//
// A group is known by its id, and turns and scales about its data-pivot="x y". Its tracks are X, Y, Turn (degrees,
// clockwise), ScaleX, ScaleY and Opacity. Each is a list of [seconds, value], and eases from one key to the next. A
// drawing may lack some of the groups.
namespace vellicor::tools {

class Json;

class Motion {
public:
    explicit Motion(const std::string& path);  // throws Mistake

    double Seconds = 0;
    std::array<uint8_t, 3> Background{};
    std::vector<std::string> Drawings;

    void Pose(pugi::xml_document& drawing, double time) const;

private:
    using Track = std::vector<std::pair<double, double>>;
    using Tracks = std::map<std::string, Track>;

    Tracks ReadTracks(const Json& group) const;
    static double ValueAt(const Track& track, double time);
    static void PoseGroup(pugi::xml_node group, const Tracks& tracks, double time);

    std::string _place;
    std::map<std::string, Tracks> _groups;
};

}  // namespace vellicor::tools
