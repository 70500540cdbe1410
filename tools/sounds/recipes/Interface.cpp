/*
 * Makes two short sounds led by a knock of wood and lists them by name.
 */
#include "../Recipes.h"

namespace vellicor::tools {
namespace {

Recording ButtonClick() {
    Recording sound(0.25);
    sound.Strike(Wood, 0, 880, 0.6);
    sound.Strike(Marimba, 0.002, Pitch("g5"), 0.22);
    sound.Finish(-14);
    return sound;
}

Recording Coins() {
    Recording sound(1.1);
    sound.Play(Glass, 0, 0.06, "a6 e6 g6", 0.35);
    // This run falls between the notes of the first: 0.03 and 0.105 against 0, 0.06 and 0.12.
    sound.Play(Glass, 0.03, 0.075, "c7 d7", 0.14, 0.3);
    sound.Strike(Wood, 0, 1500, 0.12);
    sound.Room(0.2);
    sound.Finish(-14);
    return sound;
}

const RecipeBook Book{
    {"ButtonClick", ButtonClick},
    {"Coins", Coins},
};

}  // namespace
}  // namespace vellicor::tools
