/*
 * Plays the collect screen of the wallets card through whole rounds, from the launch in a host
 * window to the amounts on the card's chips. A Collecting stage carries each round: Prepare builds
 * the data and its callbacks, Launch opens the screen, and Gains waits for the end and checks that
 * the host is back. Boosts are paid by an ad that the test answers itself or by a skip item. Chips
 * tell what the player sees and Credited what the modules were told, so most rounds compare both.
 * The seconds passed to the stage select the phase of the animation under test.
 */
#include <set>

#include "engine/MainThread.h"
#include "engine/Random.h"
#include "tests/support/Files.h"
#include "tests/ui/cards/CardsFixture.h"
#include "ui/cards/collect/JexoWalletsCollectScreenController.h"
#include "ui/cards/collect/JexoWalletsWidgetModifierAnimation.h"
#include "ui/windows/core/UiSceneSettings.h"

namespace vellicor::ui::cards {
namespace {

using Mode = JexoWalletWidgetRewardedMode;
using testing::ElementsAre;
using testing::HasSubstr;
using Amounts = std::vector<int>;

// Holds the purchase callback instead of completing it. A test sets Owned first and then calls
// Purchase, which plays a successful purchase with 1 and a failed one with 0.
struct TestSkipIt : IJexoWalletsWidgetSkipIt {
    int Owned = 0, Collects = 0;
    Action Purchase;

    bool CanSkip() override { return Owned > 0; }
    bool CanPurchaseSkip() override { return true; }
    void PurchaseSkip(Action onComplete) override { Purchase = std::move(onComplete); }
    void Apply(const Action& grant) override {
        // Spends the item before granting, so a CanSkip call made during the grant already sees
        // the smaller stock.
        --Owned;
        grant();
    }
    void PlayCollectAnimation() override { ++Collects; }
    JexoWalletsCollectScreenAdsButtonIconData GetIcon() override { return {App().GetAssets().Get<Sprite>("star")}; }
};

// Moves nothing and only takes time, which gives the screen a sequence to wait for.
struct TestModifier : JexoWalletsWidgetModifierAnimation {
    static void Describe(auto& fields) { fields.template Class<TestModifier, JexoWalletsWidgetModifierAnimation>(); }
    Sequence::Pointer GetAnimation() override { return Sequence::Make()->AppendInterval(1); }
};

struct OtherWindow : AbstractWindowViewController {
    static void Describe(auto& fields) { fields.template Class<OtherWindow, AbstractWindowViewController>(); }
    std::string ScreenId() const override { return "other"; }
};

// A host with a wallets card, and all that the modules and the host get to hear.
struct Collecting : CardsStage {
    using CardsStage::CardsStage;
    ~Collecting() override { Stop(); }  // the screen reports its end to the members below

    std::shared_ptr<tests::HeldAds> Ads = std::make_shared<tests::HeldAds>();
    std::shared_ptr<JexoWalletsWidgetData> Data;
    Ref<JexoWalletsWidgetController> Card;
    Ref<JexoWalletsCollectScreenController> Screen;
    std::vector<float> Credited;  // the sum of the multipliers that each wallet was credited with
    // Done counts the calls of the launch callback, so a second call would show as 2. HostButtons
    // is 1 while the host's buttons are shown and 0 while they are hidden.
    int Done = 0, HostButtons = 1;

