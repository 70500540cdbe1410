/*
 * Turns the state of a bonus level into what its cell shows. SetData empties the cell and stores
 * the number; UpdateState then sets the progress, picks one state and switches on the parts that
 * state needs. The icon, badge and play parts are only ever switched on there, so a call without
 * SetData before it could leave parts of the last state showing.
 */
#include "screens/main/miniature/LevelMiniatureButtonBonus.h"

#include "screens/main/ThemeColor.h"

namespace vellicor::screens {

void LevelMiniatureButtonBonus::SetData(int indexInScroll) {
    Clear();
    _levelNumber = indexInScroll;
}

void LevelMiniatureButtonBonus::Clear() {
    _animations->StopAllAnimations();
    SetLit(false);
    _progressSetter->Clear();
    // The number's parent is hidden, not the text itself, so that the badge goes with it.
    for (Node* part : {_playIconObject.Get(), _levelNumberText->GetNode()->Parent(), _statusIconBackground->GetNode(),
                       _ribbonBlock.Get(), _bonusLevelPreview.Get()}) {
        part->SetActive(false);
    }
}

// Locked wins over completed, and completed over next. With no flag set, only the progress, the
// preview and the ribbon appear.
void LevelMiniatureButtonBonus::UpdateState(const MiniatureStateData& state) {
    _progressSetter->SetProgress(state.PreviewProgress, state.IsCompletedLevel);
    if (state.IsLockedLevel) {
        SetLockedState();
    } else if (state.IsCompletedLevel) {
        SetCompletedState();
    } else if (state.IsNextLevel) {
        SetUnlockedState();
    }
    _bonusLevelPreview->SetActive(true);
    _ribbonBlock->SetActive(true);
}

void LevelMiniatureButtonBonus::SetCompletedState() {
    SetLit(true);
    SetStatusIcon(_doneSprite, _iconBackgroundColorActive);
}

void LevelMiniatureButtonBonus::SetUnlockedState() {
    SetLit(true);
    _playIconObject->SetActive(true);
    SetLevelNumberText();
}

void LevelMiniatureButtonBonus::SetLockedState() {
    SetLit(false);
    SetLevelNumberText();
    SetStatusIcon(_lockSprite, _iconBackgroundColorLocked);
}

void LevelMiniatureButtonBonus::SetLit(bool isLit) {
    _shadowImage->SetEnabled(isLit);
    _borderImage->SetColor(ThemeColor(isLit ? _borderColorUnlocked : _borderColorLocked));
}

void LevelMiniatureButtonBonus::SetStatusIcon(std::shared_ptr<Sprite> icon, const Color& backgroundColor) {
    _statusIconBackground->GetNode()->SetActive(true);
    _statusIconBackground->SetColor(backgroundColor);
    _statusIcon->SetSprite(std::move(icon));
}

void LevelMiniatureButtonBonus::SetLevelNumberText() {
    _levelNumberText->GetNode()->Parent()->SetActive(true);
    MiniatureLevelNumberUtils::SetLevelNumber(*_levelNumberText, _levelNumber);
}

// A flight that went on in the pool would end by taking the view back to its old cell.
void LevelMiniatureButtonBonus::OnDisabled() {
    // The base ends the press tween and resets the scale. The unlock animation must be finished
    // before KillAnimations, which would leave it halfway.
    MiniatureStateViewBase::OnDisabled();
    if (!_animations) return;
    _animations->FinishUnlockAnimation();
    _animations->KillAnimations();
}

}  // namespace vellicor::screens
