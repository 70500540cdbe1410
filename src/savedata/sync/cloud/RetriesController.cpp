/*
 * Repeats an action until it reports that it may finish or the list of delays is used up. Try and
 * OnTryEnded alternate, with a timed wait between them, and Start first stops what is still
 * running.
 */
#include "savedata/sync/cloud/RetriesController.h"

#include "core/threading/RoutineManager.h"

namespace vellicor::savedata {

void RetriesController::Start(CloudRetryDelegate callback, Action onAttemptsOver, std::vector<int> delays) {
    Stop();
    _callback = std::move(callback);
    _onAttemptsOver = std::move(onAttemptsOver);
    _delays = std::move(delays);
    _tryNumber = 0;
    Try();
}

bool RetriesController::Stop() {
    if (!CanStop()) return false;
    if (_state == RetryState::WaitTime) _wait.Stop();
    _state = RetryState::Stopped;
    return true;
}

void RetriesController::Try() {
    _state = RetryState::WaitCallback;
    const CloudRetryDelegate callback = _callback;  // it may start this controller anew
    callback(static_cast<int>(_tryNumber), WhileAlive(this, &RetriesController::OnTryEnded));
}

// There is one try more than there are delays: with 5 and 10, tries 0, 1 and 2 run with waits of 5
// and 10 seconds between them, then the attempts are over.
void RetriesController::OnTryEnded(bool mayFinish) {
    _state = RetryState::Stopped;
    if (mayFinish) return;
    if (_tryNumber == _delays.size()) return Call(std::exchange(_onAttemptsOver, {}));
    _state = RetryState::WaitTime;
    _wait = RoutineManager::Instance()->StartCor(TryAfter(_delays[_tryNumber++]));
}

Routine RetriesController::TryAfter(int seconds) {
    co_await WaitReal(seconds);
    Try();
}

}  // namespace vellicor::savedata
