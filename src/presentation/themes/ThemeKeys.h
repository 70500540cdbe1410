/*
 * Names the colour and sprite keys that modules have in common. Renaming a member changes the key
 * that is looked up, so the theme data has to follow.
 */
#pragma once

#include <cstdint>

#include "engine/EnumNames.h"

// Keys that all modules share; a key is the member's name.
namespace vellicor::presentation {

enum class CommonThemeColor : int32_t {
    None = 0,
    MainColor = 10,
    Separator = 11,
    Background = 30,
    Background2 = 31,
    Label = 50,
    Label2 = 51,
    Label3 = 52,
    Label4 = 53,
    CalloutText = 54,
    JexoBlue = 70,
    JexoGray = 71,
    JexoOrange = 72,
    JexoGreen = 73,
    JexoRed = 74,
    JexoPink = 75,
    JexoIndigo = 76,
    JexoYellow = 77,
    JexoGray1 = 90,
    JexoGray2 = 91,
    JexoGray3 = 92,
    JexoGray4 = 93,
    JexoGray5 = 94,
    BackgroundTransparent = 110,
};

// Background names a colour as well; the two do not clash, because themes keep colours and sprites
// in separate lists.
enum class CommonThemeSprite : int32_t { None = 0, Background = 30, Background2 = 31 };

}  // namespace vellicor::presentation

// Has to be declared before anything uses EnumCount for this enumeration. The highest member value
// is 110, below the 128 given here.
template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::presentation::CommonThemeColor> = 128;
