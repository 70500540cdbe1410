/*
 * Fills and shows the window that celebrates a streak, and passes on the player's answer. Open
 * stores the settings, has the view write its texts and build the week, and reports the display to
 * analytics. PlayShow runs one sequence that brings the parts in, and today's mark is filled only
 * after that sequence completes. Pressing continue unsubscribes the window and runs the callback
 * from the settings.
 */
#include "retention/streak/MilestoneWindow.h"

#include <array>
#include <cmath>

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "core/extensions/TextMask.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/ShowText.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::retention {

namespace {

// A row may leave out the last two keys: the button then reads as a plain continue, and a null
// subtitle hides that line.
struct MilestoneTextKeys {
    const char* Title;
    const char* Description;
    const char* Button = "pause_button_continue";
    const char* Subtitle = nullptr;
};

// Streaks 1 to 7 read row streak - 1, so day 3 uses row 2, and days 4 and 5 share Halfway. Other
// values get the general texts, with a subtitle only above 7.
MilestoneTextKeys TextKeysOfMilestone(int streak) {
    constexpr MilestoneTextKeys Halfway{.Title = "collect_coins_title",
                                        .Description = "daily_streak_d4_description",
                                        .Subtitle = "daily_streak_d4_title"};
    constexpr std::array<MilestoneTextKeys, 7> FirstWeek{{
        {"daily_streak_new_streak_title", "daily_streak_description", "daily_streak_button_in"},
        {"daily_streak_almost_there_title", "daily_streak_d2_description", "daily_streak_button_keep_going"},
        {"daily_streak_d3_title", "daily_streak_d3_description"},
        Halfway,
        Halfway,
        {"daily_streak_d6_title", "daily_streak_d6_description"},
        {"daily_streak_d7_title", "daily_streak_d7_description", "daily_streak_button_keep_going"},
    }};
    if (streak >= 1 && streak <= 7) return FirstWeek[streak - 1];
    return {.Title = "daily_streak_amazing_title",
            .Description = "daily_streak_d8_description",
            .Subtitle = streak > 7 ? "daily_streak_d8_title" : nullptr};
}

// The start state is set at once and not at `time`, so the text cannot be seen before its tweens
// begin. Only the sign of the x scale is kept: a mirrored label grows from -0.6 to -1, an ordinary
// one from 0.6 to 1.
void PopIn(Sequence& sequence, float time, Text& text) {
    text.SetAlpha(0);
    const Vec3 full{std::copysign(1.0f, text.GetNode()->Scale().x), 1, 1};  // Arabic labels are mirrored
    text.GetNode()->SetScale(full * 0.6f);
    sequence.Insert(time, Tween::FadeTo(&text, 1, 0.5f));
    sequence.Insert(time, Tween::ScaleTo(&text, full, 0.8f)->SetEase(CreateCurve(0.39f, 1.29f, 0.35f, 0.98f)));
}

// The part rests at the anchored position (0, 0).
void RiseIn(Sequence& sequence, float time, auto& part, Rectangle& rectangle) {
    part.SetAlpha(0);
    // The part starts 40 units away from its resting place, and any position it had before is
    // dropped.
    rectangle.SetAnchoredPosition({0, -40});
    sequence.Insert(time, Tween::FadeTo(&part, 1, 0.5f));
    sequence.Insert(time, Tween::AnchoredTo(&rectangle, {}, 0.5f));
}

// Each call raises the display number of the screen, so it belongs to an opening and not to a
// redraw.
void SendMilestoneDisplay(const std::string& placement, const std::string& screenId, int streak) {
    platform::TalvenorAnalytics::Create("g_screen_display")
        .AddParam("screen", screenId)
        .AddParam("placement", placement)
        .AddParam("number", app::OptionalService<app::IScreenEventsSender>().IncreaseDisplayNumber(screenId))
        .AddParam("day", streak)
        .Send();
}

}  // namespace

void MilestoneWindowView::Initialize(const MilestoneWindowSettings& settings) {
    _widget->Init(settings.Widget);
    WriteTexts(settings.Streak);
}

