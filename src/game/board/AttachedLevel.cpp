/*
 * Places and scales the board's container so that the level's picture fits a target rectangle, at
 * once or through an animated sequence. Both ways first store the target, container, size and
 * border, from which the scale is worked out. After the animation, OnLateUpdate holds the
 * container on the target, and the long docking disables the component meanwhile so that the two
 * don't compete. The resize corrector for the level's root runs after each change of place or
 * scale made while docking.
 */
#include "game/board/AttachedLevel.h"

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutGroup.h"
#include "game/board/GameField.h"
#include "game/win/LevelBorderBase.h"
#include "ui/controls/Curves.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::game {

namespace {

constexpr float Duration = 0.7f, DurationShort = 0.6f, ShortStartScale = 0.6f;
// Compared with a squared length, so it stands for a distance of 0.00001 and saves a square root.
constexpr float SamePlace = 1e-10f;  // squared distance

// Brings the screen's places up to date before the frame's own layout does.
void FinishLayout(const Rectangle& target) {
    // The safe area is applied before the rebuilds, so that they work with its current borders.
    // Without this, Attach would measure the target as it stood before the layout.
    auto* safeArea = target.GetNode()->GetInParents<ui::SafeAreaBase>();
    if (safeArea) safeArea->Apply();
    if (auto* group = target.GetNode()->GetInParents<LayoutGroup>()) App().GetLayout().RebuildNow(group->GetNode());
    if (safeArea) App().GetLayout().RebuildNow(safeArea->GetNode());
}

}  // namespace

void AttachedLevel::Keep(Rectangle* target, GameField& gameField, Vec3 levelSize,
                         std::shared_ptr<IWinBorder> winBorder) {
    // This must run before FitScale or PutOnTarget, which read these fields without checking them.
    _target = target;
    _levelParent = gameField.LevelContainer();
    _unscaledLevelSize = levelSize;
    _winBorder = std::move(winBorder);
}

// Of the container, so that the whole picture fits into the target, which may stand in a mirrored window.
float AttachedLevel::FitScale() const {
    const Vec2 size = _target->Size();
    const Vec3 scale = _target->GetNode()->WorldScale();
    // The smaller ratio wins, so neither side sticks out. A target of 400 by 300 at scale 1 and a
    // level of 800 by 400 give 0.5 and 0.75, and so 0.5. A mirrored scale of -1 gives the same
    // result through abs. The level's size must not contain a zero.
    return std::min(size.x * std::abs(scale.x) / _unscaledLevelSize.x,
                    size.y * std::abs(scale.y) / _unscaledLevelSize.y);
}

void AttachedLevel::PutOnTarget() {
    _levelParent->SetWorldPosition(_target->GetNode()->WorldPosition());
}

void AttachedLevel::InstantAttach(Rectangle* target, GameField& gameField, Vec3 unscaledLevelSize,
                                  LevelBorderBase* levelBorder, std::shared_ptr<IWinBorder> winBorder) {
    // The local copy keeps the sequence alive while its completion handler clears the field. It
    // has to complete before Keep, because that handler still works with the earlier border.
    if (const auto docking = _firstDockingSequence) docking->Complete();  // or it would go on to the size of before
    Keep(target, gameField, unscaledLevelSize, std::move(winBorder));
    _levelBorder = levelBorder;
    if (auto* safeArea = target->GetNode()->GetInParents<ui::SafeAreaBase>(false)) safeArea->Apply();
    const Vec3 rootScale = GetNode()->WorldScale();
    const Area area = target->Local();
    const Vec2 middle = area.Center();
    _levelParent->SetWorldPosition(target->GetNode()->ToWorld({middle.x, middle.y, 0}));
    _levelParent->SetScale(FitScale());
    // Both borders take their size from the level, so they are updated only after the container
    // has its new scale.
    if (_levelBorder) _levelBorder->UpdateSize();
    if (_winBorder) _winBorder->UpdateSize();

    const Area place = target->WorldBounds();
    const float levelHeight = _unscaledLevelSize.y * _levelParent->WorldScale().y;
    const Vec3 root = GetNode()->WorldPosition();
    // The root goes half the level's scaled height below the middle of the target. With the middle
    // at 5 and a height of 4 it lands at 3, and its x and z stay.
    GetNode()->SetWorldPosition({root.x, place.Center().y - levelHeight / 2, root.z});
    _levelResizeCorrector.emplace(GetNode(), rootScale);
    _levelResizeCorrector->Correct();
}

void AttachedLevel::Attach(Rectangle* target, GameField& gameField, Vec3 unscaledLevelSize,
                           std::shared_ptr<IWinBorder> winBorder, bool shortAnimation, Action onEnd) {
    // The layout has to be finished first, because the docking sequences read the final scale
    // once, when they are built.
    FinishLayout(*target);
    _levelResizeCorrector.emplace(GetNode(), GetNode()->WorldScale());
    Keep(target, gameField, unscaledLevelSize, std::move(winBorder));
    // An earlier docking is stopped here, or two sequences would move the same container.
    SafeKill(_firstDockingSequence);
    _firstDockingSequence = shortAnimation ? MakeShortDocking() : MakeDocking();
    _firstDockingSequence->SetLink(GetNode())->OnComplete(this, [this, onEnd = std::move(onEnd)] {
        _levelParent->SetActive(true);
        SetEnabled(true);
        if (_winBorder) _winBorder->DisableAutoResize();
        // The field is cleared before onEnd, so that a new Attach started from there keeps its own
        // sequence. The component is already enabled by then and follows the target.
        _firstDockingSequence = nullptr;
        Call(onEnd);
    });
}

