/*
 * Carries one request through a libcurl handle. Open prepares the handle, then libcurl's callbacks
 * fill _answer and, for a download, the unfinished file. Finish turns libcurl's result and the
 * status into an outcome, and TakeAnswer moves the file to its place. Whatever goes wrong before
 * that leaves an older file there untouched, and the destructor clears away the unfinished one.
 */
#include "core/web/Transfer.h"

#include <curl/curl.h>

#include "core/extensions/TextExtensions.h"
#include "engine/Files.h"

namespace vellicor::core {

namespace {

constexpr uint64_t LargestAnswer = 256 << 20;  // a server that never stops must not fill the memory or the disk

float ShareOf(curl_off_t done, curl_off_t all) {
    return all > 0 ? static_cast<float>(static_cast<double>(done) / static_cast<double>(all)) : 0;
}

int StatusOf(CURL* easy) {
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

}  // namespace

Transfer::Transfer(WebRequest::Message request, std::string filePath, int localSocket)
    : _request(std::move(request)),
      _filePath(std::move(filePath)),
      _partPath(_filePath.empty() ? "" : UnfinishedPath(_filePath)),
      _localSocket(localSocket) {}

// The handle goes before the header lines, because libcurl doesn't copy that list. After a
// successful TakeAnswer the unfinished file has been renamed, so there is nothing left to remove.
Transfer::~Transfer() {
    CloseFile();
    if (!_partPath.empty()) std::remove(_partPath.c_str());
    curl_easy_cleanup(_easy);
    curl_slist_free_all(_headerLines);
}

void* Transfer::Open() {
    _easy = curl_easy_init();
    curl_easy_setopt(_easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_easy, CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
    curl_easy_setopt(_easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(_easy, CURLOPT_MAXREDIRS, 32L);
    curl_easy_setopt(_easy, CURLOPT_NOSIGNAL, 1L);
    _errorText.resize(CURL_ERROR_SIZE);
    // libcurl writes into this buffer while the handle lives, so _errorText must not be resized or
    // assigned until Finish has read it.
    curl_easy_setopt(_easy, CURLOPT_ERRORBUFFER, _errorText.data());
    if (_localSocket) {
        // Linux follows this path to the socket itself, which needs no name for it.
        curl_easy_setopt(_easy, CURLOPT_UNIX_SOCKET_PATH, ("/proc/self/fd/" + std::to_string(_localSocket)).c_str());
        curl_easy_setopt(_easy, CURLOPT_PROXY, "");
    }
    SetRequestOptions();
    SetCallbacks();
    return _easy;
}

void Transfer::SetRequestOptions() {
    const auto& [method, url, headers, body] = _request;
    curl_easy_setopt(_easy, CURLOPT_URL, url.c_str());
    if (method == "POST" || method == "PUT" || !body.empty()) {
        // The size comes from the body itself, so zeros in it are sent too. libcurl keeps only the
        // pointer to the data; _request is const and outlives the handle.
        curl_easy_setopt(_easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
        curl_easy_setopt(_easy, CURLOPT_POSTFIELDS, body.data());
    }
    if (method == "HEAD") curl_easy_setopt(_easy, CURLOPT_NOBODY, 1L);
    // This changes just the word in the request line; the options above still decide whether a
    // body is sent or awaited.
    curl_easy_setopt(_easy, CURLOPT_CUSTOMREQUEST, method.c_str());
    for (const auto& [name, value] : headers) {
        // For libcurl "Name:" means leaving the header out, while "Name;" sends it with an empty
        // value.
        std::string line = value.empty() ? name + ";" : name + ": " + value;
        _headerLines = curl_slist_append(_headerLines, line.c_str());
    }
    // Without this, libcurl may announce a larger body first and wait for the server's consent.
    _headerLines = curl_slist_append(_headerLines, "Expect:");
    curl_easy_setopt(_easy, CURLOPT_HTTPHEADER, _headerLines);
}

void Transfer::SetCallbacks() {
    auto onHeader = [](char* data, size_t, size_t size, void* self) {
        static_cast<Transfer*>(self)->TakeHeader({data, size});
        return size;
    };
    // Returning less than size makes libcurl stop with CURLE_WRITE_ERROR, which Finish reports as
    // DataError.
    auto onBody = [](char* data, size_t, size_t size, void* self) {
        return static_cast<Transfer*>(self)->TakeBody({data, size}) ? size : 0;
    };
    auto onProgress = [](void* self, curl_off_t total, curl_off_t now, curl_off_t upTotal, curl_off_t upNow) {
        static_cast<Transfer*>(self)->DownloadProgress = ShareOf(now, total);
        static_cast<Transfer*>(self)->UploadProgress = ShareOf(upNow, upTotal);
        return 0;
    };
    curl_easy_setopt(_easy, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(_easy, CURLOPT_HEADERFUNCTION, +onHeader);
    curl_easy_setopt(_easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(_easy, CURLOPT_WRITEFUNCTION, +onBody);
    curl_easy_setopt(_easy, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(_easy, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(_easy, CURLOPT_XFERINFOFUNCTION, +onProgress);
}

// Each redirection brings headers of its own; the last ones count.
void Transfer::TakeHeader(std::string_view line) {
    line = Trim(line);
    if (line.starts_with("HTTP/")) {
        _statusLine = line;
        _answer = {};
    } else if (size_t colon = line.find(':'); colon != std::string_view::npos) {
        _answer.Headers.Set(std::string(Trim(line.substr(0, colon))), std::string(Trim(line.substr(colon + 1))));
    }
}

bool Transfer::TakeBody(std::string_view data) {
    if ((DownloadedBytes += data.size()) > LargestAnswer) return false;
    if (_filePath.empty() || StatusOf(_easy) >= 300) {  // a server's complaint is not content
        _answer.Body.append(data);
        return true;
    }
    return OpenFile() && std::fwrite(data.data(), 1, data.size(), _file) == data.size();
}

void Transfer::Finish(int curlResult) {
    _answer.Status = StatusOf(_easy);
    if (curlResult == CURLE_WRITE_ERROR) {
        FailToStore();
    } else if (curlResult != CURLE_OK) {
        _answer.Outcome = WebOutcome::ConnectionError;
        _answer.Error = _errorText[0] ? _errorText.c_str() : curl_easy_strerror(static_cast<CURLcode>(curlResult));
    } else if (_answer.Status >= 400) {
        _answer.Outcome = WebOutcome::HttpError;
        _answer.Error = _statusLine;
    } else {
        _answer.Outcome = WebOutcome::Success;
        // An empty answer makes an empty file.
        if (!_filePath.empty() && _answer.Status < 300 && !(OpenFile() && CloseFile())) FailToStore();
    }
    // NetworkThread::End has already taken the handle out of the multi handle. The null keeps the
    // destructor from freeing it twice.
    curl_easy_cleanup(std::exchange(_easy, nullptr));
}

WebRequest::Answer Transfer::TakeAnswer() {
    bool isDownload = !_filePath.empty() && _answer.Outcome == WebOutcome::Success && _answer.Status < 300;
    // The rename replaces an older file in one step; if it fails, the outcome changes from Success
    // to DataError.
    if (isDownload && std::rename(_partPath.c_str(), _filePath.c_str()) != 0) FailToStore();
    return std::move(_answer);
}

bool Transfer::OpenFile() {
    if (_file) return true;
    std::remove(_partPath.c_str());  // it may be somebody's link
    // The "x" makes fopen fail if the name has been taken again since the removal.
    _file = std::fopen(_partPath.c_str(), "wbx");
    return _file != nullptr;
}

bool Transfer::CloseFile() {
    // Written data may still sit in the buffer, so a full disk can show only here. The result is
    // also false when no file is open.
    return _file && std::fclose(std::exchange(_file, nullptr)) == 0;
}

void Transfer::FailToStore() {
    _answer.Outcome = WebOutcome::DataError;
    _answer.Error = "The answer can't be stored";
}

}  // namespace vellicor::core
