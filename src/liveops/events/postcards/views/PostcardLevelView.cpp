/*
 * Runs one cell from its setup through selection to its vanishing. Initialize dresses an
 * unfinished level and switches a complete one off. Select and the reveals share the pulse tween
 * and the reveal sequence, and StopSelection ends both before a new one starts. Both ways of
 * vanishing pass through StartHiding and end in HideForce. Once _isHiding is set nothing here
 * clears it, so later selections only stop what still runs. _coversPicture falls to false when the
 * shrinking begins, and that fall raises Uncovered.
 */
#include "liveops/events/postcards/views/PostcardLevelView.h"

#include "engine/drawing/Canvas.h"
#include "liveops/events/postcards/views/Shine.h"

namespace vellicor::postcards {

void PostcardLevelView::Initialize(events::StageLevel level, ClickHandler onLevelClick, bool throughProgress,
                                   AnimationSettings animationSettings) {
    // Progress below this counts as none, so a level at 0 gets no ring and one at 0.25 does.
    constexpr float StartedFrom = 1e-6f;
    _level = std::move(level);
    _animationSettings = std::move(animationSettings);
    // The padlock needs both the event's mode and a prefab that has the node; otherwise the cell
    // pulses its icon.
    _isThroughProgress = throughProgress && _throughProgress;
    _coversPicture = !_level->IsComplete();
    _levelAll->GetNode()->SetActive(_coversPicture);
    // A complete level stops here, without a click handler, a ring or looks.
    if (!_coversPicture) return;

    const bool isOpen = _level->State != events::StageLevelState::Locked;
    _button->SetInteractable(isOpen);
    _button->Clicked.AddCall(this, [this, onLevelClick = std::move(onLevelClick)] { onLevelClick(*this); });
    // The ring has to exist before the lines below: IsNewLevel() tests for it to choose the icon's
    // scale, and SetViewSettings colours it.
    if (isOpen && std::abs(_level->LevelProgress) >= StartedFrom) {
        _progressBar = Ref(_progressBarPrefab.get())->Instantiate<ui::ProgressRing>(&*_progressBarParent);
        _progressBar->SetProgressValue(_level->LevelProgress);
    }
    // Read before SetViewSettings, which writes this value back to the shadow.
    if (_shadowImage) _shadowAlpha = _shadowImage->Alpha();
    _targetScale = IsNewLevel() ? _viewSettings->IconUnlockedScale : _viewSettings->IconInProgressScale;
    _icon->GetNode()->SetScale(_targetScale);
    SetViewSettings(GetDifficultySettings(false));
    SetBackground(_level->BackgroundId);
}

void PostcardLevelView::Resize(Vec2 cellSize) {
    constexpr float RelativeSize = 1 / 80.f;
    // The content is stretched, not laid out again: a cell of 160 by 120 gets the scale 2 by 1.5.
    _levelAll->GetNode()->SetScale({cellSize.x * RelativeSize, cellSize.y * RelativeSize, 1});
}

// ---- The picture beside the cell ----

void PostcardLevelView::SetCoveredSides(Sides sides) {
    // The order must match that of _seams. A shorter or empty list of seams is allowed, and the
    // sides without a seam are skipped.
    const std::array covered{sides.Left, sides.Right, sides.Top, sides.Bottom};
    for (size_t i = 0; i < std::min(_seams.size(), covered.size()); ++i)
        _seams[i]->SetActive(_coversPicture && covered[i]);
}

void PostcardLevelView::Uncover() {
    // The exchange lets the event out once, although the hide sequence calls this when shrinking
    // starts and HideForce calls it again at the end.
    if (std::exchange(_coversPicture, false)) Uncovered();
}

// ---- Looks ----

const PostcardLevelViewDifficultySetting& PostcardLevelView::GetDifficultySettings(bool isSelect) const {
    const auto& looks = _viewSettings->Difficulties;
    // An empty list also ends here, so the size() - 1 below can't wrap round.
    if ((isSelect && _isThroughProgress) || looks.empty()) return _viewSettings->ThroughProgressSelectedLevelSettings;
    // The setting is a position in the list, cut to its end: with three looks, 7 gives the look at
    // 2. The level's own look below is found by its Difficulty value instead.
    if (isSelect) return looks[std::min<size_t>(_viewSettings->SelectedItemDifficult, looks.size() - 1)];
    const auto own = std::ranges::find(looks, _level->Difficulty, &PostcardLevelViewDifficultySetting::Difficulty);
    return own == looks.end() ? looks.back() : *own;
}

void PostcardLevelView::SetViewSettings(const PostcardLevelViewDifficultySetting& look) {
    _backgroundImage->SetColor(look.BackgroundColor);
    _icon->SetColor(look.MainColor);
    if (_progressBar) {
        _progressBar->SetColor(look.ProgressBackgroundColor, false);
        _progressBar->SetColor(look.MainColor, true);
    }
    // The images below may be null where no keys buy the levels.
    if (!_isThroughProgress) return;
    _backgroundImageThroughProgress->SetColor(look.BackgroundColor);
    // A reveal that was cut short leaves these parts half transparent, so each new look also
    // restores their opacity.
    _lockerTop->SetColor(White);
    _lockerBase->SetColor(White);
    _shadowImage->SetAlpha(_shadowAlpha);
}

void PostcardLevelView::SetBackground(uint32_t backgroundId) {
    const auto& all = _viewSettings->Backgrounds;
    const auto own = std::ranges::find(all, backgroundId, &PostcardLevelViewBackgroundSettings::BackgroundId);
    // The ring, if there is one, is already a child of this parent, so the decoration has to be
    // moved in front of it in the list of children.
    if (own != all.end() && own->Decoration) own->Decoration->Instantiate(&*_progressBarParent)->SetAsFirstSibling();
}

// ---- Selection ----

void PostcardLevelView::StopSelection() {
    SafeKill(std::exchange(_selection, nullptr));
    SafeKill(std::exchange(_selectionSequence, nullptr));
}

void PostcardLevelView::Select(bool select) {
    StopSelection();
    if (_isHiding) return;
    // Drops an old request to stop, which would otherwise end the new pulse at its first turn.
    _stopSelectionFlag = false;
    const bool showsLocker = select && _isThroughProgress;
    SetViewSettings(GetDifficultySettings(select));
    _icon->GetNode()->SetScale(_targetScale);
    // Only the image is switched off. Its node stays, and LockerRt() goes on giving its rectangle
    // to the flying keys.
    _icon->SetEnabled(!showsLocker);
    if (_throughProgress) _throughProgress->SetActive(showsLocker);
    if (select) Pulse();
}

void PostcardLevelView::Pulse() {
    Node* part = _isThroughProgress ? &*_lockerRoot : _icon->GetNode();
    const float far =
        _isThroughProgress ? _viewSettings->ThroughProgressAnimationScale : _viewSettings->SelectedAnimationScale;
    part->SetScale(_targetScale);
    _selection = Tween::ScaleTo(part, _targetScale * far, _viewSettings->SelectedAnimationDuration)
                     ->SetEase(_isThroughProgress ? Ease::Linear : Ease::InOutCubic)
                     ->SetLoops(-1, LoopKind::Yoyo)
                     ->SetUnscaled()
                     ->SetLink(this);
    if (!_isThroughProgress) return;
    // The request is read when the pulse turns, so the padlock never stops in mid-swing; it then
    // eases to scale 1. An icon's pulse has no such callback and ignores the request.
    _selection->OnLoop(this, [this] {
        if (!std::exchange(_stopSelectionFlag, false)) return;
        StopSelection();
        _selection = Tween::ScaleTo(_lockerRoot, 1, _viewSettings->SelectedAnimationDuration)->SetLink(this);
    });
}

void PostcardLevelView::SelectAnimate() {
    if (!_isThroughProgress) return Select(true);
    const Span whole{0, _animationSettings->SelectLevelAnimationDuration};
    // The null result means that the cell is vanishing. Otherwise the closing Select(true)
    // disables the faded icon, restores the colours and starts the pulse.
    if (const Sequence::Pointer reveal = RevealLocker(whole, whole)) reveal->OnComplete(this, [this] { Select(true); });
}

// Needs the padlock parts, since it has no plain way round as SelectAnimate has. The icon ends
// transparent but enabled until the next Select.
void PostcardLevelView::SelectAnimateBatch() {
    const PostcardWalletAnimationSettings& times = *_animationSettings;
    RevealLocker({0, times.BatchSelectLevelHideDuration},
                 {times.BatchSelectLevelShowDelay, times.BatchSelectLevelShowDuration});
}

// Builds one sequence from two spans, each a start and a duration within it. They may overlap, as
// in SelectAnimate, or leave a gap between them.
Sequence::Pointer PostcardLevelView::RevealLocker(Span iconLeaves, Span lockerComes) {
    constexpr float Small = 0.5f;
    StopSelection();
    if (_isHiding) return nullptr;
    _selectionSequence = Sequence::Make()->SetLink(this);
    const auto add = [this](Span span, const Tween::Pointer& tween) {
        _selectionSequence->Insert(span.Start, tween->SetEase(ui::Curves::LateDefault()));
    };
    add(iconLeaves, Tween::FadeTo(_icon, 0, iconLeaves.Duration));
    add(iconLeaves, Tween::FadeTo(_backgroundImage, 0, iconLeaves.Duration));
    add(iconLeaves, Tween::ScaleTo(_icon, Small, iconLeaves.Duration));

    _throughProgress->SetActive(true);
    _lockerRoot->SetScale(Small);
    // The colour comes first, because the loop below then sets the alpha of this image to 0. That
    // keeps the padlock unseen until its span starts, even after a delay.
    _backgroundImageThroughProgress->SetColor(GetDifficultySettings(true).BackgroundColor);
    add(lockerComes, Tween::ScaleTo(_lockerRoot, 1, lockerComes.Duration));
    for (const Ref<Image>& part : {_backgroundImageThroughProgress, _lockerTop, _lockerBase, _shadowImage}) {
        part->SetAlpha(0);
        add(lockerComes, Tween::FadeTo(part, part == _shadowImage ? _shadowAlpha : 1, lockerComes.Duration));
    }
    return _selectionSequence;
}

void PostcardLevelView::DoBlickAnimation() {
    const PostcardWalletAnimationSettings& times = *_animationSettings;
    // Comes before the sprite check, so an older shine ends even if there is no sprite for a new
    // one.
    SafeKill(_blickSequence);
    if (!times.BlickSprite) return;
    const Shine shine = Shine::Create(*_levelAll, *_border, times.BlickSprite, {});
    _blickSequence =
        Sequence::Make()
            ->Append(Tween::AnchoredTo(shine.Band, shine.End, times.BlickAnimationDuration)->SetEase(times.BlickEase))
            ->Insert(times.BlickFadeDelay,
                     Tween::FadeTo(shine.Band, 0, times.BlickFadeDuration)->SetEase(ui::Curves::LateDefault()))
            ->OnKill(shine.Remover())
            ->SetLink(this);
}

// ---- A bought level ----

Tween::Pointer PostcardLevelView::GetLockerSpringUnlockAnimation() {
    // Measured from where the top is now: at y 10 with a height of 12 it goes to 22. A second call
    // after the jump would lift it further.
    const float open = _lockerTop->GetRectangle()->AnchoredPosition().y + _animationSettings->LockerTopJumpHeight;
    return Tween::AnchoredYTo(_lockerTop, open, _animationSettings->LockerTopJumpDuration)
        ->SetEase(ui::Curves::Spring());
}

void PostcardLevelView::AnimateHide(int sortingOrder) {
    StartHiding(0, sortingOrder);
}

void PostcardLevelView::HideWithLockerSpring(int sortingOrder) {
    constexpr float OpenLockIsSeen = 0.6f;
    StartHiding(OpenLockIsSeen, sortingOrder);
    // StartHiding makes the sequence, so it has to run first. The spring starts at 0 and the
    // shrinking at 0.6, when the lock has begun to open.
    _hideSequence->Insert(0, GetLockerSpringUnlockAnimation());
}

void PostcardLevelView::StartHiding(float shrinkAt, int sortingOrder) {
    // Only the pulse is killed. A reveal may run on, but its closing Select(true) finds _isHiding
    // and does nothing more than clean up.
    SafeKill(std::exchange(_selection, nullptr));
    SafeKill(_hideSequence);
    _isHiding = true;
    auto* layer = GetNode()->GetOrAdd<Canvas>();
    layer->SetOverrideSorting(true);
    // With an order of 10 and an addition of 5 the cell is sorted at 14. HideForce removes this
    // canvas.
    layer->SetSortingOrder(sortingOrder + _animationSettings->AdditionalSortingOrder - 1);
    _hideSequence = Sequence::Make()
                        ->InsertCallback(shrinkAt, this, &PostcardLevelView::Uncover)
                        ->Insert(shrinkAt, Tween::ScaleTo(GetNode(), 0, _animationSettings->LockerScaleDuration)
                                               ->SetEase(ui::Curves::LateDefault()))
                        ->OnComplete(this, &PostcardLevelView::HideForce)
                        ->SetLink(this);
}

// The common end of a finished, a stopped and an immediate hide. It may run twice, as the second
// call finds the sequence gone and raises no event. Uncover comes last, so listeners find the
// content already switched off.
void PostcardLevelView::HideForce() {
    StopSelection();
    SafeKill(std::exchange(_hideSequence, nullptr));
    _isHiding = true;
    _levelAll->GetNode()->SetActive(false);
    if (auto* layer = Get<Canvas>()) layer->Destroy();
    Uncover();
}

void PostcardLevelView::TryStopAnimation() {
    SafeKill(_blickSequence);
    if (_isHiding) HideForce();
}

}  // namespace vellicor::postcards
