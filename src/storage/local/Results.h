#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "storage/Bytes.h"

namespace vellicor::storage {

enum class ReadFailureReason : int32_t {
    None = 0,
    Undefined = 1,
    FileNotFound = 2,
    FileIsEmpty = 3,
    OperationCanceled = 4,
    IncorrectPath = 5,
};

enum class WriteFailureReason : int32_t {
    None = 0,
    Undefined = 1,
    OutOfDiskSpace = 2,
    DataIsEmpty = 3,
    OperationCanceled = 4,
    IncorrectPath = 5,
};

// An error that was caught, as reports tell it.
struct StorageError {
    std::string Message;
    std::string StackTrace;

    static StorageError Caught(const std::exception& error);  // inside its catch block
};

struct ReadResult {
    bool IsSuccess = false;
    storage::Bytes Bytes;
    ReadFailureReason FailureReason = ReadFailureReason::None;
    std::optional<StorageError> Exception;
    std::string FullPath;  // of the record
    size_t FileCount = 0;  // files that the record had
    // For bytes that can't be used: what the next older file holds, until there is none. Reports what it learns.
    std::function<std::optional<ReadResult>()> NextBackup;
};

struct WriteResult {
    bool IsSuccess = false;
    WriteFailureReason FailureReason = WriteFailureReason::None;
    std::optional<StorageError> Exception;
};

}  // namespace vellicor::storage
