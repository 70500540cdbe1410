/*
 * Holds the casters for events, goals, tournaments and the world map, and turns an
 * IterationDescription into a list of actions. Both translations are built on WaitingAction, which
 * names a picture and takes the wait from the function it calls. They differ in when an element is
 * skipped: EventScreenCaster decides while it builds the list, WorldMapScreenCaster while the list
 * runs. The tournament steps come from the wrapper's entries instead and go through ToActions.
 */
#include "devtools/screenshots/casters/EventCasters.h"

#include <fmt/format.h>

#include <stdexcept>

#include "core/di/ProjectContext.h"
#include "devtools/screenshots/Staging.h"
#include "engagement/rewarded/RewardedPopupVc.h"
#include "liveops/adapters/events/EventsAdapterApi.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/adapters/tournaments/TournamentsWrapper.h"
#include "liveops/events/core/Constants.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"
#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/TodaysGoalsPublicApi.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::devtools {

namespace {

// Returns an action that names its picture, and waits for whatever the function returns.
template <class Function, class... Arguments>
Action WaitingAction(IterationContext& context, std::string name, Function function, Arguments... arguments) {
    // The function and its arguments are copied, because the action runs after the translation has
    // returned. The context is held by reference and must outlive the action. The function is
    // called when the action runs, not when it is made.
    return [=, &context] {
        context.SetName(name);
        context.SetDelay(WaitOf(function, arguments...));
    };
}

}  // namespace

// The casters derived from this one inherit the preparation, so their runs start with a current
// level in the main model.
void EventScreenCaster::OnInitialize() {
    staging::MakeGalleryLevelCurrent();
}

EventScreenCaster::Actions EventScreenCaster::InstructionToActions(IterationContext& context,
                                                                   const IterationDescription& instruction) {
    // The list has one action for the start, two for each element that is kept, and one for the
    // finish. Three elements of which one is skipped make 1 + 2 * 2 + 1 = 6 actions.
    Actions actions = {WaitingAction(context, NoPicture, instruction.OnStart)};
    for (const std::any& element : instruction.List) {
        // This is asked while the list is built, before OnStart has run, so the answer can't
        // depend on anything that OnStart sets up.
        if (instruction.Skips(element)) continue;
        const std::string name = instruction.GetScreenName(element);
        actions.push_back(WaitingAction(context, name, instruction.ActivateObject, element));
        actions.push_back(WaitingAction(context, NoPicture, instruction.DisableObject, element));
    }
    actions.push_back(WaitingAction(context, NoPicture, instruction.OnFinish));
    return actions;
}

void TeamGoalScreenCaster::OnWindowOpen(ui::IWindowController* windowController) {
    // For any other kind of window the cast gives null, and nothing happens.
    if (auto* popup = dynamic_cast<engagement::RewardedPopupVc*>(windowController)) popup->ForceAttempt();
}

events::EventPlayRequest PostcardLeaderboardScreenCaster::CreateSomePlayRequest(uint32_t eventId) {
    using Balance = postcardleaderboards::PostcardsLeaderboardsEventBalanceData;
    events::EventPlayRequest request;
    request.EventType = events::EventTypeIds::PostcardLeaderboardsId;
    request.EventId = eventId;
    const storage::Bytes bytes =
        ProjectContext::GetInstance<adapters::EventsAdapterApi>()->GetBalanceBytesFromLevelPack(
            request.EventType, eventId, Balance::DefaultBalancePath);
    // The identifier comes from the first level of the first stage. at() throws if the balance has
    // no stages or the first stage has no levels, so no half-filled request is returned.
    request.LevelId = storage::JexoSerializer::Deserialize<Balance>(bytes)->Stages.at(0).Levels.at(0).LevelId;
    return request;
}

WorldMapScreenCaster::Actions WorldMapScreenCaster::InstructionToActions(IterationContext& context,
                                                                         const IterationDescription& instruction) {
    // The later actions share one copy of the description, which lives until the last of them is
    // gone.
    const auto described = std::make_shared<const IterationDescription>(instruction);
    Actions actions = {WaitingAction(context, NoPicture, instruction.OnStart)};
    for (const std::any& element : instruction.List) {
        // Each element has its own flag, which starts as false. The second of its three actions
        // writes it and the third reads it, so their order must stay. Since skipped elements keep
        // their actions, three elements always make 1 + 3 * 3 + 1 = 11.
        const auto isSkipped = std::make_shared<bool>();
        actions.push_back(WaitingAction(context, NoPicture, instruction.ActivateObject, element));
        actions.push_back([=, &context] {
            *isSkipped = described->Skips(element);
            context.SetName(*isSkipped ? NoPicture : described->GetScreenName(element));
            context.SetDelay(NextFrame());
        });
        // A skipped element isn't passed to DisableObject, and the action just lets one frame
        // pass.
        actions.push_back([=, &context] {
            context.SetName(NoPicture);
            context.SetDelay(*isSkipped ? NextFrame() : WaitOf(described->DisableObject, element));
        });
    }
    actions.push_back(WaitingAction(context, NoPicture, instruction.OnFinish));
    return actions;
}

WorldMapScreenCaster::Actions WorldMapScreenCaster::CreateIterationActions(IterationContext& context) {
    // The single step opens the gallery and asks for no picture.
    return ToActions(context, {{NoPicture, Wait(2), staging::OpenGallery}});
}

void TodayGoalsScreenCaster::OnInitialize() {
    constexpr int FirstSecretLevelId = 401;
    const auto& goals = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>()->Controller().PublicApi();
    const auto package = goals.GetActualPackageContentModel();
    // The package is checked first, because its Sequence is needed for the pack's id. The level is
    // created just to learn whether that works, and is then dropped. Throwing here stops the
    // caster before its actions are made.
    if (!package ||
        !levels::LevelModel::TryCreateForTodaysGoalsLevel(FirstSecretLevelId, goals.GetPackId(package->Sequence))) {
        throw std::runtime_error("Tdg level not found");
    }
}

TournamentsScreenCaster::Actions TournamentsScreenCaster::CreateIterationActions(IterationContext& context) {
    std::vector<CastStep> steps;
    for (const Action& entry : ProjectContext::GetInstance<adapters::TournamentsWrapper>()->GetActionsForScreenCast()) {
        // The steps are still empty when the first entry is handled, so that entry alone leaves
        // the open windows as they are. Three entries give tournaments_screen_0 to
        // tournaments_screen_2, with CloseAll before the last two. The flag is captured by value,
        // as the list has grown by the time the action runs.
        const auto show = [entry, isFirst = steps.empty()] {
            if (!isFirst) staging::Windows().CloseAll();
            staging::Loading().Hide();
            Call(entry);
        };
        steps.push_back({fmt::format("tournaments_screen_{}", steps.size()), Wait(0.2), show});
    }
    return ToActions(context, steps);
}

}  // namespace vellicor::devtools
