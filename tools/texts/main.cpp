/*
 * Reads the languages, then the texts, then checks the keys that the templates use, and only then
 * builds one entry per language and saves the bundle. The same list of languages drives the check
 * and the packing, so Translate finds a text for each code it is asked for. A mistake throws
 * before Save is reached.
 */
#include <algorithm>
#include <cstdio>
#include <regex>

#include "engine/assets/BundleFile.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/texts/Texts.h"

// Joins the files of assets/texts, one for each feature, into the language files that the game reads.
namespace vellicor::tools {
namespace {

// Screens name their texts by key.
void CheckTemplates(const std::string& folder, const Texts& texts) {
    // Takes the key from a tag such as <LocalizedText key="common_ok">. [^>]* keeps the match
    // inside one tag, and \b skips attributes like hotkey that merely end in the word.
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
    const Texts texts = ReadTexts(folder, languages);
    CheckTemplates(templates, texts);
    engine::BundleWriter bundle;
    for (const std::string& code : languages) {
        storage::Bytes bytes = storage::JexoSerializer::Serialize(Translate(texts, code));
        // The language code names the entry: "de" becomes texts/de.bytes.
        bundle.Add("File", "texts/" + code + ".bytes", folder,
                   {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }
    bundle.Save(path);
}

}  // namespace
}  // namespace vellicor::tools

int main(int count, char** arguments) {
    // Four arguments and the program's own name make five. Wrong usage returns 2, and a failure
    // while packing returns 1.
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
