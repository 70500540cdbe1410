#pragma once

#include <functional>
#include <optional>

#include "game/board/LevelSizing.h"

namespace vellicor::engine {
class Sequence;
}

namespace vellicor::game {

class GameField;
class IGameWindowView;
class IPreWinAnimationCollection;

struct GameRewardData {
    bool IsGamePlacement = false;  // played, not only looked at
    Ref<game::GameField> GameField;
    Ref<IGameWindowView> GameWindowView;
    Ref<Node> FinishedPlace{};  // if the picture goes to a place of its own, a move instruction moves that place
};

// Presents the finished picture: first what other features have to show, then the screen fades away around it and it
// comes a little closer.
class GameRewardSequence : public Object {
public:
    explicit GameRewardSequence(GameRewardData data, std::optional<BoardMoveInstruction> moveBoard = {})
        : _gameRewardData(std::move(data)), _boardMoveInstruction(moveBoard) {}

    void Play(Action onFadeAnimationEnded, Action onFadeUi, Action onComplete);
    bool CanSkipFinalAnimation() const { return _canSkipFinalAnimation; }  // from the end of the fade on
    void SkipCurrentAnimation();
    void Dispose();
    static float GetDuration() { return 6; }
    Node* GetMoveInstructionsTransform() const;

private:
    void PlayReward();
    void StartFade();

    GameRewardData _gameRewardData;
    std::optional<BoardMoveInstruction> _boardMoveInstruction;
    std::shared_ptr<IPreWinAnimationCollection> _preWinAnimations;
    std::shared_ptr<Sequence> _showRewardSequence;
    Action _onFadeAnimationEnded, _onFadeUi, _onComplete;
    bool _canSkipFinalAnimation = false;
};

}  // namespace vellicor::game
