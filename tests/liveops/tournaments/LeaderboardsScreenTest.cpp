/*
 * Opens the tournament's leaderboards and promo popup over a gallery screen and checks what the
 * player sees and which events are sent. A test boots the module into a record made by Field,
 * opens the screen and then plays both sides: the player, who taps, drags and waits, and the
 * server, which answers or fails. The results are read from the rows, the id of the top screen and
 * the sent events. Time passes only as the test asks for it, so the waits are chosen to fall
 * before, within or after an animation.
 */
#include <SDL_keycode.h>

#include "liveops/leaderboards/RowTexts.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/controls/TournamentsTextUtils.h"
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryView.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenController.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/promo/PromoPopUpHandler.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "tests/liveops/tournaments/TournamentsLogicTest.h"
#include "tests/support/SampleAvatars.h"
#include "tests/support/SampleModifiers.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tournaments {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// The shipped bundle's screens over the gallery, before a server that the test answers for.
class LeaderboardsScreenTest : public TournamentsLogicTest {
protected:
    static constexpr const char* Screen = "tournaments_leaderboards";

    struct GalleryHost : NoScreens {
        Ref<ui::IWindowsManager> GetWindowsManager() override { return Service<ui::WindowsManager>(); }
        void OnLeaderboardsOpened() override { ++OpenScreens; }
        void OnLeaderboardsClosed() override { --OpenScreens; }
        // Goes up with each opening and down with each closing, so 0 at the end means that every
        // opening was reported as closed too.
        int OpenScreens = 0;
    };

    void SetUp() override {
        TournamentsLogicTest::SetUp();
        Player.WaitForScreen("gallery_screen");
        Host.UiAdapter = Gallery;
        Avatars = std::make_shared<tests::SampleAvatars>();
        // Written to the storage before a test boots the module, so that the tutorial doesn't get
        // in front of the screen.
        const auto flags = TournamentsUiDataWrapper::Create(*Host.LocalStorage);
        flags->Data()->IsTutorialShown = true;
        flags->Write();
    }

    // Thirty rivals, "r300" down to "r10", whose names are their scores.
    Record Field(int total) const {
        const Record record = Calibrating(0);
        // The third value counts on the second leaderboard: with 3 against the rivals' 2 the
        // player leads there, whatever the total is.
        std::vector<Row> rows = {{"me", true, 3, Start, total, Start}};
        for (int score = 10; score <= 300; score += 10) {
            rows.push_back({"r" + std::to_string(score), false, 2, Start, score, Start});
        }
        // The place follows from the total: with 145 the sixteen rivals from r300 to r150 are
        // ahead, so the player has slot 16 and rank 17. The sort isn't stable, so a total equal to
        // a rival's score would leave the order of the two open.
        std::ranges::sort(rows, std::greater(), &Row::Ts);
        for (const Row& row : rows) record->Scores.push_back(std::make_shared<Row>(row));
        return record;
    }
    Record FieldWithAvatar(int total) {
        // The controller has to be in the host before the module boots, which holds as long as
        // this call is the argument of BootInto. The avatar is a prize for the first three places.
        Host.PlayerAvatarController = Avatars;
        const Record record = Field(total);
        record->Info()->Avatars = {{1, "total_score", 3, 0, static_cast<int>(TournamentsAvatarGiveType::PrizePlace)}};
        return record;
    }

