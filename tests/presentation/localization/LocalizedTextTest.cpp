/*
 * Checks what localized components do to a text element: the words they write, the font they apply
 * and the way they mirror the element for Arabic. The fixture starts in English with one labelled
 * element in the scene. Tests add a component, often run a frame so that it starts, and switch the
 * language through the controller. Now captures scale, pivot, position and alignment together,
 * which also catches a change to something that should have stayed.
 */
#include <algorithm>

#include "engine/Scenes.h"
#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "presentation/localization/ArabicFixers.h"
#include "presentation/localization/LocalizedTmpFont.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "tests/presentation/localization/Languages.h"

namespace vellicor::presentation {
namespace {

// How an element stands.
struct Standing {
    Vec3 Scale;
    Vec2 Pivot, Position;
    HorizontalAlignment Alignment;
    bool operator==(const Standing&) const = default;
};

// The element's values differ from their own mirror images: scale 2, pivot 0.2, position 30 and
// left alignment. Any of them that is flipped, missed or flipped twice can therefore be told
// apart.
struct LocalizedText : LanguagesTest {
    Node* Element = nullptr;
    Text* Label = nullptr;

    void SetUp() override {
        LanguagesTest::SetUp();
        Files = {File({{"en"}}, {{"title", "Title 1"}, {"tagged", "<b>a</b>"}}, false, true),
                 File({{"ar"}}, {{"title", "ب 1"}, {"tagged", "<b>ب</b> ت"}}, true)};
        // Must be set before Begin, which passes it on when it makes the files.
        UseHindu = true;
        Begin({{"en"}});
        Element = App->GetScenes().Root()->AddChild("Label");
        Label = Element->Add<Text>();
        Label->SetAlignment(HorizontalAlignment::Left);
        Rectangle* rectangle = Element->GetOrAdd<Rectangle>();
        rectangle->SetPivot({0.2f, 0.5f});
        rectangle->SetAnchoredPosition({30, 40});
        rectangle->SetSize({200, 50});
        Element->SetScale({2, 3, 1});
    }
    Standing Now() const {
        const Rectangle& rectangle = *Element->GetRectangle();
        return {Element->Scale(), rectangle.Pivot(), rectangle.AnchoredPosition(), Label->Alignment()};
    }
    // Makes itself the current fonts controller when constructed, so components find it without
    // being handed it. The test has to hold on to it for as long as they may ask.
    struct GivenFonts : TmpFontsControllerBase {
        std::vector<std::shared_ptr<TmpFont>> Fonts;
        GivenFonts() { MakeCurrent(); }
        std::shared_ptr<ITmpFont> GetFont(ProjectFontStyle style) const override {
            // The search reads Style through each shared pointer, so the list must not hold null.
            // The first font of a style wins.
            auto found = std::ranges::find(Fonts, style, &TmpFont::Style);
            return found == Fonts.end() ? nullptr : *found;
        }
    };
};

TEST_F(LocalizedText, ShowsItsKeyAndStandsTheOtherWayRoundInArabic) {
    auto* field = Element->Add<LocalizedTmpTextField>();
    field->NeedInversePosition = true;
    field->SetKey("title");
    Frame();
    EXPECT_EQ(Label->GetText(), "Title 1");
    Standing before = Now();
    int changes = 0;
    // Added after the first frame, so the English text written at the start is not counted.
    field->Changed.AddCall(field, [&] { ++changes; });
    for (int round = 0; round < 2; ++round) {
        Controller->SetLanguage("ar");
        // Writes the text once more in the same language. The element must not be mirrored a
        // second time, or its scale would be back at 2.
        Controller->UpdateTextComponents();
        EXPECT_EQ(Label->GetText(), "\u0661 \uFE8F");  // from the right, with Arabic-Indic digits
        // Scale and position change their sign in x, the pivot becomes 1 - 0.2 = 0.8, and left
        // becomes right. Nothing changes in y.
        EXPECT_EQ(Now(), (Standing{{-2, 3, 1}, {0.8f, 0.5f}, {-30, 40}, HorizontalAlignment::Right}));
        Controller->SetLanguage("en");
        EXPECT_EQ(Now(), before);
    }
    // Each of the two rounds writes the text three times: for Arabic, for the update and for
    // English.
    EXPECT_EQ(changes, 6);
    field->SetKey("missing");
    EXPECT_EQ(Label->GetText(), "");
}

// What appears in the middle of a frame is drawn at its end, before anything starts.
TEST_F(LocalizedText, IsThereAsSoonAsItsElementIsShown) {
    std::shared_ptr<Node> made = Node::Make("Window");
    made->SetActive(false);
    Text* label = made->Add<Text>();
    label->SetText("as the author left it");
    made->Add<LocalizedTmpTextField>()->SetKey("title");
    Node* window = Template(made).Instantiate(App->GetScenes().Root());
    // No frame runs before the check, so showing the window has to write the text itself. The text
    // is read from the copy, because label belongs to the node it was made from.
    window->SetActive(true);
    EXPECT_EQ(window->Get<Text>()->GetText(), "Title 1");
}

TEST_F(LocalizedText, WithoutAKeyTheWordsComeFromOthers) {
    auto* field = Element->Add<LocalizedTmpTextFieldV2>();
    Label->SetText("15/28");
    Frame();
    Controller->SetLanguage("ar");
    // With no key set the field leaves the words alone, but it still turns the layout round.
    EXPECT_EQ(Label->GetText(), "15/28");
    EXPECT_TRUE(Label->IsRightToLeft());
    EXPECT_EQ(Element->Scale().x, -2);
    // An empty key is not the same as none: the field now owns the text and clears it.
    field->SetKey("");
    EXPECT_EQ(Label->GetText(), "");
}

TEST_F(LocalizedText, EachKindOfFieldWritesArabicItsOwnWay) {
    const struct {
        const char* What;
        std::function<void(Node&)> Add;
        std::string Arabic;
        bool RightToLeft;
    } cases[] = {
        {"digits as they are",
         [](Node& node) {
             auto* field = node.Add<LocalizedTmpTextField>();
             field->UseHinduIfPossible = false;
             field->SetKey("title");
         },
         "1 \uFE8F", false},
        {"not joined",
         [](Node& node) {
             auto* field = node.Add<LocalizedTmpTextField>();
             field->NeedArabicFix = false;
             field->SetKey("title");
         },
         "ب 1", false},
        {"with tags",
         [](Node& node) {
             auto* field = node.Add<LocalizedTmpTextField>();
             field->NeedPreserveTags = true;
             field->SetKey("tagged");
         },
         "\uFE95 <b>\uFE8F</b>", false},
        {"laid out from the right", [](Node& node) { node.Add<LocalizedTmpTextFieldV2>()->SetKey("title"); },
         "\uFE8F 1", true},
        {"the older field", [](Node& node) { node.Add<LocalizedTextField>()->Key = "title"; }, "\u0661 \uFE8F", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        Node* node = App->GetScenes().Root()->AddChild();
        Text* label = node->Add<Text>();
        c.Add(*node);
        // The case before left Arabic on. Going back to English lets each new field start there
        // and then go through a switch.
        Controller->SetLanguage("en");
        Frame();
        Controller->SetLanguage("ar");
        EXPECT_EQ(label->GetText(), c.Arabic);
        EXPECT_EQ(label->IsRightToLeft(), c.RightToLeft);
        // A new node has scale 1. The nodes of earlier cases stay in the scene, but each case
        // looks at its own.
        EXPECT_EQ(node->Scale().x, -1);
    }
}

TEST_F(LocalizedText, TakesTheFontOfItsStyle) {
    auto fonts = std::make_shared<GivenFonts>();
    fonts->Fonts = {std::make_shared<TmpFont>(ProjectFontStyle::BodyDefault, nullptr, 17, 4.0f, 2.0f),
                    std::make_shared<TmpFont>(ProjectFontStyle::Title1Bold, nullptr, 28)};
    Label->SetFontSize(10);
    auto* font = Element->Add<LocalizedTmpFont>();
    Frame();
    // No style was set, so the component begins with BodyDefault, whose size 17 replaces the
    // label's 10.
    EXPECT_EQ(Label->FontSize(), 17);
    EXPECT_EQ(Label->LineSpacing(), 4);
    EXPECT_EQ(Label->CharacterSpacing(), 2);
    int changes = 0;
    font->Changed.AddCall(font, [&] { ++changes; });
    font->SetProjectFontStyle(ProjectFontStyle::BodyDefault);
    EXPECT_EQ(changes, 0);
    font->SetProjectFontStyle(ProjectFontStyle::Title1Bold);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Label->FontSize(), 28);
    font->SetProjectFontStyle(ProjectFontStyle::Caption1Bold);  // has no font: nothing changes
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Label->FontSize(), 28);
}

TEST_F(LocalizedText, AHiddenElementFlipsOnceWhenItIsShown) {
    Element->Add<TransformArabicFixer>();
    Element->SetActive(false);
    Controller->SetLanguage("ar");
    // While the element is hidden the switch doesn't reach its scale; showing it makes up for
    // that.
    EXPECT_EQ(Element->Scale().x, 2);
    Element->SetActive(true);
    EXPECT_EQ(Element->Scale().x, -2);
    Element->SetActive(false);
    Element->SetActive(true);
    // Showing it again in the same language must not flip it back, so the fixer has to remember
    // that it already did.
    EXPECT_EQ(Element->Scale().x, -2);
    Controller->SetLanguage("en");
    EXPECT_EQ(Element->Scale().x, 2);
}

TEST_F(LocalizedText, MirrorsTextsAndRectanglesOfOthers) {
    Standing before = Now();
    Element->Add<TmpArabicFixer>();
    Frame();
    Controller->SetLanguage("ar");
    // This fixer turns the scale and the alignment and leaves pivot and position as they were.
    EXPECT_EQ(Now(), (Standing{{-2, 3, 1}, before.Pivot, before.Position, HorizontalAlignment::Right}));
    Controller->SetLanguage("en");
    EXPECT_EQ(Now(), before);
    // The first fixer has to be gone before the next is tried, because two flips of the scale
    // would cancel each other.
    Element->Get<TmpArabicFixer>()->Destroy();
    Frame();

    Element->Add<LocalizedRectTransform>();
    Controller->SetLanguage("ar");
    // Here the pivot is mirrored with the scale, while position and alignment stay.
    EXPECT_EQ(Now(), (Standing{{-2, 3, 1}, {0.8f, 0.5f}, before.Position, HorizontalAlignment::Left}));
    Controller->SetLanguage("en");
    EXPECT_EQ(Now(), before);
}

}  // namespace
}  // namespace vellicor::presentation
