#pragma once

#include "app/common/Constants.h"
#include "game/board/GameRewardSequence.h"
#include "game/win/GroupWinCallbackResolver.h"

namespace vellicor::game {

// How the finished picture comes alive.
class IGameWinAnimation {
public:
    virtual ~IGameWinAnimation() = default;
    virtual void PlayWinAnimation(const GameWinAnimationData& data) = 0;
};

// The picture comes alive, its decoration appears, and its frame takes the place of the board's.
class DefaultGameWinAnimation : public IGameWinAnimation {
public:
    void PlayWinAnimation(const GameWinAnimationData& data) override;

private:
    static void ShowCompletedLevel(const GameWinAnimationData& data);
};

// The screen fades away around the finished picture, which comes alive and stays for a while; then comes room for an
// interstitial, and the win screen. Features with a way of their own derive from it.
class WinHandlerDefault : public Object, public IWinHandler {
public:
    explicit WinHandlerDefault(std::shared_ptr<IGameWinAnimation> animation) : _animation(std::move(animation)) {}

    void Init(const GameWinAnimationData& data) override { Data = data; }
    bool IsActive() override { return true; }
    void PlayWinAnimation() final;
    void SkipStep() final;
    void SkipToEnd() final;
    void Dispose() final;

protected:
    virtual std::shared_ptr<game::GameRewardSequence> CreateGameRewardSequence();
    virtual void OnWinAnimationComplete();
    virtual void OnFadeUi() {}
    virtual void OnInterstitialWasEnded();
    virtual void OpenWinScreen();
    virtual std::string GetWinScreenPlacement() { return app::Constants::Windows::GameScreen; }

    bool IsGame() const;  // played, not only looked at

    GameWinAnimationData Data;  // of the level on the board
    std::shared_ptr<game::GameRewardSequence> GameRewardSequence;

private:
    void HandleWinLogic();
    void EndAnimation();

    std::shared_ptr<IGameWinAnimation> _animation;
};

}  // namespace vellicor::game
