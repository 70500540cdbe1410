// The cards and the wallet of the win screen.

#include "liveops/tournaments/widgets/TournamentsWidgetController.h"
#include "tests/liveops/tournaments/ui/TournamentsUiTest.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::tournaments {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// ShowCard asks the module for a new widget at every call and draws it, so calling it again stands
// for the next win screen: whatever the earlier card has already shown counts as seen. It needs a
// tournament that has begun, because the widget is used without a null check.
struct TournamentsCardTest : TournamentsUiTest {
    using StateId = TournamentsWidgetStateId;
    using Mode = ui::cards::WidgetProviderMode;

    void SetUp() override {
        // The base class goes first, then the host's settings are filled in. Tests that need
        // another mode change it before they begin their tournament.
        TournamentsUiTest::SetUp();
        Host.WidgetSetup = {.WidgetProviderMode = Mode::ForceProgress, .EnableRewardedForWalletWidget = true};
    }

    void ShowCard() {
        // The old card has to go first, or a path such as "Row1/Name" could be found in two cards.
        if (Card) Card->GetNode()->Destroy();
        const auto pair = Module->GetWinScreenWidget(0);
        Card = Show(*pair->WidgetPrefab)->Get<ui::cards::JexoBaseWidgetController>();
        Card->UpdateRectHeight = true;
        Card->Initialize(pair->Data);
        Card->Subscribe();
        Card->Show();
        Player.Frames(2);
    }
    std::optional<StateId> State() const {
        // The cast is to a reference, so content of another type throws and fails the test instead
        // of passing for a missing state.
        return dynamic_cast<TournamentsWidgetContent&>(*Card->Content).CurrentState();
    }
    std::string Button() const {
        // A hidden button reads "(none)"; a visible one that can't be pressed gets a suffix, as in
        // "Try again (locked)".
        if (!Card->Button->GetNode()->Active()) return "(none)";
        return Card->Button->Text->GetText() + (Card->Button->Button->IsInteractable() ? "" : " (locked)");
    }
    // Returns what a row says: "Your place 3 +1".
    std::string Row(const std::string& row) const {
        std::string text = Read(row + "/Name") + " " + Read(row + "/End/Value");
        // The label holds a bare number and the arrow tells the direction, so a change without the
        // Up arrow is written as a minus.
        if (Shows(row + "/End/Change")) {
            text += (Shows(row + "/End/Change/Up") ? " +" : " -") + Read(row + "/End/Change");
        }
        return text;
    }

    Ref<ui::cards::JexoBaseWidgetController> Card;
};

TEST_F(TournamentsCardTest, ItShowsBothPlacesAndEachChangeOnce) {
    DeviceLead = -3 * Hour;
    Start = ServerNow() - Hour - 30 * Minute;
    // With 20 stars the player is third and with 60 first, hence +2. The best picture falls from 7
    // to 3, which costs one place, from second to third, hence -1.
    Begin(Standings(20, 7));
    Update(Standings(60, 3));
    ShowCard();
    EXPECT_EQ(Row("Row1"), "Place by all stars 1 +2");
    EXPECT_EQ(Row("Row2"), "Place by best picture 3 -1");
    EXPECT_EQ(Read("Header/Countdown"), "22h 29m");
    EXPECT_THAT(Sent.Take("tournaments_widget"),
                ElementsAre(HasSubstr(R"("type":"progress","place_best":"3","place_sum":"1","state":"active")")));
    Look("card");
    // The first card used up the change, so the same place now stands without one.
    ShowCard();
    EXPECT_EQ(Row("Row1"), "Place by all stars 1");

    Press("See all");
    EXPECT_EQ(Top(), "tournaments_leaderboards");
    Press("");
    EXPECT_EQ(Ui->ReturnedTo, "win");
}

TEST_F(TournamentsCardTest, ASingleLeaderboardShowsThePlaceAndTheScore) {
    for (const bool isTotal : {true, false}) {
        // One of the two leaderboards is switched off in the record. The row that becomes free
        // shows the player's score in the other one: 20 stars or a best picture of 4.
        const Record record = Standings(20, 4);
        (isTotal ? record->Info()->HasMaxScore : record->Info()->HasTotalScore) = false;
        Begin(record);
        ShowCard();
        EXPECT_EQ(Row("Row1"), "Your place 3");
        EXPECT_EQ(Row("Row2"), isTotal ? "Your stars 20" : "Your best picture 4");
        if (isTotal) Look("card-single");
    }
}

