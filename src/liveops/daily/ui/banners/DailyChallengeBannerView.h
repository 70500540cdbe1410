/*
 * Declares the content that draws the banner, and two banner classes that hold a reference to such
 * content and pass UpdateView on to it. They exist side by side because their base classes offer
 * different hooks for showing and hiding. The content works out its picture from today's progress
 * whenever it is told to update, and keeps no copy of that progress.
 */
#pragma once

#include "engine/text/Text.h"
#include "liveops/daily/ui/banners/DailyChallengeAbstractBanner.h"
#include "ui/controls/ProgressRing.h"

// The module's own banners, for a host that brings none.
namespace vellicor::daily {

// Shows today's date, a star in a ring of today's progress, and a button that says play, continue or completed.
class DailyChallengeBannerContent : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeBannerContent;
        fields.template Class<Self, Component>();
        fields("dateText", &Self::_dateText);
        fields("buttonText", &Self::_buttonText);
        fields("buttonImage", &Self::_buttonImage);
        fields("completedDayBackground", &Self::_completedDayBackground);
        fields("imageStar", &Self::_imageStar);
        fields("progress", &Self::_progress);
        fields("minimalButtonSize", &Self::_minimalButtonSize);
        fields("buttonTextHeight", &Self::_buttonTextHeight);
        fields("buttonTextAndContentOffset", &Self::_buttonTextAndContentOffset);
    }

    void UpdateView();
    // The button's width limit comes from the banner's own width, so a resize needs a new fit,
    // while texts and colours can stay as they are.
    void OnResized() override { FitButton(); }

private:
    void FitButton();

    Ref<Text> _dateText, _buttonText;
    Ref<Image> _buttonImage, _imageStar;
    Ref<Node> _completedDayBackground;
    Ref<ui::ProgressRing> _progress;
    // The minimum covers the whole button, padding included. The offset counts on both sides, so
    // with these defaults words up to 52 wide leave the button at 72.
    float _minimalButtonSize = 72, _buttonTextHeight = 28, _buttonTextAndContentOffset = 10;
};

// Switches its content in the protected OnShow and OnHide, which the base class also implements.
class DailyChallengeBannerView : public DailyChallengeAbstractBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBannerView, DailyChallengeAbstractBanner>();
        fields("content", &DailyChallengeBannerView::_content);
    }

protected:
    void UpdateView() override { _content->UpdateView(); }
    void OnShow() override;
    void OnHide() override;

private:
    Ref<DailyChallengeBannerContent> _content;
};

// Switches its content by overriding the public Show and Hide themselves, and calls the base class
// from both.
class DailyChallengeBannerControllerLegacy : public DailyChallengeAbstractBannerLegacy {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBannerControllerLegacy, DailyChallengeAbstractBannerLegacy>();
        fields("content", &DailyChallengeBannerControllerLegacy::_content);
    }

    void Show() override;
    void Hide() override;

protected:
    void UpdateView() override { _content->UpdateView(); }

private:
    Ref<DailyChallengeBannerContent> _content;
};

}  // namespace vellicor::daily
