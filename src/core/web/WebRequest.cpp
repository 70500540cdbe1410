/*
 * Builds a request on the main thread, checks what goes into its header lines and hands it to
 * WebTransfers, which calls MakeTransfer when it is sent and Finish when it is over. Between the
 * two, _transfer holds the running state; afterwards _answer holds the outcome. An outcome other
 * than Running is final: the request can then neither be sent nor aborted.
 */
#include "core/web/WebRequest.h"

#include <algorithm>
#include <stdexcept>

#include "core/web/Transfer.h"
#include "core/web/WebTransfers.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Random.h"

namespace vellicor::core {

namespace {

// A quote or line end in a name would end it early, so these are written as codes: a"b becomes
// "a%22b".
std::string QuotedName(const std::string& name) {
    std::string quoted;
    for (char c : name) quoted += c == '"' ? "%22" : c == '\r' ? "%0D" : c == '\n' ? "%0A" : std::string(1, c);
    return "\"" + quoted + "\"";
}

bool IsLetterOrDigit(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

}  // namespace

std::string EscapeUrl(std::string_view text) {
    constexpr std::string_view Digits = "0123456789ABCDEF";
    std::string escaped;
    for (char c : text) {
        if (IsLetterOrDigit(c) || c == '-' || c == '_' || c == '.' || c == '~') {
            escaped += c;
        } else {
            // The masks also hold for bytes above 127, which are negative where char is signed:
            // the byte C3 gives %C3.
            escaped += {'%', Digits[c >> 4 & 15], Digits[c & 15]};
        }
    }
    return escaped;
}

WebRequest::WebRequest(std::string method, std::string url) : _request{std::move(method), std::move(url), {}, {}} {
    if (!IsValidHeaderName(_request.Method)) throw std::invalid_argument("'" + _request.Method + "' is not a method");
}

WebRequest::~WebRequest() = default;

bool WebRequest::IsValidHeaderName(std::string_view name) {
    constexpr std::string_view Signs = "!#$%&'*+-.^_`|~";
    return !name.empty() &&
           std::ranges::all_of(name, [&](char c) { return IsLetterOrDigit(c) || Signs.find(c) != Signs.npos; });
}

bool WebRequest::IsValidHeaderValue(std::string_view value) {
    // The length 3 is given because the text would otherwise stop before its zero.
    return value.find_first_of(std::string_view("\r\n\0", 3)) == std::string_view::npos;
}

void WebRequest::SetHeader(const std::string& name, const std::string& value) {
    if (!IsValidHeaderName(name) || !IsValidHeaderValue(value)) throw std::invalid_argument("invalid header " + name);
    _request.Headers.Set(name, value);
}

void WebRequest::SetBody(std::string body, const std::string& contentType) {
    _request.Body = std::move(body);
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
        // These lines become part of the body, where SetHeader doesn't check them.
        if (!IsValidHeaderValue(part.ContentType)) throw std::invalid_argument("a content type can't have line ends");
        body += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + QuotedName(part.Name);
        if (!part.FileName.empty()) body += "; filename=" + QuotedName(part.FileName);
        if (!part.ContentType.empty()) body += "\r\nContent-Type: " + part.ContentType;
        body += "\r\n\r\n" + part.Data + "\r\n";
    }
    SetBody(body + "--" + boundary + "--\r\n", "multipart/form-data; boundary=" + boundary);
}

void WebRequest::Send() {
    if (_transfer || IsDone()) throw std::logic_error("a request can be sent once");
    WebTransfers::Instance().Add(Shared(this));
}

void WebRequest::MakeTransfer(int serverSocket) {
    _transfer = std::make_shared<Transfer>(_request, _filePath, serverSocket);
}

void WebRequest::Abort() {
    if (IsDone()) return;
    // The list in WebTransfers or the callback may hold the last reference to this request, and
    // both are dropped below.
    std::shared_ptr<Object> keep = weak_from_this().lock();
    OnDone = nullptr;
    _answer = {.Outcome = WebOutcome::ConnectionError, .Error = "aborted"};
    // Remove reads _transfer, so the reset has to wait until after it.
    if (_transfer) WebTransfers::Instance().Remove(*this);
    _transfer.reset();
}

void WebRequest::Finish() {
    // A transfer told to abort can still become finished before this line; it counts as timed out
    // all the same.
    bool hasArrived = _transfer->IsFinished && !_transfer->IsAborted;
    _answer =
        hasArrived ? _transfer->TakeAnswer() : Answer{.Outcome = WebOutcome::ConnectionError, .Error = TimeoutError};
    _transfer.reset();
    // The callback is moved out, so one that holds its own request is freed after the call and
    // doesn't keep it alive for ever.
    if (auto onDone = std::exchange(OnDone, nullptr)) Contain([&] { onDone(*this); });
}

float WebRequest::DownloadProgress() const {
    // Without a transfer this is 1 after success and 0 otherwise, also before sending.
    return _transfer ? _transfer->DownloadProgress.load() : static_cast<float>(Outcome() == WebOutcome::Success);
}

float WebRequest::UploadProgress() const {
    return _transfer ? _transfer->UploadProgress.load() : static_cast<float>(Outcome() == WebOutcome::Success);
}

uint64_t WebRequest::DownloadedBytes() const {
    return _transfer ? _transfer->DownloadedBytes.load() : 0;
}

}  // namespace vellicor::core
