#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "liveops/events/kit/KitEvent.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::ui {
class UiSceneSettingsBase;
}

namespace vellicor::events {

class IEventThemesProvider;

// Reads one package of an event, and insists on what it must hold. A step that fails reports its message and throws
// Rejected, so that a check is a plain list of steps.
class PackageCheck {
public:
    struct Rejected : std::exception {};

    // What to report if a record is missing, and if it can't be decoded. "{0}" is its path, "{1}" the decoder's error.
    struct RecordMessages {
        std::string Missing, Unreadable;
        // Without a reason, the package has broken a rule. Otherwise this is reported as a failure.
        std::optional<ExceptionReason> MissingReason, UnreadableReason = ExceptionReason::parse_error;
    };

    PackageCheck(const KitEvent& event, EventPackageType package) : _event(event), _package(package) {}

    // Runs steps, and returns false if one of them has rejected the package or thrown anything else.
    bool Passes(const Action& steps) const;

    [[noreturn]] void Reject(const std::string& message) const;
    [[noreturn]] void Reject(std::optional<ExceptionReason> reason, const std::string& message) const;

    void Need(bool condition, const std::string& message) const;
    void NeedPath(const std::string& path, const std::string& message) const { Need(!path.empty(), message); }
    void NeedExisting(const std::vector<std::string>& paths) const;  // without loading them

    template <class T>
    std::shared_ptr<T> Load(const std::string& path, const std::string& message) const {
        std::shared_ptr<T> asset = _event.Load<T>(_package, path);
        Need(asset != nullptr, message);
        return asset;
    }

    // The four kinds of assets that the kit registers.
    std::shared_ptr<presentation::ILocalizationFiles> LoadTexts(const std::string& path) const;
    std::shared_ptr<IEventThemesProvider> LoadThemes(const std::string& path) const;
    std::shared_ptr<ui::UiSceneSettingsBase> LoadWindows(const std::string& path) const;
    std::shared_ptr<presentation::ISoundEngineSettings> LoadSounds(const std::string& path) const;

    std::optional<storage::Bytes> Bytes(const std::string& path) const;
    template <class T>
    std::shared_ptr<T> ReadRecord(const std::string& path, const RecordMessages& messages) const {
        return std::static_pointer_cast<T>(ReadRecord(ClassOf<T>(), path, messages));
    }

private:
    std::shared_ptr<void> ReadRecord(const ClassInfo& type, const std::string& path,
                                     const RecordMessages& messages) const;

    const KitEvent& _event;
    const EventPackageType _package;
};

}  // namespace vellicor::events
