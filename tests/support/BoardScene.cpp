/*
 * Sets up a playable level without the rest of the game. The ways to show one install the
 * services, make the level's node tree and hand it to Show, which creates the model, publishes it
 * in MainModel and adds this component to a new screen. Build then connects board, deck, field and
 * LevelPlay, and passes this scene as the window to LevelPlay and the input. The deck's callback
 * sets _isReady at the end; until then the pieces are still arriving.
 */
#include "tests/support/BoardScene.h"

#include <cmath>

#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Layout.h"
#include "game/board/GameField.h"
#include "game/board/InstallBoard.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckInputController.h"
#include "game/deck/StandardDeck.h"
#include "game/hints/HandAnimation.h"
#include "game/modifiers/InstallModifiers.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/InstallPieces.h"
#include "game/win/InstallWin.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "host/DesktopHost.h"
#include "levels/model/MainModel.h"
#include "platform/utils/JexoUtils.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"
#include "savedata/player/IAdditionalLevelsAdapter.h"
#include "savedata/player/PlayerData.h"
#include "start/StartOrder.h"
#include "tests/support/Screen.h"
#include "variants/animations/InstallAnimations.h"

namespace vellicor::tests {

using namespace game;

namespace {

// Generates an empty catalogue, so that PlayerData can be made without any bonus levels.
struct NoBonusLevels : savedata::IAdditionalLevelsAdapter {
    std::vector<savedata::ClientCatalogAdditionalLevel> GenerateClientCatalogAndShuffle() override { return {}; }
    bool IsBonusLevelIsDc(int) override { return false; }
};

std::shared_ptr<savedata::PlayerData> MakePlayer(savedata::SaveDataStorage& storage) {
    auto catalog =
        std::make_shared<savedata::ClientAdditionalLevelsCatalogProvider>(std::make_shared<NoBonusLevels>(), storage);
    auto additionalLevels = std::make_shared<savedata::AdditionalLevelsProvider>(catalog, storage);
    additionalLevels->Init();
    return std::make_shared<savedata::PlayerData>(additionalLevels, storage);
}

// The order matters: the host starts before the main thread is opened, the container is registered
// before it is filled, and Initialize comes last, when all bindings and installers are in.
void InstallServices() {
    host::DesktopHost::Start();
    start::InstallClasses();
    App().GetMainThread().Open();
    auto services = std::make_shared<ContextBase>();
    ProjectContext::GetGlobalContext().RegisterContext(services);
    auto files =
        std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(), std::make_shared<platform::JexoUtils>());
    auto saves = std::make_shared<savedata::SaveDataStorage>(files, ApplicationUtils::PersistentDirectory() + "/save");
    services->Bind<savedata::SaveDataStorage>(saves);
    services->Bind<savedata::PlayerData>(MakePlayer(*saves));
    services->Bind<levels::MainModel>(std::make_shared<levels::MainModel>());
    for (auto install :
         {InstallFieldAnimation, InstallGameBorder, InstallMagnet, InstallModifiers, InstallWinHandlers,
          InstallPiecePutHandlers, InstallPreWinAnimations, InstallBoard, InstallPieces, InstallWinScreenBorder,
          variants::InstallPieceAnimations, StartMagnet, StartPlaceOnRelease, StartBestMove, StartPieceAnimations}) {
        install(*services);
    }
    services->Initialize();
}

// The last argument is pixels per unit, which makes the sprite as wide as side whatever the
// texture's size: 4 pixels at a side of 2048 give 4 / 2048 pixels per unit, hence 2048 units.
std::shared_ptr<Sprite> Plain(float side, Vec2 pivot) {
    auto white = Texture::White();
    return Sprite::Make(white, {0, 0, white->Size().x, white->Size().y}, pivot, white->Size().x / side);
}

// Stages on a plain picture of 2048.
Node* MakeLevel(const std::string& stages) {
    Node* level = MakeNode(
        "<Node rectangle='false'><LevelInfo number='1'/><Node name='Background'><Node name='Wall'>"
        "<SpriteRenderer/></Node></Node>" +
        stages + "</Node>");
    auto* wall = level->Find("Background/Wall")->Get<SpriteRenderer>();
    // The pivot in the middle of the lower edge makes the wall reach from -1024 to 1024 across and
    // from 0 to 2048 upwards.
    wall->SetSprite(Plain(2048, {0.5f, 0}));
    wall->SetColor({0.8f, 0.9f, 0.8f, 1});
    return level;
}

}  // namespace

