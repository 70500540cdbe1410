/*
 * Declares the star window: a view that computes its own layout and a controller that acts on its
 * buttons. Showing the window or changing its width leads to UpdateLayout, which sizes the panel
 * and then places texts, stars and buttons from the measures in Layout. The buttons' actions reach
 * the controller through Subscribe, and each is reported before the window closes.
 */
#pragma once

#include "engagement/rate_us/RateUsWindowBase.h"

namespace vellicor::engagement::rate_us {

// Five stars over two buttons. The panel is as high as its texts need, in any language.
class RateUsFilteredWindowView : public RateUsViewBase {
public:
    struct Layout {
        // The quoted names tie described values to the members. A member can be renamed freely,
        // but a changed key no longer matches values stored under the old one.
        static void Describe(auto& fields) {
            fields.template Class<Layout>();
            fields("contentMinWidth", &Layout::ContentMinWidth);
            fields("contentMaxWidth", &Layout::ContentMaxWidth);
            fields("contentMinHeight", &Layout::ContentMinHeight);
            fields("minContentPadding", &Layout::MinContentPadding);
            fields("minTitleHeight", &Layout::MinTitleHeight);
            fields("minDescription1Height", &Layout::MinDescription1Height);
            fields("minDescription2Height", &Layout::MinDescription2Height);
            fields("spaceBeforeTitle", &Layout::SpaceBeforeTitle);
            fields("spaceBeforeStars", &Layout::SpaceBeforeStars);
            fields("spaceBeforeDescription", &Layout::SpaceBeforeDescription);
            fields("spaceBetweenDescription", &Layout::SpaceBetweenDescription);
            fields("spaceAfterDescription", &Layout::SpaceAfterDescription);
            fields("starsSpace", &Layout::StarsSpace);
            fields("starsSpaceSmall", &Layout::StarsSpaceSmall);
            fields("starsSize", &Layout::StarsSize);
            fields("starsSizeSmall", &Layout::StarsSizeSmall);
            fields("starsSmallResolution", &Layout::StarsSmallResolution);
            fields("buttonMargins", &Layout::ButtonMargins);
            fields("buttonPaddings", &Layout::ButtonPaddings);
            fields("buttonSpaceDefault", &Layout::ButtonSpaceDefault);
            fields("buttonSpaceMin", &Layout::ButtonSpaceMin);
        }

        // The least height is what the default spaces and least text heights add up to: 40 + 28 +
        // 98 + 40 + 6 + 20 + 106 = 338. Change one of them and this should be reconsidered.
        float ContentMinWidth = 288, ContentMaxWidth = 327, ContentMinHeight = 338;
        // With 32, the panel has its greatest width in windows from 359 up and its least in those
        // of 320 or less.
        float MinContentPadding = 32;  // both sides together
        // A shorter text still takes up this height, so the parts below it don't move up.
        float MinTitleHeight = 28, MinDescription1Height = 40, MinDescription2Height = 20;
        float SpaceBeforeTitle = 40, SpaceBeforeStars = 92;  // from the top, with a title of the least height
        float SpaceBeforeDescription = 98;                   // from the title's bottom
        float SpaceBetweenDescription = 6, SpaceAfterDescription = 106;
        float StarsSpace = 1, StarsSpaceSmall = 0, StarsSize = 50, StarsSizeSmall = 44;
        // Compared with the panel, not the window: with the default padding the small stars appear
        // in windows narrower than 344. At exactly 312 the stars are large.
        float StarsSmallResolution = 312;  // a narrower panel has the small stars
        // Margins and paddings count once for each side. A panel of 327 leaves 327 - 48 = 279 for
        // the row, so equal buttons are 131.5 wide with the default gap and 135.5 with the least,
        // and hold texts of up to 99.5 and 103.5.
        float ButtonMargins = 24, ButtonPaddings = 16, ButtonSpaceDefault = 16, ButtonSpaceMin = 8;
    };

    // How two buttons share their row.
    struct ButtonRow {
        // Width1 + Gap + Width2 fills the panel's width less the margins, whichever way the row is
        // shared.
        float Width1 = 0, Width2 = 0, Gap = 0;
        // True only if the longer text doesn't fit half the row even with the least gap; the texts
        // then size themselves.
        bool ShrinksTexts = false;

        // Depends on its arguments alone, so it can be tried without a view. The text widths must
        // be those at full size.
        static ButtonRow Of(const Layout& layout, float contentWidth, float text1, float text2);
    };

    static void Describe(auto& fields) {
        fields.template Class<RateUsFilteredWindowView, RateUsViewBase>();
        fields("layout", &RateUsFilteredWindowView::_layout);
        fields("content", &RateUsFilteredWindowView::_contentRect);
        fields("starsRow", &RateUsFilteredWindowView::_starsRect);
        fields("stars", &RateUsFilteredWindowView::_starsRects);
        fields("title", &RateUsFilteredWindowView::_title);
        fields("description1", &RateUsFilteredWindowView::_description1);
        fields("description2", &RateUsFilteredWindowView::_description2);
        fields("button1", &RateUsFilteredWindowView::_button1Rect);
        fields("button2", &RateUsFilteredWindowView::_button2Rect);
        fields("button1Text", &RateUsFilteredWindowView::_button1Text);
        fields("button2Text", &RateUsFilteredWindowView::_button2Text);
        fields("buttonYes", &RateUsFilteredWindowView::_buttonYes);
        fields("buttonNo", &RateUsFilteredWindowView::_buttonNo);
        fields("close", &RateUsFilteredWindowView::_close);
        fields("background", &RateUsFilteredWindowView::_background);
    }

    // This overload would hide those of the base class, hence the using-declaration after it.
    void Subscribe(Action onYes, Action onNo, const Action& onClose);
    using AbstractWindowView::Subscribe;
    void SetLocalization(const RateUsLocalizationFacade& facade) override;
    // Can be repeated at will, since each part is placed anew and not moved from where it was.
    void UpdateLayout();

    void OnResized() override;

private:
    // Needs the panel's width and the texts' contents in place, as the preferred heights follow
    // from both.
    void PlaceTexts();
    void PlaceStars(float contentWidth);
    void PlaceButtons(float contentWidth);

    Layout _layout;
    Ref<Rectangle> _contentRect, _starsRect, _button1Rect, _button2Rect;
    // From left to right: each star is placed one step after the one before it in this list.
    std::vector<Ref<Rectangle>> _starsRects;
    Ref<Text> _title, _description1, _description2, _button1Text, _button2Text;
    Ref<Button> _buttonYes, _buttonNo, _close;
    Ref<Button> _background;  // optional

    // Null until SetLocalization, which is how UpdateLayout knows that it is too early.
    Ref<const RateUsLocalizationFacade> _facade;
    float _width = 0;  // of the window, when it was last laid out
};

// Asks for the stars first, and sends only the happy player to the platform's dialog.
class RateUsFilteredWindowController : public RateUsControllerBase<RateUsFilteredWindowView> {
public:
    std::string ScreenId() const override { return "rate_us_filtered"; }

protected:
    // Adds a layout once the base class has done its part.
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;

private:
    // Of the three answers only this one marks the player as rated.
    void OnFullRating();
    void OnLowerRating();
    void OnClose();
    // Shared by the three answers; only the lower rating passes a scenario.
    void Answer(RateUsAnalytics::PopupAction action, const std::string& scenario = {});
};

}  // namespace vellicor::engagement::rate_us
