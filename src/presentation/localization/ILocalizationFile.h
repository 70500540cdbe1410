#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "presentation/localization/LocalizationLanguage.h"

namespace vellicor::presentation {

struct LocalizationData;

// A language file: the languages that it serves, and its texts.
class ILocalizationFile {
public:
    virtual ~ILocalizationFile() = default;

    virtual std::vector<LocalizationLanguage> Languages() const = 0;
    virtual std::string LanguageCode() const = 0;                // the main one
    virtual std::string LanguageCodeFull() const = 0;            // all, joined with commas
    virtual std::vector<std::string> LanguageCodes() const = 0;  // all
    virtual bool IsArabic() const = 0;
    virtual bool IsDefault() const = 0;
    virtual std::string FileCode() const = 0;  // the name of the file with the texts
};

class ILocalizationTextFile : public ILocalizationFile {
public:
    virtual void UnloadFiles() = 0;
    // None, and a report, when the texts can't be read.
    virtual std::shared_ptr<LocalizationData> CreateData() = 0;
};

// A set of language files, with what holds for all of them.
class ILocalizationFiles {
public:
    virtual ~ILocalizationFiles() = default;

    virtual std::vector<std::shared_ptr<ILocalizationTextFile>> Files() const = 0;
    virtual bool UseHindu() const = 0;  // Arabic texts show Arabic-Indic digits
    virtual bool UseHijriCalendar() const = 0;
};

// Supplies the JSON text of a language file.
class ITextFileProvider {
public:
    virtual ~ITextFileProvider() = default;
    virtual std::string GetTextFileString() const = 0;
};

}  // namespace vellicor::presentation
