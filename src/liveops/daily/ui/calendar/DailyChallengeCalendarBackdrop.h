#pragma once

#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"
#include "engine/tween/Sequence.h"
#include "liveops/daily/ui/calendar/DailyChallengeMonthLayout.h"

namespace vellicor::daily {

// What stays behind the calendar's pages: the season's landscape, the light behind the cup, and the sheet under the days.
class DailyChallengeCalendarBackdrop : public Component {
public:
    // A square that grows with the cup's part of the page.
    struct Decoration {
        static void Describe(auto& fields) {
            fields.template Class<Decoration>();
            fields("rect", &Decoration::Rect);
            fields("multiplier", &Decoration::Multiplier);
        }
        Ref<Rectangle> Rect;
        float Multiplier = 1;
    };

    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarBackdrop;
        fields.template Class<Self, Component>();
        fields("flares", &Self::_flares);
        fields("dynamicFlares", &Self::_dynamicFlares);
        fields("topRects", &Self::_topRects);
        fields("bottomRects", &Self::_bottomRects);
        fields("decorations", &Self::_decorations);
        fields("seasons", &Self::_seasons);
        fields("seasonParent", &Self::_seasonParent);
    }

    void Fit(const DailyChallengePageLayout& layout);
    // Fades to the month's season; the first one, and the first after the window was hidden, is there at once.
    void ShowSeason(const DateTime& month);
    void FadeBackFlares(bool isCupWon);
    void FadeDynamicFlares(bool isCupShown);

    void OnCreated() override;
    void OnDisabled() override { _season = -1; }

private:
    void HideOtherSeasons();

    std::vector<Ref<CanvasGroup>> _flares, _dynamicFlares;
    std::vector<Ref<Rectangle>> _topRects, _bottomRects;
    std::vector<Decoration> _decorations;
    std::vector<AssetLink<Template>> _seasons;  // from winter to autumn; each is loaded when it is first seen
    Ref<Node> _seasonParent;

    std::vector<float> _dynamicFlaresDefaultValues;
    std::array<Ref<CanvasGroup>, 4> _seasonViews;
    int _season = -1;
    Tween::Pointer _backFade, _dynamicFade, _seasonFade;
};

}  // namespace vellicor::daily
