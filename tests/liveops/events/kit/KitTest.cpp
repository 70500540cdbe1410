/*
 * Runs sample event types on the real event framework and turns what the kit asks of them into
 * words in the host's log. Install registers a type, Restart builds its controller, and Configure
 * hands over the events and waits for their downloads from the local content server. From there
 * the kit calls the hooks of SampleEvent and SampleScreens, which read their answers from
 * SampleHost, so a test steers an event by setting fields of the host. Install has to come first,
 * since Config, Restart and Launch's later steps need its type and host.
 */
#include "tests/liveops/events/kit/KitTest.h"

#include <fmt/format.h>

#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "engagement/rewarded/RewardedManager.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "net/kiv/KivWriter.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "services/server/Server.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::events {

namespace {

// Hooks read the host's fields when they are called, so a test can change an answer while the
// event is running. The host is held by reference and must outlive the event.
class SampleEvent : public TimedEvent {
public:
    SampleEvent(TimedController& controller, MasterConfigEvent config, std::shared_ptr<EventMeta> meta,
                SampleHost& host)
        : TimedEvent(controller, std::move(config), std::move(meta)), _host(host), _data(controller, ProgressPlace()) {
        EventStateChanged.AddCall(&host, [&host] { host.Note("changed"); });
        EventTerminated.AddCall(&host, [&host] { host.Note("terminated"); });
    }

private:
    static void NeedFile(const PackageCheck& check, const std::string& name) {
        // Only presence counts; an empty file passes.
        check.Need(check.Bytes(name).has_value(), "Has no " + name);
    }
    PackageContent CheckBanner(const PackageCheck& check) override {
        NeedFile(check, "ok");
        return {.CanShowLocked = _host.CanShowLocked};
    }
    PackageContent CheckResources(const PackageCheck& check) override { return CheckBanner(check); }
    PackageContent CheckLocalization(const PackageCheck& check) override {
        return TimedInfo().Packages.SwapAsset.empty() ? CheckBanner(check) : TimedEvent::CheckLocalization(check);
    }
    PackageContent CheckBalance(const PackageCheck& check, uint8_t segment) override {
        NeedFile(check, fmt::format("balance{}", segment));
        // The file is checked at once, but this function runs when the balance is taken, so a
        // failure here comes after the package has passed its check. Only the first application
        // pays the 3.
        return {.ApplyBalance = [this](bool isFirst) {
            if (_host.FailsToTakeBalance) throw std::runtime_error("The balance can't be taken");
            if (isFirst) Wallet().Add(3, {});
        }};
    }
    void CheckTogether(const PackageCheck& resources, const PackageCheck& levels) override {
        // A picture in the levels calls for one in the resources too; levels without it ask for
        // nothing.
        if (levels.Bytes("picture")) NeedFile(resources, "picture");
    }

    void TryLaunch() override {
        if (!_host.LaunchesWithBanner) return TimedEvent::TryLaunch();
        // This stage needs the banner package alone. Checking IsBannerAllowed keeps a later call,
        // made as further packages arrive, from activating and offering the event again.
        if (Packages().IsRegistered(EventPackageType::Banner) && !Lifecycle().IsBannerAllowed()) {
            Lifecycle().Activate();
            Lifecycle().AllowBanner();
            Lifecycle().CheckGradual();
            Lifecycle().OfferBanner();
        }
        if (Packages().IsAllRegistered()) Lifecycle().AllowFullUi();
    }
    bool IsComplete() const override { return _host.IsComplete; }
    FinishReason TimeoutReason() const override { return _host.TimeoutReason; }
    void BeforeFinish(FinishReason) override {
        // The hook is taken out of the host before it runs, so it works once, and a finish that it
        // causes itself does not call it again.
        if (const auto hook = std::exchange(_host.BeforeFinish, {})) hook(*this);
    }

    void OnLevel(const MainLevel& level) override { _host.Note(EnumName(level.Moment)); }
    void OnEventLevelStarted(const EventPlayRequest&) override { _host.Note("own-started"); }
    void OnEventLevelCompleted(const EventPlayRequest&, const EventLevelResult&) override { _host.Note("own-won"); }
    // The 3 from the first balance are no progress: a balance of 3 says no, 4 says yes.
    bool HasProgress() const override { return _data->Balance > 3; }
    uint32_t RewardedAmount() const override { return 20; }
    void SaveProgress() override { _data.Save(); }
    ShownValues* GradualShownValues() override { return &_data->Shown; }
    uint32_t& OnboardingValue() override { return _data->Onboarding; }
    // No counter for spending is given, so the wallet has to derive that total from the other two.
    EventWallet::Account WalletAccount() override { return {_data->Balance, _data->Earned}; }
    void ReportIncome(uint32_t, const IncomeSource&) override {}

    SampleHost& _host;
    EventRecordFile<SampleProgress> _data;
};

// Draws nothing: each request becomes a word in the log and is answered as if the window had
// opened.
class SampleScreens : public IEventScreens {
public:
    explicit SampleScreens(SampleHost& host) : _host(host) {}

