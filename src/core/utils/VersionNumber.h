#pragma once

#include <compare>
#include <optional>
#include <string_view>
#include <vector>

namespace vellicor::core {

// A version of two to four numbers. One with fewer of them is lower than the same with a 0 more.
class VersionNumber {
public:
    // Returns nothing if the text is no version.
    static std::optional<VersionNumber> Parse(std::string_view text);
    auto operator<=>(const VersionNumber&) const = default;

private:
    std::vector<int> _parts;
};

}  // namespace vellicor::core
