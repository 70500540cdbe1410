#pragma once

#include <array>

#include "engine/tween/Sequence.h"
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidgetLeaderboardEntry.h"
#include "liveops/events/postcardleaderboards/widget/WidgetSubject.h"

namespace vellicor::postcardleaderboards {

struct WidgetAnimationParameters {
    static void Describe(auto& fields) {
        using Self = WidgetAnimationParameters;
        fields.template Class<Self>();
        fields("cardMoveDuration", &Self::CardMoveDuration);
        fields("cardScaleDuration", &Self::CardScaleDuration);
        fields("cardMinScale", &Self::CardMinScale);
        fields("cardMaxScale", &Self::CardMaxScale);
        fields("cardMinAlpha", &Self::CardMinAlpha);
        fields("cardScaleBackDelay", &Self::CardScaleBackDelay);
        fields("cardScaleEase", &Self::CardScaleEase);
        fields("cardMoveEase", &Self::CardMoveEase);
    }

    float CardMoveDuration = 0.3f, CardScaleDuration = 0.2f;
    float CardMinScale = 0.8f, CardMaxScale = 1.2f, CardMinAlpha = 0.15f;
    float CardScaleBackDelay = 0.4f;
    Ease CardScaleEase = Ease::InOutSine, CardMoveEase = Ease::InOutSine;
};

// The strip of a leaderboard widget: five cards that race from left to right, and the finish line between them. The
// first three places are always there, and so is the player. Below it may stand the note of a maintenance.
class PostcardsLeaderboardsWidgetGeneralStateView : public Component {
public:
    using Card = PostcardsLeaderboardsWidgetLeaderboardEntry;
    static constexpr int EntryCount = 5;

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsWidgetGeneralStateView;
        fields.template Class<Self, Component>();
        fields("row", &Self::_rootRt);
        fields("finishLine", &Self::_finishLineRt);
        fields("localPlayerEntry", &Self::_localPlayerEntry);
        fields("entryTemplate", &Self::_entryTemplate);
        fields("animationParameters", &Self::_animationParameters);
        fields("maintenanceContent", &Self::_maintenanceContent);
        fields("maintenanceHeader", &Self::_maintenanceHeader);
        fields("maintenanceDescription", &Self::_maintenanceDescription);
        fields("emptySpaceBetweenContents", &Self::_emptySpaceBetweenContents);
    }

    void Init(RaceLooks looks);
    // While a move is playing, the cards take the board at its end.
    void UpdateLayout(const LeaderboardData& board, bool showsMaintenanceNote);
    float GetPreferredHeight() const;

    bool WouldMovePlayerUp(const LeaderboardData& board) const;
    void DoMoveAnimation(const LeaderboardData& board);
    bool Animating() const { return _moveSequence != nullptr; }
    void CompleteMove() { SafeKill(Tween::Pointer(_moveSequence), true); }

    // From left to right. A board of fewer than five rows leaves the first ones null.
    const std::array<Ref<Card>, EntryCount>& Entries() const { return _entries; }

    void OnResized() override;

private:
    struct Places {
        float CardWidth = 0, FinishLine = 0;
        std::array<float, EntryCount> Cards{};
    };

    Places PlacesFor(const LeaderboardData& board) const;
    void UpdateAllData();
    void CardsMoveAnimation(int startIndex, int endIndex);
    void AddCardMove(Card& card, float x, float scale);
    void UpdateItemsValueToActualResult();
    void LayOutMaintenanceNote();

    Ref<Rectangle> _rootRt, _finishLineRt;
    Ref<Card> _localPlayerEntry;
    std::shared_ptr<Template> _entryTemplate;  // of the rivals
    WidgetAnimationParameters _animationParameters;
    Ref<Rectangle> _maintenanceContent;  // may be null, and then so are its two texts
    Ref<Text> _maintenanceHeader, _maintenanceDescription;
    float _emptySpaceBetweenContents = 8;

    RaceLooks _looks;
    LeaderboardData _board;  // what the cards show, or will show once they have moved
    std::vector<Ref<Card>> _leaderboardEntries;
    std::array<Ref<Card>, EntryCount> _entries;
    Sequence::Pointer _moveSequence;
};

}  // namespace vellicor::postcardleaderboards