TEST_F(TournamentsCardTest, TheCalibrationCountsDownAndAMaintenanceTakesItsPlace) {
    Begin(Calibrating(2));
    ShowCard();
    EXPECT_EQ(Read("Calibration/Description"), "2 pictures to go until you get a place");
    EXPECT_EQ(Button(), "See all");
    Look("card-calibration");
    // Neither this win nor the next one is answered by the server; the count goes from 2 to 1 and
    // then to the standings on local results alone.
    Win(3);
    BeginMaintenance();
    ShowCard();
    EXPECT_EQ(Read("Calibration/Description"), "One picture to go until you get a place");

    Win(3);
    ShowCard();
    EXPECT_EQ(Row("Row1"), "Place by all stars 1");
    EXPECT_EQ(Button(), "(none)");
    // The standings take 88, as in the test of the unlock below; the other 8 + 66 come on top
    // during the maintenance.
    EXPECT_EQ(Card->Content->GetContentHeight(), 88 + 8 + 66);
    Look("card-maintenance");
}

TEST_F(TournamentsCardTest, ItWaitsForUnconfirmedPointsAndThenOffersARetry) {
    Begin(Standings(20));
    Win(3);
    ShowCard();
    EXPECT_EQ(State(), StateId::Loading);
    EXPECT_EQ(Button(), "Try again (locked)");
    Look("card-loading");
    // The card gives up somewhere between 5.8 and 6.8 seconds. The two checks enclose that moment
    // without fixing it exactly.
    Player.Seconds(5.8);
    EXPECT_EQ(State(), StateId::Loading);
    Player.Seconds(1);
    EXPECT_EQ(State(), StateId::NoInternet);
    Look("card-offline");

    while (!Server->Open.empty()) Fail(400);
    // The open requests have all been refused by now, so the answer below can only belong to the
    // request that this retry sends.
    Press("Try again");
    EXPECT_EQ(State(), StateId::Loading);
    Answer(Standings(23));
    EXPECT_EQ(State(), StateId::Active);
    EXPECT_EQ(Button(), "See all");
}

TEST_F(TournamentsCardTest, TheRetryIsLockedWhileTheDeviceIsOffline) {
    Begin(Standings(20));
    SetOnline(false);
    ShowCard();
    EXPECT_EQ(Button(), "Try again (locked)");
    SetOnline(true);
    // Gives the card time to notice that the connection has changed. Further down the same 1.1
    // seconds end the loading, far sooner than the wait of about six seconds would.
    Player.Seconds(1.1);
    Press("Try again");
    EXPECT_EQ(State(), StateId::Loading);
    SetOnline(false);
    Player.Seconds(1.1);
    EXPECT_EQ(State(), StateId::NoInternet);

    // The card stays on the screen while its tournament goes away, so the button has to disappear
    // from under it.
    Module->EventController->FinishEventAndClearFinishData();
    EXPECT_EQ(Button(), "(none)");
}

TEST_F(TournamentsCardTest, TheLockMovesItsSliderAndOpensIntoTheStandings) {
    BeginLocked(Standings(20));
    ShowCard();
    EXPECT_EQ(State(), StateId::Locked);
    EXPECT_EQ(Button(), "(none)");
    EXPECT_TRUE(Shows("Pictures: 0/10"));
    // The slider rests at 0/10 until the animation is launched and then moves to the 4 pictures
    // already finished.
    Card->LaunchAnimation(Count(Closings));
    Player.Seconds(2);
    EXPECT_TRUE(Shows("Pictures: 4/10"));
    Look("card-locked");

    Lock->Reach(10);
    ShowCard();
    ASSERT_TRUE(Card->HasAnimation());
    Card->LaunchAnimation(Count(Closings));
    Player.Seconds(1);
    Update(Standings(40));  // this doesn't cut the unlock short
    // Still the height of the locked card: the answer is kept until the unlock is over. Then the
    // 40 stars give second place, one better than the third place of the 20.
    EXPECT_EQ(Card->Content->GetContentHeight(), 66);
    Player.Seconds(1);
    EXPECT_EQ(Closings, 2);
    EXPECT_EQ(Row("Row1"), "Place by all stars 2 +1");
    EXPECT_EQ(Button(), "See all");
    EXPECT_EQ(Card->Content->GetContentHeight(), 88);

    // The unlock has been played, so the next card starts directly with the standings.
    ShowCard();
    EXPECT_FALSE(Card->HasAnimation());
}

