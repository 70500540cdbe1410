#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tests/support/Player.h"

namespace vellicor::tests {

// What a tour or a shot is asked to do: options, and steps in their order. A tour's file has one of either on each
// line, and begins with a comment that says what it shows:
//
//     # A hint shows where a piece belongs.
//     --scenario five-pictures
//     tap=Play
//     picture=board
struct Script {
    struct Line {
        std::string Step;
        std::string Origin;  // "tests/tours/hints.tour:3"; empty for the command line
    };

    std::string About;
    Player::Setup Setup;
    std::string Template;  // is shown by itself, in place of the game
    // The only ones with which a tour can be played. None means any.
    std::vector<std::string> Devices, Languages, Dates;
    std::vector<Line> Lines;

    // Both throw for an unknown option or step, before anything is played.
    void AddWords(const std::vector<std::string>& words);
    static Script OfTour(const std::string& name);

    static std::vector<std::string> TourNames();
    static std::filesystem::path ProjectFolder();
    static const char* OptionsHelp();

private:
    void SetOption(const std::string& name, const std::string& value);
    void AddStep(const std::string& step, std::string origin);
};

}  // namespace vellicor::tests
