#include <iostream>

#include "engine/platform/CommandLine.h"

int main(int count, char** words) {
    using namespace vellicor::engine;
    try {
        std::optional<ApplicationOptions> options = ReadCommandLine(count, words);
        if (!options) return 0;
        Application application(std::move(*options));
        application.Run();
    } catch (const std::exception& error) {
        std::cerr << "Vellicor can't start: " << error.what() << '\n';
        return 1;
    }
}
