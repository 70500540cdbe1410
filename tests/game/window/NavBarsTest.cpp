/*
 * Builds navigation bars from a few parts and checks how one controller divides its work between
 * two of them, the bar made from a template and the screen's own. Make assembles both, fills the
 * fields by name and initializes the controller; the tests then call the controller and look at
 * the parts by path, the template's copy under Place/Bar and the other under Local. Animated
 * slider moves are followed by stepping frames of 0.05. The last test adds the progress
 * controller, which passes the level's state on to the bars.
 */
#include <gtest/gtest.h>

#include "app/ads/IAdsVellicorManager.h"
#include "engine/Scenes.h"
#include "game/events/PieceEvents.h"
#include "game/hints/HintViewAggregator.h"
#include "game/window/GameWindowNavBarsController.h"
#include "game/window/GameWindowProgressController.h"
#include "levels/model/MainModel.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"

namespace vellicor::game {
namespace {

using levels::LevelType;

// Does nothing when told to expand or collapse; the test needs just its address, to see which
// expander the controller picks.
struct IdleExpander : HintButtonExpanderBase {
    static void Describe(auto& fields) { fields.template Class<IdleExpander, HintButtonExpanderBase>(); }
    bool IsExpanded() override { return false; }
    bool AcceptsTaps() override { return true; }
    Rectangle* TooltipHandAnchor() override { return nullptr; }
    void Expand(bool, Action) override {}
    void Collapse() override {}
};

// Bars with few or many parts, beside each other on one screen.
struct NavBarsTest : savedata::SaveDataTest {
    std::shared_ptr<levels::MainModel> Main = std::make_shared<levels::MainModel>();
    std::shared_ptr<PieceEvents> Pieces = std::make_shared<PieceEvents>();
    app::IAdsVellicorManager Ads;
    Ref<GameWindowNavBarsController> Bars;

