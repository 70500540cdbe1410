/*
 * Stages wallet cards and checks what the player gets from them: chip texts, rows, sounds,
 * refreshed balances and the moment the card goes away. SampleWallets builds the data from a list
 * of earned amounts, the stage's host makes the card from it, and the tests then move time on and
 * read texts and bounds back. Data and card stay tied: callbacks set on the data are called later,
 * and a wallet taken off the card leaves the data too.
 */
#include <climits>

#include "presentation/InstallPresentation.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"
#include "tests/ui/cards/CardsFixture.h"
#include "ui/cards/wallets/FragmentsSlicer.h"

namespace vellicor::ui::cards {
namespace {

using testing::ElementsAre;
using tests::SampleWallets;

TEST(WalletsCardTest, CountUpsAreRunningTotalsThatEndOnTheResult) {
    const struct {
        // At most nine steps, each total rounded down: 15 to 30 rises by 1.67, so 16.67 gives 16
        // and 18.33 gives 18. A rise of 5 takes five steps of one, and no rise takes none.
        int From, To;
        std::vector<int> Steps;
    } cases[] = {
        {100, 105, {101, 102, 103, 104, 105}},
        {15, 30, {16, 18, 20, 21, 23, 25, 26, 28, 30}},
        {5, 5, {}},
        {9, 2, {}},
    };
    for (const auto& c : cases) EXPECT_EQ(FragmentsSlicer::GetFragments(c.From, c.To, 9), c.Steps);
    // The distance from -5 to INT_MAX doesn't fit an int, so it has to be worked out in something
    // wider.
    EXPECT_EQ(FragmentsSlicer::GetFragments(-5, INT_MAX, 9).back(), INT_MAX);
}

TEST(WalletsCardTest, ShowsEarnedWalletsInCentredRows) {
    CardsStage stage;
    auto data = SampleWallets({1, 0, 1, 1, 1, 1});
    data->WalletsData[2].Data->IsHidden = true;
    data->WalletsData[3].Data->StartAmount = 999'999;
    JexoWalletsWidgetController& card = stage.Host.AddWallets(data);
    stage.Frame();
    const WalletChips& chips = card.WalletChipsInstances();
    // The wallet that earned 0 gets no chip, while the hidden one keeps its chip without a visible
    // text. Chip 2 is therefore the wallet at index 3, the one with the long amount.
    ASSERT_EQ(chips.size(), 5u);
    EXPECT_THAT(stage.Texts(), testing::UnorderedElementsAre("95", "999.9K", "95", "95"));
    EXPECT_EQ(card.RootRect->Size().y, 40 + 10 + 40);
    EXPECT_GT(chips[2]->RootRect->Size().x, chips[0]->RootRect->Size().x);
    auto bounds = [&](int chip) { return stage.Bounds(chips[chip]->GetNode()); };
    float middle = stage.ScreenSize().x / 2;
    // Chips 0 to 3 span the first row and chip 4 has the second to itself. y grows upwards, so the
    // lower row has the smaller values.
    EXPECT_NEAR((bounds(0).x + bounds(3).MaxX()) / 2, middle, 0.5);
    EXPECT_NEAR(bounds(4).Center().x, middle, 0.5);
    EXPECT_LT(bounds(4).MaxY(), bounds(0).y);

    EXPECT_FALSE(stage.Host.AddWallets(SampleWallets({0, 0})).GetNode()->Active());
}

TEST(WalletsCardTest, OnlyTheFirstChipSoundsAndIconsStayReadableInArabic) {
    using namespace presentation;
    CardsStage stage("ar");
    PlaybackController::AddSettings(App().GetAssets().Get<SoundEngineSettingsScriptable>(ShippedSettings::Sounds));
    JexoWalletsWidgetController& card = stage.Host.AddWallets(SampleWallets({3, 3}));
    // The silent chip goes first, as a sound still playing from chip 0 would be counted against
    // it.
    for (int index : {1, 0}) {
        JexoWalletChipsBehaviour& chip = *card.WalletChipsInstances()[index];
        chip.AdditionalAmount = 3;
        chip.AddAmountSequence();
        stage.Seconds(0.07);
        EXPECT_EQ(PlaybackController::GetPlayingSounds("WidgetCoinsCollect") > 0, index == 0);
        stage.Seconds(0.2);
        EXPECT_GT(chip.Icon->GetNode()->WorldScale().x, 0);
    }
}

TEST(WalletsCardTest, RefreshesBalancesOnlyAfterTheCollectScreenUnlessForced) {
    CardsStage stage;
    auto data = SampleWallets({1, 1, 1});
    int balances[] = {200, 300, -1};
    for (int i : {0, 1, 2}) data->WalletsData[i].Data->UpdateAmountRequest = [&, i](auto&) { return balances[i]; };
    JexoWalletsWidgetController& card = stage.Host.AddWallets(data);
    card.OnScreenShow();
    EXPECT_THAT(stage.Texts(), ElementsAre("95", "95", "95"));
    card.ForceUpdateWidgetData(JexoId(9, 2));
    EXPECT_THAT(stage.Texts(), ElementsAre("95", "300", "95"));
    card.LaunchAnimation({});
    stage.WaitUntil("collected", [&] { return !card.HasAnimation(); });
    card.OnScreenShow();
    // An answer of -1 is not taken as a balance, so the third chip keeps its 95 plus the 1 it
    // collected.
    EXPECT_THAT(stage.Texts(), ElementsAre("200", "300", "96"));
}

TEST(WalletsCardTest, LosesWalletsOnRequestAndHidesWithTheLast) {
    CardsStage stage;
    auto data = SampleWallets({1, 1, 1, 1});
    JexoWalletsWidgetController& card = stage.Host.AddWallets(data);
    int heightChanges = 0;
    card.HeightChanged.AddCall(&card, [&] { ++heightChanges; });
    card.OnWidgetTerminationRequest(JexoId(9, 1));
    EXPECT_EQ(card.GetHeight(), 40 + 10);  // the empty row keeps its gap
    EXPECT_EQ(card.WalletChipsInstances()[0]->Index, 0);
    card.OnWidgetTerminationRequest(JexoId(9, 2));
    // The first removal empties the second row and takes the height from 90 to 50; the next one
    // leaves it at 50 and so isn't signalled.
    EXPECT_EQ(heightChanges, 1);
    for (uint32_t id : {3, 4}) card.OnWidgetTerminationRequest(JexoId(9, id));
    EXPECT_TRUE(data->WalletsData.empty());
    EXPECT_FALSE(card.GetNode()->Active());
}

TEST(WalletsCardTest, CompletesAtOnceWithoutWindowsAndUnloadsItsWallets) {
    CardsStage stage;
    auto data = SampleWallets({1, 0});
    int unloaded = 0, done = 0;
    for (const auto& wallet : data->WalletsData) wallet.Data->OnUnload = [&] { ++unloaded; };
    JexoWalletsWidgetController& card = stage.Host.AddWallets(data);
    data->GetWindowsManager = [] { return nullptr; };
    card.LaunchAnimation([&] { ++done; });
    // No frame has passed since the launch, so the callback must have run inside it.
    EXPECT_EQ(done, 1);
    card.GetNode()->Destroy();
    stage.Frame();
    // The wallet that earned 0 has no chip but is unloaded as well.
    EXPECT_EQ(unloaded, 2);
}

}  // namespace
}  // namespace vellicor::ui::cards