    void Open(bool sendRequest = false, bool isModal = false) {
        // With sendRequest the screen asks the server as it opens, and the test has to follow with
        // Answer or Fail.
        Module->UiController->OpenLeaderboardsScreen({Current(), "test", sendRequest, false}, isModal);
        Player.WaitFor("Page");
    }
    void Rest() { Player.Seconds(2.5); }
    std::string Top() const { return Module->UiController->TopScreenId(); }
    LeaderboardView& List() const {
        return *Ref(Player.Find("Page")->GetInParents<TournamentsLeaderboardsScreenView>()->TryGetLeaderboardView());
    }
    Node& RowAt(int slot) const { return *Ref(List().RowAt(slot))->GetNode(); }
    std::string Read(int slot) const {
        const auto text = [&](const char* path) { return RowAt(slot).Find(path)->Get<Text>()->GetText(); };
        return text("Rank/Shown/Number") + " " + text("Name") + " " + text("Score");
    }
    float GiftAlpha(int slot) const {
        // The result -1 means that the row shows no gift at all, while 0 is a gift that is there
        // but still invisible.
        const Node* gift = RowAt(slot).Find("Gift");
        return gift && gift->Active() ? gift->Get<CanvasGroup>()->Alpha() : -1;
    }

    const std::shared_ptr<GalleryHost> Gallery = std::make_shared<GalleryHost>();
    std::shared_ptr<tests::SampleAvatars> Avatars;
};

TEST_F(LeaderboardsScreenTest, AWinMovesThePlayerUpAndTheOtherTabHasNews) {
    BootInto(Field(145));
    Open();
    Rest();
    EXPECT_EQ(Read(16), "17 You 145");
    Player.Tap("Best picture");
    Rest();
    Player.Back();
    Rest();
    EXPECT_EQ(Top(), "gallery_screen");
    EXPECT_EQ(Gallery->OpenScreens, 0);
    EXPECT_THAT(Sent.Take("tournaments_screen"),
                ElementsAre(HasSubstr("tr_screen_sum_tab"), HasSubstr("tr_screen_best_tab"),
                            AllOf(HasSubstr("tr_screen_best_tab"), HasSubstr("close"))));

    Win(30);
    // 145 + 30 = 175 puts thirteen rivals, r300 to r180, ahead, so the player is now in slot 13.
    const Record later = Field(175);
    // On the other leaderboard r300 rises to the top and the player falls behind all rivals. This
    // change of rank is the news that the "!" on the tab announces.
    later->Scores[0]->Ms = 99;
    later->Scores[13]->Ms = 1;
    Answer(later);
    Open();
    EXPECT_TRUE(List().Animating());
    // The rows are new, but the move begins at the slot that the player last saw.
    EXPECT_EQ(List().PlayerPos(), 16);
    EXPECT_EQ(Current()->Leaderboards[0].data[13]->Pos, 13) << "the tournament's own rows stay as they are";
    Rest();
    EXPECT_EQ(Read(13) + ", " + Read(14), "14 You 175, 15 r170 170");
    EXPECT_TRUE(Player.TryFind("!"));
    Player.Tap("Best picture");
    Rest();
    EXPECT_FALSE(Player.TryFind("!"));
    EXPECT_FALSE(Current()->NeedShowBannerBadge());
}

TEST_F(LeaderboardsScreenTest, ASwipeTurnsTheTabAndADragShowsTheShadowForASecond) {
    BootInto(Field(145));
    Open();
    Rest();
    const Vec2 middle = Player.Place(List().GetNode());
    const CanvasGroup& shadow = *List().GetNode()->Find("Shadows")->Get<CanvasGroup>();
    Player.Drag(middle, middle + Vec2{0, 50});
    // After 0.8 seconds the shadow is still full, after 1.4 it is gone, so it stays for about a
    // second and then fades quickly.
    Player.Seconds(0.8);
    EXPECT_EQ(shadow.Alpha(), 1);
    Player.Seconds(0.6);
    EXPECT_EQ(shadow.Alpha(), 0);

    Player.Drag(middle, middle - Vec2{70, 0});
    Rest();
    EXPECT_EQ(Read(List().PlayerPos()), "1 You 3");
    // The list has followed the finger sideways and must come back to the middle with the new
    // tab's rows.
    EXPECT_NEAR(Player.Place(List().GetNode()).x, middle.x, 1);
    EXPECT_EQ(Player.Find("Column/Tabs")->Get<ui::SegmentedControlsV2>()->SelectedIndex(), 1);
    Player.Back();
    Open();
    EXPECT_EQ(Read(16), "17 You 145") << "it opens on the first tab again";
    EXPECT_NEAR(Player.Place(List().GetNode()).x, middle.x, 1);
    EXPECT_EQ(Player.Find("Column/Tabs")->Get<ui::SegmentedControlsV2>()->SelectedIndex(), 0);
}

