#include "core/web/WebRequest.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "core/extensions/TextExtensions.h"
#include "core/threading/EUpdater.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Random.h"

namespace vellicor::core {

struct WebRequest::Transfer {
    CURL* Easy = curl_easy_init();
    curl_slist* Headers = nullptr;
    std::FILE* File = nullptr;
    char Error[CURL_ERROR_SIZE] = {};
    ~Transfer() {
        curl_easy_cleanup(Easy);
        curl_slist_free_all(Headers);
    }
};

// The requests that are on their way.
class WebTransfers : public Object, public IEUpdate {
public:
    WebTransfers() { curl_global_init(CURL_GLOBAL_DEFAULT); }
    ~WebTransfers() override {
        while (!_running.empty()) Remove(*_running.back());
        curl_multi_cleanup(_multi);
    }

    void Add(const std::shared_ptr<WebRequest>& request) {
        if (!_updater) {
            _updater = EUpdater::Instance();
            _updater->Add(this);
        }
        _running.push_back(request);
        curl_multi_add_handle(_multi, request->_transfer->Easy);
    }
    void Remove(WebRequest& request) {
        auto found = std::ranges::find(_running, &request, [](const auto& held) { return held.get(); });
        if (found == _running.end()) return;
        std::shared_ptr<WebRequest> keep = *found;
        _running.erase(found);
        curl_multi_remove_handle(_multi, request._transfer->Easy);
        request.CloseFile(false);
        request._transfer.reset();
    }

    void EUpdate() override {
        if (_running.empty()) return;
        int running = 0, waiting = 0;
        curl_multi_perform(_multi, &running);
        std::vector<std::pair<std::shared_ptr<WebRequest>, int>> done;
        while (CURLMsg* message = curl_multi_info_read(_multi, &waiting)) {
            auto found = std::ranges::find_if(
                _running, [&](const auto& request) { return request->_transfer->Easy == message->easy_handle; });
            if (message->msg == CURLMSG_DONE && found != _running.end())
                done.emplace_back(*found, message->data.result);
        }
        for (auto& [request, result] : done) {
            if (!request->_transfer) continue;  // aborted by another one's callback
            request->Finish(result);
            Remove(*request);
            if (request->OnDone) Contain([&] { request->OnDone(*request); });
        }
    }

private:
    CURLM* _multi = curl_multi_init();
    std::vector<std::shared_ptr<WebRequest>> _running;
    Ref<EUpdater> _updater;
};

namespace {

void RefuseLineEnds(std::string_view text) {
    if (text.find_first_of(std::string_view("\r\n\0", 3)) != std::string_view::npos) {
        throw std::invalid_argument("a header can't have line ends or zeros inside");
    }
}

// A name inside a multipart header.
std::string QuotedName(const std::string& name) {
    std::string quoted;
    for (char c : name) quoted += c == '"' ? "%22" : c == '\r' ? "%0D" : c == '\n' ? "%0A" : std::string(1, c);
    return "\"" + quoted + "\"";
}

}  // namespace

std::string EscapeUrl(std::string_view text) {
    std::string escaped;
    for (unsigned char c : text) {
        bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
                     c == '_' || c == '.' || c == '~';
        constexpr char digits[] = "0123456789ABCDEF";
        plain ? escaped += static_cast<char>(c)
              : (escaped += '%', escaped += digits[c >> 4], escaped += digits[c & 15]);
    }
    return escaped;
}

WebRequest::WebRequest(std::string method, std::string url) : _method(std::move(method)), _url(std::move(url)) {
    RefuseLineEnds(_method);
}

WebRequest::~WebRequest() = default;

void WebRequest::SetHeader(const std::string& name, const std::string& value) {
    RefuseLineEnds(name);
    RefuseLineEnds(value);
    std::erase_if(_headers,
                  [&](const auto& header) { return ToLowerInvariant(header.first) == ToLowerInvariant(name); });
    _headers.emplace_back(name, value);
}

void WebRequest::SetBody(std::string body, const std::string& contentType) {
    _requestBody = std::move(body);
    SetHeader("Content-Type", contentType);
}

void WebRequest::SetForm(const Fields& fields) {
    std::string body;
    for (const auto& [name, value] : fields) {
        body += (body.empty() ? "" : "&") + EscapeUrl(name) + "=" + EscapeUrl(value);
    }
    SetBody(std::move(body), "application/x-www-form-urlencoded");
}

void WebRequest::SetMultipart(const std::vector<Part>& parts) {
    std::string boundary = "part-" + std::to_string(App().GetRandom().Next()), body;
    for (const Part& part : parts) {
        RefuseLineEnds(part.ContentType);
        body += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + QuotedName(part.Name);
        if (!part.FileName.empty()) body += "; filename=" + QuotedName(part.FileName);
        if (!part.ContentType.empty()) body += "\r\nContent-Type: " + part.ContentType;
        body += "\r\n\r\n" + part.Data + "\r\n";
    }
    SetBody(body + "--" + boundary + "--\r\n", "multipart/form-data; boundary=" + boundary);
}

void WebRequest::Send() {
    if (_transfer || IsDone()) throw std::logic_error("a request can be sent once");
    _transfer = std::make_unique<Transfer>();
    CURL* easy = _transfer->Easy;
    curl_easy_setopt(easy, CURLOPT_URL, _url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 32L);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_TIMEOUT, static_cast<long>(_timeout));
    curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, 512L * 1024);
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, _transfer->Error);

    bool sends = _method == "POST" || _method == "PUT" || !_requestBody.empty();
    if (sends) {
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_requestBody.size()));
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, _requestBody.data());
    }
    if (_method == "HEAD") curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
    curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, _method.c_str());
    for (const auto& [name, value] : _headers) {
        std::string line = value.empty() ? name + ";" : name + ": " + value;
        _transfer->Headers = curl_slist_append(_transfer->Headers, line.c_str());
    }
    _transfer->Headers = curl_slist_append(_transfer->Headers, "Expect:");
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, _transfer->Headers);

    curl_easy_setopt(easy, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(
        easy, CURLOPT_HEADERFUNCTION, +[](char* data, size_t size, size_t count, void* request) {
            static_cast<WebRequest*>(request)->TakeHeader({data, size * count});
            return size * count;
        });
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(
        easy, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* request) {
            return static_cast<WebRequest*>(request)->TakeBody({data, size * count});
        });
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(
        easy, CURLOPT_XFERINFOFUNCTION,
        +[](void* data, curl_off_t total, curl_off_t now, curl_off_t upTotal, curl_off_t upNow) {
            auto* request = static_cast<WebRequest*>(data);
            auto part = [](curl_off_t done, curl_off_t all) {
                return all > 0 ? static_cast<float>(static_cast<double>(done) / static_cast<double>(all)) : 0;
            };
            request->_downloadProgress = part(now, total);
            request->_uploadProgress = part(upNow, upTotal);
            return 0;
        });
    App().Shared<WebTransfers>().Add(std::static_pointer_cast<WebRequest>(shared_from_this()));
}

