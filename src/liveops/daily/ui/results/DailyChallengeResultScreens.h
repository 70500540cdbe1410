/*
 * Declares the two screens that a host opens after a daily level, one for a win and one for a
 * loss. Each takes its own settings through Open and hands them to Configure in the base, which
 * then runs the showing and hiding and calls back into the overrides. The lose screen alone adds a
 * second button and its callbacks.
 */
#pragma once

#include "liveops/daily/DailyChallengeEnums.h"
#include "liveops/daily/ui/results/DailyChallengeGameResultScreen.h"

namespace vellicor::daily {

// Names the day that was solved.
class DailyChallengeWinScreen : public DailyChallengeGameResultScreen,
                                public ui::IOpen<DailyChallengeGameResultScreenSettings> {
public:
    // Naming the base class here links these fields to the ones the base describes itself.
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeWinScreen, DailyChallengeGameResultScreen>();
        fields("description", &DailyChallengeWinScreen::_description);
    }

    std::string ScreenId() const override;
    // The win screen adds nothing to the settings, so the host's
    // SubscribeOnWidgetAnimationComplete stays in force.
    void Open(DailyChallengeGameResultScreenSettings settings) override { Configure(std::move(settings)); }

protected:
    void ShowTexts() override;
    void ReportOpening() override;

private:
    Ref<Text> _description;
};

// Says how far the player got, and offers another try.
class DailyChallengeLoseScreen : public DailyChallengeGameResultScreen,
                                 public ui::IOpen<DailyChallengeLoseScreenSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeLoseScreen, DailyChallengeGameResultScreen>();
        fields("title", &DailyChallengeLoseScreen::_title);
        fields("restartButton", &DailyChallengeLoseScreen::_restartButton);
        fields("flares", &DailyChallengeLoseScreen::_flares);
        fields("flaresScale", &DailyChallengeLoseScreen::_flaresScale);
    }

    std::string ScreenId() const override;
    void Open(DailyChallengeLoseScreenSettings settings) override;

protected:
    void ShowTexts() override;
    void ReportOpening() override;
    void NextLevel() override;
    void OnBack() override;

    // The first scaling happens here; later ones follow each turn of the screen.
    void OnInit() override { ScaleFlares(); }
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;

private:
    // Both the title and the analytics use this, so they show the same number.
    int CompletedPercent() const;
    void ScaleFlares();
    void Restart();

    Ref<Text> _title;
    Ref<Button> _restartButton;
    Ref<Node> _flares;
    std::shared_ptr<ui::DeviceSpecificFloat> _flaresScale;

    // May be empty, which counts as leaving the screen open.
    std::function<bool()> _onCheckForRestart;
    Action _onRestart;
    // True only while OnBack runs, so that NextLevel can report how the screen was closed.
    bool _backing = false;
};

}  // namespace vellicor::daily
