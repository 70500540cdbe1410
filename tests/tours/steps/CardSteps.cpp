/*
 * Defines the steps that fill a window with sample cards and drive them. The two steps that show
 * cards open the window through the windows manager, fill it and run a frame; launch-cards then
 * needs that window on top. The wallets card and grant-boost share one HeldAds object, kept with
 * the app, so an ad the card asks for in one step can be granted in a later one.
 */
#include "core/di/ProjectContext.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "tests/ui/cards/CardsWindow.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {
namespace {

using ui::cards::JexoPromoWidgetType;

ui::WindowsManager& WindowsForCards() {
    return *ProjectContext::GetInstance<ui::WindowsManager>();
}

// The holder type is local to this function, so this is the only way to the shared object.
std::shared_ptr<HeldAds> AdsOfCards() {
    struct Holder {
        std::shared_ptr<HeldAds> Ads = std::make_shared<HeldAds>();
    };
    return App().Shared<Holder>().Ads;
}

void ShowCards(Tour& tour, StepValue) {
    CardsWindow& window = CardsWindow::OpenIn(WindowsForCards());
    window.AddStandard(SampleCard(SamplePromo(JexoPromoWidgetType::DefaultPromo)));
    window.AddStandard(SampleCard(SamplePromo(JexoPromoWidgetType::Locked)));
    window.AddStandard(SampleCard(SamplePromo(JexoPromoWidgetType::UnlockAnimation)));
    window.AddStandard(SampleCard(SamplePromo(JexoPromoWidgetType::UnlockAnimation), "cards/LockedContent"));
    tour.Frame();
}

void ShowWallets(Tour& tour, StepValue value) {
    auto [mode, count] = SplitValue(value);
    std::vector<int> amounts{25, 3, 1, 1200, 8, 40};
    // Cuts the list or pads it with fives: a count of 2 leaves 25 and 3, a count of 8 adds two
    // fives.
    amounts.resize(static_cast<size_t>(NumberOf(count)), 5);
    auto data = SampleWallets(amounts);
    data->RewardedData.RewardedManager = AdsOfCards();
    data->RewardedData.NoAds = mode == "NoAds";
    // NoAds is a word of this step and sets a flag, so it is not looked up among the enum's modes.
    if (!data->RewardedData.NoAds) {
        data->RewardedData.Mode = EnumValue<ui::cards::JexoWalletWidgetRewardedMode>(mode).value();
    }
    CardsWindow& window = CardsWindow::OpenIn(WindowsForCards());
    window.AddWallets(data);
    window.AddStandard(SampleCard(SamplePromo(JexoPromoWidgetType::DefaultPromo)));
    tour.Frame();
}

void GrantBoost(Tour& tour, StepValue) {
    tour.Expect("a request for an ad", [] { return AdsOfCards()->Callback != nullptr; });
    AdsOfCards()->Grant();
    // Cleared so that the next grant-boost waits for a new request instead of finding this one.
    AdsOfCards()->Callback = nullptr;
}

const Steps CardSteps(
    "Sample cards",
    {
        {"cards", "shows a promo card, a locked one, one that unlocks and one that goes", ShowCards},
        {"wallets=MODE:COUNT", "shows a wallets card; MODE is NoAds, Default, DoubleAll, DoubleRandom or MultiplyAll",
         ShowWallets},
        {"launch-cards", "starts their animations; the wallets card opens the collect screen",
         [](Tour&, StepValue) { dynamic_cast<CardsWindow&>(*WindowsForCards().GetTop()).LaunchAll(); }},
        {"grant-boost", "waits until the collect screen asks for an ad, and lets it end with the reward", GrantBoost},
    });

}  // namespace
}  // namespace vellicor::tests
