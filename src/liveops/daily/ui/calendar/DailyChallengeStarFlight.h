#pragma once

#include "engine/assets/AssetLink.h"
#include "liveops/daily/ui/calendar/DailyChallengeMonthPager.h"

namespace vellicor::daily {

// Brings the star of a solved level into its day. The calendar appears behind the star, through a hole that grows in a
// cover. This component's rectangle fills the screen.
class DailyChallengeStarFlight : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeStarFlight, Component>();
        fields("pager", &DailyChallengeStarFlight::_pager);
        fields("star", &DailyChallengeStarFlight::_starTemplate);
        fields("picture", &DailyChallengeStarFlight::_pictureTemplate);
        fields("mask", &DailyChallengeStarFlight::_maskTemplate);
    }

    // Without a start the day gets its star at once.
    Routine Play(DateTime date, std::optional<Corners> start);
    // Puts the star into its day, however far the flight has come.
    void Complete();

private:
    DailyChallengeCalendarMonthBehaviour* PageOfDay() const;  // returns null if that month is not in focus
    void PutAtStart(const Corners& start);
    void Reveal();
    void FlyTo(const Corners& day);

    Ref<DailyChallengeMonthPager> _pager;
    AssetLink<Template> _starTemplate, _pictureTemplate, _maskTemplate;

    std::optional<DateTime> _date;  // the day that waits for its star
    Ref<Image> _star;
    Ref<Rectangle> _hole;
    Tween::Pointer _tween;
};

}  // namespace vellicor::daily