    // No mode stands for no ads.
    JexoWalletsWidgetData& Prepare(std::optional<Mode> mode, const Amounts& amounts) {
        Data = tests::SampleWallets(amounts);
        Data->RewardedData.RewardedManager = Ads;
        Data->RewardedData.NoAds = !mode;
        // Without a mode the data still gets a valid one, so NoAds alone has to suppress the
        // offer.
        Data->RewardedData.Mode = mode.value_or(Mode::DoubleAll);
        Data->HideWinScreenButtons = [this](float, const Curve&) { HostButtons = 0; };
        Data->ShowWinScreenButtons = [this](float, const Curve&) { HostButtons = 1; };
        // Has one entry per wallet, also for those that earned nothing, so indices here match
        // Wallet and not Badge.
        Credited.assign(amounts.size(), 0);
        for (size_t i = 0; i < amounts.size(); ++i) {
            // Adds instead of assigning, so that a double credit shows: two credits of 2 would
            // give 4.
            Wallet(i).WalletCollectReward = [this, i](auto& wallet) { Credited[i] += wallet.RewardedMultiplier; };
        }
        return *Data;
    }
    // Opens the screen for the prepared data and lets the given time pass. OpenIn destroys the
    // card of the previous round, so one stage can play many rounds.
    void Launch(double seconds = 3.2) {
        Card = &tests::CardsWindow::OpenIn(*Windows).AddWallets(Data);
        Frame();
        Done = 0;
        Card->LaunchAnimation([this] { ++Done; });
        // The collect screen is expected on top as soon as the animation is launched. If another
        // window is there, the cast gives null.
        Screen = dynamic_cast<JexoWalletsCollectScreenController*>(Windows->GetTop());
        Seconds(seconds);
    }
    void Open(std::optional<Mode> mode, const Amounts& amounts, double seconds = 3.2) {
        Prepare(mode, amounts);
        Launch(seconds);
    }
    void OpenOther(bool isPopup) {
        std::shared_ptr<Node> node = Node::Make("Other");
        node->Add<Rectangle>();
        node->Add<OtherWindow>();
        Windows->AddUiSceneSettings(
            std::make_shared<UiSceneSettings>(DeviceTemplates{.ViewControllers = {std::make_shared<Template>(node)}}));
        Windows->Open<OtherWindow>(isPopup);
    }

    // Wallets are counted in the data, badges on the screen. With amounts 1, 2, 0, 3 the last
    // wallet has index 3, but its badge has index 2, as a wallet without earnings gets none.
    JexoWalletData& Wallet(size_t index) const { return *Data->WalletsData.at(index).Data; }
    JexoRewardBadgeBehaviour& Badge(size_t index) const { return *Screen->RewardBadgeInstances().at(index); }
    void TapBadge(size_t index) { Tap(Place(Badge(index).GetNode())); }
    void TapBackground() { Tap(ScreenSize() * Vec2{0.5f, 0.9f}); }
    std::string BoostText() const { return ReadableText(*Find("Boost/Label")); }
    std::string Analytics() const { return tests::ReadText(DataFolder() / "device/analytics.log"); }

