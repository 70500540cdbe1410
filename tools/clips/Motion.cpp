/*
 * Reads tracks of keyed values for the groups of a drawing and sets them as SVG attributes for a
 * given moment. Loading rejects unknown names and keys out of order, which the later lookup relies
 * on. Posing leaves the motion unchanged, so several threads may pose documents of their own from
 * one motion.
 */
#include "tools/clips/Motion.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "tools/assets/Document.h"

namespace vellicor::tools {

Motion::Motion(const std::string& path) : _place(path) {
    const Json file = Json::Parse(ReadFile(path), path);
    for (const auto& [key, value] : file.Members()) {
        if (key == "Seconds") {
            Seconds = value.Number(path);
        } else if (key == "Background" && value.Items().size() == Background.size()) {
            std::ranges::transform(value.Items(), Background.begin(), [&](const Json& part) {
                return static_cast<uint8_t>(std::clamp(part.Number(path), 0.0, 255.0));
            });
        } else if (key == "Drawings") {
            const std::filesystem::path folder = std::filesystem::path(path).parent_path();
            for (const Json& name : value.Items()) Drawings.push_back(folder / name.Text(path));
        } else if (key == "Groups") {
            for (const auto& [id, group] : value.Members()) _groups[id] = ReadTracks(group);
        } else {
            throw Mistake(path, value.Line(), "'" + key + "' has no meaning here, or not in this form");
        }
    }
    if (!(Seconds > 0) || Drawings.empty()) throw Mistake(path, file.Line(), "expected Seconds and Drawings");
}

Motion::Tracks Motion::ReadTracks(const Json& group) const {
    constexpr std::string_view Names[] = {"X", "Y", "Turn", "ScaleX", "ScaleY", "Opacity"};
    Tracks tracks;
    for (const auto& [name, keys] : group.Members()) {
        if (!std::ranges::count(Names, name)) throw Mistake(_place, keys.Line(), "no track is called '" + name + "'");
        for (const Json& key : keys.Items()) {
            if (key.Items().size() != 2) throw Mistake(_place, key.Line(), "a key is [seconds, value]");
            // A track comes into being with its first key, so an empty list leaves none behind and
            // ValueAt never meets an empty track.
            Track& track = tracks[name];
            const double time = key.Items()[0].Number(_place);
            // ValueAt finds its keys by binary search, which needs them sorted by time.
            if (!track.empty() && time <= track.back().first) throw Mistake(_place, key.Line(), "keys go by time");
            track.emplace_back(time, key.Items()[1].Number(_place));
        }
    }
    return tracks;
}

// Before the first key and from the last one on, the value stands still. Between two keys it
// follows a curve that is flat at both ends: with keys [0, 0] and [1.2, -6], time 0.3 is a quarter
// of the way, which eases to 0.25 * 0.25 * 2.5 = 0.156 and gives about -0.94.
double Motion::ValueAt(const Track& track, double time) {
    const auto next = std::ranges::upper_bound(track, time, {}, &Track::value_type::first);
    if (next == track.begin()) return next->second;
    const auto& [since, from] = *std::prev(next);
    if (next == track.end()) return from;
    const double part = (time - since) / (next->first - since);
    return from + (next->second - from) * part * part * (3 - 2 * part);
}

void Motion::Pose(pugi::xml_document& drawing, double time) const {
    for (const auto& [id, tracks] : _groups) {
        const auto isGroup = [&id = id](pugi::xml_node node) { return id == node.attribute("id").value(); };
        if (const pugi::xml_node group = drawing.find_node(isGroup)) PoseGroup(group, tracks, time);
    }
}

// The transform applies from right to left: the pivot goes to the origin, the group is scaled and
// turned there, then moved back with X and Y added. With the pivot 100 50 and X at 10, the outer
// steps are translate(110 50) and translate(-100 -50). Without a data-pivot the origin serves.
void Motion::PoseGroup(pugi::xml_node group, const Tracks& tracks, double time) {
    const auto value = [&](const char* name, double rest) {
        return tracks.contains(name) ? ValueAt(tracks.at(name), time) : rest;
    };
    const auto set = [&](const char* name, const std::string& text) {
        // Replacing the attribute lets one document be posed again for the next frame, but also
        // drops a transform that the drawing itself gave the group.
        group.remove_attribute(name);
        group.append_attribute(name) = text.c_str();
    };
    double x = 0, y = 0;
    std::istringstream(group.attribute("data-pivot").value()) >> x >> y;
    set("transform", fmt::format("translate({} {}) rotate({}) scale({} {}) translate({} {})", x + value("X", 0),
                                 y + value("Y", 0), value("Turn", 0), value("ScaleX", 1), value("ScaleY", 1), -x, -y));
    if (tracks.contains("Opacity")) set("opacity", fmt::format("{}", value("Opacity", 1)));
}

}  // namespace vellicor::tools
