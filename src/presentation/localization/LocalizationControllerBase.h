#pragma once

#include <concepts>
#include <memory>

#include "engine/EnumNames.h"
#include "engine/Object.h"
#include "presentation/localization/ILocalizationController.h"

namespace vellicor::presentation {

class AdditionalProvidersManager;
class IAdditionalLocalizationProvider;

// The one service through which every module gets its texts: first the shipped ones, then those that modules have
// added, the highest priority first. The main provider has to be initialised before it.
class LocalizationControllerBase : public Object, public ILocalizationController {
public:
    explicit LocalizationControllerBase(std::shared_ptr<ILocalizationFileProvider> provider);
    ~LocalizationControllerBase() override;

    // The controller that made itself current; null before. Text components find it here.
    static LocalizationControllerBase* Instance();

    // Text components put their texts again.
    Event<> TextComponentsUpdate;
    void UpdateTextComponents() { TextComponentsUpdate(); }

    ILocalizationFileProvider* Provider() const override { return _provider.get(); }
    CultureNumberFormatter* NumberFormatter() const override { return _numberFormatter.get(); }
    void SetNumberFormatter(std::unique_ptr<CultureNumberFormatter> formatter);
    void Initialize() override;

    std::string GetValueByKey(const std::string& key) const override;
    std::string GetValueByKey(const std::string& key, bool useAdditionalAsFallback) const;
    // Of the added providers of a group only, and then, if wanted, of the main one.
    std::string GetValueByKey(const std::string& key, const std::string& type, bool useMainAsFallback) const;
    std::string GetValueByKey(const std::string& key, const char* type) const = delete;  // would pass for a flag
    template <class T>
        requires std::is_enum_v<T>
    std::string GetValueByKey(T key) const {
        return GetValueByKey(EnumName(key));
    }
    template <class T>
        requires std::is_enum_v<T>
    std::string GetValueByKey(T key, const std::string& type, bool useMainAsFallback) const {
        return GetValueByKey(EnumName(key), type, useMainAsFallback);
    }

    std::vector<std::string> GetLanguagesList() const override;
    std::vector<std::string> GetLanguagesListUnique() const override;
    std::vector<LocalizationLanguage> GetLanguages() const override;
    std::vector<LocalizationLanguage> GetLanguagesUnique() const override;
    std::vector<std::string> GetAllFileCodes() const;
    std::string GetActual() const override;
    std::string GetActualFileCode() const;
    std::string GetDefault() const override;
    bool IsExist(const std::string& language) const override;
    bool IsArabic() const override;
    bool UseHindu() const override;
    bool UseHijriCalendar() const override;
    void SetLanguage(const std::string& languageCode) override;

    // Groups are called types here. A provider gets the current language from whoever makes it.
    bool TryAddAdditionalProvider(std::shared_ptr<IAdditionalLocalizationProvider> provider);
    bool TryRemoveProvider(const std::string& type);
    bool TryRemoveProvider(const std::string& type, const std::string& providerName);
    bool HasProvider(const std::string& type) const;
    bool HasProvider(const std::string& type, const std::string& providerName) const;

protected:
    void MakeCurrent();

private:
    std::shared_ptr<ILocalizationFileProvider> _provider;
    std::unique_ptr<CultureNumberFormatter> _numberFormatter;
    std::unique_ptr<AdditionalProvidersManager> _providersManager;
    bool _isInitialized = false;
};

// The application's own.
class LocalizationController : public LocalizationControllerBase {
public:
    using LocalizationControllerBase::LocalizationControllerBase;

    static LocalizationController* Instance() {
        return dynamic_cast<LocalizationController*>(LocalizationControllerBase::Instance());
    }
    void Initialize() override {
        MakeCurrent();
        LocalizationControllerBase::Initialize();
    }
};

}  // namespace vellicor::presentation
