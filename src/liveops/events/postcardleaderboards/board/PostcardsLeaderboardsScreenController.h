#pragma once

#include "engine/Routine.h"
#include "engine/drawing/Particles.h"
#include "liveops/events/postcardleaderboards/board/StageLeaderboardView.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsUi.h"
#include "liveops/leaderboards/LeaderboardsLayoutConfigurator.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::postcardleaderboards {

// What the leaderboard screen is opened with.
struct PostcardsLeaderboardsUiSettings {
    RaceLooks Looks;
    std::shared_ptr<const PostcardsLeaderboardsLeaderboardSettingsScriptable> ScreenSettings;
    PostcardsLeaderboardsUi::LeaderboardRequest Request;
    events::SortingOverride Sorting;
};

// The parts of the leaderboard screen, which an event's package brings.
class PostcardsLeaderboardsScreenContent : public Component {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsScreenContent;
        fields.template Class<Self, Component>();
        fields("backButton", &Self::BackButton);
        fields("infoButton", &Self::InfoButton);
        fields("layout", &Self::Layout);
        fields("leaderboardsContainer", &Self::LeaderboardsContainer);
        fields("particles", &Self::_particles);
        fields("curtains", &Self::_curtains);
        fields("lights", &Self::_lights);
        fields("medals", &Self::_medals);
    }

    Ref<Button> BackButton, InfoButton;
    Ref<leaderboards::LeaderboardsLayoutConfigurator> Layout;
    Ref<Node> LeaderboardsContainer;

    void Initialize(const PostcardsLeaderboardsUiSettings& settings);
    void PlayParticles(Node* row);

private:
    Ref<Particles> _particles;  // may be null; its parent is moved to the player's row
    std::vector<Ref<Image>> _curtains, _lights;
    Ref<Image> _medals;
};

// The whole leaderboard of one stage. It shows the stored board at once, asks the server for a fresh one, and follows
// every later answer. If the server can't be reached it says so and closes; in a maintenance it stays, under a notice.
class PostcardsLeaderboardsScreenController : public ui::AbstractWindowViewController,
                                              public ui::IOpen<PostcardsLeaderboardsUiSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsScreenController, ui::AbstractWindowViewController>();
    }

    std::string ScreenId() const override { return "ge_leaderboard"; }
    void Open(PostcardsLeaderboardsUiSettings settings) override;

    StageLeaderboardView& List() const { return *_list; }
    // Takes no more touches, scrolls to the player, and calls back after a rest.
    void FinishTournament(Action callback);

    void OnDestroyed() override;

private:
    // What is due once the screen is on top again.
    enum class ActionAfterRequest { None, Close, ShowFailPopUp, ShowMaintenancePopUp };

    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void HideLogic(Action onComplete) override;

    PostcardsLeaderboardsEvent& Race() const { return *_settings.Looks.Ev; }
    PostcardsLeaderboardsUi& Screens() const { return PostcardsLeaderboardsUi::Of(Race()); }
    LeaderboardData CurrentBoard() const { return Race().BackendController().GetBoardToShow(_settings.Request.Stage); }
    void CreateContent();
    void UpdateMaintenanceState(bool isMaintenance);
    void MarkSeen();

    void OnTournamentUpdated();
    Routine UpdateAtRest();
    Routine FinishAtRest(Action callback);
    void OnRequestAnswered(bool isAnswered);
    void PerformOwedAction();

    bool AcceptsInput() const { return IsSubscribed() && !_isFinishing; }
    void OnBackButton();
    void OnBackButtonLogic();
    void OnInfoButton();

    PostcardsLeaderboardsUiSettings _settings;
    Ref<PostcardsLeaderboardsScreenContent> _content;
    Ref<StageLeaderboardView> _list;
    RoutineHandle _wait;  // for the list to come to rest
    ActionAfterRequest _action = ActionAfterRequest::None;
    int _showing = 0;  // tells an answer to an earlier showing from one to this
    bool _isMaintenance = false, _isFinishing = false;
};

}  // namespace vellicor::postcardleaderboards
