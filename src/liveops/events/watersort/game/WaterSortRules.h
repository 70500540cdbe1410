#pragma once

#include <span>

#include "liveops/events/watersort/records/WaterSortLevels.h"

namespace vellicor::engine {
class Random;
}

// The rules of pouring, on the records alone.
namespace vellicor::watersort::WaterSortRules {

using Flask = WaterSortLevelFlaskDataModel;

// Returns true if the flask is full of one colour.
bool CheckOnComplete(const Flask& flask, uint32_t capacity);
// Returns true if every flask is completed or empty.
bool CheckLevelToComplete(std::span<const Flask> flasks);

bool CanMakeMove(const Flask& from, const Flask& to, uint32_t capacity);
// Pours as much of the top colour as fits, and returns the number of portions. The move must be legal.
int MakeMove(Flask& from, Flask& to, uint32_t capacity);

// Returns true if some pour gets the player further. This is stricter than CanMakeMove: a pour that only splits a run
// of one colour could be undone and repeated for ever, so it doesn't count.
bool CheckMovesPossibility(std::span<const Flask> flasks, uint32_t capacity);
// Reorders the portions within flasks until a move is possible, changing as little as it can. It may give up.
void Shuffle(std::span<Flask> flasks, uint32_t capacity, engine::Random& random);

}  // namespace vellicor::watersort::WaterSortRules
