/*
 * Carries rectangles from one canvas to another by way of viewport corners, and gives the daily
 * screens short calls for sound, colours and text. GetRectCorners expresses a rectangle as two
 * opposite corners in shares of the camera's view, and SetRectByCorners turns them back into a
 * place on another screen through AreaOfCorners. Text that Localized has looked up goes to
 * ShowText, which has Shaped prepare it for Arabic before the label receives it.
 */
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

#include "core/extensions/TextMask.h"
#include "engine/drawing/Camera.h"
#include "engine/text/Text.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeSoundController.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/TextPill.h"

namespace vellicor::daily {

using presentation::LocalizationControllerBase;

Corners DailyChallengeUiUtils::GetRectCorners(const Rectangle& rect, const Camera* camera, bool isArabic) {
    Corners corners{};
    if (camera) {
        const std::array<Vec3, 4> world = rect.WorldCorners();
        corners = {camera->WorldToViewport(world[0]), camera->WorldToViewport(world[2])};
    }
    if (isArabic) {
        // Viewport shares run from 0 to 1, so 0.2 becomes 0.8. The left corner thereby turns into
        // the right one, which AreaOfCorners sorts out again.
        for (Vec2& corner : corners) corner.x = 1 - corner.x;
    }
    return corners;
}

Area DailyChallengeUiUtils::AreaOfCorners(const Corners& corners, const Rectangle& fullScreen) {
    // Sorting each axis keeps the size positive for mirrored corners too. On a screen 1000 wide,
    // shares of 0.7 and 0.5 give an area from 0 to 200, counted from the centre.
    const auto [left, right] = std::minmax(corners[0].x, corners[1].x);
    const auto [bottom, top] = std::minmax(corners[0].y, corners[1].y);
    const Vec2 centre{0.5f, 0.5f}, screen = fullScreen.Size();
    return Area::Of((Vec2{left, bottom} - centre) * screen, (Vec2{right, top} - centre) * screen);
}

void DailyChallengeUiUtils::SetRectByCorners(const Corners& corners, Rectangle& rect, const Rectangle& fullScreen) {
    const Area area = AreaOfCorners(corners, fullScreen);
    rect.SetAnchoredPosition(area.Center());
    // The area's full size can serve as the delta because the anchors meet in one point.
    rect.SetSizeDelta(area.Size());
}

void PlayClick() {
    Service<DailyChallengeSoundController>().PlayClick();
}

Color ThemeColor(DailyThemeColorKey key) {
    return presentation::ThemeManager::ColorOf(key);
}

bool IsArabic() {
    return Service<LocalizationControllerBase>().IsArabic();
}

std::string Localized(const std::string& key) {
    return Service<LocalizationControllerBase>().GetValueByKey(key);
}

std::string Shaped(const std::string& text, bool keepsVowelMarks) {
    if (!IsArabic()) return text;
    return presentation::ArabicFixer::Fix(text, keepsVowelMarks, Service<LocalizationControllerBase>().UseHindu());
}

void ShowText(Text& label, const std::string& text, bool keepsVowelMarks) {
    ui::PrepareFont(label);
    label.SetText(Shaped(text, keepsVowelMarks));
    // Where the lines break depends on the font, the width and the text, so this step has to come
    // last.
    if (label.Wraps()) presentation::TextFieldExt::FixArabicLines(&label, IsArabic(), {});
}

std::string DayText(const DateTime& date) {
    // The month's localized text holds a mask that takes the number of the day.
    return FillMask(Localized(MonthTextKey(Constants::MonthForBannerAndWinScreen, date)), date.Day());
}

}  // namespace vellicor::daily
