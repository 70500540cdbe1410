/*
 * Sets up the language tests: texts given as a map become language files, and a fixture starts
 * localization over them. File turns the map into the JSON that a shipped file would hold, so
 * tests go through the real parser. A test fills Files, and UseHindu if it needs it, before it
 * calls Begin, which connects the device's languages, the fonts and the files to a provider and
 * puts a controller on top.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/json/JsonValue.h"
#include "presentation/localization/CultureInfoConfig.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/localization/TmpFontFile.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::presentation {

using Texts = std::map<std::string, std::string>;

// A language file whose texts are written in the test.
inline std::shared_ptr<ILocalizationTextFile> File(std::vector<LocalizationLanguage> languages, const Texts& texts,
                                                   bool isArabic = false, bool isDefault = false) {
    struct Given : ITextFileProvider {
        std::string Text;
        std::string GetTextFileString() const override { return Text; }
    };
    JsonValue list;
    for (const auto& [key, value] : texts) list.Add(JsonValue::Object{{"Key", key}, {"Value", value}});
    JsonValue document;
    document["LocalizationList"] = list;
    auto given = std::make_shared<Given>();
    given->Text = document.ToText();
    // The main code comes from the first language, so the list must not be empty. It has to be
    // taken before the list is moved away in the next statement.
    std::string code = languages.front().ToString();
    LocalizationTextTmpFile like(std::move(languages), code, "texts/" + code + ".bytes", isArabic, isDefault);
    // The object like ends with this call, so its pointer is of use only while the file is being
    // constructed.
    return std::make_shared<SimpleLocalizationTextFile>(&like, given);
}

// Stands in for the device: a test sets the wanted languages, dearest first, and the list of plain
// codes stays empty.
struct DeviceLanguages : ILanguageDetector {
    std::vector<LocalizationLanguage> Preferred;
    std::vector<std::string> GetLocalizationCodes() override { return {}; }
    std::vector<LocalizationLanguage> GetLanguages() override { return Preferred; }
};

// A running application with languages of the test's own.
struct LanguagesTest : platform::BridgeTest {
    std::shared_ptr<DeviceLanguages> Device = std::make_shared<DeviceLanguages>();
    std::vector<std::shared_ptr<ILocalizationTextFile>> Files;
    std::shared_ptr<CultureInfoConfig> Cultures = std::make_shared<CultureInfoConfig>();
    std::shared_ptr<TmpFontsControllerSettings> Fonts = std::make_shared<TmpFontsControllerSettings>();
    bool UseHindu = false;
    std::shared_ptr<LocalizationTextFileProvider> Provider;
    std::shared_ptr<LocalizationController> Controller;

    // Every language of the files has fonts, but for these.
    void Begin(std::vector<LocalizationLanguage> preferred, const std::string& withoutFont = {}) {
        // All codes go into one font entry. A code equal to withoutFont is left out, which makes
        // that language unusable although it has a file.
        auto meta = std::make_shared<TmpFontFileMeta>();
        for (const auto& file : Files) {
            for (const std::string& code : file->LanguageCodes()) {
                if (code != withoutFont) meta->Languages.push_back(code);
            }
        }
        Fonts->Fonts = {meta};
        Device->Preferred = std::move(preferred);
        // Each call makes a new provider and controller, while Device, Cultures and Fonts remain
        // the same objects. A test can therefore still fill Cultures after Begin.
        Provider = std::make_shared<LocalizationTextFileProvider>(
            Device, std::make_shared<SimpleLocalizationFiles>(UseHindu, false, Files), Cultures,
            std::make_shared<LocalizationSettingsChecker>(nullptr, Fonts));
        Provider->Initialize();
        Controller = std::make_shared<LocalizationController>(Provider);
        Controller->Initialize();
    }
};

}  // namespace vellicor::presentation
