/*
 * Drives an event's banner from lookup to tap. OnInitialize finds the event and draws the first
 * view; while subscribed, changes of the event's state or wallet redraw it through UpdateView. A
 * tap goes to the event's screen, or to the popup for a locked event. The rules of the event's
 * type settle the variants, such as which taps count and whether the lock outlives the finish
 * popup. The event may be null, and helpers such as UpdateView rely on their caller having checked
 * that.
 */
#include "liveops/events/kit/ui/EventBanner.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/kit/ui/GradualTools.h"

namespace vellicor::events {

using ui::banners::BannerState;

// Reads through to the event at each call and keeps no values of its own. It shares ownership of
// the event, so it remains usable even if the banner goes first.
class EventBanner::GradualProgress : public ui::banners::IGradualProgress {
public:
    explicit GradualProgress(std::shared_ptr<KitEvent> event) : _event(std::move(event)) {}

    Values Read() const override {
        const auto condition = _event->Gradual().Condition();
        return {_event->Gradual().ShownValue(), condition.CurrentValue, condition.TargetValue};
    }
    // The qualifier is needed: inside this class the plain name finds this method, which hides the
    // free function.
    bool IsUnlockDue() const override { return events::IsUnlockDue(*_event, EventFlag::GradualBannerAnimationShown); }
    std::string ProgressText(int value, uint32_t target) const override {
        return FillMask(_event->Texts().LockedBannerProgressMask(), value, target);
    }
    void MarkValueShown() override { _event->Gradual().MarkValueShown(); }
    void MarkUnlockShown() override { _event->Gradual().MarkUnlockShown(true); }

private:
    std::shared_ptr<KitEvent> _event;
};

// ---- The lock ----

bool EventBanner::IsLocked() const {
    const bool isOver = _event->HasFlag(EventFlag::FinishPopupShown);
    if (isOver && !EventTypeUi::Of(*_event).Rules().Banner.LocksAfterFinishPopup) return false;
    // The banner also counts as locked while its unlock is still due to be shown, even if the
    // event's own lock has already opened. Otherwise the unlock would have no locked look to start
    // from.
    return (ShowsLock(*_event) && _event->Gradual().IsLocked()) ||
           IsUnlockDue(*_event, EventFlag::GradualBannerAnimationShown);
}

BannerState EventBanner::WantedState() const {
    // Without an event, or after ShowWithoutLock, the state is Active whatever the lock says.
    return _event && _hasLock && IsLocked() ? BannerState::Locked : BannerState::Active;
}

std::shared_ptr<ui::banners::IGradualProgress> EventBanner::GetGradualProgress() const {
    return std::make_shared<GradualProgress>(_event);
}

void EventBanner::OnLookShown() {
    if (!_event) return;
    if (CurrentState() == BannerState::Locked) ShowLockedTitle();
    FitTopRow();
    // A look can be put up before the banner itself is on show, so only a visible one is reported
    // to the event.
    if (IsShown()) _event->OnBannerShown();
}

// With the prefix "um_sort_", condition 3 and banner type "wide" the key is
// "um_sort_gradual_3_banner_text_wide". An empty banner type leaves out the last part together
// with its underscore.
void EventBanner::ShowLockedTitle() {
    std::string key =
        fmt::format("{}gradual_{}_banner_text", _event->Info().Texts.Prefix, _event->Gradual().Condition().ConditionId);
    if (!BannerType().empty()) key += "_" + BannerType();
    Ref(Ref(LockedLook())->Title->Get<CommonEventsLocalizedTmpText>())->SetNewKey(std::move(key));
}

void EventBanner::ShowPromoPopup() {
    if (_event) _event->TryShowPromoPopupFromStartScreen({});
}

// ---- Coming and going ----

bool EventBanner::IsFirstShow() const {
    return _event && !_event->HasFlag(EventFlag::BannerShown);
}

void EventBanner::OnInitialize(const std::shared_ptr<ui::banners::BannerData>& bannerData) {
    _event = EventTypeUi::FindEvent(TypeId(), EventId());
    if (!_event) return;
    _event->BannerAnalytics().SetBannerState(EventShowState::ready);
    _event->BannerAnalytics().SetBannerType(BannerType());
    EventUiBannerBase::OnInitialize(bannerData);
    ShowArtOfEvent();
    if (_countdown) _countdown->OnShow(*_event);
    UpdateView();

    // UpdateView has to run before this, as it sets the state that is tested here. The condition
    // is met, but the banner still shows the lock.
    const bool isUnlockPending = CurrentState() == BannerState::Locked && _event->Gradual().IsPassed();
    if (isUnlockPending && EventTypeUi::Of(*_event).Rules().Banner.ReportsPendingUnlock) {
        platform::EventArgs additions = _event->Additions(ReportKind::Banner);
        // The event's own "mode" is taken out first, so that the report carries one value for it:
        // "active", although the banner still looks locked.
        std::erase_if(additions, [](const auto& addition) { return addition.first == "mode"; });
        additions.emplace_back("mode", std::string("active"));
        EventsCoreAnalytics::ShowBanner(_event->Report().Meta(), _event->Segment(), EventShowState::ready, BannerType(),
                                        additions);
    }
}

void EventBanner::OnShow() {
    // With no event there is nothing to draw, so the banner switches its node off.
    if (!_event) return GetNode()->SetActive(false);
    EventUiBannerBase::OnShow();
    _event->OnBannerShown();
}

void EventBanner::OnHide() {
    Follow(false);
    // The countdown lets go of the event before the event hears of the hiding, since that can
    // retire it.
    if (_countdown) _countdown->OnHide();
    if (_event && !_event->IsTerminated()) _event->OnBannerHide();
}

// The banner takes input again when a popup over it has closed, which may have been the finish popup.
void EventBanner::OnSubscribe() {
    if (!_event) return;
    if (_event->IsFinished() && !_event->IsTerminated()) _event->OnBannerShown();
    UpdateView();
    EventUiBannerBase::OnSubscribe();
}

void EventBanner::OnFocusChanged(bool isFocused) {
    if (!_event) return;
    _event->BannerAnalytics().OnFocusChanged(isFocused);
    EventUiBannerBase::OnFocusChanged(isFocused);
}

void EventBanner::InternalSubscribe() {
    if (!_event) return;
    _event->EventStateChanged.Add(this, &EventBanner::UpdateView);
    _event->Wallet().Changed.Add(this, &EventBanner::UpdateView);
    // Catches up with changes that came while nothing was listening.
    UpdateView();
}

void EventBanner::InternalUnsubscribe() {
    if (!_event) return;
    _event->EventStateChanged.RemoveAll(this);
    _event->Wallet().Changed.RemoveAll(this);
}

// ---- What it shows ----

void EventBanner::ShowArtOfEvent() {
    const std::string path = EventTypeUi::Of(*_event).Paths(*_event).BannerArt;
    const auto art = _event->Load<EventArtScriptableData>(EventPackageType::Banner, path);
    // Without art the pictures of the template stay.
    if (!art) return;
    ShowArt(_picture, art->Picture);
    ShowArt(_background, art->Background);
    ShowArt(_currencyIcon, art->CurrencyIcon);
}

// A terminated event has lost its texts, so its banner leaves as it was.
void EventBanner::UpdateView() {
    if (_event->IsTerminated()) return;
    SetState();
    Button->SetInteractable(TakesTaps());
    for (const Ref<Node>& part : _whileRunning) part->SetActive(!_event->IsFinished());
    for (const Ref<Node>& part : _whenFinished) part->SetActive(_event->IsFinished());
    FillActive();
    // Comes after FillActive, because a new amount can change the width of the currency.
    FitTopRow();
}

void EventBanner::FillActive() {
    if (_currency) _currency->SetText(_event->Texts().Amount(_event->Wallet().Balance()));
}

// Shrinks the countdown and the currency by one common factor. In a row 100 wide, a countdown of
// 70 and a currency of 51 plus the space of 4 need 125, so both are scaled to 0.8. The clamp keeps
// them from growing when there is room to spare, and the lower bound of 1 prevents a division by
// zero.
void EventBanner::FitTopRow() {
    if (!_topRow || !_countdown || !_currency) return;
    const float currencyWidth = _currency->GetNode()->Active() ? _currency->Width() + _minSpace : 0;
    const float needed = _countdown->GetRectangle()->Size().x + currencyWidth;
    const float scale = std::clamp(_topRow->Size().x / std::max(needed, 1.f), 0.f, 1.f);
    for (Node* part : {_countdown->GetNode(), _currency->GetNode()}) part->SetScale({scale, scale, 1});
}

// ---- The tap ----

bool EventBanner::TakesTaps() const {
    // Under the rule a finished event still takes taps until it is terminated; without it the
    // event must be active.
    return EventTypeUi::Of(*_event).Rules().Banner.TakesTapsWhenOver ? !_event->IsTerminated() : _event->IsActive();
}

void EventBanner::OnClick() {
    if (!_event || !TakesTaps()) return;
    const auto self = Shared(this);  // the tap may take the banner away
    _event->Onboarding().On(OnboardingTrigger::BannerClick);
    _event->Sounds().Click();
    const bool reportsFirst = EventTypeUi::Of(*_event).Rules().Banner.ReportsTapFirst;
    if (reportsFirst) _event->Report().BannerClick(BannerType());
    OnTap();
    if (!reportsFirst) _event->Report().BannerClick(BannerType());
}

void EventBanner::OnTap() {
    EventTypeUi& screens = EventTypeUi::Of(*_event);
    const std::string placement = EnumName(OpenPlacement::g_event_banner_active);
    // With TapSkipsUnlock only the event's own lock counts, so a banner whose unlock is merely
    // waiting to be shown opens the screen. Without it, such a banner is treated as locked.
    if (_hasLock && (screens.Rules().Banner.TapSkipsUnlock ? _event->Gradual().IsLocked() : IsLocked())) {
        const bool isExplained = screens.TryOpenGradualLaunchLockedPopup(*_event, {placement});
        // If no popup opened, the tap ends here unless the type lets it fall back to the event's
        // screen.
        if (isExplained || !screens.Rules().Banner.LockedTapFallsBack) return;
    }
    screens.TryOpenEventScreen(*_event, placement);
}

}  // namespace vellicor::events
