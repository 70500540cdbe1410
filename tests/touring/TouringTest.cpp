/*
 * Tests the tour by playing real steps, mostly on a small canvas that each test fills itself. The
 * fixture's helpers build boxes, labels, buttons and a scrolling list, and its buttons record
 * their paths in tapped, so a test can tell which one a step reached. The later tests without the
 * fixture check script options, or start whole scenarios to check servers, connection and
 * translations.
 */
#include <gmock/gmock.h>

#include "core/utils/ApplicationUtils.h"
#include "core/web/WebRequest.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "tests/support/Files.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

// A tour of an empty canvas that is 468 by 1013 pixels large. Places count from its middle.
struct TouringTest : testing::Test {
    // The tour must be declared before canvas, because members are initialized in order and canvas
    // is looked up in the running tour.
    Tour tour{{.Scale = 0.4f, .Begin = [] {
                   App().GetScenes().Root()->AddChild("Camera")->Add<Camera>();
                   App().GetScenes().Root()->AddChild("Canvas")->Add<Canvas>();
               }}};
    Node* canvas = tour.Find("Canvas");
    std::vector<std::string> tapped;

    // Returns the node so that a test can add components in the same expression. The place counts
    // from the parent's middle.
    Node* Box(Node* parent, const std::string& name, Vec2 place, Vec2 size) {
        Node* node = parent->AddChild(name);
        node->GetOrAdd<Rectangle>()->SetSizeDelta(size);
        node->SetPosition(place);
        return node;
    }
    Node* Label(const std::string& name, const std::string& words) {
        // The box is 30 high for a font of 20, room for one line, which the tests of overlong
        // texts rely on.
        Node* node = Box(canvas, name, {}, {200, 30});
        auto* text = node->Add<Text>();
        text->SetFont(LoadFont());
        text->SetFontSize(20);
        text->SetText(words);
        return node;
    }
    Node* AddButton(Node* parent, const std::string& name, Vec2 place) {
        Node* node = Box(parent, name, place, {100, 100});
        node->Add<Image>()->SetColor({1, 0, 0, 1});
        // The whole path is recorded, not the name, since some tests have two buttons called
        // Close.
        node->Add<Button>()->Clicked.AddCall(node, [this, node] { tapped.push_back(node->Path()); });
        return node;
    }
    Node* ListContent() {
        Node* list = Box(canvas, "List", {}, {400, 600});
        list->Add<Image>()->SetColor({0, 0, 1, 1});
        list->Add<RectangleMask>();
        // The list is scrolled to its top at first: content 3000 high with its middle at -1200
        // reaches up to 300, the upper edge of a list 600 high. A button at -1400 in it starts at
        // -2600 on the canvas, far below the view.
        Node* content = Box(list, "Content", {0, -1200}, {400, 3000});
        list->Add<ScrollView>()->SetContent(content->GetRectangle());
        list->Get<ScrollView>()->SetDirections(false, true);
        return content;
    }
};

TEST_F(TouringTest, APictureFindsEachKindOfFlawAndNothingElse) {
    Label("Fine", "Well done!");
    Label("Key", "win_screen_next");
    Label("Mask", "Level {0}");
    Label("Long", "These words are far too many for a box of one line");
    Label("Cut", "These words are far too many for a box of one line")
        ->Get<Text>()
        ->SetOverflow(TextOverflow::Truncate);
    // Shows a raw key like the label Key, but is so transparent that it must not be reported.
    Label("Faded", "win_screen_next")->Add<CanvasGroup>()->SetAlpha(0.01f);
    // Looks like a raw key as well, and is excused by the step allow=Meant below.
    Label("Meant", "player_one");
    Label("Mirrored", "Well done!")->SetScale({-1, 1, 1});
    Box(canvas, "Blank", {}, {50, 50})->Add<Image>();
    // One pixel of four zero bytes is enough, as the flaw is expected from the sprite's name and
    // the node's mirroring.
    auto check = Sprite::Make(Texture::FromPixels(1, 1, std::vector<uint8_t>(4)));
    check->SetName("icons/check");
    Box(canvas, "Check", {}, {50, 50})->Add<Image>()->SetSprite(check);
    Box(canvas, "TurnedCheck", {}, {50, 50})->Add<Image>()->SetSprite(check);
    tour.Find("TurnedCheck")->SetScale({-1, 1, 1});
    // The canvas reaches 234 to each side. This button ends at 230 and fits, while the next spans
    // 190 to 290 and sticks out.
    AddButton(canvas, "Inside", {180, 0});
    AddButton(canvas, "Outside", {240, 0});
    // Lies outside the view too, but a list can scroll to it, so it is no flaw.
    AddButton(ListContent(), "FarDown", {0, -1400});

    tour.Take({"allow=Meant", "snap=all"});
    using testing::HasSubstr;
    // ElementsAre wants exactly these flaws in this order, so a report about Fine, Faded, Meant,
    // Check, Inside or FarDown fails the test.
    EXPECT_THAT(
        tour.Flaws(),
        testing::ElementsAre(HasSubstr("Key: 'win_screen_next' is shown raw"), HasSubstr("Mask: 'Level {0}'"),
                             HasSubstr("leaves its box"), HasSubstr("is cut off"),
                             HasSubstr("Mirrored: 'Well done!' is mirrored"), HasSubstr("Blank: its sprite is missing"),
                             HasSubstr("TurnedCheck: its check is mirrored"), HasSubstr("Outside: the button")));
}

