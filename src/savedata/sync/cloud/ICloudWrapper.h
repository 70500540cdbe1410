#pragma once

#include <string>

#include "engine/Event.h"

namespace vellicor::savedata {

enum class CloudActionResult { Success = 0, FileNotFound = 1, CloudDisabledByUser = 2, Error = 3 };

// A cloud of named records, which travel through local files. Every request is answered once, on the main thread.
class ICloudWrapper : public Object {
public:
    using Callback = std::function<void(CloudActionResult state, const std::string& errorMessage, int errorCode)>;

    virtual void Init() = 0;
    virtual void GetRecord(const std::string& filePath, const std::string& recordName, Callback callback) = 0;
    virtual void UploadRecord(const std::string& filePath, const std::string& recordName, Callback callback) = 0;
    virtual void DeleteRecord(const std::string& recordName, Callback callback) = 0;

    Event<> OnInitialized;
};

}  // namespace vellicor::savedata
