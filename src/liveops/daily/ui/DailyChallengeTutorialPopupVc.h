#pragma once

#include "liveops/daily/DailyChallengeSettings.h"
#include "ui/windows/popups/PagedPopup.h"

namespace vellicor::daily {

struct DailyChallengeTutorialSettings {
    std::shared_ptr<DailyChallengeTutorialPages> Pages;
    int StartIndex = 0;
};

// A picture with a sentence below it.
class DailyChallengeTutorialSliderPage : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeTutorialSliderPage;
        fields.template Class<Self, Component>();
        fields("logoRect", &Self::_logoRect);
        fields("localizationKey", &Self::_localizationKey);
        fields("description", &Self::_description);
        fields("additionalHeight", &Self::_additionalHeight);
        fields("updateLogoSize", &Self::_updateLogoSize);
    }

    float ShowAndGetHeight();  // the page must have its width

private:
    Ref<Rectangle> _logoRect;
    std::string _localizationKey;
    Ref<Text> _description;
    float _additionalHeight = 0;   // what the page needs beside its text
    bool _updateLogoSize = false;  // the picture takes whatever height the text leaves
};

// Explains the daily challenge at the first visit to the calendar.
class DailyChallengeTutorialPopupVc : public ui::PagedPopup, public ui::IOpen<DailyChallengeTutorialSettings> {
public:
    static void Describe(auto& fields) { fields.template Class<DailyChallengeTutorialPopupVc, PagedPopup>(); }

    std::string ScreenId() const override;
    void Open(DailyChallengeTutorialSettings settings) override { _settings = std::move(settings); }

protected:
    int BuildPages() override;
    void ShowButtonText(Text& label, bool isLastPage) override;
    void RequestButtonSound() override;
    void OnClosed() override { ClearPages(); }

private:
    float ShowPages(float width);  // returns the height of the tallest
    void ClearPages();

    DailyChallengeTutorialSettings _settings;
    std::vector<Ref<Node>> _pages;
};

}  // namespace vellicor::daily
