/*
 * Animates a single reward from its pop-up to its counter, and supplies the rows and the counters
 * that this needs. The item leads: it prepares the counter, shows it alongside itself, rises,
 * flies to the counter's icon and then lets the amount change. It knows the counter only through
 * ICurrencyAnimationTarget, so one in the header and a ShopPurchaseTargetView are handled alike.
 * The container only places the items, and the window decides their delays.
 */
#include "economy/ui/animation/ShopPurchaseViews.h"

#include "core/threading/FrameTask.h"
#include "economy/ui/header/StoreCurrencyFormatter.h"
#include "economy/ui/parts/ShopTools.h"
#include "engine/tween/Sequence.h"

namespace vellicor::economy {

namespace {

constexpr float RiseDuration = 0.45f, RiseHeight = 77;
constexpr float FlyDuration = 0.55f;
constexpr float CountDuration = 0.2f;

// It first moves away from its end.
const Curve& InverseJump() {
    static const Curve curve = CreateCurve(0.6f, -1, 0.85f, 1);
    return curve;
}

const Curve& CoinsFlyEaseX() {
    static const Curve curve = CreateCurve(0.85f, 1, 0.6f, -1);
    return curve;
}

// Shared by items and counters. It sets no start values, so the caller has to: an item starts at
// scale 0.5, a counter at 0. The fade is over after 0.1 s, the whole sequence after 0.75 s.
Sequence::Pointer PopUp(CanvasGroup& group) {
    return Sequence::Make()
        ->Append(Tween::FadeTo(&group, 1, 0.1f))
        ->Join(Tween::ScaleTo(group.GetNode(), 1, 0.75f)->SetEase(Ease::OutElastic, 1, -0.3))
        ->SetLink(&group);
}

}  // namespace

// ---- The item ----

Routine ShopPurchaseItemView::Animate(Reward reward) {
    ICurrencyAnimationTarget& target = *reward.Target;  // it lives as long as the window
    _amountText->SetText("+" + StoreCurrencyFormatter::Format(reward.RewardAmount));
    GetNode()->SetScale(0.5f);
    // The counter is put back to the amount before the purchase while it can't be seen yet. With a
    // start of 100 and a reward of 50 the item reads +50, and the counter goes from 100 to 150 on
    // landing.
    target.SetAmount(reward.StartAmount);
    target.PrepareShow();

    co_await FrameTask::Delay(reward.Delay);
    // Started here but awaited only after the pop-up, so item and counter appear at the same time
    // and the slower of the two holds up the rest.
    const Tween::Pointer targetShow = target.AnimateShow();
    co_await FrameTask::Ended(PopUp(*_rootGroup));
    co_await FrameTask::Ended(targetShow);
    co_await FrameTask::Delay(reward.StayDelay);
    co_await FrameTask::Ended(AnimateRise());
    // The same delay again: items that have risen together now leave one after another.
    co_await FrameTask::Delay(reward.Delay);
    co_await FrameTask::Ended(AnimateFly(target.Target()));

    PlayCoinsSound();
    const int endAmount = reward.StartAmount + reward.RewardAmount;
    // A reward of 1 has no amounts in between to count through, so the counter is set directly.
    if (reward.RewardAmount <= 1) {
        target.SetAmount(endAmount);
    } else {
        target.AnimateAmount(reward.StartAmount, endAmount, CountDuration);
    }
    // The counting isn't awaited, so this is called when the icon lands and not when the counter
    // has reached its end.
    Call(reward.OnComplete);
    _rootGroup->SetAlpha(0);
}

Tween::Pointer ShopPurchaseItemView::AnimateRise() {
    // The amount fades while the icon grows, so only the icon is left to fly. The height is
    // relative: 77 up from wherever the row has placed the item.
    return Sequence::Make()
        ->Append(Tween::FadeTo(_textGroup, 0, RiseDuration))
        ->Join(Tween::ScaleTo(_textGroup->GetNode(), 0.5f, RiseDuration))
        ->Join(Tween::ScaleTo(_iconGroup, 1.3f, RiseDuration))
        ->Join(Tween::AnchoredYTo(_rootGroup->GetNode(), RiseHeight, RiseDuration)->SetRelative())
        ->SetLink(this);
}

Tween::Pointer ShopPurchaseItemView::AnimateFly(const Rectangle& target) {
    // The counter may sit under another parent, so its position is brought into the space in which
    // the icon moves. It is measured when the flight starts, after the rise. X and y use different
    // curves below, which bends the path instead of drawing a straight line.
    const Vec3 end = _iconGroup->Parent()->ToLocal(target.GetNode()->WorldPosition());
    return Sequence::Make()
        ->Append(Tween::FadeTo(_iconBackground, 0, FlyDuration)->SetEase(InverseJump()))
        ->Join(Tween::ScaleTo(_iconGroup, 0.57f, FlyDuration)->SetEase(InverseJump()))
        ->Join(Tween::MoveXTo(_iconGroup, end.x, FlyDuration)->SetEase(CoinsFlyEaseX()))
        ->Join(Tween::MoveYTo(_iconGroup, end.y, FlyDuration)->SetEase(InverseJump()))
        ->SetLink(this);
}

// ---- The container ----

ShopPurchaseItemView* ShopPurchaseItemViewContainer::InsertItemView(const Template& item) {
    const int count = static_cast<int>(_items.size());
    // With 3 items per row, the first three go into the first row, the next three into the second,
    // and a seventh throws before anything is created.
    if (count >= 2 * _itemsPerRow) throw std::length_error("All containers are full");
    Node* row = (count < _itemsPerRow ? _firstRow : _secondRow).Get();
    row->SetActive(true);
    _items.emplace_back(item.Instantiate(row));
    // The list keeps the root of each instance for ClearAll, while the view may sit on a node
    // below that root.
    return _items.back()->GetInChildren<ShopPurchaseItemView>(true);
}

void ShopPurchaseItemViewContainer::ClearAll() {
    // Emptying the list makes the next insert start in the first row again.
    for (const Ref<Node>& item : std::exchange(_items, {})) item->Destroy();
}

// ---- The target ----

void ShopPurchaseTargetView::AnimateAmount(int from, int to, float time) {
    // The callback holds this component, so the tween is linked to it and shouldn't outlive it.
    Tween::Value(from, to, time, [this](int amount) { SetAmount(amount); })->SetLink(this);
}

void ShopPurchaseTargetView::PrepareShow() {
    // Hide switched the node off, so it has to be active again before it can pop up. Scale and
    // alpha 0 are the values from which PopUp starts.
    GetNode()->SetActive(true);
    GetNode()->SetScale(0);
    _canvasGroup->SetAlpha(0);
}

Tween::Pointer ShopPurchaseTargetView::AnimateShow() {
    return PopUp(*_canvasGroup);
}

Tween::Pointer ShopPurchaseTargetView::AnimateHide() {
    return Sequence::Make()
        ->Append(Tween::FadeTo(_canvasGroup, 0, 0.3f)->SetEase(InverseJump()))
        ->Join(Tween::ScaleTo(GetNode(), 0, 0.3f)->SetEase(InverseJump()))
        ->SetLink(this);
}

}  // namespace vellicor::economy
