/*
 * Popups with pages and loading screens are opened over one another and worked by a simulated
 * player who taps, swipes and presses the back key. Callbacks given to the windows append words to
 * one shared diary, and the tests compare the words gathered since the last reading, so the order
 * of the callbacks and their absence are both checked. Reading the diary lets half a second pass
 * and empties it, so a skipped reading would leave its words to the next one.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoLoadingScreen.h"
#include "ui/windows/popups/JexoPopupController.h"
#include "ui/windows/popups/JexoSliderPopupController.h"
#include "ui/windows/popups/LoadingScreen.h"
#include "ui/windows/popups/SlidedPopUpVc.h"

namespace vellicor::ui {
namespace {

// The popups open over a loading screen, so that there is something to go back to.
struct OverAScreenTest : testing::Test {
    // Declared before the player and so destroyed after it: a callback that runs while the player
    // is torn down still finds a live string.
    std::string diary;
    tests::Player player{{.Scale = 0.4f, .Begin = [] { tests::BeginPresentation(); }}};
    WindowsManager* manager = tests::AddWindows("waiting/SharedWindows");

    OverAScreenTest() {
        for (const char* windows : {"ui/Popup", "slider/SharedWindows"}) {
            manager->AddUiSceneSettings(App().GetAssets().Get<UiSceneSettingsBase>(windows));
        }
        player.Frames(2);
        manager->Open<LoadingScreen>(Action(), false);
    }
    Action Note(const char* what) {
        // The action holds a bare pointer to the fixture, so it must not run after the test has
        // ended. The space separates the entries, which is why expected texts end in one.
        return [this, what] { diary += std::string(what) + " "; };
    }
    std::string Heard() {
        player.Seconds(0.5);
        return std::exchange(diary, {});
    }
    // The comma operator runs the tap first and drops its result, then returns what was heard.
    std::string Tap(const char* what) { return player.Tap(what), Heard(); }
    std::string Back() { return player.Back(), Heard(); }
    std::string Swipe(float share) {
        // The share is a part of the screen's width, and a negative one drags left, towards the
        // next page: -0.2 moves the finger by a fifth of the screen.
        player.Drag("Panel/Pager", player.Place(player.Find("Panel/Pager")) + Vec2{player.ScreenSize().x * share, 0});
        return Heard();
    }
    float HeightOf(const char* path) const { return player.Find(path)->GetRectangle()->Size().y; }
};

struct SliderPopupTest : OverAScreenTest {
    std::shared_ptr<JexoSliderPopupData> Data(std::vector<float> pictureHeights) {
        auto data = std::make_shared<JexoSliderPopupData>(JexoSliderPopupData{
            .ScreenId = "rules",
            .Pages = {},
            .TitleKey = "Rules",
            .ButtonNextKey = "On",
            .ButtonDoneKey = "Done",
            .KeysAsText = true,
            .OnPopupOpen = [this](int page) { diary += "open" + std::to_string(page) + " "; },
            .SoundClick = Note("click"),
            .OnClickNext = Note("next"),
            .OnClickDone = Note("done"),
            .OnClickPaginator = Note("dots"),
            .OnPageChange = [this](int from,
                                   int to) { diary += std::to_string(from) + ">" + std::to_string(to) + " "; },
            .OnClosed = Note("closed")});
        for (float height : pictureHeights) {
            data->Pages.push_back({"One line", App().GetAssets().Get<Template>("ui/slider/picture"),
                                   JexoSliderPageContentSimpleConfigurableData{height, {50, 50}}});
        }
        return data;
    }
    std::string Open(std::shared_ptr<JexoSliderPopupData> data) {
        manager->Open<JexoSliderPopupController>(std::move(data), true);
        return Heard();
    }
};

TEST_F(SliderPopupTest, LeadsThroughItsPagesByButtonSwipeDotsAndBackKey) {
    EXPECT_EQ(Open(Data({100, 140, 80})), "open0 ");
    // The tallest page, 140, sets the height, though page 0 with its 100 is the one in sight.
    EXPECT_FLOAT_EQ(HeightOf("SliderPopup/Panel"), 32 + 28 + 32 + 140 + 24 + HeightOf("Page/Text") + 134);
    // The first page has nothing before it: the key calls nothing back and leaves the popup open,
    // so the next tap still finds its button.
    EXPECT_EQ(Back(), "");
    EXPECT_EQ(Tap("On"), "next click 0>1 ");
    EXPECT_EQ(Swipe(-0.2f), "click 1>2 ");
    EXPECT_TRUE(player.TryFind("Done"));
    // The same spot on the dots leads from 2 to 1, from 0 to 1 and from 1 to 2, so the target
    // depends on the page in view.
    EXPECT_EQ(Tap("Panel/Dots"), "dots click 2>1 ");
    EXPECT_EQ(Back(), "click 1>0 ");
    EXPECT_EQ(Tap("Panel/Dots"), "dots click 0>1 ");
    EXPECT_EQ(Tap("Panel/Dots"), "dots click 1>2 ");
    EXPECT_EQ(player.Find("Dots/Active")->SiblingIndex(), 2);
    EXPECT_EQ(Tap("Done"), "click done closed ");
    EXPECT_FALSE(player.TryFind("Rules"));
}

TEST_F(SliderPopupTest, EachOpeningBeginsAnew) {
    auto first = Data({100, 100, 100, 100});
    // An index past the end is brought down to the last page: with four pages, 99 becomes 3.
    first->InitialPageIndex = 99;
    EXPECT_EQ(Open(first), "open3 ");
    EXPECT_EQ(player.Find("Panel/Dots")->GetAllInChildren<Image>().size(), 4u);

    // The next one is opened by the end of this one.
    auto single = Data({60});
    single->ButtonDoneKey = "Fine";
    // Set while the popup is open, which works because popup and test share one data object. It
    // replaces the note that writes "closed", so that word is missing from the expected text. The
    // lambda captures locals by reference, so this popup has to close before the test returns.
    first->OnClosed = [&] { manager->Open<JexoSliderPopupController>(single, true); };
    EXPECT_EQ(Tap("Done"), "click done open0 ");
    player.Seconds(0.5);
    EXPECT_FALSE(player.TryFind("Panel/Dots"));
    // Without dots the last term is 28 less than it was with three pages: 106 instead of 134.
    EXPECT_FLOAT_EQ(HeightOf("SliderPopup/Panel"), 32 + 28 + 32 + 60 + 24 + HeightOf("Page/Text") + 106);
    EXPECT_EQ(Tap("Fine"), "click done closed ");

    Open(Data({100, 100}));
    // Four dots, then none, now two: the count follows the new data and not an earlier opening.
    EXPECT_EQ(player.Find("Panel/Dots")->GetAllInChildren<Image>().size(), 2u);
    EXPECT_EQ(Tap("On"), "next click 0>1 ");
}

TEST_F(SliderPopupTest, IsNotClosedByWhatCoversIt) {
    Open(Data({100, 100}));
    // A popup on top leaves the slider popup as it was: OnClosed stays silent, and paging goes on
    // from page 0 afterwards.
    manager->Open<JexoPopupController>(
        std::make_shared<JexoPopupData>("common_ok", std::nullopt, "popup", JexoPopupButtonData{"common_ok", {}}),
        true);
    EXPECT_EQ(Heard(), "");
    manager->Back();
    Heard();
    EXPECT_EQ(Tap("On"), "next click 0>1 ");

    manager->Open<JexoLoadingScreenController>(JexoLoadingScreenData{}, false);
    EXPECT_EQ(Heard(), "");
    // Coming back from a window, unlike from a popup, starts the pages anew: page 1 was in view,
    // yet open0 is reported.
    EXPECT_EQ(Back(), "open0 ");
    Tap("On");
    EXPECT_EQ(Tap("Done"), "click done closed ");
}

TEST_F(SliderPopupTest, CanBeClosedWhenItsPagesCannotBeBuilt) {
    auto data = Data({100, 100});
    // The variants are left empty, so the pages find no template. The button then bears the text
    // of the last page instead of "On" and leads out of the popup.
    data->CustomVariants = std::make_shared<JexoSliderPageVcVariantsScriptable>();
    ExpectLogged("no page template");
    Open(data);
    EXPECT_EQ(Tap("Done"), "click done closed ");
}

// Carries the fixture's diary to the popup as a bare pointer that owns nothing, so the string has
// to outlive the popup.
struct StepsSettings : PagesSettings {
    std::string* Diary;
};

struct StepsPopup : SlidedPopUpVc<StepsSettings> {
    static void Describe(auto& fields) { fields.template Class<StepsPopup, SlidedPopUpBase>(); }

    std::string ScreenId() const override { return "steps"; }
    void RequestButtonSound() override { *Settings().Diary += "click "; }
    // The new step comes first in the parameters but is written last. Steps count from 1, unlike
    // the slider popup's pages, so leaving the first page reads 1>2.
    void SendOnBoardingStep(int step, int from) override {
        *Settings().Diary += std::to_string(from) + ">" + std::to_string(step) + " ";
    }
};

struct SlidedPopupTest : OverAScreenTest {
    SlidedPopupTest() {
        // The asset supplies the nodes, and the popup's fields are filled by name. This has to be
        // done before the node is wrapped as a template and handed to the manager, which opens the
        // popup from there.
        std::shared_ptr<Node> node = App().GetAssets().Get<Template>("ui/paged-popup")->InstantiateDetached();
        auto* popup = node->Add<StepsPopup>();
        tests::SetField(popup, "pager", node->GetInChildren<Pager>(true));
        tests::SetField(popup, "dots", node->GetInChildren<PageDots>(true));
        tests::SetField(popup, "button", node->Find("Panel/Button")->Get<Button>());
        tests::SetField(popup, "buttonText", node->Find("Panel/Button/Label")->Get<Text>());
        manager->AddUiSceneSettings(
            std::make_shared<UiSceneSettings>(DeviceTemplates{.ViewControllers = {std::make_shared<Template>(node)}}));
    }
    // A page is as wide as its id says.
    void Open(const std::vector<int>& ids) {
        auto pages = std::make_shared<SlidedPages>();
        for (int id : ids) {
            // The id serves as key, node name and width at once: 350 gives a page that is 350 wide
            // and is found as Strip/350.
            std::shared_ptr<Node> page = Node::Make(std::to_string(id));
            page->Add<Rectangle>()->SetWidth(static_cast<float>(id));
            pages->Pages.push_back({id, std::make_shared<Template>(page)});
        }
        manager->Open<StepsPopup>(StepsSettings{{pages}, &diary}, true);
        // Throws away what the opening itself wrote, so that a test starts with an empty diary.
        Heard();
    }
    float StripX() const { return player.Find("Pager/Strip")->GetRectangle()->AnchoredPosition().x; }
};

TEST_F(SlidedPopupTest, SumsTheWidthsOfItsPagesAndKeepsThoseThatAreStillListed) {
    Open({330, 350, 340});
    EXPECT_EQ(Tap("Next"), "click 1>2 ");
    EXPECT_EQ(Swipe(-0.1f), "click 2>3 ");
    // The third page lies behind the first two, so the strip has moved left by 330 + 350 = 680.
    EXPECT_FLOAT_EQ(StripX(), -680);
    // These references turn false once their node is gone, so they can tell after the reopening
    // which page survived.
    Ref<Node> kept = player.Find("Strip/350"), dropped = player.Find("Strip/330");
    EXPECT_EQ(Tap("OK"), "click ");

    Open({360, 350});
    EXPECT_EQ(StripX(), 0);
    EXPECT_FALSE(dropped);
    // Still the same node, but it now follows the page of width 360 instead of the one of 330.
    EXPECT_EQ(kept->GetRectangle()->AnchoredPosition().x, 360);
    EXPECT_EQ(Tap("Next"), "click 1>2 ");
    EXPECT_TRUE(player.TryFind("OK"));
}

TEST_F(SlidedPopupTest, ASinglePageCannotBeDraggedAside) {
    // The round with two pages is the counterpart: it shows that the same drag does move the strip
    // when a page follows.
    for (bool hasNext : {true, false}) {
        Open(hasNext ? std::vector{330, 340} : std::vector{330});
        const Vec2 finger = player.Place(player.Find("Panel/Pager"));
        player.Press(finger);
        player.MoveTo(finger - Vec2{player.ScreenSize().x * 0.2f, 0});
        player.Frames(2);
        // Read while the finger is still down, because after the release the strip settles on a
        // page.
        EXPECT_EQ(StripX() < 0, hasNext);
        player.Release();
        Heard();
        // A single page has OK from the start; with two, the drag has led to the last page. Either
        // way the popup is closed before the next round.
        Tap("OK");
    }
}

using LoadingScreenTest = OverAScreenTest;

TEST_F(LoadingScreenTest, TellsItsOpenerOfEachStep) {
    JexoLoadingScreenData data{Note("back"), Note("closed"), Note("shown"), Note("on"), Note("off")};
    EXPECT_EQ(manager->Open<JexoLoadingScreenController>(data, false)->ScreenId(), "jexo_loading_screen");
    EXPECT_EQ(Heard(), "on shown ");
    EXPECT_EQ(Tap("JexoLoadingScreen/Content/Back"), "off closed back ");

    // With this off, the back key just runs the opener's action: neither "off" nor "closed" is
    // heard, and the screen stays open.
    data.NeedBackInvokeOnBackButtonClick = false;
    manager->Open<JexoLoadingScreenController>(data, false);
    Heard();
    EXPECT_EQ(Back(), "back ");
    EXPECT_TRUE(manager->IsOpened<JexoLoadingScreenController>());
}

TEST_F(LoadingScreenTest, TheSimpleOneRunsItsActionOnce) {
    // Removes the LoadingScreen that the fixture opened, so that the test deals with its own ones
    // alone.
    manager->CloseTopmost(false);
    manager->Open<JexoLoadingScreenController>(JexoLoadingScreenData{}, false);
    manager->Open<LoadingScreen>(Note("closed"), false);
    EXPECT_EQ(Back(), "closed ");
    // Opened without an action: had the earlier one been kept, "closed" would be heard again at
    // the tap.
    manager->Open<LoadingScreen>(false);
    EXPECT_EQ(Tap("LoadingScreen/Content/Back"), "");
    EXPECT_FALSE(manager->IsOpened<LoadingScreen>());
}

}  // namespace
}  // namespace vellicor::ui
