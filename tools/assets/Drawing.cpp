/*
 * Paints SVG text into a Picture and looks up drawings in an art set. DrawSvg lets librsvg draw on
 * a cairo surface and then reorders the pixels. ArtSet keeps its JSON file as one string: Entry
 * cuts a single entry out of it and Find parses just that. The searches rely on the file's layout,
 * with one tab before the set's own keys and two before its entries.
 */
#include "Drawing.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>

#include "Document.h"

namespace vellicor::tools {

namespace {

template <class T, void (*Free)(T*)>
struct FreedBy {
    void operator()(T* target) const { Free(target); }
};
using Surface = std::unique_ptr<cairo_surface_t, FreedBy<cairo_surface_t, cairo_surface_destroy>>;
using Context = std::unique_ptr<cairo_t, FreedBy<cairo_t, cairo_destroy>>;

// g_object_unref takes an untyped pointer, so it doesn't fit FreedBy.
struct Unref {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};
using Handle = std::unique_ptr<RsvgHandle, Unref>;

// Takes over the error, which may be null, and copies its message before freeing it.
[[noreturn]] void Fail(GError* error, const std::string& place, int line) {
    std::string what = error ? error->message : "can't be drawn";
    if (error) g_error_free(error);
    // The library says "… of data: … line 3", and counts from the start of the drawing.
    if (size_t at = what.rfind("line "); at != what.npos) {
        line = std::max(line - 1, 0) + std::atoi(what.c_str() + at + 5);
    }
    if (size_t at = what.find("of data: "); at != what.npos) what.erase(0, at + 9);
    while (!what.empty() && what.back() == '\n') what.pop_back();
    throw Mistake(place, line, what);
}

}  // namespace

Picture DrawSvg(std::string_view svg, int width, int height, const std::string& place, int line) {
    GError* error = nullptr;
    // The stream doesn't copy the text, which is enough because the handle reads it all before the
    // next call returns.
    GInputStream* stream = g_memory_input_stream_new_from_data(svg.data(), static_cast<gssize>(svg.size()), nullptr);
    Handle handle(rsvg_handle_new_from_stream_sync(stream, nullptr, RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error));
    g_object_unref(stream);
    if (!handle) Fail(error, place, line);

    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    Context context(cairo_create(surface.get()));
    RsvgRectangle all{0, 0, static_cast<double>(width), static_cast<double>(height)};
    if (!rsvg_handle_render_document(handle.get(), context.get(), &all, &error)) Fail(error, place, line);
    cairo_surface_flush(surface.get());
    // For a size it can't handle, cairo returns a surface with an error status, not null, so this
    // is asked before its pixels are read.
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS)
        throw Mistake(place, line, "too large to be drawn");

    Picture picture(width, height);
    const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < height; ++y) {
        // Rows may be padded, hence the stride. A pixel is one number with alpha on top and
        // colours already multiplied by it: 0x80400000, a half-clear red, becomes the bytes 40 00
        // 00 80.
        const auto* row = reinterpret_cast<const uint32_t*>(pixels + static_cast<ptrdiff_t>(y) * stride);
        uint8_t* to = picture.At(0, y);
        for (int x = 0; x < width; ++x, to += 4) {
            to[0] = static_cast<uint8_t>(row[x] >> 16), to[1] = static_cast<uint8_t>(row[x] >> 8);
            to[2] = static_cast<uint8_t>(row[x]), to[3] = static_cast<uint8_t>(row[x] >> 24);
        }
    }
    return picture;
}

// The file has tens of megabytes, of which a picture needs a few lines. So it is searched instead of parsed as a whole.
ArtSet::ArtSet(const std::string& path) : _path(path), _text(ReadFile(path)) {
    _aliases = _text.rfind("\"aliases\"");
    if (_aliases == _text.npos) _aliases = _text.size();
    auto number = [&](const char* key) {
        // A single tab finds the set's own key and passes over the same key inside an entry, which
        // is indented further.
        size_t at = _text.rfind(std::string("\n\t\"") + key + "\"");
        if (at == _text.npos) throw Mistake(path, 0, std::string("the set doesn't say its ") + key);
        return std::atof(_text.c_str() + _text.find(':', at) + 1);
    };
    _width = number("width");
    _height = number("height");
}

std::string_view ArtSet::Entry(std::string_view section, std::string_view name) const {
    // JSON texts hold no raw line breaks, so this can't match inside a drawing's body. The result
    // is a view that ends with the } behind two tabs; the 4 counts that line break, the tabs and
    // the brace.
    std::string key = "\n\t\t\"" + std::string(name) + "\": ";
    size_t at = section.find(key);
    if (at == section.npos) return {};
    section.remove_prefix(at + key.size());
    return section.substr(0, section.find("\n\t\t}") + 4);
}

bool ArtSet::Find(std::string_view name, ArtDrawing& drawing) const {
    std::string_view all = _text;
    std::string_view entry = Entry(all.substr(0, _aliases), name);
    if (entry.empty()) {
        std::string_view alias = Entry(all.substr(_aliases), name);
        if (alias.empty()) return false;
        Json parsed = Json::Parse(alias, _path);
        const Json* parent = parsed.Find("parent");
        // An alias may lead to another alias, as its parent is looked up in the same way.
        return parent && Find(parent->Text(_path), drawing);
    }
    Json parsed = Json::Parse(entry, _path);
    const Json *width = parsed.Find("width"), *height = parsed.Find("height");
    drawing.Body = parsed.Find("body")->Text(_path);
    drawing.Width = width ? width->Number(_path) : _width;
    drawing.Height = height ? height->Number(_path) : _height;
    return true;
}

}  // namespace vellicor::tools
