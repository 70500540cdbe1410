/*
 * Checks the effects used around the menu: covers and group fades, glow rays, a countdown, press
 * feedback, font materials and a position constraint. Most tests build their component through
 * AddSetUp, start an effect, let the player run and then read alpha, scale, text or position.
 * Callbacks are recorded as well, because the screens behind these effects act on them. The paper
 * over the game scene is the exception and runs in a whole game.
 */
#include "app/common/OptionalService.h"
#include "game/board/IFadedPaper.h"
#include "screens/common/CanvasGroupAnimations.h"
#include "screens/common/DateTimer.h"
#include "screens/common/FadedPaper.h"
#include "screens/common/GlowRays.h"
#include "screens/common/ItemPressAnimation.h"
#include "screens/common/LocalizedTextWithMaterial.h"
#include "screens/common/SelectivePositionConstraint.h"
#include "screens/main/LibraryFadeAnimation.h"
#include "tests/screens/main/MenuStage.h"
#include "tests/support/Fields.h"

namespace vellicor::screens {

namespace {

struct MenuEffectsTest : MenuStage {
    // The component starts once `setUp` has filled its fields.
    template <class T>
    T* AddSetUp(const std::function<void(T*)>& setUp) {
        // The node is switched off before the component is added, because on an active node the
        // component could start with empty fields.
        Node* node = Add<Rectangle>()->GetNode();
        node->SetActive(false);
        T* component = node->Add<T>();
        setUp(component);
        node->SetActive(true);
        return component;
    }
};

TEST(FadedPaperTest, CoversTheGameScene) {
    tests::GamePlayer player({.Scale = 0.25f});
    player.WaitForScreen("game_screen");
    player.Seconds(1);
    const Image& paper = *Ref(FadedPaper::Instance())->Get<Image>();
    EXPECT_EQ(paper.Alpha(), 0);
    bool isCovered = false;
    app::OptionalService<game::IFadedPaper>().Show(1, [&] { isCovered = true; });
    player.Seconds(0.5);
    // Halfway through the second the paper is already at 0.7, where a linear fade would be at 0.5.
    EXPECT_NEAR(paper.Alpha(), 0.7, 0.03);
    player.Seconds(0.6);
    EXPECT_TRUE(isCovered);
    const tests::Picture seen = player.Look();
    // A fully covered screen has one colour, so each pixel must equal the first.
    EXPECT_EQ(std::ranges::count(seen.Pixels, seen.Pixels.front()), std::ssize(seen.Pixels));
}

TEST_F(MenuEffectsTest, ASecondFadeOfTheCoverEndsTheFirst) {
    Image* cover = Add<Image>();
    auto* fade = AddSetUp<LibraryFadeAnimation>([&](auto* made) { tests::SetField(made, "fadeImage", cover); });
    std::string ended;
    fade->PlayShow([&] { ended += "shown "; });
    player.Frames(3);
    fade->PlayHide([&] { ended += "hidden"; });
    // Starting the hide runs the show's callback at once, and the hide begins with a transparent
    // cover. Its own callback comes only when it has run its time.
    EXPECT_EQ(ended, "shown ");
    EXPECT_EQ(cover->Alpha(), 0);
    player.Seconds(0.25);
    EXPECT_EQ(ended, "shown hidden");
}

TEST_F(MenuEffectsTest, GroupsChangeWhileTheyAreInvisible) {
    CanvasGroup *main = Add<CanvasGroup>(), *secondary = Add<CanvasGroup>();
    auto* change = AddSetUp<CanvasGroupSwitchAnimation>([&](auto* made) {
        tests::SetField(made, "main", main);
        tests::SetField(made, "secondary", secondary);
    });
    change->ToSecondary({});
    player.Seconds(0.05);
    // Early in the switch the main group still takes input and the secondary one is invisible and
    // lets input through. Their roles are exchanged only later, so the two never compete for a tap
    // at these two moments.
    EXPECT_TRUE(main->Interactable() && !secondary->BlocksInput() && secondary->Alpha() == 0);
    player.Seconds(0.25);
    EXPECT_TRUE(!main->BlocksInput() && main->Alpha() == 0 && secondary->Interactable() && secondary->Alpha() == 1);

    auto* blink =
        AddSetUp<CanvasGroupFadeInOutAnimation>([&](auto* made) { tests::SetField(made, "targetCanvasGroup", main); });
    std::vector<float> alphas;
    const Action note = [&] { alphas.push_back(main->Alpha()); };
    blink->DoFadeOutIn(note, note);
    player.Seconds(0.3);
    // The first callback comes at the invisible point, where content can be swapped unseen, and
    // the second when the group is fully back.
    EXPECT_EQ(alphas, (std::vector<float>{0, 1}));
}

TEST_F(MenuEffectsTest, RaysFollowThePictureAndFadeAsItLeaves) {
    Rectangle* picture = Add<Rectangle>({0, 40});
    auto* rays = AddSetUp<GlowRays>([&](auto* made) {
        // The lambda's parameter is generic, so the compiler needs the word template to read Add
        // as a template call.
        tests::SetField(made, "raysCanvasGroup", made->GetNode()->template Add<CanvasGroup>());
        tests::SetField(made, "levelPreview", picture);
    });
    const CanvasGroup& group = *rays->Get<CanvasGroup>();
    player.Frames(2);
    EXPECT_EQ(group.Alpha(), 0);
    rays->Initialize();
    player.Seconds(1);
    // The rays turn by about 10 degrees a second.
    EXPECT_NEAR(rays->GetNode()->Euler().z, 10, 0.3);
    // The rays are full at 40, where the picture stood when Initialize ran. They drop to 0.293
    // when it is 50 units higher and to nothing when it is 140 lower, in each case within one
    // frame.
    for (const auto [y, alpha] : {std::pair(40.0f, 1.0), {90, 0.293}, {-100, 0}}) {
        picture->SetAnchoredPosition({0, y});
        player.Frame();
        EXPECT_NEAR(group.Alpha(), alpha, 0.002) << y;
    }
}

TEST_F(MenuEffectsTest, TheDateTimerChangesItsUnitsInTheLastHourAndStopsAtZero) {
    Text* text = Make<Text>("ui/text/number");
    auto* timer = AddSetUp<DateTimer>([&](auto* made) { tests::SetField(made, "timer", text); });
    // 180000 seconds are 50 hours, shown as 2 days and 2 hours. A full hour still uses days and
    // hours, one second less switches to minutes and seconds, and a time in the past shows zeros,
    // not negative numbers.
    for (const auto [seconds, shown] :
         {std::pair(180000, "2d 2h"), {3600, "0d 1h"}, {3599, "59m 59s"}, {-70, "0m 0s"}}) {
        timer->Init(DateTime::Now().AddSeconds(seconds));
        EXPECT_EQ(text->GetText(), shown);
    }
    // 10.5 - 3.2 leaves 7.3 seconds, which is cut to 7. The odd fractions keep the check away from
    // the moment the number changes.
    timer->Init(DateTime::Now().AddSeconds(10.5));
    player.Seconds(3.2);
    EXPECT_EQ(text->GetText(), "0m 7s");
}

TEST_F(MenuEffectsTest, APressedItemStaysMirrored) {
    Node* item = Add<Image>()->GetNode();
    item->SetScale({-1, 1, 1});
    item->Add<ItemPressAnimation>();
    player.Frame();
    player.Press(player.Place(item));
    player.Seconds(0.2);
    // The press multiplies the authored scale by 0.97, so the minus sign that mirrors the item
    // survives. Setting a plain 0.97 would flip it.
    EXPECT_EQ(item->Scale(), Vec3(-0.97f, 0.97f, 1));
    player.Release();
    player.Seconds(0.2);
    EXPECT_EQ(item->Scale(), Vec3(-1, 1, 1));
}

TEST_F(MenuEffectsTest, ATextTakesTheMaterialOfItsStyleIfThereIsOne) {
    auto materialOf = [&](ProjectMaterialStyle style) {
        auto* font = AddSetUp<LocalizedTmpFontWithMaterial>([&](auto* made) {
            made->GetNode()->template Add<Text>();
            made->MaterialStyle = style;
        });
        return font->Get<Text>()->SharedMaterial();
    };
    const auto shadow = App().GetAssets().Get<Material>("fonts/Shadow");
    EXPECT_EQ(materialOf(ProjectMaterialStyle::Shadow), shadow);
    EXPECT_NE(materialOf(ProjectMaterialStyle::Regular), shadow);
    // Without the settings object a style has no material to look up, and the text must still
    // start. This comes last because it replaces the shared instance.
    LocalizedTmpMaterialSettings::SetInstance(nullptr);
    EXPECT_NE(materialOf(ProjectMaterialStyle::Shadow), shadow);
}

TEST_F(MenuEffectsTest, AConstrainedNodeFollowsTheWeightedSourcesOnItsAxes) {
    auto* follower = Add<SelectivePositionConstraint>({-30, 7});
    Rectangle* heavy = Add<Rectangle>({100, 50});
    // The weighted mean is (20 * 1 + 100 * 3) / 4 = 80. The empty source is left out together with
    // its weight; counting its 5 would give about 35.6.
    follower->Sources = {{Add<Rectangle>({20, 50})->GetNode(), 1}, {heavy->GetNode(), 3}, {nullptr, 5}};
    follower->ConstrainY = false;
    // Each call plays a frame before it reads, so the constraint has been applied to whatever
    // changed just before.
    auto place = [&] { return player.Frame(), follower->GetRectangle()->AnchoredPosition(); };
    EXPECT_NEAR(place().x, 80, 0.01);
    EXPECT_NEAR(place().y, 7, 0.01);

    follower->IsConstraintActive = false;
    follower->GetRectangle()->SetAnchoredPosition({0, 7});
    // Activating here keeps the offset 0 - 80 = -80 from the sources. With the heavy one at 140
    // the mean is (20 + 420) / 4 = 110, which puts the follower at 30.
    follower->ActivateAndPreserveOffset();
    EXPECT_NEAR(place().x, 0, 0.01);
    heavy->SetAnchoredPosition({140, 50});
    EXPECT_NEAR(place().x, 30, 0.01);
}

}  // namespace

}  // namespace vellicor::screens
