/*
 * Turns downloaded packages into content that the game can use. For each bundle it loads the entry
 * asset, has the entry validate itself, checks what the entry or the type's rules name, and
 * registers the themes, texts and sounds. Only after that is the entry stored in _banner or
 * _resources, so a pointer that isn't null means that the bundle's settings are registered. A
 * failed attempt leaves the pointer null, and the next Load tries again.
 */
#include "liveops/events/kit/lasting/LastingContent.h"

#include <fmt/format.h>

#include "engine/assets/Template.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/lasting/FaultList.h"
#include "liveops/events/kit/lasting/LastingController.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/sound/SoundModels.h"

namespace vellicor::events {

// What a bundle brings for the game's texts, themes and sounds.
struct LastingContent::Settings {
    std::shared_ptr<presentation::ILocalizationFiles> Texts;
    std::shared_ptr<IEventThemesProvider> Themes;
    std::shared_ptr<presentation::ISoundEngineSettings> Sounds;
    // Tells a missing sound asset from a type that has no sounds. In both cases Sounds is null,
    // but only the first is a fault.
    bool LacksSounds = false;

    bool IsComplete() const { return Texts && Themes && !LacksSounds; }
};

// ---- Single assets ----

std::shared_ptr<Object> LastingContent::GetObject(const ClassInfo& type, EventPackageType package,
                                                  const std::string& name) {
    // A package that hasn't arrived yet is a normal state, so this is the one null result without
    // a report.
    if (!_event.Packages().IsPackageDownloaded(package)) return nullptr;
    if (std::shared_ptr<Object> asset = _event.LoadAsset(type, package, name)) return asset;
    ReportMissing(package, name);
    _event.Packages().RemovePackage(package);
    return nullptr;
}

// Unlike ReportInvalid, this also removes the package, because an entry that fails its own check
// makes the bundle useless.
void LastingContent::Reject(EventPackageType package, const std::string& name, const std::string& error) {
    Report(package, ExceptionReason::invalid_value, name,
           fmt::format("event_id:{}. error: {}", _event.EventId(), error));
    _event.Packages().RemovePackage(package);
}

void LastingContent::Report(EventPackageType package, ExceptionReason reason, const std::string& subject,
                            const std::string& message) const {
    // Without a current package the id is that of a default MasterConfigEventPackage, so a report
    // still goes out. For type 2 and id 15 the source reads "package_2_15".
    const uint32_t packageId = _event.Package(package).value_or(MasterConfigEventPackage{}).PackageId;
    _event.Info().ReportFailure(fmt::format("package_{}_{}", static_cast<uint32_t>(package), packageId), reason,
                                subject, message);
}

void LastingContent::ReportInvalid(EventPackageType package, const std::string& subject,
                                   const std::string& error) const {
    Report(package, ExceptionReason::invalid_value, subject,
           fmt::format("event_id:{} error:{}", _event.EventId(), error));
}

// The detail is joined directly to the event's id, so it must bring its own space, as " no " does
// in HasRequiredAssets.
void LastingContent::ReportMissing(EventPackageType package, const std::string& name, const std::string& detail) const {
    Report(package, ExceptionReason::no_data, name, fmt::format("event_id:{}{}", _event.EventId(), detail));
}

// ---- The bundles ----

void LastingContent::Load() {
    // Accepted bundles are skipped, so this may be called after any change of state or arrival of
    // a package.
    if (!_banner) LoadBanner();
    if (!_resources && _event.IsLevelsValid()) LoadResources();
}

// Drops only the entry. What was registered stays until Unregister, or until a later Load
// registers the bundle again.
void LastingContent::Forget(EventPackageType type) {
    if (type == EventPackageType::Banner) _banner.reset();
    if (type == EventPackageType::Resources) _resources.reset();
}

void LastingContent::LoadBanner() {
    constexpr EventPackageType Banner = EventPackageType::Banner;
    const ContentRules& rules = _event.LastingInfo().Content;
    const std::shared_ptr<Object> entry = GetObject(rules.Banner.Class(), Banner, rules.Banner.Name);
    // The cast isn't checked at run time, so the class in the rules must derive from
    // LastingBannerData.
    const auto data = Validated(std::static_pointer_cast<LastingBannerData>(entry), Banner, rules.Banner.Name);
    if (!data) return;

    // The view is loaded only to learn whether it is there; the result isn't kept.
    const bool hasView = GetObject<Template>(Banner, data->GetBannerPath()) != nullptr;
    const Settings settings =
        ReadSettings(Banner, data->LocalizationsPath, data->ThemesPath, data->SoundEngineSettingsPath);
    // Gathers the faults so that one report names them together. Without a view and texts, for
    // example, the error is "banner_null,localization_text_files_null".
    FaultList faults;
    faults.AddIf(!hasView, "banner_null");
    faults.AddIf(!settings.Themes, "themes_provider_null");
    faults.AddIf(!settings.Texts, "localization_text_files_null");
    faults.AddIf(settings.LacksSounds, "sound_engine_settings_null");
    if (std::string error; !faults.IsClean(error)) {
        // The type's rules give the subject of this summary, and an empty subject turns it off.
        // Assets that GetObject found missing have had their own report by then.
        if (!rules.BannerFaults.empty()) ReportInvalid(Banner, rules.BannerFaults, error);
        return;
    }
    Register(Banner, settings);
    _banner = data;
}

void LastingContent::LoadResources() {
    constexpr EventPackageType Resources = EventPackageType::Resources;
    const ContentRules& rules = _event.LastingInfo().Content;
    const std::shared_ptr<Object> entry = GetObject(rules.Resources.Class(), Resources, rules.Resources.Name);
    const auto data = Validated(std::static_pointer_cast<LastingResourcesData>(entry), Resources, rules.Resources.Name);
    if (!data) return;
    // HasRequiredAssets only reports. The package is removed here, after the check has gone
    // through the missing names.
    if (!HasRequiredAssets(*data)) return _event.Packages().RemovePackage(Resources);

    // The names come from the type's rules here, whereas the banner's entry names its own texts,
    // themes and sounds.
    const Settings settings = ReadSettings(Resources, rules.Texts, rules.Themes, rules.Sounds);
    if (!settings.IsComplete()) return;
    Register(Resources, settings);
    // Stored before the hook runs, so that OnResourcesAccepted can already read GetResourcesData.
    _resources = data;
    _event.OnResourcesAccepted();
}

bool LastingContent::HasRequiredAssets(const LastingResourcesData& data) const {
    constexpr EventPackageType Resources = EventPackageType::Resources;
    const ContentRules& rules = _event.LastingInfo().Content;
    if (const std::string path = data.MissingPath(_event.Mode()); !path.empty()) {
        ReportMissing(Resources, rules.Resources.Name, " no " + path);
        return false;
    }
    // Starts as the full list of required names and shrinks below to those that the bundle lacks.
    std::vector<std::string> missing = data.RequiredAssets(_event.Mode());
    std::map<std::string, bool> exists;
    for (const std::string& name : missing) exists[name] = false;
    SubControllerPackages& store = *_event.Controller().Core().Packages;
    // The map goes in with false for each name, and the store marks what it finds. A false result
    // means that the check itself gave no answer, so the report names the entry and not a single
    // asset.
    if (!store.TryCheckBundleResourcesExists(*_event.Package(Resources), _event.EventId(), exists)) {
        ReportMissing(Resources, rules.Resources.Name);
        return false;
    }
    std::erase_if(missing, [&](const std::string& name) { return exists[name]; });
    // If A, B and C are required and only B exists, A and C are reported, or just A when the type
    // doesn't report all. The result is false either way.
    for (const std::string& name : missing) {
        ReportMissing(Resources, name);
        if (!rules.ReportsAllMissing) break;
    }
    return missing.empty();
}

// ---- Texts, themes and sounds ----

LastingContent::Settings LastingContent::ReadSettings(EventPackageType package, const std::string& texts,
                                                      const std::string& themes, const std::string& sounds) {
    Settings settings;
    settings.Themes = GetObject<CommonEventThemesProviderSimpleScriptableStrings>(package, themes);
    settings.Texts = GetObject<presentation::LocalizationTextFiles>(package, texts);
    // The type's rules decide this for both bundles. If they name no sounds, the banner's
    // SoundEngineSettingsPath isn't read either, and LacksSounds stays false.
    if (_event.LastingInfo().Content.Sounds.empty()) return settings;
    settings.Sounds = GetObject<presentation::SoundEngineSettingsScriptable>(package, sounds);
    settings.LacksSounds = !settings.Sounds;
    return settings;
}

// Themes and Texts must be set; both callers check that first. The package's number keeps the
// banner's part apart from that of the resources, since both register under the same event.
void LastingContent::Register(EventPackageType package, const Settings& settings) {
    const auto part = static_cast<uint32_t>(package);
    _event.Controller().Core().Themes->AddThemesProvider(_event.Info().Id, _event.EventId(), part, settings.Themes);
    _event.Texts().Register(package, settings.Texts);
    if (settings.Sounds) _event.Sounds().Register(*settings.Sounds, part);
}

// Takes back both parts at once, and also the event's scene settings, which Register doesn't add.
// Afterwards the getters return null again.
void LastingContent::Unregister() {
    const EventInitializationData& core = _event.Controller().Core();
    core.Themes->RemoveThemesProvider(_event.Info().Id, _event.EventId());
    core.Ui->RemoveSceneSettingsEvent(_event.Info().Id, _event.EventId());
    _event.Texts().Unregister();
    _event.Sounds().Unregister();
    _banner.reset();
    _resources.reset();
}

}  // namespace vellicor::events
