/*
 * Makes two sounds, a climbing run over rising air and a knock with a bright chord, and lists them
 * by name.
 */
#include "../Recipes.h"

namespace vellicor::tools {
namespace {

Recording ExtraPieceFly() {
    Recording sound(1.1);
    sound.Breeze(0, 0.8, 400, 1900, 0.5, 5);
    sound.Play(Kalimba, 0.05, 0.11, "c5 d5 e5 g5 a5 c6", 0.22, -0.1);
    sound.Room(0.3);
    sound.Finish(-13);
    return sound;
}

Recording ExtraPieceCollect() {
    Recording sound(1.2);
    sound.Strike(Wood, 0, 640, 0.4);
    sound.Play(Kalimba, 0.01, 0.07, "g5+c6 e6", 0.5);
    // The glass follows the e6, which sounds at 0.01 + 0.07 = 0.08.
    sound.Strike(Glass, 0.16, Pitch("c7"), 0.12, 0.3);
    sound.Room(0.3);
    sound.Finish(-10);
    return sound;
}

const RecipeBook Book{
    {"ExtraPieceFly", ExtraPieceFly},
    {"ExtraPieceCollect", ExtraPieceCollect},
};

}  // namespace
}  // namespace vellicor::tools
