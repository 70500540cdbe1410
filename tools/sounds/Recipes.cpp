/*
 * Composes the sounds of the game in code, one function for each, from struck notes, slides,
 * filtered noise and soft chords. A recipe opens a Recording of fixed length, adds layers at times
 * in seconds, and then calls Room, if it wants an echo, and Finish. Layers simply add up, so their
 * order is free, but Room must follow them all and Finish must come last. Finish scales the whole
 * to a given peak in decibels, so the gains set only the balance within one sound.
 */
#include "Recipes.h"

#include <string>

namespace vellicor::tools {

namespace {

/// A piece snaps into its place: two bits of wood meet, and a warm bar answers.
Recording Snap(std::string_view note, double wood) {
    Recording sound(0.7);
    sound.Strike(Wood, 0, wood, 0.5, -0.1);
    // The second knock is 1.26 times higher, about a major third: wood at 560 is answered at
    // 705.6, 22 milliseconds later.
    sound.Strike(Wood, 0.022, wood * 1.26, 0.75, 0.1);
    sound.Slide(0.02, 0.09, 210, 150, 0.45);
    sound.Strike(Marimba, 0.024, Pitch(note), 0.62);
    // Half the frequency is the same note an octave down, which also rings longer, since Strike
    // stretches low notes.
    sound.Strike(Marimba, 0.026, Pitch(note) / 2, 0.3);
    sound.Room(0.18);
    sound.Finish(-8);
    return sound;
}

Recording ButtonClick() {
    Recording sound(0.25);
    sound.Strike(Wood, 0, 880, 0.6);
    sound.Strike(Marimba, 0.002, Pitch("g5"), 0.22);
    // There is no Room here, so the click stays dry and short.
    sound.Finish(-14);
    return sound;
}

Recording PieceTake() {
    Recording sound(0.4);
    // The rising slide and the rising breeze start together, with the note just behind them.
    sound.Slide(0, 0.07, 320, 520, 0.4);
    sound.Strike(Marimba, 0.01, Pitch("e5"), 0.35);
    sound.Breeze(0, 0.12, 900, 2200, 0.12);
    sound.Finish(-15);
    return sound;
}

Recording WrongPlace() {
    Recording sound(0.8);
    sound.Strike(Marimba, 0, Pitch("e4"), 0.6);
    // The fall from e4 to c4 and the louder second note carry the meaning; the low slide starts
    // with that second note.
    sound.Strike(Marimba, 0.11, Pitch("c4"), 0.7);
    sound.Slide(0.11, 0.12, 170, 120, 0.25);
    sound.Room(0.12);
    sound.Finish(-14);
    return sound;
}

Recording StageComplete() {
    Recording sound(2);
    sound.Play(Marimba, 0, 0.09, "c5 e5 g5 . c6", 0.6, -0.15);
    // The kalimba enters with the marimba's c6: that note is the fifth step, and 4 * 0.09 = 0.36.
    // Change the step and this time must change too.
    sound.Play(Kalimba, 0.36, 0.09, "c6+e6", 0.32, 0.2);
    sound.Pad(0.1, 1.4, "c4 g4 e5", 0.05);
    sound.Room(0.35);
    sound.Finish(-9);
    return sound;
}

Recording Win() {
    Recording sound(4.2);
    sound.Play(Marimba, 0, 0.11, "g4 c5 e5 g5 . e5 g5 . c6", 0.6, -0.15);
    sound.Play(Marimba, 0, 0.11, "c4 . . g4 . . . . c4+g4", 0.4, 0.1);
    // Both marimba lines reach their ninth step at 8 * 0.11 = 0.88, where the kalimba takes over,
    // so the three meet on one beat.
    sound.Play(Kalimba, 0.88, 0.12, "c6+e6 . d6 e6 g6 . a6 . g6+c7", 0.3, 0.25);
    sound.Pad(0.2, 1.4, "c4 e4 a4", 0.05);
    // This chord swells from 0.9 while the first one fades until 1.6, so the harmony changes
    // without a gap.
    sound.Pad(0.9, 2.6, "c4 g4 c5 e5", 0.07);
    sound.Room(0.4);
    sound.Finish(-7);
    return sound;
}

Recording HintAdd() {
    Recording sound(1.1);
    sound.Play(Kalimba, 0, 0.07, "e5 g5 c6", 0.5);
    // The glass joins on the kalimba's third note, at 2 * 0.07 = 0.14.
    sound.Play(Glass, 0.14, 0.07, "e6 g6", 0.16, 0.3);
    sound.Room(0.3);
    sound.Finish(-11);
    return sound;
}

Recording HintUse() {
    Recording sound(1.3);
    sound.Breeze(0, 0.5, 700, 3200, 0.25, 7);
    // The last of the six notes falls at 0.05 + 5 * 0.055 = 0.325, while the breeze is still
    // blowing.
    sound.Play(Glass, 0.05, 0.055, "g5 a5 c6 d6 e6 g6", 0.3, 0.1);
    sound.Room(0.35);
    sound.Finish(-12);
    return sound;
}

Recording ExtraPieceFly() {
    Recording sound(1.1);
    sound.Breeze(0, 0.8, 400, 1900, 0.5, 5);
    // The notes are spread over the breeze: the last starts at 0.6, and the breeze ends at 0.8.
    sound.Play(Kalimba, 0.05, 0.11, "c5 d5 e5 g5 a5 c6", 0.22, -0.1);
    sound.Room(0.3);
    sound.Finish(-13);
    return sound;
}

Recording ExtraPieceCollect() {
    Recording sound(1.2);
    sound.Strike(Wood, 0, 640, 0.4);
    // The chord comes just after the wood, e6 follows at 0.08 and the glass at 0.16, so the sound
    // climbs as it thins out.
    sound.Play(Kalimba, 0.01, 0.07, "g5+c6 e6", 0.5);
    sound.Strike(Glass, 0.16, Pitch("c7"), 0.12, 0.3);
    sound.Room(0.3);
    sound.Finish(-10);
    return sound;
}

Recording BestMove() {
    Recording sound(1.7);
    sound.Play(Marimba, 0, 0.075, "c5 d5 e5 g5 a5 c6", 0.45, -0.2);
    // The run has six steps of 0.075, so 0.45 is where its seventh would fall, and the kalimba
    // carries on without a break.
    sound.Play(Kalimba, 0.45, 0.1, "e6+g6 . c7", 0.3, 0.2);
    sound.Breeze(0.3, 0.8, 2000, 4200, 0.1, 6);
    sound.Room(0.35);
    sound.Finish(-9);
    return sound;
}

Recording Coins() {
    Recording sound(1.1);
    sound.Play(Glass, 0, 0.06, "a6 e6 g6", 0.35);
    // The offset and the longer step weave these notes between the first three: 0, 0.03, 0.06,
    // 0.105, 0.12.
    sound.Play(Glass, 0.03, 0.075, "c7 d7", 0.14, 0.3);
    sound.Strike(Wood, 0, 1500, 0.12);
    sound.Room(0.2);
    sound.Finish(-14);
    return sound;
}

Recording WindowOpen() {
    Recording sound(0.6);
    sound.Breeze(0, 0.22, 500, 1300, 0.3, 3);
    sound.Play(Marimba, 0.03, 0.07, "g4 c5", 0.35);
    sound.Room(0.2);
    sound.Finish(-16);
    return sound;
}

Recording PageTurn() {
    Recording sound(0.4);
    sound.Breeze(0, 0.2, 1500, 3600, 0.5, 1.5);
    // The falling breath starts 0.08 seconds before the rising one ends, so the two blend into one
    // movement.
    sound.Breeze(0.12, 0.16, 3000, 1200, 0.3, 1.5);
    sound.Finish(-17);
    return sound;
}

Recording Pour() {
    Recording sound(1.1);
    sound.Breeze(0, 1, 900, 1700, 0.16, 3);
    for (int drop = 0; drop < 15; ++drop) {
        // The pitch climbs by 38 a drop, while the remainder runs through 0, 2, 4, 1, 3 and
        // scatters it. Drop 3 starts at 420 + 114 + 130 = 664 and slides up to 996. The sequence
        // is fixed, so each build makes the same sound.
        const double pitch = 420 + 38 * drop + 130 * (drop * 7 % 5);
        sound.Slide(0.04 + 0.058 * drop, 0.07, pitch, pitch * 1.5, 0.2 + 0.05 * (drop % 3));
    }
    sound.Room(0.2);
    sound.Finish(-14);
    return sound;
}

Recording Grow() {
    Recording sound(1.3);
    // The slide rises by exactly an octave under the climbing notes.
    sound.Slide(0, 0.35, 260, 520, 0.2);
    sound.Play(Kalimba, 0.08, 0.1, "c5 e5 g5 a5 e6", 0.4);
    sound.Room(0.35);
    sound.Finish(-12);
    return sound;
}

Recording BlockBreak() {
    Recording sound(0.5);
    // Four knocks at uneven times, each quieter than the last, jump from side to side like falling
    // bits.
    sound.Strike(Wood, 0, 420, 0.8, -0.2);
    sound.Strike(Wood, 0.035, 610, 0.5, 0.3);
    sound.Strike(Wood, 0.08, 530, 0.35, -0.3);
    sound.Strike(Wood, 0.13, 760, 0.2, 0.2);
    sound.Breeze(0, 0.25, 900, 300, 0.4, 1.5);
    sound.Room(0.2);
    sound.Finish(-13);
    return sound;
}

/// Sixteen quiet bars of three seconds that run on into themselves.
Recording Music() {
    struct Bar {
        // Low, Bars and Song hold eight steps each, with a dot for a rest. A ninth would sound
        // over the next bar. Chord has no steps, because Pad plays its notes all at once.
        std::string_view Low, Chord, Bars, Song;
    };
    static constexpr double Step = 0.375;
    static const Bar bars[] = {
        {"c3 . . . g3 . . .", "c4 e4 g4", ". . g4 . c5 . e5 .", "g5 . . . e5 . . ."},
        {"a2 . . . e3 . . .", "c4 e4 a4", ". . e4 . a4 . c5 .", ". . d5 . c5 . . ."},
        {"d3 . . . a3 . . .", "d4 g4 a4", ". . a4 . d5 . g5 .", ". . . . a5 . g5 ."},
        {"g2 . . . d3 . . .", "d4 g4 c5", ". . g4 . d5 . . .", "d5 . . . . . . ."},
        {"c3 . . . g3 . . .", "c4 e4 g4", ". . g4 . c5 . e5 .", "g5 . . . a5 . g5 ."},
        {"a2 . . . e3 . . .", "c4 e4 g4", ". . e4 . g4 . c5 .", "e5 . . . . . d5 ."},
        {"d3 . . . a3 . . .", "d4 a4 c5", ". . a4 . c5 . d5 .", "c5 . . . a4 . . ."},
        {"c3 . . . g3 . . .", "c4 g4 e5", ". . g4 . c5 . . .", ". . . . . . . ."},
        {"a2 . . . e3 . a3 .", "c4 e4 a4", ". . c5 . e5 . a5 .", "c6 . . . a5 . . ."},
        {"e3 . . . g3 . . .", "c4 g4 c5", ". . c5 . e5 . g5 .", ". . g5 . e5 . . ."},
        {"d3 . . . a3 . . .", "d4 a4 d5", ". . a4 . d5 . e5 .", "a5 . . . g5 . e5 ."},
        {"g2 . . . d3 . . .", "d4 g4 a4", ". . g4 . a4 . d5 .", "d5 . . . . . . ."},
        {"a2 . . . e3 . . .", "c4 e4 g4", ". . e4 . g4 . a4 .", ". . c5 . d5 . e5 ."},
        {"d3 . . . a3 . . .", "d4 g4 a4", ". . g4 . a4 . d5 .", "g5 . . . e5 . d5 ."},
        {"g2 . . . d3 . g3 .", "d4 g4 c5", ". . d4 . g4 . c5 .", "c5 . . . d5 . . ."},
        {"c3 . . . g3 . . .", "c4 e4 g4", ". . g4 . c5 . . .", "c5 . . . . . . ."},
    };
    // The length follows the table: 16 bars of 8 steps of 0.375 seconds make 48 seconds, and
    // another bar would add 3.
    Recording sound(Step * 8 * static_cast<double>(std::size(bars)), true);
    double at = 0;
    for (const Bar& bar : bars) {
        sound.Play(Marimba, at, Step, bar.Low, 0.36, -0.15);
        sound.Play(Marimba, at, Step, bar.Bars, 0.2, 0.3);
        sound.Play(Kalimba, at, Step, bar.Song, 0.22, -0.25);
        // A chord lasts 12 steps, or 4.5 seconds, and so overlaps the following bar by 1.5 seconds
        // while the next chord swells.
        sound.Pad(at, Step * 12, bar.Chord, 0.03);
        at += Step * 8;
    }
    sound.Room(0.5);
    sound.Finish(-12);
    return sound;
}

}  // namespace

const std::vector<Recipe>& Recipes() {
    // Make is a plain function pointer, so the lambdas that give Snap its note and wood must
    // capture nothing.
    static const std::vector<Recipe> recipes{
        {"ButtonClick", ButtonClick},
        {"PutPiece1", [] { return Snap("c5", 560); }},
        {"PutPiece2", [] { return Snap("d5", 590); }},
        {"PutPiece3", [] { return Snap("e5", 575); }},
        {"PutPiece4", [] { return Snap("g4", 545); }},
        {"PieceTake", PieceTake},
        {"WrongPlace", WrongPlace},
        {"StageComplete", StageComplete},
        {"Win", Win},
        {"HintAdd", HintAdd},
        {"HintUse", HintUse},
        {"ExtraPieceFly", ExtraPieceFly},
        {"ExtraPieceCollect", ExtraPieceCollect},
        {"BestMove", BestMove},
        {"Coins", Coins},
        {"WindowOpen", WindowOpen},
        {"PageTurn", PageTurn},
        {"Pour", Pour},
        {"Grow", Grow},
        {"BlockBreak", BlockBreak},
        {"Music", Music},
    };
    return recipes;
}

}  // namespace vellicor::tools
