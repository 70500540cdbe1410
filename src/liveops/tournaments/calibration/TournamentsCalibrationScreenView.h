#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "liveops/tournaments/calibration/TournamentsParticles.h"
#include "ui/controls/LazyImageExt.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::tournaments {

class TournamentsController;

// The view of the calibration screen, and the base of the leaderboards' views. It holds its large pictures only while
// it is shown, and tells the UI controller when it has hidden.
class TournamentsCalibrationScreenView : public ui::AbstractWindowView {
public:
    using PlayCallback = std::function<void(Rectangle* button)>;

    static void Describe(auto& fields) {
        using Self = TournamentsCalibrationScreenView;
        fields.template Class<Self, ui::AbstractWindowView>();
        fields("backButton", &Self::_backBtn);
        fields("helpButton", &Self::_helpBtn);
        fields("description", &Self::_description);
        fields("actionButton", &Self::_actionBtn);
        fields("lazySetters", &Self::_lazySetters);
        fields("particleStateSetter", &Self::_particleStateSetter);
    }

    void Init() override;
    using AbstractWindowView::Subscribe;
    virtual void Subscribe(Action onBack, Action onInfo, PlayCallback onPlay);
    void SetDescriptionText(std::string text);
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

    void OnDestroyed() override;

protected:
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;
    void ConfigureCanvasSorting();

    Ref<TournamentsController> Controller;
    Ref<Button> _backBtn, _helpBtn;
    Ref<Button> _actionBtn;  // this and the rest are optional
    Ref<Text> _description;

private:
    void ReportClosed();

    std::vector<Ref<ui::LazyImageExt>> _lazySetters;
    Ref<TournamentsCalibrationScreenParticleStateSetter> _particleStateSetter;
    bool _isOnScreen = false;
};

}  // namespace vellicor::tournaments