TEST_F(LeaderboardsScreenTest, OneLeaderboardHasNoTabsAndNoneLeavesAnEmptyScreenThatCloses) {
    const Record record = Field(145);
    record->Info()->HasMaxScore = false;
    BootInto(record);
    Open();
    EXPECT_FALSE(Player.TryFind("Column/Tabs"));
    // The quotes belong to the pattern; without them the names with a tab, such as
    // tr_screen_sum_tab, would match too.
    EXPECT_THAT(Sent.Take("tournaments_screen"), ElementsAre(HasSubstr("\"tr_screen\"")));
    Player.Back();
    Rest();

    // Opening with no rows and an unanswered request must still give a screen that closes and
    // reports its closing.
    Current()->Leaderboards.clear();
    Open(true);
    Player.Back();
    Rest();
    EXPECT_EQ(Top(), "gallery_screen");
    EXPECT_EQ(Gallery->OpenScreens, 0);
}

TEST_F(LeaderboardsScreenTest, OnlyTheFirstModifierOfARunningTournamentHasABadge) {
    const auto modifiers = std::make_shared<tests::SampleModifiers>(std::vector<uint32_t>{7, 8});
    Host.ModifierController = modifiers;
    BootInto(Field(145));
    // The running tournament is opened twice to see that the badge comes back after a closing, and
    // only once.
    for (bool isFinished : {true, false, false}) {
        Current()->IsFinished = isFinished;
        Open();
        std::vector<uint32_t> ids;
        for (const auto* badge : Player.Find("Header")->GetAllInChildren<tests::SampleModifierBadge>()) {
            EXPECT_TRUE(badge->IsShown);
            ids.push_back(badge->Data().Id.SystemId);
        }
        EXPECT_EQ(ids, isFinished ? std::vector<uint32_t>() : std::vector<uint32_t>{7});
        Player.Back();
        Rest();
    }
}

TEST_F(LeaderboardsScreenTest, AnAnswerWaitsForTheRunningAnimation) {
    BootInto(Field(145));
    Open(true);
    // The answer comes while the first scroll is running, so the list still shows the player at
    // slot 16. Later 215 has nine rivals ahead, which gives rank 10.
    Answer(Field(215));
    EXPECT_EQ(List().PlayerPos(), 16);
    Player.Seconds(4);
    EXPECT_EQ(Read(9), "10 You 215");
    // The change of rank is used up once it has been shown, so the next opening has nothing to
    // replay.
    EXPECT_EQ(Current()->GetRankDelta(0), 0);
}

TEST_F(LeaderboardsScreenTest, TheModalScreenCountsTheScoreUpAndReportsDone) {
    BootInto(Field(145));
    Open();
    // Two frames are enough for the screen to count as seen, so the next opening starts from the
    // score 145.
    Player.Frames(2);
    Player.Back();
    Win(8);
    Open(false, true);
    // The old score is visible at first because the counting starts from it; the total is then 145
    // + 8 = 153, with fifteen rivals ahead.
    EXPECT_TRUE(Player.TryFind("145"));
    Player.Seconds(4);
    EXPECT_EQ(Read(15), "16 You 153");
    EXPECT_FALSE(Player.TryFind("Column/Play"));
    // Empties the record of events, so that what is taken next comes from the tap alone.
    Sent.Take();
    Player.Tap("Header/Back");
    EXPECT_THAT(Sent.Take("tournaments_screen_action"), ElementsAre(HasSubstr("done")));
}

