#pragma once

namespace vellicor::ui {

// The buttons that a tab bar may have.
enum class TabBarButtonType {
    Empty = 0,
    Main = 1,
    DailyChallenge = 2,
    Statistic = 3,
    CustomButton1 = 4,
    CustomButton2 = 5,
    CustomButton3 = 6,
    Meta = 7,
    Me = 8,
    CustomButton4 = 9,
    CustomButton5 = 10,
    CustomButton6 = 11,
    CustomButton7 = 12,
    CustomButton8 = 13,
    CustomButton9 = 14,
    CustomButton10 = 15
};

}  // namespace vellicor::ui
