/*
 * Drives the awards screen as a player does, by taps, swipes and waiting, and reads the result
 * from the nodes and the shown tab. Tests claim their awards and load the catalogue first, then
 * open the screen, so that the rows are built from known data. Those on failures open it with the
 * service down, silent or offline. The last test uses a game of its own to check the same tabs as
 * a panel on a tablet.
 */
#include "app/navigation/ScreenManager.h"
#include "engine/Scenes.h"
#include "liveops/awards/ui/AwardsScreenVc.h"
#include "tests/liveops/awards/AwardsTest.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::awards {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Looks the viewer up on each call, so it follows a change of tab and a reopened screen. One of
// them has to be shown.
AwardsTabAbstract& ShownTab() {
    return App().GetScenes().Find<AwardsTabsViewerBase>()->CurrentTab();
}

// "16 2026 16 [3] 24": spaces by their heights, titles, and shelves by their counts.
std::string RowsOfTab() {
    std::string rows;
    for (const AwardsTabAbstract::Item& item : ShownTab().Items()) {
        if (const int* space = std::get_if<int>(&item)) rows += std::to_string(*space);
        if (const auto* title = std::get_if<std::string>(&item)) rows += *title;
        // A row is one of three kinds, and the shelf is fetched by its place among them. Only the
        // matching branch adds text.
        if (const auto* shelf = std::get_if<2>(&item)) rows += "[" + std::to_string(shelf->size()) + "]";
        rows += " ";
    }
    return rows;
}

// Cups of this helper need 31, so 31 wins the cup and anything less leaves it in progress.
void ClaimCup(uint32_t id, int done) {
    Awards().ClaimAward({.AwardId = id, .Type = AwardType::Challenge});
    Awards().SetChallengeAwardValues({id, done, 31});
}

// The ids count up from the first trophy, so a later call with a larger count claims the earlier
// ones again and adds only the rest.
void ClaimTrophies(uint32_t count) {
    std::vector<ClaimAwardModel> claims;
    for (uint32_t i = 0; i < count; ++i) claims.push_back({.AwardId = FirstTrophy + i});
    Awards().ClaimAwards(claims, true);
}

// Has to follow the claims, as the catalogue is requested for awards that are known. The frames
// let the answer arrive before the screen is opened.
void LoadCatalog(tests::Player& player) {
    Awards().UpdateAwardsCatalogForced();
    player.Frames(10);
}

class AwardsScreenTest : public AwardsTest {
protected:
    // A new player starts in a level.
    void SetUp() override {
        AwardsTest::SetUp();
        Player.WaitForScreen("game_screen");
        tests::OpenGallery();
        Player.WaitForScreen("gallery_screen");
    }
    void Open() {
        ProjectContext::GetInstance<app::ScreenManager>()->LoadAwards();
        Player.WaitForScreen("awards_screen");
        Player.Seconds(1);
    }
    void Close() {
        Player.Back();
        Player.WaitForScreen("gallery_screen");
        Player.Seconds(0.5);
    }
    void Select(const char* segment) {
        Player.Tap(segment);
        Player.Seconds(0.5);
    }
    // Takes fractions of the screen, so that a gesture does not depend on the size of the device.
    void Swipe(Vec2 from, Vec2 to) {
        const Vec2 screen = Player.ScreenSize();
        Player.Drag({from.x * screen.x, from.y * screen.y}, {to.x * screen.x, to.y * screen.y});
        Player.Seconds(0.5);
    }
    std::vector<std::string> TextsIn(const char* path) {
        std::vector<std::string> texts;
        for (Text* text : Player.Find(path)->GetAllInChildren<Text>()) texts.push_back(text->GetText());
        return texts;
    }
};

TEST_F(AwardsScreenTest, CupsStandByYearsWithTheirProgress) {
    ClaimCup(202403, 0);
    ClaimCup(MarchCup, 12);
    ClaimCup(202503, 31);
    LoadCatalog(Player);
    Open();

    // The years stand newest first, although the cups were claimed in another order.
    EXPECT_EQ(RowsOfTab(), "16 2026 16 [1] 16 2025 16 [1] 16 2024 16 [1] 24 14 ");
    std::vector<std::string> cells;
    for (const auto& row : ShownTab().Scroller().Cells()) {
        const auto* cup = row->GetInChildren<ChallengeCellView>();
        // Titles and spaces are cells of the list too, but hold no cup.
        if (!cup) continue;
        const auto* bar = cup->GetInChildren<ui::FillBar>();
        cells.push_back(cup->GetNode()->Find("Labels/Remark")->Get<Text>()->GetText() +
                        (bar ? ", bar " + std::to_string(std::lround(bar->Fraction() * 100)) : "") +
                        (cup->GetNode()->Find("Labels/Done")->Active() ? ", mark" : "") +
                        (cup->IconView().ActiveView()->Picture().GetColor() == Color() ? "" : ", tinted"));
    }
    // 12 of 31 is 38.7 percent and rounds to 39. The finished cup has a mark in place of the bar,
    // and its picture is the only one without a tint.
    EXPECT_THAT(cells, ElementsAre("12 of 31, bar 39, tinted", "Completed, mark", "0 of 31, bar 0, tinted"));
}