TEST_F(TouringTest, ATapScrollsToItsTargetAndPassesOverWhatIsCovered) {
    Node* content = ListContent();
    AddButton(content, "Last", {0, -1400});
    AddButton(canvas, "Close", {0, 420});
    // Cover has the same place as the first Close and comes later in the tree, so it takes the
    // touches there. The second Close, at -420, is free.
    AddButton(Box(canvas, "Popup", {}, {}), "Cover", {0, 420});
    AddButton(tour.Find("Popup"), "Close", {0, -420});

    tour.Take({"tap=Last", "tap=Close"});
    EXPECT_THAT(tapped, testing::ElementsAre("Canvas/List/Content/Last", "Canvas/Popup/Close"));
    // The ordinal leaves only the covered Close to choose from, so the tap can't pass on to the
    // other, and the error must name what lies over it.
    EXPECT_THAT([&] { tour.Take({"tap=Close#1"}); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("meets Canvas/Popup/Cover")));
}

TEST_F(TouringTest, ASeekFindsACellThatExistsOnlyNearTheViewInEitherDirection) {
    Node* content = ListContent();
    const std::vector<Node*> cells = {AddButton(content, "First", {0, 1400}), AddButton(content, "Last", {0, -1400})};
    // Imitates a list that keeps only the cells near its view. The view reaches 300 from the
    // middle and a cell 50 from its own, so a cell disappears at 350, just when it has left the
    // view.
    auto showNearCells = [&](Vec2) {
        for (Node* cell : cells) cell->SetActive(std::abs(tour.Place(cell).y - tour.Place(canvas).y) < 350);
    };
    // Called once by hand, because nothing has scrolled yet and both cells would still be active.
    showNearCells({});
    tour.Find("List")->Get<ScrollView>()->Scrolled.AddCall(content, showNearCells);

    // The absent steps prove that each cell is really missing before it is sought, first downwards
    // and then back up.
    tour.Take({"absent=Last", "seek=List:Last", "touch=Last", "absent=First", "seek=List:First", "touch=First"});
    EXPECT_THAT(tapped, testing::ElementsAre("Canvas/List/Content/Last", "Canvas/List/Content/First"));
    // A cell that doesn't exist must end the search with an error that names it and the list.
    EXPECT_THAT([&] { tour.Take({"seek=List:Other"}); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("'Other' in the list")));
}

TEST_F(TouringTest, TypesIntoTheFieldThatWasTapped) {
    Node* field = Label("Name", "");
    field->Add<TextInput>()->SetLabel(field->Get<Text>());
    // The first type comes before any tap and must leave no trace in the field. The last value has
    // an equals sign of its own, which must survive the splitting of the step.
    tour.Take({"type=unheard", "tap=Name", "type=Zoë = 1"});
    EXPECT_EQ(field->Get<TextInput>()->GetText(), "Zoë = 1");
}

TEST_F(TouringTest, AFilmKeepsItsFramesAndSaysWhenASpriteAppeared) {
    // The image begins without a sprite, so the sprite step causes a visible change for the film
    // to report.
    Box(canvas, "Picture", {}, {400, 400})->Add<Image>();
    const std::filesystem::path folder = tour.DataFolder() / "film";
    tour.Take(
        {"film=" + folder.string() + ":2", "wait=0.1", "sprite=Picture:levels/0/1/preview:solved", "wait=0.2", "cut"});
    EXPECT_TRUE(std::filesystem::exists(folder / "00002.png"));
    EXPECT_FALSE(std::filesystem::exists(folder / "00003.png"));
    // The pattern wants the sprite step before the jump it causes. The cut appears in the text
    // too, because TakeLine notes a step before it takes it.
    EXPECT_THAT(ReadText(folder / "film.txt"), testing::ContainsRegex("changed +0\\.0.*--- sprite=.*jump of.*--- cut"));
}

