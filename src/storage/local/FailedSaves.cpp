#include "storage/local/FailedSaves.h"

namespace vellicor::storage {

void FailedSaves::Add(const std::string& record, ByteView bytes) {
    std::lock_guard lock(_mutex);
    _bytes[record] = Bytes(bytes.begin(), bytes.end());
}

void FailedSaves::Remove(const std::string& record) {
    std::lock_guard lock(_mutex);
    _bytes.erase(record);
}

void FailedSaves::Clear() {
    std::lock_guard lock(_mutex);
    _bytes.clear();
}

bool FailedSaves::Contains(const std::string& record) {
    std::lock_guard lock(_mutex);
    return _bytes.contains(record);
}

void FailedSaves::Retry() {
    std::vector<std::string> records;
    {
        std::lock_guard lock(_mutex);
        for (const auto& [record, bytes] : _bytes) records.push_back(record);
    }
    for (const std::string& record : records) {
        _files.RunInQueue(record, [this, record] { Retry(record); });
    }
}

void FailedSaves::Retry(const std::string& record) {
    std::unique_lock lock(_mutex);
    const auto failed = _bytes.find(record);
    if (failed == _bytes.end()) return;  // a newer save or a deletion came first
    const Bytes bytes = failed->second;
    lock.unlock();
    try {
        _save(record, bytes);
    } catch (const std::exception&) {
        // It has been reported, and stays for the next time.
    }
}

}  // namespace vellicor::storage