    void SetUp() override {
        SaveDataTest::SetUp();
        Services->Bind<HintViewAggregator>(std::make_shared<HintViewAggregator>());
        Services->Bind<PieceEvents>(Pieces);
        Play(LevelType::Progression, 4);
    }
    // Swaps the current level. After Make this must be followed by another Initialize, which takes
    // the new level in, as the test of titles does.
    void Play(LevelType type, int indexInScroll) {
        Main->CurrentLevelModel =
            levels::LevelModel::CreateForSomeLevel(7, 0, type, "1", nullptr, false, indexInScroll);
    }
    template <class T>
    static T* AddPart(GameNavBar* bar, const char* name) {
        // The name serves twice, for the node and for the bar's field, so it must be spelled
        // exactly as the field is.
        T* part = bar->GetNode()->AddChild(name)->template Add<T>();
        tests::SetField(bar, name, part);
        return part;
    }
    static void AddButton(GameNavBar* bar) {
        Node* node = bar->GetNode()->AddChild("backButton");
        node->Add<Button>();
        // The bar's field gets this component, while the tests click the plain Button on the same
        // node.
        tests::SetField(bar, "backButton", node->Add<ui::JexoButton>());
    }
    // The bar that variants bring has the first kind of parts, the screen's own one the second.
    void Make(const std::function<void(GameNavBar*)>& addToActive, const std::function<void(GameNavBar*)>& addToLocal) {
        // This node is just the pattern inside the template. The controller makes its own copy
        // under Place, so the tests must look there and not at this one.
        auto bar = Node::Make("Bar");
        addToActive(bar->Add<GameNavBar>());
        Node* screen = App->GetScenes().Root()->AddChild("Screen");
        Bars = screen->Add<GameWindowNavBarsController>();
        auto* local = screen->AddChild("Local")->Add<GameNavBar>();
        addToLocal(local);
        tests::SetField(Bars.Get(), "parent", screen->AddChild("Place"));
        tests::SetField(Bars.Get(), "localNavBar", local);
        tests::SetField(Bars.Get(), "defaultNavBar", std::make_shared<Template>(bar));
        // Comes last because the controller needs the place, the local bar and the template set
        // above.
        Bars->Initialize(*Main, Ads, *Player, DeckType::Default);
    }
    Node* Part(const char* path) { return App->GetScenes().Root()->Find(std::string("Screen/") + path); }
};

TEST_F(NavBarsTest, TheScreensOwnBarFillsInWhatTheOtherLacks) {
    Make([](GameNavBar* bar) { AddButton(bar); },
         [](GameNavBar* bar) {
             AddButton(bar);
             AddPart<Slider>(bar, "slider");
             AddPart<HintView>(bar, "hintView");
         });
    // The template's bar has no hint view, so the local one serves. Neither bar has a present, and
    // the answer is then null.
    EXPECT_EQ(Bars->HintView(), Part("Local/hintView")->Get<HintView>());
    EXPECT_FALSE(Bars->PresentContainer());
    Bars->SetActive(false);
    EXPECT_FALSE(Part("Place/Bar/backButton")->ActiveSelf());
    EXPECT_FALSE(Part("Local/slider")->ActiveSelf());
    Bars->SetProgressBarVisible();
    EXPECT_TRUE(Part("Local/slider")->ActiveSelf());
    Bars->UpdateSliderValue(0.25f, false);
    EXPECT_EQ(Part("Local/slider")->Get<Slider>()->Value(), 0.25f);
    // With true the value starts to move instead of jumping: it is still 0.25 right after the call
    // and has reached 0.75 after 8 frames, 0.4 in all.
    Bars->UpdateSliderValue(0.75f, true);
    EXPECT_EQ(Part("Local/slider")->Get<Slider>()->Value(), 0.25f);
    for (int i = 0; i < 8; ++i) Frame(0.05);
    EXPECT_EQ(Part("Local/slider")->Get<Slider>()->Value(), 0.75f);
    // The last piece of a stage, and at once the next stage.
    Bars->UpdateSliderValue(1, true);
    Bars->UpdateSliderValue(0, true);
    // The second move waits for the first. After 7 frames, 0.35 in all, the slider stands at 1
    // although 0 has been asked for already; 10 more bring it down to 0.
    for (int i = 0; i < 7; ++i) Frame(0.05);
    EXPECT_EQ(Part("Local/slider")->Get<Slider>()->Value(), 1);
    for (int i = 0; i < 10; ++i) Frame(0.05);
    EXPECT_EQ(Part("Local/slider")->Get<Slider>()->Value(), 0);

    int backs = 0;
    Bars->Subscribe([&] { ++backs; }, {}, false);
    // Both bars have a back button and both report to the same handler, so the two clicks count 2.
    // After Unsubscribe a further click must leave it there.
    Part("Place/Bar/backButton")->Get<Button>()->Clicked();
    Part("Local/backButton")->Get<Button>()->Clicked();
    EXPECT_EQ(backs, 2);
    Bars->Unsubscribe();
    Part("Local/backButton")->Get<Button>()->Clicked();
    EXPECT_EQ(backs, 2);
}

TEST_F(NavBarsTest, TheScreensOwnExpanderServesAHintButtonWithoutOne) {
    Make([](GameNavBar* bar) { AddPart<HintView>(bar, "hintView"); },
         [](GameNavBar* bar) { AddPart<HintView>(bar, "hintView"); });
    EXPECT_FALSE(Bars->HintExpander());
    // The order matters. The local expander is found first, for want of another, and then the one
    // in the template's bar goes before it. The other way round, the second pass would still find
    // the first expander.
    for (const char* path : {"Local/hintView", "Place/Bar/hintView"}) {
        auto* expander = Part(path)->Add<IdleExpander>();
        tests::SetField(Part(path)->Get<HintView>(), "expander", expander);
        EXPECT_EQ(Bars->HintExpander(), expander) << path;
    }
}

TEST_F(NavBarsTest, OneProgressIsEnoughAndOnlySecretLevelsHaveTitles) {
    auto withSliderAndTitle = [](GameNavBar* bar) {
        AddPart<Slider>(bar, "slider");
        AddPart<Text>(bar, "secretLevelTitle");
    };
    Make(withSliderAndTitle, withSliderAndTitle);
    Bars->SetProgressBarVisible();
    // Both bars have a slider, and the template's one wins; the local one stays hidden instead of
    // showing the same progress twice.
    EXPECT_TRUE(Part("Place/Bar/slider")->ActiveSelf());
    EXPECT_FALSE(Part("Local/slider")->ActiveSelf());
    EXPECT_FALSE(Part("Local/secretLevelTitle")->ActiveSelf());
    Play(LevelType::TodaysGoals, 0);
    Bars->Initialize(*Main, Ads, *Player, DeckType::Default);
    EXPECT_TRUE(Part("Local/secretLevelTitle")->ActiveSelf());
}

TEST_F(NavBarsTest, CountsPiecesAndHidesWithTheFinishedPicture) {
    Make([](GameNavBar* bar) { AddPart<Slider>(bar, "slider"); }, [](GameNavBar*) {});
    auto* progress = Bars->GetNode()->Add<GameWindowProgressController>();
    tests::SetField(progress, "navBars", Bars.Get());
    auto& texts = tests::FieldOf<std::vector<Ref<GameWindowProgressText>>>(progress, "texts");
    for (const char* name : {"First", "Second"}) {
        Node* node = Bars->GetNode()->AddChild(name);
        texts.push_back(node->Add<GameWindowProgressText>());
        tests::SetField(texts.back().Get(), "text", node->Add<Text>());
    }
    levels::LevelModelData& level = *Main->CurrentLevelModel->Data;
    level.SetPiecesCount(3);
    level.MatchPiece("a");
    // 5 is past the end of the two texts. The mistake is logged and the first text is used
    // instead, showing 1 matched piece of 3.
    progress->Initialize(Main->CurrentLevelModel, 5, 3);
    ExpectLogged("sets no 'texts[5]'");
    progress->Subscribe();
    EXPECT_EQ(Part("First")->Get<Text>()->GetText(), "1/3");
    EXPECT_FALSE(Part("Second")->ActiveSelf());
    EXPECT_TRUE(Part("Place/Bar/slider")->ActiveSelf());

    // The value is set on the level alone and comes to the slider by way of the progress
    // controller; 8 frames give the move time to end.
    level.SetCurrentGroupProgress(0.5f);
    for (int i = 0; i < 8; ++i) Frame(0.05);
    EXPECT_EQ(Part("Place/Bar/slider")->Get<Slider>()->Value(), 0.5f);
    Pieces->CompleteEvent();
    EXPECT_FALSE(Part("First")->ActiveSelf());
    EXPECT_FALSE(Part("Place/Bar/slider")->ActiveSelf());

    level.MatchPiece("b");
    level.MatchPiece("c");
    // All three pieces are matched now, so the text stays hidden even though 1 is a proper index,
    // that of Second.
    progress->Initialize(Main->CurrentLevelModel, 1, 3);
    EXPECT_FALSE(Part("Second")->ActiveSelf());
}

}  // namespace
}  // namespace vellicor::game
