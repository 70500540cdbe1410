/*
 * Builds the world in which the lasting events are run: sample balances, the assets of both kinds,
 * the packages served to the game, and hosts that note what the event does as words in Game's log.
 * Begin clears the stored records and fills Levels, Banner and Resources; Config turns these into
 * packages, and Configure hands the events over and lets the downloads run. Reopen replaces the
 * controller but keeps Game and the stored files, which is how a restart of the game is played. A
 * case must therefore change the assets after Begin and before Config.
 */
#include "tests/liveops/events/lasting/LastingTest.h"

#include <filesystem>

#include "engine/assets/BundleFile.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "net/kiv/KivWriter.h"
#include "tests/net/NetTest.h"

namespace vellicor::events {

namespace {

// Notes each claimed reward as its type followed by its amount. It holds a plain reference, so it
// may not be used after its host is gone.
class NotingRewards : public IEventsAdapterRewards {
public:
    explicit NotingRewards(LastingHost& host) : _host(host) {}

    // Hints are the only reward that can be shown, although every type counts as supported.
    bool CanShowReward(EventsRewardType type) override { return type == EventsRewardType::Hints; }
    void ClaimRewards(const std::vector<EventsReward>& rewards) override {
        for (const EventsReward& reward : rewards)
            _host.Note(EnumName(reward.RewardType) + std::to_string(reward.Amount));
    }
    bool IsRewardSupported(const EventsReward&) override { return true; }
    bool IsRewardClaimed(const EventsReward&) override { return false; }
    std::optional<EventsReward> TryGetAlternativeReward(const EventsReward&) override { return {}; }
    bool IsUniqueReward(const EventsReward&) override { return false; }

private:
    LastingHost& _host;
};

// Opens nothing and only notes what would be opened. The handler of an open popup is left in the
// host, so that a case can close it by calling ClosePopup.
class NotingScreens : public IEventScreens {
public:
    explicit NotingScreens(LastingHost& host) : _host(host) {}

    void OfferPopups() override {
        _host.Note("offer");
        // Lets a case act at the moment when popups are offered.
        Call(_host.OnPopupsOffered);
    }
    bool OpenPopup(KitEvent&, EventPopup popup, PopupRequest request) override {
        if (!Open(EnumName(popup))) return false;
        // The handler is stored before OnOpen runs, so a popup that is closed from there already
        // has it.
        _host.ClosePopup = request.OnClosed;
        request.OnOpen();
        return true;
    }
    bool TryOpenEventScreen(KitEvent& event, const std::string& placement) override {
        // Here the handler is stored even if the loading screen then fails to open, since the
        // assignment comes before Open.
        const auto openLoading = [this](Action onClosed) { return _host.ClosePopup = onClosed, Open("loading"); };
        // The event itself decides which of these ways to take: its screen, the loading screen, an
        // alert or the start screen. Alerts are noted even when windows don't open.
        return event.TryOpenScreen({[this](const std::string& from) { return Open("screen@" + from); }, openLoading,
                                    [this](const auto& alert) { return _host.Note(EnumName(alert.Type)), true; },
                                    [this] { OpenStartScreen(); }},
                                   placement);
    }
    void Close(KitEvent&, EventWindow window) override {
        _host.Note("close-" + EnumName(window));
        // The handler is taken out before it is called, so a second Close from within it finds
        // nothing to call.
        Call(std::exchange(_host.ClosePopup, {}));
    }
    void OpenStartScreen() override { _host.Note("start-screen"); }
    void WithdrawWidget(KitEvent&) override { _host.Note("widget-"); }

private:
    // A refused window leaves no word in the log, only the false that is returned.
    bool Open(const std::string& word) {
        if (_host.OpensWindows) _host.Note(word);
        return _host.OpensWindows;
    }

    LastingHost& _host;
};

// The doubled braces are literal braces for fmt. The list stands in single quotes so that its own
// double quotes need no escaping; key and text are inserted as they are and must not contain a
// quote of either sort.
std::string TextsOf(const std::string& key, const std::string& text) {
    return fmt::format(R"(<LocalizationTextFiles><files><item languageCode="en" isDefault="true"
        text='{{"LocalizationList": [{{"Key": "{}", "Value": "{}"}}]}}'><languages><item code="en"/></languages></item>
        </files></LocalizationTextFiles>)",
                       key, text);
}

constexpr const char* NoThemes = "<CommonEventThemesProviderSimpleScriptableStrings/>";
// Most paths share the asset "Any". Tutorial and Lose have names of their own, so that a case can
// remove one of them without breaking the rest.
constexpr const char* SharedPaths = R"(uiSceneSettingsPath="Any" tutorialsPath="Tutorial" tutorialsAnyLevelsPath="Any"
    tutorialsScorePointsPath="Any" tutorialsCurrencyPath="Any" finishContentLosePath="Lose" themesProviderPath="Any"
    localizationTextFilesPath="Any" winScreenPromoWidgetScriptablePath="Any")";

}  // namespace

