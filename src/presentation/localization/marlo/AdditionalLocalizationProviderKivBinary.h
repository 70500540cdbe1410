#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/time/JexoId.h"
#include "platform/analytics/HandledReasons.h"
#include "presentation/localization/IAdditionalLocalizationProvider.h"
#include "presentation/localization/marlo/MarloDataProviders.h"
#include "presentation/localization/marlo/MarloRecords.h"

namespace vellicor::presentation {

// The texts of a Marlo package, for the localization controller. It holds one language file at a time, and falls back
// to the package's first. Failures are reported under the owner's id and never thrown.
//
//     auto texts = std::make_shared<AdditionalLocalizationProviderKivBinary>(
//         id, std::make_shared<MarloKivPackage>(path), "event 101", "main", localization.GetActual(), 0);
//     if (texts->IsInitialized()) localization.TryAddAdditionalProvider(texts);
class AdditionalLocalizationProviderKivBinary : public IAdditionalLocalizationProvider, public IJexoIdProvider {
public:
    // Without a current language only the meta record is read.
    AdditionalLocalizationProviderKivBinary(JexoId id, std::shared_ptr<IMarloKivDataProvider> dataProvider,
                                            std::string providerName, std::string internalName,
                                            const std::optional<std::string>& currentLanguage, int priority);

    bool IsInitialized() const { return _meta != nullptr; }

    int ProviderPriority() const override { return _priority; }
    std::string ProviderName() const override { return _providerName; }
    std::string InternalName() const override { return _internalName; }
    JexoId GetJexoId() const override { return _id; }
    bool HasAnyLanguageFile() override { return IsInitialized(); }
    bool HasLanguageCode(const std::string& languageCode) override { return FileIndexOf(languageCode) >= 0; }
    void SetLanguageCode(const std::string& languageCode) override;
    bool TryGetValue(const std::string& key, std::string& value) override;

    bool TrySelectLanguageDefault() { return IsInitialized() && TrySelectLanguage(0); }
    void SetUnselected();

private:
    void ReadMeta();
    int FileIndexOf(const std::string& languageCode) const;
    bool TrySelectLanguage(int index);
    void Report(platform::HandledExceptionReason reason, const std::string& object, const std::string& message) const;

    JexoId _id;
    std::shared_ptr<IMarloKivDataProvider> _kivDataProvider;
    std::string _providerName, _internalName;
    int _priority;
    std::shared_ptr<MarloMainMetaModel> _meta;
    int _currentFileIndex = -1;
    bool _isDefaultBroken = false;  // look-ups don't try it again
    std::shared_ptr<MarloFileContentModelHash> _currentHashFile;
    std::shared_ptr<MarloFileContentModelString> _currentStringFile;
};

}  // namespace vellicor::presentation
