/*
 * Builds the cards and wallets that the win screen shows for the events of one type.
 * GetWidgetsList and GetWalletsList walk the controller's events, let the hooks turn some away,
 * choose a widget type from the setups, and pass the rest to MakeCard or MakeWallet. These fill
 * data objects with values read at once and with callbacks that run later, when the player sees or
 * taps something. Building also changes an event: a wallet uses up the last income, and a lock may
 * be marked as shown, so a second call can give another result.
 */
#include "liveops/events/kit/ui/WinScreenWidgets.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/TextMask.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/ui/EventCardContent.h"
#include "liveops/events/kit/ui/GradualTools.h"

namespace vellicor::events {

namespace cards = ui::cards;

namespace {

// Returns a callback of a card or a wallet. These outlive their event, and then do nothing.
template <class Data, class Callback>
std::function<void(Data&)> WhileEventRuns(WinScreenWidgets* widgets, KitEvent& event, Callback callback) {
    // Both references are tested on each call, not when the callback is made. The callbacks passed
    // in may therefore capture a plain this: widgets is tested before they run. The temporary from
    // Shared() lives until the callback returns, so the event stays alive even if the callback's
    // work drops its last other owner.
    return [widgets = Ref(widgets), event = Ref(&event), callback](Data& data) {
        if (widgets && event && !event->IsTerminated()) callback(*Shared(event.Get()), data);
    };
}

// Sums in 64 bits, so that several large amounts can't overflow an int on the way. An amount of
// 100 with modifiers of 20 and 30 gives 150; without modifiers it is the plain amount.
int64_t AmountWithModifiers(const cards::JexoWalletData& wallet) {
    int64_t total = wallet.Amount;
    for (const cards::JexoWalletModifierData& modifier : wallet.ModifiersData) total += modifier.Amount;
    return total;
}

// Negative amounts become 0 and larger ones stop at INT32_MAX: 3000000000 gives 2147483647. The
// result is never negative, which leaves -1 free as a signal in UpdateAmountRequest.
int ToWalletAmount(int64_t amount) {
    return static_cast<int>(std::clamp<int64_t>(amount, 0, INT32_MAX));
}

// The earning itself is in the balance already.
void CreditBoost(KitEvent& event, cards::JexoWalletData& wallet) {
    // Only what the multiplier adds on top is credited, rounded up: a multiplier of 1.5 on 101
    // gives 50.5, and so 51. A multiplier of 1 or less gives no positive extra.
    const double extra = std::ceil((wallet.RewardedMultiplier - 1) * static_cast<float>(AmountWithModifiers(wallet)));
    // Written as a negation so that NaN counts as no boost too. Types with ReportsEmptyBoost still
    // go on to Add, with a value of 0.
    if (!(extra > 0) && !EventTypeUi::Of(event).Rules().Widgets.ReportsEmptyBoost) return;
    // The cap has to come before the cast, because converting a double that doesn't fit into
    // uint32_t is undefined.
    event.Wallet().Add(extra > 0 ? static_cast<uint32_t>(std::min<double>(extra, INT32_MAX)) : 0,
                       {std::to_string(wallet.AnalyticsData->GameMode), "rewarded"});
}

}  // namespace

// ---- Which event gets what ----

bool WinScreenWidgets::IsInPlay(const KitEvent& event) {
    return !event.IsTerminated() && event.IsCanShowFullUi() && (event.IsActive() || event.IsWon());
}

// Unlike MayShowCard, this doesn't ask IsCanShowBanner. Only a gradual event has to meet a banner
// condition; for the others Gradual() isn't consulted here.
bool WinScreenWidgets::MayShowWallet(KitEvent& event) const {
    return IsInPlay(event) && (!event.Info().Gradual || event.Gradual().MeetsBannerCondition());
}

// First takes the first setup whatever its mode, LastOfMode lets later matches replace earlier
// ones, and any other rule stops at the first match. With setups of modes 1, 0, 0 and a SetupMode
// of 0, these give the first, the third and the second. Without a match the result is null. The
// pointer leads into _setups, so it must not be kept across a call of SetupWidgetLogic.
const cards::JexoWidgetSetup* WinScreenWidgets::SetupOf(const KitEvent& event,
                                                        EventUiRules::WidgetRules::Setup rule) const {
    using enum EventUiRules::WidgetRules::Setup;
    const cards::JexoWidgetSetup* found = nullptr;
    for (const cards::JexoWidgetSetup& setup : _setups) {
        if (rule != First && setup.SetupMode != SetupMode(event)) continue;
        found = &setup;
        if (rule != LastOfMode) break;
    }
    return found;
}

// A lock that is in force comes before an unlock that is due, so the unlock animation is
// considered only when no lock is shown.
cards::JexoPromoWidgetType WinScreenWidgets::LockOf(const KitEvent& event) const {
    if (ShowsLock(event) && event.Gradual().IsLocked()) return PromoType::Locked;
    return IsUnlockDue(event, EventFlag::GradualAnimationShown) ? PromoType::UnlockAnimation : PromoType::DefaultPromo;
}

// The lock gets a card of its own only if it has news.
bool WinScreenWidgets::WantsLockedCard(const KitEvent& event) const {
    const PromoType lock = LockOf(event);
    // The counter is compared with the value the player saw last, which the OnAnimate callback
    // from LockedStateData marks.
    const bool hasMoved = event.Gradual().Condition().CurrentValue != event.Gradual().ShownValue();
    return lock == PromoType::UnlockAnimation || (lock == PromoType::Locked && hasMoved);
}

// ---- Cards ----

WidgetCards WinScreenWidgets::GetWidgetsList(int gameMode) {
    WidgetCards list;
    for (const std::shared_ptr<KitEvent>& event : _screens.Controller().KitEvents()) {
        if (!MayShowCard(*event)) continue;
        const bool isLocked = WantsLockedCard(*event);
        // News of the lock outranks progress: the progress flag is passed as false when isLocked
        // is set, so the helper is never told both.
        const WidgetType type = cards::WidgetSelectionHelper::GetWidgetType(
            SetupOf(*event, _screens.Rules().Widgets.CardSetup), gameMode, !isLocked && HasProgress(*event), isLocked);
        if (auto card = MakeCard(*event, type)) list.push_back(std::move(card));
    }
    return list;
}

// Puts the content into a frame and adds the timer, the reports and, except on a card of the lock
// alone, a button. A missing frame, content template or content data means no card; type None ends
// that way too, because ContentOf returns an empty pair for it.
std::shared_ptr<cards::JexoWidgetDataPair> WinScreenWidgets::MakeCard(KitEvent& event, WidgetType type) {
    using enum WidgetReport::Kind;
    using CardData = cards::JexoAbstractWidgetControllerData;
    auto frame = type == WidgetType::Progress ? ProgressFrame(event) : nullptr;
    if (!frame) frame = _screens.Ui().Settings().BaseWidgetTemplate;
    cards::JexoWidgetContentDataPair content = ContentOf(event, type);
    if (!frame || !content.ContentPrefab || !content.Data) return nullptr;

    const EventUiRules::WidgetRules& rules = _screens.Rules().Widgets;
    // A promo card that carries a lock is reported as locked only for types that ask for it. A
    // progress card is reported as progress even with a lock on it.
    const bool looksLocked =
        type == WidgetType::Locked || (rules.ReportsLockedPromoAsLocked && LockOf(event) == PromoType::Locked);
    const WidgetReport::Kind kind = type == WidgetType::Progress ? progress : looksLocked ? locked : promo;
    auto data = std::make_shared<cards::JexoBaseWidgetData>(event.GetJexoId(), std::move(content));
    // The second value is a length and not a date: a start of 1000 and a finish of 4600 give 3600
    // seconds.
    data->AdditionalData = {event.StartDate(), event.FinishDate() - event.StartDate(), type};
    data->TimerData = std::make_shared<cards::JexoWidgetTimerData>();
    data->TimerData->EndDate = FromUnixTimestamp(event.FinishDate());
    data->AnalyticsData = std::make_shared<cards::JexoWidgetAnalyticsData>();
    // The kind is fixed while the card is built, so the report names what the card was made as,
    // even if the lock has changed since. The position is read from the card only when the
    // callback runs.
    data->AnalyticsData->WidgetShow = WhileEventRuns<CardData>(this, event, [this, kind](KitEvent& ev, CardData& card) {
        ReportShow(ev, {kind, card.AnalyticsData->WidgetPosition});
    });

    if (type != WidgetType::Locked) {
        data->ButtonData = std::make_shared<cards::JexoWidgetButtonData>();
        data->ButtonData->Text = event.Texts().Own(type == WidgetType::Progress ? rules.ToEvent : rules.PromoButton);
        data->ButtonData->Click = WhileEventRuns<CardData>(this, event, [this, kind](KitEvent& ev, CardData& card) {
            OnCardButton(ev, {kind, card.AnalyticsData->WidgetPosition});
        });
    }
    return std::make_shared<cards::JexoWidgetDataPair>(cards::JexoWidgetDataPair{frame, std::move(data)});
}

cards::JexoWidgetContentDataPair WinScreenWidgets::ContentOf(KitEvent& event, WidgetType type) {
    if (type == WidgetType::None) return {};
    if (type == WidgetType::Progress) return ProgressCard(event);

    const EventCoreSettingsUiScriptable& templates = _screens.Ui().Settings();
    const auto promo = PromoContent(event);
    if (type == WidgetType::Promo) return {templates.PromoWidgetContentTemplate, promo};
    // PromoContent leaves LockedStateData null when there is no lock to draw, and returns null
    // without art. Either way the empty pair makes MakeCard drop the card.
    if (!promo || !promo->LockedStateData) return {};
    promo->LockedStateData->AnimateToPromoState = false;  // this card has no other face, and leaves instead
    return {templates.LockedWidgetContentTemplate, promo};
}

std::shared_ptr<Template> WinScreenWidgets::ProgressFrame(KitEvent& event) const {
    return _screens.Resource<Template>(event, &EventUiPaths::ProgressFrame);
}

cards::JexoWidgetContentDataPair WinScreenWidgets::ProgressCard(KitEvent& event) {
    auto data = std::make_shared<EventCardContentData>(event.GetJexoId(), Shared(&event));
    // With a lock or an unlock to show, the progress card carries the promo content as a second
    // state. That content is null if the promo art is missing, while the card itself is still
    // made.
    if (LockOf(event) != PromoType::DefaultPromo) {
        data->LockedStateContentTemplate = _screens.Ui().Settings().LockedWidgetContentTemplate;
        data->LockedStateContentData = PromoContent(event);
    }
    return {_screens.Resource<Template>(event, &EventUiPaths::ProgressCard), std::move(data)};
}

// Returns null without art. Although const, it can change the event, since the lock may be marked
// as shown below.
std::shared_ptr<cards::JexoPromoWidgetContentData> WinScreenWidgets::PromoContent(KitEvent& event) const {
    constexpr float ContentHeight = 66;
    const auto art = _screens.Resource<EventArtScriptableData>(event, &EventUiPaths::PromoArt);
    if (!art) return nullptr;

    auto promo = std::make_shared<cards::JexoPromoWidgetContentData>(event.GetJexoId(), ContentHeight, true);
    promo->TitleColor = art->TitleColor;
    promo->TextColor = art->TextColor;
    promo->Sprite = art->Picture;
    promo->Background = art->Background;
    promo->Title = event.Texts().Own(_screens.Rules().Widgets.PromoTitle);
    promo->Text = event.Texts().Own(_screens.Rules().Widgets.PromoText);
    promo->Type = LockOf(event);
    if (promo->Type == PromoType::DefaultPromo) return promo;
    // Comes before LockedStateData, which reads ShownValue for the start of the slider, so
    // whatever the mark changes is in place by then.
    if (_screens.Rules().Widgets.RemembersUnmovedLock) event.Gradual().MarkLockShown();
    promo->LockedStateData = LockedStateData(event);
    return promo;
}

std::shared_ptr<cards::JexoPromoWidgetLockedStateContentData> WinScreenWidgets::LockedStateData(KitEvent& event) const {
    auto lock = std::make_shared<cards::JexoPromoWidgetLockedStateContentData>();
    const auto held = Shared(&event);
    const uint32_t target = event.Gradual().Condition().TargetValue;
    lock->StartSliderValue = GradualFraction(event, event.Gradual().ShownValue());
    lock->FinalSliderValue = GradualFraction(event, event.Gradual().Condition().CurrentValue);
    lock->LockedTitle = event.Texts().LockedWidgetTitle();
    // The text follows the slider as it moves: with a target of 20, a slider at 0.5 fills the mask
    // with 10 and 20. This callback owns the event through held and keeps it alive, unlike those
    // from WhileEventRuns.
    lock->GetLockedText = [held, target, mask = event.Texts().LockedWidgetProgressMask()](float slider) {
        return held->Texts().Fix(FillMask(mask, RoundToInt(static_cast<float>(target) * slider), target));
    };

    // Makes a getter for two theme colors, each falling back to its own default if the theme lacks
    // it. A ColorPrefix of "x_" leads to names such as "x_widget_locked_slider_back". The getter
    // copies all it needs, because it outlives this function.
    const auto colors = [themes = ThemesOfEvent(event.Info().Id, event.EventId()),
                         prefix = _screens.Rules().ColorPrefix + "widget_locked_"](
                            const char* first, const char* second, cards::ColorPair otherwise) {
        return [=] {
            return cards::ColorPair(themes->FindColor(prefix + first).value_or(otherwise.first),
                                    themes->FindColor(prefix + second).value_or(otherwise.second));
        };
    };
    // The defaults are read from the lock here, before its getters are replaced, and are stored as
    // values.
    lock->GetSliderColors = colors("slider_back", "slider_fill", lock->GetLockerStateSliderColors());
    lock->GetLockerColors = colors("locker_icon", "locker_bg", lock->GetLockerIconColors());

    // Whether this is an unlock is decided when the data is built, but the marks are made only
    // when the animation runs. A card that was built and never played thus doesn't mark its news
    // as seen here.
    lock->OnAnimate = [held, unlocks = LockOf(event) == PromoType::UnlockAnimation] {
        if (unlocks) held->Gradual().MarkUnlockShown(false);
        held->Gradual().MarkValueShown();
    };
    return lock;
}

void WinScreenWidgets::OnCardButton(KitEvent& event, const WidgetReport& report) {
    // A tap on a locked event has no effect at all: no sound, no report and no screen. Otherwise
    // the report goes out before onboarding and OnTap can lead elsewhere.
    if (event.Gradual().IsLocked()) return;
    event.Sounds().Click();
    ReportAction(event, WidgetActionType::open, report);
    event.Onboarding().On(OnboardingTrigger::WidgetClick);
    OnTap(event);
}

void WinScreenWidgets::OnTap(KitEvent& event) {
    if (!_screens.TryOpenEventScreenFromWidget(event)) _screens.OpenStartScreen();
}

// ---- Wallets ----

WidgetWallets WinScreenWidgets::GetWalletsList(int gameMode) {
    WidgetWallets list;
    for (const std::shared_ptr<KitEvent>& event : _screens.Controller().KitEvents()) {
        if (!MayShowWallet(*event)) continue;
        const cards::JexoWidgetSetup* setup = SetupOf(*event, _screens.Rules().Widgets.WalletSetup);
        const WidgetType type =
            cards::WidgetSelectionHelper::GetWidgetType(setup, gameMode, HasWalletProgress(*event), false);
        // The setup is read only for a type other than None, so this relies on GetWidgetType to
        // answer None when SetupOf found nothing.
        auto wallet = type == WidgetType::None ? nullptr : MakeWallet(*event, *setup);
        if (!wallet) continue;
        list.push_back(std::move(wallet));
        // Must follow MakeWallet, which reads the last income. An event skipped above keeps its
        // income for a later list.
        event->Wallet().ForgetLastIncome();
    }
    return list;
}

std::shared_ptr<cards::JexoWalletDataPair> WinScreenWidgets::MakeWallet(KitEvent& event,
                                                                        const cards::JexoWidgetSetup& setup) {
    const auto art = _screens.Resource<EventArtScriptableData>(event, &EventUiPaths::WalletArt);
    if (!art) return nullptr;

    const EventWallet& account = event.Wallet();
    const auto& modified = account.LastModifierResult();
    auto wallet = std::make_shared<cards::JexoWalletData>();
    wallet->JexoId = event.GetJexoId();
    wallet->Icon = art->CurrencyIcon;
    // The balance includes the income already, so the count starts below it: a balance of 120 with
    // an income of 20 starts at 100. In 64 bits an income above the balance goes negative and is
    // clamped to 0 instead of wrapping around.
    wallet->StartAmount = ToWalletAmount(int64_t{account.Balance()} - account.LastIncome());
    // With a modifier result, Amount is only the base, and the bonuses are listed apart.
    // AmountWithModifiers adds them up again for the boost and the reports.
    wallet->Amount = ToWalletAmount(modified ? modified->StartAmount : account.LastIncome());
    if (modified) wallet->ModifiersData = modified->ModifierDataList;
    wallet->RewardedEnable = setup.EnableRewardedForWalletWidget && _screens.Paths(event).EnableRewardedForWallet;
    wallet->WalletCollectReward = WhileEventRuns<cards::JexoWalletData>(this, event, CreditBoost);
    // Has to return a value, so it tests the event itself instead of using WhileEventRuns. A
    // result of -1 means that the event is gone or terminated.
    wallet->UpdateAmountRequest = [event = Ref(&event)](cards::JexoWalletData&) {
        return event && !event->IsTerminated() ? ToWalletAmount(event->Wallet().Balance()) : -1;
    };
    wallet->AnalyticsData = WalletAnalytics(event);

    const EventCoreSettingsUiScriptable& templates = _screens.Ui().Settings();
    return std::make_shared<cards::JexoWalletDataPair>(
        cards::JexoWalletDataPair{templates.WalletChipsTemplate, templates.RewardBadgeTemplate, std::move(wallet)});
}

std::shared_ptr<cards::JexoWalletAnalyticsData> WinScreenWidgets::WalletAnalytics(KitEvent& event) {
    using Wallet = cards::JexoWalletData;
    // The rule is copied here, while the position and the amounts are read from the wallet at the
    // time of the report.
    const auto reportOf = [withModifiers = _screens.Rules().Widgets.ReportsModifiers](Wallet& wallet, bool isRewarded) {
        return WidgetReport{WidgetReport::Kind::currency, wallet.AnalyticsData->WalletScreenPosition,
                            withModifiers ? ToWalletAmount(AmountWithModifiers(wallet)) : wallet.Amount, isRewarded};
    };

    auto analytics = std::make_shared<cards::JexoWalletAnalyticsData>();
    analytics->ShowCollectWindow = WhileEventRuns<Wallet>(this, event, [this, reportOf](KitEvent& ev, Wallet& wallet) {
        // Counts as offering a boost only if both the wallet and its analytics data have it
        // enabled. A click on the reward below is reported as rewarded without that test.
        ReportShow(ev, reportOf(wallet, wallet.AnalyticsData->IsRewardedEnableFromWidget && wallet.RewardedEnable));
    });
    analytics->ClickOnReward = WhileEventRuns<Wallet>(this, event, [this, reportOf](KitEvent& ev, Wallet& wallet) {
        ReportAction(ev, "double_currency", reportOf(wallet, true));
    });
    return analytics;
}

}  // namespace vellicor::events
