/*
 * Builds the bundles of interface pictures, data, fonts and sounds. Each packing function gathers
 * its input with FilesIn or ReadList, checks and converts it, and adds it to a BundleWriter under
 * a name taken from its path or list. Pictures take a longer way: they are drawn first and
 * collected in Atlases, which are written once all are in. Bundles are saved last, so a Mistake on
 * the way leaves before anything is saved.
 */
#include "Packs.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "Atlas.h"
#include "Document.h"
#include "Drawing.h"
#include "SettingsJson.h"
#include "SortingBands.h"
#include "UsedDrawings.h"
#include "engine/assets/BundleFile.h"

namespace vellicor::tools {

namespace {

namespace fs = std::filesystem;

constexpr float Density = 3;    // pixels per point: a sharp phone's
constexpr int IconPoints = 32;  // an icon's own size

std::vector<fs::path> FilesIn(const std::string& folder, std::string_view ending) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        bool hidden = entry.path().filename().string().starts_with('.');
        if (entry.is_regular_file() && !hidden && (ending.empty() || entry.path().extension() == ending)) {
            files.push_back(entry.path());
        }
    }
    // The file system lists files in no set order; sorting makes the same folder give the same
    // order of entries each time.
    std::sort(files.begin(), files.end());
    return files;
}

// For "art/ui/card.svg" in "art" this is "ui/card", with forward slashes on every platform. Only
// the last ending goes.
std::string NameOf(const fs::path& file, const fs::path& folder) {
    return file.lexically_relative(folder).replace_extension().generic_string();
}

int LineAt(std::string_view text, ptrdiff_t offset) {
    size_t end = std::min(static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)), text.size());
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + static_cast<ptrdiff_t>(end), '\n'));
}

// The returned node belongs to `document`, which must live as long as the node is used.
pugi::xml_node ParseXml(pugi::xml_document& document, const std::string& text, const std::string& place) {
    pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) throw Mistake(place, LineAt(text, result.offset), result.description());
    return document.document_element();
}

std::vector<float> Numbers(const pugi::xml_node& element, const char* attribute, const std::string& place) {
    std::vector<float> numbers;
    std::istringstream text(element.attribute(attribute).value());
    text.imbue(std::locale::classic());
    for (float number; text >> number;) numbers.push_back(number);
    // Reading stops at the first word that is no number, and only a stop at the end of the text is
    // fine: "1 x" throws. A missing attribute reads as empty text and gives no numbers.
    if (!text.eof()) throw Mistake(place, 1, std::string(attribute) + ": expected numbers");
    return numbers;
}

// A texture is unpacked whole when one of its sprites is first needed, so only what is shown together shares one: each
// feature's folder has its own, and so has each large picture.
class Atlases {
public:
    Atlas& Common() { return Named("pictures"); }

    // The area is tested first, so a large picture gets its own atlas even under "ui/". At 400 by
    // 400 pixels it still shares one. Smaller ones go by their first folder: "map/house" to
    // "pictures/map", but "ui/card" and "coin" to the common atlas.
    Atlas& For(const std::string& sprite, const Picture& picture) {
        constexpr int LargeArea = 400 * 400;
        if (picture.Width * picture.Height > LargeArea) return Named("pictures/" + sprite);
        const size_t slash = sprite.find('/');
        if (slash == std::string::npos || sprite.starts_with("ui/")) return Common();
        return Named("pictures/" + sprite.substr(0, slash));
    }

    void Write(engine::BundleWriter& bundle) const {
        for (const auto& [name, atlas] : _atlases) atlas.Write(bundle, true);
    }

private:
    // Makes the atlas on first use. References stay valid while others are added, as a map doesn't
    // move its elements.
    Atlas& Named(const std::string& name) { return _atlases.try_emplace(name, name).first->second; }

    std::map<std::string, Atlas> _atlases;
};

