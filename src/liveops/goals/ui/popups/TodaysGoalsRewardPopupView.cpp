/*
 * Builds the pages of the earned items, decides what the two buttons offer, and chains the page
 * animations. A page starts, the buttons come on, and a tap switches them off and goes to the
 * controller, which calls back to play a claim and move on. Each step takes the next one as a
 * callback, and the step after a slide waits in _onArrived until the pager arrives. After an
 * advert for all items the pages play through by themselves up to the last, where one more tap
 * finishes.
 */
#include "liveops/goals/ui/popups/TodaysGoalsRewardPopupView.h"

#include "core/extensions/ComponentExtensions.h"
#include "liveops/goals/ui/GoalsViewTools.h"

namespace vellicor::goals {

using ScreenAction = TodaysGoalsAnalytics::ScreenAction;

void TodaysGoalsRewardPopupView::Init() {
    AbstractWindowView::Init();
    _mainButton->Clicked.AddCall(this, [this] { OnButton(MainAction()); });
    _additionalButton->Clicked.AddCall(this, [this] { OnButton(ScreenAction::claim); });
    // The slot is emptied before its action runs, so that action can start another move and store
    // a new one.
    _pager->Arrived.AddCall(this, [this] { Call(std::exchange(_onArrived, {})); });
    _pager->SetSwipeEnabled(false);
}

// The place of the counter comes down from the screen's edge.
void TodaysGoalsRewardPopupView::ShowLogic(Action onComplete) {
    constexpr float CounterAnimationDuration = 0.2f;
    // An earlier slide has to end first, or the place read next would be a point on its way and
    // become the new resting place.
    Tween::CompleteAll(_counterPivot->GetNode());
    const Vec2 place = _counterPivot->AnchoredPosition();
    _counterPivot->SetAnchoredPosition({place.x, 0});
    Tween::AnchoredTo(_counterPivot, place, CounterAnimationDuration);
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

// An item gets one page for each page setting of its name.
void TodaysGoalsRewardPopupView::SetPages(const TodaysGoalsRewardPopupData& data, ITodaysGoalsRewardsAdapter& adapter) {
    for (const auto& page : std::exchange(_pages, {})) DestroyWithObject(page.Get());
    for (const InGameRewardItem& item : data.Rewards) {
        for (const TodaysGoalsRewardPopupPageSettings& settings : data.PopupSettings.PageSettings) {
            if (settings.Name != item.Name) continue;
            _pages.push_back(settings.PageView->Instantiate<TodaysGoalsRewardPageBase>(_pager->Strip()->GetNode()));
            _pages.back()->Initialize(
                {item, adapter.CanItemBeMultiplied(item.Name), _counterPivot, data.Multiplier, settings});
        }
    }
    const int count = static_cast<int>(_pages.size());
    _pager->SetPages(count, RewardedPopupPageWidth);
    for (int i = 0; i < count; ++i) _pager->Place(*_pages[i]->GetRectangle(), i);
    _paginator->Configure(count);
    _multiplier = data.Multiplier;
    // With a single page, claim_x already covers everything, so the offer for all needs at least
    // two.
    _canAllBeMultiplied =
        count > 1 && data.IsMultipliedAllByConfig &&
        std::ranges::all_of(_pages, [](const auto& page) { return page->CanBeMultipliedByProject(); });
    _wasAllMultiplied = _wasMultiplyAnimationPlayed = false;
    ConfigureButtons();
}

// ---- Buttons ----

ScreenAction TodaysGoalsRewardPopupView::MainAction() const {
    if (_wasAllMultiplied) return ScreenAction::claim;
    // Offered on the first page only. After a plain claim there, the second page can offer claim_x
    // for its own item at most.
    if (_canAllBeMultiplied && _pager->CurrentPageIndex() == 0) return ScreenAction::claim_x_all;
    return CurrentPage().CanBeMultiplied() ? ScreenAction::claim_x : ScreenAction::claim;
}

void TodaysGoalsRewardPopupView::ConfigureButtons() {
    const char* last = _wasAllMultiplied ? "common_ok" : "um_tg_reward_claim";
    const std::string onwards = GoalsText(_pager->IsLastPage() ? last : "um_tg_continue");
    const ScreenAction action = MainAction();
    const char* offer = action == ScreenAction::claim_x_all ? "um_tg_reward_claim_x_all" : "um_tg_reward_claim_x";
    // When the main action is a plain claim, the main button takes the onward label and the
    // additional one is hidden; otherwise the additional one carries it.
    _mainButtonText->SetText(action == ScreenAction::claim ? onwards : GoalsText(offer, _multiplier));
    _additionalButtonText->SetText(onwards);
    _additionalButton->GetNode()->SetActive(action != ScreenAction::claim);
}

void TodaysGoalsRewardPopupView::OnButton(ScreenAction action) {
    // A second tap before the buttons are switched on again finds false and sends nothing.
    if (std::exchange(_areButtonsSubscribed, false)) ButtonClicked(action);
}

// ---- Pages ----

void TodaysGoalsRewardPopupView::PlayStartAnimation() {
    StartPage(WhileAlive(this, &TodaysGoalsRewardPopupView::SubscribeButtons));
}

void TodaysGoalsRewardPopupView::StartPage(Action onFinish) {
    UnsubscribeButtons();
    CurrentPage().UpdateMultipliedState(_wasAllMultiplied, false);
    InvokeAction(
        this, [this, onFinish] { CurrentPage().PlayStartAnimation(onFinish); }, 0);
}

void TodaysGoalsRewardPopupView::PlayClaimAnimationAndMoveToNextSlide(bool wasMultiplied) {
    const Action next =
        WhileAlive(this, [this] { MoveToNextPage(WhileAlive(this, &TodaysGoalsRewardPopupView::PlayStartAnimation)); });
    // The cycle over all pages has already played this last page's claim, so the tap goes straight
    // on and MoveToNextPage raises Finished.
    if (_wasMultiplyAnimationPlayed) return next();
    CurrentPage().UpdateMultipliedState(_wasAllMultiplied, wasMultiplied);
    CurrentPage().PlayClaimAnimation(next);
}

void TodaysGoalsRewardPopupView::PlayAllPagesAnimationCycle() {
    UnsubscribeButtons();
    CurrentPage().UpdateMultipliedState(_wasAllMultiplied, true);
    // Three pages run as claim 0, slide, start 1, claim 1, slide, start 2, claim 2; then the
    // buttons come on.
    CurrentPage().PlayClaimAnimation(WhileAlive(this, [this] {
        if (_pager->IsLastPage()) {
            _wasMultiplyAnimationPlayed = true;
            return SubscribeButtons();
        }
        MoveToNextPage(
            [this] { StartPage(WhileAlive(this, &TodaysGoalsRewardPopupView::PlayAllPagesAnimationCycle)); });
    }));
}

void TodaysGoalsRewardPopupView::MoveToNextPage(Action onArrived) {
    CurrentPage().BeforePageChanging();
    // No slide follows the last page, so onArrived is dropped.
    if (_pager->IsLastPage()) return Finished();
    _onArrived = std::move(onArrived);
    _pager->MoveToNextSlide();
    // The dots and labels are set for the new page at once, which relies on the pager's index
    // changing when the slide begins, not when it arrives.
    _paginator->Select(_pager->CurrentPageIndex());
    ConfigureButtons();
}

}  // namespace vellicor::goals
