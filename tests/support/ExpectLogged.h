#pragma once

#include <string>
#include <vector>

// The engine catches what a hook, routine or tween throws, and the game recovers from many failures. So that no test
// passes in spite of one, every error or exception in the log fails the running test unless the test announces it.
// Warnings do not fail a test.
namespace vellicor {

// Announces that this test logs at least one warning, error or exception that contains `text`. The call may come
// before or after the line; the test fails if there is no such line by its end.
//
//     ExpectLogged("Catalog validation failed");
void ExpectLogged(std::string text);

// Tolerates such lines without requiring one. It is meant for tests that do random damage.
void AllowLogged(std::string text);

namespace tests {

// The test program calls WatchLog once, and TakeLogComplaints after each test.
void WatchLog();
// Returns a message for each unannounced error and each unmet announcement, and forgets all lines and announcements.
std::vector<std::string> TakeLogComplaints();

}  // namespace tests

}  // namespace vellicor
