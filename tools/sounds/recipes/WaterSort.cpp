/*
 * Makes the sounds of water, glass and growth. Gurgle only adds bubbles to a recording that its
 * caller owns, so the pouring and filling recipes can lay other sounds over it before they add the
 * room and call Finish. Irregular drops come from small remainders and not from random numbers,
 * which keeps each build the same.
 */
#include "../Recipes.h"

namespace vellicor::tools {
namespace {

// Water runs into a bottle: the bubbles get higher as the air above them gets shorter.
void Gurgle(Recording& sound, double seconds, double fromPitch, double toPitch) {
    constexpr double Step = 0.047;
    sound.Breeze(0, seconds + 0.1, fromPitch * 2, toPitch * 2, 0.14, 3);
    // A pour of 0.42 seconds gets nine bubbles, as 8 * 0.047 is 0.376 and the next would start at
    // 0.423. With zero seconds the loop doesn't run, so the division below never meets a zero.
    for (int bubble = 0; bubble * Step < seconds; ++bubble) {
        // The delays go 0, 18 and 9 ms, over and over, so the first bubbles start at 0, 0.065 and
        // 0.103. They stay below one step, which keeps the bubbles in order.
        const double at = bubble * Step + 0.009 * (bubble * 5 % 3);
        // The pitch climbs with time, and the factors 1, 1.18, 1.36, 1.09 and 1.27 scatter it
        // around that climb.
        const double pitch = (fromPitch + (toPitch - fromPitch) * at / seconds) * (1 + 0.09 * (bubble * 7 % 5));
        sound.Slide(at, 0.065, pitch, pitch * 1.55, 0.2 + 0.06 * (bubble % 3));
    }
}

Recording FlaskPour(double seconds) {
    Recording sound(seconds + 0.4);
    // The end pitch grows with the length, so short and long pours climb equally fast: 0.42
    // seconds end at 598.4 and 0.9 at 848.
    Gurgle(sound, seconds, 380, 380 + 520 * seconds);
    sound.Room(0.2);
    sound.Finish(-13);
    return sound;
}

Recording FlaskLift() {
    Recording sound(0.5);
    sound.Strike(Glass, 0, Pitch("g6"), 0.3);
    sound.Slide(0.01, 0.08, 430, 700, 0.35);
    sound.Room(0.15);
    sound.Finish(-17);
    return sound;
}

Recording FlaskRattle() {
    Recording sound(0.6);
    sound.Play(Glass, 0, 0.07, "e5 c5 d5 c5", 0.25);
    sound.Slide(0, 0.16, 220, 150, 0.4);
    sound.Room(0.12);
    sound.Finish(-16);
    return sound;
}

// The stars ring, and then the cork goes in.
Recording FlaskFull() {
    Recording sound(1.7);
    sound.Play(Glass, 0, 0.07, "c6 e6 g6 c7", 0.35, 0.15);
    sound.Play(Kalimba, 0, 0.14, "c5 g5", 0.35, -0.15);
    // The cork is a short upward slide with a knock 10 ms into it, well after the last star at
    // 0.21.
    sound.Slide(0.8, 0.06, 240, 520, 0.6);
    sound.Strike(Wood, 0.81, 560, 0.35);
    sound.Room(0.3);
    sound.Finish(-11);
    return sound;
}

Recording CanFill() {
    Recording sound(1.6);
    Gurgle(sound, 0.25, 260, 420);
    sound.Play(Marimba, 0.12, 0.09, "g4 c5 e5 g5+c6", 0.55);
    sound.Room(0.3);
    sound.Finish(-10);
    return sound;
}

Recording CanSprinkle() {
    Recording sound(2);
    sound.Breeze(0, 1.7, 3600, 2600, 0.3, 1.2);
    for (int drop = 0; drop < 24; ++drop) {
        // The remainders run 0, 5, 3, 1, 6, 4, 2, so seven different pitches pass before one
        // returns.
        const double pitch = 1100 + 170 * (drop * 5 % 7);
        sound.Slide(0.2 + 0.058 * drop, 0.035, pitch, pitch * 1.4, 0.08 + 0.03 * (drop % 3));
    }
    sound.Room(0.25);
    sound.Finish(-16);
    return sound;
}

Recording Blossom() {
    Recording sound(3.2);
    sound.Slide(0, 0.45, 260, 520, 0.18);
    sound.Play(Kalimba, 0.05, 0.09, "c5 d5 e5 g5 a5 c6 e6 . g6+c6", 0.4, -0.15);
    sound.Play(Glass, 0.95, 0.12, "e6 g6 a6 c7", 0.16, 0.25);
    sound.Pad(0.3, 2.4, "c4 g4 c5 e5", 0.07);
    sound.Room(0.4);
    sound.Finish(-8);
    return sound;
}

Recording Droplet() {
    Recording sound(0.4);
    sound.Slide(0, 0.08, 620, 1320, 0.5);
    sound.Strike(Glass, 0.04, Pitch("e6"), 0.12);
    sound.Room(0.2);
    sound.Finish(-15);
    return sound;
}

const RecipeBook Book{
    {"FlaskLift", FlaskLift},
    {"FlaskRattle", FlaskRattle},
    {"FlaskPour", [] { return FlaskPour(0.42); }},
    {"FlaskPourLong", [] { return FlaskPour(0.9); }},
    {"FlaskFull", FlaskFull},
    {"CanFill", CanFill},
    {"CanSprinkle", CanSprinkle},
    {"Blossom", Blossom},
    {"Droplet", Droplet},
};

}  // namespace
}  // namespace vellicor::tools
