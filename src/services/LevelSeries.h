#pragma once

namespace vellicor::services {

// A picture can be several levels. What a player has done of a level is saved under its id, so two events that run at
// the same time, or two months of the daily challenge, must not share one: picture 305 is level 103305 in series 103.
constexpr int PicturesOfSeries = 1000;

constexpr int LevelIdInSeries(int series, int picture) {
    return series * PicturesOfSeries + picture;
}
constexpr int PictureOfLevel(int levelId) {
    return levelId % PicturesOfSeries;
}

}  // namespace vellicor::services
