/*
 * Picks the versions of an event's packages for this run, lets the event check each, and hands
 * what was found to the texts, themes, sounds and scene settings. Select has to come first, since
 * it gives the base controller the validators. A package that passes is registered and then tries
 * the launch; for types with a cross check, resources and levels must also fit each other, and
 * passing that tries the launch once more. Versions from a later configuration are only queued in
 * the event's record.
 */
#include "liveops/events/kit/EventPackages.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "liveops/events/core/common/CommonEventPackagesInitialSelector.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/TimedController.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/SubControllerUi.h"

namespace vellicor::events {

namespace {

constexpr uint32_t BannerThemePart = 0;

struct PackageKind {
    EventPackageType Type;
    const char* ShortName;
    // The event's check for this kind, as a member pointer, so that one Validator class serves
    // them all.
    PackageContent (TimedEvent::*Check)(const PackageCheck&);
};
constexpr PackageKind PackageKinds[] = {  // in the order of the "wait" report
    {EventPackageType::Banner, "banner", &TimedEvent::CheckBanner},
    {EventPackageType::Resources, "res", &TimedEvent::CheckResources},
    {EventPackageType::Levels, "levels", &TimedEvent::CheckLevels},
    {EventPackageType::Localization, "loc", &TimedEvent::CheckLocalization}};

}  // namespace

class EventPackages::Validator final : public ICommonEventPackageValidator {
public:
    Validator(EventPackages& owner, const PackageKind& kind) : _owner(owner), _kind(kind) {}

    // A package that has failed counts as unchecked again, since another copy of it is on its way.
    bool IsPackageValidated() const override { return _isValid; }
    bool IsPackageValid() const override { return _isValid; }
    void Reset() { _isValid = false; }

    void Validate() override {
        // Holds the event through the calls below, since a launch may retire it.
        const std::shared_ptr<TimedEvent> event = Shared(&_owner._event);
        if (event->IsTerminated()) return;
        const PackageCheck check(*event, _kind.Type);
        _isValid = check.Passes([&] {
            const PackageContent content = (*event.*_kind.Check)(check);
            // Set before Register, so that whatever Register calls out to already finds the
            // package valid. The result of Passes overwrites it afterwards.
            _isValid = true;
            _owner.Register(_kind.Type, content);
        });
        // The launch runs outside Passes, so trouble in it doesn't make the package count as
        // broken or fetch it again.
        if (_isValid) return Contain([&] { _owner.Launch(_kind.Type); });  // the other packages are still to be checked
        _owner.GetPackageFileController(_kind.Type)->ReDownloadBrokenPackage(true);
        Fail();
    }

private:
    EventPackages& _owner;
    const PackageKind& _kind;
    bool _isValid = false;
};

// Checks the resources against the levels. IsAllRegistered also asks for the cross checks, so four
// registered packages aren't enough while this one hasn't passed.
class EventPackages::CrossCheck final : public ICommonEventCrossValidator {
public:
    explicit CrossCheck(EventPackages& owner) : _owner(owner) {}

    bool IsValidated() const override { return _isValid; }
    bool IsValid() const override { return _isValid; }
    void ResetInvalidState() override { _isValid = false; }

