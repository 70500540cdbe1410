/*
 * Plays the shipped story book through the real screens, from the banner in the gallery to its
 * pages, popups, cards and notices. Each test calls Begin, which starts the game in a prepared
 * scenario, and then gives the tour textual steps that tap, wait and check. Changes that the
 * shipped book wouldn't bring, such as another mode or a lock, come from the book host. Results
 * are read from the nodes on screen and from the analytics collected in Sent. Progress is added
 * while the book is closed, so the next opening has something to animate.
 */
#include <gmock/gmock.h>

#include "liveops/events/bookstory/cards/EventsBookStoryGameScreenWidgetController.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "tests/liveops/events/ReportValues.h"
#include "tests/liveops/events/bookstory/BookHost.h"
#include "tests/liveops/events/lasting/LastingTest.h"

// The shipped book in the whole game.

namespace vellicor::bookstory {
namespace {

using events::Words;
using testing::ElementsAre;

class BookScreenTest : public testing::Test {
protected:
    // The player knows the rules, has read the first chapter, and has solved two levels of the second.
    void Begin(tests::Player::Setup setup = {}) {
        // The scenario and the scale override those of the given setup, so callers choose other
        // things, such as the language or the device.
        setup.Scenario = "book-story-chapter";
        setup.Scale = 0.5f;
        Game = std::make_unique<tests::Tour>(setup);
        Game->Take({"screen=gallery_screen", "for=BookStoryBanner", "wait=1"});
        Sent = std::make_unique<tests::SentEvents>(*Game);
    }

    void Take(const Words& steps) { Game->Take(steps); }
    void OpenBook() { Take({"tap=BookStoryBanner", "book"}); }
    BookStoryEvent& Book() { return tests::book::Running(*Game); }
    std::string Read(const std::string& path) { return tests::Player::ReadableText(*Game->Find(path)); }
    std::string ShownPage() { return Read("Page/Heading/Counter"); }
    // A faded arrow may still be in the tree, so its opacity decides too.
    bool HasArrowForMore() {
        const Node* arrow = Game->TryFind("Story/More");
        return arrow && arrow->Get<Image>()->Alpha() > 0;
    }
    Words Reports(const std::string& prefix, const Words& values) {
        return events::TakeReportValues(*Sent, "book", prefix, values);
    }

    // Returns the numbers on the covers that are left, and then the chain: "v" is a solved level, and "*" the current one.
    std::string PageInProgress() {
        // Follows the order in which the tour lists the shown nodes, and looks at the current page
        // alone, leaving out the facing page and a turning leaf.
        std::string text;
        for (const Node* node : Game->Shown()) {
            if (!node->IsInside(Game->Find("Pages/Page"))) continue;
            const auto has = [node](const char* end) { return tests::Player::HasPathEnd(*node, end); };
            if (has("Number/Text") || has("Locked/Number")) text += tests::Player::ReadableText(*node) + " ";
            if (has("Current/Number")) text += tests::Player::ReadableText(*node) + "* ";
            if (has("Finished")) text += "v ";
            if (has("Chain/Before") || has("Chain/After")) text += node->Name() + " ";
        }
        return text;
    }

