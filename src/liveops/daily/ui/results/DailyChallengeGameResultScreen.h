#pragma once

#include "engine/drawing/Canvas.h"
#include "liveops/daily/ui/DailyChallengeViewComponents.h"
#include "liveops/daily/ui/results/DailyChallengeWidgetList.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::daily {

// The base of the module's own win and lose screens, for a host that has none: the level's picture, a star that is
// filled by the progress, the host's cards, and a button that leads to the calendar. A screen is built and animated
// once, so its template should be a one-off.
class DailyChallengeGameResultScreen : public ui::AbstractWindowViewController,
                                       public ui::IShowAnimation,
                                       public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeGameResultScreen;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("widgets", &Self::_widgets);
        fields("particles", &Self::_particles);
        fields("canvasesFade", &Self::_canvasesFade);
        fields("canvasButtons", &Self::_canvasButtons);
        fields("buttonCollect", &Self::_buttonCollect);
        fields("buttonsCanvasGroup", &Self::_buttonsCanvasGroup);
        fields("progressBar", &Self::_progressBar);
        fields("progressBarRect", &Self::_progressBarRect);
        fields("hiddenElements", &Self::_hiddenElements);
        fields("hiddenCanvasGroups", &Self::_hiddenCanvasGroups);
        fields("safeAreas", &Self::_safeAreas);
        fields("topGradient", &Self::_topGradient);
        fields("bottomGradient", &Self::_bottomGradient);
        fields("levelPreviewFrame", &Self::_levelPreviewFrame);
        fields("levelPreview", &Self::_levelPreview);
        fields("raysCanvasGroup", &Self::_raysCanvasGroup);
        fields("foregroundFadeImage", &Self::_foregroundFadeImage);
        fields("fadeSortingIndexOffset", &Self::_fadeSortingIndexOffset);
        fields("buttonsSortingIndexOffset", &Self::_buttonsSortingIndexOffset);
        fields("walletWidgetSortingIndexOffset", &Self::_walletWidgetSortingIndexOffset);
    }

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

    void OnUpdate() override;
    void OnDestroyed() override;

protected:
    void Configure(DailyChallengeGameResultScreenSettings settings);
    const DailyChallengeGameResultScreenSettings& Settings() const { return _settings; }
    std::vector<std::string> WidgetNames() const { return _widgets->Names(); }
    bool IsWidgetAnimationInProgress() const { return _isWidgetAnimationInProgress; }

    virtual void ShowTexts() = 0;
    virtual void ReportOpening() = 0;  // once for each opening, when the cards exist
    virtual void NextLevel();
    virtual void OnBack();

    void ShowLogic(Action onComplete) override;
    void ApplyLocalization(const std::string& languageCode) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

private:
    void ShowFirstTime();
    void ShowRays();
    void BuildWidgets();
    void FadeButtons(float alpha, float duration, const Curve& curve);
    void OnWidgetsDone(const Action& onShown);
    void RouteTerminations(bool isOn);
    void CalculateScrollGradientsAlpha();
    void CalculateLevelPreviewScale();
    void UpdateRays();
    float StarHeightAtTop() const;

    Ref<DailyChallengeWidgetList> _widgets;
    Ref<DailyChallengeParticles> _particles;
    std::vector<Ref<Canvas>> _canvasesFade;  // the fade and the two gradients
    Ref<Canvas> _canvasButtons;              // optional
    Ref<Button> _buttonCollect;
    Ref<CanvasGroup> _buttonsCanvasGroup;
    Ref<Rectangle> _progressBar, _progressBarRect;  // the filled part of the star, and the whole square star
    std::vector<Ref<Graphic>> _hiddenElements;      // these fade out with the screen, and leave the star alone
    std::vector<Ref<CanvasGroup>> _hiddenCanvasGroups;
    std::vector<Ref<ui::SafeAreaBase>> _safeAreas;
    Ref<CanvasGroup> _topGradient, _bottomGradient;
    Ref<Rectangle> _levelPreviewFrame;
    Ref<Node> _levelPreview;
    Ref<CanvasGroup> _raysCanvasGroup;
    Ref<Image> _foregroundFadeImage;
    int _fadeSortingIndexOffset = 3, _buttonsSortingIndexOffset = 4, _walletWidgetSortingIndexOffset = 5;

    DailyChallengeGameResultScreenSettings _settings;
    std::vector<Ref<Graphic>> _rays;
    float _cachedRaysAlpha = 0;
    Sequence::Pointer _showSequence, _hideSequence;
    bool _isBuilt = false, _isOpeningReported = false, _routesTerminations = false;
    bool _isWidgetAnimationStarted = false, _isWidgetAnimationInProgress = false;
    bool _isOkButtonClicked = false;
};

}  // namespace vellicor::daily
