/*
 * Turns references to named drawings in an SVG text into links to symbols, and puts those symbols
 * into the same text. AddTo scans for links, collects one symbol per name and inserts them
 * together at the end.
 */
#include "UsedDrawings.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "Document.h"

namespace vellicor::tools {

// Two steps up, then down again: sets/a/icons.json leads to sets/noto/icons.json.
UsedDrawings::UsedDrawings(const std::string& iconSet)
    : _path(std::filesystem::path(iconSet).parent_path().parent_path() / "noto/icons.json") {}

std::string UsedDrawings::AddTo(std::string svg, const std::string& place) {
    constexpr std::string_view Link = "href=\"noto:", LinkToSymbol = "href=\"#noto-";
    std::set<std::string> added;
    std::string symbols;
    for (size_t at = svg.find(Link); at != svg.npos; at = svg.find(Link, at)) {
        svg.replace(at, Link.size(), LinkToSymbol);
        at += LinkToSymbol.size();
        const std::string name = svg.substr(at, svg.find('"', at) - at);
        // The link is rewritten by now. A name used twice gets only one symbol, as a second would
        // repeat the id.
        if (!added.insert(name).second) continue;
        if (!_set) _set.emplace(_path);
        ArtDrawing drawing;
        if (!_set->Find(name, drawing)) {
            const auto line = 1 + std::count(svg.begin(), svg.begin() + static_cast<ptrdiff_t>(at), '\n');
            throw Mistake(place, static_cast<int>(line), "no drawing is called '" + name + "'");
        }
        symbols += "<symbol id=\"noto-" + name + "\" viewBox=\"0 0 " + std::to_string(static_cast<int>(drawing.Width)) +
                   " " + std::to_string(static_cast<int>(drawing.Height)) + "\">" + drawing.Body + "</symbol>";
    }
    // Inserted after the scan, so the bodies of the symbols aren't searched for links.
    if (const size_t end = svg.rfind("</svg>"); end != svg.npos) svg.insert(end, symbols);
    return svg;
}

}  // namespace vellicor::tools