// Reads the attributes that Packs.h explains. The size is that of the picture, in points.
Showing ReadShowing(const pugi::xml_node& svg, engine::Vec2 size, const std::string& place) {
    const std::vector<float> density = Numbers(svg, "data-density", place), pivot = Numbers(svg, "data-pivot", place);
    std::vector<float> border = Numbers(svg, "data-border", place);
    Showing showing{density.empty() ? Density : density[0]};
    if (showing.PixelsPerUnit <= 0) throw Mistake(place, 1, "data-density: expected a positive number");
    if (pivot.size() == 2) showing.Pivot = {pivot[0], pivot[1]};
    if (border.size() == 1) border.resize(4, border[0]);
    if (border.size() == 4) {
        const float s = showing.PixelsPerUnit;
        // From points to pixels: a border of 20 at density 3 becomes 60. The check below compares
        // points with points, so it uses the unscaled numbers.
        showing.Border = {border[0] * s, border[1] * s, border[2] * s, border[3] * s};
        if (border[0] + border[2] > size.x || border[1] + border[3] > size.y) {
            throw Mistake(place, 1, "data-border: wider than the picture");
        }
    }
    // A single border number has been widened to four by now, so other counts than 1 and 4 end
    // here, as do pivots without exactly two numbers.
    if ((!pivot.empty() && pivot.size() != 2) || (!border.empty() && border.size() != 4)) {
        throw Mistake(place, 1, "data-pivot takes 2 numbers, data-border 1 or 4");
    }
    return showing;
}

void AddDrawing(Atlases& atlases, const fs::path& file, const fs::path& folder, UsedDrawings& used) {
    const std::string place = file, text = used.AddTo(ReadFile(file), place);
    pugi::xml_document document;
    const pugi::xml_node svg = ParseXml(document, text, place);
    const engine::Vec2 size{svg.attribute("width").as_float(), svg.attribute("height").as_float()};
    // A missing attribute reads as 0 and is refused too. Written as a negation, the test also
    // catches what is not a number.
    if (!(size.x > 0) || !(size.y > 0)) throw Mistake(place, 1, "<svg> needs a width and a height, in points");
    const Showing showing = ReadShowing(svg, size, place);
    const auto pixels = [&](float points) {
        // A side of 24 points at density 3 gives 72 pixels; a very thin one still gets one pixel.
        return std::max(1, static_cast<int>(std::lround(points * showing.PixelsPerUnit)));
    };
    const std::string name = NameOf(file, folder);
    const Picture picture = DrawSvg(text, pixels(size.x), pixels(size.y), place, 1);
    atlases.For(name, picture).Add(name, place, picture, showing);
}

// One line of a list: its words, without what follows a #.
struct ListLine {
    int Number;
    std::vector<std::string> Words;
};

std::vector<ListLine> ReadList(const std::string& path) {
    std::vector<ListLine> lines;
    std::istringstream text(ReadFile(path));
    std::string line;
    // Empty lines and those with only a comment are left out but still counted, so that a Mistake
    // names the line in the file. Each line returned has at least one word.
    for (int number = 1; std::getline(text, line); ++number) {
        std::istringstream words(line.substr(0, line.find('#')));
        ListLine parsed{number, {}};
        for (std::string word; words >> word;) parsed.Words.push_back(word);
        if (!parsed.Words.empty()) lines.push_back(std::move(parsed));
    }
    return lines;
}

// Draws one line of the list of icons, which has the icon's name and that of its drawing.
void AddIcon(Atlas& atlas, const ListLine& line, const std::string& list, const ArtSet& set) {
    if (line.Words.size() != 2) throw Mistake(list, line.Number, "expected a name and a drawing");
    ArtDrawing icon;
    if (!set.Find(line.Words[1], icon)) {
        throw Mistake(list, line.Number, "no drawing is called '" + line.Words[1] + "'");
    }
    const std::string size =
        std::to_string(static_cast<int>(icon.Width)) + " " + std::to_string(static_cast<int>(icon.Height));
    // The colour makes white what the drawing paints in currentColor. The width and height here
    // don't set the result: DrawSvg is asked for 32 * 3 = 96 pixels a side.
    const std::string svg =
        "<svg xmlns=\"http://www.w3.org/2000/svg\" color=\"#fff\" width=\"256\" height=\"256\" viewBox=\"0 0 " + size +
        "\">" + icon.Body + "</svg>";
    constexpr int Pixels = static_cast<int>(IconPoints * Density);
    atlas.Add("icons/" + line.Words[0], list + ":" + std::to_string(line.Number),
              DrawSvg(svg, Pixels, Pixels, list, line.Number), {Density});
}

}  // namespace

