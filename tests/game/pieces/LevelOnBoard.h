/*
 * Brings a built level into play for tests, on a screen of three plain areas instead of the game's
 * own window. SetUp starts the host and binds the services into a context; Open builds the scene,
 * loads the level's bundle and hands the level and its model to the game field; FillDeck then lays
 * pieces of the current stage into the strip. They have to be called in that order, since each
 * uses objects the one before has made. The screen object ties them together: Open fills in its
 * pointers and gives it to LevelPlay.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/startup/StartOrder.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/MainThread.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/SpriteMask.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/level/GameField.h"
#include "game/level/InstallBoard.h"
#include "game/level/LevelData.h"
#include "game/level/LevelPlay.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/InstallPieces.h"
#include "game/pieces/PieceDragOffset.h"
#include "game/win/InstallWin.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "host/DesktopHost.h"
#include "levels/model/MainModel.h"
#include "platform/utils/JexoUtils.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"
#include "savedata/player/PlayerData.h"
#include "savedata/player/SaveDataStorage.h"
#include "tests/support/Player.h"

namespace vellicor::game {

// An empty catalogue and a plain no for each id, so that the player's data can be built without
// bonus levels having a say.
struct NoBonusLevels : savedata::IAdditionalLevelsAdapter {
    std::vector<savedata::ClientCatalogAdditionalLevel> GenerateClientCatalogAndShuffle() override { return {}; }
    bool IsBonusLevelIsDc(int) override { return false; }
};

// Controller, deck and content area are null here for good, so code run on this screen must do
// without them. The other pointers are null until Open sets them; they point into the scene and
// own nothing.
struct PlainGameScreen : Object, IGameWindowView {
    Rectangle *Board = nullptr, *Root = nullptr, *Messages = nullptr;
    GameField* Field = nullptr;
    GameWindowViewAbObjects* AbObjects = nullptr;
    IGameWindowController* Controller() override { return nullptr; }
    DeckBase* Deck() override { return nullptr; }
    game::GameField* GetGameField() override { return Field; }
    Rectangle* GameFieldRect() override { return Board; }
    Rectangle* WindowsRoot() override { return Root; }
    Rectangle* ContentAreaRect() override { return nullptr; }
    Rectangle* InfoMessageContainer() override { return Messages; }
    GameWindowViewAbObjects* AbObjectsContainer() override { return AbObjects; }
    Vec2 GetReferenceResolution() override { return {375, 667}; }
    void UpdateHintButton() override {}
};

// A shipped level in play on a plain screen: the board above, a strip for the pieces below.
struct LevelOnBoard : ::testing::Test {
    // Declared first and so destroyed last, after the services, the screen and the level below it
    // have been let go.
    tests::Player player;
    std::shared_ptr<host::DesktopHost> host;
    std::shared_ptr<savedata::SaveDataStorage> storage;
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();
    std::shared_ptr<levels::MainModel> mainModel = std::make_shared<levels::MainModel>();
    std::shared_ptr<PlainGameScreen> screen = std::make_shared<PlainGameScreen>();
    std::shared_ptr<LevelPlay> play;
    Rectangle* deck = nullptr;
    // Open reads this and IsTutorial, so a test has to set them before it calls Open.
    levels::LevelMode OpenAs = levels::LevelMode::Game;
    bool IsTutorial = false;

    void SetUp() override {
        host = host::DesktopHost::Start();
        app::InstallClasses();
        App().GetMainThread().Open();
        // Registered before anything is bound; the installers and StartPieces come last, when the
        // player's data and the main model are already in the context.
        ProjectContext::GetGlobalContext().RegisterContext(services);
        BindPlayer();
        services->Bind<levels::MainModel>(mainModel);
        InstallBoard(*services);
        InstallPieces(*services);
        InstallWin(*services);
        StartPieces(*services);
    }
    void TearDown() override {
        // A test that hasn't called Open has no field. Otherwise the field goes first and at once,
        // while the level, the model and the services still exist.
        if (screen->Field) screen->Field->GetNode()->DestroyNow();
        play = nullptr;
        mainModel = nullptr;
        ProjectContext::GetGlobalContext().UnregisterContext(services.get());
    }

    void BindPlayer() {
        auto local = std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(),
                                                             std::make_shared<platform::JexoUtils>());
        // Built before the rest, because the catalogue, the bonus levels and the player's data
        // each take a reference to it. The member keeps it for as long as the fixture lives.
        storage = std::make_shared<savedata::SaveDataStorage>(local, core::ApplicationUtils::SaveDirectory());
        services->Bind<savedata::SaveDataStorage>(storage);
        auto catalog = std::make_shared<savedata::ClientAdditionalLevelsCatalogProvider>(
            std::make_shared<NoBonusLevels>(), *storage);
        auto bonusLevels = std::make_shared<savedata::AdditionalLevelsProvider>(catalog, *storage);
        bonusLevels->Init();
        services->Bind<savedata::PlayerData>(std::make_shared<savedata::PlayerData>(bonusLevels, *storage));
    }

    // Meant for one call a test: a second would add another camera and canvas beside the first.
    // The view comes first because LevelPlay is made with the finished screen, and the field after
    // it is initialized with that level.
    void Open(int level) {
        Node* root = App().GetScenes().Root();
        root->AddChild("Camera")->Add<Camera>()->SetBackground({0.886f, 0.808f, 0.749f, 1});
        Node* canvas = root->AddChild("Canvas");
        canvas->Add<Canvas>();
        screen->Root = canvas->GetOrAdd<Rectangle>();
        player.Frame();
        // Anchors are shares of the root, counted from below. On a root 667 high the board reaches
        // from about 133 to 634 and the deck from 0 to 113; the messages lie over the upper part
        // of the board.
        screen->Board = AddArea("Board", {0, 0.2f}, {1, 0.95f});
        screen->Messages = AddArea("Messages", {0, 0.8f}, {1, 0.9f});
        deck = AddArea("Deck", {0, 0}, {1, 0.17f});
        // With the pivot in the middle of the left edge, FillDeck can count x from the left and
        // leave y at 0.
        deck->SetPivot({0, 0.5f});
        screen->AbObjects = canvas->Add<GameWindowViewAbObjects>();
        // The field's template is written into a bundle in memory and read back through the
        // assets, so no file is needed. `#Container` and `#Mask` refer to the nodes of those names
        // further down in the same template.
        BundleWriter writer;
        writer.Add("Template", "field", "field.xml",
                   "<Node rectangle='false'><GameField levelContainer='#Container' levelMask='#Mask'/>"
                   "<Node name='Container' rectangle='false'/>"
                   "<Node name='Mask' rectangle='false'><SpriteMask/></Node></Node>");
        Node* field = App().GetAssets().OpenBytes(writer.Finish(), "test")->Get<Template>("field")->Instantiate();
        screen->Field = field->Get<GameField>();
        auto white = App().GetAssets().Get<Sprite>("ui/panel");
        // The mask gets a one by one cut from the middle of the panel's picture: with the centre
        // at (32, 32) that is the area from there to (33, 33).
        field->GetInChildren<SpriteMask>()->SetSprite(
            Sprite::Make(white->GetTexture(), Area::Of(white->Frame().Center(), white->Frame().Center() + Vec2{1, 1})));

        auto model = std::make_shared<levels::LevelModel>(
            IsTutorial ? levels::LevelType::Progression : levels::LevelType::Debug, levels::LevelContentMeta(level),
            std::to_string(level), false, IsTutorial ? 0 : -1);
        // Set before the model is published and before the field gets it, so both see the chosen
        // mode from the start.
        model->Data->Mode = OpenAs;
        mainModel->CurrentLevelModel = model;
        // Level 7 is read from levels/0/7/level.bundle below the built assets, which therefore
        // have to exist before the test runs.
        auto bundle =
            App().GetAssets().Open(tests::Player::BuiltAssets() / "levels/0" / std::to_string(level) / "level.bundle");
        play = std::make_shared<LevelPlay>(bundle->First<Template>()->Instantiate(), *screen);
        screen->Field->Initialize(play, model, [] { return Vec2{375, 667}; });
        screen->Field->Subscribe();
        play->InstantAttachToRectTransform(screen->Board);
        player.Frames(3);
    }
    Rectangle* AddArea(const char* name, Vec2 from, Vec2 to) {
        auto* area = screen->Root->GetNode()->AddChild(name)->Add<Rectangle>();
        area->SetAnchors(from, to);
        // With no size of its own to add, the area is exactly as large as the span between its
        // anchors.
        area->SetSizeDelta({});
        return area;
    }

    // Leaves a picture where a run is told to, for whoever wants to look.
    void Show(const std::string& name) {
        // Without the variable nothing is drawn or written. The inner parentheses make a
        // std::string first, since two character pointers can't be added.
        if (const char* folder = std::getenv("VELLICOR_PICTURES"))
            player.Look().SavePng(folder + ("/" + name + ".png"));
    }

    // Pieces of the stage in play come into the strip, side by side.
    void FillDeck(int count) {
        float x = 20;
        for (const Ref<DraggablePiece>& piece : play->GetLevelData()->Groups()->CurrentLevelGroup()->DraggablePieces) {
            // Compared before it is counted down: 0 takes no piece, and -1 takes the whole stage
            // because it only moves further from 0.
            if (count-- == 0) break;
            piece->AssignDragOffset(std::make_shared<PieceDragOffsetDefault>());
            // The size on the board, turned into the deck's own units, so that a piece looks
            // equally large in both. A place scaled 0.02 in the world gives 2 in a deck scaled
            // 0.01.
            const Vec3 scale = deck->GetNode()->World().Inverse().Direction(piece->OriginalPiece()->LossyScale());
            const float width = piece->Renderer()->GetSprite()->Bounds().width * scale.x;
            // `x` is the left edge while the piece is put by its centre. With pieces 100 wide the
            // first centre is at 70 and the next left edge at 132.
            piece->EnablePiece({x + width / 2, 0}, {800, 0}, 0, deck, scale.XY(), {});
            x += width + 12;
        }
        player.Seconds(0.7);
    }
};

}  // namespace vellicor::game
