/*
 * Runs two one-button windows from opening to closing. Open stores the settings and reports the
 * screen, ShowLogic applies the sorting and the texts, and the button or the back key closes the
 * window through the manager. The settings are let go only after the window has been hidden for
 * good.
 */
#include "liveops/tournaments/popups/FinishPopUps.h"

#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"

namespace vellicor::tournaments {

namespace {

// A part that is already set is kept; otherwise the first child with this name is stored for later
// calls. The template must contain such a node, since the result is dereferenced.
template <class T>
T& PartNamed(const Component& window, Ref<T>& part, std::string_view name) {
    for (T* each : window.GetNode()->GetAllInChildren<T>(true)) {
        if (!part && each->GetNode()->Name() == name) part = each;
    }
    return *part;
}

}  // namespace

void FinishPopUpBase::OpenAs(ScreenReport::PopupType screen, TournamentsPopupSettings settings) {
    _settings = std::move(settings);
    _report = _settings.ReportAs(screen);
    if (_report) _report->Opened();
}

void FinishPopUpBase::ShowLogic(Action onComplete) {
    _settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void FinishPopUpBase::OnSubscribe() {
    _actionButton->Clicked.Add(this, &FinishPopUpBase::OnButtonPressed);
    // OnUnsubscribe doesn't take this handler back, so WhileAlive keeps it from reaching a
    // destroyed window.
    _manager->SetOnEscape(WhileAlive(this, &FinishPopUpBase::OnButtonPressed));
}

void FinishPopUpBase::OnUnsubscribe() {
    if (_actionButton) _actionButton->Clicked.RemoveAll(this);
}

void FinishPopUpBase::OnButtonPressed() {
    // The back key comes here too, so it is reported as ok just like the button.
    if (_report) _report->Pressed(ScreenReport::CloseAction::ok);
    RequestClickSound();
    _manager->Back();
}

void FinishPopUpBase::AfterHide() {
    // A window can be hidden while it is still open, and then it needs its settings again. The
    // exchange empties them before the close is passed on, so they are used for it only once.
    if (!IsStillOpen()) std::exchange(_settings, {}).CloseLater();
}

void TournamentsNextTimePopUpVc::Open(TournamentsNextTimePopupSettings settings) {
    // Copied first, because OpenAs takes the base type and drops this extra member.
    _contentSettings = settings.ContentSettings;
    OpenAs(ScreenReport::PopupType::tr_event_next_time, std::move(settings));
}

void TournamentsNextTimePopUpVc::ShowLogic(Action onComplete) {
    // The base gets an empty callback, so that completion is announced only at the end, with
    // texts, picture and sizes in place.
    FinishPopUpBase::ShowLogic({});  // the labels take the template's keys when they first become active
    if (_contentSettings.IsPresent()) {
        PartNamed(*this, _title, "Title").SetKey(_contentSettings.TitleKey);
        PartNamed(*this, _description, "Description").SetKey(_contentSettings.DescriptionKey);
        PartNamed(*this, _content, "Image").SetSprite(_contentSettings.ContentSprite);
        _content->GetRectangle()->SetSize(_contentSettings.ContentSize);
        PartNamed(*this, _popupTransform, "Content").SetHeight(_contentSettings.PopupHeight);
    }
    Call(onComplete);
}

void TournamentsCalibrationFinishedPopUpVc::Open(TournamentsPopupSettings settings) {
    OpenAs(ScreenReport::PopupType::tr_event_calibration, std::move(settings));
}

void TournamentsCalibrationFinishedPopUpVc::ShowLogic(Action onComplete) {
    const std::string& key = TournamentsController::Instance()->Settings().CalibrationFinishKey;
    // With an empty key, or without a description label, no key is set here.
    if (_description && !key.empty()) _description->SetKey(key);
    FinishPopUpBase::ShowLogic(std::move(onComplete));
}

}  // namespace vellicor::tournaments
