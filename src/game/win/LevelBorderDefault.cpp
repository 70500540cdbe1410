/*
 * Sizes the board's frame to the picture and takes it away when the level is complete. Initialize
 * decides between two ways out: with the win transition the frame waits for PlayMoveOut and grows,
 * without it OnLevelComplete fades it. UnInitialize stops the growth and drops the subscription.
 */
#include "game/win/LevelBorderDefault.h"

#include "app/common/OptionalService.h"
#include "game/events/PieceEvents.h"
#include "game/win/IGsAnimations.h"
#include "game/win/LevelBorderMoveOutAnimation.h"

namespace vellicor::game {

namespace {
constexpr float FadeSeconds = 0.3f;
}

void LevelBorderDefault::Initialize(Camera*, Rectangle*, std::function<Vec2()>, Vec3 initialLevelSize, Node* parent) {
    _initialLevelSize = initialLevelSize;
    _parent = parent;
    // The switch is read once; from here on, whether _moveOutAnimation is null tells which way out
    // is taken.
    if (app::OptionalService<IGsAnimations>().IsWinTransitionEnabled()) {
        _moveOutAnimation = std::make_shared<LevelBorderMoveOutAnimation>(
            GetNode(), _spriteRenderer.Get(), parent, _moveOutDuration, _moveOutEase, _moveOutOvershoot);
    }
    auto pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    if (pieceEvents) pieceEvents->CompleteEvent.Add(this, &LevelBorderDefault::OnLevelComplete);
}

Vec3 LevelBorderDefault::BaseScale() const {
    const std::shared_ptr<Sprite>& sprite = _spriteRenderer->GetSprite();
    // A picture of 8 by 6 with a sprite of 100 pixels per unit gives a scale of 800 by 600;
    // without a sprite it is 8 by 6.
    const float pixelsPerUnit = sprite ? sprite->PixelsPerUnit() : 1;
    return {_initialLevelSize.x * pixelsPerUnit, _initialLevelSize.y * pixelsPerUnit, 1};
}

void LevelBorderDefault::UpdateSize() {
    // While the frame grows, the animation owns its scale, and a resize would throw it back.
    if (!_parent || (_moveOutAnimation && _moveOutAnimation->IsPlaying())) return;
    _spriteRenderer->GetNode()->SetParent(_parent.Get());
    _spriteRenderer->GetNode()->SetScale(BaseScale());
    if (!_hidden) _borderMaterialChanger->ChangeAlpha(1, FadeSeconds);
}

void LevelBorderDefault::OnLevelComplete() {
    if (!_moveOutAnimation) _borderMaterialChanger->ChangeAlpha(0, FadeSeconds);
    _hidden = true;
}

void LevelBorderDefault::PlayMoveOut(IWinBorder* winBorder) {
    // The growth runs once. Kill also marks it finished, so it can't start after UnInitialize.
    if (!_moveOutAnimation || _moveOutAnimation->IsPlaying() || _moveOutAnimation->IsFinished()) return;
    if (!winBorder || !winBorder->GetSpriteRenderer()) return;
    _moveOutAnimation->Play(*winBorder, BaseScale(), WhileAlive(this, &LevelBorderDefault::OnMovedOut));
    app::OptionalService<IGsAnimations>().NotifyWinTransitionDisplayed();
}

void LevelBorderDefault::OnMovedOut() {
    // Undoes the growth, so the frame has its normal size should the node be shown again.
    _spriteRenderer->GetNode()->SetScale(BaseScale());
    GetNode()->SetActive(false);
}

void LevelBorderDefault::UnInitialize() {
    if (_moveOutAnimation) _moveOutAnimation->Kill();
    auto pieceEvents = ProjectContext::TryGetInstance<PieceEvents>();
    if (pieceEvents) pieceEvents->CompleteEvent.Remove(this, &LevelBorderDefault::OnLevelComplete);
}

}  // namespace vellicor::game