    // Declared in this order so that Sent, which was built on the tour, is destroyed before it.
    std::unique_ptr<tests::Tour> Game;
    std::unique_ptr<tests::SentEvents> Sent;
};

TEST_F(BookScreenTest, ATapOnTheBannerIsReportedBeforeTheBookOpens) {
    Begin();
    // Drops what the start has reported, so that the list below begins with the tap.
    Sent->Take();
    OpenBook();
    EXPECT_THAT(Reports("lo_", {"name"}),
                ElementsAre("lo_onboarding", "lo_banner_click", "lo_screen", "lo_onboarding"));
}

// ---- Turning pages ----

TEST_F(BookScreenTest, ASwipeTurnsThePageTheWayThatTheLanguageIsRead) {
    for (const std::string language : {"en", "ar"}) {
        // Ends the old game first. Begin alone would build the new one while the old one still
        // exists.
        Game.reset();
        Begin({.Languages = {language}});
        OpenBook();
        // Arabic is read from right to left, so the same drag has the opposite meaning there.
        const std::string onwards = language == "en" ? "drag=0.7,0.45:0.3,0.42" : "drag=0.3,0.45:0.7,0.42";
        const std::string back = language == "en" ? "drag=0.3,0.45:0.7,0.45" : "drag=0.7,0.45:0.3,0.45";
        Words pages;
        // Starting from page 2, the second drag onwards and the last one back find no page to turn
        // to. The slanted fourth drag turns nothing in either language.
        for (const std::string& drag : {onwards, onwards, back, std::string("drag=0.3,0.6:0.6,0.4"), back, back}) {
            Take({drag, "book"});
            pages.push_back(ShownPage());
        }
        EXPECT_THAT(pages, ElementsAre("3/3", "3/3", "2/3", "2/3", "1/3", "1/3")) << language;
        EXPECT_THAT(Reports("", {"action"}), testing::IsSupersetOf({"next", "previous", "previous"}));
    }
    EXPECT_FALSE(HasArrowForMore()) << "the whole story is in sight";
}

TEST_F(BookScreenTest, TheLeafFollowsTheFingerAndFallsBackIfItChangesItsMind) {
    Begin();
    OpenBook();
    Take({"hold=0.85,0.5", "carry=0.6,0.5"});
    // Remembers where the leaf is under the first position of the finger, to show that it moves on
    // with the second.
    const float corner = Game->Place(Game->Find("Leaf/Back")).x;
    EXPECT_EQ(ShownPage(), "3/3") << "below the leaf";
    Take({"carry=0.3,0.5"});
    EXPECT_LT(Game->Place(Game->Find("Leaf/Back")).x, corner);

    // Brought back almost to where it was picked up, the leaf falls back on release, and the page
    // from before is shown again.
    Take({"carry=0.84,0.6", "release", "book", "absent=Turning"});
    EXPECT_EQ(ShownPage(), "2/3");
    EXPECT_EQ(Read("Play/Label"), "Play");
}

TEST_F(BookScreenTest, OverAStoryADragScrollsItOrTurnsItsPageByItsDirection) {
    Begin({.Languages = {"de"}});
    OpenBook();
    Take({"tap=Content/Previous", "book"});
    // The rest means something only if the story is longer than its window.
    ASSERT_TRUE(HasArrowForMore());
    const Vec2 story = Game->Place(Game->Find("Story/Scroll"));
    // Mostly vertical, so it scrolls in spite of the small sideways part. It reaches the end of
    // the story, where the position is 0 and the arrow goes.
    Game->Drag(story, story + Vec2(20, 200));
    Take({"wait=1", "book"});
    EXPECT_EQ(ShownPage(), "1/3");
    EXPECT_NEAR(Game->Find("Story/Scroll")->Get<ScrollView>()->Position().y, 0, 0.02);
    EXPECT_FALSE(HasArrowForMore());

    Game->Drag(story, story - Vec2(150, 0));  // the story goes away under the finger
    Take({"book"});
    EXPECT_EQ(ShownPage(), "2/3");
}

TEST_F(BookScreenTest, ATurnTakesNoInputAndOneThatIsCutShortLeavesTheBookWorking) {
    Begin();
    OpenBook();
    // Both touches fall into the turn and must neither stop it nor start another. Going back then
    // leaves the book in the middle of it.
    Take({"tap=Content/Next", "touch=Content/Back", "touch=Content/Previous", "expect=Turning", "back"});
    // The reopened book has to turn pages as usual, which shows that nothing of the interrupted
    // turn was left behind.
    Take(
        {"screen=gallery_screen", "tap=BookStoryBanner", "book", "tap=Content/Previous", "wait=0.4", "expect=Turning"});
    Take({"book", "absent=Content/Previous"});
    EXPECT_EQ(ShownPage(), "1/3");
    EXPECT_EQ(Read("Play/Label"), "To my chapter");
}

// ---- Progress ----

TEST_F(BookScreenTest, AFinishedChapterIsToldAndLeadsOnlyOnwards) {
    Begin();
    OpenBook();
    // Two levels of this chapter are solved, the third is current, and the covers 3, 4 and 5 are
    // still on the picture.
    EXPECT_EQ(PageInProgress(), "v v 3* 4 5 3 4 5 ");
    // The progress has to come while the book is closed, hence the way back to the gallery. Two
    // more levels make four, which leaves one cover.
    Take({"back", "screen=gallery_screen", "book-gain=2"});
    OpenBook();
    EXPECT_EQ(PageInProgress(), "v v v v 5* 5 ");
    Take({"expect=Separator/Passed#4", "absent=Separator/Passed#5"});

    Take({"back", "screen=gallery_screen", "book-gain=1"});
    OpenBook();
    EXPECT_THAT(Read("Content/Text"), testing::HasSubstr("lighthouse"));
    // With its fifth level the chapter is finished. A swipe back returns from the story to the
    // picture, from where the button leads to the next chapter.
    Take({"drag=0.3,0.6:0.7,0.6", "book", "absent=Content/Previous", "reads=Play/Label:Next chapter"});
    EXPECT_EQ(ShownPage(), "2/3");
    Take({"tap=Content/Play", "book", "reads=Play/Label:Play", "absent=Content/Next", "expect=Content/Previous"});
    EXPECT_EQ(ShownPage(), "3/3");
    EXPECT_THAT(Reports("", {"action"}), testing::Contains("to_next"));
}

TEST_F(BookScreenTest, AKillDuringTheLastAnimationLosesOnlyTheAnimation) {
    Begin();
    // The book lacks eight levels: three of this chapter and five of the last. Seven leave one to
    // be won by really playing it.
    Take({"book-gain=7"});
    OpenBook();
    Take({"tap=Content/Play", "level", "tap=Continue", "screen=win_screen", "wait=3", "tap=Next"});
    // Killed while the final animation runs. The reward must already be saved, since it has to
    // appear after the restart.
    Take({"screen=events_bookstory", "wait=1", "kill", "screen=events_reward_common", "for=Picture/Award"});
    Take({"tap=Panel/Button", "reads=Picture/Counter:+3", "tap=Panel/Button", "reads=Active/Play:Read"});
    OpenBook();
    // The finished book opens at its first page as something to read, with neither the button to
    // play nor the reward a second time.
    Take({"wait=0.5", "absent=Content/Play", "absent=Panel/Button", "expect=Page/Main/Story"});
    EXPECT_EQ(ShownPage(), "1/3");
}

TEST_F(BookScreenTest, QuillsAreSpentAtOnceAndCountedOnTheirWayToThePage) {
    Begin();
    Take({"book-of=quills", "book-gain=61", "reads=Active/Currency:64", "tap=BookStoryBanner", "for=Content/Wallet"});
    // The wallet is already empty while the label still shows the old amount, so the animation
    // only retells a finished payment and closing the book can't lose it.
    EXPECT_EQ(Book().Wallet().Balance(), 0u);
    EXPECT_EQ(Read("Wallet/Label"), "64");
    // 64 quills pay the first chapter's 50 and leave 14 for the second, which is why the next page
    // counts 14/50 and its lowest cover left is 20.
    Take({"reads=Wallet/Label:0", "reads=Page/Main/Paid/Count:50/50", "book"});
    EXPECT_EQ(ShownPage(), "2/3");
    EXPECT_EQ(Read("Page/Main/Paid/Count"), "14/50");
    EXPECT_EQ(PageInProgress(), "20 30 40 50 ");
}

TEST_F(BookScreenTest, ABookOfPointsShowsThoseOfTheCurrentStepAfterItsAnimation) {
    Begin();
    Take({"book-of=points", "book-gain=70"});
    OpenBook();
    EXPECT_EQ(Read("Page/Main/Points/Text"), "Points: 70/100");
    // 70 and 55 are 125 points: one whole step of 100, and 25 towards the next.
    Take({"back", "screen=gallery_screen", "book-gain=55"});
    OpenBook();
    EXPECT_EQ(Read("Page/Main/Points/Text"), "Points: 25/100");
}

// ---- What may go wrong ----

TEST_F(BookScreenTest, ABalanceWithAChapterThatHasNoPictureOpensAnAlert) {
    Begin();
    // Four chapters are one more than the shipped book has pictures for.
    tests::book::Replace(*Game, LevelsMode::AnyLevel, events::SampleBookSegment(4));
    Take({"tap=BookStoryBanner", "for=Something went wrong", "absent=Book/Pages"});
    Take({"sent=\"balance\""});
}

TEST_F(BookScreenTest, AChapterWithoutItsStoryKeepsTheBookShut) {
    Begin();
    events::LocalizationKeysSwapDictionary swaps;
    // Points the third chapter's text at a key that has no translation.
    swaps.Items = {{"um_book_story_text_3", "um_book_nothing"}};
    Book().Texts().SetSwaps(swaps);
    Take({"tap=BookStoryBanner", "for=Something went wrong", "absent=Book/Pages", "sent=um_book_story_text_3"});
}

TEST_F(BookScreenTest, ABookWithoutAnAwardShowsItsRewardsAlone) {
    Begin();
    events::MasterConfigEvent config = Book().Config();
    // Changes the running event's configuration in place, so its progress stays.
    config.Awards.clear();
    Book().UpdateConfig(config);
    // Three levels and five more finish the book, which makes the reward popup due.
    Take({"book-gain=8"});
    ASSERT_TRUE(events::EventTypeUi::Of(Book()).TryShowPopup({}));
    Take({"reads=Picture/Counter:+3", "absent=Picture/Award"});
    EXPECT_FALSE(events::EventTypeUi::Of(Book()).OpenTutorial(Book(), 0, {})) << "over another of its popups";
}

TEST_F(BookScreenTest, TheEndOfItsTimeLeavesTheReaderAloneUntilTheGallery) {
    Begin();
    OpenBook();
    // One second past the end, so that the event is over and not just at its limit.
    Game->Skip(Book().FinishDate() - events::LocalNowUnix() + 1);
    // The timer disappears, but the reader stays in the book. The closing popup waits for the way
    // back to the gallery.
    Take({"gone=Content/Timer", "wait=2", "screen=events_bookstory", "back", "screen=events_finish_common"});
    Take({"for=The book has closed for now. Juniper and Pip will be back soon.", "tap=Panel/Ok",
          "gone=BookStoryBanner"});
}

TEST_F(BookScreenTest, TheBookFitsEveryDeviceAndATabletThatIsTurned) {
    for (const std::string device : {"phone-16-9", "tablet"}) {
        Game.reset();
        SCOPED_TRACE(device);
        Begin({.Device = device});
        OpenBook();
        // The device is turned after each pass, so the second one measures the other orientation.
        for (int turns = 0; turns < 2; ++turns, Take({"turn", "wait=0.5"})) {
            const Area page = Game->Bounds(Game->Find("Pages/Page")), play = Game->Bounds(Game->Find("Content/Play"));
            SCOPED_TRACE(turns);
            EXPECT_GT(page.x, 0);
            EXPECT_LT(page.MaxX(), Game->ScreenSize().x);
            // Heights grow upwards: the page lies below the timer and above the button, with no
            // overlap.
            EXPECT_LT(page.MaxY(), Game->Bounds(Game->Find("Content/Timer")).y);
            EXPECT_GT(page.y, play.MaxY());
            EXPECT_GT(play.y, 0);
            const bool showsBothPages = Game->ScreenSize().x > Game->ScreenSize().y;
            // Lying on its side, the screen has room for both pages. Upright, the left one begins
            // beyond the screen's edge.
            EXPECT_EQ(Game->Bounds(Game->Find("Pages/Left")).x > 0, showsBothPages);
        }
    }
}

// ---- For other hosts ----

TEST_F(BookScreenTest, EachTypeOfPromoHasItsLookAndItsWayOut) {
    using enum events::PromoPopupType;
    Begin();
    events::EventTypeUi& screens = events::EventTypeUi::Of(Book());
    for (const auto& [type, hasTimer, wayOut] : {std::tuple{Default, true, "Buttons/Ok"},
                                                 {DefaultWithCloseButton, true, "Panel/Close"},
                                                 {WithGradient, false, "Buttons/Ok"},
                                                 {WithGradientAndCloseButton, false, "Panel/Close"}}) {
        // The type is changed in the running book's own data, so one game can go through the four
        // looks.
        Book().GetResourcesData()->PromoPopupType = type;
        ASSERT_TRUE(screens.OpenPromoPopup(Book(), {}));
        Take({"for=Buttons/Play", "wait=0.5"});
        EXPECT_EQ(Game->TryFind("Panel/Timer") != nullptr, hasTimer);
        Take({std::string("tap=") + wayOut, "gone=Buttons/Play", "wait=0.2"});
    }
    Book().GetResourcesData()->PromoPopupType = None;
    EXPECT_FALSE(screens.OpenPromoPopup(Book(), {}));
    // Opening and closing them must not have raised an error that the game caught and reported.
    EXPECT_THAT(Sent->Take("game_handled"), testing::IsEmpty());
}

TEST_F(BookScreenTest, TheCardPlaysTheLastStepAndGoesOnToTheNextChapterOrTheEnd) {
    Begin();
    // Two solved levels and three more finish the chapter. The card starts one step earlier, at
    // 4/5, so that the last step can be seen arriving.
    Take({"book-cards=progress", "book-gain=3", "win-screen=1:Progression", "reads=Chapter/Count:4/5"});
    Take({"for=Segment/Flying", "for=Button/News", "reads=NextChapter/Count:0/5", "gone=Face/Chapter"});
    // The reported progress counts across the chapters: two finished ones of five steps are 10.
    EXPECT_THAT(Reports("lo_widget", {"type", "progress"}), ElementsAre("progress 10"));
    Take({"wait=1", "tap=Header/Button", "book", "back", "screen=win_screen", "wait=1", "tap=Next",
          "screen=gallery_screen"});

    Take({"book-gain=5", "win-screen=2:Progression", "reads=Chapter/Count:4/5", "for=Completed/Check"});
    EXPECT_FALSE(Book().CanShowWidget()) << "a won book has no more news";
}

TEST_F(BookScreenTest, ALockThatWasSeenAtZeroOpensBeforeThePlayersEyes) {
    Begin();
    Take({"book-cards=progress", "book-lock=0:6"});
    // Asking for the cards while the count is 0 stands for the player having seen the lock.
    const auto cards = Book().Controller().GetFeature<events::IEventTypeFeatureWinScreenWidgets>()->GetWidgetsList(0);
    ASSERT_EQ(cards.size(), 1u);
    Take({"book-count=6"});
    // Reaching the target must leave the flag unset, or the opening of the lock would count as
    // already shown.
    EXPECT_FALSE(Book().HasFlag(events::EventFlag::GradualAnimationShown));
}

TEST_F(BookScreenTest, TheProgressOfALockedBookIsNotReportedUntilItOpens) {
    Begin();
    Take({"book-lock=0:6"});
    Sent->Take();
    ASSERT_TRUE(events::EventTypeUi::Of(Book()).TryOpenGradualLaunchLockedPopup(Book(), {}));
    // A missing parameter leaves no trace in the values, so the type standing alone proves that no
    // source of progress was reported.
    EXPECT_THAT(Reports("lo_screen", {"type", "lo_progress_source"}), ElementsAre("g_locked_popup"));
    Take({"wait=0.5", "tap=Panel/Ok", "book-count=6", "tap=Play", "board", "back", "screen=gallery_screen", "wait=1"});
    EXPECT_THAT(Reports("lo_show_banner", {"mode", "lo_progress_source"}), testing::Contains("active unique_levels"));
}

TEST_F(BookScreenTest, AnAlertNeverCoversAnotherPopupOfTheBook) {
    Begin();
    events::EventTypeUi& screens = events::EventTypeUi::Of(Book());
    // Puts one popup of the book on screen, so that the alert finds the place taken and has to
    // refuse.
    ASSERT_TRUE(screens.OpenFinishPopupLose(Book(), {}));
    EXPECT_FALSE(screens.ShowAlert(Book(), {.Type = events::EventsAlertPopupType::SomethingWrong}));
}

TEST_F(BookScreenTest, TheCardOfPointsCountsUpAndHasAGiftForAWholeStep) {
    Begin();
    Take({"book-of=points", "book-cards=progress", "book-gain=25", "win-screen=1:Progression"});
    // 25 of 100 points finish no step, so the card counts up without any news or gift.
    Take({"reads=Step/Title:25/100 points", "wait=2", "absent=Button/News", "tap=Next", "screen=gallery_screen"});
    // The 75 points complete the step. The card counts from 25 to 100 and then begins the next
    // step at 0.
    Take({"book-gain=75", "win-screen=2:Progression", "reads=Step/Title:25/100 points",
          "reads=Step/Title:100/100 points"});
    Take({"reads=Step/Steps:Steps: 1 of 6", "reads=Step/Title:0/100 points", "for=Button/News", "for=Face/Gift"});
}

TEST_F(BookScreenTest, EachNewPieceIsAnnouncedOnceOverTheLevel) {
    Begin();
    // 310 points are three steps of 100 and 10 over. As the second opens no piece, two pieces
    // remain to be announced.
    Take({"book-of=points", "book-gain=310", "for=BookStoryBanner"});  // the second step opens no piece
    const Ref notice =
        App()
            .GetAssets()
            .Get<Template>("events/book-notice")
            ->Instantiate<events::StepNotice>(Game->Find("BookStoryBanner")->GetInParents<Canvas>()->GetNode());
    // The callback belongs to the whole series: it runs once, although two announcements are shown
    // and reported.
    int completions = 0;
    ASSERT_TRUE(notice->TryStartAnimation([&] { ++completions; }));
    Take({"reads=Reached/Text:Steps: 0 of 6", "reads=Reached/Text:Steps: 2 of 6", "gone=StepNotice"});
    EXPECT_EQ(completions, 1);
    EXPECT_THAT(Reports("lo_widget", {"type"}), ElementsAre("dynamic_progress", "dynamic_progress"));
    // With both pieces announced there is nothing left to start.
    EXPECT_FALSE(notice->TryStartAnimation({}));
}

}  // namespace
}  // namespace vellicor::bookstory
