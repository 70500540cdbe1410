/*
 * Turns one compiler-made spelling of many values into a table of names, and looks names up in
 * both directions. Parse appends members in rising order of value, which the binary search in
 * NameOf needs; ValueOf scans from the start.
 */
#include "engine/EnumNames.h"

#include <algorithm>
#include <stdexcept>

namespace vellicor::engine {

const std::string* EnumTable::NameOf(long long value) const {
    auto found = std::lower_bound(members.begin(), members.end(), value,
                                  [](const Member& member, long long wanted) { return member.value < wanted; });
    return found != members.end() && found->value == value ? &found->name : nullptr;
}

std::string EnumTable::Name(long long value, long long end) const {
    const std::string* name = NameOf(value);
    // With values searched from -1 to 62, end is 63: a nameless 40 gives "40", while 63 throws.
    if (!name && value >= end) throw std::logic_error("a member beyond its enumeration's EnumCount");
    return name ? *name : std::to_string(value);
}

std::optional<long long> EnumTable::ValueOf(std::string_view name) const {
    for (const Member& member : members) {
        if (member.name == name) return member.value;
    }
    return std::nullopt;
}

// The spelling ends in "[Values = <a::B::First, a::B::Second, (a::B)2, …>]": a value without a name is a cast.
EnumTable EnumTable::Parse(std::string_view spelling, long long first) {
    EnumTable table;
    size_t at = spelling.find("Values = <") + 10;
    for (long long value = first; at < spelling.size(); ++value) {
        size_t end = spelling.find_first_of(",>", at);
        std::string_view item = spelling.substr(at, end - at);
        std::string_view name = item.substr(item.rfind(':') + 1);
        // In "(a::B)2" the text after the last colon is "B)2", whose bracket marks a value without
        // a name. It is skipped, yet value still counts on.
        if (name.find(')') == std::string_view::npos) table.members.push_back({std::string(name), value});
        if (end == std::string_view::npos || spelling[end] == '>') break;
        at = end + 2;
    }
    return table;
}

}  // namespace vellicor::engine
