#pragma once

#include <future>
#include <stop_token>

#include "storage/local/Results.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::engine {
class MainThread;
}

namespace vellicor::storage {

class AnalyticEvents;
class IO;

// Why no file of a record could be used; None with no error when they were read but didn't decode.
struct ReadFailure {
    ReadFailureReason FailureReason = ReadFailureReason::None;
    std::optional<StorageError> Exception;
};

// What all record wrappers share, whatever their record. Made by LocalStorage only.
class DataWrapperBase : public Object {
public:
    // Keeps the record; reads or creates it first where nobody has yet.
    WriteResult Write();
    void WriteIfMissing() {
        if (!IsExistsOnDisk()) Write();
    }
    // Encodes the record now and writes it on a worker. The main thread must not wait for the result.
    std::future<WriteResult> WriteAsync(std::stop_token token = {});
    // Forgets the record and deletes its files.
    void Delete();
    bool IsExistsOnDisk() const;

protected:
    using AnyRecord = std::shared_ptr<void>;

    virtual void OnWriteFailed(const WriteResult& failedResult) {}
    virtual void OnInitialize() {}

    virtual AnyRecord CreateAny() = 0;
    virtual AnyRecord DecodeAny(ByteView bytes) = 0;  // null when it can't
    virtual Bytes EncodeAny(const AnyRecord& data) = 0;
    virtual void ValidateAny(AnyRecord& data) = 0;
    virtual AnyRecord ReplaceAny(const ReadFailure& failure) = 0;

    virtual const AnyRecord& Load();
    virtual void Forget() { _data = nullptr; }  // the record in memory; the next one who asks reads the file
    std::future<AnyRecord> StartReading();

    AnyRecord _data;  // null until it is first asked for

private:
    friend class LocalStorage;
    void Initialize(std::shared_ptr<IO> io, std::shared_ptr<AnalyticEvents> analytic, MainThread& mainThread,
                    std::string path);
    AnyRecord ReadOrCreate();
    AnyRecord Handle(ReadResult first);

    std::shared_ptr<IO> _io;
    std::shared_ptr<AnalyticEvents> _analytic;
    MainThread* _mainThread = nullptr;
    std::string _path;
};

// One stored record of a module. It is read, or created, when it is first asked for; the module changes it in place and
// writes it. A module derives its wrapper to say what a new record holds and what an old one lacks:
//
//     class HistoryDataWrapper : public LazyDataWrapper<HistoryData> {
//         void ValidateDataAfterRead(HistoryData& data) override { … }
//     };
//     auto history = storage.CreateDataWrapper<HistoryDataWrapper>(directory, "history");
//     history->Data()->Levels.push_back(level);
//     history->Write();
template <class T>
class LazyDataWrapper : public DataWrapperBase {
public:
    std::shared_ptr<T> Data() { return std::static_pointer_cast<T>(Load()); }
    void SetNewData(std::shared_ptr<T> data) { _data = std::move(data); }  // without writing it

protected:
    virtual std::shared_ptr<T> Create() { return std::make_shared<T>(); }
    virtual bool TryDeserialize(ByteView bytes, std::shared_ptr<T>& data) {
        return JexoSerializer::TryDeserialize(bytes, data);
    }
    virtual Bytes Serialize(const std::shared_ptr<T>& data) {  // empty when it can't, which makes the write fail
        Bytes bytes;
        JexoSerializer::TrySerialize(data, bytes);
        return bytes;
    }
    virtual void ValidateDataAfterRead(T& data) {}
    virtual std::shared_ptr<T> OnReadFailed(const ReadFailure& failure) { return Create(); }

private:
    AnyRecord CreateAny() final { return Create(); }
    AnyRecord DecodeAny(ByteView bytes) final {
        std::shared_ptr<T> data;
        return TryDeserialize(bytes, data) ? data : nullptr;
    }
    Bytes EncodeAny(const AnyRecord& data) final { return Serialize(std::static_pointer_cast<T>(data)); }
    void ValidateAny(AnyRecord& data) final { ValidateDataAfterRead(*static_cast<T*>(data.get())); }
    AnyRecord ReplaceAny(const ReadFailure& failure) final { return OnReadFailed(failure); }
};

// The same for a record that is needed soon after the start: reading begins at once on another thread, where the record
// is also decoded, validated or created.
template <class T>
class AsyncDataWrapper : public LazyDataWrapper<T> {
protected:
    void OnInitialize() override { _reading = this->StartReading(); }
    const DataWrapperBase::AnyRecord& Load() override {
        if (!this->_data && _reading.valid()) this->_data = _reading.get();
        return DataWrapperBase::Load();
    }
    void Forget() override {
        _reading = {};
        DataWrapperBase::Forget();
    }

private:
    std::future<DataWrapperBase::AnyRecord> _reading;
};

}  // namespace vellicor::storage
