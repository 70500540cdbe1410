#pragma once

#include "app/ads/IAdsVellicorManager.h"
#include "game/hints/Booster.h"
#include "game/hints/HintBoosterData.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

// The usual hint: it points at a piece and shows where it goes. Each costs one from the player's stock; when there is
// none left, the tap brings an advert, which refills the stock for the next tap.
class HintBooster : public Booster {
public:
    HintBooster(const HintBoosterData& data, std::shared_ptr<IBoosterVisual> visual);

    savedata::BoosterType Type() const override { return savedata::BoosterType::Hint; }
    bool CanBeUsed() override;
    void StartUse(Action onComplete) override;
    void StopUse(Action onComplete) override;
    void StopUse();  // and tells it
    void Dispose() override;
    DraggablePiece* SelectPieceForHint();
    // Shows an advert that refills the stock, and passes each of its states on to the callback.
    void ShowRewarded(app::RewardCallback callback);
    static int RewardedAmount();  // the hints that one advert brings

protected:
    std::shared_ptr<VisualUseData> GetVisualUseData(Action onComplete) override;
    void Subscribe() override;
    void Unsubscribe() override;

private:
    bool CanUse() const;
    void StartUseAfterPreparation(Action onComplete);
    void SendUse(DraggablePiece* piece);
    void RequestRewarded();
    void OnRewardedState(app::RewardedState state, int count, const app::RewardedAdditionalData& data);
    void OnRewardedEnded();
    void OnAdsStateUpdated(bool) { UpdateHintButton(); }
    void OnMatchPiece(DraggablePiece*) { StopUse(); }
    void OnForceStop() { StopUse(); }
    void OnLevelQuit(levels::LevelModel*) { _isLeft = true; }
    void UpdateHintButton();

    Ref<VellicorGameEvents> _gameEvents;
    Ref<LevelPlay> _level;
    std::shared_ptr<levels::LevelModel> _levelModel;
    Ref<savedata::PlayerData> _playerData;
    Ref<IGameWindowView> _view;
    app::RewardCallback _onRewardedCallback;
    bool _boosterApplyInProgress = false;
    bool _isRewardApplied = false;
    bool _isLeft = false;  // the player is on the way out, or gone
};

}  // namespace vellicor::game
