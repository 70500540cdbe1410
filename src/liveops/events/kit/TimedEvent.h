#pragma once

#include "liveops/events/kit/EventLifecycle.h"
#include "liveops/events/kit/EventPackages.h"
#include "liveops/events/kit/KitEvent.h"

namespace vellicor::events {

class TimedController;

// An event that is idle, active or finished, and has four packages. It has everything but a game: a type derives from
// it, holds its progress record, says what its packages must contain, and overrides the hooks that it needs.
class TimedEvent : public KitEvent {
public:
    TimedEvent(TimedController& controller, MasterConfigEvent config, std::shared_ptr<EventMeta> meta);

    TimedController& Timed() const;
    const TimedTypeInfo& TimedInfo() const { return _timedInfo; }
    EventMeta& Meta() const { return *_meta; }
    const std::shared_ptr<EventMeta>& MetaPointer() const { return _meta; }
    EventLifecycle& Lifecycle() const { return *_lifecycle; }
    EventPackages& Packages() const { return *_packages; }
    CommonEventScreenOpener& Opener() const { return *_opener; }

    void Initialize() override;
    void UpdateConfig(const MasterConfigEvent& config) override;

    uint32_t StartDate() const final { return _meta->StartDate; }
    uint32_t FinishDate() const final { return _meta->FinishDate(); }
    uint32_t Segment() const final { return _meta->Segment; }
    uint8_t SelectSegment();  // asks the game the first time, and keeps the answer for good
    bool HasStarted() const final { return _meta->GeneralState != GeneralState::Idle; }
    bool IsActive() const final { return _meta->GeneralState == GeneralState::Active; }
    bool IsFinished() const final { return _meta->GeneralState == GeneralState::Finished; }
    bool IsWon() const final { return IsFinished() && _meta->FinishReason == FinishReason::Complete; }
    bool IsTerminated() const final { return _lifecycle->IsTerminated(); }
    bool IsLevelsValid() const final { return _packages->IsValid(EventPackageType::Levels); }
    bool IsCanShowBanner() const final;
    bool IsCanShowFullUi() const final { return _lifecycle->IsFullUiAllowed(); }

    bool HasFlag(EventFlag flag) const final { return _meta->HasFlag(flag); }
    void SetFlag(EventFlag flag) final { _meta->SetFlag(flag); }
    void SaveFlags() final;
    std::optional<MasterConfigEventPackage> Package(EventPackageType type) const final;
    bool AcceptsLevel(const MainLevel& level) override;

    // ---- For the screens ----
    std::string ReasonNotToOpen() const;  // empty if its screen may be opened
    bool MayOpenScreen() const final { return ReasonNotToOpen().empty(); }
    bool TryOpenScreen(CommonEventScreenOpener::Screens screens, const std::string& placement) override;
    void SetOpen(EventWindow window, bool isOpen) final { _lifecycle->SetOpen(window, isOpen); }
    bool HasLockedPopup() const override { return _packages->CanShowLocked(); }
    void OnBannerShown() override { _lifecycle->OnBannerShown(); }
    void OnBannerHide() final { _lifecycle->OnBannerHide(); }
    bool TryShowPromoPopupFromStartScreen(Action onDone) override;
    bool TryShowFinishPopupFromStartScreen(Action onDone) override;
    bool TryShowFinishPopupFromWinScreen(Action onDone) override;  // only for a won event
    bool ShowRewardsPopup(Action onDone);                          // over the event's screen, when it was just won

    // ---- Hooks: the packages. A check throws through PackageCheck if it finds a fault, and changes nothing. ----
    virtual PackageContent CheckBanner(const PackageCheck& check) = 0;
    virtual PackageContent CheckResources(const PackageCheck& check) = 0;
    virtual PackageContent CheckLocalization(const PackageCheck& check);
    // Tries the balance of the player's segment, and then the type's fallback.
    virtual PackageContent CheckLevels(const PackageCheck& check);
    virtual PackageContent CheckBalance(const PackageCheck& check, uint8_t segment) = 0;
    virtual void CheckTogether(const PackageCheck& resources, const PackageCheck& levels) {}
    virtual void OnRegistered(EventPackageType type) {}  // after the attempt to launch that follows it
    virtual void OnUnregistered() {}                     // the event lets go of its assets

    // ---- Hooks: its life ----
    virtual StartConditionList MakeConditions() const;
    virtual void OnSegmentSelected() {}
    virtual void TryLaunch() { _lifecycle->TryLaunch(); }
    virtual void OnLaunched() {}
    // Is asked at the launch. Later, the type tells Lifecycle().OnCompleted() itself.
    virtual bool IsComplete() const = 0;
    virtual void BeforeFinish(FinishReason reason) {}  // it may still complete the event
    virtual FinishReason TimeoutReason() const { return FinishReason::Timeout; }
    virtual void OnFinished() {}  // the record says so, and is about to be saved
    virtual bool IsPlayable() const { return IsActive(); }
    virtual uint32_t AvailableLevels() const { return 0; }

protected:
    RecordPlace ProgressPlace() const { return RecordPlace::Progress(Info().Id, EventId()); }

private:
    bool TakeConfiguredDuration();
    bool Fails(OpenCheck check) const;
    bool IsPromoDue() const;
    bool IsFinishPopupDue() const;
    bool OpenFinishPopup(EventPopup popup, OpenPlacement placement, Action onDone);

    const TimedTypeInfo& _timedInfo;
    const std::shared_ptr<EventMeta> _meta;
    const std::shared_ptr<EventPackages> _packages;
    const std::shared_ptr<EventLifecycle> _lifecycle;
    const std::shared_ptr<CommonEventScreenOpener> _opener;
};

}  // namespace vellicor::events
