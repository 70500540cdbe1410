#pragma once

#include <array>
#include <string>

namespace vellicor::tests {

// Watches over what a player must never lose: finished pictures and days of the daily challenge, hints, the shop's
// currencies and awards. Within a run only what was spent may go, and the next run must begin with what the last one
// had.
class Belongings {
public:
    enum Kind { Pictures, Hints, Coins, Skipits, FocusPasses, Days, Awards, KindCount };
    using Counts = std::array<int, KindCount>;

    // Call this after each frame. Returns what has been lost, or an empty text.
    std::string Observe();

    // Call one of these before a new run. After a kill in the middle of an action, the run may begin with what was there
    // at any time since Mark. After damage to a file, it may begin with each count as it was before its last change.
    void Mark() { _least = _now; }
    void BeginRun();
    void BeginRunAfterKill();
    void BeginRunAfterDamage();

    void MayBeSpentElsewhere(Kind kind) { _watched[kind] = false; }  // on another device, from where that comes back

private:
    bool _isRunning = false;  // the run has read its saves
    std::array<bool, KindCount> _watched = {true, true, true, true, true, true, true};
    Counts _now{}, _before{}, _least{}, _spent{};
};

}  // namespace vellicor::tests
