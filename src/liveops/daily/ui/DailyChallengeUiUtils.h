#pragma once

#include <string>

#include "liveops/daily/DailyChallengeContext.h"
#include "liveops/daily/DailyChallengeUiController.h"
#include "liveops/daily/ThemeSettingsDaily.h"

namespace vellicor::engine {
class Camera;
class Rectangle;
class Text;
}  // namespace vellicor::engine

// What all screens of the daily challenge need.
namespace vellicor::daily {

// Flights between two screens pass their start as corners, which mean the same on every canvas.
struct DailyChallengeUiUtils {
    // Without a camera both corners are zero. `isArabic` mirrors them, for a rectangle that will stand in a mirrored
    // window.
    static Corners GetRectCorners(const Rectangle& rect, const Camera* camera, bool isArabic);
    // Places a rectangle that is anchored at the centre of `fullScreen`.
    static void SetRectByCorners(const Corners& corners, Rectangle& rect, const Rectangle& fullScreen);
    static Area AreaOfCorners(const Corners& corners, const Rectangle& fullScreen);  // around the screen's centre
};

// Throws if the module has not been initialised.
template <class T>
T& Service() {
    return *DailyChallengeContext::GetInstance<T>();
}

void PlayClick();
Color ThemeColor(DailyThemeColorKey key);

bool IsArabic();
std::string Localized(const std::string& key);
// Returns the text as a label must receive it: Arabic is joined and put in the order in which it is seen.
std::string Shaped(const std::string& text, bool keepsVowelMarks = false);
// The label must have its final width, because the lines of Arabic are put in order too.
void ShowText(Text& label, const std::string& text, bool keepsVowelMarks = false);
// Returns "March 14".
std::string DayText(const DateTime& date);

// Marks up a text for the tester's log.
namespace DebugStringExtension {
inline std::string Bold(const std::string& text) {
    return "<b>" + text + "</b>";
}
}  // namespace DebugStringExtension

}  // namespace vellicor::daily