    void Validate() override {
        const std::shared_ptr<TimedEvent> event = Shared(&_owner._event);
        if (event->IsTerminated()) return;
        const PackageCheck resources(*event, EventPackageType::Resources), levels(*event, EventPackageType::Levels);
        _isValid = resources.Passes([&] { event->CheckTogether(resources, levels); });
        // The last package may have made its own launch try before this check passed, so another
        // try is needed here.
        if (_isValid) return event->TryLaunch();
        // A mismatch doesn't tell which of the two is wrong, so both count as unchecked again. The
        // cast relies on Select having filled the map with Validator objects only.
        for (EventPackageType type : {EventPackageType::Resources, EventPackageType::Levels}) {
            static_cast<Validator*>(_owner.GetPackageValidator(type))->Reset();
        }
        Fail();
    }

private:
    EventPackages& _owner;
    bool _isValid = false;
};

void EventPackages::Select() {
    const Ref<SubControllerPackages>& store = _event.Controller().Core().Packages;
    EventPackagesData& stored = _event.Meta().Packages();
    SelectedPackages selected = CommonEventPackagesInitialSelector::SelectPackages(stored.Current, stored.Update,
                                                                                   _event.Config().Packages, *store);
    stored.Current = std::move(selected.Current);
    stored.Update = std::move(selected.Updates);
    // The old versions are released only after the record holds the new choice.
    for (const MasterConfigEventPackage& old : selected.ToRemove) _event.Timed().ReleasePackage(_event.EventId(), old);

    Validators validators;
    // The kind must stay a reference to the array's element: the Validator keeps it, and a copy
    // made for the loop would be gone after each pass.
    for (const PackageKind& kind : PackageKinds) validators[kind.Type] = std::make_shared<Validator>(*this, kind);
    std::vector<CrossValidator> crossChecks;
    if (_event.TimedInfo().Packages.HasCrossCheck) {
        crossChecks.push_back(
            {std::make_shared<CrossCheck>(*this), {EventPackageType::Resources, EventPackageType::Levels}});
    }
    // Reads the lists just written back to the record, so this can't move above the selection.
    Initialize(store, _event.Report().Meta(), stored.Current, stored.Update, std::move(validators),
               std::move(crossChecks));
    PackageDownloaded.AddCall(this, [this](EventPackageType) { _event.Lifecycle().ReportWait(); });
}

void EventPackages::PrepareUpdates() {
    EventPackagesData& stored = _event.Meta().Packages();
    bool isChanged = false;
    using enum EventPackageType;
    for (const EventPackageType type : {Banner, Resources, Localization, Levels}) {
        auto wanted = GetPackage(_event.Config().Packages, type);
        // A configuration that names the version in use also cancels a queued one. With 5 in use
        // and 6 queued, a change back to 5 empties wanted, which differs from 6, so 6 is erased
        // and nothing is added.
        if (wanted == GetPackage(stored.Current, type)) wanted.reset();
        if (wanted == GetPackage(stored.Update, type)) continue;
        // Erasing before adding keeps at most one update of each type.
        std::erase_if(stored.Update, [&](const auto& update) { return update.PackageType == type; });
        if (wanted) stored.Update.push_back(*wanted);
        isChanged = true;
    }
    if (isChanged) _event.SaveFlags();
    SetNewUpdates(stored.Update);
}

void EventPackages::RemoveUpdate(const MasterConfigEventPackage& update) {
    _event.Timed().ReleasePackage(_event.EventId(), update);
}

void EventPackages::Register(EventPackageType type, const PackageContent& content) {
    const EventInitializationData& core = _event.Controller().Core();
    const uint32_t typeId = _event.Info().Id, eventId = _event.EventId();
    Call(content.Keep);
    if (content.Texts) _event.Texts().Register(type, content.Texts);
    if (content.Swaps) _event.Texts().SetSwaps(*content.Swaps);
    if (content.Windows) core.Ui->AddSceneSettingsEvent(typeId, eventId, content.Windows);
    if (content.Themes && type == EventPackageType::Banner) {
        core.Themes->AddThemesProvider(typeId, eventId, BannerThemePart, content.Themes);
    } else if (content.Themes) {
        core.Themes->AddThemesProvider(typeId, eventId, content.Themes);
    }
    if (content.Sounds) _event.Sounds().Register(*content.Sounds);
    // Comes after the texts, themes and sounds, because it announces the levels to others. The
    // type enters _registered only later, so IsRegistered is still false for it during that call.
    if (content.ApplyBalance) ApplyBalance(content);
    // Joined with "or", since a later package leaves CanShowLocked at false and must not undo what
    // the resources said.
    _canShowLocked |= content.CanShowLocked;
    _registered.insert(type);
}

void EventPackages::Launch(EventPackageType type) {
    _event.TryLaunch();
    // TryLaunch may have retired the event, so this is asked again.
    if (!_event.IsTerminated()) _event.OnRegistered(type);
}

void EventPackages::ApplyBalance(const PackageContent& content) {
    EventMeta& meta = _event.Meta();
    // Read before the flag is set below, so the balance sees true until its first use has been
    // recorded, and false in later runs.
    const bool isFirst = !meta.HasFlag(EventFlag::BalanceApplied);
    content.ApplyBalance(isFirst);
    // With segment 2 stored and a balance for segment 0, a type with FallbackIsAlwaysStored
    // changes the record to 0. Another type keeps 2 after the first time, and 2 is then what
    // InvokeLevelsValidated gets.
    const bool changesSegment = content.Segment != meta.Segment && _event.TimedInfo().Packages.FallbackIsAlwaysStored;
    if (isFirst || changesSegment) {
        meta.Segment = content.Segment;
        meta.SetFlag(EventFlag::BalanceApplied);
        _event.SaveFlags();
    }
    _event.Timed().Processor().InvokeLevelsValidated(_event.EventId(), meta.Segment);
}

// Withdraws everything whichever packages got as far as being registered. _registered isn't
// cleared, so IsRegistered keeps its answers. The event's own cleanup comes last.
void EventPackages::UnregisterAll() {
    const EventInitializationData& core = _event.Controller().Core();
    _event.Texts().Unregister();
    core.Themes->RemoveThemesProvider(_event.Info().Id, _event.EventId());
    _event.Sounds().Unregister();
    core.Ui->RemoveSceneSettingsEvent(_event.Info().Id, _event.EventId());
    _event.OnUnregistered();
}

bool EventPackages::IsValid(EventPackageType type) const {
    const ICommonEventPackageValidator* validator = GetPackageValidator(type);
    // A type without a validator counts as not valid.
    return validator && validator->IsPackageValid();
}

std::string EventPackages::Readiness() const {
    std::vector<std::string> words;
    // Writes one word if all packages share the state, or else one for each that has it. With
    // conditions passed, banner and resources downloaded and only the banner valid, the report is
    // "conditions_passed,banner_downloaded,res_downloaded,banner_valid".
    auto tell = [&](const char* state, bool isAll, auto isOne) {
        if (isAll) return words.push_back(fmt::format("all_{}", state));
        for (const PackageKind& kind : PackageKinds) {
            if (isOne(kind.Type)) words.push_back(fmt::format("{}_{}", kind.ShortName, state));
        }
    };
    if (_event.HasFlag(EventFlag::ConditionsPassed)) words.push_back("conditions_passed");
    tell("downloaded", IsAllDownloaded(), [&](EventPackageType type) {
        return GetPackageFileController(type) && GetPackageFileController(type)->IsDownloaded();
    });
    tell("valid", IsAllValid(), [&](EventPackageType type) { return IsValid(type); });
    return fmt::format("{}", fmt::join(words, ","));
}

}  // namespace vellicor::events