TEST_F(LeaderboardsScreenTest, AFailedRefreshIsExplainedAndThenTheScreenLeaves) {
    BootInto(Field(145));
    for (bool duringTransition : {false, true}) {
        Open(true, duringTransition);
        Fail(400);
        Player.Seconds(1.5);
        EXPECT_NE(Top(), Screen);
        // The explanation is on top, but for the host the leaderboards are still open until it is
        // dismissed.
        EXPECT_EQ(Gallery->OpenScreens, 1);
        Player.Back();
        Rest();
        EXPECT_EQ(Top(), "gallery_screen");
    }
}

TEST_F(LeaderboardsScreenTest, MaintenanceIsAnnouncedOnceAndShownUntilARequestSucceeds) {
    // Only r300 is ahead of 295, so row 0 is a rival and row 1 the player, and the two can be
    // compared below.
    BootInto(Field(295));
    Open(true);
    // The usual colour and height are noted before the failure. Maintenance takes at least 70
    // points from the list and gives the rivals' names another colour, because their scores may be
    // out of date.
    const Color usual = RowAt(0).Find("Name")->Get<Text>()->GetColor();
    const float listHeight = List().GetRectangle()->Size().y;
    Fail(503);
    Rest();
    EXPECT_EQ(Top(), Constants::Screens::Maintenance);
    Player.Back();
    Rest();
    EXPECT_EQ(Top(), Screen);
    EXPECT_LE(List().GetRectangle()->Size().y, listHeight - 70);
    EXPECT_NE(RowAt(0).Find("Name")->Get<Text>()->GetColor(), usual);
    EXPECT_EQ(RowAt(1).Find("Name")->Get<Text>()->GetColor(), usual) << "the player's own row is up to date";

    Player.Back();
    Open(true);
    // The notice outlives the closing of the screen; only the successful answer below removes it
    // and restores the colour.
    EXPECT_TRUE(Player.TryFind("Maintenance"));
    Answer(Field(295));
    EXPECT_FALSE(Player.TryFind("Maintenance"));
    EXPECT_EQ(RowAt(0).Find("Name")->Get<Text>()->GetColor(), usual);
}

TEST_F(LeaderboardsScreenTest, TheFinishShowsTheLastPlaceFirstAndCanNotBeInterrupted) {
    BootInto(Field(145));
    Open(true);
    const Record result = Field(999);
    result->Achievements = Won()->Achievements;
    // The answer brings the next tournament and, beside it, the result of the one on the screen,
    // which starts the finish.
    Answer(Calibrating(1, "b"), result);
    // Neither going back nor a new calculation of the state may close the screen while the finish
    // is running.
    Player.Back();
    Current()->CalculateState();
    EXPECT_EQ(Top(), Screen);
    Player.WaitUntil("the finish", [&] { return Top() != Screen; });
    // The list is still there beneath the new screen and has ended at the final place: 999 beats
    // all rivals.
    EXPECT_EQ(Read(0), "1 You 999");
    EXPECT_TRUE(Current()->Data.AchievementsApplied());
}

TEST_F(LeaderboardsScreenTest, AWithdrawnTournamentTakesItsAnimatingScreenAlong) {
    BootInto(Field(145));
    Open(true);
    const Record withdrawn = Field(145);
    // This status tells the module that the server no longer has the tournament. The screen must
    // close although its first scroll is still running.
    withdrawn->Status = Protocol::NotFoundStatus;
    Answer(Field(0), withdrawn);
    Rest();
    EXPECT_EQ(Top(), "gallery_screen");
    EXPECT_FALSE(Module->UiController->IsOnTournamentsScreen());
}

