/*
 * Keeps the table of steps a script can use and looks them up by name. Each Steps object puts its
 * steps in one shared map when it is constructed, Named finds a step there for a tour to take, and
 * Help prints the same map sorted by title. The name of a step is the part of its usage before the
 * equals sign.
 */
#include "tests/touring/Step.h"

#include <fmt/format.h>

#include <charconv>
#include <map>
#include <stdexcept>
#include <vector>

namespace vellicor::tests {

namespace {

// A static inside a function exists from its first use, so Steps objects at namespace scope in
// other files can register whichever of them is constructed first.
std::map<std::string, std::vector<Step>>& StepsByTitle() {
    static std::map<std::string, std::vector<Step>> steps;
    return steps;
}

std::string_view NameOfStep(const Step& step) {
    // "hints=COUNT" gives "hints". Without an equals sign find returns npos, and substr then keeps
    // the whole of "stage".
    std::string_view usage = step.Usage;
    return usage.substr(0, usage.find('='));
}

const Step* FindStep(std::string_view name) {
    for (const auto& [title, steps] : StepsByTitle()) {
        for (const Step& step : steps) {
            if (NameOfStep(step) == name) return &step;
        }
    }
    return nullptr;
}

}  // namespace

Steps::Steps(const char* title, std::initializer_list<Step> steps) {
    for (const Step& step : steps) {
        // Names must be unique across all titles, since Named takes no title.
        if (FindStep(NameOfStep(step))) throw std::logic_error(fmt::format("the step {} is defined twice", step.Usage));
        StepsByTitle()[title].push_back(step);
    }
}

const Step& Steps::Named(std::string_view name) {
    if (const Step* step = FindStep(name)) return *step;
    throw std::invalid_argument(fmt::format("there is no step '{}'; tools/tour --help lists them", name));
}

std::string Steps::Help() {
    std::string text =
        "WHAT is the end of a node's path (Panel/Ok) or a text on the screen, in English whatever the language;\n"
        "WHAT#2 is the second of several. A PLACE is a WHAT, or fractions of the screen from its lower left corner\n"
        "(0.5,0.9). A step waits up to 20 seconds of the game's time for what it names.\n";
    for (const auto& [title, steps] : StepsByTitle()) {
        text += "\n" + title + "\n";
        for (const Step& step : steps) text += fmt::format("  {:<24} {}\n", step.Usage, step.Meaning);
    }
    return text;
}

std::pair<std::string, std::string> SplitValue(const std::string& value) {
    size_t colon = value.find(':');
    if (colon == std::string::npos) throw std::invalid_argument("the step needs two values with a colon between them");
    return {value.substr(0, colon), value.substr(colon + 1)};
}

double NumberOf(const std::string& value) {
    double number = 0;
    const char* end = value.data() + value.size();
    // The parse must end at the last character, so "2.5" passes and "2.5s" throws.
    if (value.empty() || std::from_chars(value.data(), end, number).ptr != end)
        throw std::invalid_argument("'" + value + "' is no number");
    return number;
}

}  // namespace vellicor::tests
