/*
 * Checks how the text of a stack trace becomes frames of class, method, file and line, by a table
 * of traces and expected frames.
 */
#include <gtest/gtest.h>

#include "platform/crash/StackFrames.h"

namespace vellicor::platform {
namespace {

TEST(StackFrames, FirstLineDecidesTheForm) {
    using Frames = std::vector<StackFrame>;
    const std::pair<const char*, Frames> cases[] = {
        {"Shop.Buyer.Pay (System.String id) (at Assets/Scripts/Shop/Buyer.cs:42)",
         {{"Shop.Buyer", "Pay", "Buyer.cs", 42}}},
        {"Game.Logger:Report(Object)\nA.B (x) (at /f.cs:3)",
         {{"Game", "Logger:Report", "Game", 0}, {"A", "B", "A", 0}}},
        {"A.B () (at <0>/<filename unknown>:7)\nA.C ()\n\nA.D () (at c:\\d\\e.cs:9) ",
         {{"A", "B", "A", 7}, {"A", "D", "e.cs", 9}}},
        {"A.B (f(x), y.z (1)) [0x1] in a|b/c:d:12:x", {{"A", "B", "c:d", 12}}},
        {"A.B (x) (at a/b:99999999999)", {{"A", "B", "b", 0}}},
        {"no frame here\nA.B ()", {}},
        {"A. ()", {}},
        {".b (x)", {}},
        {"(at a/b:1)", {}},
        {"", {}},
    };
    for (const auto& [trace, frames] : cases) EXPECT_EQ(ParseStackTraceString(trace), frames) << trace;
}

}  // namespace
}  // namespace vellicor::platform
