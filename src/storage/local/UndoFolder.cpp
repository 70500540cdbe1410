#include "storage/local/UndoFolder.h"

#include <fcntl.h>

#include "engine/Files.h"
#include "engine/Log.h"
#include "storage/local/IO.h"

namespace vellicor::storage {

namespace fs = std::filesystem;

namespace {

// Stands for a file that didn't exist. An empty one would not do: that is what a loss of power makes of a file that has
// not reached the disk yet.
const Bytes NoFile = {0};
constexpr const char* PlainEnding = "~plain";

void RestorePlainFile(const std::string& file, const Bytes& bytes) {
    if (bytes == NoFile) {
        fs::remove(file);
    } else if (!bytes.empty()) {
        fs::create_directories(fs::path(file).parent_path());
        engine::WriteWholeFile(file, bytes);
    }
}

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
    Keep(record, "", [&] { return _io.NewestFile(record); });
}

void UndoFolder::BeforeReplacing(const std::string& plainFile) {
    Keep(plainFile, PlainEnding, [&] { return fs::exists(plainFile) ? plainFile : ""; });
}

void UndoFolder::Keep(const std::string& path, const char* ending, const std::function<std::string()>& findNewest) {
    if (_depth == 0 || _hasGivenUp) return;
    const fs::path relative = fs::path(path + ending).lexically_normal().lexically_relative(_root);
    if (relative.empty() || !engine::StaysInFolder(relative.native()) || !_kept.insert(path + ending).second) return;
    try {
        const fs::path kept = _folder / relative;
        fs::create_directories(kept.parent_path());
        if (const std::string newest = findNewest(); !newest.empty()) {
            fs::create_hard_link(newest, kept);
        } else {
            File::Open(kept, O_WRONLY | O_CREAT).Write(NoFile);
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
            if (record.ends_with(PlainEnding)) {
                RestorePlainFile(record.substr(0, record.rfind(PlainEnding)), bytes);
            } else if (bytes == NoFile) {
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
