/*
 * Checks cards from the choice of their kind to the animation that unlocks them. A test builds
 * sample data, adds a card to the stage's host window and then does what a host would: runs
 * frames, shows and hides the screen, launches the card's animation, destroys it. Results are read
 * from the texts on the screen, the card's heights and the callbacks that fired. The tests share
 * some heights: a card takes 36 plus its content, and a short promo text makes the content 66.
 */
#include "engine/ui/Places.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/ui/cards/CardsFixture.h"
#include "ui/cards/JexoPromoWidgetContent.h"
#include "ui/cards/UiUtils.h"

namespace vellicor::ui::cards {
namespace {

using tests::SampleCard;
using tests::SamplePromo;
using enum JexoPromoWidgetType;

const char* const LongText =
    "A text that is far too long for one line of a card, and so goes on for a second line, "
    "a third line and even a fourth one before it ends";

TEST(CardKindTest, FollowsTheProviderMode) {
    using enum WidgetProviderMode;
    using Kind = WidgetSelectionHelper::WidgetType;
    using Modes = JexoWidgetSetup::GameModes;
    // A default value admits all modes, while an empty list admits none.
    const Modes all, none = std::vector<int>{}, one = std::vector{1}, two = std::vector{2};
    // ForceProgress gives None in mode 2, outside its list, though the promo's list admits it.
    // CheckGameMode picks the kind whose list holds the mode, and locked only when IsLocked: mode
    // 3 gives Locked or None. With CheckEventProgress the progress list admits the mode and
    // HasProgress chooses between progress and promo, so Promo appears even with an empty promo
    // list.
    const struct {
        JexoWidgetSetup Setup;  // progress, promo, locked
        int Mode;
        bool HasProgress, IsLocked;
        Kind Expected;
    } cases[] = {
        {{0, all, all, all, ForcePromo}, 5, true, true, Kind::Promo},
        {{0, all, none, all, ForcePromo}, 5, false, false, Kind::None},
        {{0, one, all, all, ForceProgress}, 1, false, true, Kind::Progress},
        {{0, one, all, all, ForceProgress}, 2, true, false, Kind::None},
        {{0, one, two, all, CheckGameMode}, 1, false, false, Kind::Progress},
        {{0, one, two, all, CheckGameMode}, 2, true, false, Kind::Promo},
        {{0, one, two, all, CheckGameMode}, 3, true, false, Kind::None},
        {{0, one, two, all, CheckGameMode}, 3, true, true, Kind::Locked},
        {{0, one, two, two, CheckGameMode}, 1, true, true, Kind::Progress},
        {{0, all, none, all, CheckEventProgress}, 1, false, false, Kind::Promo},
        {{0, all, none, all, CheckEventProgress}, 1, true, false, Kind::Progress},
        {{0, one, all, all, CheckEventProgress}, 2, false, false, Kind::None},
        {{0, none, none, all, CheckEventProgress}, 2, true, true, Kind::Locked},
        {{0, all, all, all, WidgetProviderMode(9)}, 1, true, true, Kind::None},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(WidgetSelectionHelper::GetWidgetType(&c.Setup, c.Mode, c.HasProgress, c.IsLocked), c.Expected)
            << "case " << &c - cases;
    }
    EXPECT_EQ(WidgetSelectionHelper::GetWidgetType(nullptr, 1, true, true), Kind::None);
}

TEST(CardTest, LivesThroughItsHostsCalls) {
    CardsStage stage;
    std::vector<std::string> told;
    auto promo = SamplePromo(DefaultPromo);
    promo->OnUnload = [&] { told.push_back("unloaded"); };
    auto data = SampleCard(promo);
    data->ButtonData->Click = [&](auto& card) { told.push_back("click " + card.JexoId.ToStringDotted()); };
    data->AnalyticsData = std::make_shared<JexoWidgetAnalyticsData>(0, 0, [&](auto&) { told.push_back("shown"); });
    int badge = 2;
    // The first content is fixed now; the function is asked later and reads badge at that moment.
    data->BadgeData = std::make_shared<JexoBadgeData>(JexoBadgeContentData::OfCount(true, badge),
                                                      [&] { return JexoBadgeContentData::OfCount(true, badge); });
    JexoBaseWidgetController& card = stage.Host.AddStandard(data);
    card.OnHide.AddCall(&card, [&] { told.push_back("hidden"); });
    stage.Frame();
    EXPECT_THAT(stage.Texts(), testing::IsSupersetOf({"2d 05h", "Collect", "2", "Great"}));
    stage.Tap("Collect");

    // The badge asks for fresh content only after the screen has been away.
    badge = 3;
    card.OnScreenShow();
    EXPECT_TRUE(stage.TryFind("2"));
    card.OnScreenHide();
    card.OnScreenShow();
    EXPECT_TRUE(stage.TryFind("3"));

    presentation::LocalizationControllerBase::Instance()->SetLanguage("de");
    float textWidth = stage.Find("Einsammeln")->Get<Text>()->PreferredWidth();
    // The new language has changed the label, and the button is as wide as the text plus a padding
    // on each side.
    EXPECT_FLOAT_EQ(card.Button->ButtonRect->Size().x, textWidth + 2 * card.Button->Paddings);

    card.Unsubscribe();
    stage.Tap("Einsammeln");
    // The card is 7.1, so a request for 7.2 must leave it standing.
    card.OnWidgetTerminationRequest(JexoWidgetId{7, 2, 0});
    EXPECT_TRUE(card.GetNode()->Active());
    card.OnWidgetTerminationRequest(JexoWidgetId{7, 1, 0});
    EXPECT_FALSE(card.Timer->IsRunning());
    card.GetNode()->Destroy();
    stage.Frame();
    // The single entries matter too: showing the screen again reports no second "shown", and the
    // tap after Unsubscribe no second click.
    EXPECT_THAT(told, testing::ElementsAre("shown", "click 7.1.0.0", "hidden", "unloaded"));
}

TEST(CardTest, LeavesOutWhatTheDataLacks) {
    CardsStage stage;
    auto bare = SampleCard(SamplePromo(DefaultPromo));
    bare->TimerData = nullptr;
    bare->ButtonData = nullptr;
    stage.Host.AddStandard(bare);
    EXPECT_THAT(stage.Texts(), testing::ElementsAre("Great", testing::_));

    // The content expects promo data and refuses this base type, which leaves the card inactive.
    auto& refused = stage.Host.AddStandard(SampleCard(std::make_shared<JexoBaseWidgetContentData>(JexoId(1), 50)));
    EXPECT_FALSE(refused.GetWidgetStateOnShow());
    EXPECT_FALSE(refused.GetNode()->Active());

    auto& foreign = stage.Host.Add<JexoBaseWidgetController>("cards/Card", tests::SampleWallets({1}));
    EXPECT_FALSE(foreign.GetWidgetStateOnShow());
    EXPECT_EQ(foreign.GetHeight(), 36);
    bool isDone = false;
    // A card that refused its data must still call back at once, or a host waiting for the
    // animation would hang.
    foreign.LaunchAnimation([&] { isDone = true; });
    EXPECT_TRUE(isDone);
}

TEST(CardTest, GrowsWithItsTextsAndTellsTheHostWhenTheWidthChangesThat) {
    CardsStage stage;
    auto heightWith = [&](JexoPromoWidgetType type, const char* text, float least = 0) {
        auto promo = std::make_shared<JexoPromoWidgetContentData>(JexoId(1), least, false);
        promo->OverrideMinContentHeight = least > 0;
        promo->Type = type;
        promo->LockedStateData = std::make_shared<JexoPromoWidgetLockedStateContentData>();
        // The same text goes to both places, so Type alone decides which limit applies.
        promo->Text = promo->LockedStateData->LockedText = text;
        return stage.Host.AddStandard(SampleCard(promo)).Content->GetContentHeight();
    };
    EXPECT_EQ(heightWith(DefaultPromo, "Short"), 66);
    EXPECT_EQ(heightWith(DefaultPromo, "Short", 90), 90);
    EXPECT_EQ(heightWith(DefaultPromo, LongText), 72);  // the promo's text is capped
    EXPECT_GT(heightWith(Locked, LongText), 85);        // the locked text is not

    for (const char* prefab : {"cards/PromoContent", "cards/LockedContent"}) {
        JexoBaseWidgetController& card =
            tests::CardsWindow::OpenIn(*stage.Windows).AddStandard(SampleCard(SamplePromo(Locked), prefab));
        stage.Frame();
        float told = 0, wide = card.GetHeight();
        card.HeightChanged.AddCall(&card, [&] { told = card.GetHeight(); });
        // A narrower card wraps its text into more lines, so it must grow and report the new
        // height by itself.
        card.Get<LayoutElement>()->SetPreferredWidth(190);
        stage.Frames(2);
        EXPECT_GT(told, wide + 10) << prefab;
        EXPECT_EQ(card.RootRect->Size().y, told) << prefab;
    }
}

TEST(CardTest, LockedSliderMovesOnlyWhenThereIsProgress) {
    // The slider starts at 5/20 = 0.25. Going to 0.5 is a move; 0.2505 is only 0.0005 away, too
    // little to animate, so done is called at once and the start callback is left out.
    for (float final : {0.5f, 0.2505f}) {
        CardsStage stage;
        auto promo = SamplePromo(Locked);
        promo->LockedStateData->FinalSliderValue = final;
        int started = 0, done = 0;
        promo->LockedStateData->OnAnimate = [&] { ++started; };
        JexoBaseWidgetController& card = stage.Host.AddStandard(SampleCard(promo));
        EXPECT_THAT(stage.Texts(), testing::UnorderedElementsAre("2d 05h", testing::_, "5/20"));
        card.LaunchAnimation([&] { ++done; });
        bool moves = final == 0.5f;
        EXPECT_EQ(started, moves);
        EXPECT_EQ(done, !moves);
        stage.Seconds(0.9);
        EXPECT_EQ(done, 1);
        EXPECT_TRUE(stage.TryFind(moves ? "10/20" : "5/20"));
    }
}

TEST(CardTest, UnlockRevealsThePromoAndItsButton) {
    enum Ending { Plays, CardHides, Killed };
    for (Ending ending : {Plays, CardHides, Killed}) {
        SCOPED_TRACE(ending);
        CardsStage stage;
        auto promo = SamplePromo(UnlockAnimation);
        promo->Text = "Short";
        // A long title makes the locked height differ from the promo's, so the height checks can
        // tell the two apart.
        promo->LockedStateData->LockedTitle = LongText;
        JexoBaseWidgetController& card = stage.Host.AddStandard(SampleCard(promo));
        stage.Frame();
        float locked = card.GetHeight();
        int done = 0;
        card.LaunchAnimation([&] { ++done; });
        // Stops late in the animation but before the height changes, so the endings below
        // interrupt it.
        stage.Seconds(1.55);
        EXPECT_EQ(card.GetHeight(), locked);
        EXPECT_EQ(done, 0);
        if (ending == CardHides) card.Hide();
        // Killed tweens do not report their end, so done stays 0, yet the button must still be
        // back in its place.
        if (ending == Killed) Tween::KillAll(stage.Find("Promo/Locked"));
        stage.Seconds(0.35);

        Rectangle& button = *card.Button->ButtonRect;
        EXPECT_EQ(button.Pivot(), (Vec2{1, 0.5f}));
        EXPECT_EQ(button.AnchoredPosition().x, 0);
        EXPECT_EQ(done, ending != Killed);
        if (ending != Plays) continue;
        EXPECT_THAT(stage.Texts(), testing::UnorderedElementsAre("2d 05h", "Collect", "2", "Great", "Short"));
        EXPECT_EQ(card.RootRect->Size().y, 36 + 66);
        // A new width must not bring the locked height back.
        card.Get<LayoutElement>()->SetPreferredWidth(300);
        stage.Frames(2);
        EXPECT_EQ(card.RootRect->Size().y, 36 + 66);
    }
}

TEST(CardTest, LockedCardShrinksAwayWhenItIsUnlocked) {
    CardsStage stage;
    auto promo = SamplePromo(UnlockAnimation);
    int started = 0, done = 0;
    promo->LockedStateData->OnAnimate = [&] { ++started; };
    JexoBaseWidgetController& card = stage.Host.AddStandard(SampleCard(promo, "cards/LockedContent"));
    Vec2 pivot = card.Timer->Rect()->Pivot();
    // Counts a call only if the card is already inactive, so done also proves the order.
    card.LaunchAnimation([&] { done += !card.GetNode()->Active(); });
    stage.Seconds(1);
    EXPECT_TRUE(stage.TryFind("20/20"));
    stage.Seconds(1.1);
    EXPECT_EQ(started, 1);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(card.GetHeight(), 0);
    // The timer must end with the pivot it began with.
    EXPECT_EQ(card.Timer->Rect()->Pivot(), pivot);
}

// A module's content on the promo's template.
struct StyledContent : UnlockableContent {
    static void Describe(auto& fields) { fields.template Class<StyledContent, UnlockableContent>(); }

