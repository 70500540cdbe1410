#pragma once

#include "app/events/IAppStateSenders.h"
#include "game/window/GamePlayController.h"
#include "liveops/daily/DailyChallengeHost.h"

namespace vellicor::app {
class ISoundManager;
}
namespace vellicor::levels {
class MainModel;
}
namespace vellicor::platform {
class IJexoAppController;
class IJexoZendesk;
}  // namespace vellicor::platform

namespace vellicor::adapters {

using daily::PlayClickSource;

// The game has one source of its own: the widget of today's goals.
struct PlayClickSourceExtensions {
    static constexpr int TdgSourceId = 100;

    static PlayClickSource CreateForTdgWidget() { return static_cast<PlayClickSource>(TdgSourceId); }
    static bool IsTdg(PlayClickSource source) { return source == CreateForTdgWidget(); }
    static bool IsBanner(PlayClickSource source) { return source == PlayClickSource::banner; }
};

// Opens the levels that the daily challenge asks for, and tells it how they go.
class DailyChallengeAppStateSender : public app::IDailyChallengeAppStateSender,
                                     public daily::IDailyChallengeAppStateSender {
public:
    struct Services {
        Ref<platform::IJexoAppController> AppController;
        Ref<game::GamePlayController> GamePlayController;
        Ref<levels::MainModel> MainModel;
        Ref<app::ISoundManager> SoundManager;
        Ref<platform::IJexoZendesk> HelpDesk;
    };
    void Init(Services services) { _services = std::move(services); }

    // A complete day opens on its finished picture. A date without a level shows a popup, and calls nothing back.
    void RequestLevelStart(DateTime date, float progress, PlayClickSource source,
                           game::LevelOpeningCallbacks callbacks);
    void OnLevelStarted(DateTime date, float progress, PlayClickSource source, std::string levelId);
    static std::string DcDateToLocKey(const DateTime& date);

    Event<> MonthCompleted;

    // ---- For the module ----
    int SessionNumber() override;
    std::string UserLevel() override { return {}; }
    std::string LevelId() override { return _levelId; }
    void RequestLevelStart(DateTime date, float progress, PlayClickSource source, bool /*isLocal*/) override {
        RequestLevelStart(date, progress, source, game::LevelOpeningCallbacks());
    }
    void RequestLevelStartError(DateTime date, const std::shared_ptr<ui::JexoPopupData>& popupData,
                                const std::shared_ptr<IFallbackData>& data) override;
    void OnMonthProgressChanged(DateTime, int) override {}
    void OnCompletedMonth(DateTime) override { MonthCompleted(); }

    // ---- For the flow of levels ----
    DateTime CurrentDate() override { return _currentDate; }
    PlayClickSource Source() override { return _source; }
    std::string GetDcPlacement() override;
    void OnLevelProgressChanged(DateTime date, float progress) override { LevelProgressChanged(date, progress); }
    void OnLevelCompleted(DateTime date, float progress) override { LevelComplete(date, progress); }

private:
    void OnErrorPopupClosed();
    void OnHelpClicked();

    Services _services;
    std::string _levelId;
    PlayClickSource _source{};
    DateTime _currentDate;
};

}  // namespace vellicor::adapters
