#pragma once

#include <deque>

#include "platform/games/IGamesClient.h"
#include "savedata/sync/cloud/ICloudWrapper.h"

namespace vellicor::savedata {

// The saved games of the device's games service as a cloud. Requests wait in a queue, because only one saved game may
// be in the course of opening. The wrapper is initialised by the first sign-in result, also if that is a failure.
class GooglePlayWrapper : public ICloudWrapper {
public:
    void Init() override;
    void GetRecord(const std::string& filePath, const std::string& recordName, Callback callback) override;
    void UploadRecord(const std::string& filePath, const std::string& recordName, Callback callback) override;
    void DeleteRecord(const std::string& recordName, Callback callback) override;

private:
    enum class OpenPurpose { Read = 0, Save = 1, Delete = 2 };

    struct RequestInfo {
        OpenPurpose Purpose;
        std::string FilePath;
        std::string RecordName;
        Callback OnAnswer;
    };

    void OnSignInResult(platform::SignInStatus);
    void AddToRequestList(RequestInfo request);
    void OpenRecord();
    void OnRecordOpen(platform::SavedGameRequestStatus status);
    void ReadRecord(const RequestInfo& request);
    void SaveRecord(const RequestInfo& request);
    void RemoveRecord(const RequestInfo& request);

    std::deque<RequestInfo> _requests;  // the first is being opened
};

}  // namespace vellicor::savedata
