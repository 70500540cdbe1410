#include "desktop/Program.h"

#include <SDL_video.h>

#include <csignal>
#include <iostream>

#include "desktop/CommandLine.h"
#include "desktop/DataFolder.h"
#include "desktop/Launch.h"
#include "engine/Clock.h"
#include "engine/drawing/Renderer.h"
#include "host/DesktopHost.h"

namespace vellicor::desktop {

namespace {

DataFolder ChooseDataFolder(const CommandLine& line) {
    if (!line.Options.DataFolder.empty()) return DataFolder(line.Options.DataFolder);
    return line.Scenario.empty() ? DataFolder::OfThePlayer() : DataFolder::Temporary();
}

Scenario ChooseScenario(const CommandLine& line, const std::string& assetsFolder) {
    Scenario scenario = line.Scenario.empty() ? Scenario() : Scenario::Load(assetsFolder, line.Scenario);
    if (!line.CloudFolder.empty()) {
        scenario.Answers["Games"]["Folder"] = line.CloudFolder;
        scenario.Answers["Games"]["SignedIn"] = true;
    }
    if (line.Date) scenario.MoveTo(*line.Date);
    return scenario;
}

// Stores the scenario's progress in a short run without a window. Returns false if that run was told to quit.
bool FillDataFolder(ApplicationOptions options, const Scenario& scenario) {
    options.Arguments.clear();  // a link is for the real start
    options.Headless = true;
    Application application(std::move(options));
    application.GetRenderer().SetPaused(true);
    Launch(scenario);
    while (!HaveServicesStarted()) {
        if (!application.Frame()) return false;
    }
    StoreProgress(scenario);
    return true;
}

// Stores the scenario's progress, if it has any, in an empty data folder. Returns false if the game was told to quit.
bool Prepare(const DataFolder& folder, const ApplicationOptions& options, const Scenario& scenario) {
    if (scenario.Progress.Count() == 0) return true;
    if (folder.IsEmpty()) return FillDataFolder(options, scenario);
    std::cout << folder.Path().string() << " holds progress already, so the scenario's own is left out\n";
    return true;
}

// Returns whether the game has ended in order to start anew.
bool Play(const ApplicationOptions& options, const Scenario& scenario) {
    Application application(options);
    Launch(scenario);
    application.Run();
    SDL_HideWindow(SDL_GL_GetCurrentWindow());  // the last saves may have to wait for a slow disk
    return host::DesktopHost::Running().IsRestartRequested();
}

}  // namespace

void RunProgram(const std::vector<std::string>& words) {
    // A terminal that is closed ends the game as its window does, so everything is saved and tidied up.
    // Under nohup it goes on.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    const CommandLine line = CommandLine::Read(words);
    ApplicationOptions options = line.Options;
    options.AssetsFolder = std::filesystem::canonical("/proc/self/exe").parent_path() / "assets";
    if (line.WantsHelp) {
        std::cout << CommandLine::Help(options.AssetsFolder);
        return;
    }
    const Scenario scenario = ChooseScenario(line, options.AssetsFolder);
    if (scenario.Date) options.Time = ClockSource::SetTo(scenario.Date->Ticks());

    const DataFolder folder = ChooseDataFolder(line);
    options.DataFolder = folder.Path();
    if (!Prepare(folder, options, scenario)) return;
    while (Play(options, scenario)) options.Arguments.clear();
}

}  // namespace vellicor::desktop
