/*
 * Builds replies from documents and files, reads a request's body as JSON, and lets a client that
 * already has some content get a short answer instead.
 */
#include "services/server/Request.h"

#include <fmt/format.h>

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/json/JsonValue.h"

namespace vellicor::services {

JsonValue Request::Json() const {
    return JsonValue::Parse(Body);
}

Reply Reply::Json(const JsonValue& document) {
    return {.Body = document.ToText(), .ContentType = "application/json"};
}

Reply Reply::File(const std::string& folder, const std::string& relativePath) {
    std::filesystem::path path = std::filesystem::path(folder) / relativePath;
    std::error_code missing;
    // The error code makes a failed lookup count as a missing file instead of throwing.
    if (!StaysInFolder(relativePath) || !std::filesystem::is_regular_file(path, missing)) return NotFound();
    return Of(ReadWholeFile(path));
}

Reply Reply::Tagged(const Request& request) && {
    if (Status != 200) return std::move(*this);
    std::string tag = EntityTagOf(Body);
    Headers.Set("ETag", tag);
    Headers.Set("X-Jexo-Etag", tag);
    if (request.Headers.Get("If-None-Match") == tag || request.Headers.Get("X-Jexo-Etag") == tag) {
        Status = 304;
        // A 304 has no body; the client uses its own copy.
        Body.clear();
    }
    return std::move(*this);
}

std::string EntityTagOf(std::string_view content) {
    // Size and checksum, both in hex: 255 bytes give a tag that begins with "ff-".
    return fmt::format("{:x}-{:08x}", content.size(), CrcCalculator::GetCrc(BytesOf(content)));
}

}  // namespace vellicor::services
