#pragma once

#include "liveops/events/kit/TimedEvent.h"
#include "liveops/events/worldmap/WorldMapEventProgressController.h"
#include "liveops/events/worldmap/WorldMapSettings.h"
#include "liveops/events/worldmap/WorldMapType.h"

namespace vellicor::worldmap {

class WorldMapController;

// One world map event. Its tickets are in the Wallet, and its points are in the Progress.
//
// Unlike other events it is won, with its award, before it is complete. And it stays playable after its time has run
// out, until the player is back in the gallery.
class WorldMapEvent : public events::TimedEvent {
public:
    WorldMapEvent(WorldMapController& controller, events::MasterConfigEvent config,
                  std::shared_ptr<events::EventMeta> meta);

    WorldMapController& WorldMap() const;
    WorldMapEventDataModel& Data() const { return *_data; }
    void SaveProgress() override;
    bool IsSaved() const { return _isSaved; }  // false if the disk has refused the last save
    WorldMapEventProgressController& Progress() { return _progress; }
    const WorldMapEventProgressController& Progress() const { return _progress; }

    // These three are null until their package is registered, and again once the event has retired.
    const std::shared_ptr<WorldMapEventBannerData>& Banner() const { return _banner; }
    const std::shared_ptr<WorldMapEventBundleData>& Bundle() const { return _bundle; }
    const WorldMapBalanceData* Balance() const { return _progress.Balance(); }

    bool IsPlayable() const override { return IsActive() || (IsFinished() && !_isExited); }
    bool IsAccruable() const { return IsPlayable() && !IsTerminated(); }  // it can take tickets
    bool IsTimeOver() const;
    bool IsTerminationNear() const;  // too near to begin a purchase
    bool IsComplete() const override { return _progress.IsAllCompleted(); }

    // The order of a pack is saved together with its tickets.
    void AddTickets(uint32_t amount, TicketSource source, const std::string& orderId = {});
    bool HasTakenOrder(const std::string& orderId) const;
    // Asks the game for the picture of a point that is not locked.
    void RequestPointLevel(const std::string& levelId, const Area& playButton);
    void OnWon();  // is called once, by the progress

    void PlaySound(worldmap::Sounds sound);
    // Fills the event's mask of this name. One that is malformed is reported under the subject, and shown as it is.
    std::string FormatMask(const std::string& name, int64_t first, int64_t second, const char* subject);

    bool TryShowFinishPopupFromStartScreen(Action onDone) override;
    platform::EventArgs Additions(events::ReportKind report) const override;

private:
    events::PackageContent CheckBanner(const events::PackageCheck& check) override;
    events::PackageContent CheckResources(const events::PackageCheck& check) override;
    events::PackageContent CheckLevels(const events::PackageCheck& check) override;
    events::PackageContent CheckBalance(const events::PackageCheck& check, uint8_t segment) override;
    void OnRegistered(events::EventPackageType type) override;
    void OnUnregistered() override;

    void OnSegmentSelected() override;
    events::FinishReason TimeoutReason() const override;
    uint32_t AvailableLevels() const override { return static_cast<uint32_t>(_progress.AvailablePointsCount()); }
    bool OpenWinPopup(Action onDone);

    void OnLevel(const events::MainLevel& level) override;
    void OnEventLevelStarted(const events::EventPlayRequest& request) override;
    void OnEventLevelCompleted(const events::EventPlayRequest& request,
                               const events::EventLevelResult& result) override;

    bool WantsReminders() const override { return KitEvent::WantsReminders() && !HasWonMap(); }
    bool HasProgress() const override { return _progress.UnlockedCount() > 0; }
    bool CanOpenByLink() const override { return MayOpenScreen(); }
    bool HasWonMap() const { return Meta().HasFlag(WorldMapEventFlags::Won); }

    uint32_t& OnboardingValue() override { return _data->Onboarding; }
    events::EventWallet::Account WalletAccount() override { return {_data->Tickets, _earnedInThisRun}; }
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;

    events::EventRecordFile<WorldMapEventDataModel> _data;
    WorldMapEventProgressController _progress{*this};
    std::shared_ptr<WorldMapEventBannerData> _banner;
    std::shared_ptr<WorldMapEventBundleData> _bundle;
    uint32_t _earnedInThisRun = 0;  // the record only keeps whether there ever were any tickets
    bool _isExited = false, _isSaved = true;
};

}  // namespace vellicor::worldmap
