/*
 * Sizes the scenery behind the calendar to the page layout, crossfades between season landscapes
 * and fades two groups of flares. The three kinds of fade keep their own tween, so a new fade
 * replaces the running one of its kind and leaves the others alone. Season views are created on
 * first use and then kept, hidden, for reuse.
 */
#include "liveops/daily/ui/calendar/DailyChallengeCalendarBackdrop.h"

#include "liveops/daily/AnimationConstants.h"

namespace vellicor::daily {

namespace {

Tween::Pointer FadeFlare(const Ref<CanvasGroup>& flare, float alpha) {
    return Tween::FadeTo(flare, alpha, AnimationConstants::CalendarPagesMovingTweenDuration)
        ->SetEase(AnimationConstants::CalendarFlaresEase);
}

}  // namespace

void DailyChallengeCalendarBackdrop::OnCreated() {
    // These alphas must be read before a fade changes them: FadeDynamicFlares uses them, by the
    // same index, as the level to return to.
    for (const Ref<CanvasGroup>& flare : _dynamicFlares) _dynamicFlaresDefaultValues.push_back(flare->Alpha());
}

void DailyChallengeCalendarBackdrop::Fit(const DailyChallengePageLayout& layout) {
    for (const Ref<Rectangle>& rect : _topRects) rect->SetSizeDelta({0, layout.TopContentSize});
    for (const Ref<Rectangle>& rect : _bottomRects) rect->SetSizeDelta({0, layout.BottomContentSize});
    for (const auto& [rect, multiplier] : _decorations) {
        rect->SetSizeDelta(Vec2{multiplier, multiplier} * layout.TopContentSize);
    }
}

void DailyChallengeCalendarBackdrop::ShowSeason(const DateTime& month) {
    // The remainder brings December next to January: 12, 1 and 2 give 0, 3 to 5 give 1, and 9 to
    // 11 give 3.
    const int season = month.Month() % 12 / 3;
    if (season == _season) return;
    SafeKill(_seasonFade, true);
    // The season is below zero at the start and after the component was disabled, and then there
    // is nothing to fade from.
    const bool isFirst = std::exchange(_season, season) < 0;
    Ref<CanvasGroup>& view = _seasonViews[season];
    if (!view) view = _seasons.at(season).Get()->Instantiate<CanvasGroup>(_seasonParent.Get());
    view->GetNode()->SetActive(true);
    // The new view fades in on top of the old one, which stays active until HideOtherSeasons runs
    // at the end.
    view->GetNode()->SetAsLastSibling();
    if (isFirst) return HideOtherSeasons();
    _seasonFade = FadeFlare(view, 1)->From(0.f)->OnComplete(this, &DailyChallengeCalendarBackdrop::HideOtherSeasons);
}

void DailyChallengeCalendarBackdrop::HideOtherSeasons() {
    for (int season = 0; season < std::ssize(_seasonViews); ++season) {
        if (_seasonViews[season]) _seasonViews[season]->GetNode()->SetActive(season == _season);
    }
}

void DailyChallengeCalendarBackdrop::FadeBackFlares(bool isCupWon) {
    const float alpha = isCupWon ? AnimationConstants::CalendarFlaresForUnlockedMonths
                                 : AnimationConstants::CalendarFlaresForLockedMonths;
    const Sequence::Pointer sequence = Sequence::Make();
    for (const Ref<CanvasGroup>& flare : _flares) sequence->Join(FadeFlare(flare, alpha));
    SafeKill(std::exchange(_backFade, sequence));
}

void DailyChallengeCalendarBackdrop::FadeDynamicFlares(bool isCupShown) {
    const Sequence::Pointer sequence = Sequence::Make();
    for (size_t i = 0; i < _dynamicFlares.size(); ++i) {
        sequence->Join(FadeFlare(_dynamicFlares[i], isCupShown ? _dynamicFlaresDefaultValues[i] : 0));
    }
    SafeKill(std::exchange(_dynamicFade, sequence));
}

}  // namespace vellicor::daily
