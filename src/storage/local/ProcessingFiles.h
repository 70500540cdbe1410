#pragma once

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/Object.h"

namespace vellicor::storage {

// Keeps work on the same record in order, one piece at a time, while other records go on beside it.
class ProcessingFiles {
public:
    ProcessingFiles() = default;
    ~ProcessingFiles() { Close(); }
    ProcessingFiles(const ProcessingFiles&) = delete;
    ProcessingFiles& operator=(const ProcessingFiles&) = delete;

    void RunInQueue(const std::string& record, Action work);  // on a worker; must not throw

    void Close();  // once all that waits is done; later work runs on the calling thread

    // On the calling thread, after all that waits for the record.
    template <class Work>
    auto RunNow(const std::string& record, Work work) {
        struct Turn {
            Turn(ProcessingFiles& files, const std::string& record) : Files(files), Record(record) {
                Files.Take(Record);
            }
            ~Turn() { Files.Release(Record); }
            ProcessingFiles& Files;
            const std::string& Record;
        } turn(*this, record);
        return work();
    }

private:
    void Take(const std::string& record);
    void Release(const std::string& record);
    void MakeReady(const std::string& record);
    void Work();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::map<std::string, std::deque<Action>> _waiting;  // there as long as somebody is at the record
    std::deque<std::string> _ready;                                     // records whose next work may start
    std::vector<std::thread> _workers;                                  // as many as ever had something to do at once
    size_t _idle = 0;
    bool _closed = false;
};

}  // namespace vellicor::storage
