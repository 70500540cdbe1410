
/*
 * Checks how text is measured, broken into lines, marked up, fitted and drawn. Add puts a text of
 * size 20 into a box on the canvas, and tests can then read its layout or preferred size straight
 * away: asking after a change is enough to have it laid out anew, without a frame. Frames and
 * pictures serve where drawing itself matters. LineOf leads from a laid out line back to the
 * source text. The last tests take fonts away while texts still use them.
 */
#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "tests/engine/drawing/DrawingScene.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Files.h"

namespace vellicor::engine {
namespace {

struct TextTest : DrawingScene {
    std::shared_ptr<Font> font;
    Canvas* canvas = nullptr;

    void SetUp() override {
        DrawingScene::SetUp();
        font = tests::LoadFont();
        // Letters the main font lacks are taken from this one, and tests also fetch it back
        // through Fallbacks().
        font->SetFallbacks({tests::LoadFont("noto/NotoSansArabic-Bold.ttf")});
        canvas = root->AddChild("Canvas")->Add<Canvas>();
    }
    Text* Add(const std::string& content, float width = 200, float height = 100) {
        auto* text = canvas->GetNode()->AddChild("Text")->Add<Text>();
        text->GetNode()->GetOrAdd<Rectangle>()->SetSize({width, height});
        text->SetFont(font);
        text->SetFontSize(20);
        text->SetColor(Black);
        text->SetText(content);
        return text;
    }
    static std::string LineOf(const Text& text, size_t line) {
        const TextLine& found = text.Layout().Lines.at(line);
        // The range counts in the source, so tags inside a line are part of what is returned.
        return text.GetText().substr(static_cast<size_t>(found.SourceStart), static_cast<size_t>(found.SourceLength));
    }
};

TEST_F(TextTest, MeasuresWithoutBeingShown) {
    Text* text = Add("one two three four five six seven", 120);
    text->GetNode()->SetActive(false);
    float whole = text->PreferredWidth();
    // The preferred width is that of the text on one line, whatever the width of its box, here
    // 120.
    EXPECT_GT(whole, 300);
    EXPECT_GT(text->LineCount(), 2);
    EXPECT_NEAR(text->PreferredHeight(), static_cast<float>(text->LineCount()) * text->Layout().Lines[0].Height, 0.01f);
    // What was measured is enough.
    text->GetRectangle()->SetSize({whole, 30});
    EXPECT_EQ(text->LineCount(), 1);
    EXPECT_NEAR(text->PreferredHeight(), text->Layout().Lines[0].Height, 0.01f);
    text->SetMargins({10, 1, 5, 2});
    // The first and third margins lie at the sides: 10 + 5 = 15.
    EXPECT_NEAR(text->PreferredWidth(), whole + 15, 0.01f);
}

TEST_F(TextTest, LinesTellWhatTheyHold) {
    Text* text = Add("<color=red>Long words</color> wrap\nnext\n", 120);
    const auto& lines = text->Layout().Lines;
    // The newline at the end opens a fourth line, which is empty.
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(LineOf(*text, 0), "Long words</color> ");
    EXPECT_EQ(LineOf(*text, 1), "wrap\n");
    // Tags are no characters: "Long words " with its space makes 11, so the next line starts at
    // index 11. The newline does count, which gives "next" five characters.
    EXPECT_EQ(lines[1].FirstCharacter, 11);
    EXPECT_EQ(lines[2].CharacterCount, 5);
    EXPECT_EQ(lines[3].CharacterCount, 0);
}

TEST_F(TextTest, NoWordStandsAloneInTheLastLine) {
    Text* text = Add("Please try that once more soon");
    // One unit short of the full width forces a break. Filling the first line would leave "soon"
    // alone, so more words go down with it.
    text->GetRectangle()->SetSize({text->PreferredWidth() - 1, 100});
    ASSERT_EQ(text->LineCount(), 2);
    EXPECT_EQ(LineOf(*text, 0), "Please try that ");
    // Each paragraph keeps to itself.
    text->SetText("Please try that once more soon\nThanks");
    EXPECT_EQ(LineOf(*text, 0), "Please try that ");
    EXPECT_EQ(LineOf(*text, 2), "Thanks");
    text->SetText("New events are on their way");
    text->GetRectangle()->SetSize({120, 100});
    ASSERT_EQ(text->LineCount(), 3);
    EXPECT_EQ(LineOf(*text, 2), "their way");
    text->SetText("Please try that once more soon");
    text->GetRectangle()->SetSize({text->PreferredWidth() - 1, 100});
    // A text that is cut off fills its last line instead.
    text->SetOverflow(TextOverflow::Ellipsis);
    // Leaves room for one line. Nothing follows it that could look lonely, so it is filled as far
    // as it goes.
    text->GetRectangle()->SetHeight(30);
    EXPECT_EQ(LineOf(*text, 0).substr(0, 24), "Please try that once mor");
}

TEST_F(TextTest, EveryLineThatIsTooLongEndsInAnEllipsis) {
    auto drawn = [&](const char* content) {
        Text* text = Add(content, 60);
        text->SetWraps(false);
        text->SetOverflow(TextOverflow::Ellipsis);
        return text->Geometry().Vertices.size();
    };
    // Two lines must give twice the vertices of one, which they wouldn't if just the last were cut
    // short.
    EXPECT_EQ(drawn("Some words\nSome words"), 2 * drawn("Some words"));
}

TEST_F(TextTest, ALineEndsInAHyphenOnlyBetweenLongWords) {
    const std::pair<const char*, const char*> cases[] = {
        {"aa bbbbbbbb-vous", "aa "}, {"aa E-mailaddress", "aa "}, {"aa 1111\u20134", "aa "}, {"aa bbbb-cccccccc", "aa bbbb-"}};
    for (const auto& [content, firstLine] : cases) {
        Text* text = Add(content);
        text->GetRectangle()->SetSize({text->PreferredWidth() - 1, 100});
        EXPECT_EQ(LineOf(*text, 0), firstLine);
    }
}

TEST_F(TextTest, TagsSetTheLookUnlessMarkupIsOff) {
    Text* text = Add("<color=#FF0000>A</color><size=40>B<alpha=#80>C</size><b>D</b></nothing><5>", 1000);
    const auto& shown = text->Layout().Characters;
    Frame();
    // A, B, C and D, and then "</nothing><5>" with its 13 characters, because tags that aren't
    // known stay in the text.
    ASSERT_EQ(shown.size(), 4u + 13);
    EXPECT_EQ(shown[0].Colour, Color32(Red));
    EXPECT_EQ(shown[1].Colour, Color32(Black));
    EXPECT_EQ(shown[1].Size, 40);
    EXPECT_EQ(shown[2].Colour.a, 128);
    EXPECT_EQ(shown[3].Size, 20);
    EXPECT_EQ(shown[4].Code, U'<');
    float width = text->PreferredWidth();
    text->SetRichText(false);
    // Without markup each byte of this plain text is a character of its own.
    EXPECT_EQ(text->Layout().Characters.size(), text->GetText().size());
    EXPECT_GT(text->PreferredWidth(), width * 2);
    // A line height of one's own.
    text->SetRichText(true);
    text->SetText("<line-height=11>one\ntwo</line-height>");
    // Two lines of 11 each, although the font size is still 20.
    EXPECT_NEAR(text->PreferredHeight(), 22, 0.01f);
}

TEST_F(TextTest, ReadsFromTheRightWhenTold) {
    auto order = [&](const char* content, bool rightToLeft) {
        Text* text = Add(content, 500);
        text->SetRightToLeft(rightToLeft);
        auto characters = text->Layout().Characters;
        // Sorted by their left edges, the characters come out as the eye meets them and not as
        // they are stored.
        std::ranges::sort(characters, {}, [](const TextCharacter& c) { return c.Bounds.x; });
        std::u32string seen;
        for (const TextCharacter& character : characters) seen += character.Code;
        return seen;
    };
    // Joined letters in the order in which they are seen are drawn as given.
    EXPECT_EQ(order("\uFEE2\uFEDF 24 \uFE8E", false), U"\uFEE2\uFEDF 24 \uFE8E");
    // In logical order they run from the right, and numbers and Latin words keep theirs.
    EXPECT_EQ(order("\uFE8E\uFEDF 24 OK \uFEE2", true), U"\uFEE2 OK 24 \uFEDF\uFE8E");
}

TEST_F(TextTest, FitsItsRoom) {
    Text* text = Add("A few words that must fit", 100, 30);
    EXPECT_GT(text->LineCount(), 1);
    text->SetMaxSize(40);
    text->SetMinSize(4);
    text->SetAutoSize(true);
    float fitted = text->FontSize();
    // At size 20 the text needs several lines, too many for a height of 30. The size is therefore
    // sought below 20, though up to 40 is allowed.
    EXPECT_GT(fitted, 4);
    EXPECT_LT(fitted, 20);
    EXPECT_LE(text->Layout().Size.y, 30.01f);
    EXPECT_LE(text->Layout().Size.x, 100.01f);
    text->SetAutoSize(false);
    // Switching the fitting off keeps the size it found, and doesn't bring back the old one.
    EXPECT_FLOAT_EQ(text->FontSize(), fitted);

    text->SetFontSize(20);
    text->SetOverflow(TextOverflow::Ellipsis);
    EXPECT_EQ(text->LineCount(), 1);
    EXPECT_TRUE(text->Layout().IsCut);
    EXPECT_LE(text->Layout().Lines[0].Width, 100.01f);
    EXPECT_EQ(LineOf(*text, 0).substr(0, 5), "A few");
    text->SetOverflow(TextOverflow::Truncate);
    text->SetWraps(false);
    EXPECT_LE(text->Layout().Size.x, 100.01f);
}

TEST_F(TextTest, ArabicIsFittedAsLargeAsLatin) {
    for (const char* title : {"Title", "\uFEE2\uFEDF"}) {
        Text* text = Add(title, 300, 48);
        // The Arabic title is set directly in the Arabic font, so that this font's own measures
        // decide. Both must reach the largest size, 34, in a box 48 high.
        if (text->GetText() != "Title") text->SetFont(font->Fallbacks()[0]);
        text->SetAlignmentAcross(VerticalAlignment::Middle);
        text->SetMaxSize(34);
        text->SetMinSize(10);
        text->SetAutoSize(true);
        EXPECT_NEAR(text->FontSize(), 34, 0.1f) << title;
    }
}

TEST_F(TextTest, StandsInItsBand) {
    Text* text = Add("Hxg", 200, 100);
    const FontMetrics& metrics = font->Metrics();
    auto baseline = [&](VerticalAlignment band) {
        text->SetAlignmentAcross(band);
        return text->Layout().Lines[0].Baseline;
    };
    float height = text->Layout().Lines[0].Height;
    // From top to bottom the line moves by the height of the box less its own.
    EXPECT_NEAR(baseline(VerticalAlignment::Top) - baseline(VerticalAlignment::Bottom), 100 - height, 0.01f);
    EXPECT_NEAR(baseline(VerticalAlignment::Baseline), 0, 0.01f);
    // Baselines are measured from the middle of the box, and font metrics are fractions of the
    // size. Half the x-height at size 20 is XHeight * 10, which puts the middle of small letters
    // on the box's middle. Capline puts the tops of the capitals there.
    EXPECT_NEAR(baseline(VerticalAlignment::Midline), -metrics.XHeight * 10, 0.01f);
    EXPECT_NEAR(baseline(VerticalAlignment::Capline), -metrics.CapHeight * 20, 0.01f);
    text->SetAlignment(HorizontalAlignment::Right);
    EXPECT_NEAR(text->Layout().Characters[2].Bounds.MaxX(), 100, 0.01f);
    text->SetAlignment(HorizontalAlignment::Center);
    // Centred, the left and right edges lie equally far from zero, so their sum vanishes.
    EXPECT_NEAR(text->Layout().Characters[0].Bounds.x + text->Layout().Characters[2].Bounds.MaxX(), 0, 0.01f);
}

TEST_F(TextTest, ShowsPicturesAmongItsLetters) {
    auto sprites = std::make_shared<InlineSprites>();
    sprites->Glyphs.push_back({.Name = "coin", .Picture = OneColor(Green, 8, 8)});
    Text* text = Add("<sprite name=\"coin\"><sprite=0>I<sprite name=none>", 280);
    text->SetSprites(sprites);
    const auto& characters = text->Layout().Characters;
    ASSERT_EQ(characters.size(), 3u + std::string("<sprite name=none>").size());
    Vec2 first = characters[0].Bounds.Center();
    tests::Picture picture = Shot("inline");
    // The layout counts from the middle with y upwards, the picture from its upper left corner,
    // hence 150 + x and 100 - y.
    EXPECT_TRUE(Shows(picture, 150 + static_cast<int>(first.x), 100 - static_cast<int>(first.y), Green));
    sprites->Glyphs[0].Picture->DestroyWithTexture();
    // Has the geometry built again now that the picture is gone. Its place must stay empty.
    text->MarkGeometryDirty();
    picture = Shot();
    EXPECT_TRUE(Shows(picture, 150 + static_cast<int>(first.x), 100 - static_cast<int>(first.y), White));
}

TEST_F(TextTest, AFontMayBeMissingOrUnreadable) {
    ExpectLogged("these bytes are no font");
    Text* text = Add("words");
    text->SetFont(nullptr);
    Frame();
    EXPECT_EQ(text->PreferredWidth(), 0);
    text->SetFont(font);
    EXPECT_GT(text->PreferredWidth(), 0);
    // Having no font is allowed and gives a width of zero without an error. Bytes that can't be
    // read give one error with the file's name.
    EXPECT_TRUE(errors.empty());
    EXPECT_EQ(Font::FromBytes("broken.ttf", std::vector<uint8_t>(100, 7)), nullptr);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("broken.ttf"), std::string::npos);
    font->Destroy();
    text->SetText("other words");
    Frame();
    // Text in a destroyed font is laid out and drawn without a further complaint.
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(TextTest, AFallbackMayGoWhileItsLettersAreShown) {
    Text* text = Add("word \u0633\u0644\u0627\u0645");
    Frame();
    std::shared_ptr<Font> arabic = font->Fallbacks()[0];
    font->SetFallbacks({});
    arabic->Destroy();
    // The layout still holds letters of the destroyed font. The new colour, the new width and then
    // the new text each make the text deal with them in another way.
    text->SetColor(Red);
    Frame();
    text->GetRectangle()->SetWidth(50);
    Frame();
    EXPECT_GT(text->LineCount(), 1);
    text->SetText("\u0633");
    Frame();
    EXPECT_TRUE(errors.empty());
}

}  // namespace
}  // namespace vellicor::engine
