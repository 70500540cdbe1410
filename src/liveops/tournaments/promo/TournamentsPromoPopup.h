#pragma once

#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"
#include "liveops/tournaments/ui/TournamentsTimer.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/popups/PopupStack.h"

namespace vellicor::tournaments {

// The picture of a promo popup, which comes with the tournament's bundle.
class TournamentsPromoPopupContent : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsPromoPopupContent, Component>();
        fields("height", &TournamentsPromoPopupContent::Height);
    }

    float Height = 156;
};

struct TournamentsPromoPopupSettings {
    WindowSorting Sorting;
    std::shared_ptr<TournamentEvent> CurrentTournament;
    std::shared_ptr<Template> PopupContentTemplate;
    std::string Placement, DescriptionKey;
    bool NeedCloseButton = false;  // a cross takes the place of the OK button
    Action OnPlayPressed;
    Action OnClosed;  // runs once, however the popup goes
};

// Invites the player to a running tournament, and closes by itself when that ends.
class TournamentsPromoPopupBase : public ui::AbstractWindowViewController,
                                  public ui::IOpen<TournamentsPromoPopupSettings> {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsPromoPopupBase;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("stack", &Self::_stack);
        fields("title", &Self::_title);
        fields("text", &Self::_text);
        fields("contentHolder", &Self::_contentHolder);
        fields("buttons", &Self::_buttons);
        fields("buttonPlay", &Self::_buttonPlay);
        fields("buttonOk", &Self::_buttonOk);
        fields("buttonClose", &Self::_buttonClose);
    }

    std::string ScreenId() const override { return Constants::Screens::Promo; }
    void Open(TournamentsPromoPopupSettings settings) override;

protected:
    // Shows what only this look has, and returns the panel's rows.
    virtual std::vector<ui::PopupStack::Row> ShowRows(float contentHeight) = 0;

    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;
    void AfterHide() override;
    void OnUnload() override { ReportClosed(); }

    Ref<Text> _title, _text;
    Ref<Rectangle> _contentHolder;
    TournamentsPromoPopupSettings _settings;

private:
    void Choose(TournamentsAnalytics::CloseAction action);
    void OnTournamentUpdated();
    void Close();
    void ReportClosed();

    Ref<ui::PopupStack> _stack;
    Ref<Rectangle> _buttons;
    Ref<Button> _buttonPlay, _buttonOk, _buttonClose;
    Ref<TournamentsPromoPopupContent> _content;
    bool _isClosing = false;
};

// The look with a countdown below the picture.
class TournamentsPromoPopup : public TournamentsPromoPopupBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsPromoPopup, TournamentsPromoPopupBase>();
        fields("timer", &TournamentsPromoPopup::_timer);
    }

protected:
    std::vector<ui::PopupStack::Row> ShowRows(float contentHeight) override;
    void HideLogic(Action onComplete) override;

private:
    Ref<TournamentsTimer> _timer;
};

// The look that begins with the picture, on a coloured panel.
class TournamentsPromoPopupWithGradient : public TournamentsPromoPopupBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsPromoPopupWithGradient, TournamentsPromoPopupBase>();
    }

protected:
    std::vector<ui::PopupStack::Row> ShowRows(float contentHeight) override;
};

}  // namespace vellicor::tournaments
