/*
 * Mixes short sounds of air, wood and kalimba, each in a Recording of its own that Finish scales
 * at the very end.
 */
#include "../Recipes.h"

namespace vellicor::tools {
namespace {

Recording PageTurn() {
    Recording sound(0.4);
    sound.Breeze(0, 0.2, 1500, 3600, 0.5, 1.5);
    // The second breath starts 0.08 seconds before the first one ends, and falls where that one
    // rose.
    sound.Breeze(0.12, 0.16, 3000, 1200, 0.3, 1.5);
    sound.Finish(-17);
    return sound;
}

Recording Grow() {
    Recording sound(1.3);
    sound.Slide(0, 0.35, 260, 520, 0.2);
    sound.Play(Kalimba, 0.08, 0.1, "c5 e5 g5 a5 e6", 0.4);
    sound.Room(0.35);
    sound.Finish(-12);
    return sound;
}

Recording BlockBreak() {
    Recording sound(0.5);
    // Four knocks at widening gaps of 35, 45 and 50 ms get quieter and change sides, like bits
    // that scatter.
    sound.Strike(Wood, 0, 420, 0.8, -0.2);
    sound.Strike(Wood, 0.035, 610, 0.5, 0.3);
    sound.Strike(Wood, 0.08, 530, 0.35, -0.3);
    sound.Strike(Wood, 0.13, 760, 0.2, 0.2);
    sound.Breeze(0, 0.25, 900, 300, 0.4, 1.5);
    sound.Room(0.2);
    sound.Finish(-13);
    return sound;
}

// It rises for the two seconds in which sparks gather around a growing animal.
Recording Gather() {
    Recording sound(2.5);
    sound.Breeze(0, 2, 700, 4200, 0.25, 1.5);
    // The ninth note falls at 0.1 + 8 * 0.19 = 1.62, before the air stops at 2.
    sound.Play(Kalimba, 0.1, 0.19, "c4 e4 g4 a4 c5 d5 e5 g5 a5", 0.3);
    sound.Room(0.4);
    sound.Finish(-17);
    return sound;
}

const RecipeBook Book{
    {"PageTurn", PageTurn},
    {"Grow", Grow},
    {"BlockBreak", BlockBreak},
    {"Gather", Gather},
};

}  // namespace
}  // namespace vellicor::tools
