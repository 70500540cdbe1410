/*
 * Defines the steps for hints, rewards, purchases and finishing a stage. The Steps object at the
 * end registers them at startup, and a tour then calls the functions by name. They reach the
 * game's own services through ProjectContext, so the game must be running; FinishStage also needs
 * an open game screen.
 */
#include "app/store/StoreController.h"
#include "core/di/ProjectContext.h"
#include "engagement/rewarded/RewardedManager.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/window/GameWindowController.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/Puzzler.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {
namespace {

void FinishStage(Tour& tour, StepValue) {
    auto* screen = ProjectContext::GetInstance<ui::WindowsManager>()->GetController<game::GameWindowController>();
    // The number of pieces is read once, before the first is placed, so the loop doesn't depend on
    // how the group changes meanwhile.
    const size_t pieces = screen->GetLevel().GetLevelData()->Groups()->CurrentLevelGroup()->DraggablePieces.size();
    for (size_t i = 0; i < pieces; ++i) Puzzler(tour).PlacePiece();
}

void ExpectHints(Tour& tour, StepValue count) {
    // The count is parsed before the wait begins, so "hints=x" fails at once and not after the
    // whole patience.
    tour.Expect(std::string(count) + " hints", [wanted = NumberOf(count)] {
        return ProjectContext::GetInstance<savedata::PlayerData>()->GetBoosterCount(savedata::BoosterType::Hint) ==
               wanted;
    });
}

void AskForSampleReward(Tour&, StepValue key) {
    const Ref rewarded = ProjectContext::GetInstance<engagement::RewardedManager>();
    auto content = std::make_shared<engagement::RewardedDynamicContentData>();
    content->Template = App().GetAssets().Get<Template>("rewarded/ContentText");
    // The settings must be replaced before the reward is asked for, since the key is one of
    // theirs. They are not put back afterwards.
    rewarded->SetSettings(App().GetAssets().Get<engagement::RewardedManagerSettings>("ui/mockups/Rewards"));
    rewarded->GetReward(std::string(key), {}, false, 0, content);
}

void BeginPurchase(Tour&, StepValue product) {
    // A refusal becomes a failed step. Success means only that the purchase has begun, so a script
    // must wait for its outcome with another step.
    if (!ProjectContext::GetInstance<app::StoreController>()->BuyProduct(product)) {
        throw std::runtime_error("the store did not begin the purchase");
    }
}

const Steps AdvertSteps(
    "Adverts and the store",
    {
        {"stage", "puts the remaining pieces of the current stage where they belong", FinishStage},
        {"hints=COUNT", "waits until the player has so many hints", ExpectHints},
        {"sample-reward=KEY", "asks for a reward of ui/mockups/Rewards, which replace the game's", AskForSampleReward},
        {"buy=PRODUCT", "begins to buy a product of Configs/IAPs.json, without a shop", BeginPurchase},
    });

}  // namespace
}  // namespace vellicor::tests
