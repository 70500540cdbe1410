#pragma once

#include <array>

#include "presentation/localization/ILocalizationFile.h"

namespace vellicor::presentation {

// Finds the language file that serves a language of the device best. Of files that match equally well, the last counts.
struct LocalizationFileSelector {
    using Files = std::vector<std::shared_ptr<ILocalizationTextFile>>;
    // From the closest match to the loosest: all parts, code and script, code and country, the plain code, any variant.
    using Candidates = std::array<std::shared_ptr<ILocalizationTextFile>, 5>;

    static Candidates SelectPreferredFiles(LocalizationLanguage deviceLanguage, const Files& files);
    static std::shared_ptr<ILocalizationTextFile> SelectPreferredFile(const LocalizationLanguage& deviceLanguage,
                                                                      const Files& files);
};

struct LocalizationFileExtensions {
    static bool EqualsCode(const ILocalizationFile& file, const std::string& code);
    static bool EqualsCode(const std::vector<std::string>& fileCodes, const std::string& code);
    static bool EqualsCode(const std::string& fileCode, const std::string& code);  // codes with commas between them
    static bool EqualsStartOfCode(const ILocalizationFile& file, const std::string& code);
    static bool EqualsStartOfCode(const std::string& fileCode, const std::string& code);
};

}  // namespace vellicor::presentation