TEST_F(LeaderboardsScreenTest, NamesAreCutBetweenCharactersAndNeverReadAsMarkup) {
    const Record record = Field(5);
    // Set after the sorting, so it has to go to the row that is first already.
    record->Scores[0]->Ts = 1234567;
    record->Scores[1]->U = "<size=99>a</size>";
    record->Scores[2]->U.clear();
    // Each of these letters takes two bytes in UTF-8, so a cut counted in bytes could split one
    // and leave a broken character before the dots.
    for (int i = 0; i < 2000; ++i) record->Scores[2]->U += "Ж";
    BootInto(record);
    Open();
    EXPECT_EQ(Read(0), "1 r300 1,234,567");
    // All 17 characters are laid out: 9 for the opening tag, 1 for the letter and 7 for the
    // closing tag. Read as markup, only the letter would be left.
    EXPECT_EQ(RowAt(1).Find("Name")->Get<Text>()->Layout().Characters.size(), 17u);
    const Text& label = *RowAt(2).Find("Name")->Get<Text>();
    EXPECT_THAT(label.GetText(), testing::EndsWith("Ж..."));
    const float room = label.GetRectangle()->Size().x;
    EXPECT_LT(label.PreferredWidth(), room);
    // One more letter would not fit, so the name is cut no earlier than it has to be.
    EXPECT_GE(TournamentsTextUtils::GetTextWidth(&label, "Ж" + label.GetText()), room);

    const float exact = TournamentsTextUtils::GetTextWidth(&label, "Marigold");
    // A name exactly as wide as the room stays whole. Where not even the dots fit, they are
    // returned all the same.
    EXPECT_EQ(leaderboards::GetTrunkedUsername("Marigold", "...", exact, label), "Marigold");
    EXPECT_EQ(leaderboards::GetTrunkedUsername("Marigold", "...", 1, label), "...");
}

TEST_F(LeaderboardsScreenTest, ThePlayerChoosesANicknameWhoseButtonCoversNothing) {
    Config->Set(Constants::Config::ChangeNicknameEnabled, 1);
    BootInto(FieldWithAvatar(295));
    // Without this mark the promotion of the avatar would open over the leaderboards and take the
    // taps.
    Current()->Data.SetPromotionShownTotal();
    // A nickname of blanks counts as none, so the row still says "You".
    Module->NicknameProvider->SaveNickname("  ");
    Open();
    Rest();
    Player.Tap("You");
    Player.TapOnceStill("Input");
    Player.Type(" ");
    Player.Tap("Panel/Save");
    EXPECT_EQ(Top(), Constants::Screens::ChangeNickname) << "an empty name can't be saved";
    Player.Tap("Input");
    Player.Key(SDLK_BACKSPACE);
    Player.Type("<b>WWWWWWWWWWWWWWWWWWWWW");
    Sent.Take();
    Player.Tap("Panel/Save");
    Rest();
    // The name is longer than the field allows, so only its beginning is saved. The tag stays in
    // it as plain text, and the row cuts the name once more to make room for its buttons.
    EXPECT_EQ(Module->NicknameProvider->TryGetNickname(), "<b>WWWWWWWWWWWWW");
    EXPECT_THAT(Sent.Take("tournaments_"), ElementsAre(HasSubstr("tournaments_name_change")));
    EXPECT_THAT(Read(1), AllOf(HasSubstr("2 <b>W"), HasSubstr("... 295")));
    const auto bounds = [&](const char* part) { return Player.Bounds(RowAt(1).Find(part)); };
    // From left to right the row has the rename button, the gift and the icon, and none may reach
    // into the next.
    EXPECT_LE(bounds("Rename").Max().x, bounds("Gift").Min().x);
    EXPECT_LE(bounds("Gift").Max().x, bounds("Icon").Min().x);
}

