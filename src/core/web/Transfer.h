#pragma once

#include <atomic>
#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>

#include "core/web/WebRequest.h"

struct curl_slist;

namespace vellicor::core {

// One exchange with a server, as libcurl carries it out. From its start until IsFinished the network thread owns it;
// the main thread then touches only the atomic members.
class Transfer {
public:
    Transfer(WebRequest::Message request, std::string filePath, int localSocket);
    ~Transfer();  // deletes a download that nobody took

    // ---- On the network thread ----
    void* Open();  // returns the libcurl handle, ready to be started
    void* Handle() const { return _easy; }
    void Finish(int curlResult);

    // ---- On the main thread, once it is finished ----
    WebRequest::Answer TakeAnswer();  // moves a download to its place

    std::atomic<bool> IsFinished = false, IsAborted = false;
    std::atomic<float> DownloadProgress = 0, UploadProgress = 0;
    std::atomic<uint64_t> DownloadedBytes = 0;

private:
    void SetRequestOptions();
    void SetCallbacks();
    void TakeHeader(std::string_view line);
    bool TakeBody(std::string_view data);
    bool OpenFile();
    bool CloseFile();
    void FailToStore();

    const WebRequest::Message _request;
    const std::string _filePath, _partPath;  // a download grows beside its place
    const int _localSocket;                  // see WebTransfers::LocalRoute
    WebRequest::Answer _answer;
    std::string _statusLine, _errorText;
    void* _easy = nullptr;
    curl_slist* _headerLines = nullptr;
    std::FILE* _file = nullptr;
};

}  // namespace vellicor::core
