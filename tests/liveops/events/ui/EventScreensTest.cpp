// The banner, cards and popups of the kit, as water sort uses them.

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/ui/EventBanner.h"
#include "liveops/events/kit/ui/EventCardContent.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/banners/ClientEventsBannersController.h"
#include "liveops/events/ui/banners/SubControllerBannersAdapter.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "tests/liveops/events/ui/EventUiTest.h"
#include "tests/liveops/events/ui/SampleLock.h"
#include "tests/support/Puzzler.h"
#include "ui/cards/JexoBaseWidgetController.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::tests {
namespace {

using events::EventFlag;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using ui::banners::BannerState;

// Starts the game with a water sort event and keeps hold of that event for the tests. Helpers show
// its card or its banner outside the usual screens, so that a test decides when they get focus or
// input.
struct EventScreensTest : EventUiTest {
    static constexpr uint32_t Type = events::EventTypeIds::WaterSortId;

    std::shared_ptr<watersort::WaterSortEvent> Sort;

    // The optional action goes to the base fixture and replaces how the game begins. The event is
    // read only after its banner has appeared, and the analytics sent up to then are dropped so
    // that tests see just their own.
    explicit EventScreensTest(Action begin = {}) : EventUiTest("water-sort", std::move(begin)) {
        Game.WaitFor("WaterSortBanner");
        Sort = Controller().Events().at(0);
        Game.Seconds(2);
        Sent.Take();
    }
    void TearDown() override {
        // The fixture shares ownership of the event. Letting go before the base tears down keeps
        // this pointer from prolonging its life beyond the game.
        Sort = nullptr;
        EventUiTest::TearDown();
    }

    static watersort::WaterSortController& Controller() { return *watersort::WaterSortController::Instance(); }
    static events::SubControllerPublicApi& Api() { return events::EventsController::Instance()->PublicApi(); }

    // Returns the one card that the win screen would get, or null.
    static std::shared_ptr<ui::cards::JexoBaseWidgetData> CardData() {
        // Data of another type also gives null, through the cast, just as an empty list does.
        const auto cards = Api().Ui.GetWinScreenWidgetsList(0);
        return cards.empty() ? nullptr : std::dynamic_pointer_cast<ui::cards::JexoBaseWidgetData>(cards.at(0)->Data);
    }
    static ui::cards::JexoBaseWidgetController* ShowCard() {
        auto* card = Show("cards/Card")->Get<ui::cards::JexoBaseWidgetController>();
        // The data is requested anew for each card, so the card reflects the event at the moment
        // of the call. Showing comes after the data is set and the card is subscribed.
        card->Initialize(CardData());
        card->Subscribe();
        card->Show();
        return card;
    }

    // A screen without a carousel. Its holders are named after their events.
    events::ClientEventsBannersController* ShowInHolders() {
        auto* screen = Show("events/label")->Add<events::ClientEventsBannersController>();
        // Runs for a banner that needs a place and puts a new holder on the screen. The event id
        // in the name is what lets tests find it, for example "Holder77".
        screen->Initialize([](const events::BannerRequestMeta& banner) {
            Node* holder = Show("events/banner-holder");
            holder->SetName("Holder" + std::to_string(banner.EventId));
            return holder->Get<events::IBannerHolder>();
        });
        // The screen is shown but not subscribed. Tests that need it to take input call
        // OnSubscribe themselves.
        screen->OnShow(false);
        return screen;
    }
    // Searches again on every call, so the result is null once the holder has been removed. Do not
    // keep the pointer across a step that may destroy it.
    Node* HolderOfTheEvent() { return Windows().GetNode()->Find("Holder" + std::to_string(Sort->EventId())); }
};

// The shipped game leaves the promo popup off.
void BeginGameWithPromos() {
    desktop::Launch(desktop::Scenario::Load(Player::BuiltAssets(), "water-sort"));
    ProjectContext::AddCallback<adapters::EventTypes>([](Ref<adapters::EventTypes> types) {
        // The table is cut down to the water sort row, and that row gets a factory whose setup
        // turns the promo popup on for every event.
        types->Rows = {types->Of(EventScreensTest::Type)};
        types->Rows[0].Create = [](IContext& services) {
            using Settings = watersort::WaterSortSettingsScriptable;
            events::KitSetup setup = adapters::KitSetupWithVideosOf(services);
            setup.PromoPopupShowMode = events::PromoPopupShowMode::EveryEvent;
            return std::make_shared<watersort::WaterSortController>(
                watersort::WaterSortControllerInitializationData{ShippedAsset<Settings>(Settings::Shipped), {}, setup});
        };
    });
}

// The event is locked at 4 of 6, and has a promo popup that was not shown yet.
struct LockedEventScreensTest : EventScreensTest {
    // Created after the base constructor has run, so the game is already up and the event unlocked
    // until the constructor body applies the lock.
    std::shared_ptr<SampleLock> Lock = std::make_shared<SampleLock>();

