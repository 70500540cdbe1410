/*
 * Runs the end of a level in steps: pre-win animations, an optional move of the board, the fade of
 * the window and a slow growth of the picture. Play stores the callbacks and starts the first
 * step, PlayReward builds the tween sequence, and StartFade is called from within it. Dispose can
 * cut in during either part, so the later steps check what is still there.
 */
#include "game/board/GameRewardSequence.h"

#include <algorithm>

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "engine/tween/Sequence.h"
#include "game/board/GameField.h"
#include "game/effects/PreWinAnimations.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::game {

namespace {
constexpr float LevelTargetScale = 1.05f;
}

void GameRewardSequence::Play(Action onFadeAnimationEnded, Action onFadeUi, Action onComplete) {
    _onFadeAnimationEnded = std::move(onFadeAnimationEnded);
    _onFadeUi = std::move(onFadeUi);
    _onComplete = std::move(onComplete);
    if (_gameRewardData.IsGamePlacement) app::OptionalService<app::IAdsVellicorManager>().HideBanner();
    auto provider = ProjectContext::GetInstance<PreWinAnimationProviderAggregate>();
    _preWinAnimations =
        provider ? provider->GetAnimationCollection()
                 : std::make_shared<PreWinAnimationCollectionDefault>(PreWinAnimationCollectionDefault::Animations());
    _preWinAnimations->Play(WhileAlive(this, &GameRewardSequence::PlayReward));
}

void GameRewardSequence::PlayReward() {
    _preWinAnimations = nullptr;
    if (!_gameRewardData.GameField || !_gameRewardData.GameWindowView) return;  // the screen is gone
    Node* level = _gameRewardData.GameField->LevelTransform();
    const float fade = _gameRewardData.GameWindowView->Controller()->GetUiFadeDuration();

    auto sequence = Sequence::Make();
    if (_boardMoveInstruction && *_boardMoveInstruction != BoardMoveInstruction::Identity()) {
        Node* board = GetMoveInstructionsTransform();
        const float distance = _boardMoveInstruction->MoveDistance;
        // A place of its own moves by the distance in world space: from 2 by 3 to 5. The board
        // itself moves to the distance in its own space, whatever its height was.
        auto move = _gameRewardData.FinishedPlace
                        ? Tween::MoveYTo(board, board->WorldPosition().y + distance, fade, Tween::Space::World)
                        : Tween::MoveYTo(board, distance, fade);
        sequence->Append(move->SetEase(Ease::InOutSine));
        sequence->Join(
            Tween::ScaleTo(board, board->Scale() * _boardMoveInstruction->Scale, fade)->SetEase(Ease::InOutSine));
    }
    sequence->AppendCallback(this, &GameRewardSequence::StartFade);
    sequence->Append(Tween::ScaleTo(level, LevelTargetScale, GetDuration())->SetEase(Ease::InOutSine));
    // With no move and a fade of 0.5 the picture grows for 6 seconds and this waits another 6, so
    // completion comes after 12.
    sequence->AppendInterval(std::max(fade, GetDuration()));
    sequence->SetLink(level)->OnComplete(this, [this] {
        _showRewardSequence = nullptr;
        _canSkipFinalAnimation = false;
        // Runs a copy, so the callback may replace the member or let go of this object.
        if (const Action onComplete = _onComplete) onComplete();
    });
    _showRewardSequence = sequence;
}

void GameRewardSequence::StartFade() {
    const bool isGame = _gameRewardData.IsGamePlacement;
    _gameRewardData.GameWindowView->Controller()->PlayPreWinAnimation(isGame, WhileAlive(this, [this] {
        // The fade may end after Dispose or after the sequence is over; then there is nothing left
        // to skip or report.
        if (!_showRewardSequence) return;
        _canSkipFinalAnimation = true;
        if (const Action ended = _onFadeAnimationEnded) ended();
    }));
    if (isGame && _onFadeUi) _onFadeUi();
}

void GameRewardSequence::SkipCurrentAnimation() {
    // The local pointer keeps the collection alive if skipping leads straight to PlayReward, which
    // clears the member.
    if (const auto animations = _preWinAnimations) animations->TrySkip();
}

void GameRewardSequence::Dispose() {
    _preWinAnimations = nullptr;
    _onFadeAnimationEnded = nullptr;
    _canSkipFinalAnimation = false;
    // The member is empty before the kill, so code run by it finds no sequence.
    SafeKill(std::exchange(_showRewardSequence, nullptr));
}

Node* GameRewardSequence::GetMoveInstructionsTransform() const {
    return _gameRewardData.FinishedPlace ? _gameRewardData.FinishedPlace.Get() : _gameRewardData.GameField->Root();
}

}  // namespace vellicor::game
