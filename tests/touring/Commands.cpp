/*
 * Plays scripted tours of the game in three ways: as the command that saves a single picture, as
 * the command that shows a whole tour, and as a GoogleTest test for each tour. The latter two
 * share PlayTour(), which takes the lines one by one and gathers the faults. They differ in what
 * they do with these: the command prints them and returns an exit code, the test reports failures.
 * A step that can't be done throws, which ends the script early.
 */
#include "tests/touring/Commands.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "tests/support/ExpectLogged.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {

namespace {

using PictureTaker = std::function<void(const std::string& name, Picture picture)>;

bool AsksForHelp(const std::vector<std::string>& words) {
    return std::ranges::count(words, "--help") + std::ranges::count(words, "-h") > 0;
}

// Returns what went wrong, apart from the log. A step that fails ends the tour, with a last picture of where it stood.
std::vector<std::string> PlayTour(const Script& script, const PictureTaker& onPicture) {
    Tour tour(script);
    tour.OnPicture = onPicture;
    std::string failure;
    try {
        for (const Script::Line& line : script.Lines) tour.TakeLine(line);
    } catch (const std::exception& error) {
        failure = error.what();
        // An empty function would throw when called, and a game that isn't running has nothing to
        // show.
        if (onPicture && tour.IsRunning()) onPicture("failed-here", tour.Look());
    }
    // The flaws are fetched after a failed step as well, so neither hides the other.
    std::vector<std::string> faults = tour.Flaws();
    if (!failure.empty()) faults.push_back(failure);
    return faults;
}

// Plays the tour, saves each picture in its folder and all of them side by side, and returns whether it held.
bool ShowTour(const std::string& name, const Script& script) {
    const std::filesystem::path folder = Script::ProjectFolder() / "build/tours" / name;
    // Pictures of an earlier and longer run would otherwise remain among the new ones.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    std::vector<Picture> pictures;
    std::vector<std::string> faults = PlayTour(script, [&](const std::string& title, Picture picture) {
        // The number counts the pictures saved so far: the first is 01, and the files sort in the
        // order of the tour.
        const std::string file = fmt::format("{:02}-{}.png", pictures.size() + 1, title);
        picture.SavePng(folder / file);
        fmt::print("  build/tours/{}/{}\n", name, file);
        // The picture is given away here, so it must be saved before.
        pictures.push_back(std::move(picture));
    });
    if (!pictures.empty()) {
        // This file lies beside the folder of the tour, not in it.
        Picture::SideBySide(pictures).SavePng(folder.string() + ".png");
        fmt::print("All of them: build/tours/{}.png\n", name);
    }
    // The log is asked after the tour, and one complaint there is enough to make it fail.
    for (std::string& complaint : TakeLogComplaints()) faults.push_back(std::move(complaint));
    for (const std::string& fault : faults) fmt::print("{}\n", fault);
    fmt::print("The tour {}.\n", faults.empty() ? "held" : "FAILED");
    return faults.empty();
}

class TourAsTest : public testing::Test {
public:
    explicit TourAsTest(std::string name) : _name(std::move(name)) {}

    void TestBody() override {
        // The script is read when the test runs, not when it is registered. Without a function to
        // take them, no pictures are saved.
        for (const std::string& fault : PlayTour(Script::OfTour(_name), {})) ADD_FAILURE() << fault;
    }

private:
    std::string _name;
};

}  // namespace

int RunShot(const std::vector<std::string>& words) {
    if (words.empty() || AsksForHelp(words)) {
        fmt::print("shot FILE.png [option value]... [step]...\n");
        fmt::print("Plays the game without a window and saves what it shows at the end.\n{}\n{}", Script::OptionsHelp(),
                   Steps::Help());
        return 0;
    }
    try {
        if (!words.front().ends_with(".png")) throw std::invalid_argument("the first word must be a .png file");
        Script script;
        // The check for empty words above makes it valid to start at the second one.
        script.AddWords({words.begin() + 1, words.end()});
        Tour tour(script);
        for (const Script::Line& line : script.Lines) tour.TakeLine(line);
        // Set after the steps, so this function is given the final picture, and the name passed
        // below serves as the file's path.
        tour.OnPicture = [](const std::string& file, const Picture& picture) { picture.SavePng(file); };
        tour.TakePicture(words.front());
        // Flaws are printed but don't change the exit code; what throws does, and gives 1.
        for (const std::string& flaw : tour.Flaws()) fmt::print("{}\n", flaw);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "No picture: {}\n", error.what());
        return 1;
    }
}

int RunTour(const std::vector<std::string>& words) {
    try {
        if (AsksForHelp(words)) {
            fmt::print("tour [NAME [option value]... [step]...]\n");
            fmt::print("Plays tests/tours/NAME.tour and lays its pictures side by side in build/tours/NAME.png.\n");
            fmt::print("Without a name it lists the tours.\n{}\n{}", Script::OptionsHelp(), Steps::Help());
            return 0;
        }
        if (words.empty()) {
            for (const std::string& name : Script::TourNames())
                fmt::print("{:<24} {}\n", name, Script::OfTour(name).About);
            return 0;
        }
        Script script = Script::OfTour(words.front());
        // Options and steps from the command line are added to those of the tour's file.
        script.AddWords({words.begin() + 1, words.end()});
        return ShowTour(words.front(), script) ? 0 : 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "No tour: {}\n", error.what());
        return 1;
    }
}

void RegisterTours() {
    for (const std::string& name : Script::TourNames()) {
        std::string testName = name;
        // GoogleTest wants names that are valid in C++, which a hyphen is not.
        std::ranges::replace(testName, '-', '_');
        // The name is captured by value, because the function is called after this loop has ended.
        // GoogleTest deletes the test it gets. Registration must come before the tests are run.
        testing::RegisterTest("Tour", testName.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                              [name]() -> testing::Test* { return new TourAsTest(name); });
    }
}

}  // namespace vellicor::tests
