#pragma once

#include <memory>
#include <string>

#include "core/time/JexoId.h"
#include "engine/Object.h"
#include "presentation/localization/IAdditionalLocalizationProvider.h"
#include "presentation/localization/marlo/MarloDataProviders.h"

namespace vellicor::presentation {
class ILocalizationFiles;
class LocalizationControllerBase;
}  // namespace vellicor::presentation

namespace vellicor::events {

// The texts that events bring in their packages. Each event has a provider name of its own in the game's localization,
// and under it one provider for each part. An empty part name stands for the main part.
class SubControllerLocalization : public Object {
public:
    using Provider = std::shared_ptr<presentation::IAdditionalLocalizationProvider>;

    void Initialize();

    bool IsArabic() const;
    bool UseHindu() const;
    static std::string GetProviderName(uint32_t eventType, uint32_t eventId);

    // These two only create a provider; TryAddLocalizationEvent registers it.
    Provider CreateAdditionalProvider(uint32_t eventType, uint32_t eventId,
                                      std::shared_ptr<presentation::ILocalizationFiles> localizationFiles,
                                      const std::string& part, int priority, bool withInitialize = true) const;
    // The id's subsystem is the event's type, and its item the event. Returns null if the package can't be read.
    Provider TryCreateAdditionalProvider(const JexoId& id,
                                         std::shared_ptr<presentation::IMarloKivDataProvider> dataProvider,
                                         const std::string& part, int priority) const;

    // Refuses null, a provider without any language, and a part that the event has already.
    bool TryAddLocalizationEvent(Provider provider) const;
    // Without a part it removes all of the event's texts. What is missing counts as removed.
    bool TryRemoveLocalizationEvent(uint32_t eventType, uint32_t eventId, const std::string& part = {}) const;

    // Returns the empty text for an unknown key. Ask for a mask without the fix, and fix it once it is filled.
    std::string GetTranslation(const std::string& key, uint32_t eventType, uint32_t eventId, bool withFix,
                               bool useGeneralAsFallback) const;
    // In Arabic, joins the letters and puts them in the order in which they are seen.
    std::string FixArabicIfNeeded(const std::string& text) const;

private:
    Ref<presentation::LocalizationControllerBase> _localization;
};

// Reads the texts of an event whose localization package is a Marlo package.
class CommonEventLocalizationMarloProvider : public presentation::IMarloKivDataProvider {
public:
    CommonEventLocalizationMarloProvider(uint32_t packageType, uint32_t packageId);

    bool TryGetKivData(uint32_t dataHash, storage::Bytes& bytes, std::string& message) override;

private:
    std::string _path;  // below the framework's downloads
};

}  // namespace vellicor::events
