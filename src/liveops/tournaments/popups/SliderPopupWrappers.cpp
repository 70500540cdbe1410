/*
 * Fills slider popups with pages, texts and callbacks and opens them. Each Show fetches its
 * content from the resource loader, gives up with false if that is missing, builds its pages and a
 * ScreenReport, and ends in the base class's Open, which adds the draw order and the click sound.
 * The callbacks copy the report and the caller's action, because they run when the wrapper may be
 * gone. Awards and the simple finish answer to OnClosed, calibration and the tutorial to
 * OnClickDone.
 */
#include "liveops/tournaments/popups/SliderPopupWrappers.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/AwardPages.h"
#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "ui/windows/popups/JexoSliderPopupController.h"

namespace vellicor::tournaments {

// The tournament is taken once, here, so the reports and callbacks of this popup keep to the same
// one even if the controller moves on to another.
TournamentsUiPopupWrapper::TournamentsUiPopupWrapper(TournamentsController& controller)
    : _controller(controller),
      _resourceLoader(controller.UiController->Resources()),
      _tournament(controller.CurrentTournament()) {}

// Every Show calls this before Open, so the recorded top screen is the one that was up before the
// popup.
ScreenReport TournamentsUiPopupWrapper::ReportOf(ScreenReport::PopupType screen) const {
    return {_tournament->Name, screen, _controller.UiController->TopScreenId()};
}

ui::JexoSliderPageData TournamentsUiPopupWrapper::PicturePage(std::string textKey, std::shared_ptr<Sprite> picture,
                                                              Vec2 size, float height) const {
    return {std::move(textKey), _controller.Settings().SliderPageContent.Get(),
            ui::JexoSliderPageContentSimpleConfigurableData{.ContentHeight = height,
                                                            .SubContentSize = size,
                                                            .UseArabicReverse = true,
                                                            .ImageTyped = std::move(picture)}};
}

// The sorting and the click sound are set last and replace whatever the caller put into `data`.
bool TournamentsUiPopupWrapper::Open(ui::IWindowsManager& wm, ui::JexoSliderPopupData data) const {
    const WindowSorting sorting{_controller.Settings().PopUpSortingOrder};
    data.OverrideSorting = sorting.OverrideSorting();
    data.SortingOrder = sorting.SortingOrder;
    data.SoundClick = RequestClickSound;
    return wm.Open<ui::JexoSliderPopupController>(std::make_shared<ui::JexoSliderPopupData>(std::move(data)), true);
}

bool TournamentsUiPopupWrapperAwards::Show(ui::IWindowsManager& wm, const std::vector<uint32_t>& awardsList,
                                           Action onClosed) const {
    const auto content = _resourceLoader.GetPopupsPagesScriptable();
    if (!content || !content->AwardPage) return false;
    std::vector<ui::JexoSliderPageData> pages;
    // Pages follow the order of the list and repeated ids are kept: 7, 7, 9 gives three pages.
    for (const uint32_t id : awardsList) {
        pages.push_back({"tournaments_finished_description", content->AwardPage, TournamentsAwardSliderPageData{id}});
    }

    const ScreenReport report = ReportOf(ScreenReport::PopupType::tr_event_reward);
    const auto onDone = [report, onClosed] {
        report.Pressed(ScreenReport::CloseAction::collect);
        Call(onClosed);
    };
    return Open(wm, {.ScreenId = Constants::Screens::FinishAwards,
                     .Pages = std::move(pages),
                     .TitleKey = "tournaments_finished_title",
                     .ButtonNextKey = "tournaments_finished_btn_next",
                     .ButtonDoneKey = "tournaments_finished_btn_ok",
                     .OnPopupOpen = [report](int) { report.Opened(); },
                     .OnClosed = WhileAlive(&_controller, onDone)});
}

bool TournamentsUiPopupWrapperFinishSimple::Show(ui::IWindowsManager& wm, bool isLocked, Action onClosed) const {
    const auto contents = _resourceLoader.GetNextTimePopupScriptable();
    if (!contents) return false;
    // A locked finish falls back to NextTimeSettings when TournamentEnded has nothing to show.
    // This is a reference into `contents`, which therefore has to live until the page below is
    // built.
    const NextTimePopupContentSettings& content =
        isLocked && contents->TournamentEnded.IsPresent() ? contents->TournamentEnded : contents->NextTimeSettings;

    const ScreenReport report = ReportOf(ScreenReport::PopupType::tr_event_next_time);
    const Ref events = _controller.EventController.get();
    const auto onOpen = [report, events](int) {
        report.Opened();
        events->OnEventEndedPopUpShown();
    };
    // The event controller hears of the closing before the caller does, so `onClosed` runs after
    // OnNextTimePopUpClosed has dealt with the tournament. The captured pointer keeps that
    // tournament alive until then.
    const auto onDone = [report, events, tournament = _tournament, onClosed] {
        report.Pressed(ScreenReport::CloseAction::ok);
        events->OnNextTimePopUpClosed(tournament);
        Call(onClosed);
    };
    // There is a single page, so both button keys carry the same text and it doesn't matter which
    // of them the slider picks.
    return Open(wm, {.ScreenId = Constants::Screens::NextTime,
                     .Pages = {PicturePage(content.DescriptionKey, content.ContentSprite, content.ContentSize,
                                           content.JexoContentHeight)},
                     .TitleKey = content.TitleKey,
                     .ButtonNextKey = "tournaments_ok",
                     .ButtonDoneKey = "tournaments_ok",
                     .OnPopupOpen = onOpen,
                     .OnClosed = WhileAlive(&_controller, onDone)});
}

bool TournamentsUiPopupWrapperCalibrationFinished::Show(ui::IWindowsManager& wm, Action onClosed) const {
    const auto content = _resourceLoader.GetPopupsPagesScriptable();
    if (!content) return false;
    const TournamentsPopupPageData& page = content->CalibrationPage;

    const ScreenReport report = ReportOf(ScreenReport::PopupType::tr_event_calibration);
    // The lambda is mutable so that it can give up `onClosed` on its first run. Pressing the
    // button again before the popup has gone is reported once more but doesn't call back twice.
    const Action onDone = [report, onClosed]() mutable {
        report.Pressed(ScreenReport::CloseAction::ok);
        Call(std::exchange(onClosed, {}));
    };
    return Open(wm, {.ScreenId = Constants::Screens::CalibrationFinished,
                     .Pages = {PicturePage(_controller.Settings().CalibrationFinishKey, page.Icon, page.SubContentSize,
                                           page.ContentHeight)},
                     .TitleKey = "tournaments_calibration_finish_title",
                     .ButtonNextKey = "tournaments_ok",
                     .ButtonDoneKey = "tournaments_ok",
                     .OnPopupOpen = [report](int) { report.Opened(); },
                     .OnClickDone = onDone});
}

// A page for which the host has no text is left out.
bool TournamentsUiPopupWrapperTutorial::Show(ui::IWindowsManager& wm, int initialPageIndex) const {
    const auto content = _resourceLoader.GetTutorialPopupScriptable();
    if (!content) return false;
    const TournamentsSettings& settings = _controller.Settings();
    std::vector<ui::JexoSliderPageData> pages;
    for (const auto& page : settings.UseStars ? content->TutorialPagesStars : content->TutorialPagesCup) {
        // With three description keys, indexes 0 to 2 are kept, while -1 and 3 are skipped.
        // std::ssize is signed, so the comparison with an int stays free of unsigned conversion.
        if (page.Index < 0 || page.Index >= std::ssize(settings.TutorialDescKey)) continue;
        pages.push_back(
            PicturePage(settings.TutorialDescKey[page.Index], page.Icon, page.SubContentSize, content->ContentHeight));
    }
    // Counted after the filtering and before `pages` is moved away, since the done button reports
    // this number as its step.
    const int count = static_cast<int>(pages.size());
    if (count == 0) return false;

    const ScreenReport report = ReportOf(ScreenReport::PopupType::tr_onboarding);
    // Pages count from 0 and reported steps from 1: opening on page 0 is step 1, and going from
    // page 0 to page 1 calls MovedToStep(2, 1), with the new step first. `initialPageIndex` is a
    // position among the pages left after the filtering, not a page's Index.
    return Open(wm, {.ScreenId = Constants::Screens::Tutorial,
                     .Pages = std::move(pages),
                     .TitleKey = "tournaments_tutorial_title",
                     .ButtonNextKey = "tournaments_tutorial_btn_next",
                     .ButtonDoneKey = "tournaments_ok",
                     .InitialPageIndex = initialPageIndex,
                     .OnPopupOpen = [report](int page) { report.OpenedStep(page + 1); },
                     .OnClickDone = [report, count] { report.PressedOnStep(ScreenReport::CloseAction::ok, count); },
                     .OnPageChange = [report](int from, int to) { report.MovedToStep(to + 1, from + 1); }});
}

}  // namespace vellicor::tournaments
