#include <gtest/gtest.h>

#include "app/startup/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Places.h"
#include "game/level/LevelPlay.h"
#include "game/window/GameWindowController.h"
#include "game/window/GameWindowUiSceneSettings.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {
namespace {

using levels::LevelModel;

// The whole game, with a level of its own on the game screen.
struct GameWindowTest : ::testing::Test {
    std::unique_ptr<tests::Player> Player;
    std::string Mistakes;
    std::shared_ptr<LevelModel> Level;
    Ref<GameWindowController> Window;

    void Start(const std::string& device = "phone") {
        Player = nullptr;
        Player = std::make_unique<tests::Player>(tests::Player::Setup{
            .Device = device, .Begin = [this] {
                App().GetLog().Listen([this](const std::string& text, const std::string&, LogKind kind) {
                    if (kind != LogKind::Info) Mistakes += text + "\n";
                });
                tests::BeginGame();
            }});
        Player->WaitUntil("the main window", [] { return app::ScreenManager::ActualScreenId() == "gallery_screen"; });
    }
    static ui::WindowsManager& Windows() { return *ProjectContext::GetInstance<ui::WindowsManager>(); }

    static Area InPixels(const Area& world) {
        const Camera* eye = Camera::Main();
        return Area::Of(WorldToPixel({world.x, world.y, 0}, eye), WorldToPixel({world.MaxX(), world.MaxY(), 0}, eye));
    }
    Area PixelsOf(const char* path) { return InPixels(Player->Find(path)->GetRectangle()->WorldBounds()); }

    void Open(int number, int indexInScroll = 4) {
        Level = LevelModel::CreateForSomeLevel(number, 0, levels::LevelType::Progression, "1", nullptr, false,
                                               indexInScroll);
        ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = Level;
        Windows().AddUiSceneSettings(App().GetAssets().Get<GameWindowUiSceneSettings>("game/Windows"));
        auto bundle = App().GetAssets().Open(App().Options().AssetsFolder + "/levels/0/" + std::to_string(number) +
                                             "/level.bundle");
        Windows().Open<GameWindowController>(GameWindowSettings{bundle->First<Template>()->InstantiateDetached()},
                                             false);
        Window = Windows().GetController<GameWindowController>();
    }
};

// The parts of the screen in their order from the top, none of which covers another or reaches over the edge.
TEST_F(GameWindowTest, EveryDeviceShowsTheWholeScreen) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        SCOPED_TRACE(device.Name);
        Start(device.Name);
        Open(1);
        Player->Seconds(5);
        EXPECT_EQ(Mistakes, "");

        const Vec2 screen = Player->ScreenSize();
        const Area picture = InPixels(
            Window->GetLevel().LevelTransform()->Find("Background")->Child(0)->Get<SpriteRenderer>()->WorldBounds());
        float lowest = screen.y - static_cast<float>(device.StatusBar);
        for (const Area& part :
             {PixelsOf("NavBar/Progress"), PixelsOf("Header/Counter"), picture, PixelsOf("Deck/Panel")}) {
            EXPECT_LE(part.MaxY(), lowest);
            EXPECT_GE(part.x, 0);
            EXPECT_LE(part.MaxX(), screen.x);
            lowest = part.y;
        }
        for (const char* button : {"NavBar/Back", "NavBar/Hint"}) {
            EXPECT_GT(PixelsOf(button).y, picture.MaxY());
            EXPECT_FALSE(PixelsOf(button).Overlaps(PixelsOf("NavBar/Progress")));
        }
        EXPECT_GT(picture.width, 0.9f * std::min(screen.x, screen.y * 0.55f));
        EXPECT_FLOAT_EQ(picture.width, picture.height);
        EXPECT_NEAR(picture.Center().x, screen.x / 2, 1);
    }
}

}  // namespace
}  // namespace vellicor::game
