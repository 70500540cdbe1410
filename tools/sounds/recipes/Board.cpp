/*
 * Builds the sounds of the board by laying struck notes, slides and air into a Recording at times
 * in seconds. Each recipe adds its sounds first, then the room, and calls Finish last, because
 * that scales the whole mix to its peak. So the gains only balance the parts against each other,
 * and the decibels set how loud the result is.
 */
#include "../Recipes.h"

namespace vellicor::tools {
namespace {

// A piece snaps into its place: two bits of wood meet, and a warm bar answers.
Recording Snap(std::string_view note, double wood) {
    Recording sound(0.7);
    sound.Strike(Wood, 0, wood, 0.5, -0.1);
    // The second knock comes 22 ms later, louder and about four semitones higher: 560 gives 705.6.
    sound.Strike(Wood, 0.022, wood * 1.26, 0.75, 0.1);
    sound.Slide(0.02, 0.09, 210, 150, 0.45);
    sound.Strike(Marimba, 0.024, Pitch(note), 0.62);
    // Half the pitch is the same note an octave lower.
    sound.Strike(Marimba, 0.026, Pitch(note) / 2, 0.3);
    sound.Room(0.18);
    sound.Finish(-8);
    return sound;
}

Recording Win() {
    Recording sound(4.2);
    sound.Play(Marimba, 0, 0.11, "g4 c5 e5 g5 . e5 g5 . c6", 0.6, -0.15);
    sound.Play(Marimba, 0, 0.11, "c4 . . g4 . . . . c4+g4", 0.4, 0.1);
    // The kalimba enters on the last note of both marimba lines: eight steps of 0.11 make 0.88.
    sound.Play(Kalimba, 0.88, 0.12, "c6+e6 . d6 e6 g6 . a6 . g6+c7", 0.3, 0.25);
    sound.Pad(0.2, 1.4, "c4 e4 a4", 0.05);
    sound.Pad(0.9, 2.6, "c4 g4 c5 e5", 0.07);
    sound.Room(0.4);
    sound.Finish(-7);
    return sound;
}

Recording HintAdd() {
    Recording sound(1.1);
    sound.Play(Kalimba, 0, 0.07, "e5 g5 c6", 0.5);
    // The glass joins on the third kalimba note, at 2 * 0.07 = 0.14.
    sound.Play(Glass, 0.14, 0.07, "e6 g6", 0.16, 0.3);
    sound.Room(0.3);
    sound.Finish(-11);
    return sound;
}

Recording HintUse() {
    Recording sound(1.3);
    sound.Breeze(0, 0.5, 700, 3200, 0.25, 7);
    sound.Play(Glass, 0.05, 0.055, "g5 a5 c6 d6 e6 g6", 0.3, 0.1);
    sound.Room(0.35);
    sound.Finish(-12);
    return sound;
}

Recording BestMove() {
    Recording sound(1.7);
    sound.Play(Marimba, 0, 0.075, "c5 d5 e5 g5 a5 c6", 0.45, -0.2);
    // Six marimba notes of 0.075 fill 0.45 seconds, so this answer falls on the next step.
    sound.Play(Kalimba, 0.45, 0.1, "e6+g6 . c7", 0.3, 0.2);
    sound.Breeze(0.3, 0.8, 2000, 4200, 0.1, 6);
    sound.Room(0.35);
    sound.Finish(-9);
    return sound;
}

// A recipe is made without arguments, so the lambdas bind the note and the wood for each variant
// of Snap.
const RecipeBook Book{
    {"PutPiece1", [] { return Snap("c5", 560); }},
    {"PutPiece2", [] { return Snap("d5", 590); }},
    {"PutPiece3", [] { return Snap("e5", 575); }},
    {"PutPiece4", [] { return Snap("g4", 545); }},
    {"Win", Win},
    {"HintAdd", HintAdd},
    {"HintUse", HintUse},
    {"BestMove", BestMove},
};

}  // namespace
}  // namespace vellicor::tools
