#pragma once

#include <cstdlib>

namespace vellicor::leaderboards {

// What has happened to the player's row since the player last looked. Places count from 0, and -1 means unknown: the
// board was never seen, or the player is not on it.
struct RankChange {
    int OldRank = -1, NewRank = -1;
    int OldScore = -1, NewScore = -1;

    bool HasMoved() const { return OldRank >= 0 && NewRank >= 0 && OldRank != NewRank; }
    bool IsUpwards() const { return HasMoved() && NewRank < OldRank; }
    int Diff() const { return std::abs(NewRank - OldRank); }

    // Returns the row of today's board that stood in a slot before the player moved.
    int RowBefore(int slot) const {
        if (!HasMoved()) return slot;
        if (slot == OldRank) return NewRank;
        if (slot >= NewRank && slot < OldRank) return slot + 1;
        if (slot > OldRank && slot <= NewRank) return slot - 1;
        return slot;
    }
};

}  // namespace vellicor::leaderboards
