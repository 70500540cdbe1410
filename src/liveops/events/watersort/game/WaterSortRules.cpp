/*
 * Decides which pours are legal, carries them out, and tells and frees a stuck level. Colors runs
 * from the bottom to the top, so its back is what pours first. TopRun says how much can leave a
 * flask and Room how much can enter, and the pour and the search for moves both compare the two.
 * MakeMove updates IsCompleted on the target, and the checks on a whole level rely on that flag.
 */
#include "liveops/events/watersort/game/WaterSortRules.h"

#include <algorithm>

#include "engine/Random.h"

namespace vellicor::watersort::WaterSortRules {

namespace {

constexpr int ShuffleRounds = 100;

// Counts back from the top to the first other colour: {1, 2, 2} gives 2. An empty flask gives 0,
// as the condition that reads back() is then never called.
size_t TopRun(const Flask& flask) {
    auto other = std::ranges::find_if(flask.Colors.rbegin(), flask.Colors.rend(),
                                      [&](uint32_t color) { return color != flask.Colors.back(); });
    return static_cast<size_t>(other - flask.Colors.rbegin());
}

size_t Room(const Flask& flask, uint32_t capacity) {
    // The min keeps the unsigned subtraction from wrapping: 5 portions at a capacity of 4 give 0.
    return capacity - std::min<size_t>(capacity, flask.Colors.size());
}

template <class T>
auto PickAny(std::vector<T>& items, engine::Random& random) {
    // The list must not be empty.
    return items.begin() + random.Range(0, static_cast<int>(items.size()));
}

// Every colour that is left has the same chance, however many portions it has.
void ShuffleFlaskRandomly(Flask& flask, engine::Random& random) {
    struct Stock {
        uint32_t Color;
        int Count;
    };
    std::vector<Stock> left;
    for (uint32_t color : flask.Colors) {
        auto known = std::ranges::find(left, color, &Stock::Color);
        if (known == left.end()) known = left.insert(known, {color, 0});
        ++known->Count;
    }
    // In {1, 1, 1, 2} both colours have one chance in two of coming out on top. The counts add up
    // to the number of places, so a colour is left for each place.
    for (auto place = flask.Colors.rbegin(); place != flask.Colors.rend(); ++place) {
        auto picked = PickAny(left, random);
        *place = picked->Color;
        if (--picked->Count == 0) left.erase(picked);
    }
}

}  // namespace

bool CheckOnComplete(const Flask& flask, uint32_t capacity) {
    return flask.Colors.size() >= capacity && TopRun(flask) == flask.Colors.size();
}

bool CheckLevelToComplete(std::span<const Flask> flasks) {
    return std::ranges::all_of(flasks, [](const Flask& flask) { return flask.IsCompleted || flask.Colors.empty(); });
}

bool CanMakeMove(const Flask& from, const Flask& to, uint32_t capacity) {
    if (from.Colors.empty()) return false;
    return to.Colors.empty() || (Room(to, capacity) > 0 && from.Colors.back() == to.Colors.back());
}

int MakeMove(Flask& from, Flask& to, uint32_t capacity) {
    // A run of 3 over a room of 2 moves 2 portions and leaves 1.
    const size_t count = std::min(TopRun(from), Room(to, capacity));
    // The colour must be read before the source shrinks, or back() would give another colour or
    // none.
    to.Colors.insert(to.Colors.end(), count, from.Colors.back());
    from.Colors.resize(from.Colors.size() - count);
    to.IsCompleted = CheckOnComplete(to, capacity);
    return static_cast<int>(count);
}

bool CheckMovesPossibility(std::span<const Flask> flasks, uint32_t capacity) {
    // An empty flask takes any run whole, so no search is needed.
    if (std::ranges::any_of(flasks, [](const Flask& flask) { return flask.Colors.empty(); })) return true;
    for (const Flask& from : flasks) {
        for (const Flask& to : flasks) {
            if (&from == &to || from.IsCompleted) continue;
            if (CanMakeMove(from, to, capacity) && TopRun(from) <= Room(to, capacity)) return true;
        }
    }
    return false;
}

void Shuffle(std::span<Flask> flasks, uint32_t capacity, engine::Random& random) {
    std::vector<Flask*> open;
    for (Flask& flask : flasks) {
        if (!flask.IsCompleted) open.push_back(&flask);
    }
    for (Flask* flask : open) {
        std::ranges::reverse(flask->Colors);
        // One flask at a time is turned upside down, and turned back if that doesn't help, so a
        // success here changes a single flask.
        if (CheckMovesPossibility(flasks, capacity)) return;
        std::ranges::reverse(flask->Colors);
    }
    for (int round = 0; round < ShuffleRounds; ++round) {
        // Unlike the reversals, these changes stay, and each try builds on the last. A round takes
        // each open flask once in random order. If all rounds fail, the last arrangement remains.
        for (std::vector<Flask*> left = open; !left.empty();) {
            auto picked = PickAny(left, random);
            ShuffleFlaskRandomly(**picked, random);
            if (CheckMovesPossibility(flasks, capacity)) return;
            left.erase(picked);
        }
    }
}

}  // namespace vellicor::watersort::WaterSortRules
