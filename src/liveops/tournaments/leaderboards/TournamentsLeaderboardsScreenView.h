#pragma once

#include "engagement/modifiers/ModifierController.h"
#include "engine/drawing/Particles.h"
#include "liveops/leaderboards/LeaderboardsLayoutConfigurator.h"
#include "liveops/tournaments/calibration/TournamentsCalibrationScreenView.h"
#include "liveops/tournaments/leaderboards/LeaderboardView.h"
#include "liveops/tournaments/model/TournamentsAvatarInfo.h"
#include "ui/controls/Pager.h"

namespace vellicor::tournaments {

class TournamentEvent;

// Shows the time that is left and the tournament's leaderboards, one to a tab. A list is created when its tab first
// opens. Opening a tab marks the player's place on it as seen.
class TournamentsLeaderboardsScreenView : public TournamentsCalibrationScreenView {
public:
    struct Promotion {
        LeaderboardType Type;
        TournamentsAvatarInfo Avatar;
    };

    static void Describe(auto& fields) {
        using Self = TournamentsLeaderboardsScreenView;
        fields.template Class<Self, TournamentsCalibrationScreenView>();
        fields("timerText", &Self::_timerText);
        fields("leaderboardViewTemplate", &Self::_leaderboardViewTemplate);
        fields("pager", &Self::_pager);
        fields("particles", &Self::_particles);
        fields("flyGiftAnimation", &Self::_flyGiftAnimation);
        fields("badgeParent", &Self::_badgeParent);
        fields("ranksInfo", &Self::_ranksInfo);
        fields("layout", &Self::_layout);
    }

    // Losing the input drops the listeners of both.
    Event<int> TabClicked;  // the player has opened a tab by its control
    Event<int> TabOpened;   // a tab was opened in any way

    void Init() override;
    void ConfigureView(std::shared_ptr<TournamentEvent> tournament, bool isMaintenance);
    void UpdateMaintenanceState(bool isMaintenance);
    void UpdateLeaderboards();  // waits while the open list is animating
    // Stops taking input, scrolls to the player and calls back. It does nothing without an open list.
    void FinishTournament(Action callback);
    void ShowBadge(const engagement::ModifierBadgeDataPair& badge);

    // Returns the open tab's avatar reward if its popup is still to be shown.
    std::optional<Promotion> CanShowPromotionPopup() const;
    bool IsPromotionAhead() const;  // true until that popup has closed
    void PlayFlyGiftAnimation();
    void HidePopovers();
    LeaderboardView* TryGetLeaderboardView() const;  // returns the open tab's list, or null

    // These adapt the particles to a canvas whose scale differs from the one that they were made for.
    void SetParticleScale(float particlesReferenceLossyScale);
    void SetParticleGravityModifierMultiplier(float particlesReferenceLossyScale);

    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

protected:
    virtual bool IsModal() const { return false; }
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;

private:
    int TabCount() const;
    void ConfigureSegmentedControlsView();
    void UpdateBadgesForTabs();
    void OpenTab(int index, bool movesPager);
    bool TryOpenTab(int index, bool movesPager);
    void OnTabClicked(int index);
    void OnPageSwiped(int from, int to) { TryOpenTab(to, false); }
    void OnTabOpened(int tabIndex);
    LeaderboardView& GetViewForLeaderboard(int index);
    leaderboards::RankChange OpenDataOf(int index) const;
    std::optional<Promotion> PromotionOf(int index) const;

    Routine UpdateLeaderboard();
    Routine ShowFinishPopUp(Action callback);
    bool IsAnimating() const;
    void OnAnimatingStateChanged();

    void UpdateContentLayout();
    void OnThemeChanged();
    void OnNicknameChanged();
    void OnParticlesRequired(Node* row);
    float ParticleScaleFor(float referenceLossyScale) const;

    Ref<Text> _timerText;
    std::shared_ptr<Template> _leaderboardViewTemplate;
    Ref<ui::Pager> _pager;
    Ref<Particles> _particles;  // optional; their parent moves to the row
    Ref<TournamentsFlyGiftAnimation> _flyGiftAnimation;
    Ref<Rectangle> _badgeParent;  // optional
    std::vector<RankData> _ranksInfo;
    Ref<leaderboards::LeaderboardsLayoutConfigurator> _layout;

    std::shared_ptr<TournamentEvent> _tournament;  // null while the view is hidden
    std::vector<Ref<LeaderboardView>> _leaderboardsView;
    Ref<engagement::ModifierBadgeBase> _badgeInstance;
    RoutineHandle _timerRoutine, _updateRoutine, _finishRoutine;
    int _lastTab = -1;
    bool _isMaintenance = false;
};

// The leaderboards over the win screen. The player's score counts up before the row moves.
class TournamentsLeaderboardsModalScreenView : public TournamentsLeaderboardsScreenView {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsLeaderboardsModalScreenView;
        fields.template Class<Self, TournamentsLeaderboardsScreenView>();
        fields("modalBackgroundBackButton", &Self::_modalBackgroundBackButton);
    }

    using TournamentsLeaderboardsScreenView::Subscribe;
    void Subscribe(Action onBack, Action onInfo, PlayCallback onPlay) override;

protected:
    bool IsModal() const override { return true; }
    void OnUnsubscribe() override;

private:
    Ref<Button> _modalBackgroundBackButton;  // optional; it covers the dimmed background
};

}  // namespace vellicor::tournaments
