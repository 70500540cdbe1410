// What the postcard views can do for a game that has more than this one: previews, avatars, videos and animations.

#include "desktop/Launch.h"
#include "engine/assets/Assets.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/postcards/screen/PostcardEventScreenDebug.h"
#include "tests/liveops/events/postcards/PostcardScreenTest.h"
#include "tests/liveops/events/ui/EventUiSamples.h"

namespace vellicor::postcard {
namespace {

using testing::ElementsAre;
using tests::ShippedAsset;

// Records what the screen asks of a preview and draws nothing. SetData just stores the level, and
// ChangeView is the step that puts it on display, so a level that was handed over but not shown
// can be told apart. The actions passed to the showing and hiding calls are dropped without being
// run.
struct SamplePreview : events::ILevelPreviewController {
    events::LevelPreviewData Given, OnDisplay;
    bool IsUp = false, IsFinalized = false;
    Action Click;

    bool IsShown() const override { return IsUp; }
    uint32_t Stage() const override { return OnDisplay.Stage; }
    std::string CurrentLevelId() const override { return OnDisplay.LevelId; }
    void ShowAnimation(bool, Action, float) override { IsUp = true; }
    void HideAnimation(bool, Action) override { IsUp = false; }
    void ChangeView(bool, Action) override {
        OnDisplay = Given;
        IsUp = true;
    }
    void SetData(const events::LevelPreviewData& data) override { Given = data; }
    void Subscribe(Action onClick) override { Click = std::move(onClick); }
    void Unsubscribe() override { Click = {}; }
    void DoFinalize() override { IsFinalized = true; }
};

// Starts the keys scenario with the postcard event as its sole event type, and replaces how that
// type is created. The controller then gets the sample preview, videos and avatars along with the
// shipped settings.
void BeginRicherGame() {
    desktop::Launch(desktop::Scenario::Load(tests::Player::BuiltAssets(), "postcard-keys"));
    ProjectContext::AddCallback<adapters::EventTypes>([](Ref<adapters::EventTypes> types) {
        types->Rows = {types->Of(events::EventTypeIds::PostcardId)};
        types->Rows[0].Create = [](IContext& services) {
            return std::make_shared<PostcardController>(PostcardControllerInitializationData{
                .Settings = ShippedAsset<PostcardSettingsScriptable>(PostcardSettingsScriptable::Shipped),
                .Setup = adapters::KitSetupWithVideosOf(services),
                .LevelPreviewController = std::make_shared<SamplePreview>(),
                .IsAvatars = true});
        };
    });
}

struct PostcardHostTest : PostcardScreenTest {
    PostcardHostTest() : PostcardScreenTest("postcard-keys", BeginRicherGame) {}

