#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <regex>

#include "engine/assets/BundleFile.h"
#include "presentation/localization/LocalizationData.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/assets/Document.h"

// Joins the files of assets/texts, one for each feature, into the language files that the game reads:
//
//     {"common_ok": {"en": "OK", "de": "OK", …}}
//
// English is the reference: a text without it, or with other placeholders in another language, is a mistake, and so is
// a key that two files define. A missing translation is shown in English and listed at each build.
namespace vellicor::tools {
namespace {

struct Text {
    std::string Key, Place;
    Json ByLanguage;
};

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

std::vector<std::string> LanguagesOf(const std::string& settings) {
    static const std::regex code(R"!(languageCode="([^"]*)")!");
    std::string xml = ReadFile(settings);
    return {std::sregex_token_iterator(xml.begin(), xml.end(), code, 1), std::sregex_token_iterator()};
}

std::vector<std::string> FilesOf(const std::string& folder, std::string_view extension) {
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() == extension) files.push_back(file.path());
    }
    std::ranges::sort(files);
    return files;
}

void Check(const Text& text, const std::vector<std::string>& languages) {
    const Json* english = text.ByLanguage.Find(Reference);
    if (!english) throw Mistake(text.Place, text.ByLanguage.Line(), "'" + text.Key + "' has no English text");
    for (const auto& [code, translation] : text.ByLanguage.Members()) {
        if (std::ranges::count(languages, code) == 0) {
            throw Mistake(text.Place, translation.Line(), "the game has no language '" + code + "'");
        }
        if (PlaceholdersOf(translation.Text(text.Place)) != PlaceholdersOf(english->Text(text.Place))) {
            throw Mistake(text.Place, translation.Line(), "'" + text.Key + "' has other placeholders than in English");
        }
    }
    std::string missing;
    for (const std::string& code : languages) {
        if (!text.ByLanguage.Find(code)) missing += (missing.empty() ? "" : ", ") + code;
    }
    if (missing.empty()) return;
    std::printf("%s:%d: '%s' is shown in English for %s\n", text.Place.c_str(), text.ByLanguage.Line(),
                text.Key.c_str(), missing.c_str());
}

std::map<std::string, Text> ReadTexts(const std::string& folder, const std::vector<std::string>& languages) {
    std::map<std::string, Text> texts;
    for (const std::string& place : FilesOf(folder, ".json")) {
        const Json file = Json::Parse(ReadFile(place), place);
        if (file.GetKind() != Json::Kind::Object) throw Mistake(place, file.Line(), "expected texts by their keys");
        for (const auto& [key, byLanguage] : file.Members()) {
            auto [text, isNew] = texts.try_emplace(key, Text{key, place, byLanguage});
            if (!isNew)
                throw Mistake(place, byLanguage.Line(), "'" + key + "' is in " + text->second.Place + " already");
            Check(text->second, languages);
        }
    }
    return texts;
}

presentation::LocalizationData Translate(const std::map<std::string, Text>& texts, const std::string& code) {
    presentation::LocalizationData data;
    for (const auto& [key, text] : texts) {
        const Json* translation = text.ByLanguage.Find(code);
        if (!translation) translation = text.ByLanguage.Find(Reference);
        data.LocalizationList.push_back({key, translation->Text(text.Place)});
    }
    return data;
}

// Screens name their texts by key.
void CheckTemplates(const std::string& folder, const std::map<std::string, Text>& texts) {
    static const std::regex text(R"!(<Localized\w*Text\w*\s[^>]*\bkey="([^"]*)")!");
    for (const std::string& place : FilesOf(folder, ".xml")) {
        std::string xml = ReadFile(place);
        for (std::sregex_iterator found(xml.begin(), xml.end(), text), end; found != end; ++found) {
            if (texts.contains((*found)[1].str())) continue;
            int line = 1 + static_cast<int>(std::count(xml.begin(), xml.begin() + found->position(1), '\n'));
            throw Mistake(place, line, "there is no text '" + (*found)[1].str() + "'");
        }
    }
}

void PackTexts(const std::string& path, const std::string& folder, const std::string& templates,
               const std::string& languageSettings) {
    const std::vector<std::string> languages = LanguagesOf(languageSettings);
    const std::map<std::string, Text> texts = ReadTexts(folder, languages);
    CheckTemplates(templates, texts);
    engine::BundleWriter bundle;
    for (const std::string& code : languages) {
        storage::Bytes bytes = storage::JexoSerializer::Serialize(Translate(texts, code));
        bundle.Add("File", "texts/" + code + ".bytes", folder,
                   {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }
    bundle.Save(path);
}

}  // namespace
}  // namespace vellicor::tools

int main(int count, char** arguments) {
    if (count != 5) {
        std::fprintf(stderr, "vellicor_texts BUNDLE FOLDER TEMPLATES LANGUAGES\n");
        return 2;
    }
    try {
        vellicor::tools::PackTexts(arguments[1], arguments[2], arguments[3], arguments[4]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
