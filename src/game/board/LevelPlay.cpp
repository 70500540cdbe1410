/*
 * Runs one level: Initialize builds its data, borders and stage controller, matched pieces are
 * saved and announced, and full stages are passed to a handler that leads on to the next. When
 * nothing is left, the level is completed and a win handler plays the reward. Two flags guard the
 * flow: one keeps stage changes from overlapping, the other stops late callbacks after Dispose.
 * Initialize has to come before nearly everything else, since the other methods use what it
 * creates.
 */
#include "game/board/LevelPlay.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "engine/Log.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "game/board/AttachedLevel.h"
#include "game/board/GameField.h"
#include "game/board/GameMaterials.h"
#include "game/board/LevelData.h"
#include "game/board/LevelGroupsController.h"
#include "game/board/LevelInterstitials.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/pieces/DraggablePiece.h"
#include "game/win/BorderProviders.h"
#include "game/win/GroupWinCallbackResolver.h"
#include "game/window/IGameWindowView.h"
#include "levels/assets/ILevelAssets.h"
#include "levels/flow/LevelCompletedCommand.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

using app::OptionalService;

LevelPlay::LevelPlay(Node* levelTransform, IGameWindowView& gameWindowView)
    : _levelTransform(levelTransform),
      _gameWindowView(&gameWindowView),
      _mainModel(ProjectContext::GetInstance<levels::MainModel>()),
      _pieceEvents(ProjectContext::GetInstance<PieceEvents>()),
      _gameEvents(ProjectContext::GetInstance<VellicorGameEvents>()),
      _groupWinCallbackResolver(ProjectContext::GetInstance<GroupWinCallbackResolver>()),
      _calculateSizeCommand(levelTransform),
      _particlesSizeFixer(std::make_shared<ParticlesSizeFixer>()) {
    auto modifiers = ProjectContext::GetInstance<GameplayModifiersProvider>();
    // The modifiers are picked here from the main model's current level, so that has to be set
    // before this object is made.
    _gameplayModifiers = modifiers->GetModifiersForLevel(*_mainModel->CurrentLevelModel);
    OptionalService<app::IAdsVellicorManager>().SubscribeProgressInter();
}

LevelPlay::~LevelPlay() = default;

void LevelPlay::Initialize(std::shared_ptr<levels::LevelModel> levelModel, std::function<Vec2()> getReferenceResolution,
                           Node* parent, std::shared_ptr<Sprite> borderSprite, GameField& gameField) {
    _gameField = &gameField;
    _levelInterstitials = std::make_shared<LevelInterstitials>(_mainModel);
    _levelTransform->SetParent(parent);
    auto materials = ProjectContext::GetInstance<GameMaterials>();
    _levelData = std::make_shared<LevelData>(levelModel, gameField, Shared(&*materials), _pieceEvents,
                                             _gameWindowView->GameFieldRect());
    // The modifiers get the level data before its own Initialize puts earlier pieces back, so at
    // this point the stages don't reflect saved progress yet.
    _gameplayModifiers->Initialize(*_levelData, *_gameWindowView);
    const bool isComplete = _levelData->Initialize(_gameWindowView->AbObjectsContainer());
    // Covers the pieces of all remaining stages and the extra ones, not just those of the current
    // stage, so no piece needs connecting when a stage opens.
    for (const Ref<DraggablePiece>& piece : _levelData->Groups()->GetAllDraggablePieces()) {
        piece->AssignMatch(WhileAlive(this, &LevelPlay::MatchPiece));
    }
    // Measured before UpdateLevelSize runs, because both borders, the fitting and the docking
    // start from the unscaled size. Measuring again later would feed an already fitted size back
    // into the calculation.
    _initialLevelSize = LevelSizeCalculator::ComputeOfLevel(_levelData->BackgroundObjects(), *_levelTransform);
    _groupCompleteHandler = _groupWinCallbackResolver->GetGroupHandler();
    CreateLevelBorder(getReferenceResolution, parent, *levelModel);
    UpdateLevelSize();
    // Comes after CreateLevelBorder because the win border is given the level border.
    CreateWinBorder(getReferenceResolution, parent, std::move(borderSprite));
    _matchPieceEventHandler = MatchPieceEventHandler(_mainModel, _levelData, _gameWindowView);
    CreateGroupsController();

    // A level with nothing left goes straight to the reward and never reports a start. The
    // controller isn't involved here, so its busy flag stays false.
    if (isComplete) {
        CompleteLevel();
        ShowReward();
    } else {
        _gameEvents->LevelStarted(levelModel.get());
    }
    _gameEvents->OnHintUseStarted.Add(this, &LevelPlay::OnHintStarted);
    _gameEvents->OnHintUseEnded.Add(this, &LevelPlay::OnHintEnded);
    _gameEvents->OnForceStopHint.Add(this, &LevelPlay::OnHintEnded);
}

