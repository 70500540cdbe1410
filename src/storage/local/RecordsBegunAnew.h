#pragma once

#include <functional>
#include <string>

namespace vellicor::storage {

// Tells which records have begun anew in this run, since no file of theirs could be read. Most were never saved before,
// but one may have been lost: then whoever keeps a copy elsewhere must not take the new record for a newer one.
struct RecordsBegunAnew {
    using Listener = std::function<void(const std::string& path, bool hadFiles)>;

    static void Note(const std::string& path, bool hadFiles);  // before anything is written; any thread
    // Is called on the main thread, also for each record that has begun anew already.
    static void Listen(Listener listener);
};

}  // namespace vellicor::storage
