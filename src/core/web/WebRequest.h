#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/web/HttpHeaders.h"
#include "engine/Object.h"

namespace vellicor::core {

class Transfer;

enum class WebOutcome {
    Running,
    Success,          // "not modified", which has no body, too
    ConnectionError,  // no answer: no connection, a time-out, a broken transfer
    HttpError,        // the server's answer is an error
    DataError         // the answer could not be stored
};

// One request over HTTP, used from the main thread. Once sent, it lives until it is done, whether or not it is held.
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
        std::string ContentType;  // empty: none is sent
    };
    struct Message {
        std::string Method, Url;
        HttpHeaders Headers;
        std::string Body;
    };
    struct Answer {
        WebOutcome Outcome = WebOutcome::Running;
        int Status = 0;
        HttpHeaders Headers;
        std::string Body, Error;
    };
    static constexpr const char* TimeoutError = "Request timeout";

    WebRequest(std::string method, std::string url);
    ~WebRequest() override;

    // ---- Before sending ----
    // A name is a token of HTTP; a value has no line ends or zeros.
    static bool IsValidHeaderName(std::string_view name);
    static bool IsValidHeaderValue(std::string_view value);
    void SetHeader(const std::string& name, const std::string& value);  // throws for an invalid one
    const HttpHeaders& RequestHeaders() const { return _request.Headers; }
    void SetTimeout(int seconds) { _timeout = seconds; }  // of the application's real time; 0 waits for ever
    void SetBody(std::string body, const std::string& contentType);
    void SetForm(const Fields& fields);
    void SetMultipart(const std::vector<Part>& parts);
    // The answer goes into this file instead of the memory. The file changes only when the whole answer is there.
    void SaveTo(std::string path) { _filePath = std::move(path); }
    // Called in a later frame than Send, whatever the outcome.
    std::function<void(WebRequest&)> OnDone;

    void Send();
    // Ends the request without calling OnDone.
    void Abort();

    // ---- Meanwhile and afterwards ----
    WebOutcome Outcome() const { return _answer.Outcome; }
    bool IsDone() const { return Outcome() != WebOutcome::Running; }
    const std::string& Error() const { return _answer.Error; }  // empty after success
    int Status() const { return _answer.Status; }               // 0 without an answer
    const std::string& Body() const { return _answer.Body; }
    std::string TakeBody() { return std::move(_answer.Body); }
    std::string Header(std::string_view name) const { return _answer.Headers.Get(name); }
    const HttpHeaders& Headers() const { return _answer.Headers; }
    float DownloadProgress() const;  // 0 to 1; 0 while the length isn't known
    float UploadProgress() const;
    uint64_t DownloadedBytes() const;  // while it runs
    const std::string& Url() const { return _request.Url; }

private:
    friend class WebTransfers;
    void MakeTransfer(int serverSocket);
    void Finish();

    Message _request;
    std::string _filePath;
    int _timeout = 0;
    Answer _answer;
    std::shared_ptr<Transfer> _transfer;  // while it runs
};

// "a b&c" as "a%20b%26c".
std::string EscapeUrl(std::string_view text);

}  // namespace vellicor::core