// Without a provider, or when it makes no border, the member stays null. Code that uses the border
// has to check for that, as UpdateLevelSize and Dispose do.
void LevelPlay::CreateLevelBorder(const std::function<Vec2()>& getReferenceResolution, Node* parent,
                                  levels::LevelModel& levelModel) {
    auto provider = ProjectContext::GetInstance<GameWindowBorderProvider>();
    if (!provider) return;
    _levelBorder = provider->CreateLevelBorder(parent, levelModel);
    if (!_levelBorder) return;
    _levelBorder->Initialize(Camera::Main(), _gameWindowView->WindowsRoot(), getReferenceResolution, _initialLevelSize,
                             parent);
}

void LevelPlay::CreateWinBorder(const std::function<Vec2()>& getReferenceResolution, Node* parent,
                                std::shared_ptr<Sprite> borderSprite) {
    auto provider = ProjectContext::GetInstance<WinScreenBorderProvider>();
    if (!provider) return;
    _winBorder = provider->CreateWinBorder({std::move(borderSprite), _initialLevelSize, parent, Camera::Main(),
                                            getReferenceResolution, _levelBorder, _gameWindowView->WindowsRoot()});
}

void LevelPlay::CreateGroupsController() {
    LevelGroupsController::Data data;
    data.MainModel = _mainModel;
    data.LevelData = _levelData;
    data.GameWindowView = _gameWindowView;
    data.PieceEvents = _pieceEvents;
    data.GameEvents = _gameEvents;
    data.CompleteLevel = WhileAlive(this, &LevelPlay::CompleteLevel);
    data.ShowReward = WhileAlive(this, &LevelPlay::ShowReward);
    _levelGroupsController = std::make_shared<LevelGroupsController>(std::move(data));
}

void LevelPlay::Subscribe() {
    _gameplayModifiers->Subscribe();
}

void LevelPlay::UnSubscribe() {
    _gameplayModifiers->UnSubscribe();
}

void LevelPlay::OnPreShow() {
    _levelGroupsController->OnLevelPreShow();
}

// Doesn't check whether the stage is now full. TryToCompleteGroup does that and has to be called
// separately, once the match has been handled.
void LevelPlay::MatchPiece(DraggablePiece& piece) {
    _gameEvents->PreMatchPiece(&piece);  // its stage still has it
    _pieceEvents->PiecePreMatched(&piece);
    _matchPieceEventHandler.OnMatch(piece);  // saves it before anybody hears that it counts; the win saves the last one
    _gameEvents->MatchPiece(&piece);
    _pieceEvents->PieceMatched(&piece);
}

void LevelPlay::TryToCompleteGroup() {
    auto group = _levelData->Groups()->CurrentLevelGroup();
    // A stage is full when its OriginalPieces are used up. The changing flag turns away further
    // calls while the handler is still at work on the same stage, and a null group ends the chain
    // after the last one.
    if (_isDisposed || _isChangingGroup || !group || !group->OriginalPieces.empty()) return;
    _isChangingGroup = true;
    _gameplayModifiers->OnStartGroupChange();
    GroupCompleteData data;
    data.LevelData = _levelData;
    data.LevelModelData = _mainModel->CurrentLevelModel->Data;
    data.LevelGroupsController = _levelGroupsController;
    data.LevelGroup = group;
    data.LevelInterstitials = _levelInterstitials;
    data.GameWindowView = _gameWindowView;
    _groupCompleteHandler->HandleGroupComplete(data, WhileAlive(this, [this] {
        if (_isDisposed) return;
        // Has to be cleared before the call below, which would otherwise return at its guard. If
        // the next two stages are already full, each callback starts the following change until an
        // unfilled stage or the end of the list is reached.
        _isChangingGroup = false;
        _gameplayModifiers->OnFinishGroupChange();
        TryToCompleteGroup();  // every piece of the next stage may have been placed already
    }));
}

// Only the Game mode runs the completion command. In other modes the reward can still play, since
// ShowReward doesn't look at the mode.
void LevelPlay::CompleteLevel() {
    if (_mainModel->CurrentLevelModel->Data->Mode == levels::LevelMode::Game) {
        std::make_shared<levels::LevelCompletedCommand>()->Execute();
    }
}

void LevelPlay::ShowReward() {
    if (_isDisposed) return;  // whoever heard of the last stage's end may have left the level
    Contain([&] { OptionalService<levels::ILevelAssets>().DeleteLevelDelayed(*_mainModel->CurrentLevelModel); });
    // Called through a copy, so the callback may replace the stored one through Subscribe while it
    // is running.
    if (const Action onStart = _onStartWinAnimation) onStart();
    _isPlayingFinalAnimation = true;
    GameWinAnimationData data;
    data.MainModel = _mainModel;
    data.PieceEvents = _pieceEvents;
    data.LevelData = _levelData;
    data.WinBorder = _winBorder;
    data.GameField = _gameField;
    data.GameFieldBorder = _levelBorder;
    data.GameWindowView = _gameWindowView;
    data.LevelInterstitials = _levelInterstitials;
    data.LevelTransform = _levelTransform;
    // Kept in a member so that Skip, SkipFinalAnimation and Dispose can reach the running
    // animation. Until then both skips do nothing.
    _winHandler = _groupWinCallbackResolver->GetWinHandler();
    _winHandler->Init(data);
    _winHandler->PlayWinAnimation();
}

