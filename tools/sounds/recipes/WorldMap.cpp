#include "../Recipes.h"

namespace vellicor::tools {
namespace {

// The chime of a cabin, and the air that rushes by.
Recording TakeOff() {
    Recording sound(1.3);
    sound.Play(Kalimba, 0, 0.16, "g5 c6", 0.45);
    sound.Breeze(0.1, 0.9, 500, 2600, 0.3, 1.5);
    sound.Room(0.3);
    sound.Finish(-14);
    return sound;
}

Recording TicketPunch() {
    Recording sound(0.8);
    sound.Strike(Wood, 0, 880, 0.6, 0);
    sound.Strike(Wood, 0.06, 660, 0.4, 0);
    sound.Play(Kalimba, 0.12, 0.07, "e5 g5 c6", 0.4);
    sound.Room(0.25);
    sound.Finish(-14);
    return sound;
}

const RecipeBook Book{
    {"TakeOff", TakeOff},
    {"TicketPunch", TicketPunch},
};

}  // namespace
}  // namespace vellicor::tools
