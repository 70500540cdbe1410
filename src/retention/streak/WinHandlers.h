#pragma once

#include <string>

#include "app/features/OptionalObjectsProvider.h"
#include "game/board/LevelSizing.h"
#include "game/win/WinHandlerDefault.h"

namespace vellicor::retention {

class AffirmationController;
class DailyStreakController;

// Of the active handlers, the one with the highest priority celebrates the win.
enum WinHandlerPriority : uint8_t { AffirmationPriority = 1, StreakPriority = 2, StreakAffirmationPriority = 3 };

// Returns true if the level is played, is not the tutorial, and had never been completed before this time.
bool IsNewWin(const levels::LevelModelData& level);

// The usual celebration, in which the picture makes room for an overlay.
class OverlayWinHandler : public game::WinHandlerDefault {
public:
    OverlayWinHandler();

protected:
    std::shared_ptr<game::GameRewardSequence> CreateSequenceWithRoom(float overlayHeight);
    void ShowOverlay(app::OptionalObjectType type, std::string text);

private:
    float _room = 0;  // between picture and button, once the picture has moved
};

// Shows the next affirmation under a picture that was won for the first time.
class AffirmationWinHandler : public OverlayWinHandler {
public:
    explicit AffirmationWinHandler(AffirmationController& controller);

    bool IsActive() override;
    std::shared_ptr<game::GameRewardSequence> CreateGameRewardSequence() override;
    void OnFadeUi() override;

private:
    Ref<AffirmationController> _controller;
};

// Celebrates the win that extends the streak, with an overlay or with the milestone window before the win screen.
class DailyStreakWinHandler : public OverlayWinHandler {
public:
    explicit DailyStreakWinHandler(DailyStreakController& controller);

    bool IsActive() override;
    std::shared_ptr<game::GameRewardSequence> CreateGameRewardSequence() override;
    void OnFadeUi() override;
    void OnWinAnimationComplete() override;

protected:
    std::string GetWinScreenPlacement() override;

private:
    Ref<DailyStreakController> _controller;
    bool _showMilestoneBeforeWinScreen = false, _milestoneWindowWasShown = false;
};

// On a milestone day the overlay's place is free, so the affirmation comes first and the milestone window follows.
class StreakAffirmationWinHandler : public OverlayWinHandler {
public:
    StreakAffirmationWinHandler(DailyStreakController& controller, AffirmationController& affirmations);

    void Init(const game::GameWinAnimationData& data) override;
    bool IsActive() override;

protected:
    std::shared_ptr<game::GameRewardSequence> CreateGameRewardSequence() override;
    void OnFadeUi() override;
    void OnWinAnimationComplete() override { _streak->OnWinAnimationComplete(); }

private:
    Ref<DailyStreakController> _controller;
    std::shared_ptr<AffirmationWinHandler> _affirmation;
    std::shared_ptr<DailyStreakWinHandler> _streak;
};

}  // namespace vellicor::retention