void MilestoneWindowView::WriteTexts(int streak) {
    using presentation::ShowText;
    const auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    const MilestoneTextKeys keys = TextKeysOfMilestone(streak);
    ShowText(*_title, texts->GetValueByKey(keys.Title));
    ShowText(*_description, texts->GetValueByKey(keys.Description));
    // This label is given the key itself, while the title and description are looked up here.
    _continueText->Get<presentation::LocalizedTmpTextFieldV2>()->SetKey(keys.Button);
    _number->SetText(StreakText(streak));

    // The spacer follows the subtitle, so a hidden subtitle leaves no gap.
    _subtitle->GetNode()->SetActive(keys.Subtitle != nullptr);
    _subtitleSpacer->SetActive(keys.Subtitle != nullptr);
    // The text is a mask that takes the number in its capped form, so a streak of 120 is written
    // as 99+.
    if (keys.Subtitle) ShowText(*_subtitle, core::FillMask(texts->GetValueByKey(keys.Subtitle), StreakText(streak)));
}

void MilestoneWindowView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    // Ends what an earlier showing left running, so that two sequences never pull at the same
    // parts.
    StopAnimations();
    _raysRotation = TurnRays(_rays->GetNode(), _raysRotationSpeed);
    _rays->SetAlpha(0);
    _fireGroup->SetAlpha(0);

    auto sequence = Sequence::Make()->SetLink(this);
    sequence->Insert(0.1f, Tween::FadeTo(_rays, 1, 0.6f));
    sequence->Insert(0.1f, Tween::FadeTo(_fireGroup, 1, 0.2f));
    PopIn(*sequence, 0.1f, *_title);
    PopIn(*sequence, 0.1f, *_subtitle);
    PopIn(*sequence, 0.1f, *_number);
    RiseIn(*sequence, 0.1f, *_widget->Group, *_widget->Root);
    RiseIn(*sequence, 0.3f, *_description, *_description->GetRectangle());
    RiseIn(*sequence, 0.5f, *_continueGroup, *_continueGroup->GetRectangle());
    sequence->InsertCallback(0.1f, this, [this] { _fire->SetAnimation("s_born", false); });
    // The birth animation started at 0.1 has 0.333 seconds before the looping one replaces it.
    // Move both times together.
    sequence->InsertCallback(0.433f, this, [this] {
        _fire->SetAnimation("s_idle", true);
        _sparks->Play();
    });
    // The fill of today's mark is not part of this sequence: it begins 0.6 seconds later, and
    // onComplete does not wait for it.
    sequence->OnComplete(this, [this, onComplete = std::move(onComplete)] {
        _appearing = nullptr;
        _widget->PlayAnimation(0.6f);
        Call(onComplete);
    });
    _appearing = sequence;
}

void MilestoneWindowView::OnUnload() {
    StopAnimations();
}

// The members are emptied as they are killed, so a repeated call, or one before the first showing,
// finds null pointers.
void MilestoneWindowView::StopAnimations() {
    _sparks->Stop();
    SafeKill(std::exchange(_raysRotation, nullptr));
    SafeKill(std::exchange(_appearing, nullptr));
}

void MilestoneWindowController::Open(MilestoneWindowSettings settings) {
    _settings = std::move(settings);
    // Reads the member, because the parameter has just been moved from.
    _view->Initialize(_settings);
    SendMilestoneDisplay(app::Constants::Windows::GameScreen, Id, _settings.Streak);
}

void MilestoneWindowController::OnSubscribe() {
    // Escape does nothing here. What follows the window depends on the callback, so the player has
    // to use the button.
    _manager->SetOnEscape([] {});
    _view->OnSubscribe(WhileAlive(this, &MilestoneWindowController::OnContinue));
}

void MilestoneWindowController::OnContinue() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    // Unsubscribing before the callback keeps a second press from arriving while the next step
    // opens.
    Unsubscribe();
    Call(std::exchange(_settings.OnContinueClick, {}));
}

}  // namespace vellicor::retention
