#pragma once

#include <map>

#include "engine/Routine.h"
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidgetGeneralStateView.h"
#include "ui/cards/JexoAbstractWidgetContent.h"

namespace vellicor::postcardleaderboards {

// Shows the place in which the player has finished a stage.
class PostcardsLeaderboardsWidgetFinishedStateView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsWidgetFinishedStateView, Component>();
        fields("description", &PostcardsLeaderboardsWidgetFinishedStateView::_descriptionText);
        fields("crown", &PostcardsLeaderboardsWidgetFinishedStateView::_crown);
    }

    void Show(const RaceLooks& looks, PlaceAndMedal result);

private:
    Ref<Text> _descriptionText;
    Ref<postcards::AwardCrown> _crown;
};

// The body of a leaderboard widget. It shows one of five views, and follows the server for as long as it is shown. A
// view is created from the widget settings when it is first needed; those that only show a text have no class.
class PostcardsLeaderboardsWidgetContent : public ui::cards::JexoAbstractWidgetContent {
public:
    static constexpr float MaxRankHoldSeconds = 15;

    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsWidgetContent, JexoAbstractWidgetContent>();
        fields("contentHeight", &PostcardsLeaderboardsWidgetContent::_contentHeight);
    }

    Event<WidgetState> StateShown;  // also when the same state has been filled again

    WidgetState CurrentState() const { return _currentState; }
    PostcardsLeaderboardsWidgetGeneralStateView* Strip() const;  // null until the general state has been shown

    bool OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) override;
    void ShowLogic() override;
    void HideLogic() override;
    float GetContentHeight() const override;

    void UpdateValues();  // does nothing while it is hidden, before its stage and after its medal
    void Reconnect();

    // While the hold lasts, news that would move the player up wait for its release.
    void HoldRankUpdates();
    void ReleaseRankUpdates();
    // Ends the hold, and carries the player's card to its place on this board.
    void DoAnimation(const LeaderboardData& board);

private:
    WidgetState GetState() const;
    void UpdateState() { ShowState(GetState()); }
    void ShowState(WidgetState state);
    Node& ViewOf(WidgetState state);
    void ShowStrip(bool isNew);
    PlaceAndMedal FinalResult() const;
    void ReportState() const;
    void OnRequestAttemptFailed(uint32_t eventId);
    void DropRankUpdatesHold();

    float _contentHeight = 66;  // of every view but the strip

    WidgetSubject _subject;
    std::map<WidgetState, Ref<Node>> _views;
    WidgetState _currentState = WidgetState::None;
    bool _isShown = false;
    Tween::Pointer _hold;  // it releases the hold if nobody else does
    bool _rankUpdateSkipped = false;
};

}  // namespace vellicor::postcardleaderboards