TEST_F(AwardsScreenTest, MedalsFillRowsOfThreeAndShowTheirPlaces) {
    ClaimTrophies(5);
    Awards().ClaimAward(
        {.AwardId = Trophy, .AdditionalParams = {{1, 100}, {2, 7}}, .ReceivedTime = AwardTimeNow() + 9});
    Awards().ClaimAward({.AwardId = Medal, .ReceivedTime = 0});
    LoadCatalog(Player);
    Open();
    Select("Events");

    // Five trophies and the one with parameters fill two rows of three in 2026. The medal has no
    // time, falls into 1970 and gets a row of its own.
    EXPECT_EQ(RowsOfTab(), "16 2026 16 [3] 24 [3] 24 1970 16 [1] 24 14 ");
    const auto cells = ShownTab().GetNode()->GetAllInChildren<EventCellView>();
    ASSERT_EQ(cells.size(), 7u);
    auto textsOf = [](const Component* cell) {
        std::vector<std::string> texts;
        for (Text* text : cell->GetNode()->GetAllInChildren<Text>()) texts.push_back(text->GetText());
        return texts;
    };
    // The trophy comes first because its time is nine seconds later than now. Its place is the
    // second parameter, 7, not the 100 of the first. The medal has neither place nor date and
    // shows only its title.
    EXPECT_THAT(textsOf(cells.front()), ElementsAre("7", "Tournament", "14/3/2026"));
    EXPECT_THAT(textsOf(cells.back()), ElementsAre("Cats"));
}

TEST_F(AwardsScreenTest, TheWallBelowAShortListHasAWindow) {
    ClaimTrophies(1);
    LoadCatalog(Player);
    Open();
    Select("Events");
    const Area window = Player.Bounds(Player.Find("Nook/Window"));
    // Y grows upwards: the window has to end below the labels of the shelf and begin above the
    // floor.
    EXPECT_LE(window.Max().y, Player.Bounds(Player.Find("Medal/Labels")).Min().y);
    EXPECT_GE(window.Min().y, Player.Bounds(Player.Find("MedalsTab/List/Viewport/Rows/Floor")).Max().y);

    Close();
    // One of the nine is there already, so this makes three full rows, which leave no room for the
    // window.
    ClaimTrophies(9);
    LoadCatalog(Player);
    Open();
    EXPECT_FALSE(Player.TryFind("Nook/Window"));
}

TEST_F(AwardsScreenTest, ATabLosesItsBadgeWhenItIsOpenedAndIsRemembered) {
    ClaimCup(MarchCup, 31);
    ClaimTrophies(2);
    LoadCatalog(Player);
    Open();
    // The finished cup has no badge because its tab is the one that is open. Only the two trophies
    // are still counted.
    EXPECT_THAT(TextsIn("Segments"), ElementsAre("Challenges", "Events", "2"));

    Swipe({0.5f, 0.5f}, {0.4f, 0.2f});  // more down than sideways
    EXPECT_EQ(ShownTab().TabType, AwardsTabType::Challenges);
    // Goes 0.2 of the width sideways with no movement up or down, which is enough to change the
    // tab.
    Swipe({0.8f, 0.5f}, {0.6f, 0.5f});
    EXPECT_EQ(ShownTab().TabType, AwardsTabType::Events);
    EXPECT_THAT(TextsIn("Segments"), Not(Contains("2")));
    EXPECT_EQ(Awards().GetTotalUnwatched(), 0);

    Close();
    EXPECT_THAT(Sent.Take("g_awards_"), ElementsAre(HasSubstr("g_awards_open"), HasSubstr("back")));
    Open();
    EXPECT_EQ(ShownTab().TabType, AwardsTabType::Events);
    // A reopened screen must have the remembered tab in its middle, not merely mark it as the
    // current one.
    EXPECT_NEAR(Player.Place(ShownTab().GetNode()).x, Player.ScreenSize().x / 2, 1);
}

TEST_F(AwardsScreenTest, OneTabHasNoSegments) {
    Awards().SetOptions(ActiveOptions::Events);
    Open();
    EXPECT_FALSE(Player.TryFind("Segments"));
    EXPECT_EQ(ShownTab().TabType, AwardsTabType::Events);
}

