/*
 * Checks the loading window as its callers see it: when it reports ready, when its signs and back
 * button appear, and how a story delays that. The tests let time pass through the player, by
 * frames or seconds, and then look at what is on the screen. The last test covers the aggregator
 * that supplies the story texts.
 */
#include <gtest/gtest.h>

#include "app/loading/LoadingTextProviderAggregator.h"
#include "app/loading/LoadingWindow.h"
#include "app/loading/LoadingWindowViewController.h"
#include "engine/MainThread.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {
namespace {

struct LoadingWindowTest : testing::Test {
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    ui::WindowsManager* manager = tests::AddWindows("scenes/LoadingWindows");
    std::shared_ptr<LoadingWindow> window = std::make_shared<LoadingWindow>();
    int ready = 0;
    std::function<void()> OnReady = [this] { ++ready; };

    void SetUp() override { window->Init(manager); }
    float Seen(const char* path) {
        auto* text = manager->GetNode()->Find(std::string("Loading/Content/Story/") + path)->Get<Text>();
        return text->Alpha();
    }
};

TEST_F(LoadingWindowTest, IsReadyAtOnceWithoutAStory) {
    int hidden = 0;
    window->OnHide.AddCall(window.get(), [&] { ++hidden; });
    window->Show(true, OnReady);
    player.Frames(2);
    EXPECT_TRUE(window->IsShow());
    EXPECT_EQ(ready, 1);
    EXPECT_TRUE(player.TryFind("Loading…"));
    // The key and the button lead back while there is a button.
    player.Back();
    player.Frames(2);
    EXPECT_FALSE(window->IsShow());
    EXPECT_EQ(hidden, 1);
    // Without arguments there's no back button, and the key does nothing either, so the window is
    // still there after the press.
    window->Show();
    player.Frames(2);
    EXPECT_FALSE(player.TryFind("Content/Back"));
    player.Back();
    player.Frames(2);
    EXPECT_TRUE(window->IsShow());
}

TEST_F(LoadingWindowTest, HoldsNobodyUpIfItIsBroken) {
    App().GetMainThread().Open();  // as the first scene does
    // A missing button breaks the view controller, which gets logged; the waiting caller must
    // still get its OnReady, or loading would hang here.
    tests::SetField(manager->GetController<LoadingWindowViewController>(), "buttonBack", static_cast<Button*>(nullptr));
    ExpectLogged("Button");
    window->Show(true, OnReady);
    player.Frames(3);
    EXPECT_EQ(ready, 1);
    window->Hide();
    player.Frames(2);
    EXPECT_FALSE(window->IsShow());
}

TEST_F(LoadingWindowTest, ShortWaitsFlashNoSigns) {
    // The first showing has its sign at once. After a hide, the next showing waits: nothing yet at
    // 0.2 seconds, the sign by 0.2 + 0.4 = 0.6.
    window->Show();
    player.Frame();
    EXPECT_TRUE(player.TryFind("Loading…"));  // as the splash before it
    window->Hide();
    player.Frame();
    window->Show();
    player.Seconds(0.2);
    EXPECT_FALSE(player.TryFind("Loading…"));
    player.Seconds(0.4);
    EXPECT_TRUE(player.TryFind("Loading…"));
}

TEST_F(LoadingWindowTest, TellsItsStoryFirst) {
    // The story runs in steps: after 0.7 seconds the title is complete and the description has
    // barely begun, after 2.5 the description is complete, and only then, by 2.6, is OnReady
    // called.
    window->Show(false, OnReady, LoadingTextData{"At the sea", "Somebody forgot a bucket. And who ate the ice cream?"});
    player.Seconds(0.2);
    EXPECT_FALSE(player.TryFind("Loading…"));
    EXPECT_EQ(Seen("Title"), 0);
    player.Seconds(0.5);
    EXPECT_EQ(Seen("Title"), 1);
    EXPECT_LT(Seen("Description"), 0.2f);
    player.Seconds(1.8);
    EXPECT_EQ(Seen("Description"), 1);
    EXPECT_EQ(ready, 0);
    player.Keep("loading-story");
    player.Seconds(0.1);
    EXPECT_EQ(ready, 1);

    // Another story for the open window starts from the beginning.
    window->Show(true, OnReady, LoadingTextData{"In the kitchen", "It smells of cake."});
    EXPECT_EQ(Seen("Title"), 0);
    EXPECT_FALSE(player.TryFind("Content/Back"));
    player.Seconds(2.7);
    EXPECT_EQ(ready, 2);
    EXPECT_TRUE(player.TryFind("In the kitchen"));

    // Whoever waits for the story's end isn't forgotten when somebody else wants the window, too.
    window->Show(false, OnReady, LoadingTextData{"In the garden", "Rain!"});
    player.Seconds(1);
    // This call brings no callback of its own and must not replace the one that still waits; ready
    // grows by exactly one.
    window->Show();
    player.Seconds(3);
    EXPECT_EQ(ready, 3);
}

TEST_F(LoadingWindowTest, IsOpaqueAgainAfterAFade) {
    window->Show();
    bool ended = false;
    window->Fade(1, 0, 0.5f, [&] { ended = true; });
    player.Seconds(0.25);
    auto* group = manager->GetNode()->Find("Loading")->Get<CanvasGroup>();
    EXPECT_NEAR(group->Alpha(), 0.5f, 0.1f);
    // Hiding ends the fade at once: the opacity jumps back to 1 for the next showing, and the
    // callback is dropped, as the second of waiting proves.
    window->Hide();
    EXPECT_EQ(group->Alpha(), 1);
    player.Seconds(1);
    EXPECT_FALSE(ended);
}

TEST(LoadingTextsTest, ComeFromWhoeverKnowsThem) {
    struct Stories : Object, ILoadingTextProvider {
        bool TryGetTexts(int levelId, std::string& title, std::string& description) override {
            title = std::to_string(levelId), description = "a story";
            return levelId == 7;
        }
    };
    LoadingTextProviderAggregator aggregator;
    std::string title = "old", description = "old";
    EXPECT_FALSE(aggregator.TryGetTexts(7, title, description));
    // Without a provider the old texts are cleared, not left standing.
    EXPECT_EQ(title + description, "");
    aggregator.SetProvider(std::make_shared<Stories>());
    // A null provider is ignored; the one set before stays in charge.
    aggregator.SetProvider(nullptr);
    EXPECT_TRUE(aggregator.TryGetTexts(7, title, description));
    EXPECT_EQ(title, "7");
}

}  // namespace
}  // namespace vellicor::app
