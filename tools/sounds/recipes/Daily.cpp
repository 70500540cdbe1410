#include "../Recipes.h"

namespace vellicor::tools {
namespace {

// The calendar opens with a breath, and after 1.1 seconds the star lands in its day.
Recording DailyStar() {
    Recording sound(2.1);
    sound.Breeze(0, 0.55, 600, 2000, 0.22, 3);
    sound.Play(Glass, 0.6, 0.09, "c6 e6 g6 a6", 0.14);
    sound.Strike(Marimba, 1.1, Pitch("c5"), 0.45);
    sound.Play(Glass, 1.1, 0, "g6+c7", 0.25);
    sound.Room(0.25);
    sound.Finish(-13);
    return sound;
}

// A run upwards, while the month's stars pulse one after the other.
Recording DailyMonth() {
    Recording sound(2.0);
    sound.Play(Kalimba, 0, 0.065, "c5 d5 e5 g5 a5 c6 d6 e6 g6 a6", 0.3, -0.2);
    sound.Play(Glass, 0.68, 0.1, "c7 g6 c7", 0.16, 0.3);
    sound.Pad(0.1, 1.3, "c4 g4 e5", 0.05);
    sound.Room(0.3);
    sound.Finish(-13);
    return sound;
}

Recording DailyCup() {
    Recording sound(2.8);
    sound.Play(Marimba, 0, 0.13, "g4 c5 e5 c5+e5+g5 . e5 e5+g5+c6", 0.36);
    sound.Play(Glass, 0.8, 0.09, "c7 g6 e6 g6 c7", 0.14, 0.3);
    sound.Pad(0.35, 1.8, "c4 e4 g4 c5", 0.06);
    sound.Room(0.3);
    sound.Finish(-11);
    return sound;
}

const RecipeBook Book{
    {"DailyCup", DailyCup},
    {"DailyMonth", DailyMonth},
    {"DailyStar", DailyStar},
};

}  // namespace
}  // namespace vellicor::tools
