/*
 * Reads the texts of all languages from JSON files and checks them while they are read.
 * LanguagesOf gives the codes that ReadTexts demands of each text, and Translate then picks one
 * language out of the checked result. A mistake throws with its file and, where there is one, its
 * line, so no half-checked set reaches a caller.
 */
#include "tools/texts/Texts.h"

#include <algorithm>
#include <filesystem>
#include <regex>

namespace vellicor::tools {

namespace {

constexpr const char* Reference = "en";

// "{1}{0}" gives 0 and 1: every placeholder once, in their order.
std::vector<std::string> PlaceholdersOf(const std::string& text) {
    std::vector<std::string> found;
    for (size_t start = 0; (start = text.find('{', start)) != std::string::npos; ++start) {
        found.push_back(text.substr(start + 1, text.find_first_of(":}", start) - start - 1));
    }
    std::ranges::sort(found);
    found.erase(std::unique(found.begin(), found.end()), found.end());
    return found;
}

void Check(const Text& text, const std::vector<std::string>& languages) {
    const Json* english = text.ByLanguage.Find(Reference);
    // English comes first, since the other languages are measured against its placeholders.
    if (!english) throw Mistake(text.Place, text.ByLanguage.Line(), "'" + text.Key + "' has no English text");
    for (const auto& [code, translation] : text.ByLanguage.Members()) {
        if (std::ranges::count(languages, code) == 0) {
            throw Mistake(text.Place, translation.Line(), "the game has no language '" + code + "'");
        }
        if (PlaceholdersOf(translation.Text(text.Place)) != PlaceholdersOf(english->Text(text.Place))) {
            throw Mistake(text.Place, translation.Line(), "'" + text.Key + "' has other placeholders than in English");
        }
    }
    // The loop above sees only the languages that a text has; this one finds those it lacks.
    for (const std::string& code : languages) {
        if (text.ByLanguage.Find(code)) continue;
        throw Mistake(text.Place, text.ByLanguage.Line(),
                      "'" + text.Key + "' has no text in the language '" + code + "'");
    }
}

}  // namespace

std::vector<std::string> LanguagesOf(const std::string& settings) {
    static const std::regex code(R"!(languageCode="([^"]*)")!");
    // The text needs a name of its own: the iterators below point into it while the codes are
    // copied out.
    std::string xml = ReadFile(settings);
    std::vector<std::string> codes{std::sregex_token_iterator(xml.begin(), xml.end(), code, 1), {}};
    // Zero stands for the line, as something absent has no place in the file.
    if (codes.empty()) throw Mistake(settings, 0, "there are no languages");
    return codes;
}

// The extension includes its dot, as in ".json", and subfolders are searched too.
std::vector<std::string> FilesOf(const std::string& folder, std::string_view extension) {
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() == extension) files.push_back(file.path());
    }
    // A folder is listed in no set order; sorting makes the same mistake come up first on each
    // run.
    std::ranges::sort(files);
    return files;
}

Texts ReadTexts(const std::string& folder, const std::vector<std::string>& languages) {
    Texts texts;
    for (const std::string& place : FilesOf(folder, ".json")) {
        const Json file = Json::Parse(ReadFile(place), place);
        if (file.GetKind() != Json::Kind::Object) throw Mistake(place, file.Line(), "expected texts by their keys");
        for (const auto& [key, byLanguage] : file.Members()) {
            // An existing key is left as it was, so the message below can name the file that had
            // it first.
            auto [text, isNew] = texts.try_emplace(key, Text{key, place, byLanguage});
            if (!isNew)
                throw Mistake(place, byLanguage.Line(), "'" + key + "' is in " + text->second.Place + " already");
            Check(text->second, languages);
        }
    }
    return texts;
}

// The code must be among the languages that ReadTexts checked, because the result of Find is used
// without a test. The entries come out sorted by key, the order of the map.
presentation::LocalizationData Translate(const Texts& texts, const std::string& code) {
    presentation::LocalizationData data;
    for (const auto& [key, text] : texts) {
        data.LocalizationList.push_back({key, text.ByLanguage.Find(code)->Text(text.Place)});
    }
    return data;
}

}  // namespace vellicor::tools
