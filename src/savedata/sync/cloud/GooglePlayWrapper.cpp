/*
 * Runs reads, saves and deletions of saved games, which all begin by opening the record.
 * AddToRequestList queues a request, OpenRecord opens the one at the front, and OnRecordOpen takes
 * it off, opens the next and carries out the purpose of the first. Only the opening is serialized:
 * with A and B queued, B is being opened while A is read. Local file errors and service errors
 * reach the caller through the same callback.
 */
#include "savedata/sync/cloud/GooglePlayWrapper.h"

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/MainThread.h"
#include "platform/games/JexoGpgs.h"

namespace vellicor::savedata {

using platform::JexoGpgs;
using platform::SavedGameRequestStatus;

namespace {

const char* NameOf(SavedGameRequestStatus status) {
    switch (status) {
        case SavedGameRequestStatus::TimeoutError:
            return "TimeoutError";
        case SavedGameRequestStatus::AuthenticationError:
            return "AuthenticationError";
        case SavedGameRequestStatus::BadInputError:
            return "BadInputError";
        default:
            return "InternalError";
    }
}

// The error code is the status value with its sign turned, so 2 becomes -2. Failures found on this
// side, such as a file error, use -1.
void AnswerWithStatus(const ICloudWrapper::Callback& callback, SavedGameRequestStatus status) {
    if (status == SavedGameRequestStatus::Success) return callback(CloudActionResult::Success, "", 0);
    callback(CloudActionResult::Error, NameOf(status), -static_cast<int>(status));
}

}  // namespace

void GooglePlayWrapper::Init() {
    JexoGpgs& games = JexoGpgs::Instance();
    // A failed sign-in also lets the cloud start; requests are then answered with
    // AuthenticationError by OpenRecord.
    if (games.IsAuthenticated() || games.HasAnswered()) return OnInitialized();
    games.OnGpgsAuthenticated.Add(this, &GooglePlayWrapper::OnSignInResult);
}

void GooglePlayWrapper::OnSignInResult(platform::SignInStatus) {
    // Removed at the first result, so a later sign-in does not raise OnInitialized again.
    JexoGpgs::Instance().OnGpgsAuthenticated.Remove(this, &GooglePlayWrapper::OnSignInResult);
    OnInitialized();
}

void GooglePlayWrapper::GetRecord(const std::string& filePath, const std::string& recordName, Callback callback) {
    AddToRequestList({OpenPurpose::Read, filePath, recordName, std::move(callback)});
}

void GooglePlayWrapper::UploadRecord(const std::string& filePath, const std::string& recordName, Callback callback) {
    AddToRequestList({OpenPurpose::Save, filePath, recordName, std::move(callback)});
}

void GooglePlayWrapper::DeleteRecord(const std::string& recordName, Callback callback) {
    AddToRequestList({OpenPurpose::Delete, "", recordName, std::move(callback)});
}

void GooglePlayWrapper::AddToRequestList(RequestInfo request) {
    _requests.push_back(std::move(request));
    // A size of 1 means that the queue was empty and nothing is being opened. Otherwise
    // OnRecordOpen gets to this request in its turn.
    if (_requests.size() == 1) OpenRecord();
}

void GooglePlayWrapper::OpenRecord() {
    auto onOpen = WhileAlive(this, &GooglePlayWrapper::OnRecordOpen);
    JexoGpgs& games = JexoGpgs::Instance();
    if (games.IsAuthenticated()) return games.Platform()->OpenSavedGame(_requests.front().RecordName, onOpen);
    // Posted instead of called, so the caller returns before its answer comes, and a long queue
    // does not nest one failure inside another.
    App().GetMainThread().Post([onOpen] { onOpen(SavedGameRequestStatus::AuthenticationError); });
}

// The queue moves on before anybody is answered, because an answer may add a request.
void GooglePlayWrapper::OnRecordOpen(SavedGameRequestStatus status) {
    const RequestInfo request = std::move(_requests.front());
    _requests.pop_front();
    if (!_requests.empty()) OpenRecord();
    if (status != SavedGameRequestStatus::Success) return AnswerWithStatus(request.OnAnswer, status);
    switch (request.Purpose) {
        case OpenPurpose::Read:
            return ReadRecord(request);
        case OpenPurpose::Save:
            return SaveRecord(request);
        case OpenPurpose::Delete:
            return RemoveRecord(request);
    }
}

void GooglePlayWrapper::ReadRecord(const RequestInfo& request) {
    // The request is captured by value, because the referenced one is a local of OnRecordOpen and
    // may be gone when the data arrives.
    auto onRead = [request](SavedGameRequestStatus status, const std::vector<uint8_t>& data) {
        if (status != SavedGameRequestStatus::Success) return AnswerWithStatus(request.OnAnswer, status);
        // An opened record without data is taken as not existing. SaveRecord keeps to the same
        // rule by refusing to upload empty data.
        if (data.empty()) {
            return request.OnAnswer(CloudActionResult::FileNotFound, "ReadRecord Failed - data is empty", -1);
        }
        try {
            // The file must be complete before Success is answered, since CloudHandler reads it
            // inside that answer.
            WriteWholeFile(request.FilePath, data);
        } catch (const std::exception& error) {
            return request.OnAnswer(CloudActionResult::Error, error.what(), -1);
        }
        AnswerWithStatus(request.OnAnswer, status);
    };
    JexoGpgs::Instance().Platform()->ReadSavedGame(request.RecordName, onRead);
}

void GooglePlayWrapper::SaveRecord(const RequestInfo& request) {
    std::vector<uint8_t> data;
    try {
        data = ReadWholeFile(request.FilePath);
    } catch (const std::exception& error) {
        return request.OnAnswer(CloudActionResult::Error, error.what(), -1);
    }
    if (data.empty()) return request.OnAnswer(CloudActionResult::Error, "Data for saving is empty", -1);
    // The commit gets the bytes themselves and a copy of the callback, so it needs neither the
    // file nor the request any more.
    JexoGpgs::Instance().Platform()->CommitSavedGame(request.RecordName, std::move(data),
                                                     std::bind_front(AnswerWithStatus, request.OnAnswer));
}

void GooglePlayWrapper::RemoveRecord(const RequestInfo& request) {
    JexoGpgs::Instance().Platform()->DeleteSavedGame(request.RecordName,
                                                     std::bind_front(AnswerWithStatus, request.OnAnswer));
}

}  // namespace vellicor::savedata