TEST_F(AwardsScreenTest, ALongShelfKeepsFewRowsAndGivesItsPicturesBack) {
    ClaimTrophies(150);
    LoadCatalog(Player);
    Open();
    Select("Events");
    RecyclingList& list = ShownTab().Scroller();
    // Jumps both ways, so that rows are taken out of use and filled again with other awards.
    for (float position : {0.3f, 1.0f, 0.0f, 0.6f}) {
        list.SetNormalizedPosition(position);
        Player.Frames(5);
    }
    // 150 trophies make 50 rows, yet no more than six row objects may exist, whatever the
    // position.
    EXPECT_LE(list.GetNode()->GetAllInChildren<AwardsRow>(true).size(), 6u);
    // Holds on to the sprite beyond the life of the screen, to ask afterwards whether closing it
    // has released the last use.
    const auto picture = list.GetInChildren<AwardIconLayout>()->Picture().GetSprite();
    const float position = list.ScrollPosition();

    Close();
    EXPECT_TRUE(picture->IsDestroyed());
    Open();
    EXPECT_NEAR(list.ScrollPosition(), position, 1);
    EXPECT_TRUE(Player.TryFind("Medal/Labels"));
}

TEST_F(AwardsScreenTest, APlayerWithoutAwardsSeesTheEmptyRowAndNoError) {
    Open();
    Select("Events");
    EXPECT_TRUE(Player.TryFind("MedalsTab/Empty"));
    // Having no awards is not a failure, so the row offers nothing to retry.
    EXPECT_FALSE(Player.TryFind("MedalsTab/Retry"));
}

TEST_F(AwardsScreenTest, TheRetryRowBringsTheCatalogueAndThenStopsListening) {
    Server().Fail("awards", Fault::Down);
    ClaimCup(MarchCup, 3);
    int asksForMonths = 0;
    // The months are asked for once when the screen opens and once more by the tap, apart from the
    // request for the catalogue.
    Awards().OnShowChallengesAwardsRetry.AddCall(&Awards(), [&] { ++asksForMonths; });
    Open();
    EXPECT_THAT(TextsIn("CupsTab/Retry"), Contains("Loading failed"));
    EXPECT_EQ(asksForMonths, 1);

    // A slow service, unlike a failing one, leaves time to see the loading text before the cups
    // arrive.
    Server().SetFault("awards", "slow");
    Player.Tap("Try again");
    EXPECT_THAT(TextsIn("CupsTab/Retry"), ElementsAre("Loading…"));
    Player.WaitFor("Cup/Icon", 3000);
    EXPECT_FALSE(Player.TryFind("CupsTab/Retry"));
    EXPECT_EQ(asksForMonths, 2);
    EXPECT_THAT(Sent.Take("g_awards_action"), ElementsAre(HasSubstr("retry")));

    // Keeps the closed tab alive. A catalogue that arrives after the closing must not fill its
    // rows, which it would do if it were still listening.
    const Ref tab = &ShownTab();
    Close();
    Server().SetFault("awards", "none");
    LoadCatalog(Player);
    EXPECT_THAT(tab->Items(), IsEmpty());
}

TEST_F(AwardsScreenTest, ASilentServiceEndsInTheRetryRowAndCanBeAskedAgain) {
    Server().Fail("awards", Fault::Silent);
    ClaimCup(MarchCup, 3);
    Open();
    EXPECT_THAT(TextsIn("CupsTab/Retry"), ElementsAre("Loading…"));
    // No answer ever comes, so the loading text must give way to the failure by itself, and the
    // button has to work after that.
    Player.WaitFor("Loading failed", 3000);
    Server().Fail("awards", Fault::None);
    Player.Tap("Try again");
    Player.WaitFor("Cup/Labels", 3000);
}

TEST_F(AwardsScreenTest, TheRetryRowAsksForNothingWhileOffline) {
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    ClaimCup(MarchCup, 3);
    int fetches = 0;
    // Both ways to ask a service share one counter, so 0 rules out the catalogue as well as the
    // months.
    Awards().Catalog().CatalogUpdateStart.AddCall(&Awards(), [&] { ++fetches; });
    Awards().OnShowChallengesAwardsRetry.AddCall(&Awards(), [&] { ++fetches; });
    Open();
    EXPECT_THAT(TextsIn("CupsTab/Retry"), Contains("No internet"));
    EXPECT_EQ(fetches, 0);
}

