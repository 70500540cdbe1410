/*
 * Supplies sample inputs and the functions that read them: templates, settings, fonts and two
 * kinds of pictures. Templates, settings and fonts are wrapped into a bundle in memory and opened
 * through the application's assets, which needs the player that RunAssets returns to be alive.
 * Templates and fonts are also put on stage for some frames, while pictures go straight to the
 * conversion into textures. A picture that yields no texture is reported with an exception.
 */
#include "tests/fuzz/Content.h"

#include <hb-subset.h>
#include <png.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>

#include "core/utils/PVRImage.h"
#include "engine/Files.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Packed.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Texture.h"
#include "liveops/events/postcard/PostcardEventExt.h"
#include "start/StartOrder.h"
#include "tests/support/Files.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

namespace {

constexpr const char* Outside = "outside";  // the name of whatever is read

// Authored documents of downloaded bundles, by their root elements: the largest of each.
const std::map<std::string, std::string>& DownloadedDocuments() {
    // Collected on the first call and kept. The path is relative, so the program must be started
    // from the folder that holds the assets.
    static const auto documents = [] {
        std::map<std::string, std::string> largest;
        for (const auto& file : std::filesystem::recursive_directory_iterator("assets/served")) {
            if (file.path().extension() != ".xml") continue;
            const std::string text = ReadText(file.path());
            // Skips a comment at the head, so that "<!-- x --><Node a" gives Node and not the
            // comment's own start.
            const size_t start = text.find('<', text.starts_with("<!--") ? text.find("-->") : 0) + 1;
            // A new element starts with an empty text, which any document then outgrows.
            std::string& known = largest[text.substr(start, text.find_first_of(" />\n", start) - start)];
            if (text.size() > known.size()) known = text;
        }
        return largest;
    }();
    return documents;
}

// Gives the chunks of a damaged picture the checksums that fit.
std::string SealedPng(std::string file) {
    constexpr size_t Signature = 8, Frame = 12, TypeSize = 4;  // a chunk has its length, type and checksum around it
    for (size_t at = Signature; at + Frame <= file.size();) {
        // The length is stored with its highest byte first.
        uint32_t length = 0;
        for (int i = 0; i < 4; ++i) length = length << 8 | static_cast<uint8_t>(file[at + i]);
        // The loop's condition guarantees room for the frame, so the subtraction can't wrap,
        // whereas adding a damaged length to the position might. From such a chunk on, the file is
        // left as it is.
        if (length > file.size() - at - Frame) break;
        const auto* type = reinterpret_cast<const Bytef*>(&file[at + TypeSize]);
        // The checksum covers the type and the data but not the length.
        const auto checksum = static_cast<uint32_t>(crc32_z(0, type, TypeSize + length));
        at += Frame + length;
        // The position is already past the chunk, so the four bytes are written backward from its
        // end, the lowest last.
        for (int i = 0; i < 4; ++i) file[at - 1 - i] = static_cast<char>(checksum >> 8 * i);
    }
    return file;
}

// Puts a template on stage for two frames, the second of which sees what the first has set in motion.
void Show(const engine::Template& shown) {
    const engine::Ref node = shown.Instantiate();
    engine::App().Frame();
    engine::App().Frame();
    // What was shown may have removed itself during the two frames. The last frame carries out the
    // destruction, so the next input meets an empty stage.
    if (node) node->Destroy();
    engine::App().Frame();
}

// Ties an object of a C library to the function that frees it, so that it is released on every way
// out.
template <class T>
std::shared_ptr<T> Owned(T* object, void (*destroy)(T*)) {
    return {object, destroy};
}

}  // namespace

// The pointer to void still destroys a Player, since a shared pointer keeps the deleter it was
// made with.
std::shared_ptr<void> RunAssets() {
    const auto player =
        std::make_shared<Player>(Player::Setup{.Scale = 0.2f, .Begin = [] {
                                                   // The classes must be known before a template can
                                                   // name them, and without a camera nothing put on
                                                   // stage would be drawn.
                                                   start::InstallClasses();
                                                   engine::App().GetScenes().Root()->AddChild()->Add<engine::Camera>();
                                               }});
    player->DrawEveryFrame();
    return player;
}

std::vector<std::string> SampleTemplates() {
    // Throws if no template was found, so a wrong working folder shows at once.
    return {DownloadedDocuments().at("Node")};
}

void ReadTemplate(std::string_view xml) {
    engine::BundleWriter writer;
    writer.Add("Template", Outside, Outside, std::string(xml), false);
    // The opened bundle is a temporary of this expression and so lives until Show has returned.
    Show(*engine::App().GetAssets().OpenBytes(writer.Finish(), Outside)->Get<engine::Template>(Outside));
}

