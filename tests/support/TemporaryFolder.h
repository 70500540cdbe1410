#pragma once

#include <filesystem>

namespace vellicor::tests {

// Gives the process one folder for everything that it stores for a while. The folder goes with the process; what a
// killed one has left is removed by the next.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

private:
    std::filesystem::path _path;
};

}  // namespace vellicor::tests
