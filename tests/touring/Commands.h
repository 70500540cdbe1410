#pragma once

#include <string>
#include <vector>

// The test program also serves tools/shot and tools/tour, which spares them a link of their own.
namespace vellicor::tests {

// Both take the words after the tool's name, and return the exit code.
int RunShot(const std::vector<std::string>& words);
int RunTour(const std::vector<std::string>& words);

// Makes a test of each file in tests/tours/: first-level.tour is Tour.first_level.
void RegisterTours();

}  // namespace vellicor::tests
