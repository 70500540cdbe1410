/*
 * Loads and checks the content of one event package. The steps given to Passes call the Need, Load
 * and ReadRecord methods, which go on quietly or end in Reject. Reject sends the report and then
 * throws, so the first failure skips the remaining steps and Passes turns it into false. Called
 * outside Passes, these methods let Rejected escape to the caller.
 */
#include "liveops/events/kit/PackageCheck.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/ui/EventThemes.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/sound/SoundModels.h"

namespace vellicor::events {

bool PackageCheck::Passes(const Action& steps) const {
    try {
        steps();
        return true;
    } catch (const Rejected&) {
        // Reject has already reported this one. Rejected is itself a std::exception, so it must be
        // caught before the handler below, which would report it a second time.
        return false;
    } catch (const std::exception& error) {
        _event.Report().PackageException(_package, ExceptionReason::read_exception, error.what());
        return false;
    }
}

void PackageCheck::Reject(const std::string& message) const {
    _event.Report().PackageInvalid(_package, message);
    throw Rejected();
}

void PackageCheck::Reject(std::optional<ExceptionReason> reason, const std::string& message) const {
    // This call never returns, so the reason can be read below.
    if (!reason) Reject(message);
    _event.Report().PackageException(_package, *reason, message);
    throw Rejected();
}

void PackageCheck::Need(bool condition, const std::string& message) const {
    if (!condition) Reject(message);
}

void PackageCheck::NeedExisting(const std::vector<std::string>& paths) const {
    std::map<std::string, bool> exists;
    // A path that the call below leaves untouched stays false, and is rejected in the last loop.
    for (const std::string& path : paths) exists[path] = false;
    const auto package = _event.Package(_package);
    // The package is tested first because it is dereferenced in the call. An event with no such
    // package in use is rejected with the same message.
    Need(package &&
             _event.Controller().Core().Packages->TryCheckBundleResourcesExists(*package, _event.EventId(), exists),
         "TryCheckBundleResourcesExists return false");
    for (const std::string& path : paths) Need(exists[path], path + " is not exist");
}

std::shared_ptr<presentation::ILocalizationFiles> PackageCheck::LoadTexts(const std::string& path) const {
    return Load<presentation::LocalizationTextFiles>(path, "Has no Localization");
}

std::shared_ptr<IEventThemesProvider> PackageCheck::LoadThemes(const std::string& path) const {
    return Load<CommonEventThemesProviderSimpleScriptableStrings>(path, "Has no Themes");
}

std::shared_ptr<ui::UiSceneSettingsBase> PackageCheck::LoadWindows(const std::string& path) const {
    return Load<ui::UiSceneSettingsBase>(path, "Has no SceneSettings");
}

std::shared_ptr<presentation::ISoundEngineSettings> PackageCheck::LoadSounds(const std::string& path) const {
    return Load<presentation::SoundEngineSettingsScriptable>(path, "Has no Sounds");
}

std::optional<storage::Bytes> PackageCheck::Bytes(const std::string& path) const {
    const auto package = _event.Package(_package);
    return package ? _event.Controller().Core().Packages->GetKivResourceBytes(*package, path) : std::nullopt;
}

std::shared_ptr<void> PackageCheck::ReadRecord(const ClassInfo& type, const std::string& path,
                                               const RecordMessages& messages) const {
    const std::optional<storage::Bytes> bytes = Bytes(path);
    // An empty resource counts as missing, and so does a package that isn't in use. With the
    // default messages, a missing record is reported through PackageInvalid, and an unreadable one
    // through PackageException with parse_error.
    if (!bytes || bytes->empty()) Reject(messages.MissingReason, FillMask(messages.Missing, path));
    std::shared_ptr<void> record;
    std::string error;
    if (!storage::JexoSerializer::TryDeserialize(type, *bytes, record, &error)) {
        Reject(messages.UnreadableReason, FillMask(messages.Unreadable, path, error));
    }
    return record;
}

}  // namespace vellicor::events