void LevelPlay::Skip() {
    if (_winHandler) _winHandler->SkipStep();
}

void LevelPlay::SkipFinalAnimation() {
    if (_winHandler) _winHandler->SkipToEnd();
}

void LevelPlay::UpdateLevelSize() {
    // The result must be above 0 to be used, as it divides the camera's size below: a size of 5
    // and a fitted value of 4 give the particles a factor of 1.25.
    const float fitted = _calculateSizeCommand.Execute({_initialLevelSize.x, _initialLevelSize.y});
    Camera* camera = Camera::Main();
    if (fitted > 0 && camera) {
        std::vector<Particles*> systems = _levelTransform->GetAllInChildren<Particles>(true);
        // Systems hanging directly under the level's node are left out; only those deeper down are
        // corrected.
        std::erase_if(systems, [&](Particles* system) { return system->GetNode()->Parent() == _levelTransform; });
        _particlesSizeFixer->Fix(systems, camera->Size() / fitted);
    }
    // Done even when the particles were passed over, and after the fitting command, so the border
    // follows the new size.
    if (_levelBorder) _levelBorder->UpdateSize();
}

void LevelPlay::KeepPiecesInSight() {
    for (const Ref<DraggablePiece>& piece : _levelData->Groups()->GetAllDraggablePieces()) {
        if (piece) piece->StayInSight();
    }
}

// Before the controller exists this is false, so it can be asked during Initialize.
bool LevelPlay::IsBusy() const {
    return _levelGroupsController && _levelGroupsController->IsBusy();
}

void LevelPlay::OnHintStarted(DraggablePiece* piece) {
    _hintedPiece = piece;
}

void LevelPlay::OnHintEnded() {
    _hintedPiece = nullptr;
}

// ---- Docking ----

AttachedLevel& LevelPlay::GetAttachedLevel() {
    // The component is added on the first docking request and reused afterwards. It starts
    // disabled, so merely creating it doesn't switch docking on.
    if (!_attachedLevel) {
        _attachedLevel = _levelTransform->Add<AttachedLevel>();
        _attachedLevel->SetEnabled(false);
    }
    return *_attachedLevel;
}

// Doesn't create the component, so the result is null as long as nothing has asked for docking.
// The two corrections further down likewise do nothing then.
Rectangle* LevelPlay::LevelRect() const {
    return _attachedLevel ? _attachedLevel->Rect() : nullptr;
}

// Hands over the level border too, which the animated variant below doesn't. Both need the field
// and the size that Initialize sets.
void LevelPlay::InstantAttachToRectTransform(Rectangle* levelPreviewPlace) {
    GetAttachedLevel().InstantAttach(levelPreviewPlace, *_gameField, _initialLevelSize, _levelBorder.Get(), _winBorder);
}

void LevelPlay::AttachLevelToRectTransform(Rectangle* levelPreviewPlace, bool scaleFromZero, Action onEnd) {
    GetAttachedLevel().Attach(levelPreviewPlace, *_gameField, _initialLevelSize, _winBorder, scaleFromZero,
                              std::move(onEnd));
}

// Unlike the corrections below, this creates the component when there is none yet.
void LevelPlay::SkipOneFrame() {
    GetAttachedLevel().SkipOneFrame();
}

void LevelPlay::ForceUpdateOfAttachedLevel() {
    if (_attachedLevel) _attachedLevel->ForceUpdateInEndOfFrame();
}

void LevelPlay::CorrectConstraints() {
    if (_attachedLevel) _attachedLevel->CorrectConstraints();
}

void LevelPlay::PlayBorderMoveOut() {
    if (_levelBorder) _levelBorder->PlayMoveOut(_winBorder.get());
}

void LevelPlay::Dispose() {
    // The flag is set before anything is torn down, so a second call returns here, and a stage
    // change or reward that calls back during the teardown stops at its own check.
    if (std::exchange(_isDisposed, true)) return;
    _gameEvents->OnHintUseStarted.RemoveAll(this);
    _gameEvents->OnHintUseEnded.RemoveAll(this);
    _gameEvents->OnForceStopHint.RemoveAll(this);
    if (_levelBorder) _levelBorder->UnInitialize();
    if (_winBorder) _winBorder->UnInitialize();
    // Only a change under way is cancelled. The flag also guarantees that a handler exists, since
    // it is set just before the handler is used.
    if (_isChangingGroup) _groupCompleteHandler->Cancel();
    if (_levelGroupsController) _levelGroupsController->Dispose();
    if (_winHandler) _winHandler->Dispose();
    _gameplayModifiers->UnInitialize();
    // Balances the subscription made in the constructor, so a level that is never disposed of
    // would stay subscribed.
    OptionalService<app::IAdsVellicorManager>().UnSubscribeProgressInter();
}

}  // namespace vellicor::game
