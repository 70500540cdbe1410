/*
 * The view of the Mystery state, which LevelMiniatureView borrows from the pool and casts to this
 * type. The cell calls SetData and then UpdateState each time it is bound, since the first clears
 * the parts and the second adds those that are needed. Requests for a flight or an unlock
 * animation go straight on to the LevelMiniatureAnimations component on the same view.
 */
#pragma once

#include "screens/main/miniature/MiniatureStateViews.h"

namespace vellicor::screens {

// With level 5 as the next one, index 6 is locked and index 5 is next. More than one flag may be
// set, and UpdateState then takes the first that fits.
struct MiniatureStateData {
    int PreviewProgress = 0;  // per cent
    bool IsLockedLevel = false, IsCompletedLevel = false, IsNextLevel = false;
};

// The mystery cell of a bonus level. It never shows the level's picture, only whether it is locked, next or done.
class LevelMiniatureButtonBonus : public MiniatureStateViewBase, public ICompletedAnimatable, public IUnlockAnimatable {
public:
    static void Describe(auto& fields) {
        using Self = LevelMiniatureButtonBonus;
        fields.template Class<Self, MiniatureStateViewBase>();
        fields("shadowImage", &Self::_shadowImage);
        fields("progressSetter", &Self::_progressSetter);
        fields("animations", &Self::_animations);
        fields("borderImage", &Self::_borderImage);
        fields("borderColorUnlocked", &Self::_borderColorUnlocked);
        fields("borderColorLocked", &Self::_borderColorLocked);
        fields("playIconObject", &Self::_playIconObject);
        fields("levelNumberText", &Self::_levelNumberText);
        fields("statusIconBackground", &Self::_statusIconBackground);
        fields("statusIcon", &Self::_statusIcon);
        fields("ribbonBlock", &Self::_ribbonBlock);
        fields("bonusLevelPreview", &Self::_bonusLevelPreview);
        fields("doneSprite", &Self::_doneSprite);
        fields("lockSprite", &Self::_lockSprite);
        fields("iconBackgroundColorActive", &Self::_iconBackgroundColorActive);
        fields("iconBackgroundColorLocked", &Self::_iconBackgroundColorLocked);
    }

    void SetData(int indexInScroll);  // clears the cell
    void UpdateState(const MiniatureStateData& state);

    // The cell finds this method by a dynamic_cast to ICompletedAnimatable, so dropping that base
    // would silently end the flight.
    void StartCompletedAnimation(Rectangle& parent) override { _animations->StartCompletedAnimation(parent); }
    void StartUnlockAnimation(float delay, bool showParticles) override {
        _animations->StartUnlockAnimation(delay, showParticles);
    }
    void OnDisabled() override;

private:
    void Clear();
    void SetCompletedState();
    void SetUnlockedState();
    void SetLockedState();
    void SetLit(bool isLit);
    void SetStatusIcon(std::shared_ptr<Sprite> icon, const Color& backgroundColor);
    void SetLevelNumberText();

    // The status icon has no switch of its own: it shows and hides with the node of its
    // background.
    Ref<Image> _shadowImage, _borderImage, _statusIconBackground, _statusIcon;
    Ref<MiniatureProgressSetter> _progressSetter;
    Ref<LevelMiniatureAnimations> _animations;
    std::string _borderColorUnlocked, _borderColorLocked;  // keys of the theme
    Ref<Node> _playIconObject, _ribbonBlock, _bonusLevelPreview;
    Ref<Text> _levelNumberText;  // on a badge, which shows with it
    std::shared_ptr<Sprite> _doneSprite, _lockSprite;
    Color _iconBackgroundColorActive{0.545f, 0.247f, 0.314f, 1}, _iconBackgroundColorLocked{0.635f, 0.553f, 0.502f, 1};
    // Kept as it came from the list; the label adds 1, so 0 reads as "1".
    int _levelNumber = 0;  // from 0
};

}  // namespace vellicor::screens
