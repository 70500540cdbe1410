/*
 * Fills the secret level's body from the data provider and runs three endless decorations over it.
 * SetSecretState writes texts and progress, while a change in the ticket count refreshes just the
 * ticket part. PlayAnimations and ClearSequences share _loops, so starting again first kills what
 * still runs. The reward view only sets two texts.
 */
#include "liveops/goals/ui/TodaysGoalsWidgetSecretLevel.h"

#include <fmt/format.h>

namespace vellicor::goals {

void TodaysGoalsWidgetSecretLevel::Subscribe(const std::function<void(int)>& onPlayButtonClick) {
    for (int i = 0; i < std::ssize(_buttonsPlay); ++i)
        _buttonsPlay[i]->Clicked.AddCall(this, [onPlayButtonClick, i] { onPlayButtonClick(i + 1); });
    _uiDataProvider->TicketsCountChanged.Add(this, &TodaysGoalsWidgetSecretLevel::UpdateTicketsCount);
}

void TodaysGoalsWidgetSecretLevel::Unsubscribe() {
    for (const Ref<Button>& button : _buttonsPlay) button->Clicked.RemoveAll(this);
    if (_uiDataProvider) _uiDataProvider->TicketsCountChanged.RemoveAll(this);
}

void TodaysGoalsWidgetSecretLevel::SetSecretState() {
    const int count = _uiDataProvider->SecretLevelsPerDayCount();
    const float progress = _uiDataProvider->GetProgressForToday();
    _secretLevelTitle->SetText(GoalsText(count > 1 ? "um_tg_secret_levels" : "um_tg_secret_level"));
    // A count of 1 shows this object and no ring, 3 shows the ring, with "1/3" after one level,
    // and 0 shows neither.
    _noProgressObject->SetActive(count == 1);
    _progressRing->GetNode()->SetActive(count > 1);
    _progressRing->SetProgressValue(progress);
    _progressBarText->SetText(fmt::format("{}/{}", _uiDataProvider->GetCompletedLevelForToday(), count));
    _buttonPlayText->SetText(GoalsText(progress > 0 ? "um_tg_continue" : "um_tg_play"));
    UpdateTicketsCount();
}

void TodaysGoalsWidgetSecretLevel::UpdateTicketsCount() {
    constexpr int MostTicketsThatFit = 9999;
    constexpr float WideButton = 120;
    const int count = _uiDataProvider->GetTicketsCount();
    _tickets->SetActive(count > 0);
    if (count <= 0) return;
    _ticketsCountText->SetText(fmt::format("+{}", count));
    // The button is widened only from 10000 on, when the label reaches six characters as in
    // "+10000"; -1 replaces a width set earlier.
    _buttonPlayLayout->SetPreferredWidth(count > MostTicketsThatFit ? WideButton : -1);
}

// ---- Decorations ----

void TodaysGoalsWidgetSecretLevel::PlayAnimations(float flareInterval) {
    ClearSequences();
    _loops = {GradientLoop(), FlareLoop(flareInterval), HandLoop()};
    for (const Tween::Pointer& loop : _loops) loop->SetEase(Ease::Linear)->SetLoops(-1)->SetLink(this);
}

void TodaysGoalsWidgetSecretLevel::ClearSequences() {
    for (const Tween::Pointer& loop : std::exchange(_loops, {})) loop->Kill();
}

// The strips drift to the right in a row, and the one that has left comes back at its start.
Tween::Pointer TodaysGoalsWidgetSecretLevel::GradientLoop() {
    constexpr float SecondsForAWidth = 10;
    const auto count = static_cast<float>(_gradients.size());
    return Tween::Value(0.0f, count, count * SecondsForAWidth, [this, count](float widths) {
        // The parameter is a copy, raised by one for each strip. Three strips start at -1, 0 and 1
        // widths; at 2.5 the second gets fmod(3.5, 3) - 1 = -0.5 and is back on the left.
        for (const Ref<Rectangle>& strip : _gradients)
            strip->SetAnchoredPosition({(std::fmod(widths++, count) - 1) * strip->Size().x, 0});
    });
}

Tween::Pointer TodaysGoalsWidgetSecretLevel::FlareLoop(float interval) {
    const auto sweep = [this](float share) {
        _flare->SetAnchoredPosition({share * (_flare->Size().x + GetRectangle()->Size().x), 0});
    };
    // The tween moves nothing until the interval is over, so the flare is put at its start by
    // hand.
    sweep(0);
    return Sequence::Make()->AppendInterval(interval)->Append(Tween::Value(0.0f, 1.0f, 1, sweep));
}

// Once a minute a hand rises and taps the button.
Tween::Pointer TodaysGoalsWidgetSecretLevel::HandLoop() {
    // A killed loop can leave the hand in any pose, so the start is set anew. One round lasts 61.5
    // seconds, and the hand has faded out 0.2 seconds before its end.
    _hand->GetRectangle()->SetAnchoredPosition({0, -42});
    _hand->GetNode()->SetScale(1);
    _hand->SetAlpha(0);
    return Sequence::Make()
        ->AppendInterval(60)
        ->Append(Tween::AnchoredYTo(_hand, 0, 0.5f))
        ->Join(Tween::FadeTo(_hand, 1, 0.5f))
        ->Append(Tween::ScaleTo(_hand, 0.7f, 0.5f))
        ->Join(Tween::AnchoredXTo(_hand, -10, 0.5f))
        ->Append(Tween::ScaleTo(_hand, 0.9f, 0.5f))
        ->Join(Tween::FadeTo(_hand, 0, 0.3f));
}

void TodaysGoalsWidgetReward::SetSecretState(TodaysGoalsWidgetState state) {
    const bool isReward = state == TodaysGoalsWidgetState::Rewards;
    // Any state but Rewards gets the secret level's title.
    _titleText->SetText(GoalsText(isReward ? "um_tg_your_reward" : "um_tg_secret_level"));
    _bodyText->SetText(GoalsText("um_tg_available"));
}

}  // namespace vellicor::goals
