#include <cstdio>
#include <iostream>
#include <memory>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "host/DesktopHost.h"
#include "services/ServedBundlesCheck.h"
#include "start/StartOrder.h"

// Reads every packed asset as the game does: vellicor_check ASSETS DATA
//
// The packers know pictures and texts; only the game knows its components, their fields and who refers to whom. What is
// wrong is printed with its file and line.
int main(int, char** words) {
    using namespace vellicor;
    ApplicationOptions options{.Headless = true, .DataFolder = words[2], .AssetsFolder = words[1]};
    std::unique_ptr<Application> application;
    try {
        application = std::make_unique<Application>(options);
    } catch (const std::exception& error) {
        std::cout << "The assets can't be checked on this machine: " << error.what() << '\n';
        return 0;
    }
    // Where in the program a mistake was noticed, which the log shows as well, helps nobody here.
    if (!std::freopen("/dev/null", "w", stderr)) return 1;
    int mistakes = 0;
    application->GetLog().Listen([&](const std::string& text, const std::string&, LogKind kind) {
        if (kind == LogKind::Info) return;
        std::cout << text << '\n';
        ++mistakes;
    });
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    application->GetAssets().CheckAll();
    Contain(&services::CheckServedBundles);
    return mistakes > 0;
}
