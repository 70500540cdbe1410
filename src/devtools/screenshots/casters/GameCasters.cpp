/*
 * Describes the runs through levels, the win screen, the hint offer and the stage celebrations as
 * lists of CastStep. A step with a name is followed by a picture once its wait is over, while a
 * step with NoPicture just moves the game on or gives it time. The steps depend on their order,
 * since the later ones work on the level or window that an earlier one has opened.
 */
#include "devtools/screenshots/casters/GameCasters.h"

#include <fmt/format.h>

#include "core/di/ProjectContext.h"
#include "devtools/screenshots/Staging.h"
#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "game/deck/DeckBase.h"
#include "game/window/GameWindowView.h"
#include "platform/store/JexoStoreProjectController.h"
#include "screens/common/MenuEffects.h"
#include "screens/win/WinScreenView.h"
#include "variants/animations/celebration/StageCelebrationOverlayController.h"
#include "variants/animations/celebration/StageCelebrationWrapper.h"
#include "variants/hints/offer/HintOfferWindowController.h"
#include "variants/hints/offer/HintOfferWrapper.h"

namespace vellicor::devtools {

namespace {

// The time scale remains at 2 after this call, so it applies to the steps that follow as well.
void OpenLevelAtDoubleSpeed(int index) {
    staging::OpenLevel(levels::LevelModel::CreateForProgressionLevel(index, index));
    App().GetClock().SetTimeScale(2);
}

void CastWinAnimation() {
    staging::FinishLevel();
    // The deck is hidden after the level has been finished, which keeps it out of the win picture.
    Ref(App().GetScenes().Find<game::GameWindowView>())->Deck()->GetNode()->SetActive(false);
}

// By itself it shows only on some win screens.
void CastTooltip() {
    // Without a win screen there is nothing to force, and the step does no work.
    if (auto* view = App().GetScenes().Find<screens::WinScreenView>()) view->GetTooltip().ForceShow();
}

ui::IWindowsManager::Transition CastWithoutMotion() {
    return std::make_shared<screens::ScreenCasterEmptyTransition>();
}

}  // namespace

AbAnimationNewScreenCaster::Actions AbAnimationNewScreenCaster::CreateIterationActions(IterationContext& context) {
    // The third step has no work and just waits, so that the tooltip is forced well after the win.
    // The waits add up to 9 + 3 + 12 + 3 = 27.
    const std::vector<CastStep> steps = {
        {NoPicture, Wait(9), [] { OpenLevelAtDoubleSpeed(2); }},
        {"win_continue", Wait(3), CastWinAnimation},
        {NoPicture, Wait(12)},
        {"tooltip", Wait(3), CastTooltip},
    };
    return ToActions(context, steps);
}

EmojiScreenCaster::Actions EmojiScreenCaster::CreateIterationActions(IterationContext& context) {
    // Both steps are unnamed, so this run opens the level and waits 2 + 1 without asking for a
    // picture.
    return ToActions(context, {{NoPicture, Wait(2), [] { OpenLevelAtDoubleSpeed(0); }}, {NoPicture, Wait(1)}});
}

void HintOfferScreenCaster::IterationFinishAction(const Action& defaultFinish) {
    // The last step has already gone back from the offer, so this is a further step back, taken
    // before the default finish.
    staging::Windows().Back(CastWithoutMotion());
    defaultFinish();
}

HintOfferScreenCaster::Actions HintOfferScreenCaster::CreateIterationActions(IterationContext& context) {
    variants::HintOfferWindowSettings settings;
    settings.Store = ProjectContext::GetInstance<platform::JexoStoreProjectController>().Get();
    settings.HintOffers = ProjectContext::GetInstance<variants::HintOfferWrapper>()->Controller().GetHintOffers();
    // Without offers there are no actions, so the level isn't opened either. The settings are read
    // once and copied into the action, which means that each language shows the same offers.
    if (settings.HintOffers.empty()) return {};
    const auto openOffer = [settings] {
        staging::Windows().Open<variants::HintOfferWindowController>(settings, CastWithoutMotion(), true);
    };
    // SampleLevel is called while the list is built, so the same level is opened again for each
    // language. OpenLevelAsNew resets its flags each time. The offer opens and closes without
    // motion, which is why a wait of 0.1 is enough before the picture.
    const std::vector<CastStep> steps = {
        {NoPicture, Wait(4), [level = staging::SampleLevel()] { staging::OpenLevelAsNew(level); }},
        {"hint_offer", Wait(0.1), openOffer},
        {NoPicture, EndOfFrame(), [] { staging::Windows().Back(CastWithoutMotion()); }},
    };
    return ToActions(context, steps);
}

StageCelebrationScreenCaster::Actions StageCelebrationScreenCaster::CreateIterationActions(IterationContext& context) {
    using variants::StageCelebrationVariant;
    // Here the level is made inside the action, so each language gets a new one, unlike in the
    // hint offer's run.
    const auto openLevel = [] {
        staging::Windows().Unload();
        staging::OpenLevel(staging::SampleLevel());
    };
    std::vector<CastStep> steps = {{NoPicture, Wait(4), openLevel}, {NoPicture, Wait(3)}};
    const auto addCelebration = [&](std::string name, StageCelebrationVariant variant, int text) {
        // The variant and the text are captured by value, because the action runs long after
        // addCelebration has returned. The list of steps is used just during the building, so a
        // reference to it is enough there.
        const auto show = [&context, variant, text] {
            auto& overlay = ProjectContext::GetInstance<variants::StageCelebrationWrapper>()->OverlayController();
            // ToActions has set the name before this runs, so it can be taken back here. If the
            // overlay shows nothing, no picture of the bare level is taken.
            if (!overlay.ShowForScreenCast(variant, text)) context.SetName(NoPicture);
        };
        steps.push_back({std::move(name), Wait(1), show});
    };
    // The texts count from 1, and the last number is included. If TextsCount were 3, the names
    // would run from celebration_base_text_1 to celebration_base_text_3, and the two variants
    // below would make five pictures at most.
    for (int text = 1; text <= variants::StageCelebrationOverlayController::TextsCount; ++text) {
        addCelebration(fmt::format("celebration_base_text_{}", text), StageCelebrationVariant::Base, text);
    }
    addCelebration("celebration_balls", StageCelebrationVariant::Balls, 1);
    addCelebration("celebration_fanfare", StageCelebrationVariant::Fanfare, 2);
    return ToActions(context, steps);
}

}  // namespace vellicor::devtools