std::vector<std::string> SampleSettings() {
    std::vector<std::string> settings;
    for (const auto& [element, text] : DownloadedDocuments()) {
        // Templates are left out, as they have a reader of their own. The element goes in front
        // because the bundle needs the class as the entry's type.
        if (element != "Node") settings.push_back(element + "\n" + text);
    }
    return settings;
}

void ReadSettings(std::string_view text) {
    // Without a line break the whole input is the class and the document is empty.
    const size_t line = std::min(text.find('\n'), text.size());
    engine::BundleWriter writer;
    writer.Add(std::string(text.substr(0, line)), Outside, Outside, std::string(text.substr(line)), false);
    engine::App().GetAssets().OpenBytes(writer.Finish(), Outside)->Get<engine::Asset>(Outside);
}

// A whole font is too large to meet much of it by chance. These letters have kerning, and one is made of two parts.
std::vector<std::string> SampleFonts() {
    const auto blob =
        Owned(hb_blob_create_from_file("/usr/share/fonts/truetype/noto/NotoSansDisplay-Regular.ttf"), hb_blob_destroy);
    const auto font = Owned(hb_face_create(blob.get(), 0), hb_face_destroy);
    const auto letters = Owned(hb_subset_input_create_or_fail(), hb_subset_input_destroy);
    for (const char32_t letter : {U'A', U'V', U'e', U'é'}) {
        hb_set_add(hb_subset_input_unicode_set(letters.get()), letter);
    }
    // Builds a small font file that holds the chosen letters and what they need.
    const auto cut = Owned(hb_subset_or_fail(font.get(), letters.get()), hb_face_destroy);
    const auto file = Owned(hb_face_reference_blob(cut.get()), hb_blob_destroy);
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(file.get(), &size);
    // Copies with an explicit size, since a font contains zero bytes, and before the blob is
    // freed.
    return {{bytes, size}};
}

void ReadFont(std::string_view file) {
    engine::BundleWriter writer;
    writer.Add("Font", "letters", Outside, engine::PackedFont{.File = std::string(file)}.Write(), false);
    // The template finds the font by the name of the first entry and writes just the letters that
    // the sample was cut down to, so kerning and the compound letter are used.
    writer.Add(
        "Template", Outside, Outside,
        R"(<Node><Canvas mode="World"/><Node size="300 200"><Text font="letters" text="AVeé" size="40"/></Node></Node>)");
    Show(*engine::App().GetAssets().OpenBytes(writer.Finish(), Outside)->Get<engine::Template>(Outside));
}

std::vector<std::string> SamplePvrFiles() {
    using enum core::PVRPixelFormat;
    std::vector<std::string> files;
    // One format from each family of compression.
    for (core::PVRPixelFormat format : {PVRTC_2bpp_RGBA, PVRTC_4bpp_RGB, ETC2_RGBA, DXT5, ASTC_8x8}) {
        std::string file(core::PVRImage::HeaderSize, '\0');
        const auto set = [&](size_t at, uint32_t value) { std::memcpy(&file[at], &value, sizeof value); };
        set(0, core::PVRImage::HeaderVersion);
        set(8, static_cast<uint32_t>(format));
        for (size_t height = 24, width = 28; size_t at : {height, width}) set(at, 16);
        for (size_t depth = 32; size_t at : {depth, depth + 4, depth + 8, depth + 12}) set(at, 1);
        // Enough for 16 by 16 pixels in each of these formats: the largest take 8 bits a pixel,
        // which is 256 bytes.
        files.push_back(file + std::string(256, '\x5A'));
    }
    return files;
}

void ReadPvrFile(std::string_view file) {
    // The missing picture becomes an exception, so that it counts as a refusal and not as an input
    // read.
    if (!postcard::PostcardEventExt::ToTexturePvr(BytesOf(file), engine::TextureFilter::Bilinear)) {
        throw std::runtime_error("no picture");
    }
}

std::vector<std::string> SamplePngFiles() {
    std::vector<std::string> files;
    // The gray format is a plain int of zero. Adding it to 0u gives both items the one type that
    // the list needs.
    for (const png_uint_32 format : {PNG_FORMAT_RGBA, 0u + PNG_FORMAT_GRAY}) {
        png_image image{.version = PNG_IMAGE_VERSION, .width = 5, .height = 4, .format = format};
        const std::string pixels(PNG_IMAGE_SIZE(image), '\x5A');
        std::string file(1000, '\0');
        // Goes in as the room in the buffer and comes back as the bytes written, to which the file
        // is then cut.
        png_alloc_size_t size = file.size();
        png_image_write_to_memory(&image, file.data(), &size, false, pixels.data(), 0, nullptr);
        files.push_back(file.substr(0, size));
    }
    return files;
}

void ReadPngFile(std::string_view file) {
    // Without fitting checksums most damaged files would be turned away before their content is
    // looked at.
    if (!postcard::PostcardEventExt::ToTexture(BytesOf(SealedPng(std::string(file)))))
        throw std::runtime_error("no picture");
}

}  // namespace vellicor::tests
