/*
 * Describes language files and the sets that hold them, both for shipped assets and for files put
 * together at run time. Shipped files share their descriptive fields and differ in how they give
 * their codes and read their content; SimpleLocalizationTextFile copies the description of another
 * file and takes its text from a provider. A consumer goes from Files to a file and on to
 * CreateData through the interfaces, without knowing the kind. The Describe functions bind field
 * names to members.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "presentation/localization/ILocalizationFile.h"

namespace vellicor::presentation {

// A language file of the shipped assets. The texts are read from another packed file, named by its path.
class ShippedLocalizationFile : public ILocalizationTextFile {
public:
    static void Describe(auto& fields) {
        fields.template Class<ShippedLocalizationFile>();
        fields("languages", &ShippedLocalizationFile::_languages);
        fields("languageCode", &ShippedLocalizationFile::_languageCode);
        fields("file", &ShippedLocalizationFile::_file);
        fields("isArabic", &ShippedLocalizationFile::_isArabic);
        fields("isDefault", &ShippedLocalizationFile::_isDefault);
    }

    std::vector<LocalizationLanguage> Languages() const override { return _languages; }
    bool IsArabic() const override { return _isArabic; }
    bool IsDefault() const override { return _isDefault; }
    std::string FileCode() const override;  // the file's name
    // Nothing read from the packed file is kept, as CreateData reads it into a local. A text held
    // by LocalizationTextFile stays.
    void UnloadFiles() override {}

protected:
    // Protected, so that only derived kinds are created; this one starts with empty fields and
    // false flags.
    ShippedLocalizationFile() = default;
    ShippedLocalizationFile(std::vector<LocalizationLanguage> languages, std::string languageCode, std::string file,
                            bool isArabic, bool isDefault)
        : _languages(std::move(languages)),
          _languageCode(std::move(languageCode)),
          _file(std::move(file)),
          _isArabic(isArabic),
          _isDefault(isDefault) {}

    std::vector<LocalizationLanguage> _languages;
    std::string _languageCode;
    // Serves twice: as the path that CreateData reads and, without folders and extension, as the
    // file code.
    std::string _file;
    bool _isArabic = false;
    bool _isDefault = false;
};

// With a JSON text: {"LocalizationList": [{"Key": "ok", "Value": "OK"}]}. Its codes stand in one text, with commas.
class LocalizationTextFile : public ShippedLocalizationFile {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizationTextFile, ShippedLocalizationFile>();
        fields("text", &LocalizationTextFile::_text);
    }

    LocalizationTextFile() = default;
    LocalizationTextFile(std::vector<LocalizationLanguage> languages, std::string languageCode, std::string file,
                         bool isArabic, bool isDefault)
        : ShippedLocalizationFile(std::move(languages), std::move(languageCode), std::move(file), isArabic, isDefault) {
    }

    std::string LanguageCode() const override;
    // Given back as stored, for instance en,en-US, which LanguageCodes splits in two.
    std::string LanguageCodeFull() const override { return _languageCode; }
    std::vector<std::string> LanguageCodes() const override;
    std::shared_ptr<LocalizationData> CreateData() override;

private:
    std::string _text;  // in a downloaded bundle it stands here, and the file only gives it a name
};

// With a binary record. Its codes are those of its languages.
class LocalizationTextTmpFile : public ShippedLocalizationFile {
public:
    static void Describe(auto& fields) { fields.template Class<LocalizationTextTmpFile, ShippedLocalizationFile>(); }

    LocalizationTextTmpFile() = default;
    LocalizationTextTmpFile(std::vector<LocalizationLanguage> languages, std::string languageCode,
                            std::string binaryFile, bool isArabic, bool isDefault)
        : ShippedLocalizationFile(std::move(languages), std::move(languageCode), std::move(binaryFile), isArabic,
                                  isDefault) {}

    // Gives the first problem found. CreateData doesn't call it, so whoever wants the check makes
    // it beforehand.
    bool IsValid(std::string& error) const;

    // Stored apart from the languages, so it need not equal the first entry of LanguageCodes.
    std::string LanguageCode() const override { return _languageCode; }
    std::string LanguageCodeFull() const override;
    std::vector<std::string> LanguageCodes() const override;
    std::shared_ptr<LocalizationData> CreateData() override;
};

// What another file says of itself, with a JSON text that is supplied when it is wanted.
class SimpleLocalizationTextFile : public ILocalizationTextFile {
public:
    // Copies the description at once and keeps no pointer to like, which may be null or die
    // afterwards. The provider is shared and must not be null when a text is first wanted.
    SimpleLocalizationTextFile(const ILocalizationFile* like, std::shared_ptr<ITextFileProvider> provider);

    std::vector<LocalizationLanguage> Languages() const override { return _languages; }
    std::string LanguageCode() const override { return _languageCode; }
    std::string LanguageCodeFull() const override { return _languageCodeFull; }
    std::vector<std::string> LanguageCodes() const override { return _languageCodes; }
    bool IsArabic() const override { return _isArabic; }
    bool IsDefault() const override { return _isDefault; }
    std::string FileCode() const override { return _fileCode; }
    // Frees the text; the next CreateData asks the provider again.
    void UnloadFiles() override { _text.reset(); }
    std::shared_ptr<LocalizationData> CreateData() override;

private:
    std::vector<LocalizationLanguage> _languages;
    std::string _languageCode, _languageCodeFull, _fileCode;
    std::vector<std::string> _languageCodes;
    bool _isArabic = false, _isDefault = false;
    std::shared_ptr<ITextFileProvider> _provider;
    // No value means not fetched yet, which differs from a fetched text without characters.
    std::optional<std::string> _text;
};

// The shipped languages: a settings asset.
template <class File>
class LocalizationFilesAsset : public Asset, public ILocalizationFiles {
public:
    std::vector<std::shared_ptr<File>> FilesList;

    std::vector<std::shared_ptr<ILocalizationTextFile>> Files() const override {
        // Builds a new vector from the iterator range, converting pointer by pointer, because a
        // vector of File pointers isn't itself convertible. Changes to the result don't reach
        // FilesList, but the files in it are shared.
        return {FilesList.begin(), FilesList.end()};
    }
    bool UseHindu() const override { return _useHindu; }
    bool UseHijriCalendar() const override { return _useHijriCalendar; }

protected:
    bool _useHindu = false;
    bool _useHijriCalendar = false;
};

class LocalizationTextFiles : public LocalizationFilesAsset<LocalizationTextFile> {
public:
    static void Describe(auto& fields) {
        // Asset is named as the base and the inherited fields are bound here, because the template
        // between them has no Describe. A field added to that template has to be bound in both
        // sets.
        fields.template Class<LocalizationTextFiles, Asset>();
        fields("files", &LocalizationTextFiles::FilesList);
        // The protected member has to be named through this class; through the template's name the
        // access would not compile.
        fields("useHindu", &LocalizationTextFiles::_useHindu);
        fields("useHijriCalendar", &LocalizationTextFiles::_useHijriCalendar);
    }
};

class LocalizationTmpFiles : public LocalizationFilesAsset<LocalizationTextTmpFile> {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizationTmpFiles, Asset>();
        // The same names as in LocalizationTextFiles; only the type of the files differs.
        fields("files", &LocalizationTmpFiles::FilesList);
        fields("useHindu", &LocalizationTmpFiles::_useHindu);
        fields("useHijriCalendar", &LocalizationTmpFiles::_useHijriCalendar);
    }
};

// Files that were put together while the application runs.
class SimpleLocalizationFiles : public ILocalizationFiles {
public:
    // Takes the vector over and shares the files. Both flags must be given, as the members have no
    // defaults.
    SimpleLocalizationFiles(bool useHindu, bool useHijriCalendar,
                            std::vector<std::shared_ptr<ILocalizationTextFile>> files)
        : _useHindu(useHindu), _useHijriCalendar(useHijriCalendar), _files(std::move(files)) {}

    std::vector<std::shared_ptr<ILocalizationTextFile>> Files() const override { return _files; }
    bool UseHindu() const override { return _useHindu; }
    bool UseHijriCalendar() const override { return _useHijriCalendar; }

private:
    bool _useHindu, _useHijriCalendar;
    std::vector<std::shared_ptr<ILocalizationTextFile>> _files;
};

}  // namespace vellicor::presentation
