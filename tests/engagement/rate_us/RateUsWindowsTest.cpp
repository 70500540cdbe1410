/*
 * Plays the whole game as a user would, from a win to the rating windows, the store, the feedback
 * form and the help desk. RatingPlayer starts the game, waits for the gallery, and offers the
 * steps that the tests share: change the configuration and restart, win and be asked, tap and
 * wait. Checks look at what is on the screen, at the events sent and at the files left in the data
 * folder. The last tests cover the texts and fonts that the module fetches for itself, and what it
 * shows until they arrive or when they are damaged.
 */
#include <SDL_keycode.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "app/ads/AdsVellicorManager.h"
#include "app/ads/IAdsVellicorManager.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engagement/rate_us/FeedbackWindow.h"
#include "engagement/rate_us/RateUsFilteredWindow.h"
#include "engine/Application.h"
#include "net/brolt/ResourcesProvider.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::engagement::rate_us {
namespace {

// A player in the gallery, for whom a prompt is due after every win.
class RatingPlayer : public tests::GamePlayer {
public:
    explicit RatingPlayer(std::vector<std::string> languages = {"en"})
        : GamePlayer({.Scenario = "rate-us", .Languages = std::move(languages)}) {
        Arrive();
    }

    // Looked up at each call instead of being kept, so that a test does not go on using an object
    // from before a restart.
    static RateUsController& Module() { return *ProjectContext::GetInstance<RateUsController>(); }
    static std::string TopWindow() { return ProjectContext::GetInstance<ui::WindowsManager>()->GetTop()->ScreenId(); }

    void Arrive() {
        WaitForScreen("gallery_screen");
        Seconds(1);
    }
    void Configure(const char* json) {
        // Patches only the keys in json; those set earlier stay. The restart is what makes the
        // game start with the new values, and "{}" therefore serves as a plain restart.
        GetScenario().Configuration.Patch(JsonValue::Parse(json));
        Restart();
        Arrive();
    }
    // Asks for the dialog as the game does after a win. Whether a window comes is up to the
    // module, so callers check that themselves.
    void WinAndBeAsked() {
        auto game = ProjectContext::GetInstance<app::IRateUsWrapper>();
        game->RegisterSuccessEvent();
        game->ShowRateDialog();
        Seconds(1);
    }
    void Choose(std::string_view what) {
        Tap(what);
        Seconds(1);
    }
    // Goes through the filtered window's lower button, which leads to the form only while
    // rate_us_no_button_mode is neither 0 nor 1. The last tap puts the caret into the field, so
    // that Type reaches it.
    void OpenForm() {
        WinAndBeAsked();
        Choose("Buttons/Lower");
        Choose("Box/Viewport");
    }
    TextInput& Field() { return *Find("Viewport/Field")->Get<TextInput>(); }
};

bool Mentions(const std::string& text, const std::string& part) {
    return text.find(part) != std::string::npos;
}

TEST(RateUsWindowsTest, TheModeChoosesTheWindowOfEachPrompt) {
    const struct {
        const char* Configuration;
        const char *First, *Second, *FirstType;
    } cases[] = {
        {R"({"rate_us_custom_ui": 0})", "Rating/Sheet", "Rating/Sheet", "standart"},
        {R"({"rate_us_custom_ui": 1})", "RateUs/Panel", "RateUs/Panel", "custom"},
        {R"({"rate_us_custom_ui": 3})", "RateUsFiltered/Panel", "Rating/Sheet", "standart"},
        {R"({"rate_us_custom_ui": 4})", "Rating/Sheet", "RateUsFiltered/Panel", "filtred"},
    };
    RatingPlayer player;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Configuration);
        // One player serves all cases, so the progress goes back to zero wins; only then do the
        // next two wins meet the plan "1,2".
        player.Module().MigrateFromCustomRate({});
        player.GetScenario().Configuration["rate_us_impression"] = "1,2";
        player.Configure(c.Configuration);
        tests::SentEvents sent(player);
        // Drops what the start has sent, so that the first display event below belongs to this
        // case.
        sent.Take();
        for (const char* window : {c.First, c.Second}) {
            player.WinAndBeAsked();
            ASSERT_TRUE(player.TryFind(window));
            // The system's sheet is dismissed by its own button, the module's windows by their
            // cross.
            player.Choose(player.TryFind("Not now") ? "Not now" : "Panel/Close");
            EXPECT_FALSE(player.TryFind(window));
        }
        EXPECT_TRUE(Mentions(sent.Take("rate_us_display").at(0), c.FirstType));
    }
}

