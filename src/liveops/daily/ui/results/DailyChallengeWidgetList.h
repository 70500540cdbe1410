#pragma once

#include <deque>

#include "engine/tween/Sequence.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/ScrollView.h"
#include "liveops/daily/ui/results/DailyChallengeWidgetAdapter.h"
#include "ui/controls/DeviceSpecificComponent.h"

namespace vellicor::daily {

// A space that grows with a tablet's screen.
class DailyChallengeWinScreenDynamicEmptySpace : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeWinScreenDynamicEmptySpace;
        fields.template Class<Self, Component>();
        fields("share", &Self::_share);
        fields("safeArea", &Self::_safeArea);
        fields("useDynamicForNoWidgetsLayout", &Self::_useDynamicForNoWidgetsLayout);
    }

    void UpdateHeight(bool hasWidgets);

private:
    std::shared_ptr<ui::DeviceSpecificFloat> _share;  // of the safe area's height
    Ref<Rectangle> _safeArea;
    bool _useDynamicForNoWidgetsLayout = false;
};

// Gives the layout element on its node one size above a list of cards, and another without any.
class DailyChallengeWinScreenWidgetsDependentLayoutElement : public ui::DeviceSpecificComponent {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeWinScreenWidgetsDependentLayoutElement;
        fields.template Class<Self, DeviceSpecificComponent>();
        fields("hasWidgetsLayout", &Self::_hasWidgetsLayout);
        fields("noWidgetsLayout", &Self::_noWidgetsLayout);
    }

    void SetHasWidgets(bool hasWidgets);
    void OnOrientationChanged(ui::JexoScreenOrientation) override { SetHasWidgets(_hasWidgets); }

protected:
    void OnAwake() override { SetHasWidgets(_hasWidgets); }

private:
    std::shared_ptr<ui::DeviceSpecificLayoutElementSettings> _hasWidgetsLayout, _noWidgetsLayout;
    bool _hasWidgets = false;
};

// The cards of a result screen, below whatever its scroll view holds already. They come in together, and then play
// their own animations one after the other. Without a visible card the screen doesn't scroll.
class DailyChallengeWidgetList : public Component {
public:
    struct EntranceCalls {
        Action OnSubscribe;    // the cards are in their places
        Action OnFinallyDone;  // their own animations are over too
    };

    static void Describe(auto& fields) {
        using Self = DailyChallengeWidgetList;
        fields.template Class<Self, Component>();
        fields("scrollRect", &Self::_scrollRect);
        fields("emptySpace", &Self::_emptySpace);
        fields("dynamicEmptySpaces", &Self::_dynamicEmptySpaces);
        fields("widgetsDependentElements", &Self::_widgetsDependentElements);
    }

    // Creates the cards, which stay hidden until their entrance.
    void UpdateWidgets(const std::vector<DailyChallengeWidgetPair>& widgets,
                       const std::vector<DailyChallengeWidgetPairLegacy>& legacyWidgets);
    void ShowWidgetsAnimation(EntranceCalls calls);
    // Brings the cards back with the screen, except those that are no longer listed. An empty list keeps them all.
    void ShowAgain(const std::vector<DailyChallengeWidgetPair>& listed);
    void HideWithScreen();
    void SubscribeWidgets();
    void UnsubscribeWidgets();
    void WidgetTerminationRequest(const JexoId& id);
    void OnOrientationChanged();

    std::vector<std::string> Names() const;
    std::vector<CanvasGroup*> Groups() const;
    ScrollView& Scroll() const { return *_scrollRect; }

private:
    using Widget = DailyChallengeWidgetAdapterBase::Pointer;

    std::vector<Widget> Widgets() const;  // those that still exist
    bool Adopt(const Widget& widget);     // returns true if the card has something to show
    void Arrange(size_t spaceCount);
    void OnWidgetStateChanged();
    void UpdateWidgetLayout(bool hasWidgets);
    void ScrollToTopSoon();
    void PlayWidgetsIsolatedAnimations();
    float GetVerticalNormalizedPositionOnElement(const Rectangle& target) const;

    Ref<ScrollView> _scrollRect;  // its content has a vertical layout and a content fitter
    Ref<Node> _emptySpace;        // is copied between the cards
    std::vector<Ref<DailyChallengeWinScreenDynamicEmptySpace>> _dynamicEmptySpaces;
    std::vector<Ref<DailyChallengeWinScreenWidgetsDependentLayoutElement>> _widgetsDependentElements;

    std::vector<Widget> _widgets;
    std::vector<Ref<Node>> _emptySpaces;  // each follows the card of its index
    std::deque<Widget> _animatedWidgets;
    Action _onFinallyDone;
    Tween::Pointer _entrance, _scrolling;
    bool _isShown = false, _isSubscribed = false, _hasWidgets = false;
};

}  // namespace vellicor::daily
