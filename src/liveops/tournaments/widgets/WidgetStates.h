#pragma once

#include "engine/Routine.h"
#include "liveops/tournaments/widgets/TournamentsWidgetButton.h"
#include "liveops/tournaments/widgets/WidgetStateResolver.h"

namespace vellicor::tournaments {

// One face of the progress card. Only the selected one is enabled, and it decides what the card's button says.
class TournamentsWidgetState : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsWidgetState, Component>();
        fields("background", &TournamentsWidgetState::BackgroundImage);
    }

    Ref<Image> BackgroundImage;

    virtual TournamentsWidgetStateId Id() const = 0;
    void SetButton(TournamentsWidgetButton* button) { _button = button; }
    void SetEnabled(bool isEnabled);
    virtual void UpdateState(TournamentEvent& tournament) {}
    virtual void UpdateButton() = 0;
    virtual float UpdateLayout() = 0;  // lays the texts out at the current width, and returns the preferred height

    void OnDestroyed() override { _routine.Stop(); }

protected:
    virtual void OnSelected() {}
    void Run(Routine routine);  // until the state is disabled or selected again, even while the card is hidden

    Ref<TournamentsWidgetButton> _button;

private:
    RoutineHandle _routine;
};

// A header above a description, on a panel that grows with them.
class WidgetMessage : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetMessage, Component>();
        fields("header", &WidgetMessage::_header);
        fields("description", &WidgetMessage::_description);
        fields("minHeight", &WidgetMessage::_minHeight);
        fields("paddingY", &WidgetMessage::_paddingY);
        fields("spacingY", &WidgetMessage::_spacingY);
    }

    void SetTexts(std::string header, std::string description);  // in the order in which they are seen
    void SetKeys(const std::string& header, const std::string& description);
    float UpdateLayout();  // returns the height that it needs

private:
    Ref<Text> _header, _description;
    float _minHeight = 66, _paddingY = 11, _spacingY = 4;
    std::string _headerText, _descriptionText;  // Arabic lines are broken anew at each width
};

// How many levels the calibration still takes. The message is on the same node.
class WidgetCalibrationState : public TournamentsWidgetState {
public:
    static void Describe(auto& fields) { fields.template Class<WidgetCalibrationState, TournamentsWidgetState>(); }

    static std::string GetCalibrationDescriptionText(int count);

    TournamentsWidgetStateId Id() const override { return TournamentsWidgetStateId::Calibration; }
    void UpdateState(TournamentEvent& tournament) override;
    void UpdateButton() override;
    float UpdateLayout() override { return Ref(Get<WidgetMessage>())->UpdateLayout(); }
};

// Offers a retry as soon as the device has a connection. The message is on the same node.
class WidgetNoInternetState : public TournamentsWidgetState {
public:
    static void Describe(auto& fields) { fields.template Class<WidgetNoInternetState, TournamentsWidgetState>(); }

    TournamentsWidgetStateId Id() const override { return TournamentsWidgetStateId::NoInternet; }
    void UpdateState(TournamentEvent& tournament) override;
    void UpdateButton() override;
    float UpdateLayout() override { return Ref(Get<WidgetMessage>())->UpdateLayout(); }

private:
    void OnSelected() override { Run(WatchConnection()); }
    Routine WatchConnection();
};

// Asks the server once, and shows a spinner for at most seven seconds.
class WidgetLoadingState : public TournamentsWidgetState {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetLoadingState, TournamentsWidgetState>();
        fields("contentHeight", &WidgetLoadingState::_contentHeight);
    }

    Event<> RequestStateUpdate;  // the time is up, or the connection has gone

    TournamentsWidgetStateId Id() const override { return TournamentsWidgetStateId::Loading; }
    void UpdateButton() override;
    float UpdateLayout() override { return _contentHeight; }

private:
    void OnSelected() override { Run(Load()); }
    Routine Load();

    float _contentHeight = 66;
};

}  // namespace vellicor::tournaments