void WebRequest::Abort() {
    if (IsDone()) return;
    OnDone = nullptr;
    _outcome = WebOutcome::ConnectionError;
    _error = "aborted";
    if (_transfer) App().Shared<WebTransfers>().Remove(*this);
}

// Each redirection brings headers of its own; the last ones count.
void WebRequest::TakeHeader(std::string_view line) {
    line = Trim(line);
    if (line.starts_with("HTTP/")) {
        _statusLine = line;
        _replyHeaders.clear();
        _body.clear();
    } else if (size_t colon = line.find(':'); colon != std::string_view::npos) {
        _replyHeaders.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    }
}

size_t WebRequest::TakeBody(std::string_view data) {
    long status = 0;
    curl_easy_getinfo(_transfer->Easy, CURLINFO_RESPONSE_CODE, &status);
    if (_filePath.empty() || status >= 300) {  // a server's complaint is no content
        _body.append(data);
        return data.size();
    }
    if (!_transfer->File) _transfer->File = std::fopen(_filePath.c_str(), "wb");
    return _transfer->File ? std::fwrite(data.data(), 1, data.size(), _transfer->File) : 0;
}

void WebRequest::Finish(int curlResult) {
    long status = 0;
    curl_easy_getinfo(_transfer->Easy, CURLINFO_RESPONSE_CODE, &status);
    _status = static_cast<int>(status);
    if (curlResult == CURLE_WRITE_ERROR) {
        _outcome = WebOutcome::DataError;
        _error = "The answer can't be stored";
    } else if (curlResult != CURLE_OK) {
        _outcome = WebOutcome::ConnectionError;
        bool isTimeout = curlResult == CURLE_OPERATION_TIMEDOUT;
        _error = isTimeout             ? "Request timeout"
                 : _transfer->Error[0] ? _transfer->Error
                                       : curl_easy_strerror(static_cast<CURLcode>(curlResult));
    } else if (_status >= 400) {
        _outcome = WebOutcome::HttpError;
        _error = _statusLine;
    } else {
        _outcome = WebOutcome::Success;
        _downloadProgress = _uploadProgress = 1;
        if (!_filePath.empty() && !_transfer->File && _status < 300) {
            _transfer->File = std::fopen(_filePath.c_str(), "wb");  // an empty answer is an empty file
        }
    }
    CloseFile(_outcome == WebOutcome::Success);
}

void WebRequest::CloseFile(bool keep) {
    if (!_transfer || !_transfer->File) return;
    bool written = std::fclose(std::exchange(_transfer->File, nullptr)) == 0;
    if (keep && written) return;
    std::error_code ignored;
    std::filesystem::remove(_filePath, ignored);
    if (!keep) return;
    _outcome = WebOutcome::DataError;
    _error = "The answer can't be stored";
}

std::string WebRequest::Header(std::string_view name) const {
    std::string wanted = ToLowerInvariant(name);
    for (const auto& [known, value] : _replyHeaders) {
        if (ToLowerInvariant(known) == wanted) return value;
    }
    return "";
}

}  // namespace vellicor::core
