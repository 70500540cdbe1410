#pragma once

#include "engine/Rectangle.h"
#include "game/board/LevelSizing.h"
#include "game/events/MatchPieceEventHandler.h"

namespace vellicor::engine {
class Sprite;
}
namespace vellicor::levels {
class LevelModel;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::game {

class AttachedLevel;
class DraggablePiece;
class GameField;
class GameplayModifiersCollection;
class GroupWinCallbackResolver;
class IGameWindowView;
class IGroupCompleteHandler;
class IWinBorder;
class IWinHandler;
class LevelBorderBase;
class LevelData;
class LevelGroupsController;
class LevelInterstitials;
class ParticlesSizeFixer;
class PieceEvents;
class VellicorGameEvents;

// The level being played on the game screen, from its start to the reward.
class LevelPlay : public Object {
public:
    LevelPlay(Node* levelTransform, IGameWindowView& gameWindowView);
    ~LevelPlay() override;

    // Called once, by the board. `parent` is what the level hangs under there.
    void Initialize(std::shared_ptr<levels::LevelModel> levelModel, std::function<Vec2()> getReferenceResolution,
                    Node* parent, std::shared_ptr<Sprite> borderSprite, GameField& gameField);
    void Subscribe(Action onStartWinAnimation) { _onStartWinAnimation = std::move(onStartWinAnimation); }
    void Subscribe();
    void UnSubscribe();
    void OnPreShow();
    // Counts and saves a piece that has come to its place, and tells everybody.
    void MatchPiece(DraggablePiece& piece);
    void TryToCompleteGroup();  // after every match
    void CompleteLevel();
    void ShowReward();
    void Skip();
    void SkipFinalAnimation();
    void UpdateLevelSize();    // after the screen has turned
    void KeepPiecesInSight();  // once the picture is in its new place
    void Dispose();

    Node* LevelTransform() const { return _levelTransform.Get(); }
    const std::shared_ptr<game::LevelData>& GetLevelData() const { return _levelData; }
    Vec3 InitialLevelSize() const { return _initialLevelSize; }  // before any scaling
    bool IsPlayingFinalAnimation() const { return _isPlayingFinalAnimation; }
    DraggablePiece* HintedPiece() const { return _hintedPiece.Get(); }  // while a hint is about it
    bool IsHintInUse() const { return HintedPiece() != nullptr; }
    bool IsBusy() const;  // a stage is changing
    LevelBorderBase* LevelBorder() const { return _levelBorder.Get(); }
    const std::shared_ptr<IWinBorder>& WinBorder() const { return _winBorder; }
    Rectangle* LevelRect() const;  // what the picture is docked to

    // ---- Docking the picture to a rectangle of the screen ----
    void InstantAttachToRectTransform(Rectangle* levelPreviewPlace);
    void AttachLevelToRectTransform(Rectangle* levelPreviewPlace, bool scaleFromZero, Action onEnd);
    void SkipOneFrame();
    void ForceUpdateOfAttachedLevel();
    void CorrectConstraints();
    void PlayBorderMoveOut();

private:
    void CreateLevelBorder(const std::function<Vec2()>& getReferenceResolution, Node* parent,
                           levels::LevelModel& levelModel);
    void CreateWinBorder(const std::function<Vec2()>& getReferenceResolution, Node* parent,
                         std::shared_ptr<Sprite> borderSprite);
    void CreateGroupsController();
    AttachedLevel& GetAttachedLevel();
    void OnHintStarted(DraggablePiece* piece);
    void OnHintEnded();

    Ref<Node> _levelTransform;
    Ref<IGameWindowView> _gameWindowView;
    Ref<levels::MainModel> _mainModel;
    Ref<PieceEvents> _pieceEvents;
    Ref<VellicorGameEvents> _gameEvents;
    Ref<GroupWinCallbackResolver> _groupWinCallbackResolver;
    Ref<GameField> _gameField;
    std::shared_ptr<game::LevelData> _levelData;
    std::shared_ptr<GameplayModifiersCollection> _gameplayModifiers;
    std::shared_ptr<LevelInterstitials> _levelInterstitials;
    std::shared_ptr<LevelGroupsController> _levelGroupsController;
    MatchPieceEventHandler _matchPieceEventHandler;
    std::shared_ptr<IGroupCompleteHandler> _groupCompleteHandler;
    std::shared_ptr<IWinHandler> _winHandler;
    Ref<LevelBorderBase> _levelBorder;
    std::shared_ptr<IWinBorder> _winBorder;
    Ref<AttachedLevel> _attachedLevel;
    CalculateSizeCommand _calculateSizeCommand;
    std::shared_ptr<ParticlesSizeFixer> _particlesSizeFixer;
    Vec3 _initialLevelSize;
    Ref<DraggablePiece> _hintedPiece;
    Action _onStartWinAnimation;
    bool _isPlayingFinalAnimation = false;
    bool _isChangingGroup = false;
    bool _isDisposed = false;
};

}  // namespace vellicor::game
