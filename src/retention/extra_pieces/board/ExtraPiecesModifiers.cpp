/*
 * Links an event of collecting extra pieces to the course of a level. Setup puts the prepared
 * pieces on the field and records them in the level's ExtraPieces group, which the analytics, the
 * counting and the collecting animation read later. When a regular level is complete, the ids from
 * that group go to the controller, while a special level is reported to it as a whole. The present
 * opens a popup with the progress. The animations before the win compare the level index noted at
 * the beginning with what is unlocked by then.
 */
#include "retention/extra_pieces/board/ExtraPiecesModifiers.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "game/board/GameField.h"
#include "game/board/LevelData.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/board/CollectExtraPiecesAnimation.h"
#include "retention/extra_pieces/board/ExtraPieceLooks.h"
#include "retention/extra_pieces/board/ExtraPiecesGroupsInitializer.h"
#include "retention/extra_pieces/ui/SpecialLevelUnlocked.h"
#include "retention/extra_pieces/ui/UnlockSpecialLevelGsPopup.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {

// ---- Setting up ----

AddExtraPiecesSetupModifier::AddExtraPiecesSetupModifier(ExtraPieceController* controller) : _controller(controller) {}

void AddExtraPiecesSetupModifier::Modify(levels::LevelModel&, game::LevelGroups& levelGroups,
                                         game::GameField& gameField, Rectangle* gameFieldRect) {
    const ExtraPiecePiecesCache& cache = _controller->Cache();
    const game::DraggablePieces added = ExtraPiecesGroupsInitializer::AddToLevelAsDraggable(
        gameField, KeepLooksApart(*gameField.LevelTransform(), cache.GetExtraPieces(), cache.Looks()), gameFieldRect,
        levelGroups.FieldOrder);
    // The later hooks know the pieces through this group alone. The new ones go to its end, so
    // what it already holds stays in place.
    levelGroups.ExtraPieces.insert(levelGroups.ExtraPieces.end(), added.begin(), added.end());
}

void ExtraPieceAnalyticsModifier::Modify(levels::LevelModel&, game::LevelGroups& levelGroups, game::GameField&,
                                         Rectangle*) {
    // The group must be filled by now: if this ran before AddExtraPiecesSetupModifier, the count
    // would miss the pieces added there.
    _piecesCount = static_cast<int>(levelGroups.ExtraPieces.size());
}

bool ExtraPieceAnalyticsModifier::IsModifierOfEvent(const std::string& eventName, levels::LevelModel&) {
    // A level without extra pieces leaves the parameter out of its reports instead of sending 0.
    return _piecesCount > 0 && (eventName == "g_game_finish" || eventName == "g_game_quit");
}

void ExtraPieceAnalyticsModifier::Modify(platform::TalvenorAnalytics& event, levels::LevelModel&) {
    event.AddParam("special_piece_amount", _piecesCount);
}

// ---- The present ----

ExtraPiecesModifierBase::ExtraPiecesModifierBase(ExtraPieceController* controller) : Controller(controller) {}

ExtraLevelPresentButton* ExtraPiecesModifierBase::GetOrCreatePresentButton() const {
    // The deck's type is passed along, and a missing node gives null, so callers have to check the
    // result.
    const Node* button = AbObjects->GetOrCreatePresentButton(GameWindowView->Deck()->GetDeckType());
    return button ? button->Get<ExtraLevelPresentButton>() : nullptr;
}

void AddPresentButtonGameplayModifier::OnInitialize() {
    // The flags start over with each initialization, so the end of one level can't block the taps
    // of the next.
    _piecesCreated = _levelCompleted = _isChangingStage = false;
    // Subscribe and UnSubscribe use this pointer, so a tap is connected only if it was set before
    // them.
    _presentButton = GetOrCreatePresentButton();
    PieceEvents->PieceCreated.AddCall(this, [this](game::DraggablePiece*) { _piecesCreated = true; });
    GameEvents->OnLevelComplete.AddCall(this, [this](levels::LevelModel*, bool) { _levelCompleted = true; });
}

void AddPresentButtonGameplayModifier::OnUnInitialize() {
    // The calls hold a bare this, so they have to be gone before the modifier is. The events
    // themselves may be missing at this point.
    if (PieceEvents) PieceEvents->PieceCreated.RemoveAll(this);
    if (GameEvents) GameEvents->OnLevelComplete.RemoveAll(this);
}

void AddPresentButtonGameplayModifier::Subscribe() {
    if (_presentButton)
        _presentButton->Button->Subscribe(this, &AddPresentButtonGameplayModifier::OnPresentButtonClick);
}

void AddPresentButtonGameplayModifier::UnSubscribe() {
    if (_presentButton) _presentButton->Button->UnsubscribeAll();
}

