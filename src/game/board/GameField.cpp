/*
 * Passes the board's life on to the level it holds: Initialize hands over the container and border
 * and fits the mask, the other calls forward to the level, and OnDestroyed disposes of it.
 * Initialize has to come first, since the forwarding methods use the level without a check.
 */
#include "game/board/GameField.h"

#include "app/common/OptionalService.h"
#include "engine/tween/Tween.h"
#include "game/board/IFadedPaper.h"
#include "game/board/LevelPlay.h"

namespace vellicor::game {

namespace {
constexpr float HideSeconds = 1, HiddenScale = 0.7f;
}

void GameField::Initialize(std::shared_ptr<LevelPlay> level, std::shared_ptr<levels::LevelModel> levelModel,
                           std::function<Vec2()> getReferenceResolution) {
    _level = std::move(level);
    _level->Initialize(std::move(levelModel), std::move(getReferenceResolution), _levelContainer.Get(), _borderSprite,
                       *this);
    if (!_levelMask || !_levelMask->GetSprite()) return;
    Node* mask = _levelMask->GetNode();
    mask->SetParent(_levelContainer.Get());
    // The size is read once the level is initialized. A level of 1000 by 800 with a mask sprite of
    // 100 by 200 gives a scale of 10 by 4.
    const Vec2 scale = _level->InitialLevelSize().XY() / _levelMask->GetSprite()->Bounds().Size();
    mask->SetScale({scale.x, scale.y, 0});
}

void GameField::Subscribe() {
    _level->Subscribe();
}

void GameField::UnSubscribe() {
    _level->UnSubscribe();
}

void GameField::StartHideAnimation(Action onComplete) {
    app::OptionalService<IFadedPaper>().Show(HideSeconds);
    GetNode()->SetScale(1);
    _tweener = Tween::ScaleTo(GetNode(), HiddenScale, HideSeconds)->SetEase(Ease::OutSine)->SetLink(GetNode());
    // The handle is cleared before the callback runs, so a callback that starts the animation
    // again keeps its new handle.
    _tweener->OnComplete(this, [this, onComplete = std::move(onComplete)] {
        _tweener = nullptr;
        Call(onComplete);
    });
}

Node* GameField::LevelTransform() const {
    return _level->LevelTransform();
}

LevelBorderBase* GameField::LevelBorder() const {
    return _level->LevelBorder();
}

// Multiplies three scales, so a scale on a node between them isn't counted: 2, 0.5 and 3 give 3.
Vec3 GameField::UnzoomedLossyScale() const {
    return GetNode()->WorldScale() * _levelContainer->Scale() * LevelTransform()->Scale();
}

void GameField::OnDestroyed() {
    if (_level) _level->Dispose();
    SafeKill(_tweener);
}

}  // namespace vellicor::game
