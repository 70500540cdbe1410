#include "storage/local/DataWrapper.h"

#include "engine/MainThread.h"
#include "storage/local/IO.h"
#include "storage/local/RecordsBegunAnew.h"

namespace vellicor::storage {

void DataWrapperBase::Initialize(std::shared_ptr<IO> io, std::shared_ptr<AnalyticEvents> analytic,
                                 MainThread& mainThread, std::string path) {
    _io = std::move(io);
    _analytic = std::move(analytic);
    _mainThread = &mainThread;
    _path = std::move(path);
    OnInitialize();
}

const DataWrapperBase::AnyRecord& DataWrapperBase::Load() {
    if (!_data) _data = ReadOrCreate();
    return _data;
}

std::future<DataWrapperBase::AnyRecord> DataWrapperBase::StartReading() {
    auto promise = std::make_shared<std::promise<AnyRecord>>();
    auto self = Shared(this);
    _io->RunOnWorker(_path, [promise, self] {
        try {
            promise->set_value(self->ReadOrCreate());
        } catch (...) {
            promise->set_exception(std::current_exception());
        }
    });
    return promise->get_future();
}

DataWrapperBase::AnyRecord DataWrapperBase::ReadOrCreate() {
    if (_io->IsExists(_path)) return Handle(_io->Read(_path));
    RecordsBegunAnew::Note(_path, false);
    return CreateAny();
}

// The newest version that decodes.
DataWrapperBase::AnyRecord DataWrapperBase::Handle(ReadResult first) {
    AnyRecord data;
    if (first.IsSuccess) {
        data = DecodeAny(first.Bytes);
        while (!data) {
            std::optional<ReadResult> older = first.NextBackup();
            if (!older) break;
            data = DecodeAny(older->Bytes);
            if (data) _analytic->SendBackupSuccessfullyRestored(first);
        }
    }
    if (!data) {
        _io->KeepUnreadableFiles(_path);
        RecordsBegunAnew::Note(_path, true);
        return ReplaceAny({first.FailureReason, first.Exception});
    }
    ValidateAny(data);
    return data;
}

WriteResult DataWrapperBase::Write() {
    WriteResult result = _io->Write(_path, EncodeAny(Load()));
    if (!result.IsSuccess) OnWriteFailed(result);
    return result;
}

std::future<WriteResult> DataWrapperBase::WriteAsync(std::stop_token token) {
    auto promise = std::make_shared<std::promise<WriteResult>>();
    auto self = Shared(this);
    Bytes bytes;
    try {
        bytes = EncodeAny(Load());
    } catch (const std::exception& error) {
        _analytic->SendUnexpectedTaskException(StorageError::Caught(error));
        promise->set_exception(std::current_exception());
        return promise->get_future();
    }
    _io->WriteAsync(_path, std::move(bytes), std::move(token), [promise, self](const WriteResult& result) {
        if (result.IsSuccess) return promise->set_value(result);
        self->_mainThread->Post([promise, self, result] {
            try {
                self->OnWriteFailed(result);
                promise->set_value(result);
            } catch (const std::exception& error) {
                self->_analytic->SendUnexpectedTaskException(StorageError::Caught(error));
                promise->set_exception(std::current_exception());
            }
        });
    });
    return promise->get_future();
}

void DataWrapperBase::Delete() {
    Forget();
    _io->DeleteFileWithBackups(_path);
}

bool DataWrapperBase::IsExistsOnDisk() const {
    return _io->IsExists(_path);
}

}  // namespace vellicor::storage
