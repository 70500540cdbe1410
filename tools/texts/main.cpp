#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <regex>

#include "engine/assets/BundleFile.h"
#include "presentation/localization/LocalizationData.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/assets/Document.h"

// Turns the texts of assets/texts, a JSON object for each language, into the language files that the game reads.
//
// English is the measure: a key that it lacks, or other placeholders than its own, is a mistake. What a language still
// lacks is shown in English, and told at each build.
namespace vellicor::tools {
namespace {

using Texts = std::vector<std::pair<std::string, Json>>;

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

void Check(const Texts& texts, const Json& english, const std::string& place) {
    for (const auto& [key, text] : texts) {
        const Json* original = english.Find(key);
        if (!original) throw Mistake(place, text.Line(), "English has no key '" + key + "'");
        if (PlaceholdersOf(text.Text(place)) != PlaceholdersOf(original->Text(place))) {
            throw Mistake(place, text.Line(), "'" + key + "' has other placeholders than in English");
        }
    }
}

presentation::LocalizationData Translate(const Json& english, const Json& language, const std::string& place) {
    presentation::LocalizationData data;
    std::string missing;
    for (const auto& [key, original] : english.Members()) {
        const Json* text = language.Find(key);
        if (!text) missing += (missing.empty() ? "" : ", ") + key;
        data.LocalizationList.push_back({key, text ? text->Text(place) : original.Text(place)});
    }
    if (!missing.empty()) std::printf("%s: shown in English: %s\n", place.c_str(), missing.c_str());
    return data;
}

// Screens name their texts by key.
void CheckTemplates(const std::string& folder, const Json& english) {
    static const std::regex text(R"!(<Localized\w*Text\w*\s[^>]*\bkey="([^"]*)")!");
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".xml") continue;
        std::string place = file.path(), xml = ReadFile(place);
        for (std::sregex_iterator found(xml.begin(), xml.end(), text), end; found != end; ++found) {
            if (english.Find((*found)[1].str())) continue;
            int line = 1 + static_cast<int>(std::count(xml.begin(), xml.begin() + found->position(1), '\n'));
            throw Mistake(place, line, "there is no text '" + (*found)[1].str() + "'");
        }
    }
}

void PackTexts(const std::string& path, const std::string& folder, const std::string& templates) {
    std::map<std::string, Json> languages;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        std::string place = file.path();
        languages[file.path().stem()] = Json::Parse(ReadFile(place), place);
    }
    const Json& english = languages[Reference];
    CheckTemplates(templates, english);
    engine::BundleWriter bundle;
    for (const auto& [code, language] : languages) {
        std::string place = folder + "/" + code + ".json";
        Check(language.Members(), english, place);
        storage::Bytes bytes = storage::JexoSerializer::Serialize(Translate(english, language, place));
        bundle.Add("File", "texts/" + code + ".bytes", place,
                   {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }
    bundle.Save(path);
}

}  // namespace
}  // namespace vellicor::tools

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "vellicor_texts BUNDLE FOLDER TEMPLATES\n");
        return 2;
    }
    try {
        vellicor::tools::PackTexts(arguments[1], arguments[2], arguments[3]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
