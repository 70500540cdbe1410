#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"
#include "liveops/leaderboards/RankChange.h"
#include "liveops/leaderboards/RankRow.h"

namespace vellicor::leaderboards {

// One leaderboard in the RecyclingList on its node (the template "leaderboards/list"). It first shows the board as the
// player last saw it, and then carries the player's row to its new place while the rows in between make way.
//
// A derived class keeps the rows in today's order and fills the views. The list only maps its slots to these rows, so
// the board itself is never reordered.
//
//     _rows = board.Rows;
//     list->Show(std::ssize(_rows), {.OldRank = seen, .NewRank = now});
class RankList : public Component, public IListSource {
public:
    static constexpr float RankChangeStartDelay = 0.3f;
    static constexpr float RankChangeScaleUpDuration = 0.4f, RankChangeScaleDownDuration = 0.3f;
    static constexpr float RankChangeScaleMultiplier = 1.02f;
    static constexpr float RankChangeMovementDurationNearbyPlace = 0.6f, RankChangeMovementDurationDistantPlaces = 1;
    static constexpr float RankChangeAnimationDeltaTime = 0.25f;  // for each point that is counted up
    static constexpr float RankChangeCountUpDuration = 2;         // at most
    static constexpr float RankChangeVerticalMoveDuration = 1;
    static constexpr float RankChangeDelta = 0.001f;  // of the scroll range; a shorter way is not animated

    static void Describe(auto& fields) {
        fields.template Class<RankList, Component>();
        fields("rowTemplate", &RankList::_rowTemplate);
        fields("finishLineTemplate", &RankList::_finishLineTemplate);
        fields("shadows", &RankList::_shadows);
    }

    bool AnimatesScore = false;  // the player's score counts up before the row moves

    Event<Node*> OnParticles;  // raised with the player's row when it has arrived further up
    Event<> OnAnimatingStateChanged;

    // Starts at the top, and scrolls or animates to the player.
    void Show(int rowCount, RankChange change);
    // Takes new rows, and moves only if the player's place has changed.
    void Update(int rowCount, RankChange change);
    // Completes what is running.
    virtual void Hide();
    // Without an old place this only scrolls, and `delayOnComplete` then adds a second of rest.
    void ScrollToPlayer(RankChange change, bool delayOnComplete);

    bool Animating() const { return _isAnimating; }  // meanwhile the player can't scroll
    int PlayerPos() const;                           // the slot in which the player's row stands now
    std::vector<RankRow*> Rows() const;              // those in sight, from the top
    RankRow* RowAt(int slot) const;                  // returns null if the slot is not in sight
    void RefreshRows();

    void OnUpdate() override;

protected:
    // Says what a view shall show.
    struct Entry {
        int Row;    // the index in today's board
        int Place;  // the place to show, which is the old one until the player's row lifts
        bool HasDivider;
    };

    virtual void FillRow(RankRow& view, const Entry& entry) = 0;
    // With a finish line template (any ListCell), the line stands below the leading rows that have finished.
    virtual bool HasFinished(int row) const { return false; }
    virtual void FillFinishLine(ListCell& line) {}
    // While this is false, Show leaves the list at the top with the old order, and Update takes the new one at once.
    virtual bool CanPlayScrollAnimation() const { return true; }
    virtual bool IsWorthAnimating(const RankChange& change) const { return true; }

    void SetScrollAnimating(bool isAnimating);
    Tween::Pointer AnimateScrollToIndexBottomed(int slot, float seconds);

    std::shared_ptr<Template> _rowTemplate, _finishLineTemplate;

private:
    // ---- Slots and cells. The finish line is a cell of its own. ----
    int GetNumberOfCells(RecyclingList&) override { return _count + (_finishLineTemplate ? 1 : 0); }
    float GetCellViewSize(RecyclingList&, int cell) override { return cell == _line ? LineHeight() : _rowHeight; }
    ListCell* GetCellView(RecyclingList& list, int cell) override;
    RecyclingList& List() const { return *_list; }
    float LineHeight() const;
    int CellOf(int slot, int line) const { return slot + (line >= 0 && slot >= line); }
    int SlotOf(int cell) const { return cell - (_line >= 0 && cell > _line); }
    int FindLine(int playerSlot) const;
    float TopOf(int slot, int line) const;
    Entry EntryAt(int slot) const;
    void Fill(RankRow& view, int slot);

    RankChange Take(int rowCount, RankChange change);
    void Arrange(RankChange pending);
    void ShowNewPlaces();

    // ---- Scrolling ----
    float PositionOf(int topSlot) const;
    float CenteredPositionOf(int slot) const;
    void ScrollTo(float position);
    Tween::Pointer AnimateScrollTo(float position, float seconds);
    void ForceScrollToRank(int rank);
    void OnScrolled();
    void ResetValues();
    void ShowShadows(bool isVisible, bool isAnimated);

    // ---- Animations ----
    void PlayFirstVisit(int newRank, bool delayOnComplete);
    void PlayVisit(const RankChange& change);
    RankRow& CreateCopyOfEntry(const RankRow& original, int slot);
    void PlayRankChangeAnimation(const RankChange& change, RankRow& copy);
    void AppendScoreUp(Sequence& sequence, const RankChange& change, RankRow& copy);
    void JoinPlaceChanges(Sequence& sequence, const RankChange& change, RankRow& copy);
    void AppendMovement(Sequence& sequence, const RankChange& change, RankRow& copy);
    void OnAnimationCompleted(const RankChange& change, Ref<RankRow> copy);
    void CompleteAnimation() { SafeKill(std::exchange(_positionChangeAnimation, nullptr), true); }

    Ref<CanvasGroup> _shadows;  // optional; seen while the player drags the list

    Ref<RecyclingList> _list;
    float _rowHeight = 0;
    int _count = 0;
    int _playerRow = -1;
    RankChange _pending;  // the move that the slots don't show yet
    bool _showsNewPlaces = false;
    int _line = -1;  // the finish line's cell
    int _hiddenSlot = -1;
    bool _isAnimating = false;
    float _shadowTimeLeft = 0;
    Tween::Pointer _positionChangeAnimation;
};

}  // namespace vellicor::leaderboards
