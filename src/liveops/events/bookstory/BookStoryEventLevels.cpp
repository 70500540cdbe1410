// What levels do to a BookStoryEvent, in each of its four modes.

#include "liveops/events/bookstory/BookStoryEvent.h"
#include "liveops/events/kit/EventLevelsProvider.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/lasting/LastingController.h"

namespace vellicor::bookstory {

using events::LevelMoment;
using events::OnboardingTrigger;

// The level number is one more than the item index, so a book at item 0 asks for level 1. The id,
// difficulty and part progress are filled in only for Default mode; the other modes leave those
// fields as NewRequest made them.
events::EventPlayRequest BookStoryEvent::NextRequest() const {
    const bool isOwn = Mode() == LevelsMode::Default;
    events::EventPlayRequest request = NewRequest(isOwn ? events::EventLevelMode::Self : events::EventLevelMode::Any);
    request.LevelNum = static_cast<uint32_t>(_progress.EventProgress()) + 1;
    if (!isOwn) return request;
    request.LevelId = _progress.Variant().CurrentLevelId;
    request.Difficulty = _progress.CurrentLevelDifficulty();
    request.Progress = _progress.Variant().ItemProgress;
    return request;
}

void BookStoryEvent::RequestLevel(const Area& playButton) {
    if (!IsLevelsValid()) return;
    events::EventPlayRequest request = NextRequest();
    request.PlayButton = playButton;
    Controller().Levels().RequestLevel(*this, request);
}

// ---- The book's own levels ----

void BookStoryEvent::OnEventLevelStarted(const events::EventPlayRequest& request) {
    // Until Gradual() is passed, a started level is neither reported nor passed on to the
    // onboarding.
    if (!Gradual().IsPassed()) return;
    Report().LevelStart(request);
    if (PlaysOwnLevels()) Onboarding().On(OnboardingTrigger::StartLevel);
}

void BookStoryEvent::OnEventLevelProgress(const events::EventPlayRequest&, float progress) {
    if (PlaysOwnLevels()) _progress.SetItemProgress(progress);
}

void BookStoryEvent::OnEventLevelCompleted(const events::EventPlayRequest& request,
                                           const events::EventLevelResult& result) {
    if (!Gradual().IsPassed()) return;
    // The report goes out before CompleteLevel, because that call can win the whole book and send
    // its closing reports; the other way round, the level would end after its event.
    Report().LevelFinish(request, result);
    if (!PlaysOwnLevels()) return;
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    _progress.CompleteLevel();
}

void BookStoryEvent::OnEventLevelLost(const events::EventPlayRequest& request, const events::EventLevelResult& result) {
    if (Gradual().IsPassed()) Report().LevelLose(request, result);
}

// The flag is ignored. SetItemProgress saves the cleared value, and leaves a completed book as it
// is.
void BookStoryEvent::ClearLevelsProgress(bool) {
    if (PlaysOwnLevels()) _progress.SetItemProgress(0);
}

// ---- The levels of the main game ----

bool BookStoryEvent::AcceptsLevel(const events::MainLevel& level) {
    if (!IsLevelsValid() || Mode() == LevelsMode::Default) return false;
    // PreLose alone is refused here for an inactive or locked book. The other moments come
    // through, and the checks on IsWon, Gradual and CanMove further on decide what still counts.
    return level.Moment != LevelMoment::PreLose || (IsActive() && !Gradual().IsLocked());
}

void BookStoryEvent::OnLevel(const events::MainLevel& level) {
    const auto report = [&] {
        const bool withScore = Mode() == LevelsMode::ScorePoints && level.Moment != LevelMoment::Started;
        ReportCountedLevel(level, NextRequest(), _progress.Variant().CurrentStage, withScore);
    };
    switch (level.Moment) {
        case LevelMoment::Started:
            if (!IsWon()) report();
            Onboarding().On(OnboardingTrigger::StartLevel);
            break;
        case LevelMoment::Won:
            // The report builds its request from the current position, so it has to precede
            // OnLevelWon, which in AnyLevel mode moves that position: at item 4 it says level 5,
            // and after the move it would say 6.
            if (!IsWon()) report();
            OnLevelWon(level);
            break;
        case LevelMoment::Lost:
            report();
            break;
        case LevelMoment::PreLose:
            if (Mode() == LevelsMode::Currency && !IsWon()) Wallet().Estimate(PaymentFor(level), level.Result.Income);
            break;
        case LevelMoment::Scored:
            // Points arrive with this moment and not with the win, which is why OnLevelWon adds no
            // progress in ScorePoints mode.
            if (Mode() == LevelsMode::ScorePoints) _progress.AddScorePoints(level.Points);
            break;
    }
}

void BookStoryEvent::OnLevelWon(const events::MainLevel& level) {
    // In Currency mode a win pays the wallet and moves nothing, and the return also keeps the
    // CompleteLevel trigger from firing.
    if (Mode() == LevelsMode::Currency) {
        if (!IsWon() && !Gradual().IsLocked()) Wallet().Earn(PaymentFor(level), level.Result.Income, level.Mode);
        return;
    }
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    if (Mode() == LevelsMode::AnyLevel) _progress.CompleteLevel();
}

// A balance that is valid for this mode has at least one payment.
float BookStoryEvent::PaymentFor(const events::MainLevel& level) const {
    // The result is dereferenced unchecked, so this must be called only with such a balance; both
    // callers test for Currency mode first.
    return static_cast<float>(events::FindPayment(_segment->Payments, level.Mode, level.Difficulty)->Value);
}

}  // namespace vellicor::bookstory