BoardScene& BoardScene::ShowShipped(int level, const Prepare& prepare) {
    // Comes first, because the asset path below and the look-up of MainModel in Show depend on it.
    InstallServices();
    std::string file = App().Options().AssetsFolder + "/levels/0/" + std::to_string(level) + "/level.bundle";
    return Show(level, App().GetAssets().Open(file)->First<Template>()->Instantiate(), prepare);
}

BoardScene& BoardScene::ShowMadeUp(const std::string& stages, const Prepare& prepare) {
    InstallServices();
    return Show(1, MakeLevel(stages), prepare);
}

BoardScene& BoardScene::ShowMadeUp(int pieces, float size) {
    InstallServices();
    std::string stage = "<Node name='Group 1'>";
    for (int i = 0; i < pieces; ++i) {
        // Rows of eight, 240 apart, from the bottom up. Piece 10 is in column 2 of row 1, at x = 2
        // * 240 - 840 = -360 and y = 240 + 180 = 420. The eighth row lies at 1860, so up to 64
        // pieces have their centres on the picture.
        stage += "<Node name='Piece " + std::to_string(i) + "' position='" + std::to_string(i % 8 * 240 - 840) + " " +
                 std::to_string(i / 8 * 240 + 180) + "'><SpriteRenderer sortingOrder='10'/><PieceInfo number='" +
                 std::to_string(i + 1) + "'/></Node>";
    }
    Node* level = MakeLevel(stage + "</Node>");
    auto sprite = Plain(size, {0.5f, 0.5f});
    float hue = 0;
    for (const auto& piece : level->Find("Group 1")->Children()) {
        piece->Get<SpriteRenderer>()->SetSprite(sprite);
        // Steps of 0.37, wrapped at 1, give 0.37, 0.74, 0.11 and so on, so that neighbours differ
        // in colour.
        piece->Get<SpriteRenderer>()->SetColor({std::fmod(hue += 0.37f, 1.0f), 0.6f, 0.5f, 1});
    }
    return Show(1, level, {});
}

BoardScene& BoardScene::Show(int id, Node* levelObject, const Prepare& prepare) {
    // Level 0 alone is a Progression level with 0 as the model's last argument; the others are
    // Debug levels with -1.
    const bool isTutorial = id == 0;
    auto model = std::make_shared<levels::LevelModel>(
        isTutorial ? levels::LevelType::Progression : levels::LevelType::Debug, levels::LevelContentMeta(id),
        std::to_string(id), false, isTutorial ? 0 : -1);
    // The caller changes the model before it is published in MainModel and before Build passes it
    // to the field.
    if (prepare) prepare(*model);
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = model;
    Node* screen = AddScreen();
    Camera::Main()->SetBackground({0.886f, 0.808f, 0.749f, 1});
    auto* scene = screen->Add<BoardScene>();
    scene->Build(levelObject, model);
    return *scene;
}

// Needs a scene that is already shown, since the result of the search is dereferenced.
BoardScene& BoardScene::Current() {
    return *App().GetScenes().Root()->GetInChildren<BoardScene>();
}

