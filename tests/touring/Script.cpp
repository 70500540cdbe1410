/*
 * Turns a tour's file or the words of a command line into settings and steps, and checks them
 * while reading. OfTour and AddWords both pass what they read to SetOption and AddStep. Order
 * counts: a later option replaces an earlier one, and a device, language or date is checked
 * against the lists set up to then. Words added to a Script from OfTour are therefore held to the
 * limits in its file.
 */
#include "tests/touring/Script.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "core/extensions/SplitText.h"
#include "core/extensions/TextExtensions.h"
#include "tests/touring/Step.h"

namespace vellicor::tests {

namespace {
constexpr float TourScale = 0.4f;  // small enough to be drawn quickly, large enough to be read

// Throws unless the choice is in the list; an empty list allows anything. With "phone,tablet" as
// known devices, tablet-landscape is refused with "it can only be played with phone or tablet".
void Allow(const std::vector<std::string>& known, const std::string& chosen) {
    if (known.empty() || std::ranges::count(known, chosen) > 0) return;
    throw std::invalid_argument(fmt::format("it can only be played with {}", fmt::join(known, " or ")));
}
}  // namespace

// This text is kept by hand beside the names in SetOption, so a new option has to be added in both
// places.
const char* Script::OptionsHelp() {
    return "  --scenario NAME   one of assets/scenarios/\n"
           "  --device NAME     phone (default), phone-16-9, tablet, tablet-landscape\n"
           "  --language NAME   such as de or pt-BR\n"
           "  --date DATE       on the device: 2026-12-24T18:00 (default: the scenario's, or 2026-03-14T10:00)\n"
           "  --scale FACTOR    of the device's pixels: 1 for a shot and 0.4 for a tour by default\n"
           "  --data FOLDER     what the game has stored; it is copied\n"
           "  --template NAME   one template on an empty screen, in place of the game\n"
           "  --devices LIST, --languages LIST, --dates LIST   in a tour's file: it can't be played with others\n";
}

void Script::SetOption(const std::string& name, const std::string& value) {
    if (name == "--scenario") {
        Setup.Scenario = value;
    } else if (name == "--device") {
        Allow(Devices, value);
        Setup.Device = value;
    } else if (name == "--language") {
        Allow(Languages, value);
        Setup.Languages = {value};
    } else if (name == "--devices") {
        Devices = SplitText(value, ",");
    } else if (name == "--languages") {
        Languages = SplitText(value, ",");
    } else if (name == "--dates") {
        Dates = SplitText(value, ",");
    } else if (name == "--date") {
        Allow(Dates, value);
        Setup.Date = DateTime::Parse(value);
    } else if (name == "--scale") {
        Setup.Scale = static_cast<float>(NumberOf(value));
    } else if (name == "--data") {
        Setup.StoredData = value;
    } else if (name == "--template") {
        Template = value;
    } else {
        throw std::invalid_argument("there is no option " + name);
    }
    // Checked last, so that an unknown option is reported as unknown even when it has no value
    // either.
    if (value.empty()) throw std::invalid_argument(name + " needs a value");
}

void Script::AddStep(const std::string& step, std::string origin) {
    const size_t equals = step.find('=');
    std::string_view usage = Steps::Named(step.substr(0, equals)).Usage;
    // A step takes a value exactly when its usage has an equals sign, and the two have to agree.
    // Only the first sign divides name from value, so a value may contain others.
    if ((equals == std::string::npos) != (usage.find('=') == usage.npos)) {
        throw std::invalid_argument(fmt::format("this step is written {}", usage));
    }
    Lines.push_back({step, std::move(origin)});
}

void Script::AddWords(const std::vector<std::string>& words) {
    for (size_t i = 0; i < words.size(); ++i) {
        if (words[i].starts_with("--")) {
            // The next word is taken as the value whatever it looks like, even another option. At
            // the end of the words the value is empty, which SetOption refuses.
            SetOption(words[i], i + 1 < words.size() ? words[i + 1] : "");
            ++i;
        } else {
            AddStep(words[i], {});
        }
    }
}

Script Script::OfTour(const std::string& name) {
    const std::string path = "tests/tours/" + name + ".tour";
    std::ifstream file(ProjectFolder() / path);
    if (!file) throw std::invalid_argument("there is no " + path + "; tools/tour lists the tours");
    Script script;
    // Set before the file is read, so that a --scale in it wins.
    script.Setup.Scale = TourScale;
    std::string text;
    // Blank lines and comments are counted too, so the number in the origin is that of the line in
    // the file.
    for (int number = 1; std::getline(file, text); ++number) {
        const std::string line(Trim(text)), origin = fmt::format("{}:{}", path, number);
        try {
            if (line.starts_with('#')) {
                // Only a comment on the very first line describes the tour; later ones are
                // skipped.
                if (number == 1) script.About = Trim(std::string_view(line).substr(1));
            } else if (line.starts_with("--")) {
                // Without a space, find returns npos, and the minimum makes the name the whole
                // line and the value empty. Otherwise all after the first space is the value,
                // further spaces included.
                const size_t space = std::min(line.find(' '), line.size());
                script.SetOption(line.substr(0, space), std::string(Trim(std::string_view(line).substr(space))));
            } else if (!line.empty()) {
                script.AddStep(line, origin);
            }
        } catch (const std::exception& error) {
            // Puts the place in front of the message, as in "tests/tours/hints.tour:3: there is no
            // option --x".
            throw std::invalid_argument(origin + ": " + error.what());
        }
    }
    return script;
}

std::vector<std::string> Script::TourNames() {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(ProjectFolder() / "tests/tours")) {
        if (entry.path().extension() == ".tour") names.push_back(entry.path().stem());
    }
    // A directory is listed in no particular order, so sorting keeps the result the same
    // everywhere.
    std::ranges::sort(names);
    return names;
}

// The built assets lie in build/PRESET/assets.
std::filesystem::path Script::ProjectFolder() {
    // Each call drops one part of the path: assets, then PRESET, then build.
    return Player::BuiltAssets().parent_path().parent_path().parent_path();
}

}  // namespace vellicor::tests
