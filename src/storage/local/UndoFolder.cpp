#include "storage/local/UndoFolder.h"

#include <fcntl.h>

#include "engine/Files.h"
#include "engine/Log.h"
#include "storage/local/IO.h"

namespace vellicor::storage {

namespace fs = std::filesystem;

namespace {

// Stands for a record that didn't exist. An empty file would not do: that is what a loss of power makes of a record
// that has not reached the disk yet.
const Bytes NoRecord = {0};

}  // namespace

UndoFolder::UndoFolder(IO& io, const fs::path& root)
    : _io(io), _root(root.lexically_normal()), _folder(_root / "undo"), _discarded(_root / "undo~old") {}

void UndoFolder::BeginGroup() {
    if (_depth++ == 0) _io.PauseFlushing(true);
}

void UndoFolder::EndGroup() {
    if (--_depth > 0) return;
    if (!_kept.empty()) Discard();
    _kept.clear();
    _hasGivenUp = false;
    _io.PauseFlushing(false);
}

void UndoFolder::BeforeChange(const std::string& record) {
    if (_depth == 0 || _hasGivenUp) return;
    const fs::path relative = fs::path(record).lexically_normal().lexically_relative(_root);
    if (relative.empty() || !engine::StaysInFolder(relative.native()) || !_kept.insert(record).second) return;
    try {
        const fs::path kept = _folder / relative;
        fs::create_directories(kept.parent_path());
        if (const std::string newest = _io.NewestFile(record); !newest.empty()) {
            fs::create_hard_link(newest, kept);
        } else {
            File::Open(kept, O_WRONLY | O_CREAT).Write(NoRecord);
        }
    } catch (const std::exception& error) {
        // Undoing half of a group would be worse than undoing nothing. The saves themselves go on.
        engine::LogWarning(std::string("These saves can't be kept together: ") + error.what());
        _hasGivenUp = true;
        Discard();
    }
}

void UndoFolder::UndoUnfinishedGroup() {
    std::error_code missing;
    if (!fs::is_directory(_folder, missing)) return;
    try {
        for (const fs::directory_entry& kept : fs::recursive_directory_iterator(_folder)) {
            if (!fs::is_regular_file(kept.symlink_status())) continue;
            const std::string record = _root / kept.path().lexically_relative(_folder);
            const Bytes bytes = File::Open(kept.path(), O_RDONLY).ReadAll();
            if (bytes == NoRecord) {
                _io.DeleteFileWithBackups(record);
            } else if (!bytes.empty()) {
                _io.Write(record, bytes);
            }
        }
    } catch (const std::exception& error) {
        engine::LogError(std::string("Interrupted saves can't be undone: ") + error.what());
    }
    Discard();
}

// The rename ends the group in one step, however many files the folder holds. A worker deletes them.
void UndoFolder::Discard() {
    if (_deletion.valid()) _deletion.wait();
    std::error_code error;
    fs::remove_all(_discarded, error);  // if an earlier process was killed before it had deleted them
    fs::rename(_folder, _discarded, error);
    const fs::path left = error ? _folder : _discarded;
    const auto deletion = std::make_shared<std::packaged_task<void()>>([left] {
        std::error_code ignored;
        fs::remove_all(left, ignored);
    });
    _deletion = deletion->get_future();
    if (error) return (*deletion)();
    _io.RunOnWorker(left, [deletion] { (*deletion)(); });
}

}  // namespace vellicor::storage
