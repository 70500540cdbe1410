/*
 * Builds the column of cards, keeps its layout in step with what is visible and plays the
 * entrance. UpdateWidgets creates the cards hidden, sorts them and puts spaces between them;
 * ShowWidgetsAnimation slides them in and then runs their isolated animations one after another. A
 * card's change of state leads through OnWidgetStateChanged to UpdateWidgetLayout, but only while
 * _isShown is set. Cards may destroy themselves: _widgets keeps their adapters so that indexes
 * still match the spaces, and Widgets() leaves them out.
 */
#include "liveops/daily/ui/results/DailyChallengeWidgetList.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/extensions/StableSort.h"
#include "engine/Application.h"
#include "engine/ui/Layout.h"
#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/Constants.h"

namespace vellicor::daily {

void DailyChallengeWinScreenDynamicEmptySpace::UpdateHeight(bool hasWidgets) {
    // On other devices, or without cards unless the flag allows it, the height is left untouched.
    // Otherwise a safe area 1000 high with a share of 0.1 gives 100.
    if (!ScreenUtils::IsTablet() || !(hasWidgets || _useDynamicForNoWidgetsLayout)) return;
    Get<LayoutElement>()->SetPreferredHeight(_safeArea->Size().y * _share->Value());
}

void DailyChallengeWinScreenWidgetsDependentLayoutElement::SetHasWidgets(bool hasWidgets) {
    _hasWidgets = hasWidgets;
    (hasWidgets ? _hasWidgetsLayout : _noWidgetsLayout)->Apply(Get<LayoutElement>());
}

// ---- Building ----

void DailyChallengeWidgetList::UpdateWidgets(const std::vector<DailyChallengeWidgetPair>& widgets,
                                             const std::vector<DailyChallengeWidgetPairLegacy>& legacyWidgets) {
    Node* column = _scrollRect->Content()->GetNode();
    bool hasWidgets = false;
    int position = 0;
    for (const DailyChallengeWidgetPair& pair : widgets) {
        // Positions count from 1 in the host's order, before the sorting by priority, and a pair
        // that yields no card still uses one up. The number is written before Create, which passes
        // the data to the card.
        ++position;
        if (pair.Data && pair.Data->AnalyticsData) pair.Data->AnalyticsData->WidgetPosition = position;
        // Unlike ||, this operator always evaluates its right side, so each card is adopted even
        // after one has something to show.
        hasWidgets |= Adopt(DailyChallengeWidgetAdapterBase::Create(pair, column));
    }
    const size_t newerCount = _widgets.size();
    for (const DailyChallengeWidgetPairLegacy& pair : legacyWidgets) {
        hasWidgets |= Adopt(DailyChallengeWidgetAdapterBase::Create(pair, column));
    }
    // There is a space for each card, less one if any older card was added: three newer cards get
    // three spaces, and three newer with two older get four.
    Arrange(_widgets.size() - (_widgets.size() > newerCount ? 1 : 0));
    _isShown = true;
    // The cards are all hidden at this point, so the layout goes by what they said they will show.
    UpdateWidgetLayout(hasWidgets);
}

bool DailyChallengeWidgetList::Adopt(const Widget& widget) {
    if (!widget) return false;
    // The card is asked before it is hidden.
    const bool hasSomethingToShow = widget->GetWidgetStateOnShow();
    // Hiding comes before listening, so it does not set off a layout update.
    widget->Hide();
    widget->Group()->SetAlpha(0);
    widget->StateChanged.Add(this, &DailyChallengeWidgetList::OnWidgetStateChanged);
    if (auto* size = widget->InstanceNode()->Get<LayoutElement>(); size && ScreenUtils::IsTablet()) {
        const Padding& margins = _scrollRect->Content()->Get<LayoutGroup>()->GetPadding();
        size->SetPreferredWidth(Constants::WinScreenTabletWidgetWidth - margins.Left - margins.Right);
        size->SetFlexibleWidth(-1);
    }
    _widgets.push_back(widget);
    return hasSomethingToShow;
}

void DailyChallengeWidgetList::Arrange(size_t spaceCount) {
    // Cards of equal priority keep the order in which they were added, the newer kind before the
    // older.
    StableSortBy(_widgets, [](const Widget& widget) { return widget->Priority; });
    for (const Widget& widget : _widgets) {
        // Each card moves to the end of the column and its space is added behind it, so
        // _emptySpaces[i] belongs to _widgets[i]. Once spaceCount is reached, the remaining cards
        // are only moved.
        widget->InstanceNode()->SetAsLastSibling();
        if (_emptySpaces.size() == spaceCount) continue;
        _emptySpaces.push_back(_emptySpace->Copy(_scrollRect->Content()->GetNode()));
    }
}

// Returns a filtered copy, so callers can go through it while cards change, and do not reach an
// adapter whose card is gone and whose other methods would throw.
std::vector<DailyChallengeWidgetList::Widget> DailyChallengeWidgetList::Widgets() const {
    std::vector<Widget> widgets = _widgets;
    std::erase_if(widgets, [](const Widget& widget) { return !widget->InstanceNode(); });
    return widgets;
}

std::vector<std::string> DailyChallengeWidgetList::Names() const {
    std::vector<std::string> names;
    for (const Widget& widget : Widgets()) names.push_back(widget->InstanceNode()->Name());
    return names;
}

std::vector<CanvasGroup*> DailyChallengeWidgetList::Groups() const {
    std::vector<CanvasGroup*> groups;
    for (const Widget& widget : Widgets()) groups.push_back(widget->Group());
    return groups;
}

// ---- The layout ----

void DailyChallengeWidgetList::OnWidgetStateChanged() {
    // Cards also change state while the whole screen is hiding or coming back, and those changes
    // must not each rebuild the layout.
    if (!_isShown) return;
    bool isAnyVisible = false;
    for (size_t i = 0; i < _widgets.size(); ++i) {
        const Node* card = _widgets[i]->InstanceNode();
        const bool isVisible = card && card->ActiveSelf();
        // The last card may have no space of its own.
        if (i < _emptySpaces.size()) _emptySpaces[i]->SetActive(isVisible);
        isAnyVisible |= isVisible;
    }
    UpdateWidgetLayout(isAnyVisible);
}

void DailyChallengeWidgetList::UpdateWidgetLayout(bool hasWidgets) {
    _hasWidgets = hasWidgets;
    for (const auto& element : _widgetsDependentElements) element->SetHasWidgets(hasWidgets);
    for (const auto& space : _dynamicEmptySpaces) space->UpdateHeight(hasWidgets);
    Rectangle& column = *_scrollRect->Content();
    // Without visible cards the list neither scrolls nor fits its height to its content, and the
    // zero offsets lay the column exactly on its anchors.
    _scrollRect->SetEnabled(hasWidgets);
    column.Get<ContentFitter>()->SetEnabled(hasWidgets);
    if (!hasWidgets) {
        column.SetOffsetMin({});
        column.SetOffsetMax({});
    }
    // Rebuilding at once lets the code that follows, such as the entrance, read settled positions.
    App().GetLayout().RebuildNow(column.GetNode());
}

void DailyChallengeWidgetList::ScrollToTopSoon() {
    InvokeAction(this, WhileAlive(this, [this] { _scrollRect->SetVerticalPosition(1); }), 0);
}

// The safe area has its new size only after the turn's frame.
void DailyChallengeWidgetList::OnOrientationChanged() {
    for (const Widget& widget : Widgets()) widget->OnOrientationChanged();
    ScrollToTopSoon();
    // _hasWidgets is read when the delayed call runs, so a change within these two frames is
    // respected.
    DelayFrames(this, WhileAlive(this, [this] { UpdateWidgetLayout(_hasWidgets); }), 2);
}

// ---- With the screen ----

void DailyChallengeWidgetList::ShowAgain(const std::vector<DailyChallengeWidgetPair>& listed) {
    for (const Widget& widget : Widgets()) {
        widget->Show();
        // The screen's hide animation may have left the group at 0, and the entrance is not played
        // a second time.
        widget->Group()->SetAlpha(1);
        widget->OnScreenShow();
        const auto isThisCard = [&](const auto& pair) { return pair.Data && pair.Data->JexoId == widget->Id; };
        // A card is hidden if the host's list no longer has its id. Cards without an id stay, and
        // an empty list hides nothing.
        if (widget->Id && !listed.empty() && std::ranges::none_of(listed, isThisCard)) widget->Hide();
    }
    // Set only after the loop, so that showing the cards causes one layout update instead of one
    // for each.
    _isShown = true;
    OnWidgetStateChanged();
}

void DailyChallengeWidgetList::HideWithScreen() {
    // The flag, the queue and the final callback are cleared before the entrance is completed. If
    // completing it runs its callbacks, they find nothing left to do.
    _isShown = false;
    _animatedWidgets.clear();
    _onFinallyDone = {};
    // The scroll's end would launch the next card's animation.
    SafeKill(_scrolling);
    if (_entrance) _entrance->Complete();  // the cards must end up in their places
    for (const Widget& widget : Widgets()) {
        widget->Hide();
        widget->OnScreenHide();
    }
}

void DailyChallengeWidgetList::SubscribeWidgets() {
    // Repeated calls are ignored, since both the screen's OnSubscribe and the end of the entrance
    // may come here.
    if (std::exchange(_isSubscribed, true)) return;
    for (const Widget& widget : Widgets()) widget->Subscribe();
}

void DailyChallengeWidgetList::UnsubscribeWidgets() {
    if (!std::exchange(_isSubscribed, false)) return;
    for (const Widget& widget : Widgets()) widget->Unsubscribe();
}

void DailyChallengeWidgetList::WidgetTerminationRequest(const JexoId& id) {
    for (const Widget& widget : Widgets()) widget->OnWidgetTerminationRequest(id);
    // The layout is updated here once all cards have had the request, without relying on their own
    // events.
    OnWidgetStateChanged();
    ScrollToTopSoon();
}

// ---- The entrance ----

void DailyChallengeWidgetList::ShowWidgetsAnimation(EntranceCalls calls) {
    using namespace AnimationConstants;
    _onFinallyDone = std::move(calls.OnFinallyDone);
    const Sequence::Pointer entrance = Sequence::Make()->SetLink(this);
    float start = WinScreenWidgetsShowDelay;
    for (const Widget& widget : Widgets()) {
        widget->Show();
        // The resting place is read first; the card then starts WinScreenWidgetsShowOffset below
        // it and slides up.
        const Vec2 place = widget->ContentParent()->AnchoredPosition();
        entrance->Insert(
            start, Tween::FadeTo(widget->Group(), 1, WinScreenWidgetsFadeDuration)->SetEase(WinScreenWidgetsFadeEase));
        entrance->Insert(start, Tween::AnchoredTo(widget->ContentParent(), place,
                                                  WinScreenWidgetsShowOffset / WinScreenWidgetsShowSpeed)
                                    ->From(place - Vec2{0, WinScreenWidgetsShowOffset})
                                    ->SetEase(WinScreenWidgetsShowEase));
        if (!widget->HasIsolatedAnimation()) continue;
        _animatedWidgets.push_back(widget);
        // Only a card with an isolated animation delays those after it. If the first of three has
        // one, it starts at the initial delay, and the other two start together one pause later.
        start += WinScreenWidgetsShowPauseDuration;
    }
    const auto subscribe = [this, onSubscribe = std::move(calls.OnSubscribe)] {
        if (_isShown) Call(onSubscribe);
    };
    // Without isolated animations OnSubscribe comes just before OnFinallyDone. With them, the
    // first animation is launched and OnSubscribe follows after a delay, without waiting for the
    // rest.
    if (_animatedWidgets.empty()) entrance->AppendCallback(this, subscribe);
    entrance->AppendCallback(this, &DailyChallengeWidgetList::PlayWidgetsIsolatedAnimations);
    if (!_animatedWidgets.empty()) {
        entrance->AppendInterval(WinScreenIsolatedAnimationsSubscribeDelay)->AppendCallback(this, subscribe);
    }
    _entrance = entrance;
}

void DailyChallengeWidgetList::PlayWidgetsIsolatedAnimations() {
    // The end of the chain: each finished animation calls this method again until the queue is
    // empty. The callback is taken out before it is called, so it runs once.
    if (_animatedWidgets.empty()) return Call(std::exchange(_onFinallyDone, {}));
    const Widget widget = _animatedWidgets.front();
    _animatedWidgets.pop_front();

    // A card that has gone meanwhile would never report the end of its animation.
    const auto launch = [this, widget] {
        // Checked again because the card may have vanished or been hidden during the scroll; the
        // chain then moves on to the next one.
        const Node* card = widget->InstanceNode();
        if (!card || !card->Active()) return PlayWidgetsIsolatedAnimations();
        widget->LaunchAnimation(WhileAlive(this, &DailyChallengeWidgetList::PlayWidgetsIsolatedAnimations));
    };
    // Only a card that needs focus is scrolled into view first, and its animation waits for the
    // end of that scroll.
    if (!widget->InstanceNode() || !widget->IsNeedFocusForAnimation()) return launch();
    const float target = GetVerticalNormalizedPositionOnElement(*widget->InstanceNode()->GetRectangle());
    _scrolling = Tween::Value(_scrollRect->Position().y, target, AnimationConstants::WinScreenScrollToWidgetDuration,
                              [this](float position) { _scrollRect->SetVerticalPosition(position); })
                     ->SetEase(AnimationConstants::WinScreenScrollToWidgetEase)
                     ->SetLink(this)
                     ->OnComplete(this, launch);
}

// Returns the position at which the target is as near to the middle of the view as the list allows.
float DailyChallengeWidgetList::GetVerticalNormalizedPositionOnElement(const Rectangle& target) const {
    const Area view = _scrollRect->Viewport()->WorldBounds();
    const float hidden = _scrollRect->Content()->WorldBounds().height - view.height;
    // A list that fits into the view has nothing to scroll, and dividing by zero or less must be
    // avoided, so it stays at the top.
    if (hidden <= 0) return 1;
    // With 20 units hidden and the list at 1, a target 5 below the middle gives 1 - 5 / 20 = 0.75.
    // Targets near either end are clamped to 1 or 0.
    return Clamp01(_scrollRect->Position().y - (view.Center().y - target.WorldBounds().Center().y) / hidden);
}

}  // namespace vellicor::daily
