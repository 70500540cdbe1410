#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "storage/local/Disk.h"

namespace vellicor::storage {

// Sees to it that saved files reach the disk, which takes much longer than saving them, and only then removes the files
// that they replace. Of saves in quick succession only the last needs to get there.
class Flusher {
public:
    using Failed = std::function<void(const std::string& record, const std::exception& error)>;
    using Delete = std::function<void(const std::vector<std::string>& files)>;

    Flusher(Disk& disk, Failed failed, Delete remove)
        : _disk(disk), _failed(std::move(failed)), _delete(std::move(remove)) {}
    ~Flusher();  // once everything is on the disk
    Flusher(const Flusher&) = delete;
    Flusher& operator=(const Flusher&) = delete;

    void Add(const std::string& record, const std::string& directory, File saved, std::vector<std::string> outdated);
    void Finish();  // waits until everything is on the disk
    // While it is paused, it works only if somebody waits for it in Finish.
    void Pause(bool isPaused);

private:
    struct Save {
        std::string Directory;
        File Saved;
        std::vector<std::string> Outdated;
    };

    bool MayWork() const { return !_saves.empty() && (!_paused || _waiting > 0); }
    void Work();
    void Flush(const std::string& record, const Save& save);

    Disk& _disk;
    Failed _failed;
    Delete _delete;
    std::mutex _mutex;
    std::condition_variable _changed;
    std::map<std::string, Save> _saves;  // by record
    bool _paused = false;
    int _waiting = 0;  // for it to finish
    bool _working = false;
    bool _ending = false;
    std::thread _worker;  // from the first save on
};

}  // namespace vellicor::storage
