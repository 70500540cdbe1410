#pragma once

#include "engine/tween/Curve.h"

// The easing curves that screens share. Modules disagree about which one is their default, so a shared animation takes
// "the default curve" as a parameter.
namespace vellicor::ui::Curves {

const Curve& Default();      // (0.25, 0.1, 0.25, 1): the controls, cards and banners
const Curve& LateDefault();  // (0.25, 0.1, 0.58, 1): the default of postcards, team goal and tournament cards
const Curve& ListDefault();  // (0.25, 0.1, 0.25, 0.1): the default of leaderboard lists
const Curve& EaseIn();       // (0.42, 0, 1, 1)
const Curve& EaseOut();      // (0, 0, 0.58, 1)
const Curve& SteepIn();      // (0.55, 0.05, 0.67, 0.19)
const Curve& SteepInOut();   // (0.64, 0.04, 0.35, 1)

// These go beyond 1 before they settle.
const Curve& Overshoot();      // (0.34, 1.56, 0.64, 1)
const Curve& FastOvershoot();  // (0.23, 1.56, 0.57, 1.24)
const Curve& LateOvershoot();  // (0.25, 0.1, 0.42, 1.44)
const Curve& Spring();         // tension 381.47, friction 20.17; made for 2 s
const Curve& LooseSpring();    // tension 200, friction 12; made for 5.25 s

}  // namespace vellicor::ui::Curves
