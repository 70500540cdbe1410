#pragma once

#include <fstream>
#include <mutex>
#include <string>
#include <string_view>

namespace vellicor::host {

// A text file of lines with their time, for what a phone would send to its maker. It starts anew once it is large.
// Lines come from any thread.
class LocalLog {
public:
    explicit LocalLog(const std::string& path);  // empty: nothing is written
    void Write(std::string_view line);

private:
    std::mutex _mutex;
    std::ofstream _file;
};

}  // namespace vellicor::host
