#include "../Recipes.h"

namespace vellicor::tools {
namespace {

// A run climbs while the postcard rises, and a chord greets it when it springs back.
Recording PostcardWin() {
    Recording sound(3.4);
    sound.Breeze(0.2, 1.4, 900, 5200, 0.12, 2);
    sound.Play(Kalimba, 0.1, 0.18, "c5 d5 e5 g5 a5 c6 d6 e6", 0.3);
    sound.Play(Kalimba, 1.6, 0.02, "c5 g5 e6", 0.42);
    sound.Play(Glass, 1.66, 0.09, "c6 e6 g6 c7", 0.22);
    sound.Room(0.35);
    sound.Finish(-12);
    return sound;
}

Recording KeyClink() {
    Recording sound(0.6);
    sound.Strike(Glass, 0, Pitch("e6"), 0.35);
    sound.Strike(Glass, 0.045, Pitch("a6"), 0.3);
    sound.Room(0.18);
    sound.Finish(-16);
    return sound;
}

const RecipeBook Book{
    {"PostcardWin", PostcardWin},
    {"KeyClink", KeyClink},
};

}  // namespace
}  // namespace vellicor::tools
