#pragma once

#include <optional>

#include "liveops/daily/DailyChallengeUiController.h"
#include "ui/cards/JexoWidgetData.h"

// What a host opens the result screens with. Every callback may be empty.
namespace vellicor::daily {

// A card for the screen's list, in which the lowest priority comes first.
template <class CardData>
struct DailyChallengeWidgetPairOf {
    int Priority = 0;
    std::shared_ptr<Template> WidgetTemplate;
    std::shared_ptr<CardData> Data;
};
using DailyChallengeWidgetPair = DailyChallengeWidgetPairOf<ui::cards::JexoAbstractWidgetControllerData>;
using DailyChallengeWidgetPairLegacy = DailyChallengeWidgetPairOf<Object>;  // a widget of ui/controls/elements

struct DailyChallengeGameResultScreenSettings {
    struct UiData {
        float Progress = 0;  // from 0 to 1
        bool NeedParticles = false;
        bool NeedHideAnimation = false;
        bool NeedFadeOnStart = false;
        bool NeedShowRays = false;
        bool OverrideSorting = false;
        int SortingIndex = 0;
        bool OverrideWidgetSorting = false;  // the wallets' collect screen lies over this one
    };
    using TerminationRoute = std::function<void(const ui::cards::WidgetTerminationRequestByIdDelegate&)>;

    UiData Ui;
    DateTime Month;  // the day that was played
    std::function<std::vector<DailyChallengeWidgetPairLegacy>()> WidgetsLegacy;
    std::function<std::vector<DailyChallengeWidgetPair>()> Widgets;
    std::function<void(const Corners& star)> OpenDailyChallengeCalendar;
    // Between these two calls the host may use the delegate to remove the cards of an event that has ended.
    TerminationRoute InternalSubscribe, InternalUnsubscribe;
    Action WidgetAnimationComplete;                   // not once the player has pressed the button
    bool SubscribeOnWidgetAnimationComplete = false;  // the screen takes no input before that; a lose screen never does
};

struct DailyChallengeLoseScreenSettings : DailyChallengeGameResultScreenSettings {
    std::function<bool()> OnCheckForRestart;  // returns true if the screen should go
    Action OnRestart;
};

}  // namespace vellicor::daily
