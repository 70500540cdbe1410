#pragma once

#include "engine/Routine.h"
#include "savedata/sync/cloud/ICloudWrapper.h"
#include "storage/Bytes.h"

namespace vellicor::savedata {

enum class CloudHandlerErrors {
    None = 0,
    NotInitialized = 1,
    OnProcessing = 2,
    IncorrectPath = 3,
    FileDoesntExist = 4,  // the downloaded file
    FileNotFound = 5,     // in the cloud
    DisabledByUser = 6,
    Other = 7,
};

struct CloudAnswer {
    CloudHandlerErrors Error = CloudHandlerErrors::None;
    std::string ErrorMessage;
    int ErrorCode = -1;
    storage::Bytes Data;  // of a download

    bool IsSuccess() const { return Error == CloudHandlerErrors::None; }
};

// Gets, uploads and deletes the records of a cloud as bytes. It answers every request once, on the main thread. Until
// the device is online and the cloud is ready, it answers NotInitialized before the call returns.
class CloudHandler : public Object {
public:
    using Callback = std::function<void(const CloudAnswer&)>;

    explicit CloudHandler(std::shared_ptr<ICloudWrapper> cloud) : _cloud(std::move(cloud)) {}
    ~CloudHandler() override { _waitForNetwork.Stop(); }
    void Init(Action onInitialized);

    void GetRecordAsync(const std::string& recordName, Callback callback);
    void UploadRecordAsync(const std::string& recordName, storage::ByteView bytes, Callback callback);
    void DeleteRecord(const std::string& recordName, Callback callback);

private:
    Routine InitOnceOnline();
    void OnCloudInitialized();
    std::string NewTemporaryFile(const std::string& recordName);
    ICloudWrapper::Callback AnswerTo(Callback callback, const std::string& temporaryFile, bool isDownload);

    std::shared_ptr<ICloudWrapper> _cloud;
    Action _onInitialized;
    RoutineHandle _waitForNetwork;
    bool _isInitialized = false;
    int _temporaryFiles = 0;
};

}  // namespace vellicor::savedata