// Two chapters give levels 501 to 512, twelve steps of 100 points and ten pieces that cost 10
// each.
bookstory::SegmentBalance SampleBookSegment(int chapters) {
    bookstory::SegmentBalance segment{
        .Rewards = {{1, 2}, {2, 50}}, .Payments = {{0, 0, 10}, {4, 0, 25}}, .Meta = {{3}}};
    for (int i = 0; i < 6 * chapters; ++i) {
        // The second level of a chapter opens no piece and the sixth one ends the chapter, so six
        // levels make five pieces. The steps follow the same pattern.
        segment.Levels.push_back({std::to_string(501 + i), 7, i % 6 != 1, i % 6 == 5});
        segment.Steps.push_back({100, i % 6 != 1, i % 6 == 5});
    }
    for (int i = 0; i < 5 * chapters; ++i) segment.Pieces.push_back({10, i % 5 == 4});
    return segment;
}

// The second list of items is what a step shows, so the three steps show items 1, 2 and 3 for 10,
// 20 and 5 points.
preparation::SegmentBalance SampleFeastSegment() {
    preparation::SegmentBalance segment{.Steps = {{{{}, {1}}, 10}, {{{}, {2}}, 20}, {{{}, {3}}, 5}},
                                        .Payments = {{0, 0, 10}, {4, 0, 25}},
                                        .Meta = {{3}}};
    for (uint32_t i = 0; i < 6; ++i) segment.Levels.push_back({{}, std::to_string(501 + i), 7});
    // Only levels 2 and 5 show something, so the six levels have rewards for two stretches of
    // three.
    segment.Levels[2].ShowItemIds = {1};
    segment.Levels[5].ShowItemIds = {2};
    return segment;
}

// ---- The type ----

void LastingTest::Begin(Kind kind, LevelsMode mode) {
    // The old controller goes first, because its screens hold a plain reference to the Game that
    // is replaced below.
    Type.reset();
    SetDay(0.5);
    // PutBalance and NewController choose by this field, so it has to be set before them.
    _kind = kind;
    Game = std::make_shared<LastingHost>();
    Levels.clear();
    PutBalance("balance", mode);
    if (kind == Kind::Book) {
        Put("segment0", SampleBookSegment());
        Banner = {{"EventsBookStoryBanner", R"(<EventsBookStoryBannerData bannerUiPhonePath="View"
                       bannerUiTabletPath="View" localizationsPath="Texts" themesPath="Themes"/>)"},
                  {"Texts", TextsOf("um_book_title", "Tale")}};
        Resources = {{"EventsBookStoryData", fmt::format(R"(<EventsBookStoryData {} uiSceneSettingsScorePointsPath="Any"
                          storyPicturesPath="Any" rewardsPagesPath="Any" widgetsScriptable="Any" promoContentPath="Any"
                          gradualLaunchLockedPopupScriptable="Any"/>)",
                                                         SharedPaths)},
                     {"EventsBookStoryLocalizationFiles", TextsOf("um_book_notiffication_2d_title", "Read on")},
                     {"EventsBookStoryThemesProvider", NoThemes}};
    } else {
        Put("segment0", SampleFeastSegment());
        Banner = {{"EventPreparationBannerData", R"(<EventPreparationBannerData bannerUiPhonePath="View"
                       localizationsPath="Texts" themesPath="Themes" soundEngineSettingsPath="Sounds"/>)"},
                  {"Texts", TextsOf("um_holiday_notiffication_2day_title", "Decorate")},
                  {"Sounds", "<SoundEngineSettingsScriptable/>"}};
        Resources = {{"EventPreparationData", fmt::format(R"(<EventPreparationData {} finishContentWinPath="Any"
                          fieldSettingsPath="Any" soundEngineSettingsPath="Any" winScreenWidgetBasePath="Any"
                          winScreenWidgetContentPath="Any" walletAnimationSettingsPath="Wallet"
                          gradualLaunchLockedPopupContent="Any" gradualLaunchLockedPopupBackgroundSettingsPath="Any"/>)",
                                                          SharedPaths)},
                     {"EventPreparation_LocalizationFiles", TextsOf("um_holiday_title", "Feast")},
                     {"EventPreparation_ThemesProvider", NoThemes},
                     {"EventPreparation_SoundEngineSettingsScriptable", "<SoundEngineSettingsScriptable/>"}};
    }
    // The view and the themes are named by the banner data of both kinds, so they are added for
    // either.
    Banner.insert({{"View", "<Node/>"}, {"Themes", NoThemes}});
    for (const char* name : {"Any", "Tutorial", "Lose", "Wallet"}) Resources[name] = "<Node/>";
    _switches = std::make_shared<net::FakeConfig>();
    Setup.ConfigController = _switches;
    Setup.CountedGameModes = Setup.ScoreGameModes = {CountedMode, RichMode};
    // This controller is built only to learn where the module keeps its files.
    const std::filesystem::path events =
        PathFilesUtils::Syncable(NewController()->ModuleDirectory()).FullPath("events");
    // The storage deletes its old backups on another thread.
    std::error_code error;
    // A file that vanishes while the folder is being cleared ends remove_all with this error, so
    // the clearing starts over until it gets through.
    do {
        std::filesystem::remove_all(events.parent_path(), error);
    } while (error == std::errc::no_such_file_or_directory);
    Reopen();
    // Reports sent while opening would otherwise turn up in the case's first look at them.
    Sent.Take();
}

