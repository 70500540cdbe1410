/*
 * Sends typed text, keys and taps through the window to a text field and checks its text, caret,
 * selection and calls. Each test gets a field with a stretched label, and its Changed and Ended
 * calls are collected in two lists. Type and Key post their events and then run one frame, since
 * the field learns of them only when the application handles them. Places in the text count
 * characters, not bytes.
 */
#include <SDL_keyboard.h>

#include "engine/ui/TextInput.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/Files.h"
#include "tests/support/Picture.h"

namespace vellicor::engine {
namespace {

struct TextInputTest : InterfaceTest {
    TextInput* field = nullptr;
    std::vector<std::string> changes, ends;

    // The fixture beneath must be set up first, since it provides the screen that the field is
    // added to.
    void SetUp() override {
        InterfaceTest::SetUp();
        field = AddTarget(Screen(), {}, {200, 100})->Add<TextInput>();
        Node* label = AddBox(field->GetNode(), {}, {});
        label->GetRectangle()->Stretch();
        auto* text = label->Add<Text>();
        text->SetFont(tests::LoadFont());
        text->SetFontSize(20);
        field->SetLabel(text);
        field->Changed.AddCall(field, [this](const std::string& now) { changes.push_back(now); });
        field->Ended.AddCall(field, [this](const std::string& now) { ends.push_back(now); });
    }
    void Type(const std::string& text) {
        app->GetWindow().Post({.What = Kind::Text, .Text = text});
        Frame();
    }
    // Down and up arrive within the same frame, so a key must work without being held.
    void Key(int key, int modifiers = 0) {
        app->GetWindow().Post({.What = Kind::KeyDown, .Key = key, .Modifiers = modifiers});
        app->GetWindow().Post({.What = Kind::KeyUp, .Key = key, .Modifiers = modifiers});
        Frame();
    }
};

using Texts = std::vector<std::string>;

TEST_F(TextInputTest, TakesWhatIsTypedBetweenTwoTaps) {
    // Nobody is editing yet, so this must appear neither in the text nor among the changes.
    Type("lost");
    Tap(field->GetNode());
    EXPECT_EQ(app->GetInput().TextReceiver(), field);
    Type("né");
    Type("e<b>");
    EXPECT_EQ(field->GetText(), "née<b>");
    // Six characters: the accented letter takes two bytes but counts once, and the tag is shown as
    // typed instead of being read as markup.
    EXPECT_EQ(field->Label()->Layout().Characters.size(), 6u);
    Key(SDLK_RETURN);
    EXPECT_EQ(ends, Texts{"née<b>"});
    EXPECT_EQ(app->GetInput().TextReceiver(), nullptr);
    Tap(field->GetNode());
    // A press in the corner, outside the field, ends the editing as the return key does. It
    // changes nothing, so the changes stay at one for each Type.
    Press({1, 1});
    EXPECT_EQ(ends.size(), 2u);
    EXPECT_EQ(changes, (Texts{"né", "née<b>"}));
}

TEST_F(TextInputTest, EditsByKeys) {
    field->SetTextQuietly("añb");
    field->BeginEditing();
    // Editing starts with the caret at the end, at 3. One step left puts it at 2, behind the
    // two-byte letter, which backspace removes whole.
    Key(SDLK_LEFT);
    Key(SDLK_BACKSPACE);
    EXPECT_EQ(field->GetText(), "ab");
    Key(SDLK_DELETE);
    // The first delete took the b, and this one finds nothing behind the caret.
    Key(SDLK_DELETE);
    EXPECT_EQ(field->GetText(), "a");
    Key(SDLK_a, KMOD_CTRL);
    Key(SDLK_c, KMOD_CTRL);
    // Drops the selection and leaves the caret at its end. Otherwise the paste would replace the
    // selected letter and the text would stay at one.
    Key(SDLK_RIGHT);
    Key(SDLK_v, KMOD_CTRL);
    EXPECT_EQ(field->GetText(), "aa");
    Key(SDLK_LEFT, KMOD_SHIFT);
    EXPECT_EQ(field->SelectedText(), "a");
    // Typing replaces the selected second letter, so the caret ends at 1 + 2 = 3.
    Type("xy");
    EXPECT_EQ(field->GetText(), "axy");
    EXPECT_EQ(field->CaretPosition(), 3);
}

TEST_F(TextInputTest, PutsTheCaretBetweenTheCharactersOfEachLine) {
    field->SetMultiLine(true);
    field->BeginEditing();
    Type("wide\nin\n");
    const auto& lines = field->Label()->Layout().Lines;
    // The break at the end opens a third line, though it is empty.
    ASSERT_EQ(lines.size(), 3u);
    // The first line takes places 0 to 4 with its break, so the second starts at 5. The caret, at
    // 8, is on the third.
    EXPECT_EQ(lines[1].FirstCharacter, 5);
    EXPECT_EQ(field->LineOf(field->CaretPosition()), 2);
    Area last = field->CaretArea();
    Key(SDLK_UP);
    EXPECT_EQ(field->CaretPosition(), 5);
    // The y axis points up, so the line above has the greater y.
    EXPECT_GT(field->CaretArea().y, last.y);
    // Goes from place to caret and back, through the ends of lines (4 and 7) and the empty last
    // line (8). The half unit to the right must not tip the answer to the next place.
    for (int place = 0; place <= 8; ++place) {
        field->SetCaretPosition(place);
        Area caret = field->CaretArea();
        EXPECT_EQ(field->PlaceAt({caret.x + 0.5f, caret.Center().y}), place);
    }
    // The loop left the caret at 8, the end. In a field of several lines the return key adds a
    // break and editing goes on.
    Key(SDLK_RETURN);
    EXPECT_EQ(field->GetText(), "wide\nin\n\n");
    EXPECT_TRUE(field->IsEditing());
}

TEST_F(TextInputTest, ShowsTheCaretEverywhereInASmallWindow) {
    app->GetRenderer().SetPaused(false);
    camera->SetBackground(White);  // as the text is, but not the caret
    // At half scale a line one unit wide covers only half a pixel and could fall between two.
    canvas->SetScaleFactor(0.5f);
    field->SetTextQuietly("lightly");
    field->BeginEditing();
    // The seven letters have eight places. Any dark pixel must belong to the caret, as background
    // and text are both white.
    for (int place = 0; place <= 7; ++place) {
        field->SetCaretPosition(place);
        Frame();
        const auto picture = tests::Picture::OfScreen(app->Device().Width, app->Device().Height);
        EXPECT_TRUE(std::ranges::any_of(picture.Pixels, [](const auto& pixel) { return pixel.r < 100; })) << place;
    }
}

TEST_F(TextInputTest, AsksTheFilterForEveryCharacter) {
    field->SetCharacterLimit(4);
    // Returns the character to insert, which may differ from the typed one, or zero to refuse it.
    field->SetFilter([](const std::string& text, int place, char32_t typed) {
        return typed == U'-' && place > 0 ? U'_' : typed >= U'0' && typed <= U'9' ? typed : char32_t{0};
    });
    field->BeginEditing();
    // The first dash is refused at place 0, the 1 stays, the a is refused, and the second dash
    // becomes an underscore. The break is left out, 2 and 3 fill the limit of four, and the 4
    // finds no room.
    Type("-1a-\n234");
    EXPECT_EQ(field->GetText(), "1_23");
    Type("x");
    // One event makes one change, however many characters it brings, and a refused one makes none.
    EXPECT_EQ(changes.size(), 1u);
}

TEST_F(TextInputTest, ClosesTheKeyboardByTheBackKeyAndKeepsTheText) {
    field->BeginEditing();
    Type("kept");
    // While the field is being edited it takes the key for itself, so the rest of the application
    // must not see it as a step back. The second press finds no editing and gets through.
    Key(SDLK_ESCAPE);
    EXPECT_FALSE(app->GetInput().BackWentDown());
    EXPECT_FALSE(field->IsEditing());
    EXPECT_EQ(field->GetText(), "kept");
    Key(SDLK_ESCAPE);
    EXPECT_TRUE(app->GetInput().BackWentDown());
    field->BeginEditing();
    field->GetNode()->SetActive(false);
    // One end came from the key and one from the node being switched off.
    EXPECT_EQ(ends.size(), 2u);
    EXPECT_EQ(app->GetInput().TextReceiver(), nullptr);
    field->GetNode()->SetActive(true);
    field->BeginEditing();
    EXPECT_TRUE(SDL_IsTextInputActive());
    // Destroyed in the middle of editing, the field must still hand back the system's text input.
    field->GetNode()->Destroy();
    Frame();
    EXPECT_FALSE(SDL_IsTextInputActive());
}

}  // namespace
}  // namespace vellicor::engine