void BoardScene::Build(Node* levelObject, std::shared_ptr<levels::LevelModel> model) {
    _board = GetNode()->AddChild("Board")->Add<Rectangle>();
    _board->Stretch();
    // Leaves 230 below, where the deck takes 170, then 110 above and 10 at either side.
    _board->SetOffsetMin({10, 230});
    _board->SetOffsetMax({-10, -110});
    _messages = GetNode()->AddChild("Messages")->Add<Rectangle>();
    _messages->SetAnchoredPosition({0, 200});
    GetNode()->Add<GameWindowViewAbObjects>();
    Node* deck = App().GetAssets().Get<Template>("game/deck/Deck")->Instantiate(GetNode());
    deck->GetRectangle()->SetAnchors({0, 0}, {1, 0});
    deck->GetRectangle()->SetPivot({0.5f, 0});
    deck->GetRectangle()->SetSizeDelta({0, 170});
    deck->GetRectangle()->SetAnchoredPosition({});
    deck->Find("Panel")->Get<Image>()->SetColor({0.831f, 0.749f, 0.686f, 1});
    _deck = deck->Get<StandardDeck>();
    // Settles the deck's layout now, before the level and the deck are initialised.
    App().GetLayout().RebuildNow(deck);
    _hand = App().GetAssets().Get<Template>("game/hints/Hand")->Instantiate<HandAnimation>(GetNode());

    _gameField = MakeNode(
                     "<Node rectangle='false'><GameField levelContainer='#Container' levelMask='#Mask'/>"
                     "<Node name='Container'/><Node name='Mask'><SpriteMask/></Node></Node>")
                     ->Get<GameField>();
    _gameField->GetNode()->Find("Mask")->Get<SpriteMask>()->SetSprite(Sprite::Make(Texture::White()));
    levelObject->Add<DeckInputController>()->Init(*this, {});
    _level = std::make_shared<LevelPlay>(levelObject, *this);
    // The field gets a function instead of a value, so the resolution is read from the scaler at
    // the time of asking. The function holds this scene by pointer, so the scene has to be alive
    // whenever it is called.
    _gameField->Initialize(_level, std::move(model), [this] { return GetReferenceResolution(); });
    _level->InstantAttachToRectTransform(_board.Get());
    _deck->Initialize(*_level);
    _level->OnPreShow();
    _deck->OnLevelShown([this] { _isReady = true; });
}

StandardDeck& BoardScene::GetDeck() {
    return *_deck;
}

PieceGroup& BoardScene::Stage() {
    return *_level->GetLevelData()->Groups()->CurrentLevelGroup();
}

void BoardScene::Place(DraggablePiece& piece) {
    piece.OnDragStarted(MaskInteraction::None);
    // The original piece marks the target, so the drop is exactly on it. The group is checked only
    // afterwards, when this piece can count.
    piece.TryMatch(piece.OriginalPiece()->Position().XY());
    _level->TryToCompleteGroup();
}

void BoardScene::PlaceStage() {
    // Runs over a copy taken at the start: placing the last piece can complete the stage, and
    // Stage() would then give the next one.
    for (const Ref<DraggablePiece>& piece : DraggablePieces(Stage().DraggablePieces)) Place(*piece);
}

DeckBase* BoardScene::Deck() {
    return _deck.Get();
}

GameWindowViewAbObjects* BoardScene::AbObjectsContainer() {
    return Get<GameWindowViewAbObjects>();
}

HandAnimation* BoardScene::Hand() {
    return _hand.Get();
}

Vec2 BoardScene::GetReferenceResolution() {
    return Get<CanvasScaler>()->ReferenceResolution();
}

bool BoardScene::TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) {
    // If the deck refuses, no drag starts. Otherwise the drag begins first, and then the deck is
    // told that the piece has left its scroll.
    if (!_deck->NeedToExtractPiece(currentPosition, attachPosition, piece)) return false;
    piece.OnDragStarted(MaskInteraction::None);
    _deck->OnOutOfScroll(piece);
    return true;
}

}  // namespace vellicor::tests