TEST(RateUsWindowsTest, TheShippedGameAsksAtTheNinthWinUnlessAnInterstitialCameFirst) {
    RatingPlayer player;
    // Empties the remote configuration, so that the values built into the game decide.
    player.GetScenario().Configuration = JsonValue::Object();
    player.Configure(R"({"affirmation_mode": 0})");  // the day's greeting would cover the gallery
    // The next win is the ninth, for which a prompt is planned, but the interstitial takes its
    // place.
    player.Module().MigrateFromCustomRate({.SuccessCounter = 8});
    ProjectContext::GetInstance<app::AdsVellicorManager>()->GameInterShown();
    tests::SentEvents sent(player);
    player.WinAndBeAsked();
    EXPECT_TRUE(Mentions(sent.Take("rate_us_failed").at(0), R"("reason":"inter_shown")"));

    // Back to seven wins: the eighth brings nothing and the ninth brings the window. The
    // interstitial from before no longer counts.
    player.Module().MigrateFromCustomRate({.SuccessCounter = 7});
    player.WinAndBeAsked();
    EXPECT_EQ(player.TopWindow(), "gallery_screen");
    player.WinAndBeAsked();
    EXPECT_EQ(player.TopWindow(), "rate_us_filtered");
}

TEST(RateUsWindowsTest, AYesLeadsToTheStoreAndEndsAllPrompts) {
    RatingPlayer player;
    player.Configure(R"({"rate_us_custom_ui": 1})");
    player.WinAndBeAsked();
    // Back must leave this window open, since its button is tapped next.
    player.Back();
    player.Seconds(1);
    player.Choose("Rate the game");
    EXPECT_TRUE(player.TryFind("store.example"));
    player.Restart();
    player.Arrive();
    player.WinAndBeAsked();
    // After a yes even a forced prompt is refused, and the answer has to outlast the restart
    // above.
    EXPECT_FALSE(player.Module().ShowRateDialogForced({}));
    EXPECT_EQ(player.TopWindow(), "gallery_screen");
}

TEST(RateUsWindowsTest, FeedbackIsTypedAndLandsInTheOutbox) {
    RatingPlayer player;
    tests::SentEvents sent(player);
    player.OpenForm();
    player.Choose("Buttons/Send");  // there is nothing to send yet
    ASSERT_EQ(player.TopWindow(), "rate_us_feedback");
    // Puts the caret back into the field after the tap on the button.
    player.Choose("Box/Viewport");
    player.Type("Zu schwer, مرحبا");
    player.Key(SDLK_RETURN);
    player.Type("да");
    player.Back();  // only puts the keyboard away
    // With the keyboard gone, Back does not close the form either: Send is still tapped below.
    player.Back();
    // The ticket must hold the text all the same, so the form has to remember what was typed apart
    // from what the field shows at the moment of sending.
    player.Field().SetText("");  // as a dismissed keyboard may do
    player.Choose("Buttons/Send");

    EXPECT_EQ(player.TopWindow(), "gallery_screen");
    const JsonValue ticket = JsonValue::Parse(tests::ReadText(player.DataFolder() / "device/outbox/0001-ticket.json"));
    // The Arabic word is left out and the Return does not survive as a line break, while Cyrillic
    // letters stay. The two spaces are part of the expected text.
    EXPECT_EQ(ticket["description"].To<std::string>(), "Zu schwer,  да");
    EXPECT_TRUE(
        Mentions(ticket.ToText(), ProjectContext::GetInstance<platform::IJexoZendesk>()->Fields->RateUsFeedback));
    // Two windows, each with one display and one action, in this order. The early tap on Send with
    // an empty field must leave no event, so there is a single "send".
    const std::vector<std::string> expected = {
        R"(rate_us_display {"game_number_complete":"1","type":"filtred","placement":"core","module_ver":"1.12.0","reason":"planned"})",
        R"(rate_us_action {"game_number_complete":"1","type":"filtred","action":"1-4 stars","placement":"core","module_ver":"1.12.0","scenario":"feedback"})",
        R"(rate_us_display {"game_number_complete":"1","type":"feedback","placement":"filter","module_ver":"1.12.0","reason":"planned"})",
        R"(rate_us_action {"game_number_complete":"1","type":"feedback","action":"send","placement":"filter","module_ver":"1.12.0","scenario":"feedback"})",
    };
    EXPECT_EQ(sent.Take("rate_us"), expected);
}

