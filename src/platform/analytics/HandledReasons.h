#pragma once

#include <cstdint>

// Why a module could not do what it was asked. Reasons are sent by name; the two enumerations number the same names
// differently.
namespace vellicor::platform {

enum class GameHandledReason : int32_t {
    no_data = 0,
    invalid_value = 1,
    parse_error = 2,
    no_file = 3,
    read_exception = 4,
    write_exception = 5,
    download_error = 6,
};

enum class HandledExceptionReason : int32_t {
    no_data = 0,
    invalid_value = 1,
    parse_error = 2,
    converting_exception = 3,
    no_file = 4,
    read_exception = 5,
    write_exception = 6,
    download_error = 7,
    invalid_usage = 8,
    threading_exception = 9,
    logic_error = 10,
    info = 11,
};

}  // namespace vellicor::platform
