#include "game/board/LevelInfo.h"

#include <fmt/format.h>

namespace vellicor::game {

std::string LevelInfo::NumberString() const {
    // The sign doesn't count as a digit.
    return _number < 0 ? fmt::format("-{:05}", -static_cast<long long>(_number)) : fmt::format("{:05}", _number);
}

std::string LevelInfo::Cid() const {
    return fmt::format("{}{}{}", NumberString(), _date, _artist);
}

}  // namespace vellicor::game
