/*
 * Turns the words of the command line into a CommandLine, and writes the help text that belongs to
 * it. Read goes through the words from left to right and sorts them into links, launch parameters
 * and options; an option's entry in KnownOptions brings the function that stores its value. Help
 * prints the same table, so an entry added there is both understood and listed. Rules that concern
 * several options at once are checked after the loop, since options may come in any order.
 * Mistakes are thrown as std::invalid_argument.
 */
#include "desktop/CommandLine.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "core/extensions/SplitText.h"
#include "desktop/DesktopLanguages.h"
#include "desktop/Scenario.h"

namespace vellicor::desktop {

namespace {

// Empty parts are dropped, so "pt-BR,,en" gives two languages, while "," leaves none and throws.
// The order stays, as the first is the favourite.
std::vector<std::string> SplitLanguages(const std::string& list) {
    std::vector<std::string> parts = SplitText(list, ",");
    std::erase(parts, "");
    if (parts.empty()) throw std::invalid_argument("--languages needs at least one");
    return parts;
}

// The named profile replaces the whole device, so the languages are set aside and put back. That
// makes "--languages de --device tablet" and the reverse order give the same result.
void TakeDevice(CommandLine& line, const std::string& name) {
    std::vector<std::string> languages = line.Options.Device.Languages;
    line.Options.Device = DeviceProfile::Named(name);
    line.Options.Device.Languages = std::move(languages);
}

void TakeDate(CommandLine& line, const std::string& text) {
    DateTime date;
    if (!DateTime::TryParse(text, date)) throw std::invalid_argument("'" + text + "' is no date like 2026-12-24T18:00");
    line.Date = date;
}

// Take is a plain function pointer, so the lambdas in the table can't capture anything. Value is
// only the placeholder that the help shows.
struct Option {
    const char* Name;
    const char* Value;
    const char* Meaning;
    void (*Take)(CommandLine& line, const std::string& value);
};

// Folders are made absolute as they are read, so a later change of the working directory doesn't
// move them. When an option is repeated, its last value counts.
constexpr Option KnownOptions[] = {
    {"--device", "NAME", "the device that the window plays: phone, phone-16-9, tablet or tablet-landscape", TakeDevice},
    {"--languages", "LIST", "speaks these instead of your desktop's languages, the favourite first: pt-BR,en",
     [](CommandLine& line, const std::string& list) { line.Options.Device.Languages = SplitLanguages(list); }},
    {"--data", "FOLDER", "where the game keeps what it stores; a scenario's progress only goes into an empty one",
     [](CommandLine& line, const std::string& folder) { line.Options.DataFolder = std::filesystem::absolute(folder); }},
    {"--cloud", "FOLDER", "signs in, with this folder as the cloud: games that share it share their progress",
     [](CommandLine& line, const std::string& folder) { line.CloudFolder = std::filesystem::absolute(folder); }},
    {"--date", "DATE",
     "sets the device's clock, which runs on from there: 2026-12-24 or 2026-12-24T18:00; needs --scenario or --data "
     "beside it, or it would spoil your own progress",
     TakeDate},
    {"--scenario", "NAME", "opens the game in one of the situations below, and leaves your own data alone",
     [](CommandLine& line, const std::string& name) { line.Scenario = name; }},
};

}  // namespace

CommandLine CommandLine::Read(const std::vector<std::string>& words) {
    CommandLine line;
    line.Options.Device.Languages = DesktopLanguages();
    bool takesScreenshots = false;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        // Returns a fresh CommandLine, so whatever was read before is dropped and the words after
        // it aren't looked at. A mistake further to the left has already thrown.
        if (word == "--help" || word == "-h") return {.WantsHelp = true};
        if (word.find("://") != std::string::npos && !word.starts_with('-')) {
            line.Options.Arguments.push_back(word);
            continue;
        }
        // Key and value become two neighbouring arguments, split at the first equals sign:
        // "screen=a=b" gives "screen" and "a=b". A word with a leading dash never gets here, so
        // "--data=x" is looked up whole below and refused: an option's value has to be a word of
        // its own.
        if (const size_t equals = word.find('='); equals != std::string::npos && !word.starts_with('-')) {
            line.Options.Arguments.push_back(word.substr(0, equals));
            line.Options.Arguments.push_back(word.substr(equals + 1));
            takesScreenshots |= word.starts_with("screencaster=");
            continue;
        }
        auto option = std::ranges::find(KnownOptions, word, &Option::Name);
        if (option == std::end(KnownOptions)) {
            throw std::invalid_argument("there is no option " + word + "; --help lists them");
        }
        // The test for the last word comes first, or words[i + 1] would read past the end. An
        // empty value is refused because an empty Scenario means that none was named.
        if (i + 1 == words.size() || words[i + 1].empty()) throw std::invalid_argument(word + " needs a value");
        // Moves i on to the value, so that the loop doesn't read it again as a word of its own.
        option->Take(line, words[++i]);
    }
    // A run wins levels and rewrites the streak, and a scenario's own folder would vanish together with the pictures.
    if (takesScreenshots && line.Options.DataFolder.empty()) {
        throw std::invalid_argument("a screenshot run needs a folder of its own: name one with --data");
    }
    // The game would take it for a wrong clock, and correct the player's streak and events by it.
    if (line.Date && line.Scenario.empty() && line.Options.DataFolder.empty()) {
        throw std::invalid_argument("--date would spoil your own progress: add --scenario NAME or --data FOLDER");
    }
    return line;
}

std::string CommandLine::Help(const std::string& assetsFolder) {
    std::string text = "Vellicor, a picture puzzle.\n";
    auto addLine = [&](std::string_view name, std::string_view meaning) {
        text += fmt::format("  {:<22}  {}\n", name, meaning);
    };
    for (const Option& option : KnownOptions) addLine(fmt::format("{} {}", option.Name, option.Value), option.Meaning);
    addLine("-h, --help", "shows this");
    addLine("vellicor://LINK", "a link into the game");
    addLine("KEY=VALUE", "a launch parameter: screencaster=on screen=Main photographs screens in every language");
    text +=
        "\nThe live events of a day, for a player who knows the game:\n"
        "  ./play --scenario thirty-pictures --data FOLDER    once; then close the game\n"
        "  ./play --data FOLDER --date 2026-03-10\n"
        "A scenario that has live events of its own takes them along to another --date.\n"
        "\nScenarios:\n";
    // Load parses the scenario together with its bases, so a mistake in one of these files makes
    // Help throw instead of returning a shorter list.
    for (const std::string& name : Scenario::Names(assetsFolder))
        addLine(name, Scenario::Load(assetsFolder, name).About);
    return text;
}

}  // namespace vellicor::desktop
