#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/Files.h"
#include "storage/Bytes.h"

namespace vellicor::net {

using storage::Bytes;
using storage::ByteView;

// Receives the body of one attempt: into memory, or into a file that appears only once the body is complete.
class DownloadHandler {
public:
    explicit DownloadHandler(std::string filePath = {}) : _filePath(std::move(filePath)) {}

    const std::string& FilePath() const { return _filePath; }  // empty for a body in memory
    const char* TypeName() const { return _filePath.empty() ? "DownloadHandlerBuffer" : "DownloadHandlerFile"; }

    // These three throw once the handler is disposed.
    const std::string& Text() const {
        if (_isDisposed) throw std::logic_error("the download handler was disposed");
        return _body;
    }
    ByteView Data() const { return BytesOf(Text()); }
    std::string TakeText() {
        Text();
        return std::move(_body);
    }

    void Dispose() {
        _isDisposed = true;
        _body = std::string();
    }
    bool IsDisposed() const { return _isDisposed; }

private:
    friend class ENetworkExecute;
    std::string _filePath, _body;
    bool _isDisposed = false;
};

// Makes the handler of each attempt.
using DownloadHandlerProvider = std::function<std::shared_ptr<DownloadHandler>()>;

struct ENetworkDownloadHandlerProviders {
    static DownloadHandlerProvider BufferHandlerProvider() {
        return [] { return std::make_shared<DownloadHandler>(); };
    }
    static DownloadHandlerProvider FileHandlerProvider(std::string path) {
        return [path = std::move(path)] { return std::make_shared<DownloadHandler>(path); };
    }
};

}  // namespace vellicor::net