void AddPresentButtonGameplayModifier::OnPresentButtonClick() {
    // The first created piece opens the way for good, and completing the level closes it for good.
    // A change of stage blocks taps just until OnFinishGroupChange.
    if (!_piecesCreated || _levelCompleted || _isChangingStage || AbObjects->ArePopupsSuppressed) return;
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    ExtraPieceDataProvider& data = Controller->DataProvider();
    const int index = data.GetCurrentLevelIndex(), total = data.GetPiecesCountInLevel(index);
    // Unlocking a level clears its progress, so an unlocked level of 20 pieces would read 0 of 20.
    // The total takes the place of the count and gives 20 of 20. The time left is passed as a
    // function, so each call works it out anew.
    const UnlockSpecialLevelGsPopupSettings settings{
        .LevelIndex = index,
        .CompletedPiecesCount = data.IsLevelUnlocked(index) ? total : data.GetCompletedPiecesCountForCurrentLevel(),
        .MaxPiecesCount = total,
        .GetTimeLeft = [event = Controller] { return event->Lifecycle().GetFeatureTimeLeft(); },
    };
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<UnlockSpecialLevelGsPopupController>(settings, true);
}

// ---- Counting ----

void ExtraPiecesGameplayModifier::OnInitialize() {
    Controller->Cache().ResetLastCollectionResult();
    GameEvents->OnLevelComplete.Add(this, &ExtraPiecesGameplayModifier::OnLevelComplete);
}

void ExtraPiecesGameplayModifier::OnUnInitialize() {
    if (GameEvents) GameEvents->OnLevelComplete.RemoveAll(this);
}

void ExtraPiecesGameplayModifier::OnLevelComplete(levels::LevelModel* level, bool) {
    // Of all level types just two matter here: a special level is handed over as a whole, a
    // progression level brings its pieces, and any other brings nothing.
    if (level->Data->Type == levels::LevelType::Extra) return Controller->OnSpecialLevelComplete(*level);
    if (level->Data->Type != levels::LevelType::Progression) return;
    std::vector<std::string> ids;
    for (const Ref<game::DraggablePiece>& piece : LevelData->Groups()->ExtraPieces) {
        // On the board a piece goes by another id than in its special level, so it is turned back
        // before it counts. Empty references are skipped.
        if (piece) ids.push_back(ExtraPiecesGroupsInitializer::GetExtraPieceOriginalId(piece->PieceId()));
    }
    // The controller is called even with an empty list, so it also hears of a won level that had
    // no extra pieces.
    Controller->CompletePieces(ids);
}

// ---- Before the win ----

void AddCollectAnimationGameplayModifier::OnInitialize() {
    // Unlocking moves the current index on, so it must be noted before the level is won. If index
    // 2 is unlocked by this win, the provider then says 3, but the celebration belongs to 2.
    _currentExtraLevelIndex = Controller->DataProvider().GetCurrentLevelIndex();
}

auto AddCollectAnimationGameplayModifier::GetAnimations() -> Animations {
    if (!_currentExtraLevelIndex || LevelData->Groups()->ExtraPieces.empty()) return {};
    // This relies on OnLevelComplete having counted the pieces already. Asked earlier, it would
    // miss a level that this very win unlocks.
    const bool hasUnlocked = Controller->DataProvider().IsLevelUnlocked(*_currentExtraLevelIndex);
    ExtraLevelPresentButton* present = GetOrCreatePresentButton();
    // StaysDimmed is true exactly when the unlock animation is added below. The next pieces are
    // prepared from the OnCollected callback, not while this list is built.
    Animations animations{
        {0, std::make_shared<CollectExtraPiecesAnimation>(CollectExtraPiecesAnimation::Setup{
                .Pieces = LevelData->Groups()->ExtraPieces,
                .Screen = AbObjects,
                .Deck = GameWindowView->Deck(),
                .PresentButton = present,
                .StaysDimmed = hasUnlocked,
                .OnCollected = WhileAlive(&Controller->Cache(), &ExtraPiecePiecesCache::PrepareNextDraggablePieces),
            })}};
    if (!hasUnlocked) return animations;

    // The middle of the board is also the starting point when there is no present button to start
    // from.
    const Vec3 boardCenter = GameWindowView->GetGameField()->LevelContainer()->WorldPosition();
    SpecialLevelUnlockedSettings unlock{
        .PresentButton = present,
        .Fade = AbObjects->GameWindowFade(),
        .StartPositionGlobal = present ? present->GetNode()->WorldPosition() : boardCenter,
    };
    // A deck at the side pushes the board out of the screen's middle, and the present follows the board.
    if (GameWindowView->Deck()->GetDeckType() == game::DeckType::Vertical3Line) unlock.EndPositionGlobal = boardCenter;
    animations.emplace_back(1, std::make_shared<UnlockSpecialLevelAnimation>(std::move(unlock)));
    return animations;
}

}  // namespace vellicor::retention
