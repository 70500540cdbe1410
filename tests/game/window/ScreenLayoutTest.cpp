/*
 * Checks four parts of the game screen's layout one by one: the choice between layouts, the
 * spotlight that borrows nodes and gives them back, the deck's column and the plane for effects.
 * The last three build small trees of nodes under the scene's root and measure them. The level
 * from the fixture serves the first test alone, where layouts are asked for their heights.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "game/window/FadeSpotlight.h"
#include "game/window/GamePlayUIPlane.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "game/window/GameWindowLayoutController.h"
#include "levels/model/LevelModel.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/Fields.h"

namespace vellicor::game {
namespace {

using Priority = GameScreenLayoutResolver::Priority;

// Gives the same minimum height for every layout element, so that a single number tells which
// layout has answered. The two extra touch zones stay at their defaults.
struct Heights : IGameScreenLayoutProvider {
    explicit Heights(float height) : Height(height) {}
    float Height;
    LayoutElementSettings Element() const {
        LayoutElementSettings settings;
        settings.MinHeight = Height;
        return settings;
    }
    LayoutElementSettings Header(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings TopBoardEmptySpace(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings Board(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings BottomBoardEmptySpace(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings Scroll(levels::LevelModel&) override { return Element(); }
    RectTransformSettings ScrollExtraTouchZoneTop(levels::LevelModel&) override { return {}; }
    RectTransformSettings ScrollExtraTouchZoneBottom(levels::LevelModel&) override { return {}; }
    LayoutElementSettings ScrollPaddingTop(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings ScrollSafeArea(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings ScrollPaddingBottom(levels::LevelModel&) override { return Element(); }
    LayoutElementSettings BannerEmptySpace(levels::LevelModel&) override { return Element(); }
};

struct ScreenLayoutTest : savedata::SaveDataTest {
    std::shared_ptr<levels::LevelModel> Level;
    void SetUp() override {
        SaveDataTest::SetUp();
        Level = levels::LevelModel::CreateForSomeLevel(7, 0, levels::LevelType::Progression, "1", nullptr, false, 3);
    }
};

TEST_F(ScreenLayoutTest, TheHighestLayoutThatMayShowTheLevelCounts) {
    auto usual = std::make_shared<Heights>(1), deck = std::make_shared<Heights>(2);
    GameScreenLayoutResolver resolver(usual);
    // Before Initialize there is no layout to give, and asking for one throws instead of returning
    // null.
    EXPECT_THROW(resolver.GetLayoutProvider(false), std::logic_error);
    resolver.Initialize();
    EXPECT_EQ(resolver.GetLayoutProvider(true), usual);

    auto economy = std::make_shared<OverrideGameScreenLayoutProvider>(resolver.GetLayoutProvider(false));
    economy->BottomBoardEmptySpaceOverride = Heights(14).Element();
    // Added with false, this layout is found when asked for with false and passed over when asked
    // for with true, though it ranks above the usual one.
    resolver.AddLayoutProvider(Priority::IapEconomy, false, economy);
    EXPECT_EQ(resolver.GetLayoutProvider(false), economy);
    EXPECT_EQ(resolver.GetLayoutProvider(true), usual);
    // The overridden part gives 14, while the board has no override and comes from the wrapped
    // layout, with its 1.
    EXPECT_EQ(economy->BottomBoardEmptySpace(*Level).MinHeight, 14);
    EXPECT_EQ(economy->Board(*Level).MinHeight, 1);

    resolver.AddLayoutProvider(Priority::DeckParams, true, usual);
    resolver.AddLayoutProvider(Priority::DeckParams, true, deck);  // takes its place
    EXPECT_EQ(resolver.GetLayoutProvider(true), deck);
    resolver.RemoveLayoutProvider(Priority::DeckParams);
    resolver.RemoveLayoutProvider(Priority::NewTabletDesign);  // there is none
    // The economy layout is still there, but it doesn't count for true, so the usual one is back.
    EXPECT_EQ(resolver.GetLayoutProvider(true), usual);
    EXPECT_EQ(resolver.DefaultLayoutProvider(), usual);
}

TEST_F(ScreenLayoutTest, TheSpotlightPutsEverythingBack) {
    Node* root = App->GetScenes().Root();
    Node* row = root->AddChild("Row");
    row->GetOrAdd<Rectangle>();
    row->AddChild("First");
    Node* second = row->AddChild("Second");
    second->GetOrAdd<Rectangle>()->SetSizeDelta({30, 20});
    row->AddChild("Third");
    Node* fade = root->AddChild("Fade");
    auto* spotlight = fade->Add<FadeSpotlight>();
    const Vec3 place = second->WorldPosition();

    spotlight->Return(second->GetRectangle());  // was never taken
    spotlight->Grab(nullptr);
    spotlight->Grab(second->GetRectangle());
    // Grabbing the same node twice must not leave a second placeholder, which would make four
    // children below instead of three.
    spotlight->Grab(second->GetRectangle());
    EXPECT_EQ(second->Parent(), fade);
    ASSERT_EQ(row->ChildCount(), 3);
    // The placeholder takes over the node's index and size, so that First and Third have no reason
    // to move up.
    EXPECT_EQ(row->Child(1)->Name(), "Second_SpotlightPlaceholder");
    EXPECT_EQ(row->Child(1)->GetRectangle()->Size(), (Vec2{30, 20}));

    spotlight->ReturnAll();
    // Three again, as the placeholder leaves when the node returns to its old index.
    EXPECT_EQ(row->ChildCount(), 3);
    EXPECT_EQ(row->Child(1), second);
    EXPECT_EQ(second->WorldPosition(), place);

    spotlight->Grab(second->GetRectangle());
    // The node dies while the spotlight holds it. There is nothing to put back then, but the
    // placeholder must still go, which leaves First and Third.
    second->DestroyNow();
    spotlight->ReturnAll();
    EXPECT_EQ(row->ChildCount(), 2);  // without the placeholder
}

TEST_F(ScreenLayoutTest, ADecksColumnLeavesWidthsToItsParts) {
    Node* column = App->GetScenes().Root()->AddChild("Column");
    column->GetOrAdd<Rectangle>()->SetSizeDelta({300, 200});
    column->Add<GameWindowScrollLayout>();
    for (float height : {30.0f, 50.0f}) {
        Node* part = column->AddChild("Part");
        // The height of 10 must give way to the preferred 30 or 50, while the width of 120 must
        // stay and not be stretched to the column's 300.
        part->GetOrAdd<Rectangle>()->SetSizeDelta({120, 10});
        part->Add<LayoutElement>()->SetPreferredHeight(height);
    }
    Frame();
    const Area first = column->Child(0)->GetRectangle()->WorldBounds();
    const Area second = column->Child(1)->GetRectangle()->WorldBounds();
    EXPECT_EQ(first.Size(), (Vec2{120, 30}));
    EXPECT_EQ(second.Size(), (Vec2{120, 50}));
    // y grows upwards, so the first part lies on top and its lower edge meets the upper edge of
    // the second, without a gap.
    EXPECT_FLOAT_EQ(first.y, second.MaxY());
}

TEST_F(ScreenLayoutTest, AnEffectsPlaneLiesBetweenTheBarAndAHeight) {
    Node* screen = App->GetScenes().Root()->AddChild("Screen");
    screen->GetOrAdd<Rectangle>()->SetSizeDelta({400, 800});
    Node* node = screen->AddChild("Plane");
    node->GetOrAdd<Rectangle>()->SetSizeDelta({0, 0});
    auto* plane = node->Add<GamePlayUIPlane>();
    tests::SetField(plane, "safeArea", screen->GetRectangle());
    // The share counts from the bottom: a quarter of 800 puts the lower edge at 200. The upper
    // edge stays 52 below the top, at 748, so the middle that GetWorldY gives is 474 above the
    // screen's lower edge.
    plane->UpdateAnchors(0.25f);
    const Area area = node->GetRectangle()->WorldBounds(), whole = screen->GetRectangle()->WorldBounds();
    EXPECT_FLOAT_EQ(area.y, whole.y + 200);
    EXPECT_FLOAT_EQ(area.MaxY(), whole.MaxY() - 52);
    EXPECT_GT(area.x, whole.x);
    EXPECT_FLOAT_EQ(plane->GetWorldY(), area.Center().y);
}

}  // namespace
}  // namespace vellicor::game
