/*
 * Plays the flight as a coroutine: the star and the hole are put in place, the hole grows, the
 * star flies to its day, and Complete removes both and lets the day show its progress. Complete
 * may also be called from outside at any stage. The date in _date marks a flight as unfinished, so
 * Play checks it after waiting, and whichever call comes first does the work.
 */
#include "liveops/daily/ui/calendar/DailyChallengeStarFlight.h"

#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeSoundController.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"

namespace vellicor::daily {

Routine DailyChallengeStarFlight::Play(DateTime date, std::optional<Corners> start) {
    _date = date;
    if (start && PageOfDay()) {
        Service<DailyChallengeSoundController>().PlaySound(DailyChallengeSoundType::StarFlyAnimation);
        PutAtStart(*start);
        co_await EndOfFrame();
        // Complete may have run during the wait, and then the star and the hole are already gone.
        if (!_date) co_return;
        Reveal();
        co_await _tween->Ended();
        // Looked up again, since the focus may have moved during the reveal; the result is also
        // null once Complete has cleared the date.
        if (const DailyChallengeCalendarMonthBehaviour* page = PageOfDay()) {
            FlyTo(page->GetDayCorners(date));
            co_await _tween->Ended();
        }
    }
    Complete();
}

DailyChallengeCalendarMonthBehaviour* DailyChallengeStarFlight::PageOfDay() const {
    DailyChallengeCalendarMonthBehaviour* page = _pager->FocusedPage();
    return _date && page && page->Month().MonthDate == GetMonthDate(*_date) ? page : nullptr;
}

void DailyChallengeStarFlight::PutAtStart(const Corners& start) {
    const bool showsPictures = Service<DailyChallengeController>().UseCustomImageForDays();
    _hole = _maskTemplate.Get()->Instantiate<Rectangle>(GetNode());
    _star = (showsPictures ? _pictureTemplate : _starTemplate).Get()->Instantiate<Image>(GetNode());
    DailyChallengeUiUtils::SetRectByCorners(start, *_star->GetRectangle(), *GetRectangle());
    DailyChallengeUiUtils::SetRectByCorners(start, *_hole, *GetRectangle());
    // A star 100 wide gets a hole 90 wide, so the star hides the hole's edge at first.
    _hole->SetSizeDelta(_hole->SizeDelta() * 0.9f);

    const auto previews = DailyChallengeContext::GetInstance<IDailyChallengeLevelPreviewProvider>();
    if (!showsPictures || !previews) return;
    // The picture may come after the flight is over, so the callback holds its own reference and
    // checks it.
    previews->GetWinScreenLevelPreview(*_date, [star = _star](const std::shared_ptr<Sprite>& picture) {
        if (star && picture) star->SetSprite(picture);
    });
}

void DailyChallengeStarFlight::Reveal() {
    // Based on the rectangle's diagonal: for 600 by 800 and a hole 90 high, the side is (1000 +
    // 90) * 1.2 = 1308.
    const float side = (GetRectangle()->Size().Length() + _hole->Size().y) * 1.2f;
    _tween = Tween::SizeTo(_hole, {side, side}, AnimationConstants::StarFlyBackResizeDuration)
                 ->SetEase(AnimationConstants::StarFlyBackResizeEase)
                 ->OnComplete(this, [this] { _hole->GetNode()->SetActive(false); });
}

// The star rises a little, and then drops into the day, shrinking all the way.
void DailyChallengeStarFlight::FlyTo(const Corners& day) {
    using namespace AnimationConstants;
    const Rectangle& star = *_star->GetRectangle();
    const Area target = DailyChallengeUiUtils::AreaOfCorners(day, *GetRectangle());
    // The rise is half the star's height: from y = 200, a star 100 high goes up to 250.
    const Vec2 top = star.AnchoredPosition() + Vec2{0, star.Size().y / 2};
    const float seconds = StarFlyMiddleAnimationDuration + StarFlyAnimationDuration;
    _tween =
        Sequence::Make()
            ->Append(Tween::AnchoredTo(_star, top, StarFlyMiddleAnimationDuration)->SetEase(StarFlyMiddleAnimationEase))
            ->Append(Tween::AnchoredTo(_star, target.Center(), StarFlyAnimationDuration)->SetEase(StarFlyAnimationEase))
            ->Insert(0, Tween::SizeTo(_star, target.Size(), seconds)->SetEase(StarFlyAnimationEase));
}

// The day must show its star later even if its page is not on screen now.
void DailyChallengeStarFlight::Complete() {
    if (!_date) return;
    // Must be found before the date is cleared, because PageOfDay returns null without one.
    DailyChallengeCalendarMonthBehaviour* page = PageOfDay();
    const DateTime date = *std::exchange(_date, std::nullopt);
    SafeKill(_tween);
    if (_star) _star->GetNode()->Destroy();
    if (_hole) _hole->GetNode()->Destroy();

    const auto release = [&](const DailyChallengeCalendarMonthData& month) {
        // Days are numbered from 1 and records from 0, so the 15th is at index 14.
        if (month.MonthDate == GetMonthDate(date)) month.Days.at(date.Day() - 1)->IgnoreProgressForAnimation = false;
    };
    for (const auto& month : Service<DailyChallengeCalendarDataController>().GetMonthsData()) release(*month);
    if (!page) return;
    release(page->Month());  // it may be of an earlier set of records
    page->UpdateDays();
}

}  // namespace vellicor::daily
