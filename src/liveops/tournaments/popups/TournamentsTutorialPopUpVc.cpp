/*
 * Runs the stand-alone tutorial window and fills its slides. The window reports its opening as
 * step 1, then the moves between pages and the closing, each through a report built afresh from
 * its settings. The slides take nothing from the window: on creation they read the settings of
 * TournamentsController, provided it exists and is enabled.
 */
#include "liveops/tournaments/popups/TournamentsTutorialPopUpVc.h"

#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/ui/ScreenTexts.h"

namespace vellicor::tournaments {

ScreenReport TournamentsTutorialPopUpVc::Report() const {
    // Dereferences the tournament, so callers check IsSettingsValid first.
    return {Settings().Tournament->Name, ScreenReport::PopupType::tr_onboarding, Settings().Placement};
}

void TournamentsTutorialPopUpVc::OnOpen() {
    Settings().Sorting.ApplyTo(*Ref(Get<Canvas>()));
    if (IsSettingsValid()) Report().OpenedStep(1);
}

void TournamentsTutorialPopUpVc::OnPagesShown() {
    ShowTranslation(*_title, "tournaments_tutorial_title");
    _title->GetRectangle()->SetHeight(_title->PreferredHeight());
    // With a title 60 high and 400 for the rest, the stack becomes 460 high.
    _stack->GetRectangle()->SetHeight(_title->PreferredHeight() + _contentHeightExceptHeader);
}

void TournamentsTutorialPopUpVc::SendOnBoardingStep(int stepNumber, int fromPage) {
    if (IsSettingsValid()) Report().MovedToStep(stepNumber, fromPage);
}

void TournamentsTutorialPopUpVc::ClosePopUp() {
    if (IsSettingsValid()) Report().PressedOnStep(ScreenReport::CloseAction::ok, _pager->Count());
    SlidedPopUpVc::ClosePopUp();
}

// ---- Slides ----

void TutorialSlideTextConfigurator::OnCreated() {
    const Ref controller = TournamentsController::Instance();
    if (controller && controller->IsEnabled()) OnStart(controller->Settings());
}

void TutorialSlideTextConfigurator::OnStart(const TournamentsSettings& settings) {
    const std::vector<std::string>& keys = settings.TutorialDescKey;
    // The order matters: the range is checked before keys is read. With 3 keys, indexes 0 to 2
    // pass; std::ssize is signed, so the comparison with an int stays correct.
    const bool hasKey = _slideIndex >= 0 && _slideIndex < std::ssize(keys) && !keys[_slideIndex].empty();
    if (_text && hasKey) _text->SetKey(keys[_slideIndex]);
}

void TutorialSlideConfigurator::OnStart(const TournamentsSettings& settings) {
    TutorialSlideTextConfigurator::OnStart(settings);
    if (_image) _image->SetSprite(settings.UseStars ? _spriteStars : _spriteCup);
}

}  // namespace vellicor::tournaments
