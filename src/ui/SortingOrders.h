#pragma once

#include <string_view>

// Sprites, particles and canvases share one global sorting order, which is divided into these bands. A band reaches up
// to the next one. Code writes `SortingOrders::Deck + 1`; a template writes sortingOrder="Deck+1", and the asset packer
// refuses a bare number or an offset that leaves its band.
namespace vellicor::ui::SortingOrders {

inline constexpr int Backdrop = -100;     // backgrounds and everything else behind the board
inline constexpr int Board = 0;           // the sprites of a level; in the menu, the windows
inline constexpr int BoardFrame = 400;    // the frame around a finished picture
inline constexpr int BoardEffects = 500;  // particles over the picture
inline constexpr int Bars = 800;          // the bars and buttons of the game and win screens; the windows of events
inline constexpr int Deck = 1000;         // the deck, its pieces (+1) and the pieces taken out of it (from +5)
inline constexpr int OverPieces = 1050;   // marks and messages over all pieces
inline constexpr int Pointers = 1100;     // hands, tooltips and bursts of stars
inline constexpr int Dialogs = 1200;      // standard popups that override their window's order
inline constexpr int Windows = 2000;      // the windows of the game scene, and so its popups
inline constexpr int Flights = 5000;      // rewards that fly over all windows, and toasts
inline constexpr int Loading = 10000;     // the loading window
inline constexpr int Transition = 15000;  // the dissolve between scenes
inline constexpr int Splash = 20000;      // the splash screen
inline constexpr int System = 30000;      // what the device itself shows, and open drop-down lists

struct Band {
    std::string_view Name;
    int First;
};

// The names that templates use, in ascending order.
inline constexpr Band Bands[] = {
    {"Backdrop", Backdrop},
    {"Board", Board},
    {"BoardFrame", BoardFrame},
    {"BoardEffects", BoardEffects},
    {"Bars", Bars},
    {"Deck", Deck},
    {"OverPieces", OverPieces},
    {"Pointers", Pointers},
    {"Dialogs", Dialogs},
    {"Windows", Windows},
    {"Flights", Flights},
    {"Loading", Loading},
    {"Transition", Transition},
    {"Splash", Splash},
    {"System", System},
};

}  // namespace vellicor::ui::SortingOrders
