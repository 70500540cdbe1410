/*
 * Places the wallet on the screen and flies its currency into the steps. Configure must run before
 * DoSpendAnimation, which reads the settings without a check. DoSpendAnimation starts the flight
 * through Fly, lets the shown balance fall alongside, and reports the arrival. PathOf, TargetOf
 * and ExtraPoint supply each fly's route, its target and the tablet's extra points.
 */
#include "liveops/events/preparation/screen/PreparationEventScreenUiWallet.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "engine/Node.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::preparation {

void PreparationEventScreenUiWallet::Configure(std::shared_ptr<Sprite> currencyIcon,
                                               std::shared_ptr<const Settings> settings) {
    _icon->SetSprite(std::move(currencyIcon));
    _settings = std::move(settings);
    // These are copies, so a later change in the settings reaches them only through another
    // Configure.
    CreationDelay = _settings->CreationDelay;
    CreationFlyDuration = _settings->CreationFlyDuration;
    FlyDelay = _settings->FlyDelay;
    FlyDuration = _settings->FlyDuration;
    FlyScaleDelay = _settings->FlyScaleDelay;
    FlyScaleDuration = _settings->FlyScaleDuration;
    FlyTargetScale = _settings->FlyTargetScale;
    FlyFadeDelay = _settings->FlyFadeDelay;
    FlyFadeDuration = _settings->FlyFadeDuration;
    ExtrasFadeDuration = _settings->FlyAdditionalFadeDuration;
    ExtrasDelay = 0;

    const Vec4 ease = _settings->FlyStepEaseParams;
    PathEase = CreateCurve(ease.x, ease.y, ease.z, ease.w);
    ScaleEase = CreateCurve(0.6f, -0.5f, 0.85f, 1);
    DefaultCurve = ui::Curves::Default();
    PlaceInParent();
}

void PreparationEventScreenUiWallet::PlaceInParent() {
    // A turn of the screen can call this before Configure has supplied any settings.
    if (!_settings) return;
    const float height = GetNode()->Parent()->GetRectangle()->Size().y;
    const float distance = _settings->DynamicConfiguratorSettings.DistanceFromTop(height, ScreenUtils::IsTablet());
    // The distance counts downwards while y grows upwards, hence the minus.
    GetRectangle()->SetAnchoredPosition({0, -distance});
}

Sequence::Pointer PreparationEventScreenUiWallet::DoSpendAnimation(const Spending& spending, Action onArrived) {
    Ref(Get<Canvas>())->SetSortingOrder(spending.SortingOrder + _settings->AdditionalSortingOrder);
    const Flight flight = Fly({.Amount = spending.Amount,
                               .Source = _icon,
                               .Targets = spending.Targets,
                               .IsBatch = spending.PaysSeveralSteps,
                               .IsMirrored = spending.IsMirrored,
                               .Picture = _settings->CurrencyFlyIcon});
    // The final balance already lacks the amount. With 30 left after spending 20, the counter runs
    // from 50 down to 30.
    CountDown(*flight.Whole, spending.FinalBalance + spending.Amount, spending.FinalBalance,
              [this](uint32_t balance) { SetValue(balance); });
    // The call is placed at the landing time and does not wait for the rest of the sequence.
    return flight.Whole->InsertCallback(flight.StageStart + FlyDuration + FlyDelay, std::move(onArrived));
}

// A fly loops over a top corner of its place, and then swoops down on its target.
std::vector<Vec3> PreparationEventScreenUiWallet::PathOf(const Leg& leg) const {
    constexpr size_t TopLeft = 1, TopRight = 2;
    const bool isRightOfTarget = _pill->GetNode()->WorldPosition().x > leg.Target.x;
    // A plain fly takes the corner away from its target. Being mirrored or being an extra each
    // swaps the side, so a mirrored extra flies like a plain one.
    const bool takesRight = isRightOfTarget != (leg.IsMirrored != leg.IsExtra);
    const Vec3 from = leg.From.GetNode()->WorldPosition(), to = leg.Target;
    const Vec3 corner = leg.From.WorldCorners()[takesRight ? TopRight : TopLeft];
    // Two groups of three points: the first lies between the start and the corner, the second
    // opens with the target. From (0, 0) with a corner at (4, 8), the first group is (2, 4), (1,
    // 1) and (4.1, 8.2).
    return {(from + corner) / 2,          {from.x + (corner.x - from.x) / 4, from.y + (corner.y - from.y) / 8, from.z},
            corner + Vec3(0.1f, 0.2f, 0), to,
            corner - Vec3(0.5f, 1, 0),    {to.x - 1, to.y + 0.375f * (corner.y - to.y), to.z}};
}

size_t PreparationEventScreenUiWallet::TargetOf(size_t fly, size_t targets) const {
    constexpr size_t FliesOfTheFirst = 5;
    if (targets >= 3) return SpendFlight::TargetOf(fly, targets);
    // Of two targets, the first gets flies 0 to 4 and the second the rest. With one target both
    // branches give 0. There must be at least one, as the subtraction is unsigned.
    return fly < FliesOfTheFirst ? 0 : targets - 1;
}

const events::SpendFlight::FlyPoint* PreparationEventScreenUiWallet::ExtraPoint(size_t index) const {
    if (!ScreenUtils::IsTablet() || Extras().empty()) return nullptr;
    // An index past the end reuses the last point: with three points, index 5 gives the one at 2.
    return &Extras()[std::min(index, Extras().size() - 1)];
}

}  // namespace vellicor::preparation
