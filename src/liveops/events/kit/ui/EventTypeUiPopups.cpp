// The popups of EventTypeUi.

#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/TextMask.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/kit/ui/GetMorePopup.h"
#include "liveops/events/kit/ui/GradualTools.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"
#include "liveops/events/ui/popups/CommonGradualLaunchLockedPopup.h"
#include "liveops/events/ui/popups/CommonPromoPopups.h"

namespace vellicor::events {

namespace {

CommonUiTimerSettings TimerUntilTheEndOf(const KitEvent& event) {
    return {FromUnixTimestamp(event.FinishDate()), TimerKeysOf(event)};
}

// Returns a reference to one of its arguments, so both must outlive the use. The callers pass
// names from the rules, which do.
const std::string& NameOr(const std::string& own, const std::string& general) {
    return own.empty() ? general : own;
}

}  // namespace

// ---- Whose turn it is ----

bool EventTypeUi::TryShowPopup(Action onPopupClosed) {
    // The kind of popup is the outer loop, so a promo popup of any event goes before every finish
    // popup. With events A and B the order is A promo, B promo, A finish, B finish. The first that
    // opens ends the search, so one call opens at most one popup. The callback is passed on
    // without a move, since the next attempt may need it.
    for (const auto tryShow :
         {&KitEvent::TryShowPromoPopupFromStartScreen, &KitEvent::TryShowFinishPopupFromStartScreen}) {
        for (const std::shared_ptr<KitEvent>& event : _controller.KitEvents()) {
            if ((*event.*tryShow)(onPopupClosed)) return true;
        }
    }
    return false;
}

// The rule is checked first, so a type without it asks none of its events. Only finish popups are
// tried here, and any_of stops at the first event that opens one.
bool EventTypeUi::TryShowPopupOnWinScreen(Action onPopupClosed) {
    return _rules.PopsUpOnWinScreen && std::ranges::any_of(_controller.KitEvents(), [&](const auto& event) {
               return event->TryShowFinishPopupFromWinScreen(onPopupClosed);
           });
}

// Whatever is neither Promo nor Lose opens the reward popup, so a new value of EventPopup would
// end up there unless it gets a line of its own.
bool EventTypeUi::OpenPopup(KitEvent& event, EventPopup popup, PopupRequest request) {
    if (!event.IsCanShowFullUi()) return false;
    if (popup == EventPopup::Promo) return OpenPromoPopup(event, std::move(request));
    if (popup == EventPopup::Lose) return OpenFinishPopupLose(event, std::move(request));
    return OpenRewardPopup(event, std::move(request));
}

void EventTypeUi::Close(KitEvent& event, EventWindow window) {
    switch (window) {
        case EventWindow::FinishPopup:
        case EventWindow::WinPopup:
            // A lost event shows the first of these and a won one the second. Both are closed for
            // either window, so the caller need not know which is open.
            Ui().CloseCommon<CommonFinishPopupVc>(true);
            Ui().CloseCommon<CommonRewardPopupVc>(true);
            break;
        case EventWindow::PromoPopup:
            Ui().CloseCommon<CommonPromoPopupBase>(true);
            break;
        case EventWindow::WelcomePopup:
            Ui().CloseCommon<CommonTutorialPopupVc>(true);
            break;
        case EventWindow::GetMorePopup:
            Ui().CloseCommon<GetMorePopup>(true);
            break;
        case EventWindow::Leaderboard:
        case EventWindow::Screen:
            CloseScreen(window);
            // These belong to the screen, and would be left over nothing.
            Ui().CloseCommon<CommonTutorialPopupVc>(true);
            Ui().CloseCommon<GetMorePopup>(true);
            break;
    }
}

// ---- What they have in common ----

SortingOverride EventTypeUi::SortingOfPopups(KitEvent& event) {
    // The first two parts of a popup's order; CommonSettings adds the third, the popup's own step.
    // With an addition of 10 and a step of 2, the popup lies 12 above the framework's order.
    return Ui().GetOverrideSettings().Plus(Paths(event).AdditionalSortingIndex);
}

std::string EventTypeUi::PopupText(KitEvent& event, const std::string& name) const {
    return event.Texts().Own(name, {.General = _rules.TextsFallBack});
}

// The base of every popup that NewSettings prepares. Callers then overwrite what differs, often
// the title, so their own values must be set after this. SoundClick holds the event, which
// therefore lives as long as the popup keeps the callback.
CommonPopupSettings EventTypeUi::CommonSettings(KitEvent& event, std::string screenId, int sortingStep,
                                                PopupRequest request) {
    return {.ScreenId = std::move(screenId),
            .EventType = event.Info().Id,
            .Meta = event.Report().Meta(),
            .Segment = event.Segment(),
            .Additions = event.Additions(ReportKind::Screen),
            .OpenPlacement = std::move(request.Placement),
            .Sorting = SortingOfPopups(event).Plus(sortingStep),
            .OnOpen = std::move(request.OnOpen),
            .OnClosed = std::move(request.OnClosed),
            .SoundClick = [held = Shared(&event)] { held->Sounds().Click(); },
            .LocalizedTitle = PopupText(event, _rules.Texts.Title)};
}

// Two fallbacks meet here. NameOr replaces an empty name: TutorialNext is empty by default, so the
// button asks for "continue". TextsFallBack concerns a name that is set but has no text of the
// event's own. The title has no substitute name, so names.Title must be filled in.
void EventTypeUi::FillPages(KitEvent& event, CommonPagedPopupSettings& settings, const PageTexts& names,
                            int startIndex) const {
    settings.LocalizedTitle = PopupText(event, names.Title);
    settings.LocalizedButtonNext = PopupText(event, NameOr(names.Next, _rules.Texts.Next));
    settings.LocalizedButtonDone = PopupText(event, NameOr(names.Ok, _rules.Texts.Ok));
    // Copies the flag instead of capturing this, so the translator depends on the event alone and
    // not on the life of these screens.
    settings.Translator = [held = Shared(&event), fallsBack = _rules.TextsFallBack](const std::string& key) {
        return held->Texts().Get(key, {.General = fallsBack});
    };
    settings.StartIndex = startIndex;
}

// ---- One after the other ----

bool EventTypeUi::OpenTutorial(KitEvent& event, int index, Action onClosed, bool animated) {
    return OpenTutorialAt(event, Paths(event).Tutorials, index, std::move(onClosed), animated);
}

bool EventTypeUi::OpenTutorialAt(KitEvent& event, const std::string& pagesPath, int index, Action onClosed,
                                 bool animated) {
    const auto pages = event.Load<CommonTutorialSliderPagesScriptable>(EventPackageType::Resources, pagesPath);
    // Checked before any settings exist, so a missing or empty set of pages leaves the callbacks
    // uncalled.
    if (!pages || pages->TutorialPages.empty()) return false;

    const auto held = Shared(&event);
    // Given to the popup as OnOpen and not run here, since AroundPopup or the UI may still refuse
    // to open it.
    const Action onOpen = [held] { held->Onboarding().On(OnboardingTrigger::OpenTutorial); };
    auto settings = NewSettings<CommonPagedPopupSettings>(event, "g_event_tutorial", _rules.Sorting.Tutorial,
                                                          {.OnOpen = onOpen, .OnClosed = std::move(onClosed)});
    FillPages(event, settings, {_rules.Texts.TutorialTitle, _rules.Texts.TutorialNext, _rules.Texts.TutorialOk}, index);
    for (const std::shared_ptr<Template>& page : pages->TutorialPages) settings.Pages.push_back({page});
    settings.OnPageChanged = [held](int page) { held->Onboarding().ChangeTutorialSlide(page); };
    return Open<CommonTutorialPopupVc>(event, std::move(settings), animated);
}

std::vector<SliderPage> EventTypeUi::RewardPages(KitEvent& event) {
    // No rewards are passed, so the award is the only page and takes the solo template.
    return PagesOfRewards(event, {}, event.Awards().Id());
}

// Gives an empty list if the pages asset is missing, and OpenRewardPopup then refuses to open. A
// reward whose type has no page in the asset is left out without a report.
std::vector<SliderPage> EventTypeUi::PagesOfRewards(KitEvent& event, const std::vector<EventsReward>& rewards,
                                                    std::any award) const {
    const auto templates = Resource<EventRewardsSliderPagesScriptable>(event, &EventUiPaths::Rewards);
    if (!templates) return {};
    std::vector<SliderPage> pages;
    for (const EventsReward& reward : rewards) {
        if (auto page = templates->GetRewardPage(reward.RewardType)) {
            pages.push_back({std::move(page), event.Texts().Amount(reward.Amount, true)});
        }
    }
    // Chosen by the pages found, not by the rewards passed, and so before the award is inserted.
    // Two rewards with pages give three pages, with the additional award page in front. If neither
    // reward has a page, the award stands alone and takes the solo one.
    const auto& awardPage = pages.empty() ? templates->AwardPageSolo : templates->AwardPageAdditional;
    // Without an award, or without a template for it, the reward pages remain as they are.
    if (award.has_value() && awardPage) pages.insert(pages.begin(), {awardPage, std::move(award)});
    return pages;
}

bool EventTypeUi::OpenRewardPopup(KitEvent& event, PopupRequest request, bool animated, int startIndex) {
    request.Placement.clear();  // it always reports the event's screen
    return OpenRewardPopup(event, RewardPages(event), std::move(request), animated, startIndex);
}

// Unlike the overload above, this one keeps the request's placement. An empty list of pages
// returns false before Open, so neither MakeCurrent nor AroundPopup runs.
bool EventTypeUi::OpenRewardPopup(KitEvent& event, std::vector<SliderPage> pages, PopupRequest request, bool animated,
                                  int startIndex) {
    auto settings =
        NewSettings<CommonPagedPopupSettings>(event, "g_event_reward", _rules.Sorting.Reward, std::move(request));
    FillPages(event, settings, {_rules.Texts.RewardTitle, _rules.Texts.RewardNext, _rules.Texts.RewardOk}, startIndex);
    settings.Pages = std::move(pages);
    return !settings.Pages.empty() && Open<CommonRewardPopupVc>(event, std::move(settings), animated);
}

// The content template is the one asset it cannot do without; it is loaded with the rest and
// checked at the end, before Open. The text comes from LoseText, which a type may override.
bool EventTypeUi::OpenFinishPopupLose(KitEvent& event, PopupRequest request, bool animated) {
    auto settings =
        NewSettings<CommonFinishPopupSettings>(event, "g_event_time_over", _rules.Sorting.Finish, std::move(request));
    settings.PopupContentTemplate = Resource<Template>(event, &EventUiPaths::LoseContent);
    settings.LocalizedText = LoseText(event);
    settings.LocalizedTitle = PopupText(event, NameOr(_rules.Texts.LoseTitle, _rules.Texts.Title));
    settings.LocalizedButton = PopupText(event, NameOr(_rules.Texts.LoseOk, _rules.Texts.Ok));
    settings.AddTimerElapsed = true;
    settings.LocalizedTimer = PopupText(event, _rules.Texts.LoseTimer);
    return settings.PopupContentTemplate && Open<CommonFinishPopupVc>(event, std::move(settings), animated);
}

bool EventTypeUi::OpenPromoPopup(KitEvent& event, PopupRequest request, bool animated) {
    const auto art = Resource<EventPopupScriptableData>(event, &EventUiPaths::PromoPopup);
    // Both the asset and the template inside it are needed, since the template becomes the popup's
    // content.
    if (!art || !art->Content) return false;
    CommonPromoPopupSettings settings = PromoSettings(event, std::move(request));
    settings.PopupContentTemplate = art->Content;
    return Open<CommonPromoPopupVc>(event, std::move(settings), animated);
}

// Leaves PopupContentTemplate unset, so the caller must fill it before opening. ScreenId serves
// twice: as the popup's own id, and as the placement from which the play button opens the event's
// screen.
CommonPromoPopupSettings EventTypeUi::PromoSettings(KitEvent& event, PopupRequest request) {
    constexpr const char* ScreenId = "g_promo_popup";
    auto settings = NewSettings<CommonPromoPopupSettings>(event, ScreenId, _rules.Sorting.Promo, std::move(request));
    settings.LocalizedText = PopupText(event, _rules.Texts.PromoText);
    settings.LocalizedPlayButton = PopupText(event, _rules.Texts.Play);
    settings.LocalizedOkButton = PopupText(event, _rules.Texts.Ok);
    settings.TimerSettings = TimerUntilTheEndOf(event);
    // The event is held by its shared pointer. This object is not, so WhileAlive guards the use of
    // this.
    settings.OnPlayPressed = WhileAlive(this, [this, held = Shared(&event)] {
        // The result is ignored: the onboarding trigger follows whether or not the screen has
        // opened.
        TryOpenEventScreen(*held, ScreenId);
        held->Onboarding().On(OnboardingTrigger::PromoPopupClick);
    });
    return settings;
}

bool EventTypeUi::OpenGetMorePopup(KitEvent& event, const std::string& placement) {
    const auto held = Shared(&event);
    // The two callbacks are a pair: the event counts this window as open from OnOpen until
    // OnClosed. A caller cannot add its own here, as the method takes only a placement.
    const PopupRequest request{placement, [held] { held->SetOpen(EventWindow::GetMorePopup, true); },
                               [held] { held->SetOpen(EventWindow::GetMorePopup, false); }};
    auto settings = NewSettings<GetMorePopupSettings>(event, _rules.GetMore.ScreenId, _rules.Sorting.GetMore, request);
    settings.PopupContentTemplate = Resource<Template>(event, &EventUiPaths::GetMoreContent);
    settings.LocalizedTitle = PopupText(event, _rules.Texts.GetMoreTitle);
    settings.LocalizedText = PopupText(event, _rules.Texts.GetMoreText);
    settings.LocalizedPlayButton = PopupText(event, _rules.Texts.Play);
    settings.LocalizedCancelButton = PopupText(event, _rules.Texts.Cancel);
    // The button's area is handed on to the event with the request to start a level.
    settings.OnPlayPressed = [held](const Area& playButton) { held->RequestStartLevel(playButton); };
    settings.Rules = _rules.GetMore;
    return settings.PopupContentTemplate && Open<GetMorePopup>(event, std::move(settings), true);
}

// Shows how far the player is from unlocking the event. It starts from the common settings and
// replaces the sorting, additions and texts that differ for a locked event.
bool EventTypeUi::TryOpenGradualLaunchLockedPopup(KitEvent& event, PopupRequest request) {
    const auto art = LockedPopupArt(event);
    if (!art) return false;

    // Wraps the caller's OnOpen. The old callback is moved into the lambda before the new one is
    // assigned, so it is not lost. The value is marked as shown only on opening; a popup that
    // stays closed leaves the last shown value as it was.
    request.OnOpen = [held = Shared(&event), onOpen = std::move(request.OnOpen)] {
        held->Gradual().MarkValueShown();
        Call(onOpen);
    };
    auto settings = NewSettings<CommonGradualLaunchLockedPopupSettings>(event, "g_locked_popup", _rules.Sorting.Locked,
                                                                        std::move(request));
    // Drops the addition of the event's package, which CommonSettings has already counted in. With
    // an addition of 10 and a step of 2, the popup then lies 2 above the framework's order instead
    // of 12.
    if (!_rules.Sorting.LockedTakesAddition) settings.Sorting = Ui().GetOverrideSettings().Plus(_rules.Sorting.Locked);
    settings.Additions = event.Additions(ReportKind::LockedPopup);
    const auto [conditionId, current, target] = event.Gradual().Condition();
    const EventTexts& texts = event.Texts();
    settings.PopupContentTemplate = art->Content;
    // The mask is filled first, so that Fix works on the finished text with the number in it.
    settings.LocalizedText = texts.Fix(FillMask(texts.LockedPopupMask(), target));
    settings.LocalizedSliderText = FillMask(texts.LockedPopupProgressMask(), current, target);
    settings.LocalizedOkButton = texts.Own(_rules.Texts.Ok);
    // Must be read before the popup opens, as OnOpen marks the present value as shown. If the
    // player last saw 3 and now has 5 of 10, the rule makes the slider start from 3, while the
    // text beside it already says 5.
    settings.SliderValue =
        GradualFraction(event, _rules.LockedSliderShowsLast ? event.Gradual().ShownValue() : current);
    settings.TimerSettings = TimerUntilTheEndOf(event);
    settings.FastThemesAccess = ThemesOfEvent(event.Info().Id, event.EventId());
    const auto background = Resource<CommonPopupBackgroundScriptable>(event, &EventUiPaths::LockedBackground);
    // The separate background asset is optional: if it does not load, the popup still opens, with
    // the background of its art.
    settings.Background = background ? background->BackgroundSettings : art->Background;
    settings.ButtonShadowThemeKey = art->ButtonShadowKey;
    return Open<CommonGradualLaunchLockedPopupVc>(event, std::move(settings), true);
}

// Does not go through Open, so an alert neither makes its event current nor passes AroundPopup;
// MayShowAlert is the hook that can stop it.
bool EventTypeUi::ShowAlert(KitEvent& event, const CommonEventScreenOpener::Alert& alert) {
    if (!MayShowAlert()) return false;
    const auto held = Shared(&event);
    // Starts the sound and acts at once, whereas actAfterClick below hands the action to the
    // sound. The first button always uses this one; AlertWaitsForClick changes only the second.
    const Action clickAndAct = [held, act = alert.OnClick] {
        held->Sounds().Click();
        Call(act);
    };
    const Action actAfterClick = [held, act = alert.OnClick] { held->Sounds().Click(act); };
    // Without AlertsTakeAddition the package's addition is left out, and the alert lies just its
    // own step above the framework's order.
    const SortingOverride base =
        _rules.Sorting.AlertsTakeAddition ? SortingOfPopups(event) : Ui().GetOverrideSettings();
    return Ui().ShowAlertPopup({.Type = alert.Type,
                                .OnClickButton1 = clickAndAct,
                                .OnClickButton2 = _rules.AlertWaitsForClick ? actAfterClick : clickAndAct,
                                .Placement = alert.Placement,
                                .Meta = event.Report().Meta(),
                                .Segment = event.Segment(),
                                .Additions = event.Additions(ReportKind::Alert),
                                .Sorting = base.Plus(_rules.Sorting.Alert),
                                .UseBack = alert.UseBack});
}

}  // namespace vellicor::events
