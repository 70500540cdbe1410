/*
 * Tests the smaller parts of the daily views on their own: an ellipse mesh, a sliding decoration,
 * a popup's animation, a row that reuses its elements and the badge on the play button. Apart from
 * the badge, which needs the open calendar, the parts are placed directly under the windows' node,
 * either through AddSample or from a short XML template.
 */
#include "engine/Clock.h"
#include "engine/assets/ComponentRegistry.h"
#include "tests/liveops/daily/ui/CalendarTest.h"
#include "tests/support/SampleModifiers.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;

using DailyViewComponentsTest = CalendarTest;

// The rectangle gets its size before the component is added, so the component finds it in place
// from the start.
template <class T>
T* AddSample(Node* parent, Vec2 size = {100, 100}) {
    Node* node = parent->AddChild("Sample");
    node->Add<Rectangle>()->SetSize(size);
    return node->Add<T>();
}

TEST_F(DailyViewComponentsTest, TheEllipseIsCutOffAtItsMaximum) {
    auto* ellipse = AddSample<DailyChallengeCircleMeshEffect>(Windows().GetNode(), {200, 100});
    ellipse->TopColor = White;
    ellipse->BottomColor = Black;
    ellipse->VerticalMaximum = 0.75f;
    Mesh mesh;
    ellipse->ChangeMesh(mesh);
    // 72 vertices and 35 times 6 indices fit a strip of 36 pairs, top and bottom, with a quad
    // between neighbours.
    ASSERT_EQ(mesh.Vertices.size(), 72);
    EXPECT_EQ(mesh.Triangles.size(), 35 * 6);
    EXPECT_EQ(mesh.Vertices[0].Position, Vec3(100, 0));
    const MeshVertex &top = mesh.Vertices[36], &bottom = mesh.Vertices[37];
    // The ellipse is 100 high and centred on 0, so a maximum of 0.75 cuts it at -50 + 75 = 25
    // while the bottom stays at -50.
    EXPECT_NEAR(top.Position.y, 25, 0.01);
    EXPECT_NEAR(bottom.Position.y, -50, 0.01);
    EXPECT_EQ(top.Colour, Color32(White));
    EXPECT_EQ(bottom.Colour, Color32(Black));

    ellipse->PointsCount = 70;
    // The same mesh is filled again, so an unchanged count also shows that the old vertices were
    // replaced and not added to.
    ellipse->ChangeMesh(mesh);
    EXPECT_EQ(mesh.Vertices.size(), 72);
}

TEST_F(DailyViewComponentsTest, ADecorationSlidesInWhileTheGameIsPaused) {
    // At a time scale of 0 the slide can advance only by unscaled time. After 10 frames it still
    // waits at 300, and after 80 more it has arrived at 0.
    App().GetClock().SetTimeScale(0);
    const Rectangle& place = *AddSample<DailyChallengeMovingObject>(Windows().GetNode())->GetRectangle();
    Player.Frames(10);
    EXPECT_EQ(place.AnchoredPosition().y, 300);
    Player.Frames(80);
    EXPECT_EQ(place.AnchoredPosition().y, 0);
}

TEST_F(DailyViewComponentsTest, APopupSpringsUpUnlessScreenshotsAreTaken) {
    Node* popup = SampleTemplate(R"(
        <Node><Image/><PopupDefaultAnimation background="#" content="#Panel"/><Node name="Panel"><CanvasGroup/></Node></Node>)")
                      ->Instantiate(Windows().GetNode());
    std::string steps;
    const auto note = [&](const char* step) { return [&steps, step] { steps += step; }; };
    auto& animation = *popup->Get<PopupDefaultAnimation>();
    animation.PlayShow(note("show "), note("shown "));
    Player.Seconds(0.3);
    EXPECT_EQ(steps, "show ");
    // Hiding starts while the popup is still being shown. The show is completed first: the
    // background is at its full 0.6 right away, and shown is noted before hide.
    animation.PlayHide(note("hide "), note("hidden "));
    EXPECT_FLOAT_EQ(popup->Get<Image>()->Alpha(), 0.6f);
    Player.Seconds(0.35);
    EXPECT_EQ(std::exchange(steps, {}), "show shown hide hidden ");

    DailyChallengeScreencastSettings::Instance().IsScreencast = true;
    // For screenshots nothing is animated, so both callbacks have run before PlayShow returns.
    animation.PlayShow(note("show "), note("shown"));
    EXPECT_EQ(steps, "show shown");
}