std::shared_ptr<LastingController> LastingTest::NewController() const {
    // The two settings types share these fields, so one generic function fills both. The flag is
    // read when a controller is built, so a change to it needs a Reopen.
    const auto fill = [this](auto settings) {
        settings->AdditionalAnalyticsForAnyLevelsMode = ReportsCountedLevels;
        settings->AdditionalAnalyticsForScorePointsMode = ReportsCountedLevels;
        return settings;
    };
    if (_kind == Kind::Feast) {
        return std::make_shared<preparation::EventPreparationController>(
            fill(std::make_shared<preparation::EventPreparationSettings>()), Setup);
    }
    return std::make_shared<bookstory::EventsBookStoryController>(bookstory::EventsBookStoryInitializationData{
        fill(std::make_shared<bookstory::EventsBookStorySettings>()), Setup});
}

// Plays a start of the game on the files as they are, without events until SetEvents or Configure
// is called. The return value tells whether the controller asked for a fresh config.
bool LastingTest::Reopen() {
    Game->Log.clear();
    // The handler belongs to the controller that is about to go.
    Game->ClosePopup = {};
    EventsController& framework = *EventsController::Instance();
    _client = std::make_shared<SubControllerClient>();
    _client->Initialize(Game);
    _conditions = std::make_shared<SubControllerStartConditions>();
    _conditions->Initialize(Setup.AppController, nullptr, Game, Game);
    _rewards = std::make_shared<NotingRewards>(*Game);
    Type = NewController();
    Type->SetScreens(std::make_shared<NotingScreens>(*Game));
    // Makes a listener that ignores its arguments and notes one word. The listeners are added
    // before Initialize, so what is raised during it is noted too.
    const auto note = [this](const char* word) { return [this, word](const auto&...) { Game->Note(word); }; };
    Type->Banners().NewBannerRequestShow.AddCall(Game.get(), note("banner+"));
    Type->Banners().BannerRequestHide.AddCall(Game.get(), note("banner-"));
    Type->Processor().EventLaunched.AddCall(Game.get(), note("launched"));
    Type->Processor().EventFinished.AddCall(Game.get(), note("finished"));
    Type->ProviderLevels().RequestLevelStart.AddCall(Game.get(),
                                                     [this](const EventPlayRequest& asked) { Game->Request = asked; });
    bool needsFreshConfig = false;
    Type->Initialize({.Packages = &framework.Packages(),
                      .Ui = &framework.Ui(),
                      .Localization = &framework.Localization(),
                      .Themes = &framework.Themes(),
                      .StartConditions = _conditions,
                      .Awards = &framework.Awards(),
                      .Rewards = _rewards,
                      .Client = _client,
                      .GradualController = Game},
                     needsFreshConfig);
    return needsFreshConfig;
}

// The events that were configured last come back after the start, including changes that a case
// has made to Configs in between.
void LastingTest::Restart() {
    Reopen();
    Configure(Configs);
}

// ---- Its events ----

void LastingTest::PutBalance(const std::string& name, LevelsMode mode) {
    _kind == Kind::Book ? Put(name, bookstory::EventBalance{mode}) : Put(name, preparation::EventBalance{mode});
}

// Serves Levels as it stands now; packages served earlier keep what they had.
MasterConfigEventPackage LastingTest::ServeLevels() {
    net::KivWriter writer;
    for (const auto& [name, bytes] : Levels) writer.Add(name, bytes);
    return Serve(EventPackageType::Levels, writer.Finish());
}

