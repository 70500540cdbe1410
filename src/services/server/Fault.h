#pragma once

#include <array>
#include <string_view>

namespace vellicor::services {

// The ways in which a service can be made to fail.
enum class Fault {
    None,
    Down,           // the connection is refused
    Slow,           // the right answer, after Server::SlowSeconds of the application's clock
    Silent,         // no answer, ever
    Error,          // 500
    Garbage,        // 200 with a body that means nothing
    CutShort,       // the connection closes in the middle of the body
    WrongChecksum,  // the right answer with one byte changed
};

inline constexpr std::array<std::string_view, 8> FaultNames = {"none",  "down",    "slow",      "silent",
                                                               "error", "garbage", "cut-short", "wrong-checksum"};

}  // namespace vellicor::services
