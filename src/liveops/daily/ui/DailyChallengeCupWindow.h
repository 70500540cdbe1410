#pragma once

#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/ui/DailyChallengeCupImage.h"
#include "liveops/daily/ui/DailyChallengeToast.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"
#include "liveops/daily/ui/DailyChallengeViewComponents.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::daily {

struct DailyChallengeCupWindowSettings {
    DateTime Month;
    Corners CupRectCorners{};  // where the cup stands on the calendar
    Action OnHideCup = {};     // the window has taken the cup over, and the calendar should hide its own
    Action OnCloseWindow = {};
    // With all four at 0 the window is there at once.
    float CupShowCupMovingDuration = AnimationConstants::CupShowCupMovingDuration;
    float CupShowBackFadeDuration = AnimationConstants::CupShowBackFadeDuration;
    float CupShowScreenElementsMovingDelay = AnimationConstants::CupShowScreenElementsMovingDelay;
    float CupShowScreenElementsMovingDuration = AnimationConstants::CupShowScreenElementsMovingDuration;
};

// Awards the cup of a completed month: it flies out of the calendar and lights up. The window can't be closed until
// everything has appeared.
class DailyChallengeCupWindow : public ui::AbstractWindowViewController,
                                public ui::IOpen<DailyChallengeCupWindowSettings>,
                                public ui::IShowAnimation {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCupWindow;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("layers", &Self::_layers);
        fields("buttonCollect", &Self::_buttonCollect);
        fields("cupImage", &Self::_cupImage);
        fields("background", &Self::_background);
        fields("raysCanvasGroup", &Self::_raysCanvasGroup);
        fields("buttonGroup", &Self::_buttonGroup);
        fields("flares", &Self::_flares);
        fields("title", &Self::_title);
        fields("description", &Self::_description);
        fields("toast", &Self::_toast);
        fields("particles", &Self::_particles);
    }

    std::string ScreenId() const override;
    void Open(DailyChallengeCupWindowSettings settings) override { _settings = std::move(settings); }
    void PlayShow(Action showLogic, Action onComplete) override;

protected:
    void OnInit() override;
    void ShowLogic(Action onComplete) override;
    void ApplyLocalization(const std::string& languageCode) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

private:
    Routine Appear(Action onComplete);
    Routine Fly(Action onComplete);
    void HideElements();
    void PutCupOverCalendar();
    void AddCupFlight(Sequence& sequence);
    void AddElementFades(Sequence& sequence);
    void OnCupImageStateChanged(bool isShown);
    void OnToastRequest(DailyChallengeToastType type) { _toast->Request(type, IsSubscribed()); }
    void OnCollectClick();
    void Close();

    Ref<CanvasGroup> _layers;  // the whole window, which stays unseen until the cup is in place
    Ref<Button> _buttonCollect;
    Ref<DailyChallengeCupImage> _cupImage;
    Ref<CanvasGroup> _background, _raysCanvasGroup, _buttonGroup;
    std::vector<Ref<CanvasGroup>> _flares;
    Ref<Text> _title, _description;
    Ref<DailyChallengeToast> _toast;
    Ref<DailyChallengeParticles> _particles;

    DailyChallengeCupWindowSettings _settings;
    std::vector<Ref<Graphic>> _rays;
    Sequence::Pointer _showSequence, _flareSequence;
    RoutineHandle _pendingToast;
    bool _canBeClosed = true;
};

}  // namespace vellicor::daily
