#pragma once

#include <vector>

#include "engine/Routine.h"

namespace vellicor::savedata {

enum class RetryState { Stopped = 0, WaitTime = 1, WaitCallback = 2 };

// Makes a try, and calls onTryEnded with false if it should be made again.
using CloudRetryDelegate = std::function<void(int tryNumber, std::function<void(bool mayFinish)> onTryEnded)>;

// Tries something at once, and again after each of a list of delays until it succeeds.
class RetriesController : public Object {
public:
    ~RetriesController() override { _wait.Stop(); }

    void Start(CloudRetryDelegate callback, Action onAttemptsOver, std::vector<int> delays);  // in real seconds
    bool Stop();  // returns false, and changes nothing, while a try is running
    bool CanStop() const { return _state != RetryState::WaitCallback; }

private:
    void Try();
    void OnTryEnded(bool mayFinish);
    Routine TryAfter(int seconds);

    RetryState _state = RetryState::Stopped;
    CloudRetryDelegate _callback;
    Action _onAttemptsOver;
    std::vector<int> _delays;
    size_t _tryNumber = 0;
    RoutineHandle _wait;
};

}  // namespace vellicor::savedata
