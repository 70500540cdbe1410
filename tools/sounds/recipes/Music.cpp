/*
 * Lays a table of bars one after another into a single long Recording. Each row feeds four layers
 * that start together: two marimba lines, a kalimba melody and a soft chord. The room and the
 * final scaling come once, after the last bar, so that the balance between bars stays as written.
 */
#include "../Recipes.h"

namespace vellicor::tools {
namespace {

// Sixteen quiet bars of three seconds that run on into themselves.
Recording Music() {
    // Low, Bars and Song are read in steps, so each needs eight entries, with dots for rests; a
    // ninth would sound in the next bar. Chord has no steps: its notes swell together.
    struct Bar {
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
    // The length follows the table: 0.375 * 8 * 16 = 48 seconds.
    Recording sound(Step * 8 * static_cast<double>(std::size(bars)), true);
    double at = 0;
    for (const Bar& bar : bars) {
        sound.Play(Marimba, at, Step, bar.Low, 0.36, -0.15);
        sound.Play(Marimba, at, Step, bar.Bars, 0.2, 0.3);
        sound.Play(Kalimba, at, Step, bar.Song, 0.22, -0.25);
        // A chord lasts twelve steps, 4.5 seconds, while the next bar starts after 3, so
        // neighbouring chords overlap for 1.5 seconds and no gap is heard between them.
        sound.Pad(at, Step * 12, bar.Chord, 0.03);
        at += Step * 8;
    }
    sound.Room(0.5);
    sound.Finish(-12);
    return sound;
}

const RecipeBook Book{
    {"Music", Music},
};

}  // namespace
}  // namespace vellicor::tools
