/*
 * Checks the two frames around a picture: the one of the board during play and the one of the
 * finished picture, and how the first gives way to the second. Start sets up a device with a scene
 * and a context, Place describes where a finished picture's frame belongs, and MakeLevelBorder
 * makes the board's frame and waits until it is visible. CompleteEvent on the shared pieceEvents
 * is what tells the board's frame that the picture is done. The last test covers which provider
 * makes the frame, including one object that serves as both.
 */
#include <gtest/gtest.h>

#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "game/events/PieceEvents.h"
#include "game/win/IGsAnimations.h"
#include "game/win/InstallWin.h"
#include "game/win/LevelBorderDefault.h"
#include "game/win/WinBorder.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

// On the board's scale of 0.002 this picture is 4 units wide and 2 high.
constexpr Vec3 LevelSize{2000, 1000, 0};

struct BordersTest : ::testing::Test {
    std::unique_ptr<tests::Player> player;
    std::shared_ptr<ContextBase> services;
    std::shared_ptr<PieceEvents> pieceEvents = std::make_shared<PieceEvents>();
    Node* board = nullptr;

    void SetUp() override { Start("phone"); }
    void Start(const char* device) {
        // The old player goes before the next is made, so two don't exist side by side. A test may
        // call Start again for another device; `board` then points into the new scene, while
        // pieceEvents stays the same object.
        player = nullptr;
        services = std::make_shared<ContextBase>();
        player = std::make_unique<tests::Player>(tests::Player::Setup{.Device = device});
        InstallWinClasses();
        services->Bind<PieceEvents>(pieceEvents);
        ProjectContext::GetGlobalContext().RegisterContext(services);
        App().GetScenes().Root()->AddChild("Camera")->Add<Camera>();
        board = App().GetScenes().Root()->AddChild("Board");
        board->SetScale(0.002f);
    }

    // The reference resolution is fixed here, whatever the device. Without a level border the
    // finished picture's frame stands alone.
    WinBorderPlace Place(LevelBorderBase* levelBorder = nullptr) {
        return {App().GetAssets().Get<Sprite>("board/win-border"),
                LevelSize,
                board,
                Camera::Main(),
                [] {
                    return Vec2{375, 812};
                },
                levelBorder,
                nullptr};
    }
    LevelBorderDefault* MakeLevelBorder() {
        auto* border = App().GetAssets().Get<Template>("win/LevelBorder")->Instantiate<LevelBorderDefault>(board);
        border->Initialize(Camera::Main(), nullptr, {}, LevelSize, board);
        border->UpdateSize();
        player->Seconds(0.4);
        return border;
    }
    static float AlphaOf(LevelBorderBase* border) {
        // Read from the material, since the border fades through this value and not through the
        // sprite's own alpha.
        return border->Get<SpriteRenderer>()->SharedMaterial()->GetFloat("_Alpha");
    }
    // How far the frame reaches beyond the picture, in units of the reference resolution.
    Vec2 Reach(IWinBorder& border) const {
        // The camera's width counts as 375. If it sees 3.75 units, one reference unit is 0.01; a
        // frame 4.2 wide around a picture 4 wide then reaches 0.2 / (2 * 0.01) = 10 beyond it on
        // either side.
        const float unit = Camera::Main()->ViewSize().x / 375;
        return (border.GetSpriteRenderer()->WorldBounds().Size() - LevelSize.XY() * board->Scale().x) / (2 * unit);
    }
};

TEST_F(BordersTest, TheFinishedPicturesFrameKeepsItsWidth) {
    for (const char* device : {"phone", "tablet"}) {
        SCOPED_TRACE(device);
        Start(device);
        WinBorder border(Place());
        EXPECT_FALSE(border.GetSpriteRenderer()->Enabled());
        border.Show();
        player->Seconds(0.4);
        EXPECT_EQ(border.GetSpriteRenderer()->Alpha(), 1);
        EXPECT_NEAR(Reach(border).x, 10, 0.1f);
        EXPECT_NEAR(Reach(border).y, 10, 0.1f);

        border.EnableAutoResize();
        // The picture is half as large now, but the frame has to keep its 10.
        board->SetScale(0.001f);
        player->Frames(2);
        EXPECT_NEAR(Reach(border).x, 10, 0.1f);
        border.DisableAutoResize();
        board->SetScale(0.002f);
        player->Frames(2);
        // Without resizing the frame grows along with the board, whose scale has doubled from
        // 0.001, and so its reach doubles too.
        EXPECT_NEAR(Reach(border).x, 20, 0.1f);
        border.UnInitialize();
        // The frame hangs below the board; after UnInitialize a frame has to pass before the board
        // is empty.
        player->Frame();
        EXPECT_EQ(board->ChildCount(), 0);
    }
}