struct SampleRowElement : DailyChallengeAbstractScrollRowElement {
    static void Describe(auto& fields) {
        fields.template Class<SampleRowElement, DailyChallengeAbstractScrollRowElement>();
    }
    // Throws std::bad_any_cast if the value is not an int.
    void SetData(const std::any& data) override { Number = std::any_cast<int>(data); }
    int Number = 0;
};

struct SampleRow : DailyChallengeAbstractRowData {
    explicit SampleRow(std::vector<std::any> numbers) { Data = std::move(numbers); }
    float GetCellSize() const override { return 40; }
    int GetCellKind() const override { return 2; }
};

TEST_F(DailyViewComponentsTest, ARowKeepsItsElementsForLaterRows) {
    App().GetAssets().Registry().Add<SampleRowElement>();
    auto& row = *SampleTemplate(R"(
        <Node>
            <HorizontalLayout/>
            <DailyChallengeScrollRow element="#Element" layoutGroup="#" itemSize="daily/results/FlaresScale"
                                     layoutGroupSettings="main/HeadLayout"/>
            <Node name="Element" active="false"><SampleRowElement/></Node>
        </Node>)")
                     ->Instantiate(Windows().GetNode())
                     ->Get<DailyChallengeScrollRow>();
    // Fills the row and lists the numbers of the elements found. The inactive template and spare
    // elements must not appear, or old numbers would show up among the new ones.
    const auto show = [&](std::vector<std::any> numbers) {
        row.SetData(std::make_shared<SampleRow>(std::move(numbers)));
        std::vector<int> shown;
        for (auto* element : row.GetNode()->GetAllInChildren<SampleRowElement>()) shown.push_back(element->Number);
        return shown;
    };
    EXPECT_THAT(show({1, 2, 3}), ElementsAre(1, 2, 3));
    EXPECT_THAT(show({4}), ElementsAre(4));
    EXPECT_THAT(show({5, 6}), ElementsAre(5, 6));
    // The template and the three elements made for the longest row. The later rows of one and two
    // numbers added none and removed none.
    EXPECT_EQ(row.GetNode()->ChildCount(), 4);
}

TEST_F(DailyViewComponentsTest, ThePlayButtonWearsTheFirstModifiersBadge) {
    const auto modifiers = std::make_shared<tests::SampleModifiers>(std::vector<uint32_t>{7, 8});
    // The controller has to be in place before the calendar opens, because the badge is expected
    // as soon as it has settled.
    const_cast<DailyChallengeInitializationData&>(Daily().InitializationData()).ModifierController = modifiers;
    // Searches all scenes, so a second badge or one left over from before the update would be
    // found too.
    const auto worn = [] {
        std::vector<uint32_t> ids;
        for (auto* badge : App().GetScenes().FindAll<tests::SampleModifierBadge>()) {
            ids.push_back(badge->Data().Id.SystemId);
        }
        return ids;
    };
    OpenAndSettle();
    EXPECT_THAT(worn(), ElementsAre(7));
    // With 7 gone, 8 is the first in the list, but the button learns of it through the call that
    // follows.
    modifiers->Badges.erase(modifiers->Badges.begin());
    modifiers->ModifierBadgesUpdateRequired();
    EXPECT_THAT(worn(), ElementsAre(8));
}

}  // namespace
}  // namespace vellicor::daily
