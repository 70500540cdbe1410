/*
 * Checks how Arabic text is made ready for a label that draws from left to right. ArabicFixer
 * joins the letters and puts them in the order of sight, ArabicTaggedString does this around
 * markup tags, and TextFieldExt then breaks the lines. The breaking has to be done here because in
 * reversed text the beginning stands at the right, and ordinary wrapping would put the end of the
 * sentence on the first line. The line tests use Latin letters, since only widths and order matter
 * there.
 */
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/text/Text.h"
#include "engine/text/Utf8.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/ArabicTaggedString.h"
#include "presentation/localization/TextFieldExt.h"
#include "tests/presentation/localization/Languages.h"
#include "tests/support/Player.h"

namespace vellicor::presentation {
namespace {

using testing::ElementsAre;

// Letters as they are shown, so that a mistake can be read.
std::string Spelled(const std::string& text) {
    std::string spelled;
    for (char32_t code : DecodeUtf8(text)) {
        char hex[16];
        std::snprintf(hex, sizeof hex, "%04X ", static_cast<unsigned>(code));
        // Each code from 128 up is followed by a blank of its own, so the "FE95  OK" expected
        // below has one blank from here and one from the text.
        spelled += code < 128 ? std::string(1, static_cast<char>(code)) : hex;
    }
    return spelled;
}

TEST(ArabicFixer, JoinsLettersAndPutsThemInTheOrderOfSight) {
    // As the cases show, the flags after the text keep diacritics, turn digits into Arabic-Indic
    // ones, and choose the order of sight over that of reading. The word of three letters gives
    // its first, middle and last forms FE91 FEF4 FE96, which are reversed for sight.
    const struct {
        const char* What;
        std::string Fixed, Expected;
    } cases[] = {
        {"joined, from the right", ArabicFixer::Fix("بيت", false, false), "FE96 FEF4 FE91 "},
        {"in the order of reading", ArabicFixer::Fix("بيت", false, false, false), "FE91 FEF4 FE96 "},
        {"lam and alef become one", ArabicFixer::Fix("لا", false, false), "FEFB "},
        {"Persian letters", ArabicFixer::Fix("پچ", false, false, false), "FB58 FB7B "},
        {"without diacritics", ArabicFixer::Fix("بِيت", false, false), "FE96 FEF4 FE91 "},
        {"with diacritics", ArabicFixer::Fix("بَ", true, false, false), "FE8F 064E "},
        {"Arabic-Indic digits keep their order", ArabicFixer::Fix("ت 2024"), "0662 0660 0662 0664  FE95 "},
        {"ASCII digits stay", ArabicFixer::Fix("ت 2024", false, false), "2024 FE95 "},
        {"signs stay with their numbers", ArabicFixer::Fix("+5 ت", false, false), "FE95  +5"},
        {"Latin words keep their order", ArabicFixer::Fix("ت OK now ت", false, false), "FE95  OK now FE95 "},
        {"sentence marks follow the words", ArabicFixer::Fix("ت.", false, false), ".FE95 "},
        {"brackets turn round", ArabicFixer::Fix("(ت)", false, false), "(FE95 )"},
        {"placeholders survive", ArabicFixer::Fix("ت {0}", false, false), "{0} FE95 "},
        {"each line by itself", ArabicFixer::Fix("ت1\r\nب2", false, false), "1FE95 \n2FE8F "},
        {"other languages stay as they are", ArabicFixer::Fix("Level 5!", false, false), "Level 5!"},
        {"nothing", ArabicFixer::Fix(""), ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Spelled(c.Fixed), c.Expected) << c.What;
}

TEST(ArabicFixer, TagsStayAroundWhatTheyHold) {
    const std::string text = "<color=#F00>ب</color> ت";
    // The words change places, but the opening tag still comes before the closing one.
    EXPECT_EQ(Spelled(ArabicTaggedString(text).ConstructLtr()), "FE95  <color=#F00>FE8F </color>");
    EXPECT_EQ(Spelled(ArabicFixer::Fix(text, false, false, false, true)), "<color=#F00>FE8F </color> FE95 ");
    EXPECT_EQ(Spelled(ArabicTaggedString("<b><i>ب</i></b>").ConstructLtr()), "<b><i>FE8F </i></b>");
    // A sign is no tag, nor is one that isn't on the list.
    EXPECT_EQ(ArabicTaggedString("5 > 3").ConstructLtr(), "5 > 3");
    EXPECT_EQ(ArabicTaggedString("<i>a</i>", {"color"}).Parts().size(), 2u);

    ArabicTaggedString tagged("ab<b>cd</b>ef");
    // Positions count letters and not tags, so "abcdef" runs from 0 to 5. Two letters from 1 are b
    // and c: the cut falls inside the bold part, and the piece still gets its closing tag. A
    // length beyond the end stops at the end, so 4 and 5 give "ef".
    const struct {
        int Start, Length;
        std::string Expected;
    } cases[] = {{0, 6, "ab<b>cd</b>ef"}, {1, 2, "b<b>c</b>"}, {3, 1, "<b>d</b>"}, {4, 5, "ef"}, {2, 0, ""}};
    for (const auto& c : cases) EXPECT_EQ(tagged.Substring(c.Start, c.Length, true), c.Expected) << c.Start;
    EXPECT_EQ(tagged.Substring(1, 2, false), "bc");
}

struct ArabicLines : testing::Test {
    tests::Player Player{{.Begin = [] {}}};
    Text* Label = nullptr;

    void SetUp() override {
        Label = App().GetScenes().Root()->AddChild()->Add<Text>();
        // The breaks expected below depend on this width with the font and size that follow: two
        // words of three letters share a line, two of six don't.
        Label->GetNode()->GetOrAdd<Rectangle>()->SetSize({100, 200});
        Label->SetFont(App().GetAssets().Get<Font>("Quicksand-Bold"));
        Label->SetFontSize(20);
        // Set so that the test can see the mode unchanged after the lines were fixed.
        Label->SetOverflow(TextOverflow::Ellipsis);
    }
};

// In letters that are easy to read: the text is given in the order in which it is seen, its beginning at the right.
TEST_F(ArabicLines, TheBeginningOfASentenceStandsOnTheFirstLine) {
    Label->SetText("short");
    // The text fits on one line, so nothing is changed and the answer is false. An empty last
    // argument means the label's own text.
    EXPECT_FALSE(TextFieldExt::FixArabicLines(Label, true, ""));
    EXPECT_EQ(Label->GetText(), "short");
    EXPECT_FALSE(TextFieldExt::FixArabicLines(Label, false, "other"));

    Label->SetText("eeeeee dddddd cccccc bbbbbb");
    EXPECT_TRUE(TextFieldExt::FixArabicLines(Label, true, ""));
    // The last word seen is where the sentence begins, so it goes on the first line.
    EXPECT_EQ(Label->GetText(), "bbbbbb\ncccccc\ndddddd\neeeeee");
    EXPECT_EQ(Label->Overflow(), TextOverflow::Ellipsis);
    // Each paragraph by itself.
    EXPECT_TRUE(TextFieldExt::FixArabicLines(Label, true, "bbbbbb aaaaaa\nc"));
    EXPECT_EQ(Label->GetText(), "aaaaaa\nbbbbbb\nc");
    // A wider element takes the text in one line again.
    Label->GetRectangle()->SetWidth(400);
    // The text is passed in again because the label now holds the broken one.
    EXPECT_TRUE(TextFieldExt::FixArabicLines(Label, true, "bbbbbb aaaaaa"));
    EXPECT_EQ(Label->GetText(), "bbbbbb aaaaaa");
}

TEST_F(ArabicLines, LinesAreAboutAsLongAndTheFirstIsFull) {
    // Lines are filled from the right, so what is left over lands on the last one: five words give
    // two, two and one. The word of ten letters is cut after eight, the most that fit.
    const std::pair<const char*, const char*> cases[] = {
        {"ccc bbb aaa", "bbb aaa\nccc"},     {"eee ddd ccc bbb aaa", "bbb aaa\nddd ccc\neee"},
        {"dd cc bb aa", "bb aa\ndd cc"},     {"ccc bbb <b>aaa</b>", "bbb <b>aaa</b>\nccc"},
        {"bbbbbbbbbb a", "a\nbbbbbbbb\nbb"},  // a word that is wider than the line
    };
    for (const auto& [seen, broken] : cases) {
        TextFieldExt::FixArabicLines(Label, true, seen);
        EXPECT_EQ(Label->GetText(), broken);
        // The label must not wrap any line a second time: it has to show exactly as many lines as
        // the breaks make.
        EXPECT_EQ(Label->Layout().Lines.size(), std::ranges::count(Label->GetText(), '\n') + 1) << "wrapped again";
    }
}

TEST_F(ArabicLines, TagsGoWithTheirLines) {
    ArabicTaggedString tagged("<b>bbbbbb</b>aaaaaa ");
    // Has to come before the lines are fixed, which works on the parts it prepares.
    tagged.ApplyAndSplitLtr();
    EXPECT_TRUE(TextFieldExt::FixArabicLinesTagged(Label, &tagged));
    EXPECT_EQ(Label->GetText(), "<b>bbbbbb</b>\naaaaaa");
}

TEST(ArabicAlignment, LeftAndRightChangePlaces) {
    using enum HorizontalAlignment;
    // Only the first pair names its type; the list takes its element type from it, as bare braces
    // have none.
    for (auto [from, to] : {std::pair(Left, Right), {Right, Left}, {Center, Center}, {Justified, Justified}}) {
        EXPECT_EQ(ArabicTmpTextHelper::InvertHorizontalTextAlignment(from), to);
    }
}

}  // namespace
}  // namespace vellicor::presentation
