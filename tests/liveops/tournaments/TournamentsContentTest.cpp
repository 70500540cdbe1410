/*
 * Checks what the module shows: how a bundle is fetched, examined, opened, cached and cleared, and
 * how texts, colours, countdowns and avatars are served. The fixture reaches the loader, the open
 * bundle and a sample title through the module. Loading ends later than the call that starts it,
 * so tests that call the loader directly run Settle before they look at the outcome. The avatar
 * tests put a recording controller into the host before they boot, because the module is to load
 * and release pictures through it.
 */
#include "engine/assets/Settings.h"
#include "engine/text/Text.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsLoadedAvatarsRepository.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/controls/TournamentsText.h"
#include "liveops/tournaments/controls/TournamentsTextUtils.h"
#include "liveops/tournaments/controls/TournamentsThemedColorList.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "tests/liveops/tournaments/TournamentsLogicTest.h"
#include "tests/support/SampleAvatars.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class TournamentsContentTest : public TournamentsLogicTest {
protected:
    // Serves as the name of the cached resource and, with .bundle added, as the name of the served
    // file.
    static constexpr const char* DefaultBundle = "tournament_default";

    TournamentsResourceLoader& Loader() const { return *Module->EventController->ResourcesLoader; }
    // Null while no bundle is open, for instance after a failed load.
    std::shared_ptr<TournamentsBundleData> Root() const { return Loader().BundleDataController->CurrentBundleData(); }
    // Its text comes from the bundle, so an empty title means that no texts are loaded.
    std::string Title() const {
        return Module->LocalizationController->GetTranslation("tournaments_leaderboards_title", true);
    }
    bool IsCached() const { return Host.ResourcesProvider->IsResourceCached(DefaultBundle); }
};

TEST_F(TournamentsContentTest, ABundleBringsTextsAndColoursAndOnlyTheColoursOutlastIt) {
    Boot();
    const TournamentsThemesController& themes = *Module->ThemesController;
    EXPECT_FALSE(themes.GetColor("tn_title", true));
    EXPECT_EQ(Title(), "");
    Answer(Standings(20));
    EXPECT_EQ(Title(), "Tournament");
    EXPECT_TRUE(themes.GetColor("tn_title", true));
    // The flag is part of the question: tn_title exists for true but not for false, while tn_sky
    // further down is found with false.
    EXPECT_FALSE(themes.GetColor("tn_title", false));
    EXPECT_TRUE(IsCached());

    Loader().ClearAllData();
    Settle();
    EXPECT_EQ(Title(), "");
    EXPECT_TRUE(themes.GetColor("tn_sky", false));
    EXPECT_FALSE(Loader().GetTutorialPopupScriptable());
    EXPECT_FALSE(IsCached());
}

TEST_F(TournamentsContentTest, EveryColourAndEveryTextThatTheTemplatesNameExists) {
    BootInto(Standings(20));
    // Opened straight from the served folder, so that the templates can be walked without building
    // any screen.
    const auto bundle = App().GetAssets().Open(services::ServedFolder() + "/resources/" + DefaultBundle + ".bundle");
    for (const auto& authored : bundle->All<Template>()) {
        for (const auto* text : authored->Prototype().GetAllInChildren<TournamentsText>(true)) {
            EXPECT_NE(Module->LocalizationController->GetTranslation(text->Key, false), "") << text->Key;
        }
        for (const auto* list : authored->Prototype().GetAllInChildren<TournamentsThemedColorList>(true)) {
            for (const auto& item : list->Elements())
                EXPECT_TRUE(Module->ThemesController->FindColor(item.Key)) << item.Key;
        }
    }
    // The loop counts from 0 up to this key, so it has to be the last of an enum without gaps. A
    // key that is added behind it must take its place here, or it goes unchecked.
    constexpr auto LastKey = TournamentsThemeColorsKey::tn_gradient_popup_main_button_disabled_shadow;
    for (int key = 0; key <= static_cast<int>(LastKey); ++key) {
        const std::string name = EnumName(static_cast<TournamentsThemeColorsKey>(key));
        EXPECT_TRUE(presentation::IColorSource::Global()->FindColor(name)) << name;
    }
}