TEST(RateUsWindowsTest, ALowRatingMayLeadNowhereOrToTheHelpDesk) {
    RatingPlayer player;
    player.Configure(R"({"rate_us_no_button_mode": 0})");
    player.WinAndBeAsked();
    player.Choose("Buttons/Lower");
    // Mode 0 just closes the window; mode 1 below opens the help desk.
    EXPECT_EQ(player.TopWindow(), "gallery_screen");
    EXPECT_FALSE(player.TryFind("New request"));

    player.Configure(R"({"rate_us_no_button_mode": 1})");
    player.WinAndBeAsked();
    player.Choose("Buttons/Lower");
    // The help desk is not one of the windows that the manager counts, so the gallery is still on
    // top here although the request form is visible.
    EXPECT_EQ(player.TopWindow(), "gallery_screen");
    EXPECT_TRUE(player.TryFind("New request"));
    // A low rating does not count as having rated, so later prompts remain possible.
    EXPECT_FALSE(player.Module().Controller().AlreadyRated());
}

TEST(RateUsWindowsTest, TypedTextOutlastsTheBackground) {
    RatingPlayer player;
    player.OpenForm();
    player.Type("More");
    // Gives the typed text time to reach the field before the game is paused.
    player.Frames(2);
    App().PauseChanged(true);
    player.Frames(2);
    App().PauseChanged(false);
    // The tap has to put the caret behind the old text, or " cats" would land inside it.
    player.Choose("Box/Viewport");
    player.Type(" cats");
    player.Frames(2);
    EXPECT_EQ(player.Field().GetText(), "More cats");
}

TEST(RateUsWindowsTest, ALongTextScrollsWithTheCaret) {
    RatingPlayer player;
    player.OpenForm();
    // Each line ends with a Return, so the caret stands on an empty 26th line, far below what the
    // box can show.
    for (int line = 0; line < 25; ++line) {
        player.Type("line " + std::to_string(line));
        player.Key(SDLK_RETURN);
    }
    auto isCaretInSight = [&] {
        player.Frames(3);
        // The caret's area is given in the label's own space, so it is turned into a world
        // position before it is compared with the visible box.
        const Vec3 caret = player.Field().Label()->GetNode()->ToWorld(player.Field().CaretArea().Center());
        return player.Find("Box/Viewport")->GetRectangle()->ContainsWorld(caret);
    };
    EXPECT_TRUE(isCaretInSight());
    // A fade marks hidden text on its side: at the end of the text only the top has one, and after
    // Home only the bottom.
    EXPECT_TRUE(player.TryFind("TopFade") && !player.TryFind("BottomFade"));
    player.Keep("rate-us-long-text");
    player.Key(SDLK_HOME);
    EXPECT_TRUE(isCaretInSight());
    EXPECT_TRUE(!player.TryFind("TopFade") && player.TryFind("BottomFade"));

    player.Drag("Bar/Handle", player.Place(player.Find("Buttons/Send")));
    EXPECT_GT(player.Field().LineOf(player.Field().CaretPosition()), 10);
}

TEST(RateUsWindowsTest, TheFormMakesWayOnlyForAKeyboardThatTakesRoom) {
    struct Keyboard : DeviceScreenInsets {
        // A height of 0 stands for a keyboard that covers nothing, so the form has no reason to
        // move even while the field is being edited.
        int Height = 0;
        int GetKeyboardHeight() override { return Height; }
    };
    RatingPlayer player;
    auto keyboard = std::make_shared<Keyboard>();
    ScreenUtils::SetSafeAreaDetector(std::make_shared<SafeAreaDetectorAndroid>(0, 60, keyboard));
    player.OpenForm();
    Node* panel = player.Find("Feedback/Panel");
    const float screen = player.ScreenSize().y;
    // The field already has the caret, yet the panel stays in the middle and keeps its full size.
    EXPECT_NEAR(player.Place(panel).y, screen / 2, 1);
    EXPECT_EQ(panel->GetRectangle()->Size(), Vec2(327, 395));

    keyboard->Height = static_cast<int>(screen * 0.6f);
    player.Seconds(1);
    // y grows upwards, so the panel's lower edge must lie above the keyboard and its upper edge
    // still within the screen.
    EXPECT_GT(player.Bounds(panel).y, screen * 0.6f);
    EXPECT_LT(player.Bounds(panel).MaxY(), screen);

    keyboard->Height = 0;
    player.Back();
    player.Seconds(1);
    EXPECT_NEAR(player.Place(panel).y, screen / 2, 1);
}