TEST_F(TouringTest, TheClockMovesAsTheStepsSay) {
    auto now = [] { return std::pair(DateTime::Now().Day(), DateTime::Now().Hour()); };
    tour.Take({"clock=2026-05-20T23:00"});
    EXPECT_EQ(now(), std::pair(20, 23));
    // Two and a half hours after 23:00 on the 20th is 01:30 on the 21st, so the day must change as
    // well. Minutes are left out of the comparison, as the clock may run on while steps play.
    tour.Take({"hours=2.5"});
    EXPECT_EQ(now(), std::pair(21, 1));
    tour.Take({"days=2"});
    EXPECT_EQ(now(), std::pair(23, 1));
}

TEST_F(TouringTest, AKillLosesWhatARestartWouldHaveSaved) {
    App().GetPreferences().Set("coins", 1);
    // The restart saves the 1. The 2 is set after it and is still unsaved when the kill comes.
    tour.Take({"restart"});
    App().GetPreferences().Set("coins", 2);
    tour.Take({"kill"});
    EXPECT_EQ(App().GetPreferences().Number("coins"), 1);
}

TEST_F(TouringTest, ExpectationsFailWhenTheyAreNotMet) {
    Label("Count", "12");
    // Counter must not match the node Count, and reads=Canvas:12 holds although the text belongs
    // to a child of Canvas.
    tour.Take({"expect=Count", "absent=Counter", "for=12", "gone=13", "reads=Canvas:12"});
    // Most of these are the opposite of a step above. reads=Count:1 fails although 1 is a part of
    // 12.
    for (const char* step :
         {"expect=13", "absent=12", "for=Counter", "gone=Count", "reads=Count:1", "wait=soon", "sent=level_start"}) {
        // These lines have no origin, so the message must begin with the step itself.
        EXPECT_THAT([&] { tour.Take({step}); }, testing::ThrowsMessage<std::runtime_error>(testing::StartsWith(step)));
    }
}

TEST(Touring, ATourSaysAtOnceWithWhatItCannotBePlayed) {
    for (const char* option : {"device", "language", "date"}) {
        Script script;
        const std::string one = std::string("--") + option, list = one + "s";
        // The single value is one of the list and is accepted. The same dates serve for device and
        // language, since what matters here is whether a value is in the list.
        script.AddWords({list, "2026-03-14,2026-03-15", one, "2026-03-15"});
        EXPECT_THAT(
            [&] {
                // The 16th is not in the list, so it must be refused while the words are read,
                // before any tour starts.
                script.AddWords({one, "2026-03-16"});
            },
            testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr("2026-03-14 or 2026-03-15")));
    }
}

TEST(Touring, ServersAndConnectionStayAsTheLastStepLeftThem) {
    // The request is answered only while frames run, so the helper waits through the tour before
    // it reads the status.
    auto status = [](Tour& tour) {
        auto request = std::make_shared<WebRequest>("GET", "http://content.localhost/nothing");
        request->Send();
        tour.WaitUntil("the answer", [&] { return request->IsDone(); });
        return request->Status();
    };
    Tour tour({.Scenario = "offline", .Scale = 0.25f});
    EXPECT_FALSE(ApplicationUtils::IsInternetConnection());
    tour.Take({R"(answers={"Online": true})"});
    EXPECT_TRUE(ApplicationUtils::IsInternetConnection());
    // The game now believes it is online, but the server is still unreachable: the two are set by
    // separate steps.
    EXPECT_EQ(status(tour), 0);
    // The restart must keep both the server's error and the answer given before it.
    tour.Take({"server=content:error", "restart"});
    EXPECT_TRUE(ApplicationUtils::IsInternetConnection());
    EXPECT_EQ(status(tour), 500);
    tour.Take({"server=*:none", "restart"});
    EXPECT_EQ(status(tour), 404);
}

TEST(Touring, AnEnglishTextFindsItsTranslationAndIsAFlawItself) {
    // German covers plain translations, and Arabic those whose letters are reshaped before they
    // are shown.
    for (const char* language : {"de", "ar"}) {
        Tour tour({.Scenario = "five-pictures", .Scale = 0.25f, .Languages = {language}});
        tour.Take({"screen=gallery_screen", "for=New events coming soon", "absent=Start over"});
        EXPECT_THAT(tour.Texts(), testing::Not(testing::Contains("New events coming soon")));
        // Await finds the label by its English words although it shows the translation.
        // Overwriting it with another shipped English text makes the flaw that the picture must
        // report.
        tour.Await("New events coming soon")->Get<Text>()->SetText("Start over");
        tour.Take({"snap=gallery"});
        EXPECT_THAT(tour.Flaws(), testing::ElementsAre(testing::HasSubstr("'Start over' is left in English")));
    }
}

}  // namespace
}  // namespace vellicor::tests
