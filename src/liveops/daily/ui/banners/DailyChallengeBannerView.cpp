/*
 * Draws today's challenge into the banner's content and switches that content on and off with the
 * banner. One reading of today's progress decides the star, the ring, the words and the button,
 * and the button is then sized to the words just set. The two banner classes treat their content
 * alike and differ in the base class they extend: the content goes on before the base shows, and
 * off after the base has hidden.
 */
#include "liveops/daily/ui/banners/DailyChallengeBannerView.h"

#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

void DailyChallengeBannerContent::UpdateView() {
    using enum DailyThemeColorKey;
    const DateTime today = DailyChallengeTimeManager::Today();
    const float progress = Service<DailyChallengeController>().GetProgressForDay(today);
    const bool isSolved = IsComplete(progress);
    ShowText(*_dateText, DayText(today));
    _imageStar->SetColor(ThemeColor(isSolved ? banner_star_unlocked : banner_star_locked));
    _completedDayBackground->SetActive(isSolved);
    _progress->GetNode()->SetActive(!isSolved);
    _progress->SetProgressValue(std::min(progress, Constants::BannerProgressBarMaxProgressValue));

    // A solved day overrides this key. Otherwise progress 0 gives the play text, and a started
    // level, say 0.4, the continue text.
    const char* unsolvedKey = progress > 0 ? Constants::BannerContinue : Constants::BannerPlay;
    ShowText(*_buttonText, Localized(isSolved ? Constants::BannerCompleted : unsolvedKey));
    _buttonText->SetColor(ThemeColor(isSolved ? dc_banner_button_text_completed : text_banner_default));
    _buttonImage->SetEnabled(!isSolved);
    // Has to come after the text is set, because it measures the words.
    FitButton();
}

// The button fits its words. Where the banner is too narrow for that, the words shrink.
void DailyChallengeBannerContent::FitButton() {
    // With the default padding of 2 * 10 and a banner 200 wide, widest is 184. Words 40 wide need
    // 60, so the button takes its minimum of 72. Words 180 wide need 200, so the button stops at
    // 184 and the words shrink into 164.
    constexpr float ContentOffset = 8;
    const float widest = GetRectangle()->Size().x - 2 * ContentOffset, padding = 2 * _buttonTextAndContentOffset;
    _buttonText->SetAutoSize(false);
    // Measuring at the largest size, with auto-size off, keeps an earlier shrink from distorting
    // the width.
    _buttonText->SetFontSize(_buttonText->MaxSize());
    const float textWidth = _buttonText->PreferredWidth();
    _buttonText->GetRectangle()->SetSize({std::min(textWidth, widest - padding), _buttonTextHeight});
    _buttonText->SetAutoSize(textWidth + padding > widest);
    _buttonImage->GetRectangle()->SetWidth(std::min(std::max(textWidth + padding, _minimalButtonSize), widest));
}

void DailyChallengeBannerView::OnShow() {
    _content->GetNode()->SetActive(true);
    DailyChallengeAbstractBanner::OnShow();
}

void DailyChallengeBannerView::OnHide() {
    DailyChallengeAbstractBanner::OnHide();
    _content->GetNode()->SetActive(false);
}

void DailyChallengeBannerControllerLegacy::Show() {
    _content->GetNode()->SetActive(true);
    DailyChallengeAbstractBannerLegacy::Show();
}

void DailyChallengeBannerControllerLegacy::Hide() {
    DailyChallengeAbstractBannerLegacy::Hide();
    _content->GetNode()->SetActive(false);
}

}  // namespace vellicor::daily
