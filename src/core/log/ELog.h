#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/EnumNames.h"
#include "engine/Object.h"

namespace vellicor::core {

// The log tags of a piece of code.
struct ELogAttribute {
    std::vector<std::string> Tags;
    explicit ELogAttribute(std::string tag, std::initializer_list<std::string> additionalTags = {})
        : Tags{std::move(tag)} {
        Tags.insert(Tags.end(), additionalTags);
    }
};

// Which tags a tester has switched on in the debug menu. The switches live for the run and don't reach IsLog: lines
// guarded by it are never written.
class ELog {
public:
    struct LogPair {
        std::string Key;
        bool Value = false;
    };

    static constexpr bool IsLog(std::string_view) { return false; }

    static ELog& GetCurrent();
    static void SetLog(const std::string& tag, bool isEnable) { GetCurrent().SetLogEnabled(tag, isEnable); }
    void SetLogEnabled(const std::string& tag, bool isEnabled);
    bool IsLogEnabled(std::string_view tag) const;
    const std::vector<LogPair>& Switches() const { return _logs; }  // in the order of switching
    // Takes a snapshot of the switches. It stays in memory: every run begins without any.
    static void Save() { GetCurrent()._serialized = GetCurrent()._logs; }
    const std::vector<LogPair>& SavedSwitches() const { return _serialized; }

    // The install functions of modules declare their tags; the debug menu lists them, each once, in the order of the
    // alphabet.
    static void Declare(const ELogAttribute& attribute);
    template <class E>
    static void DeclareEnum() {
        for (const EnumTable::Member& member : EnumTableOf<E>().members) Declare(ELogAttribute(member.name));
    }
    static void UpdateLogTags(std::vector<std::string>& tags);

private:
    std::vector<LogPair> _serialized, _logs;
};

}  // namespace vellicor::core