    // The cast is unchecked and holds because BeginRicherGame has put a SamplePreview there.
    static SamplePreview& Preview() {
        return static_cast<SamplePreview&>(*Type().InitializationData().LevelPreviewController);
    }
    // The wait lets the preview follow the step before it is read. A hidden preview keeps its last
    // level, so IsUp has to be asked first.
    std::string PreviewAfter(const std::string& step) {
        Game.Take({step, "wait=0.6"});
        return Preview().IsUp ? Preview().OnDisplay.LevelId : "hidden";
    }
};

TEST_F(PostcardHostTest, ThePreviewFollowsTheSelectedCellAndStartsItsLevel) {
    auto balance = SampleBalance({4, 4});
    balance.Meta.IsPreview = true;
    balance.Stages[0].Levels[2].Meta = 77;
    Launch(balance);
    Open();
    EXPECT_EQ(PreviewAfter("postcards"), "0-0");
    // Cells count from 1 and level ids from 0, so the third cell is "0-2". Tapping the selected
    // cell again hides its preview, and a further tap brings it back.
    EXPECT_EQ(PreviewAfter("tap=Cell#3"), "0-2");
    EXPECT_EQ(Preview().OnDisplay.Metadata, 77u);
    EXPECT_EQ(PreviewAfter("tap=Cell#3"), "hidden");
    EXPECT_EQ(PreviewAfter("tap=Cell#3"), "0-2");
    EXPECT_EQ(PreviewAfter("drag=0.8,0.5:0.2,0.5"), "hidden");
    EXPECT_EQ(PreviewAfter("tap=Content/Play"), "0-2");
    EXPECT_FALSE(Preview().IsFinalized);

    ExpectLogged("Events Core Catalog");  // the game has no picture for this level
    // Runs a copy of the action: starting the level may lead to Unsubscribe, which empties Click,
    // and an action must not be destroyed while it runs.
    Action(Preview().Click)();
    EXPECT_THAT(Actions(), ElementsAre("ge_screen play"));
}

TEST_F(PostcardHostTest, TheAvatarsBadgeComesAfterItsPromotionAndTheKeysWaitForIt) {
    auto balance = SampleBalance({4}, 2);
    balance.Avatars.push_back({{{.AvatarValue = 0, .Level = 4}}});
    Shipped.Avatars = {{.AvatarId = 12, .Value = 0}};
    Launch(balance);
    Complete(1);
    Open(4);
    EXPECT_FALSE(Game.TryFind("Content/Avatar"));
    Game.WaitFor("Content/Avatar");
    // One level is done and all 4 keys are still there, so the purchase has not begun before the
    // promotion was shown. At two keys a cell they then buy two more, which makes the counter 3/4.
    EXPECT_EQ(Standing(), "stage 0: x... 4 keys");
    EXPECT_TRUE(Launched()->Meta().HasFlag(AvatarPromotionShown));
    Game.Take({"reads=Counter:3/4", "postcards", "tap=Content/Avatar", "postcards"});
    Game.Keep("postcards-avatar");
}

TEST_F(PostcardHostTest, ABatchThatIsCutShortPresentsItsCardAtOnceAndOnlyOnce) {
    auto balance = SampleBalance({4, 4}, 2);
    balance.Avatars.push_back({{{.AvatarValue = 0, .Level = 8}}});
    Shipped.Avatars = {{.AvatarId = 12, .Value = 0}};
    Launch(balance);
    // At two keys a cell, 9 keys pay for the four cells of the first card and leave 1. The wallet
    // shows that 1 while the cells are still being presented.
    Open(9);
    Game.Take({"reads=Content/Wallet:1"});
    // Cuts the presentation short. The award must come up regardless, and the long wait below
    // would reveal a second one.
    Game.Tap("Content/Avatar");
    Game.Expect(
        "the award", [this] { return Game.TryFind("Award/Award") != nullptr; }, 30);
    Game.Take({"reads=Counter:4/4", "tap=Panel/Button", "postcards", "wait=10", "absent=Award/Award"});
    EXPECT_EQ(ShownCard(), 1);
    EXPECT_EQ(Screen().SelectedLevelView()->Level()->LevelId, "1-0");
    EXPECT_EQ(Standing(), "stage 1: .... 1 keys");
}

TEST_F(PostcardHostTest, AVideoPaysItsKeysOnceWhetherTheyAreSeenToFlyOrNot) {
    auto balance = SampleBalance({4}, 30);
    balance.Meta.KeysPerRewarded = 10;
    Launch(balance);
    Open();
    // The video's keys fly in as a stack. The list is run twice, and the second time the screen is
    // left before they land.
    const Words watch = {"postcards", "tap=Content/Play", "for=Advert", "gone=Advert", "for=Income/Stack"};
    Game.Take(watch);
    Game.Take({"reads=Content/Wallet:0", "wait=0.5"});
    Game.Keep("postcards-video-keys");
    // The counter climbs with the flying keys through 3 and 6 to the 10 that one video pays.
    Game.Take({"reads=Content/Wallet:3", "reads=Content/Wallet:6", "reads=Content/Wallet:10", "gone=Income/Stack"});

    Game.Take(watch);
    Game.Take({"back", "screen=gallery_screen", "wait=5"});
    // Two videos make 20, so leaving early neither loses the second payment nor doubles it.
    EXPECT_EQ(Launched()->Wallet().Balance(), 20u);
}

TEST_F(PostcardScreenTest, TheGamesAnimationPlaysOnlyOnAFinishedCardThatIsShown) {
    struct SampleAnimation : events::IPostcardLeaderboardAnimationController {
        std::set<uint32_t> Playing, Finalized;
        void StartAnimation(const events::PostcardAnimationData& card) override { Playing.insert(card.Stage); }
        void StopAnimation(const events::PostcardAnimationData& card) override { Playing.erase(card.Stage); }
        void FinalizeAnimation(const events::PostcardAnimationData& card) override { Finalized.insert(card.Stage); }
    };
    Launch(SampleBalance({1, 1, 4}));
    // Finishes the cards 0 and 1, which have one level each, and leaves card 2 open.
    Complete(2);
    const auto animation = std::make_shared<SampleAnimation>();
    const auto settings = Launched()->Load<postcards::PostcardEventScreenCreateSettings>(
        events::EventPackageType::Resources, Launched()->Bundle()->EventScreenSettingsPath);
    auto* viewer = ShippedAsset("postcards/viewer")->Instantiate<postcards::PostcardViewer>(Game.Find("Windows"));
    viewer->Show({.Ev = Launched(),
                  .StageView = settings->StageView,
                  .LevelView = settings->LevelView,
                  .Animations = postcards::AnimationsOf({.EventScreenSettings = settings}),
                  .HostAnimation = animation},
                 300);

    // Going from card 1 to the unfinished card 2 must stop the animation without starting another,
    // and going on to card 0 must start that one alone.
    for (const auto& [card, playing] : {std::pair<int, std::set<uint32_t>>{1, {1}}, {2, {}}, {0, {0}}}) {
        viewer->MoveContentToSlideIndex(card, true);
        Game.Seconds(0.5);
        EXPECT_EQ(animation->Playing, playing) << card;
    }
    viewer->GetNode()->DestroyNow();
    // All three cards are finalized with the viewer, including the one whose animation was not
    // played.
    EXPECT_EQ(animation->Finalized.size(), 3u);
}

TEST_F(PostcardScreenTest, TheDevelopersButtonsActOnlyWhileSubscribed) {
    Open();
    int presses = 0;
    const auto debug = std::make_shared<postcards::PostcardEventScreenDebug>(
        Screen().Parts().DebugRoot.Get(), 7,
        postcards::PostcardEventScreenDebug::Actions{.PlusOne = [&] { ++presses; }});
    debug->Subscribe();
    // Subscribing twice must not double the action: one tap counts as one press.
    debug->Subscribe();
    Game.Take({"postcards", "absent=+10$", "tap=+1"});
    Game.Keep("postcards-debug");
    debug->Unsubscribe();
    // The button can still be tapped after Unsubscribe, but the count stays at 1.
    Game.Take({"tap=+1"});
    EXPECT_EQ(presses, 1);
}

TEST_F(PostcardScreenTest, ACrownShowsOnlyForAMedalThatItKnows) {
    const auto crowns = std::make_shared<postcards::PostcardsLeaderboardsEventCrownsScriptable>();
    crowns->RanksInfo = {{.SubType = 200, .Picture = ShippedAsset<Sprite>("postcards/crown-silver")}};
    Node* crown = ShippedAsset("postcards/crown")->Instantiate(Game.Find("Windows"));
    // One crown goes through all three medals, with the known one first, so the other two must
    // also hide what the first has shown.
    for (const auto& [medal, isShown] : {std::pair<uint16_t, bool>{200, true}, {150, false}, {0, false}}) {
        crown->Get<postcards::AwardCrown>()->Show({medal, 2, crowns});
        EXPECT_EQ(Game.TryFind("Crown/Rank") != nullptr, isShown) << medal;
    }
    // A medal that is not in the list hides the rank and leaves the picture of the last known one
    // in place.
    EXPECT_EQ(crown->Get<Image>()->GetSprite(), crowns->RanksInfo[0].Picture);
}

}  // namespace
}  // namespace vellicor::postcard
