/*
 * Moves record bytes to and from a cloud that works on files. Init clears old transfers, waits for
 * the network, then starts the cloud, and requests are refused until its sign-in has been handled.
 * A request gets a temporary file, and AnswerTo wraps the caller's callback so that the result is
 * translated and the file removed before the caller hears of it.
 */
#include "savedata/sync/cloud/CloudHandler.h"

#include <filesystem>

#include "core/threading/RoutineManager.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/MainThread.h"

namespace vellicor::savedata {

namespace {

constexpr double SecondsBetweenNetworkChecks = 5;

std::filesystem::path TransfersFolder() {
    return std::filesystem::path(ApplicationUtils::PersistentDirectory()) / "cloud_transfers";
}

// A missing file has a meaning of its own only for a download, where the cloud simply holds no
// such record. For an upload or a deletion it becomes Other.
CloudHandlerErrors ErrorOf(CloudActionResult state, bool isDownload) {
    if (state == CloudActionResult::CloudDisabledByUser) return CloudHandlerErrors::DisabledByUser;
    if (state == CloudActionResult::FileNotFound && isDownload) return CloudHandlerErrors::FileNotFound;
    return CloudHandlerErrors::Other;
}

CloudAnswer ReadDownload(const std::string& path) {
    try {
        return {.Data = ReadWholeFile(path)};
    } catch (const std::exception&) {
        return {CloudHandlerErrors::FileDoesntExist, path};
    }
}

}  // namespace

void CloudHandler::Init(Action onInitialized) {
    _onInitialized = std::move(onInitialized);
    std::error_code ignored;
    // This must come before the first request, since the file numbers start again at 1 in a new
    // run and could meet old names.
    std::filesystem::remove_all(TransfersFolder(), ignored);  // what a killed run has left
    _waitForNetwork = RoutineManager::Instance()->StartCor(InitOnceOnline());
}

Routine CloudHandler::InitOnceOnline() {
    while (!ApplicationUtils::IsInternetConnection()) co_await Wait(SecondsBetweenNetworkChecks);
    // The listener is added before Init, because a wrapper may raise OnInitialized inside that
    // call, as GooglePlayWrapper does when the sign-in result is already in.
    _cloud->OnInitialized.Add(this, &CloudHandler::OnCloudInitialized);
    _cloud->Init();
}

// The other listeners of the sign-in, the permission among them, have their turn first.
void CloudHandler::OnCloudInitialized() {
    App().GetMainThread().Post(WhileAlive(this, [this] {
        _isInitialized = true;
        Call(std::exchange(_onInitialized, {}));
    }));
}

// Each request has a file of its own, so that none overwrites the bytes of one that still waits.
std::string CloudHandler::NewTemporaryFile(const std::string& recordName) {
    std::error_code ignored;  // writing the file fails then, and that is reported
    std::filesystem::create_directories(TransfersFolder(), ignored);
    return TransfersFolder() / (recordName + "." + std::to_string(++_temporaryFiles));
}

ICloudWrapper::Callback CloudHandler::AnswerTo(Callback callback, const std::string& temporaryFile, bool isDownload) {
    return WhileAlive(this, [=](CloudActionResult state, const std::string& errorMessage, int errorCode) {
        CloudAnswer answer;
        if (state != CloudActionResult::Success) {
            answer = {ErrorOf(state, isDownload), errorMessage, errorCode};
        } else if (isDownload) {
            // The bytes are read into the answer before the file is removed below, so the callback
            // does not depend on the file.
            answer = ReadDownload(temporaryFile);
        }
        std::error_code ignored;
        std::filesystem::remove(temporaryFile, ignored);
        callback(answer);
    });
}

void CloudHandler::GetRecordAsync(const std::string& recordName, Callback callback) {
    if (!_isInitialized) return callback({CloudHandlerErrors::NotInitialized});
    const std::string file = NewTemporaryFile(recordName);
    _cloud->GetRecord(file, recordName, AnswerTo(std::move(callback), file, true));
}

void CloudHandler::UploadRecordAsync(const std::string& recordName, storage::ByteView bytes, Callback callback) {
    if (!_isInitialized) return callback({CloudHandlerErrors::NotInitialized});
    const std::string file = NewTemporaryFile(recordName);
    try {
        // The bytes are on disk before this method returns, so the caller's view need not outlive
        // the call. If the write fails, the callback runs at once and the cloud is not asked.
        WriteWholeFile(file, bytes);
    } catch (const std::exception& error) {
        return callback({CloudHandlerErrors::Other, error.what()});
    }
    _cloud->UploadRecord(file, recordName, AnswerTo(std::move(callback), file, false));
}

void CloudHandler::DeleteRecord(const std::string& recordName, Callback callback) {
    if (!_isInitialized) return callback({CloudHandlerErrors::NotInitialized});
    _cloud->DeleteRecord(recordName, AnswerTo(std::move(callback), "", false));
}

}  // namespace vellicor::savedata