MasterConfigEventPackage LastingTest::ServeBundle(EventPackageType type, const Assets& assets) {
    BundleWriter bundle;
    for (const auto& [name, xml] : assets) {
        // The class is read from the root element: in "<Node/>" the first of the stop characters
        // is at 5, so 4 letters are taken. The text must therefore begin with its root element.
        const std::string root = xml.substr(1, xml.find_first_of(" />") - 1);
        // A Node is stored as a Template; other elements are stored under their own name.
        bundle.Add(root == "Node" ? "Template" : root, name, "test", xml);
    }
    return Serve(type, BytesOf(bundle.Finish()));
}

MasterConfigEvent LastingTest::Config(uint32_t id) {
    // The event starts by local date on Monday and lasts seven days.
    const EventConditions start = {{static_cast<uint32_t>(EventConditionType::DateLocal), ToUnixTimestamp(Monday)}};
    // The order of the packages matters, as cases reach the levels through Packages[2].
    return {.Meta = {{.EventType = Type->Info().Id, .EventId = id, .DurationSec = 7 * Day, .StartConditions = start}},
            .Packages = {ServeBundle(EventPackageType::Banner, Banner),
                         ServeBundle(EventPackageType::Resources, Resources), ServeLevels()},
            .Awards = {{BetterAwardId, 5}, {AwardId, 2}},
            .SpecificConfigData = {1}};
}

// The list is taken by value because Restart passes Configs itself, which is overwritten here.
void LastingTest::Configure(std::vector<MasterConfigEvent> configs) {
    Configs = std::move(configs);
    Type->SetEvents(Configs);
    // The downloads need frames to finish. A case that wants to look before that calls SetEvents
    // directly.
    Player.Frames(8);
}

void LastingTest::Launch(Kind kind, LevelsMode mode, const Action& prepare) {
    Begin(kind, mode);
    // The assets are filled by now and not yet served, so this is where a case can change them.
    Call(prepare);
    Configure({Config()});
    if (Current() && Current()->IsCanShowBanner()) Current()->OnBannerShown();
    // The words and reports of the launch are dropped, so a case sees only what follows.
    Game->Log.clear();
    Sent.Take();
}

std::string LastingTest::Standing(uint32_t id) const {
    const std::optional<LastingState> state = Type->Processor().CachedState(id);
    return state ? EnumName(*state) : "unknown";
}

// Lists the folders that hold at least one file, each once and in order. An emptied folder counts
// as no record.
Words LastingTest::Records() const {
    std::set<std::string> folders;
    const std::filesystem::path events = Type->BinaryFilesProvider()->Syncable().FullPath("events");
    for (const auto& entry : std::filesystem::recursive_directory_iterator(events)) {
        if (entry.is_regular_file()) folders.insert(entry.path().parent_path().filename());
    }
    return {folders.begin(), folders.end()};
}

Words LastingTest::Reports(const std::string& prefix, const Words& parameters) {
    return TakeReportValues(Sent, Type->Info().Name, prefix, parameters);
}

// ---- Levels ----

void LastingTest::Hear(LevelMoment moment, int mode, uint32_t points, const AnyLevelResult& result) {
    IEventTypeFeatureAnyLevels& levels = *Type->GetFeature<IEventTypeFeatureAnyLevels>();
    const AnyLevel level{"42", mode};
    switch (moment) {
        case LevelMoment::Started:
            return levels.AnyLevelStarted(level);
        case LevelMoment::Won:
            return levels.AnyLevelCompleted(level, result);
        case LevelMoment::PreLose:
            return levels.AnyLevelPreLose(level, result);
        case LevelMoment::Lost:
            return levels.AnyLevelLose(level, result);
        case LevelMoment::Scored:
            return Type->GetFeature<IEventTypeFeatureScorePoints>()->LevelScorePointsAchieved(level, points, result);
    }
}

void LastingTest::Win(int levels) {
    while (levels-- > 0) Hear(LevelMoment::Won);
}

// The request has to come first: the listener added in Reopen puts it into Game->Request, and the
// start and the win must name that same request.
void LastingTest::WinOwnLevel() {
    Current()->RequestLevel({});
    Type->ProviderLevels().EventLevelStarted(Game->Request);
    Type->ProviderLevels().EventLevelCompleted(Game->Request, {.TimeSec = 30});
}

void LastingTest::Complete() {
    // Twelve levels are the book's two chapters of six; the preparation's sample has six in all.
    Win(_kind == Kind::Book ? 12 : 6);
    Game->Log.clear();
    Sent.Take();
}

}  // namespace vellicor::events
