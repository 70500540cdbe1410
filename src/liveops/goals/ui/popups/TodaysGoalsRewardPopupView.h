#pragma once

#include "liveops/goals/ui/popups/TodaysGoalsRewardPages.h"
#include "ui/controls/PageDots.h"
#include "ui/controls/Pager.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::goals {

// The pages of the reward's items, and the two buttons that walk through them. The buttons answer only while a page
// stands still, and a tap switches them off until the view or its controller switches them on again.
class TodaysGoalsRewardPopupView : public ui::AbstractWindowView {
public:
    static constexpr float RewardedPopupPageWidth = 279;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsRewardPopupView, AbstractWindowView>();
        fields("paginator", &TodaysGoalsRewardPopupView::_paginator);
        fields("pager", &TodaysGoalsRewardPopupView::_pager);
        fields("counterPivot", &TodaysGoalsRewardPopupView::_counterPivot);
        fields("mainButton", &TodaysGoalsRewardPopupView::_mainButton);
        fields("mainButtonText", &TodaysGoalsRewardPopupView::_mainButtonText);
        fields("additionalButton", &TodaysGoalsRewardPopupView::_additionalButton);
        fields("additionalButtonText", &TodaysGoalsRewardPopupView::_additionalButtonText);
    }

    Event<TodaysGoalsAnalytics::ScreenAction> ButtonClicked;
    Event<> Finished;  // the last page is claimed

    // Replaces the pages of an earlier reward.
    void SetPages(const TodaysGoalsRewardPopupData& data, ITodaysGoalsRewardsAdapter& adapter);
    TodaysGoalsRewardPageBase& CurrentPage() const { return *_pages.at(_pager->CurrentPageIndex()); }
    void SetWasAllMultipliedReceived() { _wasAllMultiplied = true; }

    void PlayStartAnimation();
    void PlayClaimAnimationAndMoveToNextSlide(bool wasMultiplied);
    void PlayAllPagesAnimationCycle();  // shows every multiplied item, and stops at the last
    void SubscribeButtons() { _areButtonsSubscribed = true; }
    void UnsubscribeButtons() { _areButtonsSubscribed = false; }

    void Init() override;

private:
    void OnUnsubscribe() override { UnsubscribeButtons(); }
    void ShowLogic(Action onComplete) override;
    TodaysGoalsAnalytics::ScreenAction MainAction() const;
    void ConfigureButtons();
    void OnButton(TodaysGoalsAnalytics::ScreenAction action);
    void StartPage(Action onFinish);
    void MoveToNextPage(Action onArrived);

    Ref<ui::PageDots> _paginator;
    Ref<ui::Pager> _pager;
    Ref<Rectangle> _counterPivot;
    Ref<Button> _mainButton, _additionalButton;
    Ref<Text> _mainButtonText, _additionalButtonText;

    std::vector<Ref<TodaysGoalsRewardPageBase>> _pages;
    int _multiplier = 1;
    bool _canAllBeMultiplied = false, _wasAllMultiplied = false;
    bool _wasMultiplyAnimationPlayed = false;
    bool _areButtonsSubscribed = false;
    Action _onArrived;
};

}  // namespace vellicor::goals