    LockedEventScreensTest() : EventScreensTest(BeginGameWithPromos) {
        EXPECT_EQ(Top(), "g_promo_popup");
        Lock->Lock(*Sort, 4, 6);
        // Showing the promo at the start has used it up. Clearing the flag makes the promo due
        // again, which the unlock tests depend on.
        Sort->Meta().ClearFlag(EventFlag::PromoPopupShown);
        Press("");
        // The player has last seen 3 while the progress is 4. This gap of one is the news that
        // banners, popups and cards have to show.
        Remember(3);
        Sent.Take();
    }

    void MeetTheConditions() { Lock->Reach(6); }
    // Shown values are kept by condition id, apart from the real progress, so changing one leaves
    // the lock itself as it was.
    void Remember(uint32_t shown) { (*Sort->GradualShownValues())[Sort->Gradual().Condition().ConditionId] = shown; }
};

// ---- The lock ----

TEST_F(LockedEventScreensTest, TheSliderCatchesUpOnceTheBannerHasTheFocus) {
    Remember(1);
    ShowInHolders();
    const Node* pill = HolderOfTheEvent()->GetInChildren<ui::banners::LockedBannerLook>()->Pill->GetNode();
    Game.Seconds(1);
    // A second has passed and the slider still shows the old value: without focus it does not
    // move.
    EXPECT_EQ(ReadLabel(pill), "1/6");

    HolderOfTheEvent()->Get<events::SimpleBannerHolder>()->SetFocus(true);
    // The new value counts as shown as soon as the focus arrives, before the slider has finished
    // moving from 1 to 4.
    EXPECT_EQ(Sort->Gradual().ShownValue(), 4u);
    Game.Seconds(0.6);
    EXPECT_EQ(ReadLabel(pill), "4/6");
    EXPECT_NEAR(pill->GetInChildren<ui::FillBar>()->Fraction(), 4 / 6.f, 0.001);
}

TEST_F(LockedEventScreensTest, ATapExplainsTheLockFromWhereThePlayerLastSawIt) {
    Press("WaterSortBanner");
    EXPECT_EQ(Top(), "g_locked_popup");
    EXPECT_TRUE(Game.TryFind("The garden opens once you have finished 6 pictures."));
    EXPECT_EQ(ReadLabel(Game.Find("Panel/Progress")), "4/6");
    // The label already gives the real 4/6, but the bar starts from the remembered 3 of 6, which
    // is 0.5.
    EXPECT_EQ(Game.Find("Panel/Progress/Slider")->Get<ui::FillBar>()->Fraction(), 0.5f);
    EXPECT_EQ(Sort->Gradual().ShownValue(), 4u);
    EXPECT_THAT(Sent.Take("lo_"), ElementsAre(HasSubstr("lo_onboarding"), HasSubstr("lo_screen"),
                                              AllOf(HasSubstr("lo_banner"), HasSubstr("\"mode\":\"locked\""))));
}

TEST_F(LockedEventScreensTest, TheUnlockPlaysOnceAndOwesThePromoUntilTheBannerTakesInput) {
    // The target is reached before the screen is shown, so the banner appears with its unlock
    // still to be played.
    MeetTheConditions();
    auto* screen = ShowInHolders();
    auto* holder = HolderOfTheEvent()->Get<events::SimpleBannerHolder>();
    auto* banner = holder->GetInChildren<events::EventBanner>();
    // Analytics call the banner active from the start, although it is drawn as locked until the
    // animation ends.
    EXPECT_THAT(Sent.Take("lo_show_banner"), ElementsAre(HasSubstr("\"active\"")));

    holder->SetFocus(true);
    // The animation ends between 1.3 and 1.5 seconds after the first focus. Had the change of
    // focus restarted it, the banner would still be locked after the further 0.2 seconds.
    Game.Seconds(1.3);
    holder->SetFocus(false);
    holder->SetFocus(true);  // it does not begin again
    EXPECT_EQ(banner->CurrentState(), BannerState::Locked);
    EXPECT_EQ(ReadLabel(banner->GetNode()->Find("Locked/Progress")), "6/6");
    // The flag is set when the animation ends, not when it begins.
    EXPECT_FALSE(Sort->HasFlag(EventFlag::GradualBannerAnimationShown));
    Game.Seconds(0.2);
    EXPECT_EQ(banner->CurrentState(), BannerState::Active);
    EXPECT_FALSE(banner->GetNode()->Find("Locked")->ActiveSelf());
    EXPECT_TRUE(Sort->HasFlag(EventFlag::GradualBannerAnimationShown));

    Game.Seconds(1);
    // The promo is due by now, but the screen takes no input yet, so it must wait. One frame after
    // OnSubscribe it opens.
    EXPECT_EQ(Top(), "gallery_screen");
    screen->OnSubscribe();
    Game.Frames(1);
    EXPECT_EQ(Top(), "g_promo_popup");

    Game.Seconds(0.6);
    Press("Buttons/Play");
    EXPECT_THAT(Sent.Take("lo_screen"),
                testing::Contains(AllOf(HasSubstr("g_event_screen"), HasSubstr("g_promo_popup"))));
}

TEST_F(LockedEventScreensTest, ALockWhoseConditionsHaveGoneIsNotShown) {
    MeetTheConditions();
    // Once the lock has been stopped there is nothing left to unlock, so the banner is active at
    // once, with no animation and no need for focus.
    Sort->Gradual().Stop();
    ShowInHolders();
    EXPECT_EQ(HolderOfTheEvent()->GetInChildren<events::EventBanner>()->CurrentState(), BannerState::Active);
}

TEST_F(LockedEventScreensTest, AnUnlockThatIsCutShortCountsAsSeen) {
    MeetTheConditions();
    ShowInHolders();
    HolderOfTheEvent()->Get<events::SimpleBannerHolder>()->SetFocus(true);
    // Half a second is well inside the animation, so the holder is destroyed in the middle of it.
    // The flag is set all the same, and the event itself carries on.
    Game.Seconds(0.5);
    HolderOfTheEvent()->DestroyNow();
    EXPECT_TRUE(Sort->HasFlag(EventFlag::GradualBannerAnimationShown));
    EXPECT_FALSE(Sort->IsTerminated());
}

TEST_F(LockedEventScreensTest, TheLockGetsACardOfItsOwnOnlyWhileItHasNews) {
    using enum ui::cards::WidgetSelectionHelper::WidgetType;
    Api().Ui.SetupWidgetLogic({{.WidgetProviderMode = ui::cards::WidgetProviderMode::CheckEventProgress}});
    // Returns the type the card had before its animation ran. Playing the animation matters,
    // because it is what turns news into something already seen and so changes the type of the
    // next card.
    const auto playCard = [this] {
        auto* card = ShowCard();
        const auto type = card->Data->AdditionalData.WidgetType;
        card->LaunchAnimation({});
        Game.Seconds(2.5);
        return type;
    };

    EXPECT_EQ(CardData()->ButtonData, nullptr);
    // The step from 3 to 4 is news and brings the locked card. After it has been played nothing is
    // new, so the next card is the promo.
    EXPECT_EQ(playCard(), Locked);
    EXPECT_EQ(playCard(), Promo);
    const auto lockedPromo = CardData();
    lockedPromo->ButtonData->Click(*lockedPromo);
    // Both widget events say "locked", even though the card that was clicked is of the promo type.
    EXPECT_THAT(Sent.Take("lo_widget"), ElementsAre(HasSubstr("locked"), HasSubstr("locked")));

    MeetTheConditions();
    // Reaching the target is news again and is worth one more locked card.
    EXPECT_EQ(playCard(), Locked);
    EXPECT_EQ(playCard(), Promo);
    // The card's animation does not use up the banner's: the banner still has its own unlock to
    // play.
    EXPECT_FALSE(Sort->HasFlag(EventFlag::GradualBannerAnimationShown));
    // Spending from the wallet is what moves the card on from promo to progress.
    ASSERT_TRUE(Sort->Wallet().TrySpend(1));
    EXPECT_EQ(playCard(), Progress);
}

TEST_F(LockedEventScreensTest, ATargetOfZeroLeavesTheSlidersEmpty) {
    // Progress divided by a target of zero has no usable value. The banner and the popup must both
    // show an empty bar instead.
    Lock->Condition.TargetValue = 0;
    ShowInHolders();
    EXPECT_EQ(HolderOfTheEvent()->GetInChildren<ui::banners::LockedBannerLook>()->Slider->Fraction(), 0);
    ASSERT_TRUE(Controller().Ui().TryOpenGradualLaunchLockedPopup(*Sort, {}));
    Game.Seconds(0.6);
    EXPECT_EQ(Game.Find("Panel/Progress/Slider")->Get<ui::FillBar>()->Fraction(), 0);
}

// ---- The running event ----

TEST_F(EventScreensTest, TheBannerFollowsTheBalanceAndShrinksItsTopRowToFit) {
    Sort->Wallet().Set(1550);
    // 1550 is shortened to 1.5K, not rounded up to 1.6K, so the label does not promise more than
    // there is.
    EXPECT_EQ(ReadLabel(Game.Find("Active/Currency")), "1.5K");

    ShowInHolders();
    const Node* countdown = HolderOfTheEvent()->GetInChildren<events::EventCountdown>()->GetNode();
    EXPECT_EQ(countdown->Scale().x, 1);
    // At this width the countdown and the balance no longer fit side by side. Two frames give the
    // layout time to react, after which the countdown must be smaller and clear of the balance.
    HolderOfTheEvent()->GetRectangle()->SetWidth(120);
    Game.Frames(2);
    const Node* currency = countdown->Parent()->Find("Active/Currency");
    EXPECT_LT(countdown->Scale().x, 1);
    EXPECT_FALSE(Game.Bounds(countdown).Overlaps(Game.Bounds(currency)));
}

TEST_F(EventScreensTest, AnEventThatHasTimedOutOffersNothingButItsLastPopup) {
    Game.Skip(6 * 24 * 3600);
    // Losing and regaining focus after the skip stands for a player who comes back to the game
    // days later.
    Game.SetFocus(false);
    Game.SetFocus(true);
    Game.WaitForScreen("g_event_time_over");
    Game.Seconds(1.5);
    EXPECT_TRUE(Game.TryFind("Active/Done"));
    EXPECT_FALSE(Game.TryFind("Active/Play") || Game.TryFind("WaterSortBanner/Countdown"));
    // The card, the wallet and the event screen are all withheld, even while the popup about the
    // end is still open.
    EXPECT_EQ(CardData(), nullptr);
    EXPECT_TRUE(Api().Ui.GetWalletsList(0).empty());
    EXPECT_FALSE(Api().Ui.OpenEventScreen(Type, Sort->EventId(), "test"));

    Press("Panel/Ok");
    Game.Seconds(2);
    // Closing the last popup is what ends the event for good, and its banner leaves the gallery
    // with it.
    EXPECT_TRUE(Sort->IsTerminated());
    EXPECT_FALSE(Game.TryFind("WaterSortBanner"));
}

TEST_F(EventScreensTest, TheProgressCardShowsTheStagesThatAreDoneAndGoesWithItsEvent) {
    Sort->Data().CurrentStage = 3;
    auto* card = ShowCard();
    EXPECT_TRUE(Game.TryFind("Stage 3/5"));
    // Stage 3 is the one being played, so two of five are done and the bar stands at 2 / 5 = 0.4.
    EXPECT_FLOAT_EQ(card->GetInChildren<ui::FillBar>()->Fraction(), 0.4f);

    card->OnHide.AddCall(card, Note("hidden"));
    // The card's data is kept beyond the card itself, to check that a click on stale data sends
    // nothing once the event has retired.
    const auto data = card->Data;
    Sort->Lifecycle().RetireQuietly();
    EXPECT_THAT(Journal, ElementsAre("hidden"));
    Sent.Take();
    data->ButtonData->Click(*data);
    EXPECT_TRUE(Sent.Take("lo_widget").empty());
}

TEST_F(EventScreensTest, OnTheWinScreenOnlyAWinPopsUpAndOnlyOnce) {
    Sort->RequestStartLevel();
    Game.WaitForScreen("game_screen");
    Puzzler(Game).PlayLevel();
    Game.TapOnceStill("Continue");
    Game.TapOnceStill("Collect");
    Game.WaitForScreen("win_screen");
    Game.Seconds(2);
    // A running event does not pop up here, and neither does one that ran out of time without a
    // win. Their callbacks must not run either, which the later check for a lone "won" confirms.
    EXPECT_FALSE(Api().Ui.TryShowPopupOnWinScreen(Note("running")));
    Game.Skip(5 * 24 * 3600);
    Game.SetFocus(false);
    Game.SetFocus(true);
    Game.Seconds(1);
    ASSERT_TRUE(Sort->IsFinished());
    EXPECT_FALSE(Api().Ui.TryShowPopupOnWinScreen(Note("lost")));

    // Completing the event turns its end into a win, and now the reward popup may open.
    Sort->Lifecycle().OnCompleted();
    ASSERT_TRUE(Api().Ui.TryShowPopupOnWinScreen(Note("won")));
    Game.Seconds(1);
    EXPECT_EQ(Top(), "g_event_reward");
    Press("Panel/Button");
    EXPECT_THAT(Journal, ElementsAre("won"));
    EXPECT_EQ(Top(), "win_screen");
    // The reward is offered once. A second request is refused although the event is still there.
    EXPECT_FALSE(Api().Ui.TryShowPopupOnWinScreen(Note("again")));
    EXPECT_FALSE(Sort->IsTerminated()) << "it goes when its banner has been seen";
}

TEST_F(EventScreensTest, BeforeTheWinScreenTheEventsScreenOpensAndSaysWhenItHasAppeared) {
    ASSERT_TRUE(Controller().Ui().TryOpenEventScreenFromPreWin(*Sort, Note("appeared")));
    // The callback comes first and the tutorial is awaited after it, so "appeared" belongs to the
    // event screen.
    Game.WaitUntil("the screen", [this] { return !Journal.empty(); });
    Game.WaitForScreen("g_event_tutorial");
    EXPECT_THAT(Journal, ElementsAre("appeared"));
    EXPECT_THAT(Sent.Take("lo_screen"), testing::Contains(AllOf(HasSubstr("g_event_screen"), HasSubstr("ge_screen"))));
}

TEST_F(EventScreensTest, AnIncomeIsOfferedOnceAndItsBoostIncludesTheModifiers) {
    Sort->Wallet().Set(10);
    Sort->Wallet().Earn(7, {}, 0);
    const auto wallet = Api().Ui.GetWalletsList(0).at(0)->Data;
    // The start is the balance without the new income: 17 - 7 = 10.
    EXPECT_EQ(std::pair(wallet->StartAmount, wallet->Amount), std::pair(10, 7));
    // Reading the wallet list hands the income over, so the next request finds nothing to offer.
    EXPECT_FALSE(Api().Ui.GetWalletsList(0).at(0)->Data->HasEarning());

    wallet->ModifiersData = {{.Amount = 3}};
    // The boost adds (7 + 3) * (multiplier - 1) to a balance of 17. A multiplier of 2 adds 10 and
    // gives 27, then 1.25 adds 2.5, which counts as 3, and gives 30. At 1 there is nothing to add,
    // and 0.5 must not take anything away. The balance carries over between the rows, so their
    // order matters.
    for (const auto& [multiplier, balance] : {std::pair(2.f, 27), {1.25f, 30}, {1.f, 30}, {0.5f, 30}}) {
        wallet->RewardedMultiplier = multiplier;
        wallet->WalletCollectReward(*wallet);
        EXPECT_EQ(wallet->UpdateAmountRequest(*wallet), balance) << multiplier;
    }

    Sort->Wallet().Earn(7, {}, 0);
    Sort->Wallet().Set(2);
    // The income of 7 is larger than the balance of 2. The start would be -5 and is held at 0.
    EXPECT_EQ(Api().Ui.GetWalletsList(0).at(0)->Data->StartAmount, 0);
    Sort->Lifecycle().RetireQuietly();
    // Wallet data that outlives its event answers -1 instead of a balance.
    EXPECT_EQ(wallet->UpdateAmountRequest(*wallet), -1);
}

TEST_F(EventScreensTest, AnActionSheetNeedsAllItsColours) {
    EXPECT_EQ(Api().Ui.GetActionSheetData(Type, Sort->EventId())->SheetBackground, White);
    events::EventsController::Instance()->Themes().RemoveThemesProvider(Type, Sort->EventId());
    EXPECT_EQ(Api().Ui.GetActionSheetData(Type, Sort->EventId()), nullptr);
    // All missing colours are named in a single report. The quote at the end of the text makes
    // sure that the list stops there.
    EXPECT_THAT(Sent.Take("game_handled_exception"),
                ElementsAre(HasSubstr("no values for: text_default,text_disabled,sheet_bg,bg_pressed,separator\"")));
}

TEST_F(EventScreensTest, TheGetMorePopupReportsItsButtonsButNotTheBackKey) {
    for (const char* way : {"", "Panel/Cancel", "Panel/Play"}) {
        // Opening must succeed in every round, so each way out has to have closed the popup
        // before.
        ASSERT_TRUE(Controller().Ui().OpenGetMorePopup(*Sort));
        Game.Seconds(0.6);
        Press(way);
    }
    const auto shown = AllOf(HasSubstr("g_get_more_moves"), HasSubstr("g_event_screen"));
    // The back key adds no entry of its own, so two openings follow each other directly. Cancel
    // and play each add one after theirs.
    EXPECT_THAT(Sent.Take("lo_screen"), ElementsAre(shown, shown, HasSubstr("cancel"), shown, HasSubstr("play")));
    Game.WaitForScreen("game_screen");
}

TEST_F(EventScreensTest, TheSecondButtonOfAnAlertActsWhenItsClickHasSounded) {
    Controller().Ui().ShowAlert(*Sort, {.OnClick = Note("acted")});
    Game.Seconds(0.6);
    // Calling the button directly lets no game time pass, so the journal can be checked before the
    // action is due.
    Game.Find("Button2")->Get<Button>()->Clicked();
    EXPECT_TRUE(Journal.empty());
    Game.Seconds(1);
    EXPECT_THAT(Journal, ElementsAre("acted"));
}

TEST_F(EventScreensTest, AnEventThatRetiresTakesItsScreenAndItsTutorialAlong) {
    Press("WaterSortBanner");
    Game.WaitForScreen("g_event_tutorial");
    Game.Seconds(1);
    // The tutorial lies over the event's screen at this point, so both have to go before the
    // gallery can take input again.
    Sort->Lifecycle().Terminate();
    Game.Seconds(2);
    EXPECT_EQ(Top(), "gallery_screen");
    EXPECT_TRUE(Windows().GetTop()->IsSubscribed());
}

// ---- The two kinds of banner ----

class HolderBanner : public events::EventBannerBase {
public:
    static void Describe(auto& fields) { fields.template Class<HolderBanner, events::EventBannerBase>(); }

