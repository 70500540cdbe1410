/*
 * Loads the texts of three kinds of language file and answers for their codes. Each CreateData
 * picks its source (a text held in the object, a packed file or a provider) and hands it to
 * LocalizationTextFileUtils inside CreateReported, which turns a failure into a report and a null
 * result. Callers therefore test the pointer.
 */
#include "presentation/localization/LocalizationTextFiles.h"

#include <filesystem>

#include "core/extensions/SplitText.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "presentation/localization/LanguageCodes.h"
#include "presentation/localization/LocalizationAnalytics.h"
#include "presentation/localization/LocalizationTextFileUtils.h"

namespace vellicor::presentation {

namespace {

// Reads and parses; a failure is reported under the kind of the file.
template <class Read>
std::shared_ptr<LocalizationData> CreateReported(const std::string& source, const char* kind, Read read) {
    std::string error;
    std::shared_ptr<LocalizationData> data;
    try {
        data = read(error);
    } catch (const std::exception& failure) {
        // An exception and a null result meet in the same report; the exception's message replaces
        // whatever read had written.
        error = failure.what();
    }
    if (!data) {
        LocalizationAnalytics::Ghe(source, platform::HandledExceptionReason::parse_error, kind, error);
    }
    return data;
}

}  // namespace

std::string ShippedLocalizationFile::FileCode() const {
    return std::filesystem::path(_file).stem().string();
}

std::string LocalizationTextFile::LanguageCode() const {
    // The first code stands for the file: en,en-US gives en. The list must not be empty, as front
    // needs an element.
    return LanguageCodes().front();
}

std::vector<std::string> LocalizationTextFile::LanguageCodes() const {
    return SplitText(_languageCode, ",");
}

std::shared_ptr<LocalizationData> LocalizationTextFile::CreateData() {
    return CreateReported(FileCode(), "LocalizationTextFile", [this](std::string& error) {
        // A text held in the object wins, and the packed file isn't read then.
        const std::string text = _text.empty() ? App().GetAssets().File(_file) : _text;
        return LocalizationTextFileUtils::TryParse(text, _isArabic, _isDefault, error);
    });
}

bool LocalizationTextTmpFile::IsValid(std::string& error) const {
    error.clear();
    if (_languages.empty()) error = "Languages list is null or empty";
    for (const LocalizationLanguage& language : _languages) {
        std::string what;
        // Only the first problem is kept, because later checks run on while error is still empty.
        if (error.empty() && !language.IsValid(what)) {
            error = "Language [" + language.ToString() + "] is not valid: " + what;
        }
    }
    if (error.empty() && _languageCode.empty()) error = "Language code is empty";
    if (error.empty() && _file.empty()) error = "Binary or json file is null";
    return error.empty();
}

std::string LocalizationTextTmpFile::LanguageCodeFull() const {
    return LanguageCodes::Join(LanguageCodes());
}

std::vector<std::string> LocalizationTextTmpFile::LanguageCodes() const {
    std::vector<std::string> codes;
    for (const LocalizationLanguage& language : _languages) codes.push_back(language.ToString());
    return codes;
}

std::shared_ptr<LocalizationData> LocalizationTextTmpFile::CreateData() {
    return CreateReported(FileCode(), "LocalizationTextTmpFile", [this](std::string& error) {
        std::string bytes = App().GetAssets().File(_file);
        return LocalizationTextFileUtils::TryParse(BytesOf(bytes), _isArabic, _isDefault, error);
    });
}

SimpleLocalizationTextFile::SimpleLocalizationTextFile(const ILocalizationFile* like,
                                                       std::shared_ptr<ITextFileProvider> provider)
    : _provider(std::move(provider)) {
    // Without a model the descriptive fields stay empty or false, but texts can still come from
    // the provider.
    if (!like) return;
    _languages = like->Languages();
    _languageCode = like->LanguageCode();
    _languageCodeFull = like->LanguageCodeFull();
    _languageCodes = like->LanguageCodes();
    _isArabic = like->IsArabic();
    _isDefault = like->IsDefault();
    _fileCode = like->FileCode();
}

std::shared_ptr<LocalizationData> SimpleLocalizationTextFile::CreateData() {
    return CreateReported(_fileCode, "SimpleLocalizationTextFile", [this](std::string& error) {
        // Keeps the text for later calls, also when its parsing fails, until UnloadFiles drops it.
        // If the provider throws, nothing is kept and the next call asks again.
        if (!_text) _text = _provider->GetTextFileString();
        return LocalizationTextFileUtils::TryParse(*_text, _isArabic, _isDefault, error);
    });
}

}  // namespace vellicor::presentation
