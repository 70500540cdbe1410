#pragma once

#include <filesystem>

namespace vellicor::tests {

// A new, empty folder that goes with this object.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }
    std::filesystem::path operator/(const std::filesystem::path& inside) const { return _path / inside; }

private:
    std::filesystem::path _path;
};

// Gives the process one folder for everything that it stores for a while. The folder goes with the process; what a
// killed one has left is removed by the next.
class ProcessFolder {
public:
    ProcessFolder();
    ~ProcessFolder();
    ProcessFolder(const ProcessFolder&) = delete;
    ProcessFolder& operator=(const ProcessFolder&) = delete;

private:
    std::filesystem::path _path;
};

}  // namespace vellicor::tests