    // Waits until the host is back, and returns what the chips have gained.
    Amounts Gains() {
        WaitUntil("the end of the collect screen", [&] { return Done > 0; });
        // Leaves time for a second call of the completion callback, which the check of Done would
        // then catch.
        Seconds(0.5);
        EXPECT_EQ(Done, 1);
        EXPECT_EQ(HostButtons, 1);
        EXPECT_EQ(Windows->GetTop(), &Host);
        EXPECT_TRUE(Host.IsSubscribed());
        EXPECT_FALSE(TryFind("CollectScreen"));
        Amounts gains;
        // Every sample wallet starts at 95, so a chip that reads "99" has gained 4. Wallets
        // without a chip are missing from the result, which can make it shorter than the prepared
        // amounts.
        for (const auto& chip : Card->WalletChipsInstances()) gains.push_back(std::stoi(chip->Text->GetText()) - 95);
        return gains;
    }
    Amounts Collect() {
        Tap("Collect");
        return Gains();
    }
};

TEST(CollectScreenTest, WithoutAnOfferTheBadgesFlyByThemselvesLastRowFirst) {
    Collecting stage;
    // Six wallets, but the third earns nothing, which leaves badges 0 to 4.
    stage.Open(std::nullopt, {1, 2, 0, 3, 4, 5}, 0);
    std::vector<int> landed;
    stage.WaitUntil("the flight", [&] { return stage.Screen->PlayHideAnimation(); });
    EXPECT_EQ(stage.HostButtons, 1);
    EXPECT_FALSE(stage.TryFind("Collect"));
    stage.WaitUntil("all landings", [&] {
        for (int i = 0; i < 5; ++i) {
            // A badge counts as landed once it is fully transparent. The count keeps it from being
            // noted again on later checks.
            if (stage.Badge(i).CanvasGroup->Alpha() > 0 || std::ranges::count(landed, i)) continue;
            landed.push_back(i);
            // Chips that grow push their neighbours a little.
            Node* icon = stage.Card->WalletChipsInstances()[i]->Icon->GetNode();
            EXPECT_LT(Distance(stage.Place(stage.Badge(i).Icon->GetNode()), stage.Place(icon)), 8);
        }
        return landed.size() == 5;
    });
    // The five badges stand in rows of three and two: 3 and 4 form the last row and leave first.
    EXPECT_THAT(landed, ElementsAre(3, 4, 0, 1, 2));
    EXPECT_THAT(stage.Gains(), ElementsAre(1, 2, 3, 4, 5));
    // Credited sums multipliers and not amounts, so it stays 0 although the chips have gained.
    EXPECT_THAT(stage.Credited, testing::Each(0));
    EXPECT_THAT(stage.Analytics(), testing::Not(HasSubstr("wallet_widget_action")));
}

// Each obstacle alone must be enough. Wallet 0 is the only one with earnings; wallet 1 could be
// boosted but has 0, which doesn't justify an offer.
TEST(CollectScreenTest, OffersNothingUnlessAnEarnedWalletCanBeBoosted) {
    const std::function<void(Collecting&)> obstacles[] = {
        [](auto& stage) { stage.Data->RewardedData.RewardedManager = nullptr; },
        [](auto& stage) { stage.Data->RewardedData.Mode = Mode(7); },
        [](auto& stage) { stage.Wallet(0).RewardedEnable = false; },
        [](auto& stage) { stage.Wallet(0).IsRewardedClosed = true; },
    };
    Collecting stage;
    for (const auto& obstacle : obstacles) {
        // Fresh data for each round keeps the obstacles from adding up.
        stage.Prepare(Mode::DoubleAll, {5, 0});
        obstacle(stage);
        stage.Launch(0);
        // Gains taps nothing, so an offer that waits for the player would keep the round from
        // ending here.
        EXPECT_THAT(stage.Gains(), ElementsAre(5));
    }
}

TEST(CollectScreenTest, DoubleAllCreditsEachBoostableWalletOnce) {
    Collecting stage;
    // The ad has to appear above the card's screen: 2100 here becomes 2101 in the request below.
    stage.Prepare(Mode::DoubleAll, {15, 7, 3}).SortingIndex = 2100;
    stage.Wallet(1).RewardedEnable = false;
    std::vector<std::string> told;
    auto tell = [&](const char* what) { return [&told, what](JexoWalletData&) { told.push_back(what); }; };
    stage.Wallet(2).AnalyticsData =
        std::make_shared<JexoWalletAnalyticsData>(tell("shown"), tell("tapped"), tell("boosted"), tell("collected"));
    stage.Launch(1.5);
    EXPECT_EQ(stage.HostButtons, 0);
    EXPECT_EQ(stage.BoostText(), "Boost ×2");
    EXPECT_EQ(stage.Wallet(2).AnalyticsData->WalletScreenPosition, 1);

    // The collect button is still to come, and neither the back key nor a badge does anything.
    Vec2 collect = stage.Place(stage.Screen->GetView()->Find("Content/Safe/TwoButtons/Collect"));
    stage.Tap(collect);
    stage.Back();
    stage.TapBadge(0);
    Vec2 boost = stage.Place(stage.Find("Boost"));
    stage.Tap(boost);
    stage.Seconds(2);
    EXPECT_FALSE(stage.TryFind("Collect"));
    // With the ad still unanswered, neither button may act: the request count stays at 1 and the
    // screen doesn't start to leave.
    stage.Tap(boost);
    stage.Tap(collect);
    EXPECT_EQ(stage.Ads->Requests, 1);
    EXPECT_EQ(stage.Ads->SortingOrder, 2101);
    EXPECT_FALSE(stage.Screen->PlayHideAnimation());

    // Grant sends CompletedAd once more. The wallets must still be credited once, with 2 and not
    // 4.
    stage.Ads->Send({RewardedState::CompletedAd});
    stage.Ads->Grant();
    stage.Seconds(3.3);
    // 15 and 3 are doubled, while 7 belongs to the wallet that can't be boosted.
    EXPECT_THAT(stage.Texts(), testing::IsSupersetOf({"+30", "+7", "+6"}));
    EXPECT_FALSE(stage.TryFind("Boost"));
    EXPECT_THAT(stage.Collect(), ElementsAre(30, 7, 6));
    EXPECT_THAT(stage.Credited, ElementsAre(2, 0, 2));
    // "tapped" is missing because the boost came from the common button and not from a tap on the
    // wallet's badge.
    EXPECT_THAT(told, ElementsAre("shown", "boosted", "collected"));
    EXPECT_THAT(stage.Analytics(),
                HasSubstr(R"("action":"boost","boosters":"x2_all","currency_multiplier":2,"source":"rewarded")"));
    EXPECT_THAT(stage.Analytics(), HasSubstr(R"("action":"claim","boosters":"x2_all","currency_multiplier":2)"));
}

TEST(CollectScreenTest, ATapOnCollectDuringTheBoostCountsAtItsEnd) {
    Collecting stage;
    stage.Open(Mode::DoubleAll, {4});
    stage.Tap("Boost");
    stage.Ads->Grant();
    stage.Seconds(1.6);
    stage.Tap("Collect");
    EXPECT_FALSE(stage.Screen->PlayHideAnimation());
    // No second tap follows: the one made during the boost is remembered and collects 4 × 2 = 8.
    EXPECT_THAT(stage.Gains(), ElementsAre(8));
}

TEST(CollectScreenTest, AnAdThatGivesNothingLeavesTheOfferOpen) {
    Collecting stage;
    for (Mode mode : {Mode::Default, Mode::DoubleAll, Mode::DoubleRandom, Mode::MultiplyAll}) {
        SCOPED_TRACE(EnumName(mode));
        stage.Open(mode, {4, 6});
        // Both ends come without CompletedAd. The second pass also proves that the offer can be
        // taken again after the first.
        for (RewardedState end : {RewardedState::FinallyDone, RewardedState::Error}) {
            int requests = stage.Ads->Requests;
            mode == Mode::Default ? stage.TapBadge(0) : stage.Tap("Boost");
            // The request may come later than the tap, as the selector's mode plays a highlight
            // first. Send needs the callback of this request.
            stage.WaitUntil("the request", [&] { return stage.Ads->Requests > requests; });
            stage.Ads->Send({RewardedState::ClosedAd, end});
        }
        EXPECT_THAT(stage.Collect(), ElementsAre(4, 6));
        EXPECT_THAT(stage.Credited, testing::Each(0));
    }
    // A claim without a boost is reported with the multiplier 0 and not 1.
    EXPECT_THAT(stage.Analytics(), HasSubstr(R"("action":"claim","boosters":"default","currency_multiplier":0)"));
}

TEST(CollectScreenTest, BadgesAreBoostedOneByOneAndTheLastClosesTheScreen) {
    Collecting stage;
    stage.Prepare(Mode::Default, {4, 6, 8});
    stage.Wallet(2).RewardedEnable = false;
    stage.Launch(1.5);
    auto hasAdMark = [&](int badge) { return stage.Badge(badge).AdBadgeCanvasGroup->Alpha() > 0; };
    EXPECT_TRUE(hasAdMark(0) && hasAdMark(1) && !hasAdMark(2));
    // Badge 2 can't be boosted, badge 0 asks for the ad, and the tap on badge 1 comes while that
    // ad is open. That makes one request.
    for (int badge : {2, 0, 1}) stage.TapBadge(badge);
    EXPECT_EQ(stage.Ads->Requests, 1);
    stage.Ads->Grant();
    stage.Seconds(2);
    EXPECT_TRUE(!hasAdMark(0) && hasAdMark(1));
    // Badge 0 has had its boost, so the second ad belongs to badge 1.
    for (int badge : {0, 1}) stage.TapBadge(badge);
    stage.Ads->Grant();
    // The screen closes by itself once no badge is left to boost. No tap on Collect is needed, and
    // no claim is reported.
    EXPECT_THAT(stage.Gains(), ElementsAre(8, 12, 8));
    EXPECT_THAT(stage.Credited, ElementsAre(2, 2, 0));
    EXPECT_THAT(stage.Analytics(), HasSubstr("x2_certain"));
    EXPECT_THAT(stage.Analytics(), testing::Not(HasSubstr("claim")));
}

// Repeats the draw until both candidates have won. If both are equally likely, twelve rounds with
// the same winner have a chance of 2 / 2^12, or 1 in 2048.
TEST(CollectScreenTest, TheDrawDoublesOneWalletAndAnyCandidateCanWin) {
    Collecting stage;
    std::set<ptrdiff_t> winners;
    for (int round = 0; round < 12 && winners.size() < 2; ++round) {
        // This flag lets a tap cut the animation short, which the round needs further down.
        stage.Prepare(Mode::DoubleRandom, {4, 6, 8}).EnableForceAnimationKillLogic = true;
        stage.Wallet(1).RewardedEnable = false;
        stage.Launch(1);
        EXPECT_EQ(stage.BoostText(), "Random boost ×2");
        stage.Tap("Boost");
        stage.Ads->Grant();
        // The winner is credited as soon as the ad is granted, before the draw is shown. The
        // assertion also makes sure that the search below finds a 2.
        ASSERT_THAT(stage.Credited, testing::UnorderedElementsAre(0, 0, 2));
        ptrdiff_t winner = std::ranges::find(stage.Credited, 2) - stage.Credited.begin();
        winners.insert(winner);

        // A tap in the middle of the winner's shake skips to the end, and leaves it upright.
        Node* badge = stage.Badge(winner).GetNode();
        stage.WaitUntil("the shake", [&] { return badge->Rotation() != Quat{}; });
        stage.TapBackground();
        EXPECT_EQ(badge->Rotation(), Quat{});
        EXPECT_EQ(stage.Collect(), winner == 0 ? Amounts({8, 6, 8}) : Amounts({4, 6, 16}));
    }
    EXPECT_THAT(winners, ElementsAre(0, 2));

    // With a single candidate there is nothing to draw, so the label loses its "Random". A second
    // wallet that earned nothing doesn't count as a candidate.
    for (const Amounts& single : {Amounts{5}, Amounts{5, 0}}) {
        stage.Open(Mode::DoubleRandom, single, 1);
        EXPECT_EQ(stage.BoostText(), "Boost ×2");
        stage.Tap("Boost");
        stage.Ads->Grant();
        stage.Seconds(3.3);
        EXPECT_THAT(stage.Collect(), ElementsAre(10));
    }
}

TEST(CollectScreenTest, TheSelectorStopsAtTheTapInEveryOpening) {
    Collecting stage;
    for (int multiplier : {5, 3}) {
        stage.Open(Mode::MultiplyAll, {4, 6}, 1);
        std::string label = "Boost ×" + std::to_string(multiplier);
        // The label follows the moving selector, so the tap has to come right when the wanted
        // multiplier shows.
        stage.WaitUntil(label, [&] { return stage.BoostText() == label; });
        int requests = stage.Ads->Requests;
        stage.Tap("Boost");
        Vec2 arrow = stage.Place(stage.Find("Arrow"));
        stage.Seconds(2);
        EXPECT_EQ(stage.Ads->Requests, requests);  // the highlight comes first
        stage.Seconds(0.9);
        // The ad ends without a reward. The offer stays, and the selector must keep the value it
        // stopped at.
        stage.Ads->Send({RewardedState::FinallyDone});
        stage.Tap("Boost");  // the second try starts at once
        // One request from the first tap, after its highlight, and one from the second.
        EXPECT_EQ(stage.Ads->Requests, requests + 2);
        EXPECT_EQ(stage.Place(stage.Find("Arrow")), arrow);
        stage.Ads->Grant();
        stage.Seconds(3.3);
        // With the multiplier 5 the chips gain 20 and 30, with 3 they gain 12 and 18.
        EXPECT_THAT(stage.Collect(), ElementsAre(4 * multiplier, 6 * multiplier));
        EXPECT_THAT(stage.Credited, testing::Each(multiplier));
    }

    // Nothing of the selector's screen is left in the next one.
    stage.Open(Mode::Default, {4, 6});
    // An exact match, so any leftover text fails the test: two chips, two badges and the button.
    EXPECT_THAT(stage.Texts(), testing::UnorderedElementsAre("95", "95", "+4", "+6", "Collect"));
    EXPECT_NEAR(stage.Place(stage.Find("Rows")).y, stage.Place(stage.Find("Safe/Column")).y, 0.5);
}

TEST(CollectScreenTest, TheSelectorMovesOnAfterAPopupHasCoveredIt) {
    Collecting stage;
    stage.Open(Mode::MultiplyAll, {4, 6});
    stage.OpenOther(true);
    stage.Seconds(0.3);
    stage.Windows->Back();
    stage.Seconds(0.3);
    // Read after the popup has gone, so a difference after another 0.3 seconds shows that the
    // selector itself is moving again.
    const Vec2 arrow = stage.Place(stage.Find("Arrow"));
    stage.Seconds(0.3);
    EXPECT_NE(stage.Place(stage.Find("Arrow")), arrow);
}

TEST(CollectScreenTest, ABadgeThatCannotBeShownHoldsNobodyUp) {
    ExpectLogged("use of an empty reference");
    Collecting stage;
    App().GetMainThread().Open();  // as the first scene does
    // Only the second wallet lacks its badge prefab. The first must still reach its chip, and the
    // round must end without a tap.
    stage.Prepare(Mode::DoubleAll, {4, 6}).WalletsData[1].RewardBadgePrefab = nullptr;
    stage.Launch();
    EXPECT_EQ(stage.Gains()[0], 4);
}

TEST(CollectScreenTest, WithoutValuesForTheSelectorEverythingIsDoubled) {
    Collecting stage;
    // Without settings there is nothing to select from, so the mode falls back to a plain
    // doubling: 4 becomes 8 and 6 becomes 12.
    stage.Prepare(Mode::MultiplyAll, {4, 6}).RewardedData.MultipliersSettings = nullptr;
    stage.Launch();
    EXPECT_FALSE(stage.TryFind("Arrow"));
    stage.Tap("Boost");
    stage.Ads->Grant();
    EXPECT_THAT(stage.Collect(), ElementsAre(8, 12));
}

TEST(CollectScreenTest, ABoostWithoutAPictureStillShowsItsResult) {
    Collecting stage("de");
    auto settings = std::make_shared<JexoWidgetsRewardedMultipliersSettings>();
    // A sequence of one value makes the result certain whenever the tap comes. No picture is set
    // for it.
    settings->SelectorSequence = {1.5f};
    stage.Prepare(Mode::MultiplyAll, {7}).RewardedData.MultipliersSettings = settings;
    stage.Launch(1);
    // The German stage writes the multiplier with a decimal comma.
    EXPECT_EQ(stage.BoostText(), "Bonus ×1,5");
    stage.Tap("Boost");
    // The ad is requested only after the highlight, and Grant needs that request.
    stage.Seconds(2.5);
    stage.Ads->Grant();
    // 7 × 1.5 = 10.5 is rounded up to 11, on the badge as well as on the chip.
    EXPECT_TRUE(stage.TryFind("+11"));
    stage.Tap("Einsammeln");
    EXPECT_THAT(stage.Gains(), ElementsAre(11));
}

// The first purchase brings no item, so the offer stays open. The second brings one, which is
// spent on the boost without another tap.
TEST(CollectScreenTest, ASkipItPaysInsteadOfAnAdAndCanBeBoughtFirst) {
    Collecting stage;
    for (Mode mode : {Mode::DoubleAll, Mode::MultiplyAll}) {
        SCOPED_TRACE(EnumName(mode));
        auto skip = std::make_shared<TestSkipIt>();
        int clicks = 0;
        JexoWalletsWidgetData& data = stage.Prepare(mode, {4});
        data.SkipIt = skip;
        data.ClickSound = [&clicks] { ++clicks; };
        stage.Launch();
        EXPECT_TRUE(stage.TryFind("Boost/Icon/Custom"));
        for (int bought : {0, 1}) {
            stage.Tap("Boost");
            stage.WaitUntil("the purchase", [&] { return skip->Purchase != nullptr; });
            stage.OpenOther(false);  // the shop covers the screen
            stage.Seconds(2);
            stage.Windows->Back();
            EXPECT_EQ(stage.Done, 0);
            skip->Owned = bought;
            // Purchase is emptied before the call, so that the next wait sees a new purchase and
            // not this one.
            std::exchange(skip->Purchase, {})();
        }
        EXPECT_EQ(clicks, 2);  // the boost that begins by itself is silent
        stage.Seconds(3.3);
        // In the selector's mode the multiplier depends on the moment of the tap, so the expected
        // gain is taken from the credit.
        EXPECT_THAT(stage.Collect(), ElementsAre(4 * stage.Credited[0]));
        EXPECT_GE(stage.Credited[0], 2);
        EXPECT_EQ(skip->Owned, 0);
        EXPECT_EQ(skip->Collects, 1);
        // The sound callback refers to the local counter, which ends with this round while the
        // stage still holds the data.
        data.ClickSound = {};
    }
    EXPECT_EQ(stage.Ads->Requests, 0);
    EXPECT_THAT(stage.Analytics(), HasSubstr(R"("source":"skipit")"));
}

TEST(CollectScreenTest, ModifiersRaiseTheirBadgesBeforeTheAdMarksAppear) {
    Collecting stage;
    std::shared_ptr<Node> node = Node::Make("Modifier");
    node->Add<Rectangle>();
    node->Add<TestModifier>();
    // Only the modifier with the id 3 has an animation. The one with the id 4 has none, and its
    // 500 must not reach the badge.
    stage.Prepare(Mode::Default, {4, 6}).ModifierAnimationsData = {{std::make_shared<Template>(node), {JexoId(3)}}};
    stage.Wallet(0).ModifiersData = {{JexoId(3), 10}, {JexoId(4), 500}};
    stage.Launch(1.3);
    EXPECT_THAT(stage.Texts(), testing::IsSupersetOf({"+4", "+6"}));
    // By now the first badge has risen from 4 to 4 + 10 = 14, and the ad marks are still to come.
    stage.Seconds(1.2);
    EXPECT_THAT(stage.Texts(), testing::IsSupersetOf({"+14", "+6"}));
    EXPECT_FALSE(stage.TryFind("AdMark"));
    stage.Seconds(1.2);
    EXPECT_FALSE(stage.TryFind("Modifier"));
    stage.TapBadge(0);
    stage.Ads->Grant();
    stage.Seconds(1.5);
    // The boost doubles the raised amount: 14 × 2 = 28.
    EXPECT_THAT(stage.Collect(), ElementsAre(28, 6));
}

TEST(CollectScreenTest, ATapSkipsAnAutomaticCollectOnlyThatOnce) {
    Collecting stage;
    for (double tapAt : {0.2, 0.7, 1.4}) {  // while the badges come, rise and fly
        SCOPED_TRACE(tapAt);
        stage.Prepare(std::nullopt, {4, 6}).EnableForceAnimationKillLogic = true;
        stage.Launch(tapAt);
        EXPECT_EQ(stage.Done, 0);
        stage.TapBackground();
        // Checked without letting time pass: the tap itself must finish the round, in each of the
        // three phases.
        EXPECT_EQ(stage.Done, 1);
        EXPECT_THAT(stage.Gains(), ElementsAre(4, 6));
    }
    // Open prepares fresh data and leaves the kill flag at its default. This tap doesn't end the
    // round, and the flight is still playing afterwards.
    stage.Open(std::nullopt, {4, 6}, 0.7);
    stage.TapBackground();
    EXPECT_TRUE(stage.Screen->PlayHideAnimation());
    EXPECT_THAT(stage.Gains(), ElementsAre(4, 6));
}

// The id (9, 1) belongs to wallet 0, the only one that can be boosted. Once it has gone, the
// granted ad finds nobody to credit, and the other wallet collects its plain 6.
TEST(CollectScreenTest, WalletsRemovedDuringTheAdAreNotCredited) {
    Collecting stage;
    for (Mode mode : {Mode::Default, Mode::DoubleAll, Mode::DoubleRandom}) {
        SCOPED_TRACE(EnumName(mode));
        stage.Prepare(mode, {4, 6});
        stage.Wallet(1).RewardedEnable = false;
        stage.Launch();
        mode == Mode::Default ? stage.TapBadge(0) : stage.Tap("Boost");
        stage.Card->OnWidgetTerminationRequest(JexoId(9, 1));
        stage.Frame();
        stage.Ads->Grant();
        EXPECT_THAT(stage.Collect(), ElementsAre(6));
        EXPECT_THAT(stage.Credited, testing::Each(0));
    }
}

// The collect screen has to close while it isn't on top. Closing the topmost window instead would
// take the popup away.
TEST(CollectScreenTest, LosingItsLastWalletUnderTheAdsPopupClosesOnlyItself) {
    Collecting stage;
    stage.Open(Mode::DoubleAll, {4});
    stage.Tap("Boost");
    stage.OpenOther(true);
    stage.Card->OnWidgetTerminationRequest(JexoId(9, 1));
    stage.Seconds(1);
    EXPECT_EQ(stage.Windows->GetTop()->ScreenId(), "other");
    stage.Windows->Back();
    EXPECT_THAT(stage.Gains(), testing::IsEmpty());

    // The ad's late answer doesn't touch the next opening.
    stage.Open(Mode::DoubleAll, {5});
    // The second opening has requested nothing, so the held callback still belongs to the first
    // one.
    stage.Ads->Grant();
    EXPECT_THAT(stage.Collect(), ElementsAre(5));
}

// Whatever cuts in at whatever moment, the host gets its turn back once and the chips show what was credited.
TEST(CollectScreenTest, SurvivesInterruptionsAtAnyMoment) {
    enum Cut { Turn, RemoveFirst, Close, Count };
    Collecting stage("en", "tablet");
    // The fixed seed gives the same cuts in every run, so a failing round can be repeated.
    Random chance(5);
    for (int round = 0; round < 30; ++round) {
        std::optional<Mode> mode = round % 5 == 4 ? std::nullopt : std::optional(Mode(round % 5));
        // Five choices of mode and three kinds of cut give 15 pairs, so 30 rounds play each pair
        // twice, each with its own draw of the moment.
        auto cut = Cut(round % Count);
        // Steps last 0.2 seconds. A round without an offer is short, so its cut falls within the
        // first 1.6 seconds instead of 5.6.
        int cutAt = chance.Range(0, mode ? 28 : 8);
        SCOPED_TRACE(testing::Message() << "round " << round << ", cut at step " << cutAt);
        stage.Open(mode, {4, 6}, 0);
        // Drops the callback of the previous round, which would otherwise be granted in this one.
        stage.Ads->Callback = nullptr;
        bool hasBoosted = false, isAdLate = false;
        // Gives up after 100 steps, or 20 seconds; Gains then waits for the end and reports if it
        // doesn't come.
        for (int step = 0; step < 100 && !stage.Done; ++step) {
            if (step == cutAt && cut == Turn) stage.Turn();
            if (step == cutAt && cut == RemoveFirst) stage.Card->OnWidgetTerminationRequest(JexoId(9, 1));
            if (step == cutAt && cut == Close && stage.Windows->GetTop() != &stage.Host) {
                stage.Windows->BackToSelectWindow<tests::CardsWindow>();
                // A request that is still open when the screen closes gets its answer just below,
                // when no badge can show it any more.
                isAdLate = stage.Ads->Callback != nullptr;
            }
            if (stage.Ads->Callback) {
                stage.Ads->Grant();
                stage.Ads->Callback = nullptr;
                hasBoosted = true;
            } else if (!hasBoosted && mode == Mode::Default) {
                // Taps the last badge, which belongs to wallet 1 whether or not the first wallet
                // has been removed.
                stage.TapBadge(stage.Screen->RewardBadgeInstances().size() - 1);
            } else if (const char* button = hasBoosted ? "Collect" : "Boost"; stage.TryFind(button)) {
                stage.Tap(button);
            }
            stage.Seconds(0.2);
        }
        Amounts gains = stage.Gains();
        if (isAdLate) continue;  // it was credited, but the badges had left already
        // A credit of 0 means no boost, so the wallet keeps its plain amount: 6 × 1, or 12 after a
        // credit of 2. The last chip is wallet 1 also when wallet 0 has gone.
        EXPECT_EQ(gains.back(), 6 * std::max(1.f, stage.Credited[1]));
        if (gains.size() == 2) EXPECT_EQ(gains[0], 4 * std::max(1.f, stage.Credited[0]));
    }
}

TEST(CollectScreenTest, TellsThePayerOnceAlsoIfTheRiseIsCutShort) {
    Collecting stage("en", "tablet");
    for (const bool isTurned : {true, false}) {
        const auto payer = std::make_shared<TestSkipIt>();
        stage.Prepare(Mode::DoubleAll, {4, 6}).SkipIt = payer;
        stage.Launch();
        stage.Tap("Collect");
        // Cuts in right after the tap on Collect, once by turning the device and once by removing
        // a wallet.
        isTurned ? stage.Turn() : stage.Card->OnWidgetTerminationRequest(JexoId(9, 1));
        // The gains themselves don't matter here; the call waits for the end and checks the host.
        stage.Gains();
        EXPECT_EQ(payer->Collects, 1);
    }
}

TEST(CollectScreenTest, EndsQuietlyWithItsScene) {
    // At 0.2 seconds the offer may not be there yet; at 1 second it can be tapped, and the scene
    // then ends during the highlight.
    for (double seconds : {0.2, 1.0}) {
        Collecting stage;
        stage.Open(Mode::MultiplyAll, {4}, seconds);
        if (stage.TryFind("Boost")) stage.Tap("Boost");
        stage.Windows->GetNode()->Destroy();
        // Longer than the 2.9 seconds within which the selector's highlight leads to a request, so
        // one that outlived the scene would be counted.
        stage.Seconds(3);
        EXPECT_EQ(stage.Ads->Requests, 0);
        EXPECT_EQ(stage.Mistakes, "");
    }
}

}  // namespace
}  // namespace vellicor::ui::cards