TEST_F(LeaderboardsScreenTest, APromotedAvatarFliesToThePrizeRowsBeforeTheListScrolls) {
    BootInto(FieldWithAvatar(145));
    Open();
    Rest();
    EXPECT_EQ(Top(), Constants::Screens::AvatarsPromotion);
    EXPECT_TRUE(Player.TryFind("Finish in the top 3 to make it yours."));
    // The three prize rows have their gifts already, but invisible, since the avatar is yet to fly
    // there; the fourth row has none.
    EXPECT_THAT((std::array{GiftAlpha(0), GiftAlpha(2), GiftAlpha(3)}), ElementsAre(0, 0, -1));
    Player.Back();
    Player.Seconds(0.6);
    // One flying picture for each prize row. The row's own gift appears only when its picture has
    // landed, so the two are never seen together.
    EXPECT_EQ(Player.Find("Page/Gifts")->ChildCount(), 3);
    EXPECT_EQ(GiftAlpha(0), 0);
    Player.Seconds(0.6);
    EXPECT_EQ(Player.Find("Page/Gifts")->ChildCount(), 0);
    EXPECT_THAT((std::array{GiftAlpha(0), GiftAlpha(2)}), ElementsAre(1, 1));
    Rest();
    EXPECT_EQ(Read(16), "17 You 145");
    EXPECT_THAT(Avatars->Loaded, ElementsAre(1)) << "all views share one picture";

    Player.Back();
    EXPECT_THAT(Avatars->Released, ElementsAre("avatars/lion"));
    // The promotion has been shown for this tournament, so the second opening goes straight to the
    // list.
    Open();
    Rest();
    EXPECT_EQ(Top(), Screen);
}

TEST_F(LeaderboardsScreenTest, AGiftChangesHandsAndItsPopoverClosesInEveryWay) {
    // With 275 the player is fourth, just outside the prizes; 285 passes r280 and makes the third
    // place, so the gift in slot 2 is now the player's.
    BootInto(FieldWithAvatar(275));
    Current()->Data.SetPromotionShownTotal();
    Open(true);
    Answer(FieldWithAvatar(285));
    Player.Seconds(3);
    EXPECT_THAT((std::array{GiftAlpha(2), GiftAlpha(3)}), ElementsAre(1, -1));
    EXPECT_EQ(RowAt(2).Find("Gift")->Scale().x, 1);

    const auto popover = [&](int slot) { return RowAt(slot).Find("Gift/Popover"); };
    const auto tapGift = [&](int slot) {
        // Taps a position and not a name, because several rows have a node called Gift.
        Player.Tap(Player.Place(RowAt(slot).Find("Gift")));
        Player.Seconds(0.5);
    };
    tapGift(0);
    EXPECT_EQ(popover(0)->GetRectangle()->Size().x, 56 + 12 + 56 + 30) << "with the medal";
    // Opening another gift's popover closes the first one.
    tapGift(2);
    EXPECT_FALSE(popover(0)->Active());
    EXPECT_EQ(popover(2)->GetRectangle()->Size().x, 56 + 24);
    // With the half second in tapGift this makes five seconds after the tap. The popover is still
    // open then and closes by itself shortly after.
    Player.Seconds(4.5);
    EXPECT_TRUE(popover(2)->Active());
    Player.Seconds(0.8);
    EXPECT_FALSE(popover(2)->Active());

    tapGift(2);
    // A tap elsewhere closes the popover without being swallowed, so the same tap also leaves the
    // screen.
    Player.Tap("Header/Back");
    EXPECT_EQ(Top(), "gallery_screen") << "the tap reaches the button beneath";
}

