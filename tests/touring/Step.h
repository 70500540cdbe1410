#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

namespace vellicor::tests {

class Tour;

using StepValue = const std::string&;  // what follows the "="

// One kind of step, which tours and tools/shot write as `name` or `name=value`. A step throws when it fails.
struct Step {
    const char* Usage;  // "drag=WHAT:PLACE"
    const char* Meaning;
    void (*Take)(Tour& tour, StepValue value);
};

// A feature defines its steps in a file of its own in tests/tours/steps/, which is all it takes:
//
//     const Steps WaterSortSteps("Water sort", {{"pour=FROM:TO", "pours one tube into another", Pour}});
class Steps {
public:
    Steps(const char* title, std::initializer_list<Step> steps);

    static const Step& Named(std::string_view name);  // throws for an unknown one
    static std::string Help();
};

// Splits a step's value at its first colon, and throws when it has none.
std::pair<std::string, std::string> SplitValue(const std::string& value);
double NumberOf(const std::string& value);  // throws unless the whole value is a number

}  // namespace vellicor::tests
