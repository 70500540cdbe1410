/*
 * Finds the user's languages in the locale variables of the environment, and turns names such as
 * "pt_BR.UTF-8" into "pt-BR".
 */
#include "desktop/DesktopLanguages.h"

#include <algorithm>
#include <cstdlib>

#include "core/extensions/SplitText.h"

namespace vellicor::desktop {

std::vector<std::string> DesktopLanguages() {
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {  // the first one that is set decides
        const char* value = std::getenv(variable);
        std::vector<std::string> languages;
        for (std::string name : core::SplitText(value ? value : "", ":")) {  // "pt_BR.UTF-8"
            // Without a codeset or modifier the search gives npos, the largest size_t, and min
            // keeps the whole name.
            name.resize(std::min(name.size(), name.find_first_of(".@")));
            std::ranges::replace(name, '_', '-');
            if (!name.empty() && name != "C" && name != "POSIX") languages.push_back(name);
        }
        if (!languages.empty()) return languages;
        // LC_ALL=C ends the search here and gives English, whatever LANG says; an empty variable
        // is passed over.
        if (value && *value) break;
    }
    return {"en"};
}

}  // namespace vellicor::desktop