TEST_F(TournamentsContentTest, ABundleThatLacksAnythingIsRefused) {
    using Data = TournamentsBundleData;
    BootInto(Standings(20));
    struct Case {
        void (*Change)(Data&);
        const char *BannerType, *Problem;
    };
    // An empty problem means that the bundle is accepted, and the first row shows that the
    // unchanged copy is. Optional parts may be absent but not half there: a bundle without a promo
    // widget passes, while one with an empty widget is refused for its card.
    const Case cases[] = {
        {[](Data&) {}, "", ""},
        {[](Data& d) { d.TutorialPages.clear(); }, "", "tutorial"},
        {[](Data& d) { d.AwardPageTemplateAvatar = nullptr; }, "", "award"},
        {[](Data& d) { d.Localization = std::make_shared<presentation::LocalizationTextFiles>(); }, "", "texts"},
        {[](Data& d) { d.PromoWidgetScriptable = nullptr, d.GradualLaunchSettings = nullptr; }, "", ""},
        {[](Data& d) { d.PromoWidgetScriptable = std::make_shared<TournamentsPromoWidgetScriptable>(); }, "", "card"},
        {[](Data& d) { d.PromoPopupContentGradient.clear(); }, "", ""},
        {[](Data& d) { d.PromoPopupContentPath.clear(); }, "", "promo popup"},
        {[](Data& d) { d.PromoPopupType = TournamentsPromoPopupType{9}; }, "", "promo popup"},
        {[](Data& d) {
             // The wanted type b has a path, and the entry without a type does no harm.
             d.BannersUi = {{"a", "x"}, {"b", "y"}, {}};
         },
         "b", ""},
        {[](Data& d) {
             // An empty path is refused even though it belongs to a and the wanted type b has a
             // good one.
             d.BannersUi = {{"a", ""}, {"b", "y"}};
         },
         "b", "BannerPath is null or empty"},
        {[](Data& d) {
             d.BannersUi = {{"a", "x"}};
         },
         "b", "type b"},
    };
    for (const Case& c : cases) {
        // Changes go to a copy, since the open bundle is shared and one case would otherwise spoil
        // the next.
        const auto data = CloneSettings(*Root());
        c.Change(*data);
        const std::string problem = data->Problem(c.BannerType);
        // This check is needed beside the next one, because HasSubstr with an empty string matches
        // every problem.
        EXPECT_EQ(problem.empty(), *c.Problem == 0) << problem;
        EXPECT_THAT(problem, HasSubstr(c.Problem));
    }
}

TEST_F(TournamentsContentTest, ABundleThatCouldNotBeOpenedIsFetchedAgainWithTheNextAnswer) {
    // The bundle has no banner of this type, so it arrives but fails the examination. The
    // tournament itself is kept; what is missing is the content to show it, and the file leaves
    // the cache so that it can be fetched again.
    Host.BannerType = "unknown";
    BootInto(Standings(20));
    EXPECT_THAT(Sent.Take("tournaments_content_error"), ElementsAre(HasSubstr("cup-a")));
    EXPECT_EQ(CurrentId(), "a");
    EXPECT_FALSE(Module->UiController->CanShowUi());
    EXPECT_FALSE(IsCached());

    // Changed in the module's own data, as the module isn't booted again. Without a wanted type
    // the same bundle passes.
    Module->Data.BannerType.clear();
    Refresh();
    Answer(Standings(20));
    EXPECT_TRUE(Module->UiController->CanShowUi());
}

TEST_F(TournamentsContentTest, ContentThatIsMissingOrNoBundleIsReported) {
    ExpectLogged("missing resource");
    // The first resource can't be fetched at all; the other two arrive but aren't tournament
    // bundles, which is a different event.
    for (auto [resource, event] : {std::pair{"nowhere", "tournaments_download_error"},
                                   {"magnet_grid_default", "tournaments_content_error"},
                                   {"rate_us_loc", "tournaments_content_error"}}) {
        const Record record = Standings(20);
        record->Info()->Brolt = resource;
        // The resource's name doubles as the user, so that no round meets the tournament of the
        // one before. The events of the start are then thrown away.
        Boot(resource);
        Sent.Take();
        Answer(record);
        EXPECT_THAT(Sent.Take(event), ElementsAre(HasSubstr("resources"))) << resource;
        EXPECT_FALSE(Root());
    }
}