    // The cast is unchecked, so the caller must pass promo data.
    bool OnInit(std::shared_ptr<JexoAbstractWidgetContentData> data) override {
        CreateLockedContent(std::static_pointer_cast<JexoPromoWidgetContentData>(data), LockedLook::OwnBackground);
        UpdateContentSize();
        return _isInitialized = true;
    }
    // A fixed height, so the test knows what size the face must have once unlocked.
    float MeasureFace() override { return 100; }
    UnlockStyle GetUnlockStyle() const override { return Style; }

    // Filled in after the card has been added, so it must be read when the animation starts and
    // not at OnInit.
    UnlockStyle Style;
};

// Builds the tree in code, wires up the content's fields by hand and borrows the real template for
// the locked state.
std::shared_ptr<Template> StyledTemplate() {
    std::shared_ptr<Node> root = Node::Make("Styled");
    root->Add<Rectangle>()->Stretch();
    Node* face = root->AddChild("Face");
    face->Add<Rectangle>()->Stretch();
    auto* content = root->Add<StyledContent>();
    content->ContentRoot = root->GetRectangle();
    content->Face = face->Add<CanvasGroup>();
    content->FaceBackground = face->Add<Image>();
    content->LockedStatePrefab = App().GetAssets().Get<Template>("cards/LockedContent");
    return std::make_shared<Template>(root);
}

TEST(CardTest, UnlockStylesMoveTheirPartsAtTheirOwnTimes) {
    using Times = UnlockStyle::Timeline;
    using Height = UnlockStyle::HeightMove;
    // FaceAt is the last time the face was invisible, HeightAt the last time the content had its
    // locked height, and End the time of the callback. A dip moves the height at 0.85, before the
    // face appears at 1.1; by default it follows at 1.61.
    const struct {
        UnlockStyle Style;
        double FaceAt, HeightAt, End;
    } cases[] = {
        {{}, 1.1, 1.61, 1.81},
        {{.Height = Height::WithDip}, 1.1, 0.85, 1.64},
        {{.Height = Height::WithPop}, 1.1, 1.1, 1.64},
        {{.Times = Times::FixedTimes, .MirrorsButton = true}, 1.05, 1.61, 1.81},
    };
    CardsStage stage("ar");
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        auto data = SampleCard(SamplePromo(UnlockAnimation));
        data->ContentData.ContentPrefab = StyledTemplate();
        JexoBaseWidgetController& card = stage.Host.AddStandard(data);
        auto& content = dynamic_cast<StyledContent&>(*card.Content);
        content.Style = c.Style;
        stage.Frame();
        float locked = content.GetContentHeight();
        // Starts one frame early so that the first frame counts as time 0. An end of 0 means not
        // finished; a callback made at launch would store -1/60 and stop the loop.
        double faceAt = 0, heightAt = 0, end = 0, time = -1. / 60;
        card.LaunchAnimation([&] { end = time; });
        while (!end && time < 3) {
            time += 1. / 60;
            stage.Frame();
            if (content.Face->Alpha() == 0) faceAt = time;
            if (content.GetContentHeight() == locked) heightAt = time;
        }
        stage.Frame();
        // The tolerance is a little more than one frame, 1 / 60 = 0.0167 s.
        EXPECT_NEAR(faceAt, c.FaceAt, 0.02);
        EXPECT_NEAR(heightAt, c.HeightAt, 0.02);
        EXPECT_NEAR(end, c.End, 0.02);
        EXPECT_EQ(content.Face->GetRectangle()->Size().y, 100);
        EXPECT_EQ(content.FaceBackground->Alpha(), 1);
        EXPECT_EQ(card.Button->GetNode()->Scale().x, c.Style.MirrorsButton ? -1 : 1);
    }
}

TEST(CardTest, RectCornersCarryAPlaceToTheWholeScreen) {
    CardsStage stage;
    const Rectangle& screen = *stage.Host.GetRectangle();
    Rectangle& rect = *stage.Host.GetNode()->AddChild()->Add<Rectangle>();
    rect.SetInsetAndSize(Edge::Left, 20, 100);
    rect.SetInsetAndSize(Edge::Bottom, 30, 50);
    for (bool isArabic : {false, true}) {
        Area place = UiUtils::SetRectByCorners(UiUtils::GetRectCorners(rect, EyeOf(rect.GetNode()), isArabic), screen);
        // In Arabic the place is mirrored, so the left inset of 20 comes back as the screen's
        // width less 20, while the width stays a positive 100.
        EXPECT_NEAR(place.x, isArabic ? screen.Size().x - 20 : 20, 0.01);
        EXPECT_NEAR(place.y, 30, 0.01);
        EXPECT_NEAR(place.width, 100, 0.01);
        EXPECT_NEAR(place.height, 50, 0.01);
    }
}

}  // namespace
}  // namespace vellicor::ui::cards
