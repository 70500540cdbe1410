/*
 * Checks what the hint button shows for a given stock of hints, and which logic gets to decide it.
 * The aggregator picks a logic for the ads state, the view and the number of hints, and that logic
 * then switches the parts of the view on or off. The tests run on a real navigation bar built from
 * its template, with only the ads switch and the extra logics faked.
 */
#include <gmock/gmock.h>

#include "app/ads/IAdsVellicorManager.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/hints/HintViewAggregator.h"
#include "game/window/HintView.h"
#include "start/StartOrder.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

struct SwitchedAds : app::IAdsVellicorManager {
    bool AreOn = true;
    bool IsAdsEnabled() override { return AreOn; }
};

// Claims the view from a given number of hints upwards and draws nothing, so a test can tell which
// logic was picked by its pointer alone.
struct PlusLogic : IHintViewLogic {
    explicit PlusLogic(int from) : From(from) {}
    bool CanShow(app::IAdsVellicorManager&, HintView&, int hints) override { return hints >= From; }
    void UpdateHintView(app::IAdsVellicorManager&, HintView&, int) override {}
    int From;
};

struct HintViewTest : ::testing::Test {
    tests::Player Player;
    SwitchedAds Ads;
    HintViewAggregator Logics;
    std::shared_ptr<Node> Bar;
    HintView* View = nullptr;

    void SetUp() override {
        // Has to come before the template is built, since the bar is made of installed classes.
        start::InstallClasses();
        Bar = App().GetAssets().Get<Template>("game/NavBar")->InstantiateDetached();
        View = Bar->GetInChildren<HintView>();
    }
    // What can be seen, and the number if that is among it.
    std::string Shown(int hints) {
        Logics.GetHintViewLogic(Ads, *View, hints)->UpdateHintView(Ads, *View, hints);
        std::string shown;
        // This order fixes the expected strings: every active part adds its node name and a space,
        // and the number comes last without one.
        for (const Node* part : {View->HintButtonAmountContainer(), View->HintButtonVideoIconContainer(),
                                 View->AdText(), View->PlusText(), View->HintButtonPlusIcon()->GetNode()}) {
            if (part->ActiveSelf()) shown += part->Name() + " ";
        }
        Text* count = View->HintButtonAmountText();
        return shown + (count->GetNode()->ActiveSelf() ? count->GetText() : "");
    }
};

TEST_F(HintViewTest, TellsTheStockOrWhatBringsMore) {
    View->PlusText()->SetActive(true);  // another logic has left these behind
    View->HintButtonPlusIcon()->GetNode()->SetActive(true);
    EXPECT_EQ(Shown(1), "Count 1");
    EXPECT_EQ(Shown(0), "Video Ad ");
    EXPECT_EQ(Shown(99), "Count 99");
    // The number is capped for display: 99 is still written out, 100 becomes 99+.
    EXPECT_EQ(Shown(100), "Count 99+");
    Ads.AreOn = false;
    // Seven hints are in stock, yet with ads off nothing at all is shown, not even the number.
    EXPECT_EQ(Shown(7), "");
}

TEST_F(HintViewTest, FeaturesShowItTheirWay) {
    auto few = std::make_shared<PlusLogic>(1), many = std::make_shared<PlusLogic>(10);
    Logics.AddProvider(1, few);
    Logics.AddProvider(3, many);
    // The first logic under a key stays. Had this one replaced it, logic(10) would give few.
    Logics.AddProvider(3, few);  // too late
    auto logic = [&](int hints) { return Logics.GetHintViewLogic(Ads, *View, hints); };
    EXPECT_EQ(logic(10), many);
    EXPECT_EQ(logic(9), few);
    // Nobody claims zero hints, so a logic that was not added here answers.
    EXPECT_NE(logic(0), few);
    Logics.RemoveProvider(3);
    EXPECT_EQ(logic(10), few);
}

}  // namespace
}  // namespace vellicor::game
