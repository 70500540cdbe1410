/*
 * Saves the screen as a JPEG through libjpeg and packs a folder into a ZIP through libzip. A
 * capture runs the layout, takes a picture from the renderer, reads its pixels, and encodes them
 * in memory before the file is written. An archive is built from a sorted list of files, with a
 * path of its own for an empty folder. Errors that the two C libraries report are passed on as
 * exceptions.
 */
#include "devtools/screenshots/ScreenshotFiles.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <vector>

// jpeglib.h needs <cstdio> before it.
#include <jpeglib.h>
#include <zip.h>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "engine/ui/Layout.h"

namespace vellicor::devtools {

namespace {

// Owns the compressor and the output buffer. It can't be copied, because a copy would free both a
// second time and its compressor would still point to the first object's _errors.
class JpegEncoder {
public:
    JpegEncoder() {
        // The error manager has to be in place before jpeg_create_compress, which already reports
        // its own errors through it.
        _jpeg.err = jpeg_std_error(&_errors);
        // The library's own handler would end the process.
        _errors.error_exit = [](j_common_ptr) { throw std::runtime_error("The screenshot can't be encoded"); };
        jpeg_create_compress(&_jpeg);
    }
    ~JpegEncoder() {
        jpeg_destroy_compress(&_jpeg);
        // jpeg_mem_dest lets the library allocate this buffer with malloc and leaves the freeing
        // to the caller. Before any encoding it is null, which free accepts.
        std::free(_bytes);
    }
    JpegEncoder(const JpegEncoder&) = delete;
    JpegEncoder& operator=(const JpegEncoder&) = delete;

    // The pixels are RGBA with the lowest row first. The result lives as long as the encoder.
    std::span<const uint8_t> Encode(std::vector<uint8_t> pixels, int width, int height) {
        constexpr int Quality = 92, BytesPerPixel = 4;
        jpeg_mem_dest(&_jpeg, &_bytes, &_size);
        _jpeg.image_width = static_cast<JDIMENSION>(width);
        _jpeg.image_height = static_cast<JDIMENSION>(height);
        _jpeg.input_components = BytesPerPixel;
        // The fourth byte of each pixel is skipped, so transparency has no effect on the picture.
        // The colour space must be set before jpeg_set_defaults, which depends on it, and the
        // quality after it, or the defaults would replace it.
        _jpeg.in_color_space = JCS_EXT_RGBX;
        jpeg_set_defaults(&_jpeg);
        jpeg_set_quality(&_jpeg, Quality, TRUE);
        jpeg_start_compress(&_jpeg, TRUE);
        // JPEG wants the top row first, so the rows are written from the last to the first. With a
        // width of 10 and a height of 3 they start at the bytes 80, 40 and 0.
        for (int y = height - 1; y >= 0; --y) {
            JSAMPROW row = pixels.data() + static_cast<size_t>(y) * static_cast<size_t>(width) * BytesPerPixel;
            jpeg_write_scanlines(&_jpeg, &row, 1);
        }
        // The library stores the final address and size of the buffer here, so _bytes and _size
        // must not be read earlier.
        jpeg_finish_compress(&_jpeg);
        return {_bytes, _size};
    }

private:
    jpeg_compress_struct _jpeg{};
    jpeg_error_mgr _errors{};
    unsigned char* _bytes = nullptr;
    unsigned long _size = 0;
};

// Running the layout first brings pending changes into the picture. The renderer's former pause
// state is put back afterwards.
std::shared_ptr<Texture> PictureOfScreen() {
    App().GetLayout().Run();
    // A paused renderer would answer with a blank picture.
    Renderer& renderer = App().GetRenderer();
    const bool wasPaused = renderer.IsPaused();
    renderer.SetPaused(false);
    std::shared_ptr<Texture> picture = renderer.TakePicture();
    renderer.SetPaused(wasPaused);
    return picture;
}

// libzip writes no archive without entries. Such an archive is only its end record.
void WriteEmptyArchive(const std::string& path) {
    // The bytes that aren't listed are zero, so the record counts no entries.
    constexpr uint8_t EndRecord[22] = {'P', 'K', 5, 6};
    WriteWholeFile(path, EndRecord);
}

bool TryAddToArchive(zip_t* archive, const std::filesystem::path& file, const std::string& name) {
    zip_source_t* source = zip_source_file(archive, file.c_str(), 0, 0);
    if (!source) return false;
    // On success the archive takes over the source, and on failure it remains ours to free. The
    // file is read when zip_close writes the archive, so it must still exist then.
    const zip_int64_t index = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0) zip_source_free(source);
    // The pictures are compressed already.
    return index >= 0 && zip_set_file_compression(archive, static_cast<zip_uint64_t>(index), ZIP_CM_STORE, 0) == 0;
}

}  // namespace

// "Shop/Day 1" becomes "Shop_Day 1". Different names can end up the same, as "a/b" and "a_b" do.
std::string EscapePathCharacters(std::string filename) {
    if (filename == "." || filename == "..") throw std::invalid_argument("'" + filename + "' can't name a screenshot");
    std::ranges::replace_if(filename, [](char letter) { return letter == '/' || letter == '\0'; }, '_');
    return filename;
}

void CaptureScreenshot(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    const std::shared_ptr<Texture> picture = PictureOfScreen();
    // A missing picture and an empty one are treated alike, so the encoder isn't reached without
    // pixels and the null picture isn't asked for its size.
    std::vector<uint8_t> pixels = picture ? picture->ReadPixels() : std::vector<uint8_t>();
    if (pixels.empty()) throw std::runtime_error("No screenshot can be taken while the window is minimised");
    // The encoder is a temporary that lives until the end of this statement, which keeps its span
    // valid while the file is written.
    WriteWholeFile(file, JpegEncoder().Encode(std::move(pixels), picture->Width(), picture->Height()));
}

void ArchiveFolder(const std::filesystem::path& folder) {
    // The archive lies beside the folder, not in it, so it can't be collected as one of its own
    // entries: "run" gives "run.zip".
    const std::string path = folder.string() + ".zip";
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) files.push_back(entry.path());
    }
    if (files.empty()) return WriteEmptyArchive(path);
    // A directory iterator promises no order, so sorting gives the entries a stable one.
    std::ranges::sort(files);

    // ZIP_TRUNCATE drops the contents of an earlier archive of that name. If anything below
    // throws, zip_discard gives up the changes and frees the handle.
    std::unique_ptr<zip_t, void (*)(zip_t*)> archive(zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr),
                                                     zip_discard);
    if (!archive) throw std::runtime_error(path + " can't be created");
    // Entries are named relative to the folder, so "run/en/Main.jpg" is stored as "en/Main.jpg".
    const auto add = [&](const auto& file) {
        return TryAddToArchive(archive.get(), file, file.lexically_relative(folder));
    };
    // The first file that fails stops the adding. A failed zip_close leaves the handle open, so
    // its error text can still be read and the deleter can still discard it.
    if (!std::ranges::all_of(files, add) || zip_close(archive.get()) != 0) {
        throw std::runtime_error(path + ": " + zip_strerror(archive.get()));
    }
    archive.release();  // zip_close has freed it
}

}  // namespace vellicor::devtools