    void OfferPopups() override { _host.Note("offer"); }
    bool OpenPopup(KitEvent&, EventPopup popup, PopupRequest request) override {
        _host.Note(EnumName(popup) + "@" + request.Placement);
        // Kept before OnOpen runs, so the popup can already be closed from there. The test plays
        // the player's part by calling it; a later popup replaces it.
        _host.ClosePopup = request.OnClosed;
        request.OnOpen();
        return true;
    }
    bool TryOpenEventScreen(KitEvent& event, const std::string& placement) override {
        // The comma notes the word and then returns true, which tells the event that its screen
        // did open.
        auto open = [this](const std::string& word) { return _host.Note(word), true; };
        // The event chooses one of these four ways itself, so the word in the log shows its
        // decision: the screen, loading, an alert or the start screen.
        return event.TryOpenScreen(
            {[=, id = event.EventId()](const std::string& from) { return open(fmt::format("screen{}@{}", id, from)); },
             [=](Action) { return open("loading"); }, [=](const auto& alert) { return open(EnumName(alert.Type)); },
             [this] { OpenStartScreen(); }},
            placement);
    }
    void Close(KitEvent&, EventWindow window) override { _host.Note("close-" + EnumName(window)); }
    void OpenStartScreen() override { _host.Note("start-screen"); }
    void WithdrawWidget(KitEvent&) override { _host.Note("widget-"); }

private:
    SampleHost& _host;
};

class SampleController : public TimedController {
public:
    SampleController(const TimedTypeInfo& info, KitSetup setup, SampleHost& host)
        : TimedController(info, std::move(setup)), _host(host) {
        SetScreens(std::make_shared<SampleScreens>(host));
        // Takes whatever arguments a signal passes and drops them, so one helper serves signals of
        // different signatures. It keeps only the pointer to the word, which is fine for literals.
        auto note = [&host](const char* word) { return [&host, word](const auto&...) { host.Note(word); }; };
        Banners().NewBannerRequestShow.AddCall(&host, note("banner+"));
        Banners().BannerRequestHide.AddCall(&host, note("banner-"));
        Processor().EventLaunched.AddCall(&host, note("launched"));
        Processor().EventFinished.AddCall(&host, note("finished"));
        ProviderLevels().RequestLevelStart.Add(&host, &SampleHost::RequestLevelStart);
    }

private:
    std::unique_ptr<EventLedger> OpenLedger() override {
        return std::make_unique<EventLedgerOf<SampleCommonData, SampleFinishData>>(*this, Info().Id);
    }
    std::shared_ptr<TimedEvent> CreateEvent(const MasterConfigEvent& config, std::shared_ptr<EventMeta> meta) override {
        return std::make_shared<SampleEvent>(*this, config, std::move(meta), _host);
    }

    SampleHost& _host;
};

}  // namespace

KitTest::KitTest() {
    // Answers the game's own request for events with a success that carries nothing else, so the
    // events under test come from Configure alone. It is set up before the wait below, during
    // which the game may already ask.
    services::Server::Current().Host("liveops").Get("/api/v2/event_core", [](const services::Request&) {
        return services::Reply::Record(MasterConfig{.Success = true});
    });
    Player.WaitUntil("the services", desktop::HaveServicesStarted);
    // These can be fetched only after the wait above, once the services have started.
    Setup = {.ConfigController = ProjectContext::GetInstance<platform::IConfigController>(),
             .RewardedManager = ProjectContext::GetInstance<engagement::RewardedManager>(),
             .LocalStorage = ProjectContext::GetInstance<storage::LocalStorage>(),
             .AppController = ProjectContext::GetInstance<platform::IJexoAppController>()};
}

KitTest::~KitTest() {
    // Members are destroyed in reverse order, so without this _types and _client would go before
    // the controller that was built with them.
    Close();
}

bool KitTest::Install(TimedTypeInfo type) {
    // The old controller goes before the date jumps back and before its host is replaced, as it
    // refers to that host.
    Close();
    SetDay(0.5);
    // A list keeps its elements in place, so adding a type leaves earlier ones valid where they
    // are.
    Type = &_types.emplace_back(std::move(type));
    // The size already counts the new type, so the first gets 901 and the directory "sample901".
    // An id and directory of its own keep a type from finding what an earlier one has stored.
    Type->Type.Id = 900 + static_cast<uint32_t>(_types.size());
    Type->Type.ModuleDirectory = fmt::format("sample{}", Type->Type.Id);
    Type->Type.EnableKey = "events_sample_enabled";
    Host = std::make_shared<SampleHost>();
    Sent.Take();
    return Restart();
}

