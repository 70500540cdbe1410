/*
 * A command line tool that builds asset bundles and unpacks them again for a look. main searches
 * the Commands table for the name and number of arguments it was given and runs the match; the
 * usage text comes from the same table. Errors travel up as exceptions and are printed on stderr.
 * The exit code is 0 for success, 1 for a failed command and 2 if no command matched.
 */
#include <cairo.h>
#include <malloc.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "Document.h"
#include "Level.h"
#include "Packs.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Packed.h"

namespace {

using namespace vellicor;

// Cairo's ARGB32 holds a pixel as one 32-bit number, with opacity in the top byte and colours
// already multiplied by it. The bytes red, green, blue and opacity are only reordered here, not
// multiplied.
void ShowTexture(const engine::PackedTexture& texture, const std::string& path) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, texture.Width, texture.Height);
    for (int y = 0; y < texture.Height; ++y) {
        auto* row = reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(surface) +
                                                y * cairo_image_surface_get_stride(surface));
        // Of 4 rows, row 0 of the PNG is row 3 of the texture.
        auto fromRow = static_cast<size_t>(texture.Height - 1 - y);  // textures begin with their lowest row
        const uint8_t* from = &texture.Pixels[fromRow * static_cast<size_t>(texture.Width) * 4];
        for (int x = 0; x < texture.Width; ++x, from += 4) {
            row[x] = static_cast<uint32_t>(from[3] << 24 | from[0] << 16 | from[1] << 8 | from[2]);
        }
    }
    // Cairo must be told of pixels that were written without its drawing calls.
    cairo_surface_mark_dirty(surface);
    cairo_status_t status = cairo_surface_write_to_png(surface, path.c_str());
    // Destroyed before the status is checked, so that the throw doesn't leak the surface.
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error(path + ": " + cairo_status_to_string(status));
}

std::string Describe(const engine::PackedSprite& sprite) {
    std::ostringstream text;
    text << sprite.Texture << " " << sprite.Frame.x << " " << sprite.Frame.y << " " << sprite.Frame.width << " "
         << sprite.Frame.height << "\n";
    return text.str();
}

// Writes the textures of a bundle as PNG, and its texts, for whoever wants to see what is in it.
void Show(const std::string& path, const std::string& folder) {
    std::shared_ptr<const engine::BundleFile> file = engine::BundleFile::Open(path);
    for (size_t i = 0; i < file->Entries().size(); ++i) {
        const auto& entry = file->Entries()[i];
        std::string target = folder + "/" + entry.Name;
        // Slashes in an entry's name become folders, which must exist before the file is opened.
        std::filesystem::create_directories(std::filesystem::path(target).parent_path());
        std::string bytes = file->Bytes(static_cast<int>(i));
        if (entry.Type == "Texture") {
            ShowTexture(engine::PackedTexture::Read(bytes), target + ".png");
            continue;
        }
        if (entry.Type == "Sprite") bytes = Describe(engine::PackedSprite::Read(bytes));
        std::ofstream out(target + ".txt", std::ios::binary);
        // flush brings out write errors while they can still be reported; the destructor would
        // swallow them.
        if (!(out << bytes).flush()) throw std::runtime_error(target + ".txt cannot be written");
    }
}

// Run indexes its arguments without a check, so Count must cover the highest index that it uses.
struct Command {
    const char *Name, *Arguments;
    size_t Count;
    void (*Run)(const std::vector<std::string>& arguments);
};

const Command Commands[] = {
    {"pictures", "BUNDLE ART-FOLDER ICON-LIST ICON-SET", 4,
     [](const auto& a) { tools::PackPictures(a[0], a[1], a[2], a[3]); }},
    {"data", "BUNDLE ASSETS-FOLDER", 2, [](const auto& a) { tools::PackData(a[0], a[1]); }},
    {"fonts", "BUNDLE FONT-LIST FONT-FOLDER", 3, [](const auto& a) { tools::PackFonts(a[0], a[1], a[2]); }},
    {"sounds", "BUNDLE FOLDER", 2, [](const auto& a) { tools::PackSounds(a[0], a[1]); }},
    {"level", "FOLDER SCENE ART-SET EFFECTS-FOLDER", 4,
     [](const auto& a) { tools::PackLevel(tools::Scene::Read(a[1], tools::ArtSet(a[2])), a[0], a[3]); }},
    {"twins", "SCENE ART-SET", 2,
     [](const auto& a) {
         for (const auto& [one, other] : tools::FindTwins(tools::Scene::Read(a[0], tools::ArtSet(a[1])))) {
             std::printf("%d %d\n", one, other);
         }
     }},
    {"show", "BUNDLE FOLDER", 2, [](const auto& a) { Show(a[0], a[1]); }},
};

}  // namespace

int main(int count, char** values) {
    // Drawing allocates and frees large pictures all the time. Keeping that memory saves most of the page faults.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 512 << 20);
    // With no command given, count is 1, and min keeps the start of the range from passing its
    // end.
    std::vector<std::string> arguments(values + std::min(count, 2), values + count);
    try {
        for (const Command& command : Commands) {
            // A wrong number of arguments counts as no match and leads to the usage text below.
            if (count < 2 || std::string(command.Name) != values[1] || arguments.size() != command.Count) continue;
            command.Run(arguments);
            return 0;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    for (const Command& command : Commands)
        std::fprintf(stderr, "vellicor_pack %s %s\n", command.Name, command.Arguments);
    return 2;
}
