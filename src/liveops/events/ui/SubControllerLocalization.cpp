/*
 * Gives each event's texts a provider name built from its type and id, and leaves storage and
 * lookup to the game's localization. A caller creates a provider from text files or a binary
 * package and then registers it; lookup and removal build the same name again, so no list of
 * events is kept here. Initialize has to run before the methods that go through _localization.
 */
#include "liveops/events/ui/SubControllerLocalization.h"

#include <fmt/format.h>

#include "liveops/events/core/delivery/PackagesCachingController.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/marlo/AdditionalLocalizationProviderKivBinary.h"

namespace vellicor::events {

namespace {

// Only creation maps an empty part to "main". Removal reads an empty part as the whole event, so
// removing just the main part takes the explicit name "main".
std::string GetProviderPart(const std::string& part) {
    return part.empty() ? "main" : part;
}

}  // namespace

void SubControllerLocalization::Initialize() {
    _localization = presentation::LocalizationControllerBase::Instance();
}

bool SubControllerLocalization::IsArabic() const {
    return _localization->IsArabic();
}

bool SubControllerLocalization::UseHindu() const {
    return _localization->UseHindu();
}

// Type 7 and event 42 give "um_events_7_42". The underscore keeps pairs such as 1, 23 and 12, 3
// apart.
std::string SubControllerLocalization::GetProviderName(uint32_t eventType, uint32_t eventId) {
    return fmt::format("um_events_{}_{}", eventType, eventId);
}

SubControllerLocalization::Provider SubControllerLocalization::CreateAdditionalProvider(
    uint32_t eventType, uint32_t eventId, std::shared_ptr<presentation::ILocalizationFiles> localizationFiles,
    const std::string& part, int priority, bool withInitialize) const {
    auto provider = std::make_shared<presentation::AdditionalLocalizationTextFileProvider>(
        GetProviderName(eventType, eventId), GetProviderPart(part), std::move(localizationFiles), priority);
    if (withInitialize) provider->Initialize(_localization->GetActual());
    return provider;
}

SubControllerLocalization::Provider SubControllerLocalization::TryCreateAdditionalProvider(
    const JexoId& id, std::shared_ptr<presentation::IMarloKivDataProvider> dataProvider, const std::string& part,
    int priority) const {
    auto provider = std::make_shared<presentation::AdditionalLocalizationProviderKivBinary>(
        id, std::move(dataProvider), GetProviderName(id.SubsystemId, id.ItemId), GetProviderPart(part),
        _localization->GetActual(), priority);
    // The constructor has received all it needs, so success can be asked at once, with no separate
    // Initialize call.
    return provider->IsInitialized() ? provider : nullptr;
}

bool SubControllerLocalization::TryAddLocalizationEvent(Provider provider) const {
    return _localization->TryAddAdditionalProvider(std::move(provider));
}

bool SubControllerLocalization::TryRemoveLocalizationEvent(uint32_t eventType, uint32_t eventId,
                                                           const std::string& part) const {
    const std::string name = GetProviderName(eventType, eventId);
    // HasProvider is asked first so that an absent provider gives true without a removal attempt;
    // false means that one was there and could not be removed.
    if (part.empty()) return !_localization->HasProvider(name) || _localization->TryRemoveProvider(name);
    return !_localization->HasProvider(name, part) || _localization->TryRemoveProvider(name, part);
}

std::string SubControllerLocalization::GetTranslation(const std::string& key, uint32_t eventType, uint32_t eventId,
                                                      bool withFix, bool useGeneralAsFallback) const {
    const std::string text =
        _localization->GetValueByKey(key, GetProviderName(eventType, eventId), useGeneralAsFallback);
    return withFix ? FixArabicIfNeeded(text) : text;
}

std::string SubControllerLocalization::FixArabicIfNeeded(const std::string& text) const {
    return presentation::FixIfArabic(*_localization, text);
}

// packageType has to be the number of an EventPackageType value, since the cast doesn't test it.
// The path is only computed here; the file need not exist yet.
CommonEventLocalizationMarloProvider::CommonEventLocalizationMarloProvider(uint32_t packageType, uint32_t packageId)
    : _path(PackagesUtils::GetPackagePathSave({static_cast<EventPackageType>(packageType), packageId})) {}

bool CommonEventLocalizationMarloProvider::TryGetKivData(uint32_t dataHash, storage::Bytes& bytes,
                                                         std::string& message) {
    // The file is looked up on each call, so a package that arrives after construction is found.
    const PathFilesUtils files = PathFilesUtils::Downloadable();
    if (files.IsFileExists(_path)) {
        return presentation::MarloKivPackage(files.FullPath(_path)).TryGetKivData(dataHash, bytes, message);
    }
    // Clearing drops whatever the caller's buffer held, so old bytes can't pass for the result of
    // a failed read.
    bytes.clear();
    message = "file not exists";
    return false;
}

}  // namespace vellicor::events
