/*
 * Opens the popup from its shipped template and measures what comes out. The first test goes
 * through devices, languages and optional parts with real localization keys; the PopupLayoutTest
 * ones use plain words, so that heights can be added up exactly. In both, data goes to
 * WindowsManager::Open, time is passed with player.Seconds until the animation has ended, and
 * nodes are then found by path or by their text. The later tests open the popup again after a
 * close or another screen and look for traces of the earlier showing.
 */
#include <gtest/gtest.h>

#include "engine/Rectangle.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"
#include "ui/windows/popups/JexoPopupCustomContent.h"

namespace vellicor::ui {
namespace {

// World bounds let parts with different parents be compared with each other and with the screen.
Area AreaOf(const tests::Player& player, const char* path) {
    return player.Find(path)->GetRectangle()->WorldBounds();
}

// Whatever is said, in whatever language: all of it is on the panel, one below the other, and the panel on the screen.
TEST(ShippedPopupTest, HoldsWhatItSays) {
    struct Case {
        const char *device, *language;
        bool hasText, hasSecondButton;
    };
    const Case cases[] = {
        {"phone", "en", true, true},    {"phone-16-9", "de", true, false},      {"phone", "ar", true, true},
        {"tablet", "ru", false, false}, {"tablet-landscape", "ar", true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.device) + " " + c.language);
        // A new player for each case, because device and language are settled when it begins.
        tests::Player player({.Device = c.device, .Begin = [&] { tests::BeginPresentation(c.language); }});
        WindowsManager* manager = tests::AddWindows("ui/Popup");
        int pressed = 0;
        JexoPopupButtonData again{"completed_popup_restart", [&] { ++pressed; }};
        JexoPopupButtonData cancel{"completed_popup_cancel", [&] { manager->CloseTopmost(true); }};
        auto data = std::make_shared<JexoPopupData>(
            "um_sync_activated_title", c.hasText ? std::optional<std::string>("um_sync_activated_text") : std::nullopt,
            "sync", again, c.hasSecondButton ? std::optional(cancel) : std::nullopt);
        // The back key does what the cancel button would, even in the cases where that button
        // isn't shown.
        data->BackButtonClick = cancel.ButtonClick;
        manager->Open<JexoPopupController>(data, true);
        player.Seconds(1);

        player.Keep(std::string("popup-") + c.device + "-" + c.language);
        // Collected in reading order, from the top down, because the loop below compares each part
        // with the one before it. Optional parts are looked up only where the case has them.
        std::vector<Area> parts = {AreaOf(player, "Panel/Title")};
        if (c.hasText) parts.push_back(AreaOf(player, "Panel/Text"));
        parts.push_back(AreaOf(player, "Panel/Button1"));
        if (c.hasSecondButton) parts.push_back(AreaOf(player, "Panel/Button2"));
        Area panel = AreaOf(player, "Popup/Panel"), screen = manager->GetRectangle()->WorldBounds();
        EXPECT_TRUE(screen.Contains(panel.Min()) && screen.Contains(panel.Max()));
        // Y grows upwards. Starting from the panel's top edge, each part's top must lie below the
        // last part's bottom, so an overlap or a swapped order fails.
        float above = panel.Max().y;
        for (const Area& part : parts) {
            EXPECT_TRUE(panel.Contains(part.Min()) && panel.Contains(part.Max()));
            EXPECT_LT(part.Max().y, above);
            above = part.Min().y;
        }

        // This button's action only counts, so the popup is still open when the back key is tried
        // next.
        player.Tap("Panel/Button1");
        EXPECT_EQ(pressed, 1);
        player.Back();
        player.Seconds(1);
        EXPECT_EQ(player.TryFind("Popup/Panel"), nullptr);
    }
}

// The player is declared before the manager because members are initialised in that order, and
// AddWindows needs the presentation the player has begun.
struct PopupLayoutTest : testing::Test {
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    WindowsManager* manager = tests::AddWindows("ui/Popup");

