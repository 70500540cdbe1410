#include <gtest/gtest.h>

#include "app/common/Constants.h"
#include "core/di/ProjectContext.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "screens/main/widgets/MainScreenModifiers.h"
#include "tests/monkey/PatientPlayer.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Game.h"

namespace vellicor::game {
namespace {

struct BrokenMainScreenFeature : screens::IMainScreenModifier {
    void OnShow() override { throw std::runtime_error("broken in the gallery"); }
};

struct BrokenGameplayFeature : GameplayModifierBase {
    void OnInitialize() override { throw std::runtime_error("broken in the level"); }
    void OnUnInitialize() override {}
};

struct BrokenOpeningFeature : IOpenGameModifier {
    void Modify(levels::LevelModel&, const std::string&, Continuation) override {
        throw std::runtime_error("broken before the level");
    }
};

TEST(BrokenFeatureTest, GalleryAndLevelsStayOpenWithoutIt) {
    ExpectLogged("broken in the gallery");
    ExpectLogged("broken before the level");
    ExpectLogged("broken in the level");
    tests::GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen(app::Constants::Windows::GalleryScreen);
    ProjectContext::GetInstance<screens::MainScreenModifierProvider>()->AddModifier(
        std::make_shared<BrokenMainScreenFeature>());
    ProjectContext::GetInstance<GameplayModifiersProvider>()->AddModifier(std::make_shared<PredefinedCondition>(true),
                                                                          std::make_shared<BrokenGameplayFeature>());
    ProjectContext::GetInstance<OpenGameModifiersProvider>()->AddModifier(std::make_shared<PredefinedCondition>(true),
                                                                          std::make_shared<BrokenOpeningFeature>(), 1);
    EXPECT_NO_THROW(tests::PatientPlayer(player).PlayNextPicture());  // and back to the gallery
}

}  // namespace
}  // namespace vellicor::game
