#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "storage/Bytes.h"
#include "storage/local/ProcessingFiles.h"

namespace vellicor::storage {

// What could not be saved, most likely because the disk is full, for another try. A record's entry changes only in that
// record's turn.
class FailedSaves {
public:
    using Save = std::function<void(const std::string& record, ByteView bytes)>;  // throws if it fails again

    FailedSaves(ProcessingFiles& files, Save save) : _files(files), _save(std::move(save)) {}

    void Add(const std::string& record, ByteView bytes);
    void Remove(const std::string& record);  // it has been saved or deleted
    void Clear();
    bool Contains(const std::string& record);
    void Retry();  // on a worker

private:
    void Retry(const std::string& record);

    ProcessingFiles& _files;
    const Save _save;
    std::mutex _mutex;
    std::map<std::string, Bytes> _bytes;  // what each record would hold
};

}  // namespace vellicor::storage
