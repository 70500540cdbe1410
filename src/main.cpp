#include <iostream>

#include "engine/platform/CommandLine.h"
#include "host/DesktopHost.h"
#include "start/Start.h"

int main(int count, char** words) {
    using namespace vellicor;
    try {
        std::optional<ApplicationOptions> options = ReadCommandLine(count, words);
        for (bool starts = options.has_value(); starts; options->Arguments.clear()) {
            Application application(*options);
            std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
            start::Start();
            application.Run();
            starts = host->IsRestartRequested();
        }
    } catch (const std::exception& error) {
        std::cerr << "Vellicor can't start: " << error.what() << '\n';
        return 1;
    }
}
