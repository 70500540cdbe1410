#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "presentation/localization/LocalizationData.h"
#include "tools/assets/Document.h"

// Reads folders of texts in all languages:
//
//     {"common_ok": {"en": "OK", "de": "OK", …}}
//
// A text that lacks one of the game's languages, or has other placeholders than in English, is a mistake, and so is a key
// that two files define.
namespace vellicor::tools {

struct Text {
    std::string Key, Place;
    Json ByLanguage;
};
using Texts = std::map<std::string, Text>;

std::vector<std::string> LanguagesOf(const std::string& settings);  // the codes of the game's languages
std::vector<std::string> FilesOf(const std::string& folder, std::string_view extension);

Texts ReadTexts(const std::string& folder, const std::vector<std::string>& languages);  // throws Mistake
presentation::LocalizationData Translate(const Texts& texts, const std::string& code);

}  // namespace vellicor::tools
