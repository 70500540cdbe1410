/*
 * Stores values in files, as plain or gzip-compressed object graphs. ReadFile and WriteFile get an
 * untyped pointer and a ValueType that says what it points to. Both classes run their
 * serialization through LoggingFailure, which turns a SerializationError into a log line and
 * false. The plain provider copies byte vectors unchanged, while the compressed one sends them
 * through the object graph as well.
 */
#include "core/data/BinaryFileDataProvider.h"

#include <filesystem>

#include "core/data/GZipUtils.h"
#include "core/data/ObjectGraph.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace vellicor::core {

namespace {

using Bytes = std::vector<uint8_t>;

// Only SerializationError is caught; anything else that the work throws, such as a file system
// error, reaches the caller.
template <class Work>
bool LoggingFailure(const char* what, Work work) {
    try {
        work();
        return true;
    } catch (const SerializationError& error) {
        LogError(std::string(what) + error.what());
        return false;
    }
}

constexpr const char* WriteFailure = "Failed to serialize. Reason: ";
constexpr const char* ReadFailure = "Failed to deserialize. Reason: ";

}  // namespace

BinaryFileDataProvider::BinaryFileDataProvider(std::string prepath) : FileDataProviderBase(std::move(prepath)) {
    std::filesystem::create_directories(_prepath);
}

bool BinaryFileDataProvider::Read(const std::string& key, void* value, const ValueType& type) {
    // A missing file is only reported here; the base class still handles the read.
    if (!HasKey(key)) LogInfo("There is no file " + GetPath(key));
    return FileDataProviderBase::Read(key, value, type);
}

void BinaryFileDataProvider::WriteFile(const std::string& fullPath, const void* value, const ValueType& type) {
    if (*type.type == typeid(Bytes)) return WriteWholeFile(fullPath, *static_cast<const Bytes*>(value));
    // The graph is built before the file is written, so a value that can't be serialized leaves an
    // earlier file as it was.
    LoggingFailure(WriteFailure, [&] { WriteWholeFile(fullPath, ObjectGraph::Write(value, type)); });
}

bool BinaryFileDataProvider::ReadFile(const std::string& fullPath, void* value, const ValueType& type) {
    if (!std::filesystem::is_regular_file(fullPath)) return false;
    Bytes bytes = ReadWholeFile(fullPath);
    if (*type.type == typeid(Bytes)) {
        *static_cast<Bytes*>(value) = std::move(bytes);
        return true;
    }
    return LoggingFailure(ReadFailure, [&] { ObjectGraph::Read(bytes, value, type); });
}

void CompressedBinaryFileDataProvider::WriteFile(const std::string& fullPath, const void* value,
                                                 const ValueType& type) {
    LoggingFailure(WriteFailure, [&] {
        auto packed = GZipUtils::Compress(ObjectGraph::Write(value, type));
        // Thrown to reach the log through LoggingFailure, before anything is written.
        if (!packed) throw SerializationError("it can't be compressed");
        WriteWholeFile(fullPath, *packed);
    });
}

bool CompressedBinaryFileDataProvider::ReadFile(const std::string& fullPath, void* value, const ValueType& type) {
    if (!std::filesystem::is_regular_file(fullPath)) return false;
    return LoggingFailure(ReadFailure, [&] {
        auto bytes = GZipUtils::DecompressFile(ReadWholeFile(fullPath));
        if (!bytes) throw SerializationError("it is not compressed by gzip, or damaged");
        ObjectGraph::Read(*bytes, value, type);
    });
}

}  // namespace vellicor::core
