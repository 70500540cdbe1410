#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Object.h"

namespace vellicor::core {

enum class WebOutcome {
    Running,
    Success,          // "not modified", which has no body, too
    ConnectionError,  // no answer: no connection, a time-out, a broken transfer
    HttpError,        // the server's answer is an error
    DataError         // the answer could not be stored
};

// One request over HTTP. It goes on once a frame on the main thread and lives until it is done, whoever holds it.
//
//     auto request = std::make_shared<WebRequest>("GET", "https://…");
//     request->OnDone = [](WebRequest& done) { … };
//     request->Send();
class WebRequest : public Object {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;
    struct Part {
        std::string Name;
        std::string Data;
        std::string FileName;     // empty: a plain field
        std::string ContentType;  // empty: none is told
    };

    WebRequest(std::string method, std::string url);
    ~WebRequest() override;

    // ---- Before sending ----
    void SetHeader(const std::string& name, const std::string& value);  // throws for line ends inside
    void SetTimeout(int seconds) { _timeout = seconds; }                // 0: waits for ever
    void SetBody(std::string body, const std::string& contentType);
    void SetForm(const Fields& fields);
    void SetMultipart(const std::vector<Part>& parts);
    // The answer goes into this file instead of the memory. What isn't complete is deleted.
    void SaveTo(std::string path) { _filePath = std::move(path); }
    // Called in a later frame than Send, whatever the outcome.
    std::function<void(WebRequest&)> OnDone;

    void Send();
    // Ends it without a word: OnDone isn't called.
    void Abort();

    // ---- Meanwhile and afterwards ----
    WebOutcome Outcome() const { return _outcome; }
    bool IsDone() const { return _outcome != WebOutcome::Running; }
    const std::string& Error() const { return _error; }  // empty after success
    int Status() const { return _status; }               // 0 without an answer
    const std::string& Body() const { return _body; }
    std::string Header(std::string_view name) const;  // whatever the case of its letters; empty without it
    const Fields& Headers() const { return _replyHeaders; }
    float DownloadProgress() const { return _downloadProgress; }  // 0 to 1; 0 while the length isn't known
    float UploadProgress() const { return _uploadProgress; }
    const std::string& Url() const { return _url; }

private:
    friend class WebTransfers;
    struct Transfer;

    void TakeHeader(std::string_view line);
    size_t TakeBody(std::string_view data);
    void Finish(int curlResult);
    void CloseFile(bool keep);

    std::string _method, _url, _requestBody, _filePath;
    Fields _headers, _replyHeaders;
    int _timeout = 0;
    WebOutcome _outcome = WebOutcome::Running;
    std::string _error, _statusLine, _body;
    int _status = 0;
    float _downloadProgress = 0, _uploadProgress = 0;
    std::unique_ptr<Transfer> _transfer;
};

// "a b&c" as "a%20b%26c".
std::string EscapeUrl(std::string_view text);

}  // namespace vellicor::core
