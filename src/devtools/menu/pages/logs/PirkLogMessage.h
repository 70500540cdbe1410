#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/DateTime.h"
#include "engine/Namespaces.h"

namespace vellicor::devtools {

// The values are bits, and an int holds a set of them.
enum class ELogType { Info = 1, Warning = 2, Error = 4 };
inline constexpr int AllLogTypes = 7;

struct PirkLogMessage {
    std::string Condition;
    std::string StackTrace;
    ELogType LogType = ELogType::Info;
    DateTime Time;  // local

    std::string ToTrace() const { return Condition + "\n" + StackTrace; }
    std::string ToString() const { return Time.Format("HH:mm:ss.fff ") + ToTrace(); }
};

using LogMessagePtr = std::shared_ptr<const PirkLogMessage>;

// Chooses messages by their types and by a search such as "net | timeout", which ignores letter case.
class LogFilter {
public:
    explicit LogFilter(int types = AllLogTypes, std::string_view search = {});

    bool Accepts(const PirkLogMessage& message) const;

private:
    int _types;
    std::vector<std::string> _texts;  // in lower case
};

}  // namespace vellicor::devtools