std::shared_ptr<Sequence> AttachedLevel::MakeDocking() {
    const Ref<Node> target = _target->GetNode();
    auto docking = Sequence::Make();
    docking->AppendCallback(this, [this] {
        // While disabled, OnLateUpdate can't put the container straight onto the target and cut
        // the way short. The start position is read when the sequence begins, not when it is
        // built.
        SetEnabled(false);
        if (_winBorder) _winBorder->EnableAutoResize();
        _dockingStartPosition = _levelParent->WorldPosition();
    });
    docking->Append(Tween::ScaleTo(GetNode(), 1, Duration)->SetEase(Ease::OutCubic));
    auto follow = [this, target](float progress) {
        if (!_levelParent || !target) return;
        const float way = std::clamp(progress, 0.0f, 1.0f);
        // The target's position is read at each step, so the container also arrives at a target
        // that moves. From 0 to a target at 10, a progress of 0.25 gives 2.5, and if the target
        // has moved to 20, it gives 5.
        _levelParent->SetWorldPosition(Lerp(_dockingStartPosition, target->WorldPosition(), way));
    };
    docking->Join(Tween::Value(0.0f, 1.0f, Duration, follow)->SetEase(Ease::OutCubic));
    docking->Join(Tween::ScaleTo(_levelParent, FitScale(), Duration)->SetEase(Ease::OutCubic));
    // A frame that isn't there yet comes by itself.
    if (_winBorder && _winBorder->GetSpriteRenderer() && _winBorder->GetSpriteRenderer()->Enabled()) {
        docking->Join(Tween::FadeTo(_winBorder->GetSpriteRenderer(), 1, Duration)->SetEase(Ease::OutCirc));
    }
    return docking->OnUpdate(this, &AttachedLevel::CorrectConstraints);
}

// The short docking doesn't travel. It keeps the container on the target at each update and only
// lets it grow.
std::shared_ptr<Sequence> AttachedLevel::MakeShortDocking() {
    const Curve& curve = ui::Curves::FastOvershoot();
    const float scale = FitScale();
    _levelParent->SetScale(scale * ShortStartScale);
    auto docking = Sequence::Make();
    docking->AppendCallback(this, [this] {
        if (_winBorder) _winBorder->EnableAutoResize();
        _levelParent->SetScale(0);
        PutOnTarget();
    });
    // With a fitting scale of 0.5 the container grows from 0.3 to 0.5, along a curve that may pass
    // the end value on its way. The node is captured by itself and checked, since it can disappear
    // before the tween ends.
    docking->Append(Tween::Value(scale * ShortStartScale, scale, DurationShort, [parent = _levelParent](float value) {
                        if (parent) parent->SetScale(value);
                    })->SetEase(curve));
    return docking->OnUpdate(this, [this] {
        if (_target && _levelParent) PutOnTarget();
        CorrectConstraints();
    });
}

void AttachedLevel::OnLateUpdate() {
    // The exchange stands first, so the request to skip is used up by this one call even when
    // nothing is attached.
    if (std::exchange(_needSkipOneFrame, false) || !_levelParent || !_target) return;
    const Vec3 way = _levelParent->WorldPosition() - _target->GetNode()->WorldPosition();
    if (Dot(way, way) >= SamePlace) PutOnTarget();
}

void AttachedLevel::ForceUpdateInEndOfFrame() {
    // On an inactive node nothing is scheduled, and the call has no later effect.
    if (GetNode()->Active()) StartRoutine(UpdateInEndOfFrame());
}

Routine AttachedLevel::UpdateInEndOfFrame() {
    co_await EndOfFrame();
    // Completing runs the handler, including onEnd, and the copy keeps the sequence alive through
    // it. The placing comes afterwards, because the docking ends at a scale measured before this
    // frame's layout.
    if (const auto docking = _firstDockingSequence) docking->Complete();
    // The container or the target may have gone while the routine was waiting.
    if (!_levelParent || !_target) co_return;
    PutOnTarget();
    _levelParent->SetScale(FitScale());
    CorrectConstraints();
    if (_winBorder) _winBorder->UpdateSize();
}

void AttachedLevel::CorrectConstraints() {
    // There is no corrector before the first attach, and the call then does nothing.
    if (_levelResizeCorrector) _levelResizeCorrector->Correct();
}

void AttachedLevel::OnDestroyed() {
    // The sequence's callbacks use this component, so it must not outlive it.
    SafeKill(_firstDockingSequence);
}

}  // namespace vellicor::game