TEST_F(AwardsScreenTest, MissingPicturesAreMarkedAndToldOnceInAShowing) {
    ClaimCup(MarchCup, 3);
    ClaimTrophies(1);
    LoadCatalog(Player);
    Server().Fail("awards", Fault::Down);
    // The catalogue is loaded, so the awards are known. With their thumbnails gone from the disk
    // and the service down, just the pictures are missing.
    for (const auto& file : std::filesystem::recursive_directory_iterator(Player.DataFolder())) {
        if (file.is_regular_file() && file.path().string().find("thumbnail") != std::string::npos)
            std::filesystem::remove(file);
    }
    Open();
    EXPECT_TRUE(Player.TryFind("Cup/Icon/NoWifi"));
    EXPECT_FALSE(Player.TryFind("Cup/Labels"));
    EXPECT_THAT(TextsIn("Toasts/Toast"), Contains("Loading failed"));
    Player.Tap("Cup/Icon");  // a cup without its picture opens nothing
    Player.Seconds(5);
    EXPECT_FALSE(Player.TryFind("Toasts/Toast"));
    Select("Events");
    // The trophy's picture is missing too, but this showing has already told the player, and only
    // one toast was sent.
    EXPECT_FALSE(Player.TryFind("Toasts/Toast"));
    EXPECT_THAT(Sent.Take("awards_toast_show"), ElementsAre(HasSubstr("error")));

    Close();
    Open();
    // A new showing may tell again, so there is a toast to close. It goes at the tap, well before
    // the five seconds waited above.
    Player.Tap("Toast/Close");
    Player.Seconds(0.5);
    EXPECT_FALSE(Player.TryFind("Toasts/Toast"));
}

TEST_F(AwardsScreenTest, APictureThatArrivesForAnotherAwardIsReleased) {
    Claim(Trophy, {{1, 200}, {2, 100}});
    Settle();
    AwardIconViewDataPair pair = Awards().Icons().GetAwardIconDataPair(Trophy, AwardType::Event);
    auto* view = pair.View->Instantiate<AwardIconView>(Player.Find("Gallery"));
    pair.Data.Height = 130;
    view->SetData(pair.Data);
    // A height of 130 enlarges the layout's 90 by 1.3, to 117. The text shows the second parameter
    // of the claim.
    EXPECT_FLOAT_EQ(pair.Data.LayoutInstance->GetRectangle()->Size().y, 90 * 1.3f);
    EXPECT_EQ(pair.Data.LayoutInstance->GetInChildren<Text>(true)->GetText(), "100");

    AwardPictures::Picture picture;
    // The test takes a use of the same picture for itself, to have a hold on it when the view
    // gives up its own.
    Awards().Pictures().ProvideSprite(Trophy, AwardResourceType::Thumbnail, [&](const auto& got) { picture = got; });
    // Happens before the picture arrives, so the view must not keep it. If it did, the test's
    // release below would not be the last and the sprite would live on.
    view->Deactivate();
    Settle();
    EXPECT_FALSE(view->HasPicture());
    Awards().Pictures().ReleaseSprite(picture);
    EXPECT_TRUE(picture->IsDestroyed());
}

TEST(AwardsPanel, OnATabletItOpensByItselfAndEndsWithItsList) {
    tests::GamePlayer player({.Scenario = "awards", .Device = "tablet", .Scale = 0.4f});
    player.WaitForScreen("gallery_screen");
    player.TapOnceStill("Tabs/Me");
    player.WaitFor("Cup/Labels");
    player.Seconds(1);
    // Opening the tab is enough here, without going to a screen. The rows end with a smaller space
    // than on a phone, 8 instead of 24 and 14.
    EXPECT_EQ(RowsOfTab(), "16 2026 16 [3] 16 2025 16 [1] 8 ");
    // The reference is kept through the change of tab and the turn, since it is the same wall that
    // grows and shrinks with the list.
    const Rectangle& wall = *player.Find("Awards/Wall")->GetRectangle();
    const float withCups = wall.Size().y;

    player.Tap("Events");
    player.Seconds(0.5);
    EXPECT_FALSE(player.TryFind("Cup/Labels"));
    EXPECT_GT(wall.Size().y, withCups + 100);  // one shelf more

    player.Turn();
    player.Seconds(1);
    // The turned tablet is wide enough for four awards in a row.
    EXPECT_THAT(RowsOfTab(), HasSubstr("2026 16 [4] 24 2025"));
    const float height = wall.Size().y;
    ShownTab().Scroller().SetScrollPosition(5);
    player.Frames(2);
    // The wall ends where the list ends, so scrolling by 5 moves its edge by the same 5.
    EXPECT_FLOAT_EQ(wall.Size().y, height - 5);
}

}  // namespace
}  // namespace vellicor::awards
