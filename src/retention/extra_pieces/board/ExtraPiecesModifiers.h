#pragma once

#include "game/effects/PreWinAnimations.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/SetupModifiers.h"
#include "retention/extra_pieces/board/ExtraLevelPresentButton.h"

namespace vellicor::game {
class DraggablePiece;
}

// The hooks through which the event reaches a level, in the order in which the level meets them.
namespace vellicor::retention {

class ExtraPieceController;

// Adds the prepared pieces to the level, whose deck shuffles them in among its own.
class AddExtraPiecesSetupModifier : public game::ISetupModifier {
public:
    explicit AddExtraPiecesSetupModifier(ExtraPieceController* controller);

    void Modify(levels::LevelModel& level, game::LevelGroups& levelGroups, game::GameField& gameField,
                Rectangle* gameFieldRect) override;

private:
    Ref<ExtraPieceController> _controller;
};

// Adds the number of extra pieces to the reports of a level's end.
class ExtraPieceAnalyticsModifier : public game::ISetupModifier, public game::ILevelAnalyticsModifier {
public:
    void Modify(levels::LevelModel& level, game::LevelGroups& levelGroups, game::GameField& gameField,
                Rectangle* gameFieldRect) override;
    bool IsModifierOfEvent(const std::string& eventName, levels::LevelModel& level) override;
    void Modify(platform::TalvenorAnalytics& event, levels::LevelModel& level) override;

private:
    int _piecesCount = 0;
};

class ExtraPiecesModifierBase : public game::GameplayModifierBase {
public:
    explicit ExtraPiecesModifierBase(ExtraPieceController* controller);

protected:
    ExtraLevelPresentButton* GetOrCreatePresentButton() const;  // null on a screen without a place for it

    Ref<ExtraPieceController> Controller;
};

// Puts the present into the bar. A tap on it explains the extra pieces.
class AddPresentButtonGameplayModifier : public ExtraPiecesModifierBase {
public:
    using ExtraPiecesModifierBase::ExtraPiecesModifierBase;

    void Subscribe() override;
    void UnSubscribe() override;
    void OnStartGroupChange() override { _isChangingStage = true; }
    void OnFinishGroupChange() override { _isChangingStage = false; }

private:
    void OnInitialize() override;
    void OnUnInitialize() override;
    void OnPresentButtonClick();

    Ref<ExtraLevelPresentButton> _presentButton;
    bool _piecesCreated = false, _levelCompleted = false, _isChangingStage = false;
};

// Tells the event what a won level has brought.
class ExtraPiecesGameplayModifier : public ExtraPiecesModifierBase {
public:
    using ExtraPiecesModifierBase::ExtraPiecesModifierBase;

private:
    void OnInitialize() override;
    void OnUnInitialize() override;
    void OnLevelComplete(levels::LevelModel* level, bool wasUsedHint);
};

// Lets the pieces fly to the present before the win is shown, and celebrates a special level that they unlock.
class AddCollectAnimationGameplayModifier : public ExtraPiecesModifierBase, public game::IPreWinAnimationProvider {
public:
    using ExtraPiecesModifierBase::ExtraPiecesModifierBase;

    Animations GetAnimations() override;

private:
    void OnInitialize() override;
    void OnUnInitialize() override { _currentExtraLevelIndex.reset(); }

    std::optional<int> _currentExtraLevelIndex;  // as it was when the level began
};

}  // namespace vellicor::retention
