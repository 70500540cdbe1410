#include <fstream>

#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "tests/engine/drawing/DrawingScene.h"

namespace vellicor::engine {
namespace {

std::shared_ptr<Font> LoadFont(const std::string& file) {
    std::ifstream stream("/usr/share/fonts/truetype/" + file, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(stream), {});
    return Font::FromBytes(file, {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

struct TextTest : DrawingScene {
    std::shared_ptr<Font> font;
    Canvas* canvas = nullptr;

    void SetUp() override {
        DrawingScene::SetUp();
        font = LoadFont("quicksand/Quicksand-Bold.ttf");
        font->SetFallbacks({LoadFont("noto/NotoSansArabic-Bold.ttf")});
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
        return text.GetText().substr(static_cast<size_t>(found.SourceStart), static_cast<size_t>(found.SourceLength));
    }
};

TEST_F(TextTest, MeasuresWithoutBeingShown) {
    Text* text = Add("one two three four five six seven", 120);
    text->GetNode()->SetActive(false);
    float whole = text->PreferredWidth();
    EXPECT_GT(whole, 300);
    EXPECT_GT(text->LineCount(), 2);
    EXPECT_NEAR(text->PreferredHeight(), static_cast<float>(text->LineCount()) * text->Layout().Lines[0].Height, 0.01f);
    // What was measured is enough.
    text->GetRectangle()->SetSize({whole, 30});
    EXPECT_EQ(text->LineCount(), 1);
    EXPECT_NEAR(text->PreferredHeight(), text->Layout().Lines[0].Height, 0.01f);
    text->SetMargins({10, 1, 5, 2});
    EXPECT_NEAR(text->PreferredWidth(), whole + 15, 0.01f);
}

TEST_F(TextTest, LinesTellWhatTheyHold) {
    Text* text = Add("<color=red>Long words</color> wrap\nnext\n", 120);
    const auto& lines = text->Layout().Lines;
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(LineOf(*text, 0), "Long words</color> ");
    EXPECT_EQ(LineOf(*text, 1), "wrap\n");
    EXPECT_EQ(lines[1].FirstCharacter, 11);
    EXPECT_EQ(lines[2].CharacterCount, 5);
    EXPECT_EQ(lines[3].CharacterCount, 0);
}

}  // namespace
}  // namespace vellicor::engine
