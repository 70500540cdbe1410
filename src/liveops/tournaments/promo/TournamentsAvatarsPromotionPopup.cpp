/*
 * Shows a popup that promotes an avatar as a tournament prize, with its picture, a description and
 * a countdown. Open stores the settings, requests the picture and reports the screen; ShowLogic
 * reads those settings, so Open has to come first. The tournament may be null: then there is no
 * report and no countdown, but the picture and text still appear.
 */
#include "liveops/tournaments/promo/TournamentsAvatarsPromotionPopup.h"

#include "core/extensions/TextMask.h"
#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::tournaments {

void TournamentsAvatarsPromotionPopup::Open(TournamentsAvatarsPromotionPopupSettings settings) {
    _settings = std::move(settings);
    const TournamentsController& controller = *TournamentsController::Instance();
    // Removes the picture of an earlier opening, which would otherwise stay visible while the new
    // one loads.
    _avatar->SetSprite(nullptr);
    const auto onLoaded = [this, id = _settings.AvatarInfo.Id](const std::shared_ptr<Sprite>& sprite) {
        // If the window is opened for one avatar and then for another, a late result for the first
        // no longer matches the stored id and is dropped.
        if (id == _settings.AvatarInfo.Id) _avatar->SetSprite(sprite);
    };
    controller.AvatarController->LoadAvatar(_settings.AvatarInfo.Id, onLoaded, this);
    if (!_settings.CurrentTournament) return;
    TournamentsAnalytics::TournamentScreen(_settings.CurrentTournament->Name,
                                           TournamentsAnalytics::PopupType::tr_avatar_prom, _settings.Placement,
                                           controller.MaintenanceController->IsOnMaintenance());
}

void TournamentsAvatarsPromotionPopup::ShowLogic(Action onComplete) {
    // The base gets an empty action so that onComplete runs once, at the end, when text and layout
    // are ready.
    AbstractWindowViewController::ShowLogic({});
    _settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    // Stops the countdown of an earlier showing even if there is no tournament now; otherwise the
    // old routine would go on writing to _timerText.
    _timerRoutine.Stop();
    if (_settings.CurrentTournament) {
        _timerRoutine = StartRoutine(TournamentsController::Instance()->LocalizationController->TimerRoutine(
            _settings.CurrentTournament->FinishDate, _timerText));
    }
    // The text must be set before UpdateLayout, which takes the panel's height from the line
    // count.
    presentation::ShowText(*_layout.Description, Description());
    _layout.UpdateLayout(*GetRectangle());
    Call(onComplete);
}

std::string TournamentsAvatarsPromotionPopup::Description() const {
    const TournamentsLocalizationController& texts = *TournamentsController::Instance()->LocalizationController;
    // A custom key wins over the text for the way the avatar is given.
    if (!_settings.CustomDescriptionKey.empty()) return texts.GetTranslation(_settings.CustomDescriptionKey, false);
    switch (_settings.AvatarInfo.GiveType) {
        case TournamentsAvatarGiveType::PrizePlace:
            return FillMask(texts.GetTranslation("tournaments_promo_description_prize", false),
                            _settings.AvatarInfo.MaxPlace);
        case TournamentsAvatarGiveType::FirstPlace:
            return texts.GetTranslation("tournaments_promo_description_first", false);
        default:
            return {};
    }
}

void TournamentsAvatarsPromotionPopup::OnSubscribe() {
    _okButton->Clicked.Add(this, &TournamentsAvatarsPromotionPopup::Close);
    _manager->SetOnEscape(WhileAlive(this, &TournamentsAvatarsPromotionPopup::Close));
}

void TournamentsAvatarsPromotionPopup::Close() {
    // Copied before Back, since leaving the window may change or release _settings; after Back the
    // method uses nothing but this copy.
    const Action onClosed = _settings.OnCloseClicked;
    _manager->Back();
    Call(onClosed);
}

}  // namespace vellicor::tournaments