TEST_F(TournamentsCardTest, ThePromoCardOpensNothingUntilTheTournamentIsUnlocked) {
    Host.WidgetSetup->WidgetProviderMode = Mode::ForcePromo;
    Host.WidgetSetup->GameModeForLockedWidget.emplace();
    BeginLocked(Calibrating(3));
    // Calls the click handler of a fresh widget without drawing it, which is enough to show that a
    // locked tournament sends no event and opens no window.
    const auto click = [&] {
        const auto data = std::dynamic_pointer_cast<ui::cards::JexoBaseWidgetData>(Module->GetWinScreenWidget(0)->Data);
        data->ButtonData->Click(*data);
    };
    click();
    EXPECT_THAT(Sent.Take("tournaments_widget"), testing::IsEmpty());
    EXPECT_EQ(Top(), Gallery);

    Lock->Reach(10);
    ShowCard();
    Look("card-promo");
    Press("Join");
    // The tap sends other tournament events as well, so the two that matter are looked for among
    // them.
    EXPECT_THAT(Sent.Take("tournaments_"),
                testing::IsSupersetOf({AllOf(HasSubstr("tournaments_widget_action"), HasSubstr(R"("type":"promo")")),
                                       AllOf(HasSubstr("tr_calibration"), HasSubstr(R"("placement":"tr_promo")"))}));
}

TEST_F(TournamentsCardTest, TheLockedCardLeavesWithItsUnlock) {
    Host.WidgetSetup->WidgetProviderMode = Mode::CheckGameMode;
    BeginLocked(Standings(20));
    ShowCard();
    EXPECT_THAT(Sent.Take("tournaments_widget"), ElementsAre(HasSubstr(R"("type":"locked")")));
    // This animation gets an empty callback, so the single closing counted below belongs to the
    // unlock.
    Card->LaunchAnimation({});
    Lock->Reach(10);

    ShowCard();
    Card->LaunchAnimation(Count(Closings));
    Player.Seconds(3);
    EXPECT_EQ(Closings, 1);
    // In this mode the card hides after the unlock instead of turning into the standings, as it
    // does under ForceProgress. The next card shows them.
    EXPECT_FALSE(Card->GetNode()->Active());
    ShowCard();
    EXPECT_EQ(State(), StateId::Active);
}

TEST_F(TournamentsCardTest, TheWalletShowsTheEarningAndABoostAddsOnlyTheExtra) {
    Begin(Calibrating(1));
    Win(3);
    // No wallet during the calibration, and further down none for a win without stars: both give
    // null, which a caller has to expect.
    EXPECT_EQ(Module->GetWallet(), nullptr);
    Update(Standings(20));
    Win(0);
    EXPECT_EQ(Module->GetWallet(), nullptr);
    Update(Standings(20));

    Win(3);
    const auto wallet = Module->GetWallet()->Data;
    EXPECT_EQ(std::tuple(wallet->StartAmount, wallet->Amount, wallet->RewardedEnable), std::tuple(20, 3, true));
    Update(Standings(23));
    // 2.5 times 3 is 7.5, counted as 8. The server has already confirmed 3 of them in its 23, so 5
    // are added and the total is 28, not 31.
    wallet->OnWalletCollectReward(2.5f);
    EXPECT_EQ(wallet->UpdateAmountRequest(*wallet), 28);
    EXPECT_EQ(Server->Open.size(), 1u);

    BeginMaintenance();
    EXPECT_FALSE(Module->GetWallet()->Data->RewardedEnable);
}

}  // namespace
}  // namespace vellicor::tournaments