TEST_F(BordersTest, TheBoardsFrameVanishesWithTheFinishedPicture) {
    LevelBorderDefault* border = MakeLevelBorder();
    EXPECT_EQ(border->GetNode()->Scale(), Vec3(2000, 1000, 1));
    EXPECT_EQ(AlphaOf(border), 1);
    pieceEvents->CompleteEvent();
    player->Seconds(0.4);
    EXPECT_EQ(AlphaOf(border), 0);
    // The same call made the border visible in MakeLevelBorder, but after completion it must not
    // bring it back.
    border->UpdateSize();  // the screen turns
    player->Seconds(0.4);
    EXPECT_EQ(AlphaOf(border), 0);
}

struct WinTransition : IGsAnimations {
    int Displayed = 0;
    bool IsWinTransitionEnabled() override { return true; }
    void NotifyWinTransitionDisplayed() override { ++Displayed; }
};

TEST_F(BordersTest, WithTheTransitionItGrowsIntoTheOtherFrame) {
    auto transition = std::make_shared<WinTransition>();
    // Bound before the border is made, so that it is there when the border initializes.
    services->Bind<IGsAnimations>(transition);
    LevelBorderDefault* border = MakeLevelBorder();
    WinBorder frame(Place());
    pieceEvents->CompleteEvent();
    // Without a frame to grow into nothing is counted, and of the two calls after it only one
    // starts the move, as the final count of 1 shows.
    border->PlayMoveOut(nullptr);
    border->PlayMoveOut(&frame);
    border->PlayMoveOut(&frame);
    player->Seconds(0.2);
    // With the transition on, completion doesn't fade the border: it stays opaque and grows
    // instead.
    EXPECT_EQ(AlphaOf(border), 1);
    EXPECT_GT(border->GetNode()->Scale().y, 1000);
    border->UpdateSize();  // waits
    // Resizing during the move must not throw the border back to its plain height of 1000.
    EXPECT_GT(border->GetNode()->Scale().y, 1000);
    player->Seconds(0.2);
    EXPECT_FALSE(border->GetNode()->Active());
    border->PlayMoveOut(&frame);
    EXPECT_EQ(transition->Displayed, 1);
}

// A frame for both: the board's and the finished picture's.
struct DoubleBorder : LevelBorderDefault, IWinBorder {
    static void Describe(auto& fields) { fields.template Class<DoubleBorder, LevelBorderDefault>(); }
    SpriteRenderer* GetSpriteRenderer() override { return nullptr; }
    float FrameWidth() override { return 5; }
    void Show() override {}
    void EnableAutoResize() override {}
    void DisableAutoResize() override {}
    void UpdateSize() override {}
    void UnInitialize() override {}
};

TEST_F(BordersTest, AFrameForBothStays) {
    auto* both = board->AddChild()->Add<DoubleBorder>();
    TilesWinScreenBorderProvider tiles;
    // Cast to the interface first, so that both sides point to the same part of the object.
    EXPECT_EQ(tiles.CreateWinBorder(Place(both)).get(), static_cast<IWinBorder*>(both));
    // An ordinary board's frame can't serve as both, so the provider makes a separate one.
    EXPECT_TRUE(dynamic_cast<WinBorder*>(tiles.CreateWinBorder(Place(MakeLevelBorder())).get()));

    WinScreenBorderProvider provider(std::make_shared<DefaultWinScreenBorderProvider>());
    provider.Initialize();
    // The default provider makes its own frame even when the board's could serve for both.
    EXPECT_TRUE(dynamic_cast<WinBorder*>(provider.CreateWinBorder(Place(both)).get()));
    provider.Add(1, std::make_shared<TilesWinScreenBorderProvider>());
    provider.Add(1, std::make_shared<DefaultWinScreenBorderProvider>());  // taken
    // The provider under 1 now takes precedence over the default, and the second one added under
    // the same number hasn't replaced it.
    EXPECT_FALSE(dynamic_cast<WinBorder*>(provider.CreateWinBorder(Place(both)).get()));
    EXPECT_TRUE(provider.TryRemove(1));
    EXPECT_FALSE(provider.TryRemove(1));
    // With number 1 removed, the default is back in charge.
    EXPECT_TRUE(dynamic_cast<WinBorder*>(provider.CreateWinBorder(Place(both)).get()));
}

}  // namespace
}  // namespace vellicor::game
