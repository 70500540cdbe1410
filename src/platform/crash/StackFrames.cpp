/*
 * Reads stack traces line by line into frames. ParseStackTraceString fixes the format by the first
 * line, then ParseFrame takes each line apart: FindFile locates the source at the end, and
 * FindCall the class and method before the argument list. All searching is done on views by index;
 * text is copied only into the finished frame.
 */
#include "platform/crash/StackFrames.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace vellicor::platform {

namespace {

constexpr size_t None = std::string_view::npos;
constexpr std::string_view FileNameUnknown = "<filename unknown>";

bool IsSpace(char c) {
    return c == ' ' || (c >= '\t' && c <= '\r');
}
bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

// Where a line names its source: "…/File:12".
struct FilePlace {
    size_t slash = None;
    size_t colon = None;
};

// Searches from the right for a colon with a digit after it, then for the nearest slash or bar
// before it. Starting at colon - 2 leaves at least one character for the file's name.
FilePlace FindFile(std::string_view line) {
    for (size_t colon = line.size(); colon-- > 2;) {
        if (line[colon] != ':' || colon + 1 == line.size() || !IsDigit(line[colon + 1])) continue;
        size_t slash = line.find_last_of("/|\\", colon - 2);
        return slash == None ? FilePlace{} : FilePlace{slash, colon};
    }
    return {};
}

// "Class.Method (…": the class reaches as far as it can, then the method; both without spaces.
struct CallPlace {
    size_t start, dot, methodEnd;
};

// In "Game.Player.Move (int x)" the dots are tried from the right, so the class is "Game.Player"
// and the method "Move". At most one space may stand before the parenthesis, which must open
// before closing. Class and method have at least one character each.
std::optional<CallPlace> FindCall(std::string_view line, size_t closing) {
    auto argumentsFollow = [&](size_t at) {
        if (at < line.size() && IsSpace(line[at]) && at + 1 < closing && line[at + 1] == '(') return true;
        return at < closing && line[at] == '(';
    };
    for (size_t start = 0; start < closing; ++start) {
        if (IsSpace(line[start])) continue;
        size_t wordEnd = start;
        while (wordEnd < line.size() && !IsSpace(line[wordEnd])) ++wordEnd;
        for (size_t dot = wordEnd; --dot > start;) {
            if (line[dot] != '.') continue;
            size_t methodEnd = std::min(wordEnd, line.find('.', dot + 1));
            for (; methodEnd > dot + 1; --methodEnd) {
                if (argumentsFollow(methodEnd)) return CallPlace{start, dot, methodEnd};
            }
        }
    }
    return std::nullopt;
}

std::optional<StackFrame> ParseFrame(std::string_view line, bool withFile) {
    FilePlace file;
    size_t closing = line.rfind(')');
    if (withFile) {
        file = FindFile(line);
        // The subtraction below would wrap round for a slash at 0 or 1.
        if (file.slash == None || file.slash < 2) return std::nullopt;
        // The argument list ends before " …/File:line".
        closing = line.rfind(") ", file.slash - 2);
    }
    if (closing == None) return std::nullopt;
    std::optional<CallPlace> call = FindCall(line, closing);
    if (!call) return std::nullopt;

    StackFrame frame;
    frame.Class = line.substr(call->start, call->dot - call->start);
    frame.Method = line.substr(call->dot + 1, call->methodEnd - call->dot - 1);
    // The class stands in where no file is given or its name is unknown.
    frame.File = frame.Class;
    if (withFile) {
        std::string_view name = line.substr(file.slash + 1, file.colon - file.slash - 1);
        if (name != FileNameUnknown) frame.File = name;
        // A number beyond the type's range leaves 0.
        std::from_chars(line.data() + file.colon + 1, line.data() + line.size(), frame.Line);
    }
    return frame;
}

}  // namespace

std::vector<StackFrame> ParseStackTraceString(std::string_view trace) {
    std::vector<StackFrame> frames;
    std::string_view first = trace.substr(0, trace.find('\n'));
    bool withFile = ParseFrame(first, true).has_value();
    if (!withFile && !ParseFrame(first, false)) return frames;
    while (!trace.empty()) {
        std::string_view line = trace.substr(0, trace.find('\n'));
        if (std::optional<StackFrame> frame = ParseFrame(line, withFile)) frames.push_back(std::move(*frame));
        // The extra 1 takes the line break; the minimum covers a last line without one.
        trace.remove_prefix(std::min(trace.size(), line.size() + 1));
    }
    return frames;
}

}  // namespace vellicor::platform