// The result of a tournament may arrive while its bundle is still being opened. A refusal would end it without a reward.
TEST_F(TournamentsContentTest, EveryCallerDuringAnOpeningGetsItsResult) {
    Boot();
    TournamentsResponseData response;
    response.SetTournament(Standings(20));
    std::string heard;
    // Both helpers add a word to heard when they are called back, so the string records who was
    // answered and in which order.
    const auto download = [&] { Loader().DownloadTournamentResources(response, [&](auto&) { heard += "bytes "; }); };
    const auto open = [&] { Loader().LoadBundleData("a", [&](bool isLoaded) { heard += isLoaded ? "yes " : "no "; }); };
    open();
    download();
    download();
    Settle();
    open();
    open();
    Settle();
    // The first open finds nothing downloaded and hears no. The two downloads of the same content
    // lead to one call, and the two opens that overlap both hear yes. The exchange empties the
    // record for the second half.
    EXPECT_EQ(std::exchange(heard, {}), "no bytes yes yes ");

    Loader().ClearAllData();
    // This download is cleared away before it ends and stays silent, so the single word comes from
    // the one after it. The last open is silenced in the same way.
    download();
    Loader().ClearAllData();
    download();
    Settle();
    open();
    Loader().ClearAllData();
    Settle();
    EXPECT_EQ(heard, "bytes ") << "what is cleared away calls nobody";
    EXPECT_FALSE(Root());
}

TEST_F(TournamentsContentTest, ANewVersionOfTheGameDropsTheCachedBundles) {
    BootInto(Standings(20));
    const auto restart = [&](const std::string& version) {
        const auto cached = CachedResourcesDataWrapper::Create(*Host.LocalStorage);
        // Adding an empty string leaves the stored version equal to the running one, and the cache
        // is kept. With -older the two differ, and the bundle is dropped.
        cached->Data()->CachedAppVersion += version;
        cached->Write();
        // Constructing the manager is enough to compare the versions, so a temporary will do. The
        // removal ends later, hence the Settle.
        TournamentsResourceManager{*Module};
        Settle();
    };
    restart("");
    EXPECT_TRUE(IsCached());
    restart("-older");
    EXPECT_FALSE(IsCached());
}

TEST_F(TournamentsContentTest, AMissingBannerIsReportedOnce) {
    BootInto(Standings(20));
    Sent.Take();
    // The first call finds no banner of the type (no_data), the second finds one whose path leads
    // nowhere (no_file). The second round fails in the same way but must add no report.
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(Loader().LoadBannerTemplate("wide", {{"small", "screen/row"}}));
        EXPECT_FALSE(Loader().LoadBannerTemplate("wide", {{"wide", "nothing"}}));
    }
    EXPECT_THAT(Sent.Take("game_handled_exception"), ElementsAre(HasSubstr("no_data"), HasSubstr("no_file")));
    // An entry with an empty path is passed over in favour of a later one of the same type.
    EXPECT_TRUE(Loader().LoadBannerTemplate("wide", {{"wide", ""}, {"wide", "screen/row"}}));
}

TEST_F(TournamentsContentTest, TheCountdownFollowsTheServersClockToZero) {
    DeviceLead = 5 * Day;
    // Moves the start to the server's clock, which is five days behind the device's.
    Start -= DeviceLead;
    BootInto(Standings(20));
    TournamentsLocalizationController& texts = *Module->LocalizationController;
    // Two units are shown, the smaller one with two digits: 3600 - 55 = 3545 seconds are 59
    // minutes and 5 seconds. A negative time gives no text.
    for (auto [seconds, text] : {std::pair{Day, "1d 00h"}, {Hour, "1h 00m"}, {Hour - 55, "59m 05s"}, {-1, ""}}) {
        EXPECT_EQ(texts.FormatTime(TimeSpan::FromSeconds(static_cast<double>(seconds))), text);
    }
    const std::shared_ptr<Node> node = Node::Make();
    node->Add<Rectangle>();
    Text* label = node->Add<Text>();
    const RoutineHandle timer = App().GetRoutines().Start(texts.TimerRoutine(ServerNow() + 2, label));
    EXPECT_EQ(label->GetText(), "0m 02s");
    // Goes past the two seconds on purpose: the routine must stop at zero and leave 0m 00s, not
    // run on into the empty text of a negative time.
    Player.Seconds(3.1);
    EXPECT_EQ(label->GetText(), "0m 00s");
    EXPECT_FALSE(timer.IsRunning());
    // The mask uses the arguments 0 and 1, in whatever order. With three arguments {2} would be
    // missing.
    EXPECT_TRUE(TournamentsTextUtils::CheckMaskArguments("{1} of {0}", 2));
    EXPECT_FALSE(TournamentsTextUtils::CheckMaskArguments("{1} of {0}", 3));
}

