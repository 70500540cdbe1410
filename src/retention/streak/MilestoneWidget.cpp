/*
 * Builds the row of seven days and fills today's mark. Init creates one item per day from the
 * circle or star template and leaves today unfilled; PlayAnimation later fills it. Init must
 * therefore run first, as it sets both _items and _today.
 */
#include "retention/streak/MilestoneWidget.h"

#include <algorithm>
#include <array>

#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"

namespace vellicor::retention {

void MilestoneItem::Init(bool isFull, bool isDayActive, const std::string& dayKey) {
    _fullImage->GetNode()->SetActive(isFull);
    _dayText->SetKey(dayKey);
    _dayText->Get<Text>()->SetColor(isDayActive ? _activeDayColor : _inactiveDayColor);
}

// The image is made clear before it is activated, so it does not flash at full opacity. The
// current scale is taken as the resting one, so a call in the middle of the growth would end too
// small.
void MilestoneItem::PlayFillAnimation(float delay) {
    _fullImage->SetAlpha(0);
    _fullImage->GetNode()->SetActive(true);
    const Vec3 scale = _fullImage->GetNode()->Scale();  // its check is mirrored back where the window is mirrored
    _fullImage->GetNode()->SetScale(scale * 0.6f);
    Sequence::Make()
        ->Insert(delay, Tween::FadeTo(_fullImage, 1, 0.3f))
        ->Insert(delay, Tween::ScaleTo(_fullImage, scale, 0.5f)->SetEase(CreateCurve(0.47f, 1.67f, 0.6f, 1.67f)))
        ->SetLink(this);
}

void MilestoneWidget::Init(const MilestoneWidgetConfig& config) {
    static constexpr std::array WeekdayKeys{"days_short_su", "days_short_mo", "days_short_tu", "days_short_we",
                                            "days_short_th", "days_short_fr", "days_short_sa"};
    // A second Init replaces the old row instead of adding to it.
    for (const Ref<MilestoneItem>& old : std::exchange(_items, {})) old->GetNode()->Destroy();
    _today = config.AnimatedDayIndex;
    for (int day = 0; day < config.TotalDays; ++day) {
        const bool isStar = std::ranges::count(config.StarIndexes, day) > 0;
        auto* item = (isStar ? _starTemplate : _circleTemplate)->Instantiate<MilestoneItem>(_container.Get());
        // With _today at 2, days 0 and 1 are full, day 2 has the active colour but no fill, and
        // later days are inactive. The remainder wraps the week: a start on Thursday (4) makes day
        // 3 (3 + 4) % 7 = 0, Sunday.
        item->Init(day < _today, day <= _today, WeekdayKeys[(day + config.StartDayOfWeek) % 7]);
        _items.emplace_back(item);
    }
    // There are six gaps between seven days, so index 2 fills 2/6 of the line and index 6 fills it
    // all.
    _progressLine->SetFillAmount(static_cast<float>(_today) / static_cast<float>(config.TotalDays - 1));
}

void MilestoneWidget::PlayAnimation(float delay) {
    _items.at(_today)->PlayFillAnimation(delay);
}

}  // namespace vellicor::retention