TEST(RateUsWindowsTest, ButtonsShareTheirRowByTheirTexts) {
    // Widths and gap add up to 279 in each case: 131.5 + 131.5 + 16, 135.5 + 135.5 + 8, 170 + 101
    // + 8. A slightly longer text first narrows the gap; when equal halves no longer do, the
    // longer text gets the wider button, and a text of 200 has to shrink to fit into 170.
    const struct {
        float Text1, Text2, Width1, Width2, Gap;
        bool Shrinks;
    } cases[] = {
        {60, 99, 131.5f, 131.5f, 16, false}, {60, 103, 135.5f, 135.5f, 8, false}, {200, 100, 170, 101, 8, true}};
    for (const auto& c : cases) {
        const auto row = RateUsFilteredWindowView::ButtonRow::Of({}, 327, c.Text1, c.Text2);
        EXPECT_FLOAT_EQ(row.Width1, c.Width1);
        EXPECT_FLOAT_EQ(row.Width2, c.Width2);
        EXPECT_EQ(std::pair(row.Gap, row.ShrinksTexts), std::pair(c.Gap, c.Shrinks));
    }
}

TEST(RateUsTextsTest, TheModuleSpeaksLanguagesThatTheGameLacks) {
    // The game itself lacks Italian, so the Italian title below can only come from the module's
    // texts, found for "it-CH" by its language part.
    RatingPlayer player({"it-CH", "de"});
    auto expectTitle = [&](const char* title) {
        player.Seconds(1);  // a font may be on its way
        player.WinAndBeAsked();
        EXPECT_TRUE(player.TryFind(title)) << title;
        player.Choose("Panel/Close");
    };
    expectTitle("Ti piace Vellicor?");

    player.Module().LocalizationFacade().SetPreferredLanguage("uk");
    // No second passes between the change of language and the prompt, so German steps in until the
    // Ukrainian font has arrived.
    player.WinAndBeAsked();  // before its font is there
    EXPECT_TRUE(player.TryFind("Gefällt dir Vellicor?"));
    player.Choose("Panel/Close");
    expectTitle("Подобається Vellicor?");
    player.Module().LocalizationFacade().ResetPreferredLanguage();
    expectTitle("Ti piace Vellicor?");

    // Drops the stored file of texts; with its server down as well, the next start cannot get it
    // back and German has to do.
    ProjectContext::GetInstance<net::ResourcesProvider>()->InvalidateResource(RateUsLocalizationFacade::ResourceId);
    player.GetScenario().Servers["resources"] = "down";
    tests::SentEvents sent(player);
    player.Configure("{}");
    expectTitle("Gefällt dir Vellicor?");
    EXPECT_TRUE(Mentions(sent.Take("download_error").at(0), "Failed to download RateUs localization file"));
}

TEST(RateUsTextsTest, ADamagedFontIsReportedAndFetchedAnew) {
    RatingPlayer player({"pl"});
    // The optional is read without a check, so the font must already have been fetched while the
    // player arrived.
    const std::string path =
        *ProjectContext::GetInstance<net::ResourcesProvider>()->GetResourcePath("u6_rate_us_latin");
    // Cuts the stored font down to 20 bytes, so that it is still found but cannot be read.
    std::filesystem::resize_file(path, 20);
    tests::SentEvents sent(player);
    player.Configure("{}");
    player.WinAndBeAsked();
    EXPECT_TRUE(player.TryFind("Enjoying Vellicor?"));
    EXPECT_TRUE(Mentions(sent.Take("game_handled_exception").at(0), "Failed to read RateUs font file"));

    // Nothing is repaired by hand: a second start must bring an intact font, and with it the
    // Polish title.
    player.Configure("{}");
    player.WinAndBeAsked();
    EXPECT_TRUE(player.TryFind("Podoba Ci się Vellicor?"));
}

}  // namespace
}  // namespace vellicor::engagement::rate_us
