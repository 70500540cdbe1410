/*
 * Looks for a list of pours that sorts the level, much as A* does. Run takes the open position
 * with the lowest estimate, Expand makes its followers through the game's own rules, and Offer
 * drops those already seen and queues the rest. Each position is kept for the whole search and
 * points to the one before it, so WayTo can walk back from the end and return the pours in order.
 */
#include "liveops/events/watersort/game/WaterSortSolver.h"

#include <algorithm>
#include <deque>
#include <queue>
#include <string>
#include <unordered_set>

#include "liveops/events/watersort/game/WaterSortRules.h"

namespace vellicor::watersort {

namespace {

using Flasks = std::vector<WaterSortLevelFlaskDataModel>;

// A best-first search that visits every reachable position at most once.
class PourSearch {
public:
    explicit PourSearch(uint32_t capacity) : _capacity(capacity) {}

    std::optional<std::vector<Pour>> Run(Flasks start) {
        // The search relies on this flag, and MakeMove sets it for targets only, so it is worked
        // out here for the start.
        for (auto& flask : start) flask.IsCompleted = WaterSortRules::CheckOnComplete(flask, _capacity);
        Offer({std::move(start), nullptr, {}, 0});
        while (!_open.empty()) {
            const Position& position = _positions[_open.top().second];
            _open.pop();
            if (WaterSortRules::CheckLevelToComplete(position.State)) return WayTo(position);
            Expand(position);
        }
        // The queue is empty, so every position that can be reached without a shuffle has been
        // tried.
        return std::nullopt;
    }

private:
    struct Position {
        Flasks State;
        const Position* Before;
        Pour Last;
        int Pours;
    };
    using Candidate = std::pair<int, size_t>;  // the estimate, and the index of the position

    // The order of the flasks makes no difference.
    static std::u32string KeyOf(const Flasks& flasks) {
        std::vector<std::u32string> contents;
        for (const auto& flask : flasks) contents.emplace_back(flask.Colors.begin(), flask.Colors.end());
        std::ranges::sort(contents);
        std::u32string key;
        // The size in front keeps flasks apart: without it, {1}, {2} and {}, {1, 2} would have the
        // same key.
        for (const auto& content : contents) key.append(1, static_cast<char32_t>(content.size())).append(content);
        return key;
    }

    // A pour joins at most two runs of a colour, so the fewer runs, the nearer the end.
    static int CountRuns(const Flasks& flasks) {
        int runs = 0;
        for (const auto& flask : flasks) {
            // The first portion of a flask always begins a run: {1, 1, 2} and {2} make 3.
            for (size_t i = 0; i < flask.Colors.size(); ++i) runs += i == 0 || flask.Colors[i] != flask.Colors[i - 1];
        }
        return runs;
    }

    void Offer(Position position) {
        // A position found again by a shorter way is dropped too, which is one reason why the
        // solution may not be the shortest.
        if (!_seen.insert(KeyOf(position.State)).second) return;
        // After 3 pours with 4 runs left, the estimate is 3 + 2 * 4 = 11. The index is taken
        // before the push, so it is that of the new position.
        _open.emplace(position.Pours + 2 * CountRuns(position.State), _positions.size());
        _positions.push_back(std::move(position));
    }

    void Expand(const Position& position) {
        const Flasks& flasks = position.State;
        for (size_t from = 0; from < flasks.size(); ++from) {
            for (size_t to = 0; to < flasks.size(); ++to) {
                if (from == to || flasks[from].IsCompleted) continue;
                if (!WaterSortRules::CanMakeMove(flasks[from], flasks[to], _capacity)) continue;
                Flasks next = flasks;
                WaterSortRules::MakeMove(next[from], next[to], _capacity);
                // The game would shuffle here.
                if (!WaterSortRules::CheckMovesPossibility(next, _capacity)) continue;
                // The state keeps the order of the level, and only the key is sorted, so From and
                // To remain valid positions in it.
                Offer({std::move(next), &position, {from, to}, position.Pours + 1});
            }
        }
    }

    static std::vector<Pour> WayTo(const Position& end) {
        std::vector<Pour> pours;
        // The start has no position before it and no pour of its own, so the walk ends there.
        for (const Position* at = &end; at->Before; at = at->Before) pours.push_back(at->Last);
        std::ranges::reverse(pours);
        return pours;
    }

    uint32_t _capacity;
    // It must be a deque: Before and the reference in Expand point into it while Offer appends,
    // and a vector would move its elements.
    std::deque<Position> _positions;
    // The lowest estimate comes first, and among equals the older position.
    std::priority_queue<Candidate, std::vector<Candidate>, std::greater<>> _open;
    std::unordered_set<std::u32string> _seen;
};

}  // namespace

std::optional<std::vector<Pour>> Solve(std::span<const WaterSortLevelFlaskDataModel> flasks, uint32_t capacity) {
    return PourSearch(capacity).Run({flasks.begin(), flasks.end()});
}

}  // namespace vellicor::watersort
