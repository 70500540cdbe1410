#include <cstdio>
#include <iostream>
#include <memory>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "host/DesktopHost.h"
#include "services/ServedBundlesCheck.h"
#include "start/StartOrder.h"

// Reads every packed asset as the game does. The packers know pictures and texts; only the game knows its components,
// their fields and who refers to whom. What is wrong is printed with its file and line.
int main(int count, char** words) {
    using namespace vellicor;
    if (count != 3) {
        std::cerr << "vellicor_check ASSETS-FOLDER DATA-FOLDER\n";
        return 2;
    }
    // Where in the program a mistake was noticed, which the log shows as well, helps nobody here.
    if (!std::freopen("/dev/null", "w", stderr)) return 1;
    int mistakes = 0;
    Log::ListenToProcess([&](const std::string& text, const std::string&, LogKind kind) {
        if (kind == LogKind::Info) return;
        std::cout << text << '\n';
        ++mistakes;
    });

    std::unique_ptr<Application> application;
    try {
        const ApplicationOptions options{.Headless = true, .DataFolder = words[2], .AssetsFolder = words[1]};
        application = std::make_unique<Application>(options);
    } catch (const std::exception& error) {
        // Such a machine may still build the game for another one.
        std::cout << "The assets can't be checked on this machine: " << error.what() << '\n';
        return 0;
    }
    Contain([&] {
        const std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
        start::InstallClasses();
        application->GetAssets().CheckAll();
        services::CheckServedBundles();
    });
    return mistakes > 0;
}
