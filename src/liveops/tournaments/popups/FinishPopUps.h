#pragma once

#include "engine/drawing/Image.h"
#include "engine/ui/Button.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/popups/TournamentsPopupContents.h"
#include "liveops/tournaments/popups/TournamentsPopupSettings.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "ui/windows/core/AbstractWindowViewController.h"

// Windows of their own for two messages that the module itself shows in the slider popup. Only a host opens these.
namespace vellicor::tournaments {

// A popup with one button, which the back key also presses.
class FinishPopUpBase : public ui::AbstractWindowViewController {
public:
    static void Describe(auto& fields) {
        fields.template Class<FinishPopUpBase, ui::AbstractWindowViewController>();
        fields("actionButton", &FinishPopUpBase::_actionButton);
        fields("description", &FinishPopUpBase::_description);
    }

protected:
    using Label = presentation::LocalizedTmpTextFieldV2;

    void OpenAs(ScreenReport::PopupType screen, TournamentsPopupSettings settings);

    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void AfterHide() override;

    Ref<Label> _description;

private:
    void OnButtonPressed();

    Ref<Button> _actionButton;
    TournamentsPopupSettings _settings;
    std::optional<ScreenReport> _report;
};

struct TournamentsNextTimePopupSettings : TournamentsPopupSettings {
    NextTimePopupContentSettings ContentSettings;  // if it is absent, the window shows what its template has
};

class TournamentsNextTimePopUpVc : public FinishPopUpBase, public ui::IOpen<TournamentsNextTimePopupSettings> {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsNextTimePopUpVc;
        fields.template Class<Self, FinishPopUpBase>();
        fields("title", &Self::_title);
        fields("content", &Self::_content);
        fields("popup", &Self::_popupTransform);
    }

    std::string ScreenId() const override { return Constants::Screens::NextTime; }
    void Open(TournamentsNextTimePopupSettings settings) override;

private:
    void ShowLogic(Action onComplete) override;

    // A part that the template doesn't name is looked up by the name of its node.
    Ref<Label> _title;
    Ref<Image> _content;
    Ref<Rectangle> _popupTransform;
    NextTimePopupContentSettings _contentSettings;
};

class TournamentsCalibrationFinishedPopUpVc : public FinishPopUpBase, public ui::IOpen<TournamentsPopupSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsCalibrationFinishedPopUpVc, FinishPopUpBase>();
    }

    std::string ScreenId() const override { return Constants::Screens::CalibrationFinished; }
    void Open(TournamentsPopupSettings settings) override;

private:
    void ShowLogic(Action onComplete) override;
};

}  // namespace vellicor::tournaments
