#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/RecyclingList.h"

namespace vellicor::leaderboards {

// The base class of a RankList's rows. The height of its template is the height of every row.
class RankRow : public ListCell {
public:
    // Describes the place that a row is about to take.
    struct PlaceChange {
        int Place = 0;
        int Score = -1;                      // the player's score at that place, or -1
        bool IsDistant = false;              // the player passes more than one row
        const RankRow* SwapsWith = nullptr;  // otherwise this is the other row, if it is in sight
    };

    static void Describe(auto& fields) { fields.template Class<RankRow, ListCell>(); }

    // Shows a score that is counting up, and leaves room for the final one.
    virtual void SetScore(int scoreCurrent, int scoreMax) = 0;
    // Returns the animation in which the row takes the looks of its new place. It plays while the player's row lifts.
    virtual Tween::Pointer CreatePlaceChangeAnimation(const PlaceChange& change) = 0;

    virtual void OnScrollChanged() {}
    virtual void OnHide() {}
};

}  // namespace vellicor::leaderboards