void PackPictures(const std::string& path, const std::string& folder, const std::string& icons,
                  const std::string& iconSet) {
    Atlases atlases;
    UsedDrawings used(iconSet);
    for (const fs::path& file : FilesIn(folder, ".svg")) AddDrawing(atlases, file, folder, used);
    const ArtSet set(iconSet);
    std::set<std::vector<std::string>> drawn;
    // Lines count as the same only when all their words match; one name with two different
    // drawings is passed on twice.
    for (const ListLine& line : ReadList(icons)) {
        // A merge can leave the same line twice.
        if (drawn.insert(line.Words).second) AddIcon(atlases.Common(), line, icons, set);
    }
    engine::BundleWriter bundle;
    atlases.Write(bundle);
    bundle.Save(path);
}

void PackData(const std::string& path, const std::string& folder) {
    engine::BundleWriter bundle;
    // These are packed elsewhere.
    static constexpr std::string_view others[] = {"art", "levels", "texts", "icons.txt", "fonts.txt", "CMakeLists.txt"};
    for (const fs::path& file : FilesIn(folder, {})) {
        fs::path relative = file.lexically_relative(folder);
        std::string top = *relative.begin(), place = file;
        // `top` is the first part of the path, or the file's own name when it lies directly in the
        // folder, so the list can name folders and files alike.
        if (std::find(std::begin(others), std::end(others), top) != std::end(others)) continue;
        if (fs::exists(fs::path(folder) / top / "Pack.cmake")) continue;
        std::string text = ReadFile(file);
        bool isAsset = top == "templates" || top == "settings";
        if (file.extension() == ".json") {
            // All JSON packed here is parsed, but only templates and settings are replaced by the
            // converted XML; other files keep their text.
            Json document = Json::Parse(text, place);
            if (isAsset) text = SettingsAsXml(document, place);
        }
        if (isAsset) {
            // Needs XML, so it comes after the conversion from JSON. The root element then names
            // the type of the asset, with Node standing for a template, and the name leaves out
            // the top folder: "templates/ui/button.xml" becomes "ui/button".
            text = WithSortingNumbers(text, place);
            pugi::xml_document document;
            std::string type = ParseXml(document, text, place).name();
            bundle.Add(type == "Node" ? "Template" : type, NameOf(file, fs::path(folder) / top), place, text);
        } else {
            bundle.Add("File", relative.generic_string(), place, text);
        }
    }
    bundle.Save(path);
}

void PackFonts(const std::string& path, const std::string& list, const std::string& fontFolder) {
    engine::BundleWriter bundle;
    std::vector<ListLine> lines = ReadList(list);
    for (const ListLine& line : lines) {
        if (line.Words.size() < 2) throw Mistake(list, line.Number, "expected a name and a file");
        engine::PackedFont font;
        for (size_t i = 2; i < line.Words.size(); ++i) {
            bool known =
                std::any_of(lines.begin(), lines.end(), [&](const auto& l) { return l.Words[0] == line.Words[i]; });
            if (!known) throw Mistake(list, line.Number, "no font is called '" + line.Words[i] + "'");
            font.Fallbacks.push_back(line.Words[i]);
        }
        try {
            font.File = ReadFile(fontFolder + "/" + line.Words[1]);
        } catch (const Mistake& mistake) {
            // Puts the mistake at the list's line, where the file is named.
            throw Mistake(list, line.Number, mistake.what());
        }
        bundle.Add("Font", line.Words[0], list + ":" + std::to_string(line.Number), font.Write());
    }
    bundle.Save(path);
}

void PackSounds(const std::string& path, const std::string& folder) {
    engine::BundleWriter bundle;
    for (const fs::path& file : FilesIn(folder, ".ogg")) {
        std::string bytes = ReadFile(file);
        // Ogg data begins with these four bytes, so a file that merely has the ending is refused.
        if (!bytes.starts_with("OggS")) throw Mistake(file, 0, "this is no Ogg file");
        // Sounds are rendered into the build folder, whose path is the builder's own business.
        const std::string place = file.lexically_relative(fs::path(folder).parent_path());
        bundle.Add("AudioClip", NameOf(file, folder), place, bytes, false);
    }
    bundle.Save(path);
}

}  // namespace vellicor::tools
