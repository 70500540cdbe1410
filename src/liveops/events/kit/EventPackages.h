#pragma once

#include <set>

#include "liveops/events/core/common/CommonEventPackagesController.h"
#include "liveops/events/kit/PackageCheck.h"

namespace vellicor::events {

class TimedEvent;

// What a check has found in a package. The kit registers whatever is there.
struct PackageContent {
    std::shared_ptr<presentation::ILocalizationFiles> Texts;
    std::shared_ptr<LocalizationKeysSwapDictionary> Swaps;
    std::shared_ptr<IEventThemesProvider> Themes;
    std::shared_ptr<ui::UiSceneSettingsBase> Windows;
    std::shared_ptr<presentation::ISoundEngineSettings> Sounds;
    bool CanShowLocked = false;  // the resources hold the popup of a locked event

    Action Keep;  // lets the event keep what else was found, before the rest is registered
    // For the levels: takes the balance into use. The first one of an event may grant something, and saves that.
    std::function<void(bool isFirst)> ApplyBalance;
    uint8_t Segment = 0;  // whose balance it is
};

// The four packages of a timed event. Each is downloaded, checked by the event and registered, and after each the event
// tries to launch. One that fails its check is deleted, and fetched again in the next session.
class EventPackages : public CommonEventPackagesController {
public:
    explicit EventPackages(TimedEvent& event) : _event(event) {}

    // Decides which versions are used in this run.
    void Select();
    // Queues the packages of a changed configuration, for the next start.
    void PrepareUpdates();
    void UnregisterAll();

    bool IsValid(EventPackageType type) const;
    bool IsRegistered(EventPackageType type) const { return _registered.contains(type); }
    bool IsAllRegistered() const { return _registered.size() == 4 && IsAllCrossValid(); }
    bool CanShowLocked() const { return _canShowLocked; }
    std::string Readiness() const;  // what is downloaded and valid, for the "wait" report

protected:
    void RemoveUpdate(const MasterConfigEventPackage& update) override;

private:
    class Validator;
    class CrossCheck;

    void Register(EventPackageType type, const PackageContent& content);
    void ApplyBalance(const PackageContent& content);
    void Launch(EventPackageType type);  // if this was the last package that it needs

    TimedEvent& _event;
    std::set<EventPackageType> _registered;
    bool _canShowLocked = false;
};

}  // namespace vellicor::events