TEST_F(LeaderboardsScreenTest, LateAndFailedAvatarsEndUpInTheRightRows) {
    BootInto(FieldWithAvatar(295));
    Current()->Data.SetPromotionShownTotal();
    Avatars->Fails = true;
    Open();
    // Only the requests made while opening fail. The loader is still there after 4.8 seconds and
    // gone after 5.2, once the picture has been asked for again.
    Avatars->Fails = false;
    Player.Seconds(4.8);
    EXPECT_TRUE(RowAt(0).Find("Gift/Avatar/Loader")->Active());
    Player.Seconds(0.4);
    EXPECT_FALSE(RowAt(0).Find("Gift/Avatar/Loader")->Active());

    Avatars->HoldsAnswers = true;
    List().RefreshRows();
    // Takes the held answers out, so that those for the rows after the jump gather in an empty
    // list and the two groups can be released one by one.
    const std::vector<Action> late = std::exchange(Avatars->HeldAnswers, {});
    List().Get<RecyclingList>()->JumpTo(20);
    // These answers belong to players who have been scrolled away, and their views now show
    // others. A late picture must not land in a reused row, so the default one stays until the
    // row's own answer comes.
    for (const Action& answer : late) answer();
    const Image& picture = *RowAt(21).Find("Avatar/Content/Picture")->Get<Image>();
    EXPECT_EQ(picture.GetSprite(), Avatars->DefaultAvatarSprite());
    for (const Action& answer : Avatars->HeldAnswers) answer();
    EXPECT_NE(picture.GetSprite(), Avatars->DefaultAvatarSprite());
}

// ---- The promo ----

TEST_F(LeaderboardsScreenTest, ThePromoIsDueOnceForAPlayerWhoHasNotLooked) {
    using enum TournamentPromoPopupShowMode;
    BootInto(Field(145));
    const auto isDue = [&](TournamentPromoPopupShowMode mode) {
        Module->Data.PromoPopupShowMode = mode;
        return PromoPopupShowConditions::CanShowPopup(Current(), *Module);
    };
    EXPECT_FALSE(isDue(Disabled));
    EXPECT_TRUE(isDue(FirstEventOnly));
    int closed = 0;
    ASSERT_TRUE(Module->PopUps->ShowPopUp_Internal(PopUpType::Promo, [&] { ++closed; }));
    Player.TapOnceStill("Buttons/Play");
    Rest();
    EXPECT_EQ(Top(), Screen);
    EXPECT_EQ(closed, 1);
    Player.Back();
    Rest();
    EXPECT_EQ(Top(), "gallery_screen");

    // Even as an unvisited tournament it isn't due again, because its promo has been shown.
    Current()->Data.SetVisitedTournamentScreen(false);
    EXPECT_FALSE(isDue(EveryEvent));
    Current()->Data.Progress().CustomValues = {};  // as in the next tournament
    // That a promo has been shown once is remembered beyond the tournament, so FirstEventOnly
    // stays off, while EveryEvent starts afresh with the new one.
    EXPECT_FALSE(isDue(FirstEventOnly));
    EXPECT_TRUE(isDue(EveryEvent));
    Current()->Data.SetVisitedTournamentScreen(true);
    EXPECT_FALSE(isDue(EveryEvent));
}

TEST_F(LeaderboardsScreenTest, ThePromoHasTheBundlesLookAndClosesWithItsTournament) {
    Host.PromoPopupShowMode = TournamentPromoPopupShowMode::EveryEvent;
    BootInto(Field(145));
    // A reference into the bundle's data, so each assignment below changes what the next popup
    // reads.
    auto& look = Module->EventController->ResourcesLoader->BundleDataController->CurrentBundleData()->PromoPopupType;
    look = TournamentsPromoPopupType::None;
    EXPECT_FALSE(Module->PopUps->ShowPopUp_Internal(PopUpType::Promo));
    look = TournamentsPromoPopupType::GradientWithCloseButton;
    int closed = 0;
    ASSERT_TRUE(Module->PopUps->ShowPopUp_Internal(PopUpType::Promo, [&] { ++closed; }));
    Rest();
    EXPECT_TRUE(Player.TryFind("GradientPromo/Panel/Close"));
    EXPECT_FALSE(Player.TryFind("Buttons/Ok"));
    Sent.Take();
    // The tournament ends under the open popup, which then closes by itself. The callback still
    // runs once, but no action is sent, since the player did nothing.
    Pass(Day);
    Rest();
    EXPECT_EQ(closed, 1);
    EXPECT_THAT(Sent.Take("tournaments_screen_action"), ElementsAre());
}

}  // namespace
}  // namespace vellicor::tournaments