    std::shared_ptr<JexoPopupData> Say(const char* title, std::optional<std::string> text, bool hasSecondButton) {
        // Both buttons share this action. It captures the fixture, so the data mustn't be used
        // after the test has ended.
        Action close = [this] { manager->CloseTopmost(true); };
        auto data = std::make_shared<JexoPopupData>(
            title, std::move(text), "words", JexoPopupButtonData{"OK", close},
            hasSecondButton ? std::optional(JexoPopupButtonData{"No", close}) : std::nullopt);
        // The strings are shown as they stand instead of being looked up as localization keys,
        // which is why tests can find nodes by "Hello".
        data->KeysAsText = true;
        return data;
    }
    Vec2 SizeOf(const char* path) { return player.Find(path)->GetRectangle()->Size(); }
    // Of the panel, once it has come.
    float Height(std::shared_ptr<JexoPopupData> data) {
        // Opens the popup as well as measuring it, and leaves it open; call Close before measuring
        // another one.
        manager->Open<JexoPopupController>(std::move(data), true);
        player.Seconds(0.5);
        return SizeOf("Popup/Panel").y;
    }
    void Close() {
        manager->CloseTopmost(true);
        player.Seconds(0.5);
    }
};

TEST_F(PopupLayoutTest, IsAsHighAsWhatItHolds) {
    constexpr float Top = 32, Title = 28, Button = 52;
    // Without a text or a second button the sum is 32 + 28 + 32 + 52 + 24 = 168.
    EXPECT_FLOAT_EQ(Height(Say("Hello", {}, false)), Top + Title + 32 + Button + 24);
    EXPECT_FLOAT_EQ(SizeOf("Popup/Panel").x, 327);
    Close();
    float height = Height(Say("Hello", "One line", true));
    // The line's height depends on the font, so it is read from the layout instead of being
    // written down.
    float line = SizeOf("Panel/Text").y;
    // A second button adds its 52 and a gap of 10, and the lower margin shrinks from 24 to 16. The
    // sum is 238 plus the line.
    EXPECT_FLOAT_EQ(height, Top + Title + 16 + line + 32 + Button + 10 + Button + 16);
    Close();

    // Custom content needs a rectangle and a component that tells its height; the popup makes its
    // own copy from the template.
    std::shared_ptr<Node> block = Node::Make("Block");
    block->Add<Rectangle>();
    auto* content = block->Add<JexoPopupCustomContentSimple>();
    tests::SetField(content, "rt", block->GetRectangle());
    tests::SetField(content, "height", 80.0f);
    auto data = Say("Hello", "One line", false);
    data->CustomContentTemplate = std::make_shared<Template>(block);
    // The block stands between title and text with 32 on either side, which makes 312 plus the
    // line.
    EXPECT_FLOAT_EQ(Height(data), Top + Title + 32 + 80 + 32 + line + 32 + Button + 24);
    EXPECT_FLOAT_EQ(SizeOf("CustomContent/Block").y, 80);
    Close();
    // Nothing of it is left for the next one.
    Height(Say("Hello", {}, false));
    EXPECT_EQ(player.TryFind("Block"), nullptr);
}

TEST_F(PopupLayoutTest, ComesAsItCameBeforeWhateverCutItShort) {
    Height(Say("Hello", {}, false));
    auto* dim = player.Find("Popup/Dim")->Get<Image>();
    Node* panel = player.Find("Popup/Panel");
    // Read once the popup has fully arrived, as the value that later showings must come back to.
    float rest = dim->Alpha();
    // The first value opens the popup again in the middle of its going, the second after the going
    // is over.
    for (float after : {0.1f, 0.5f}) {
        manager->CloseTopmost(true);
        player.Seconds(after);  // of a going that takes 0.2 seconds
        manager->Open<JexoPopupController>(Say("Again", {}, false), true);
        player.Seconds(0.05);
        // Shortly after opening, the dimming is still on its way up, so the entrance has started
        // afresh and hasn't jumped to its end.
        EXPECT_LT(dim->Alpha(), rest);
        player.Seconds(0.5);
        EXPECT_EQ(dim->Alpha(), rest);
        // Compared exactly: a scale left over from the interrupted animation would show here.
        EXPECT_EQ(panel->Scale(), (Vec3{1, 1, 1}));
        EXPECT_TRUE(player.TryFind("Again"));
    }
}

class ScreenView : public AbstractWindowView {
public:
    static void Describe(auto& fields) { fields.template Class<ScreenView, AbstractWindowView>(); }
    void OnUnsubscribe() override {}
};
struct ScreenController : AbstractWindowController<ScreenView> {
    std::string ScreenId() const override { return "screen"; }
    void OnSubscribe() override {}
};

// A button of the popup leads to a screen, and the way back to the same popup.
TEST_F(PopupLayoutTest, SaysTheSameAgainAfterAScreen) {
    std::shared_ptr<Node> screen = Node::Make("Screen");
    screen->Add<ScreenView>();
    // The screen isn't among the windows of the shipped popup's scene, so its template is added
    // before anything opens it.
    manager->AddUiSceneSettings(
        std::make_shared<UiSceneSettings>(DeviceTemplates{.Windows = {std::make_shared<Template>(screen)}}));
    auto data = Say("Hello", {}, false);
    int pressed = 0;
    // The count goes up before the screen opens. Passing false opens it as a screen of its own,
    // which takes the popup off until Back is called.
    data->Button1Data.ButtonClick = [&] { ++pressed, manager->Open<ScreenController>(false); };
    manager->Open<JexoPopupController>(data, true);
    // The value is the number of presses so far. In the second round the popup was opened by Back,
    // not by Open, and must have the same text and a working button.
    for (int times : {1, 2}) {
        player.Seconds(1);
        EXPECT_TRUE(player.TryFind("Hello"));
        player.Tap("Panel/Button1");
        player.Seconds(1);
        EXPECT_EQ(pressed, times);
        EXPECT_FALSE(player.TryFind("Hello"));
        manager->Back();
    }
}

}  // namespace
}  // namespace vellicor::ui
