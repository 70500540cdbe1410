#pragma once

#include <set>
#include <string>

#include "app/config/params/GsAnimationsParams.h"
#include "app/features/OptionalObjectsProvider.h"
#include "engine/Event.h"
#include "game/win/IGsAnimations.h"
#include "variants/animations/AnimationAnalytics.h"

namespace vellicor::variants {

class GsAnimationsPieceAnimationFactory;
class LevelOpenShowAnimation;

// Six animations of the game screen, each with a switch of its own. With every change of the configuration it puts
// those that are on into the board's providers; whatever is playing at that moment plays to its end.
class GsAnimationsWrapper : public game::IGsAnimations {
public:
    Event<const std::string&> AnimationDisplayed;

    void Initialize(app::IConfigValueProvider& configuration);

    bool IsLevelOpenEnabled() const { return _flags.LevelOpen == 1; }
    bool IsBestMoveEnabled() const { return _flags.BestMove == 1; }
    bool IsWrongPlaceEnabled() const { return _flags.WrongPlace == 1; }
    bool IsPiecePlacedEnabled() const { return _flags.PiecePlaced == 1; }
    bool IsStageChangeEnabled() const { return _flags.StageChange == 1; }
    bool IsWinTransitionEnabled() override { return _flags.WinTransition == 1; }

    void NotifyLevelOpenDisplayed() { AnimationDisplayed("level_open"); }
    void NotifyBestMoveDisplayed() { AnimationDisplayed("best_move"); }
    void NotifyWrongPlaceDisplayed() { AnimationDisplayed("wrong_place"); }
    void NotifyPiecePlacedDisplayed() { AnimationDisplayed("piece_placed"); }
    void NotifyStageChangeDisplayed() { AnimationDisplayed("stage_change"); }
    void NotifyWinTransitionDisplayed() override;

    // Returns null for a missing template, and reports it the first time.
    std::shared_ptr<Template> GetTemplate(app::OptionalObjectType type);

private:
    void ReadFlags();
    void ApplyStageChange();
    void ApplyLevelOpen();
    void ApplyWrongPlace();
    void ApplyPieceAnimations();

    Ref<app::IConfigValueProvider> _configuration;
    app::GsAnimationsParams _flags;
    AnimationAnalytics _analytics{&app::AnalyticsFlagsParams::GAnimationEnabled};
    std::shared_ptr<LevelOpenShowAnimation> _levelOpen;
    std::shared_ptr<GsAnimationsPieceAnimationFactory> _pieceFactory;
    std::set<app::OptionalObjectType> _reportedMissing;
};

}  // namespace vellicor::variants