bool KitTest::Restart() {
    Close();
    // Only the log is cleared. The host stays, and with it the gate, the won levels and the hook
    // settings, just as the player's state outlasts a restart.
    Host->Log.clear();
    EventsController& framework = *EventsController::Instance();
    _client = std::make_shared<SubControllerClient>();
    _client->Initialize(Host);
    _conditions = std::make_shared<SubControllerStartConditions>();
    _conditions->Initialize(Setup.AppController, nullptr, Host, Host);
    Controller = std::make_shared<SampleController>(*Type, Setup, *Host);
    bool needsFreshConfig = false;
    Controller->Initialize({.Packages = &framework.Packages(),
                            .Ui = &framework.Ui(),
                            .Localization = &framework.Localization(),
                            .Themes = &framework.Themes(),
                            .StartConditions = _conditions,
                            .Awards = &framework.Awards(),
                            .Client = _client,
                            .GradualController = Host},
                           needsFreshConfig);
    return needsFreshConfig;
}

MasterConfigEventPackage KitTest::Package(EventPackageType type, const Words& files) {
    net::KivWriter writer;
    // Each file contains its own name, which is enough for checks that look for presence.
    for (const std::string& name : files) writer.Add(name, BytesOf(name));
    return Serve(type, writer.Finish());
}

MasterConfigEventPackage KitTest::Serve(EventPackageType type, storage::ByteView content) {
    // The view may point into a temporary, as it does when Package calls, while the server's reply
    // is needed long after this call. Hence the copy.
    const storage::Bytes bytes(content.begin(), content.end());
    const std::string url = fmt::format("/sample/{}", ++_packageCount);
    services::Server::Current().Host("content").Get(url, [bytes](auto&) { return services::Reply::Of(bytes); });
    return {type, _packageCount, 1, static_cast<uint32_t>(bytes.size()), url};
}

MasterConfigEvent KitTest::Config(uint32_t id) {
    using enum EventPackageType;
    const EventConditions start = {{static_cast<uint32_t>(EventConditionType::DateLocal), ToUnixTimestamp(Monday)}};
    // Both balance files are there, so segments 0 and 1 pass; with any other segment the levels
    // fail their check. Each call serves new packages, even for the same event id.
    return {.Meta = {{.EventType = Type->Type.Id, .EventId = id, .DurationSec = 7 * Day, .StartConditions = start}},
            .Packages = {Package(Banner, {"ok"}), Package(Resources, {"ok"}), Package(Localization, {"ok"}),
                         Package(Levels, {"balance0", "balance1"})},
            .Awards = {{1000001, 1}}};
}

void KitTest::Configure(std::vector<MasterConfigEvent> configs) {
    _configs = std::move(configs);
    Controller->SetEvents(_configs);
    Player.WaitUntil("the downloads", [this] {
        return std::ranges::all_of(Controller->Processor().Events(),
                                   [](const auto& event) { return event->Packages().IsAllDownloadRequestFinished(); });
    });
}

std::shared_ptr<TimedEvent> KitTest::Launch(TimedTypeInfo type, const Action& prepare) {
    Install(std::move(type));
    // Runs when the host and the controller exist but no event does, so settings made here already
    // apply to the first checks and the launch.
    Call(prepare);
    Configure({Config()});
    Host->Log.clear();
    Sent.Take();
    return Current();
}

void KitTest::SetDay(double daysSinceMonday) {
    // Fractions are hours of the day: 0.5 is Monday noon, 7 the midnight on which an event from
    // Config has lasted its seven days.
    Player.SetDate(Monday.AddHours(daysSinceMonday * 24));
    // Sent after the date is set, so that whatever it triggers already sees the new time. The two
    // frames then let the game act on it.
    EventsTimerBehaviour::Instance()->OnSessionStateChanged(platform::JexoSessionState::started);
    Player.Frames(2);
}

Words KitTest::ForEachType(const std::function<std::string(TimedTypeInfo)>& scene) {
    Words outcomes;
    // The list holds the makers and not the types, so each scene gets a type made just for it and
    // may change it freely.
    for (auto type : {SampleCards, SampleRace, SampleMoves, SampleTeam, SampleMap}) outcomes.push_back(scene(type()));
    return outcomes;
}

std::string KitTest::Standing(uint32_t id) const {
    using enum EventLedger::List;
    // The first list that knows the id wins, so the order matters if a record is in two of them.
    for (EventLedger::List list : {Cached, PreRemoved, Finished}) {
        const auto meta = Controller->Ledger().Find(list, id);
        if (!meta) continue;
        // Decided by the record's state and not by its list: a finished event shows its reason, as
        // in "Finished Timeout", any other its state, as in "Cached Active".
        const bool isOver = meta->GeneralState == GeneralState::Finished;
        return EnumName(list) + " " + (isOver ? EnumName(meta->FinishReason) : EnumName(meta->GeneralState));
    }
    return "unknown";
}

bool KitTest::HasFile(const std::string& path) const {
    return Controller->BinaryFilesProvider()->Syncable().IsFileExists(path);
}

int KitTest::DownloadedCount(const MasterConfigEvent& config) const {
    return static_cast<int>(std::ranges::count_if(config.Packages, [](const auto& package) {
        return EventsController::Instance()->Packages().IsPackageDownloaded(package);
    }));
}

}  // namespace vellicor::events
