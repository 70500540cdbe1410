#pragma once

#include "engine/drawing/Image.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/popups/TournamentsPopupSettings.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "ui/windows/popups/SlidedPopUpVc.h"

// The tutorial as a window of its own, with ready-made slides. Only a host opens it: the module itself uses the slider
// popup.
namespace vellicor::tournaments {

class TournamentsSettings;

struct TournamentWithStepsSettings : ui::PagesSettings {
    std::shared_ptr<TournamentEvent> Tournament;
    std::string Placement = {};
    WindowSorting Sorting = {};
};

class TournamentsTutorialPopUpVc : public ui::SlidedPopUpVc<TournamentWithStepsSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsTutorialPopUpVc, ui::SlidedPopUpBase>();
        fields("contentHeightExceptHeader", &TournamentsTutorialPopUpVc::_contentHeightExceptHeader);
    }

    std::string ScreenId() const override { return Constants::Screens::Tutorial; }

private:
    bool IsSettingsValid() const override { return SlidedPopUpVc::IsSettingsValid() && Settings().Tournament; }
    ScreenReport Report() const;

    void OnOpen() override;
    void OnPagesShown() override;
    void RequestButtonSound() override { RequestClickSound(); }
    void SendOnBoardingStep(int stepNumber, int fromPage) override;
    void ClosePopUp() override;

    float _contentHeightExceptHeader = 0;
};

// Gives a slide the host's text for its place in the tutorial. If the host has none, the template's text stays.
class TutorialSlideTextConfigurator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TutorialSlideTextConfigurator, Component>();
        fields("text", &TutorialSlideTextConfigurator::_text);
        fields("slideIndex", &TutorialSlideTextConfigurator::_slideIndex);
    }

    void OnCreated() override;

protected:
    virtual void OnStart(const TournamentsSettings& settings);

private:
    Ref<presentation::LocalizedTmpTextFieldV2> _text;
    int _slideIndex = 0;
};

// Also gives it the picture with the host's score icon.
class TutorialSlideConfigurator : public TutorialSlideTextConfigurator {
public:
    static void Describe(auto& fields) {
        fields.template Class<TutorialSlideConfigurator, TutorialSlideTextConfigurator>();
        fields("image", &TutorialSlideConfigurator::_image);
        fields("spriteStars", &TutorialSlideConfigurator::_spriteStars);
        fields("spriteCup", &TutorialSlideConfigurator::_spriteCup);
    }

private:
    void OnStart(const TournamentsSettings& settings) override;

    Ref<Image> _image;
    std::shared_ptr<Sprite> _spriteStars, _spriteCup;
};

}  // namespace vellicor::tournaments
