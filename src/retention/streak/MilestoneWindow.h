/*
 * Shows the milestone window, split into settings, a view and a controller. The settings carry
 * what to display and the callback for when the player is done. The controller keeps them, and the
 * view reads them once, while it is being initialized. The view owns the button and the running
 * animations, but the controller decides what a press means.
 */
#pragma once

#include <string>

#include "engine/text/Text.h"
#include "retention/streak/MilestoneWidget.h"
#include "retention/streak/OverlayParts.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::retention {

struct MilestoneWindowSettings {
    // Chooses the texts and the number. The week in Widget is computed separately, so both have to
    // be made from the same streak.
    int Streak = 0;
    MilestoneWidgetConfig Widget;
    Action OnContinueClick;
};

class MilestoneWindowView : public ui::AbstractWindowView, public ui::IShowAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<MilestoneWindowView, ui::AbstractWindowView>();
        fields("rays", &MilestoneWindowView::_rays);
        fields("raysRotationSpeed", &MilestoneWindowView::_raysRotationSpeed);
        fields("title", &MilestoneWindowView::_title);
        fields("subtitle", &MilestoneWindowView::_subtitle);
        fields("subtitleSpacer", &MilestoneWindowView::_subtitleSpacer);
        fields("fire", &MilestoneWindowView::_fire);
        fields("fireGroup", &MilestoneWindowView::_fireGroup);
        fields("sparks", &MilestoneWindowView::_sparks);
        fields("number", &MilestoneWindowView::_number);
        fields("widget", &MilestoneWindowView::_widget);
        fields("description", &MilestoneWindowView::_description);
        fields("continueButton", &MilestoneWindowView::_continueButton);
        fields("continueGroup", &MilestoneWindowView::_continueGroup);
        fields("continueText", &MilestoneWindowView::_continueText);
    }

    void Initialize(const MilestoneWindowSettings& settings);
    void OnSubscribe(Action onContinue) { _continueButton->Subscribe(std::move(onContinue)); }
    void PlayShow(Action showLogic, Action onComplete) override;

protected:
    // Takes away the handler that OnSubscribe added, so the window must be subscribed again before
    // the button works.
    void OnUnsubscribe() override { _continueButton->UnsubscribeAll(); }
    void OnUnload() override;

private:
    void WriteTexts(int streak);
    void StopAnimations();

    Ref<CanvasGroup> _rays, _fireGroup, _continueGroup;
    // In degrees per second, and clockwise because it is negative. At -20 half a turn takes 180 /
    // 20 = 9 seconds; 0 keeps the rays still.
    float _raysRotationSpeed = -20;
    Ref<Text> _title, _subtitle, _number, _description, _continueText;
    Ref<Node> _subtitleSpacer;
    Ref<SkeletonGraphic> _fire;
    Ref<Particles> _sparks;
    Ref<MilestoneWidget> _widget;
    Ref<ui::JexoButton> _continueButton;
    // _appearing is null again once the parts are in, while _raysRotation lasts until
    // StopAnimations.
    std::shared_ptr<Tween> _raysRotation, _appearing;
};

// Celebrates the streak between a won level and the win screen. It stays open; the caller opens what follows.
class MilestoneWindowController : public ui::AbstractWindowController<MilestoneWindowView>,
                                  public ui::IOpen<MilestoneWindowSettings>,
                                  public ui::IOwesAnswer {
public:
    // Also the screen name in analytics and the placement of the win screen that follows, so a new
    // value changes both.
    static constexpr const char* Id = "daily_streak_milestone";

    std::string ScreenId() const override { return Id; }
    void Open(MilestoneWindowSettings settings) override;
    // Closing the window by other means still has to let the game go on. The callback is taken out
    // as it is called, so it runs only once even if the continue button was pressed before.
    void AnswerAsClosed() override { Call(std::exchange(_settings.OnContinueClick, {})); }

protected:
    void OnSubscribe() override;

private:
    void OnContinue();

    MilestoneWindowSettings _settings;
};

}  // namespace vellicor::retention
