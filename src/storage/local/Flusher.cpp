#include "storage/local/Flusher.h"

#include <fcntl.h>

#include <algorithm>
#include <iterator>

namespace vellicor::storage {

Flusher::~Flusher() {
    {
        std::lock_guard lock(_mutex);
        _ending = true;
    }
    _changed.notify_all();
    if (_worker.joinable()) _worker.join();
}

void Flusher::Add(const std::string& record, const std::string& directory, File saved,
                  std::vector<std::string> outdated) {
    std::lock_guard lock(_mutex);
    // The newest save names all that was set aside, also by those that it overtakes.
    _saves.insert_or_assign(record, Save{directory, std::move(saved), std::move(outdated)});
    if (!_worker.joinable()) _worker = std::thread(&Flusher::Work, this);
    if (MayWork()) _changed.notify_all();
}

void Flusher::Finish() {
    std::unique_lock lock(_mutex);
    ++_waiting;
    _changed.notify_all();
    _changed.wait(lock, [&] { return _saves.empty() && !_working; });
    --_waiting;
}

void Flusher::Pause(bool isPaused) {
    std::lock_guard lock(_mutex);
    _paused = isPaused;
    _changed.notify_all();
}

void Flusher::Work() {
    std::unique_lock lock(_mutex);
    for (;;) {
        _changed.wait(lock, [&] { return MayWork() || _ending; });
        if (_saves.empty()) return;
        auto saves = std::exchange(_saves, {});
        _working = true;
        lock.unlock();
        // On a slow disk each flush takes a tenth of a second, so a folder is flushed once, with the last of its records.
        std::map<std::string, std::string> last;  // by folder
        for (const auto& [record, save] : saves) last[save.Directory] = record;
        for (auto& [record, save] : saves) {
            Save& lastSave = saves.at(last[save.Directory]);
            if (&save == &lastSave) continue;
            try {
                _disk.Flush(save.Saved);
                std::ranges::move(save.Outdated, std::back_inserter(lastSave.Outdated));
            } catch (const std::exception& error) {
                _failed(record, error);
            }
        }
        for (const auto& [directory, record] : last) Flush(record, saves.at(record));
        saves.clear();
        lock.lock();
        _working = false;
        _changed.notify_all();
    }
}

void Flusher::Flush(const std::string& record, const Save& save) {
    try {
        _disk.Flush(save.Saved);
        _disk.Flush(File::Open(save.Directory, O_RDONLY | O_DIRECTORY));
        _delete(save.Outdated);
    } catch (const std::exception& error) {
        _failed(record, error);  // the files that were to go stay for the next save's flush
    }
}

}  // namespace vellicor::storage
