#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/kit/stages/StageRecords.h"
#include "liveops/events/postcards/views/PostcardLevelViewSettings.h"
#include "liveops/events/postcards/views/PostcardWalletAnimationSettings.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::postcards {

// One level, as a cell that covers a part of its postcard ("postcards/cell"). A complete level keeps its place in the
// grid and shows nothing. Where keys buy the levels, the selected cell shows a padlock.
class PostcardLevelView : public Component {
public:
    using ClickHandler = std::function<void(PostcardLevelView&)>;

    static void Describe(auto& fields) {
        using Self = PostcardLevelView;
        fields.template Class<Self, Component>();
        fields("viewSettings", &Self::_viewSettings);
        fields("content", &Self::_levelAll);
        fields("border", &Self::_border);
        fields("background", &Self::_backgroundImage);
        fields("icon", &Self::_icon);
        fields("button", &Self::_button);
        fields("ring", &Self::_progressBarPrefab);
        fields("ringParent", &Self::_progressBarParent);
        fields("throughProgress", &Self::_throughProgress);
        fields("backgroundThroughProgress", &Self::_backgroundImageThroughProgress);
        fields("locker", &Self::_lockerRoot);
        fields("lockerTop", &Self::_lockerTop);
        fields("lockerBase", &Self::_lockerBase);
        fields("shadow", &Self::_shadowImage);
        fields("seams", &Self::_seams);
    }

    void Initialize(events::StageLevel level, ClickHandler onLevelClick, bool throughProgress,
                    AnimationSettings animationSettings);
    void Resize(Vec2 cellSize);

    // ---- The picture beside the cell. It shows through the holes of the cell's edge where it is uncovered. ----
    struct Sides {
        bool Left, Right, Top, Bottom;
    };
    bool CoversPicture() const { return _coversPicture; }
    void SetCoveredSides(Sides sides);
    Event<> Uncovered;

    const events::StageLevel& Level() const { return _level; }
    bool IsNewLevel() const { return !_progressBar; }
    Rectangle* LockerRt() const { return _icon->GetRectangle(); }  // where keys fly to
    ui::ProgressRing* ProgressBar() const { return _progressBar.Get(); }
    float CellScale() const { return _levelAll->GetNode()->Scale().y; }

    // ---- Selection. A cell that is vanishing ignores it. ----
    void Select(bool select);
    void SelectAnimate();                                      // the padlock takes the icon's place, and then pulses
    void SelectAnimateBatch();                                 // the same, but quicker and without the pulse
    void StopSelectAnimation() { _stopSelectionFlag = true; }  // the padlock's pulse ends at its next turn
    void DoBlickAnimation();

    // ---- A bought level. While it shrinks, it is sorted above the screen with this order. ----
    Tween::Pointer GetLockerSpringUnlockAnimation();
    void AnimateHide(int sortingOrder);
    void HideWithLockerSpring(int sortingOrder);
    void HideForce();

    void TryStopAnimation();  // the shine and the vanishing jump to their ends

private:
    struct Span {
        float Start = 0, Duration = 0;
    };

    const PostcardLevelViewDifficultySetting& GetDifficultySettings(bool isSelect) const;
    void SetViewSettings(const PostcardLevelViewDifficultySetting& look);
    void SetBackground(uint32_t backgroundId);
    void StopSelection();
    void Pulse();
    Sequence::Pointer RevealLocker(Span iconLeaves, Span lockerComes);
    void StartHiding(float shrinkAt, int sortingOrder);
    void Uncover();

    std::shared_ptr<PostcardLevelViewSettings> _viewSettings;
    Ref<Rectangle> _levelAll;
    Ref<Image> _border;  // its shape also bounds the shine
    Ref<Image> _backgroundImage, _icon;
    Ref<Button> _button;
    std::shared_ptr<Template> _progressBarPrefab;
    Ref<Node> _progressBarParent;
    Ref<Node> _throughProgress, _lockerRoot;  // these and the next four may be null if no keys buy the levels
    Ref<Image> _backgroundImageThroughProgress, _lockerTop, _lockerBase, _shadowImage;
    std::vector<Ref<Node>> _seams;  // left, right, top, bottom; may be empty

    events::StageLevel _level;
    AnimationSettings _animationSettings;
    Ref<ui::ProgressRing> _progressBar;
    Vec3 _targetScale;  // of the icon at rest
    float _shadowAlpha = 1;
    bool _isThroughProgress = false, _stopSelectionFlag = false, _isHiding = false;
    bool _coversPicture = false;
    Tween::Pointer _selection;
    Sequence::Pointer _selectionSequence, _hideSequence, _blickSequence;
};

}  // namespace vellicor::postcards