    // Builds a view with exactly two components, the rectangle and the banner. A test counts them
    // later to see whether the shared template was altered.
    static events::BannerRequestMeta Request(uint32_t eventId, uint32_t startDate) {
        const std::shared_ptr<Node> view = Node::Make("HolderBanner");
        view->Add<Rectangle>();
        view->Add<HolderBanner>();
        return {EventScreensTest::Type, eventId, std::make_shared<Template>(view), startDate};
    }

private:
    void OnSubscribe() override {}
    void OnUnsubscribe() override {}
};

TEST_F(EventScreensTest, AHoldersBannerLivesInTheCarouselWithoutChangingItsTemplate) {
    const events::BannerRequestMeta request = HolderBanner::Request(77, UINT32_MAX);
    // A request without a view comes first on purpose. It must not keep the valid one after it
    // from being shown.
    Controller().Banners().BannerRequestShow({Type, 78, nullptr});
    Controller().Banners().BannerRequestShow(request);
    Game.Seconds(2);
    const auto* banner = Game.Find("HolderBanner")->Get<HolderBanner>();
    EXPECT_EQ(banner->EventId, 77u);
    EXPECT_TRUE(banner->IsSubscribed());
    // Whatever the carousel needs on a banner has to go on its own instance. A third component
    // here would mean that the template was changed.
    EXPECT_EQ(request.View->Prototype().Components().size(), 2u);

    // A hidden type shows nothing new, but may still take a banner away.
    Api().Events.SetSubsTemporarilyDisabledState({Type}, false);
    EXPECT_TRUE(events::EventsController::Instance()->BannersAdapter().GetVisibleBannersNew().empty());
    Controller().Banners().BannerRequestHide(Type, 77);
    Controller().Banners().BannerRequestShow(HolderBanner::Request(79, UINT32_MAX));
    Game.Seconds(2);
    // One check covers two rules: banner 77 was taken away, and banner 79, requested while its
    // type is hidden, did not appear.
    EXPECT_FALSE(Game.TryFind("HolderBanner"));
}

TEST_F(EventScreensTest, AScreenOfHoldersFollowsRequestsAndCatchesUpAfterBeingHidden) {
    auto* screen = ShowInHolders();
    screen->OnSubscribe();
    const auto holder = [&](const char* name) { return Windows().GetNode()->Find(name); };
    // Banner 7 is requested twice. A single hide later leaves no "Holder7", so the repeat must not
    // create a second holder.
    for (uint32_t id : {7, 8, 7}) Controller().Banners().BannerRequestShow(HolderBanner::Request(id, 0));
    EXPECT_FALSE(holder("Holder7")->GetInChildren<HolderBanner>()->IsSubscribed());  // until it has faded in
    Game.Seconds(0.6);
    EXPECT_TRUE(holder("Holder7")->GetInChildren<HolderBanner>()->IsSubscribed());

    Controller().Banners().BannerRequestHide(Type, 7);
    // The holder stays while its banner fades out and is removed after that.
    EXPECT_TRUE(holder("Holder7"));
    Game.Seconds(0.6);
    EXPECT_FALSE(holder("Holder7"));

    screen->OnHide();
    Controller().Banners().BannerRequestShow(HolderBanner::Request(9, 0));
    screen->OnShow(true);
    // Showing the screen again does not just restore what it had. Banner 8 was visible before and
    // 9 was requested while the screen was hidden, yet neither is there now, while the running
    // event keeps its holder.
    EXPECT_FALSE(holder("Holder8") || holder("Holder9"));
    EXPECT_TRUE(HolderOfTheEvent());
}

}  // namespace
}  // namespace vellicor::tests
