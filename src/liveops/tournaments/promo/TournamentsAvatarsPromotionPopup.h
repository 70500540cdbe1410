/*
 * Shows the player an avatar with a text, an OK button and a timer text, in a panel measured by
 * _layout. One settings object carries the avatar, the texts, the tournament and the callback for
 * closing, and the popup holds it in _settings for as long as it needs them. The owed answer is
 * that callback, which AnswerAsClosed takes out of the settings and runs.
 */
#pragma once

#include "engine/Routine.h"
#include "engine/ui/Button.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/controls/LoadingPicture.h"
#include "liveops/tournaments/model/TournamentsAvatarInfo.h"
#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"
#include "liveops/tournaments/promo/PopupPanelLayout.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::tournaments {

struct TournamentsAvatarsPromotionPopupSettings {
    WindowSorting Sorting;
    TournamentsAvatarInfo AvatarInfo;
    std::string CustomDescriptionKey;  // if it is empty, the text says which places win the avatar
    std::shared_ptr<TournamentEvent> CurrentTournament;
    std::string Placement;  // the leaderboard's type
    // Empty once AnswerAsClosed has taken it.
    Action OnCloseClicked;
};

// Announces the avatar that a leaderboard gives.
class TournamentsAvatarsPromotionPopup : public ui::AbstractWindowViewController,
                                         public ui::IOpen<TournamentsAvatarsPromotionPopupSettings>,
                                         public ui::IOwesAnswer {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsAvatarsPromotionPopup;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("okButton", &Self::_okButton);
        fields("avatar", &Self::_avatar);
        fields("timerText", &Self::_timerText);
        fields("layout", &Self::_layout);
    }

    std::string ScreenId() const override { return Constants::Screens::AvatarsPromotion; }
    void Open(TournamentsAvatarsPromotionPopupSettings settings) override;
    // The exchange empties the stored callback before it runs, so a second call, even one made
    // from inside the callback, can't report the same closing twice.
    void AnswerAsClosed() override { Call(std::exchange(_settings.OnCloseClicked, {})); }

protected:
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    // Drops every handler that this popup has on the button, whichever method it leads to.
    void OnUnsubscribe() override { _okButton->Clicked.RemoveAll(this); }

private:
    std::string Description() const;
    void Close();

    Ref<Button> _okButton;
    Ref<LoadingPicture> _avatar;
    Ref<Text> _timerText;
    // These are starting values, since the layout is also listed in Describe.
    PopupPanelLayout _layout{.BaseHeight = 448, .TitleLineHeight = 20, .DescriptionLineHeight = 20};

    TournamentsAvatarsPromotionPopupSettings _settings;
    RoutineHandle _timerRoutine;
};

}  // namespace vellicor::tournaments
