/*
 * Supplies what the book event adds to the common event UI: resource paths, colours, the screen,
 * popups and the win screen's cards. OpenScreen is the main path: LoadScreenContent gathers the
 * scene and pictures and lets them through only when the view, the balance and the texts pass
 * their checks, and then the window that fits the event's mode is opened. The paths into the
 * resources package come from GetResourcesData, which may be null, so it is tested before they are
 * read. Popups and cards mostly build on what the base classes return.
 */
#include "liveops/events/bookstory/ui/BookStoryUi.h"

#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/bookstory/screen/EventsBookStoryScreenController.h"

namespace vellicor::bookstory {

using events::EventPackageType;
using events::KitEvent;

namespace {

// The rules are built on the first call and then shared, so the reference handed to the base class
// stays good while the program runs. The common rules come first, and the book's own values
// replace theirs.
const events::EventUiRules& BookStoryUiRules() {
    static const events::EventUiRules rules = [] {
        events::EventUiRules own = events::LastingUi::CommonRules("um_event_bookstory_");
        own.Texts.LoseText = "finish_lose_text";
        own.LockedSliderShowsLast = true;
        own.Banner.ReportsPendingUnlock = true;
        own.Widgets.ToEvent = own.Widgets.PromoButton = "to_event";
        own.Widgets.ReportsEmptyBoost = true;
        own.Widgets.RemembersUnmovedLock = true;
        return own;
    }();
    return rules;
}

BookStoryEvent& AsBook(KitEvent& event) {
    return event.As<BookStoryEvent>();
}

// The member pointer picks which path of the resource data to load. Without that data the result
// is null, and callers have to expect that.
template <class T>
std::shared_ptr<T> BookResource(KitEvent& event, std::string EventsBookStoryData::*path) {
    const std::shared_ptr<EventsBookStoryData> data = AsBook(event).GetResourcesData();
    return data ? event.Load<T>(EventPackageType::Resources, *data.*path) : nullptr;
}

// ---- The checks of the screen. Each reports what it finds. ----

bool IsValidScreen(BookStoryEvent& event, const ui::UiSceneSettingsBase& scene, const ClassInfo& viewType) {
    // The error starts as the fault for a window that is missing or has no view of this class;
    // IsDataValid overwrites it when there is a view to ask. The score points view passes the cast
    // too, as it derives from the plain one.
    const auto window = scene.GetView(viewType, false, ui::JexoScreenOrientation::Portrait);
    const auto* view = dynamic_cast<const EventsBookStoryScreenView*>(ui::FindOnRoot(window.get(), viewType));
    std::string error = "event_screen_null";
    if (view && view->IsDataValid(error)) return true;
    event.Content().ReportInvalid(EventPackageType::Resources, "events", error);
    return false;
}

// The balance has to fit the number of pictures. A fault here counts against the Levels package,
// while the other two checks blame Resources.
bool IsValidBalance(BookStoryEvent& event, size_t storyPicturesCount) {
    std::string error;
    if (event.GetSegmentBalance()->IsDataValid(storyPicturesCount, error)) return true;
    event.Content().ReportInvalid(EventPackageType::Levels, "balance", error);
    return false;
}

bool IsValidLocalization(BookStoryEvent& event, size_t storyPicturesCount) {
    bool isValid = true;
    for (size_t page = 0; page < storyPicturesCount; ++page) {
        const std::string key = event.Info().Texts.Prefix + StoryTextName(static_cast<int>(page));
        // An empty text counts as missing. The loop goes on after one, so a single run reports
        // them all: 3 pictures without texts give three reports.
        if (!event.Texts().Get(key).empty()) continue;
        event.Analytics().InvalidLocalizationInPackage(EventPackageType::Resources, key);
        isValid = false;
    }
    return isValid;
}

struct ScreenContent {
    std::shared_ptr<ui::UiSceneSettingsBase> Scene;
    std::vector<std::shared_ptr<Sprite>> Pictures;
};

bool CountsPoints(const BookStoryEvent& event) {
    return event.Mode() == LevelsMode::ScorePoints;
}

// A package that lacks one of these is deleted, and fetched again.
std::optional<ScreenContent> LoadScreenContent(BookStoryEvent& event) {
    constexpr EventPackageType Resources = EventPackageType::Resources;
    // The caller must have made sure of the resource data and the balance, since both are used
    // from here on without a test for null.
    const EventsBookStoryData& data = *event.GetResourcesData();
    events::LastingContent& content = event.Content();
    const auto scene = content.GetObject<ui::UiSceneSettingsBase>(
        Resources, CountsPoints(event) ? data.UiSceneSettingsScorePointsPath : data.UiSceneSettingsPath);
    const auto pictures = content.GetObject<EventsBookStorySpritesScriptable>(Resources, data.StoryPicturesPath);
    // The popups' pages are fetched only to learn that they are there; the results aren't kept. If
    // the tutorial is missing, the rewards aren't tried.
    const bool hasPopups =
        content.GetObject<events::CommonTutorialSliderPagesScriptable>(Resources, data.TutorialsOf(event.Mode())) &&
        content.GetObjectWithValidation<EventsBookStoryRewardsSliderPagesScriptable>(Resources, data.RewardsPagesPath);
    if (!scene || !pictures || !hasPopups) return {};

    const ClassInfo& viewType =
        CountsPoints(event) ? ClassOf<EventsBookStoryScreenScorePointsView>() : ClassOf<EventsBookStoryScreenView>();
    // The pictures set the number of chapters that the balance and the texts are held against.
    const size_t chapters = pictures->Sprites.size();
    if (!IsValidScreen(event, *scene, viewType) || !IsValidBalance(event, chapters)) return {};
    if (!IsValidLocalization(event, chapters)) return {};
    return ScreenContent{scene, pictures->Sprites};
}

}  // namespace

BookStoryUi::BookStoryUi(EventsBookStoryController& controller)
    : LastingUi(controller, BookStoryUiRules()), _book(controller) {}

events::EventUiPaths BookStoryUi::Paths(const KitEvent& event) const {
    events::EventUiPaths paths = LastingUi::Paths(event);
    // Without resource data the paths of the base class stand as they are.
    if (const auto data = event.As<BookStoryEvent>().GetResourcesData()) {
        paths.Rewards = data->RewardsPagesPath;
        paths.LockedPopup = data->GradualLaunchLockedPopupScriptable;
        paths.ProgressArt = data->WinScreenPromoWidgetScriptablePath;
        paths.WalletArt = data->WalletWidgetDataPath;
    }
    return paths;
}

std::shared_ptr<events::EventActionSheetData> BookStoryUi::GetActionSheetData(uint32_t eventId) {
    const std::shared_ptr<BookStoryEvent> event = _book.GetEvent(eventId);
    if (!event || !event->GetResourcesData()) return nullptr;
    auto sheet = std::make_shared<events::EventActionSheetData>();
    ReadHostColors(*event, {{"action_sheet_text_default", "", sheet->TextDefault},
                            {"action_sheet_text_disabled", "", sheet->TextDisabled},
                            {"action_sheet_background", "", sheet->SheetBackground},
                            {"action_sheet_background_pressed", "", sheet->BackgroundPressed},
                            {"action_sheet_separator", "", sheet->Separator}});
    return sheet;
}

// ---- The screen ----

bool BookStoryUi::IsOwnScreen(const ui::IWindowController& window) const {
    // Goes by type, so controllers derived from this one count as well.
    return dynamic_cast<const EventsBookStoryScreenController*>(&window) != nullptr;
}

bool BookStoryUi::OpenScreen(KitEvent& kitEvent, const ScreenRequest& request) {
    BookStoryEvent& event = AsBook(kitEvent);
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    if (!windows || !event.GetResourcesData() || !event.GetSegmentBalance()) return false;
    const std::optional<ScreenContent> content = LoadScreenContent(event);
    if (!content) return false;

    // The icon is optional: without it the screen still opens, with a null CurrencyIcon.
    const auto currency =
        BookResource<events::EventArtScriptableData>(event, &EventsBookStoryData::CurrencyIconScriptablePath);
    const EventsBookStoryScreenUiSettings settings{
        .Ev = Shared(&event),
        .StoryPictures = content->Pictures,
        .CurrencyIcon = currency ? currency->CurrencyIcon : nullptr,
        .Sorting = Ui().GetOverrideSettings(),
        .Placement = request.Placement,
        .IsOpenedFromWidget = request.IsFromWinScreen,
        .IsPageFlipBySwipeEnabled = _book.Settings().IsPageFlipBySwipeEnabled};
    UseScene(event, content->Scene);
    const bool hasOpened = CountsPoints(event)
                               ? windows->Open<EventsBookStoryScreenScorePointsController>(settings, false)
                               : windows->Open<EventsBookStoryScreenController>(settings, false);
    // A screen that didn't open is neither marked as shown nor reported to the onboarding.
    if (!hasOpened) return false;
    event.MarkScreenShown();
    event.Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    return true;
}

void BookStoryUi::CloseScreen(events::EventWindow) {
    Ui().CloseCommon<EventsBookStoryScreenController>(true);
}

// ---- Popups ----

events::SortingOverride BookStoryUi::SortingOfPopups(KitEvent&) {
    // The configured extra is passed on only when the framework overrides the sorting; otherwise
    // Plus gets 0.
    const events::SortingOverride framework = Ui().GetOverrideSettings();
    return framework.Plus(framework.IsOverride ? _book.Settings().AdditionalValueForPopupsSortingIndex : 0);
}

// Only the promo and the lock name their screens; the others go by the common popups' own names.
bool BookStoryUi::AroundPopup(KitEvent&, events::CommonPopupSettings& settings) {
    if (settings.ScreenId.starts_with("g_event_")) settings.ScreenId.clear();
    return !IsPopupOnTop();
}

// While the screen is on top the answer is false and the base class isn't asked, so the popup
// doesn't open over it.
bool BookStoryUi::OpenFinishPopupLose(KitEvent& event, events::PopupRequest request, bool animated) {
    return !IsScreenOnTop() && LastingUi::OpenFinishPopupLose(event, std::move(request), animated);
}

std::string BookStoryUi::LoseText(KitEvent& event) const {
    return AsBook(event).Data().IsWinPopupShown ? event.Texts().Own("completed_text") : LastingUi::LoseText(event);
}

std::vector<events::SliderPage> BookStoryUi::RewardPages(KitEvent& event) {
    // An event without configured awards gets an empty award, and Awards() isn't asked for an Id.
    const std::any award = event.Config().Awards.empty() ? std::any() : event.Awards().Id();
    return PagesOfRewards(event, AsBook(event).Progress().GetRewards(), award);
}

// ---- Cards ----

using BookWidgets = EventsBookStoryFeatureWinScreenWidgets;
using CardTemplates = EventBookStoryWinScreenWidgetsScriptableData;

bool BookWidgets::MayShowWallet(KitEvent& event) const {
    return event.IsCanShowBanner() && LastingWinScreenWidgets::MayShowWallet(event);
}

bool BookWidgets::HasProgress(KitEvent& event) const {
    // Item progress counts by itself, so this is true at 0 percent with an ItemProgress of 1.
    const ProgressController& progress = AsBook(event).Progress();
    return progress.ProgressPercent() > 0 || progress.Variant().ItemProgress > 0;
}

std::shared_ptr<Template> BookWidgets::ProgressFrame(KitEvent& event) const {
    const auto templates = BookResource<CardTemplates>(event, &EventsBookStoryData::WidgetsScriptable);
    return templates ? templates->BaseWidgetPrefab : nullptr;
}

ui::cards::JexoWidgetContentDataPair BookWidgets::ProgressCard(KitEvent& event) {
    const auto templates = BookResource<CardTemplates>(event, &EventsBookStoryData::WidgetsScriptable);
    // Tested before the base class builds its card, so a package without the frame yields an empty
    // pair.
    if (!templates || !templates->BaseWidgetPrefab) return {};
    const LevelsMode mode = AsBook(event).Mode();
    ui::cards::JexoWidgetContentDataPair card = LastingWinScreenWidgets::ProgressCard(event);
    // Only the content differs by mode; a mode other than ScorePoints and Currency takes the
    // default one.
    card.ContentPrefab = mode == LevelsMode::ScorePoints ? templates->ContentScorePointsPrefab
                         : mode == LevelsMode::Currency  ? templates->ContentProgressPrefab
                                                         : templates->ContentDefaultPrefab;
    return card;
}

}  // namespace vellicor::bookstory