TEST_F(TournamentsContentTest, ViewsShareAnAvatarUntilTheLastOneLetsGo) {
    const auto host = std::make_shared<tests::SampleAvatars>();
    Host.PlayerAvatarController = host;
    Boot();
    TournamentsAvatarController& avatars = *Module->AvatarController;
    auto first = std::make_shared<Object>(), second = std::make_shared<Object>();
    int delivered = 0;
    const auto load = [&](uint32_t id, const std::shared_ptr<Object>& view) {
        avatars.LoadAvatar(
            id, [&](auto&) { ++delivered; }, view);
    };
    // Two views of avatar 1 lead to one load, whereas avatar 0 isn't shared and is loaded for each
    // call.
    load(1, first), load(1, second), load(0, first), load(0, first);
    EXPECT_THAT(host->Loaded, ElementsAre(1, 0, 0));
    // The second view still holds the picture, so nothing is released yet. It lets go by loading
    // another avatar, and that is when the picture goes back.
    avatars.UnloadAvatarSprite(1, first.get(), host->Picture(1));
    EXPECT_THAT(host->Released, ElementsAre());
    load(2, second);
    EXPECT_THAT(host->Released, ElementsAre("avatars/lion"));

    host->HoldsAnswers = true;
    load(3, first);
    // The view dies while its picture is on the way. The count stays at 5, four from the first
    // line and one for avatar 2, and the late picture is released at once.
    first.reset();
    host->HeldAnswers.at(0)();
    EXPECT_EQ(delivered, 5);
    EXPECT_THAT(host->Released, ElementsAre("avatars/lion", "avatars/panda")) << "nobody is left to show it";
}

TEST(TournamentsAvatarsTest, OfTwoPicturesOfOneAvatarTheSecondGoesBack) {
    const auto first = std::make_shared<Sprite>(), second = std::make_shared<Sprite>();
    std::vector<std::shared_ptr<Sprite>> released;
    TournamentsLoadedAvatarsRepository avatars([&](const auto& picture) { released.push_back(picture); });
    Object row, otherRow;
    EXPECT_EQ(avatars.AddLoadedAvatar(1, &row, first), first);
    // Callers must go on with the picture that is returned, not with the one they passed in: here
    // the second has just been released in favour of the first.
    EXPECT_EQ(avatars.AddLoadedAvatar(1, &otherRow, second), first);
    EXPECT_THAT(released, ElementsAre(second));
    avatars.UnloadAll();
    EXPECT_THAT(released, ElementsAre(second, first));
}

TEST_F(TournamentsContentTest, OfferedAvatarsAreCachedOnceAndGoToTheirPlaces) {
    using enum LeaderboardType;
    const auto host = std::make_shared<tests::SampleAvatars>();
    Host.PlayerAvatarController = host;
    const Record record = Standings(20);
    record->Info()->Avatars = {{4, "total_score", 2, 0, 2}, {5, "max_score", 9, 10, 3}};
    BootInto(record);
    Current()->CalculateState();
    // Both avatars go to the cache in one call, and calculating the state again doesn't repeat it.
    EXPECT_THAT(host->Cached, ElementsAre(ElementsAre(4, 5)));
    const TournamentsAvatarController& avatars = *Module->AvatarController;
    EXPECT_TRUE(avatars.TryGetAvatarToReceiveForUser(total_score, 1));
    EXPECT_FALSE(avatars.TryGetAvatarToReceiveForUser(total_score, 2));
    EXPECT_FALSE(avatars.TryGetAvatarToReceiveForUser(max_score, 0)) << "it is given for a score";
    // The host's switch counts at the moment of the question: the record still offers an avatar
    // for total_score, but it is withheld.
    host->AreSpecialEnabled = false;
    EXPECT_FALSE(avatars.TryGetAvatarForLeaderboard(total_score));
}

}  // namespace
}  // namespace vellicor::tournaments
