#pragma once

#include <gtest/gtest.h>

#include <string>

namespace vellicor::events {

// Returns what an asset's or a record's own check complains about: empty if it is valid.
std::string FaultsOf(const auto& checked, const auto&... args) {
    std::string error = "left over";
    const bool isValid = checked.IsDataValid(args..., error);
    EXPECT_EQ(isValid, error.empty());
    return error;
}

}  // namespace vellicor::events
