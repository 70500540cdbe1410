#pragma once

#include "core/time/JexoId.h"
#include "liveops/events/core/common/CommonEventScreenOpener.h"
#include "liveops/events/kit/EventAwards.h"
#include "liveops/events/kit/EventReporter.h"
#include "liveops/events/kit/EventSounds.h"
#include "liveops/events/kit/EventTexts.h"
#include "liveops/events/kit/EventTypeInfo.h"
#include "liveops/events/kit/EventWallet.h"
#include "liveops/events/kit/IEventScreens.h"

namespace vellicor::events {

class KitController;

// Something that happened in a level of the main game.
struct MainLevel : AnyLevel {
    LevelMoment Moment = LevelMoment::Won;
    AnyLevelResult Result;
    uint32_t Points = 0;  // that were Scored
};

// One event of any type. It owns the small parts that every event has, and is what the type-wide features (levels,
// banners, reminders, links, videos) work on. It knows nothing of states and records: TimedEvent adds those.
//
// An event may end inside any call that it receives, so a caller that goes on afterwards holds it by a shared_ptr.
class KitEvent : public ICommonEventInstance, public IEventRecord {
public:
    KitEvent(KitController& controller, MasterConfigEvent config);

    Event<> EventStateChanged;
    Event<> EventTerminated;

    // Returns the event as its type's own class, and throws if it is of another type.
    template <std::derived_from<KitEvent> Own>
    Own& As() {
        return dynamic_cast<Own&>(*this);
    }
    template <std::derived_from<KitEvent> Own>
    const Own& As() const {
        return dynamic_cast<const Own&>(*this);
    }

    KitController& Controller() const;
    const EventTypeInfo& Info() const { return _info; }
    const MasterConfigEvent& Config() const { return _config; }
    uint32_t EventId() const final { return _config.Id(); }
    JexoId GetJexoId() const;  // of its widgets, and for the modifiers of its income

    const EventReporter& Report() const { return _reporter; }
    CommonEventBannerAnalytics& BannerAnalytics() const { return *_bannerAnalytics; }
    const EventAwards& Awards() const { return _awards; }
    events::Onboarding& Onboarding() { return _onboarding; }
    GradualGate& Gradual() const { return *_gradual; }
    EventTexts& Texts() { return _texts; }
    EventSounds& Sounds() { return _sounds; }
    EventWallet& Wallet() { return _wallet; }
    const EventWallet& Wallet() const { return _wallet; }

    // ---- Where it stands. Dates are seconds since 1970 on the device's own clock. ----
    virtual uint32_t StartDate() const = 0;
    virtual uint32_t FinishDate() const = 0;
    uint32_t Duration() const { return FinishDate() - StartDate(); }
    virtual uint32_t Segment() const = 0;
    virtual bool HasStarted() const = 0;
    virtual bool IsActive() const = 0;
    virtual bool IsFinished() const = 0;
    virtual bool IsWon() const = 0;
    virtual bool IsTerminated() const = 0;

    // ---- For the screens ----
    virtual bool HasLockedPopup() const = 0;  // to explain the lock; an event without one is never shown as locked
    virtual bool MayOpenScreen() const { return !IsTerminated(); }
    // Opens the screen, the loading screen or an alert, if it may. Returns whether anything opened.
    virtual bool TryOpenScreen(CommonEventScreenOpener::Screens screens, const std::string& placement) {
        return MayOpenScreen() && screens.OpenEventScreen(placement);
    }
    virtual void SetOpen(EventWindow window, bool isOpen) {}
    void MarkScreenShown();
    virtual void OnBannerShown();  // unless these are overridden, a banner that shows is not requested again
    virtual void OnBannerHide();
    // These return whether a popup opened; only then is onDone called, when it has closed.
    virtual bool TryShowPromoPopupFromStartScreen(Action onDone) { return false; }
    virtual bool TryShowFinishPopupFromStartScreen(Action onDone) { return false; }
    virtual bool TryShowFinishPopupFromWinScreen(Action onDone) { return false; }

    // ---- Its content ----
    virtual std::optional<MasterConfigEventPackage> Package(EventPackageType type) const = 0;  // the one in use
    // Returns null if the path is empty, or if the package or the asset is missing.
    template <class T>
    std::shared_ptr<T> Load(EventPackageType package, const std::string& path) const {
        return std::static_pointer_cast<T>(LoadAsset(ClassOf<T>(), package, path));
    }
    std::shared_ptr<Object> LoadAsset(const ClassInfo& type, EventPackageType package, const std::string& path) const;

    // Asks the game for a level of the main game. A finished event leads to the start screen instead.
    void RequestStartLevel(const Area& playButton = {});

    // ---- Hooks: levels of the main game ----
    virtual EventLevelMode AnyLevelMode() const { return EventLevelMode::Any; }  // in which it asks for one
    virtual bool AcceptsLevel(const MainLevel& level) = 0;
    virtual void OnLevel(const MainLevel& level) = 0;

    // ---- Hooks: levels of the event's own that are played on the game's board ----
    virtual void OnEventLevelStarted(const EventPlayRequest& request) {}
    virtual void OnEventLevelProgress(const EventPlayRequest& request, float progress) {}
    virtual void OnEventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) {}
    virtual void OnEventLevelLost(const EventPlayRequest& request, const EventLevelResult& result) {}
    virtual void ClearLevelsProgress(bool onlyLevelsInProgress) {}

    // ---- Hooks: reminders, links and videos ----
    virtual bool WantsReminders() const { return !IsTerminated() && IsActive() && IsCanShowFullUi(); }
    virtual bool HasProgress() const { return false; }
    virtual bool CanOpenByLink() const { return true; }  // besides what the type's DeeplinkRules ask
    virtual uint32_t RewardedAmount() const { return 0; }

    // ---- Hooks: analytics ----
    virtual platform::EventArgs Additions(ReportKind report) const { return {}; }
    virtual platform::EventArgs ScreenShowAdditions() const { return Additions(ReportKind::Screen); }
    virtual platform::EventArgs BannerClickAdditions() const { return Additions(ReportKind::Banner); }
    virtual uint32_t ReportedStage(ReportKind report) const { return 0; }

protected:
    // These are places in the type's own record, which SaveProgress writes.
    virtual uint32_t& OnboardingValue() = 0;
    virtual EventWallet::Account WalletAccount() = 0;
    virtual void ReportIncome(uint32_t value, const IncomeSource& source) = 0;

    void SetConfig(MasterConfigEvent config) { _config = std::move(config); }
    // The "mode" of reports about the banner: it stays "locked" until the player has seen the banner open.
    const char* BannerMode() const;

private:
    EventWallet::Owner WalletOwner();
    events::Onboarding::Owner OnboardingOwner();

    Ref<KitController> _controller;
    const EventTypeInfo& _info;
    MasterConfigEvent _config;
    EventReporter _reporter{*this};
    EventAwards _awards{*this};
    EventTexts _texts{*this};
    EventSounds _sounds{*this};
    events::Onboarding _onboarding{_info.Onboarding, OnboardingOwner()};
    EventWallet _wallet{_info.Income, WalletOwner()};
    std::shared_ptr<CommonEventBannerAnalytics> _bannerAnalytics;
    std::shared_ptr<GradualGate> _gradual;
};

}  // namespace vellicor::events
