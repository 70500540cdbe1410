#pragma once

#include "engine/animation/Animator.h"
#include "engine/tween/Curve.h"
#include "liveops/events/kit/ui/EventCountdown.h"

// Small parts for the templates of cards and wallets that bring their own. The shipped event needs none of them.
namespace vellicor::teamgoal {

// Runs the EventCountdown on its node for a card of the win screen. An event that is over has no time left to show, but
// one that is won while the card shows lets it run on.
class TeamGoalWinScreenWidgetTimer : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TeamGoalWinScreenWidgetTimer, Component>(); }

    void Initialize(events::KitEvent& event) { _event = &event; }
    void OnShow();
    void OnHide() { Countdown().OnHide(); }

private:
    events::EventCountdown& Countdown() const { return *Ref(Get<events::EventCountdown>()); }

    Ref<events::KitEvent> _event;
};

// Puts the text of a locked card, on whose node it is, at a distance from the card's lower edge.
class WidgetLockedTextFixer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetLockedTextFixer, Component>();
        fields("bottomOffset", &WidgetLockedTextFixer::BottomOffset);
    }

    int BottomOffset = 0;

    void OnStarted() override;
};

struct AnimationData {
    static void Describe(auto& fields) {
        fields.template Class<AnimationData>();
        fields("name", &AnimationData::Name);
    }

    std::string Name;

    // Returns the seconds that the animator's clip of this name takes at the game's speed, or one frame without a clip.
    float GetAnimationDuration(const Animator& animator) const;
};

// How a wallet shows and spends its moves. Times are in seconds, and each easing is given by its two control points.
struct TeamGoalWinScreenWalletWidgetAnimationParameters {
    static void Describe(auto& fields) {
        using Self = TeamGoalWinScreenWalletWidgetAnimationParameters;
        fields.template Class<Self>();
        fields("mainShowFadeDuration", &Self::MainShowFadeDuration);
        fields("mainShowEaseParams", &Self::MainShowEaseParams);
        fields("mainShowScaleDuration", &Self::MainShowScaleDuration);
        fields("mainShowScaleEaseParams", &Self::MainShowScaleEaseParams);
        fields("stackShowDuration", &Self::StackShowDuration);
        fields("stackShowEaseParams", &Self::StackShowEaseParams);
        fields("stackHideDuration", &Self::StackHideDuration);
        fields("stackHideDelay", &Self::StackHideDelay);
        fields("stackHideEaseParams", &Self::StackHideEaseParams);
        fields("walletSpentScaleFrom", &Self::WalletSpentScaleFrom);
        fields("walletSpentScaleDuration", &Self::WalletSpentScaleDuration);
        fields("walletSpentScaleEaseParams", &Self::WalletSpentScaleEaseParams);
        fields("flyStartDelay", &Self::FlyStartDelay);
        fields("flyStepDuration", &Self::FlyStepDuration);
        fields("flyStepDelay", &Self::FlyStepDelay);
        fields("flyStepEaseParams", &Self::FlyStepEaseParams);
    }

    float MainShowFadeDuration = 0.3f;
    Vec4 MainShowEaseParams{0.25f, 0.1f, 0.25f, 1};
    float MainShowScaleDuration = 0.3f;
    Vec4 MainShowScaleEaseParams{0.46f, 1.57f, 0.65f, 1.01f};
    float StackShowDuration = 0.3f;
    Vec4 StackShowEaseParams{0.25f, 0.1f, 0.25f, 1};
    float StackHideDuration = 0.3f, StackHideDelay = 0.3f;
    Vec4 StackHideEaseParams{0.55f, 0.05f, 0.67f, 0.19f};
    float WalletSpentScaleFrom = 1.1f, WalletSpentScaleDuration = 0.2f;
    Vec4 WalletSpentScaleEaseParams{0.22f, 0.61f, 0.35f, 1};
    float FlyStartDelay = 0.2f, FlyStepDuration = 0.3f, FlyStepDelay = 0.2f;
    Vec4 FlyStepEaseParams{0.55f, 0.05f, 0.67f, 0.19f};

    Curve MainShowEase() const { return CurveOf(MainShowEaseParams); }
    Curve MainShowScaleEase() const { return CurveOf(MainShowScaleEaseParams); }
    Curve StackShowEase() const { return CurveOf(StackShowEaseParams); }
    Curve StackHideEase() const { return CurveOf(StackHideEaseParams); }
    Curve WalletSpentScaleEase() const { return CurveOf(WalletSpentScaleEaseParams); }
    Curve FlyStepEase() const { return CurveOf(FlyStepEaseParams); }

private:
    static Curve CurveOf(const Vec4& points) { return CreateCurve(points.x, points.y, points.z, points.w); }
};

}  // namespace vellicor::teamgoal
