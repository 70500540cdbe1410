#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "core/web/HttpHeaders.h"
#include "engine/Files.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::core {
class JsonValue;
}

namespace vellicor::services {

// Thrown by a handler that can't make sense of a request; the client gets 400 with the text. So does a JsonError.
class BadRequest : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct Request {
    std::string Service;  // "content" for http://content.localhost/
    std::string Method, Path;
    std::string Rest;  // the part of the path that the route's "*" stands for
    std::map<std::string, std::string> Query;
    HttpHeaders Headers;
    std::string Body;

    // The body as a binary record or as JSON. One that is neither ends the handler with 400.
    template <class T>
    std::shared_ptr<T> Record() const {
        std::shared_ptr<T> record;
        std::string error;
        if (!storage::JexoSerializer::TryDeserialize(BytesOf(Body), record, &error) || !record) throw BadRequest(error);
        return record;
    }
    JsonValue Json() const;
};

struct Reply {
    int Status = 200;
    std::string Body;
    std::string ContentType = "application/octet-stream";
    HttpHeaders Headers;

    static Reply Of(storage::ByteView bytes) { return {.Body = std::string(TextOf(bytes))}; }
    template <class T>
    static Reply Record(const T& record) {
        return Of(storage::JexoSerializer::Serialize(record));
    }
    static Reply Json(const JsonValue& document);
    // 404 if the file is missing or the path leads out of the folder.
    static Reply File(const std::string& folder, const std::string& relativePath);
    static Reply Error(int status, std::string text) { return {status, std::move(text), "text/plain", {}}; }
    static Reply NotFound() { return Error(404, "not found"); }

    // This reply with an entity tag made from its body, or "304 Not Modified" if the request names that tag.
    Reply Tagged(const Request& request) &&;
};

// The entity tag of some content: equal for equal bytes.
std::string EntityTagOf(std::string_view content);

}  // namespace vellicor::services
