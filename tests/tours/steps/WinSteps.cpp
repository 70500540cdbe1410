/*
 * Fills the win screen with samples and opens it. The stars, cards and wallets go into one
 * WinSamples object shared through the app, so those steps must come before the one that opens the
 * screen.
 */
#include "tests/screens/win/WinSamples.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

// Every call leads to the same shared object, which is how one step's samples are still there for
// the next.
WinSamples& SamplesOfTour() {
    return App().Shared<WinSamples>();
}

void OfferWinCards(Tour&, StepValue count) {
    using enum ui::cards::JexoPromoWidgetType;
    for (int i = 0; i < NumberOf(count); ++i) {
        // The kinds alternate: three cards are DefaultPromo, Locked, DefaultPromo. They are added
        // to those already there, so giving the step twice gives more cards.
        SamplesOfTour().Events->Cards.push_back(SamplePromoCard(i % 2 ? Locked : DefaultPromo));
    }
}

void ShowWinScreen(Tour& tour, StepValue value) {
    auto [index, type] = SplitValue(value);
    const bool isWorldMap = type == "WorldMap";
    // WorldMap is handled apart from the names of the level types: it is shown as an EventCore
    // level, and the request that marks it as the world map must be in place before the screen
    // opens.
    if (isWorldMap) SamplesOfTour().Events->Request = {app::IEventsAdapterApi::WorldMapEventType};
    OpenFinishedLevel(tour, static_cast<int>(NumberOf(index)));
    OpenWinScreen(isWorldMap ? levels::LevelType::EventCore : EnumValue<levels::LevelType>(type).value(), true);
}

const Steps WinSteps("Samples for the win screen, until the next start",
                     {
                         {"win-stars=COUNT", "a tournament gives so many stars",
                          [](Tour&, StepValue count) {
                              SamplesOfTour().Tournament->Stars = static_cast<int>(NumberOf(count));
                          }},
                         {"win-cards=COUNT", "live events offer so many cards", OfferWinCards},
                         {"win-wallets", "a level earns two currencies",
                          [](Tour&, StepValue) {
                              // The list is replaced as a whole, so repeating the step still
                              // leaves two wallets.
                              SamplesOfTour().Events->Wallets = {SampleWallet(1, 25), SampleWallet(2, 3)};
                          }},
                         {"win-screen=INDEX:TYPE",
                          "celebrates a completed picture as a level of this type, or of the WorldMap", ShowWinScreen},
                     });

}  // namespace
}  // namespace vellicor::tests
