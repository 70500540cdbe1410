#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace vellicor::platform {

struct StackFrame {
    std::string Class;
    std::string Method;
    std::string File;
    int Line = 0;

    bool operator==(const StackFrame&) const = default;
};

// The frames of a stack trace whose lines read "Class.Method (arguments)", or with "(at folder/File:line)" after it.
// The first line decides which of the two; other lines that don't read so are left out.
std::vector<StackFrame> ParseStackTraceString(std::string_view trace);

}  // namespace vellicor::platform
