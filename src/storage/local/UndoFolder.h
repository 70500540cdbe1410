#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <set>
#include <string>

namespace vellicor::storage {

class IO;

// Lets the saves of several records count as one. Before a record first changes within a group of saves, its newest
// file gets a second name in this folder, and the folder goes when the group ends. So a folder that is there at the
// start means that the game was killed within a group, and holds all that is needed to take the group back.
//
// Main thread only. It covers the records below its root.
class UndoFolder {
public:
    UndoFolder(IO& io, const std::filesystem::path& root);

    // Groups may be nested; the outermost one counts.
    void BeginGroup();
    void EndGroup();
    void BeforeChange(const std::string& record);
    void BeforeReplacing(const std::string& plainFile);  // or deleting it
    // Call this before any record is read.
    void UndoUnfinishedGroup();

private:
    // Keeps what the function finds for this path. The ending tells a plain file from a record.
    void Keep(const std::string& path, const char* ending, const std::function<std::string()>& findNewest);
    void Discard();

    IO& _io;
    const std::filesystem::path _root, _folder, _discarded;
    int _depth = 0;
    bool _hasGivenUp = false;
    std::set<std::string> _kept;
    std::future<void> _deletion;  // of the last group's files
};

}  // namespace vellicor::storage
