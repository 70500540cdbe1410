/*
 * Wires the tournaments into the game in three stages: registering their classes, binding their
 * objects in the context, and starting them. The install stage also links finished tournaments to
 * the achievements. It must precede the start, because starting looks up the bound wrapper and may
 * activate the tournaments at once, which fires the signal that the install stage subscribes to.
 */
#include "liveops/adapters/tournaments/InstallTournaments.h"

#include "core/di/ContextBase.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/adapters/awards/AchievementsWrapper.h"
#include "liveops/adapters/tournaments/TournamentsSettingsProvider.h"
#include "liveops/adapters/tournaments/TournamentsWrapper.h"
#include "liveops/adapters/tournaments/VellicorTournamentsBannerHolder.h"
#include "liveops/tournaments/content/InstallTournamentsContent.h"
#include "liveops/tournaments/server/TournamentsServerLink.h"
#include "liveops/tournaments/ui/InstallTournamentsUi.h"

namespace vellicor::adapters {

namespace {

// Tells the achievement for taking part of each tournament that ends.
class TournamentsParticipation : public awards::IParticipationTournaments {
public:
    explicit TournamentsParticipation(Ref<tournaments::TournamentsController> controller)
        : _controller(std::move(controller)) {
        // Only the tournament's id is passed on from the finish information.
        _controller->OnTournamentFinished.AddCall(
            this, [this](const tournaments::TournamentFinishedInfo& info) { OnTournamentFinished(info.TournamentId); });
    }

    bool IsEnabled() const override { return _controller->IsEnabled(); }

private:
    Ref<tournaments::TournamentsController> _controller;
};

}  // namespace

void InstallTournamentsClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<tournaments::TournamentsSettings, tournaments::TournamentsDebugSettings>();
    registry.Add<tournaments::TournamentsServerLink, TournamentsSettingsProvider, VellicorTournamentsBannerHolder>();
    tournaments::InstallTournamentsContentClasses();
    tournaments::InstallTournamentsUiClasses();
}

void InstallTournaments(ContextBase& context) {
    const auto wrapper = std::make_shared<TournamentsWrapper>();
    // The wrapper's Controller is already in place before Init, so the participation can subscribe
    // to it here.
    const auto participation = std::make_shared<TournamentsParticipation>(wrapper->Controller);
    context.BindWithImplementation<app::ITournamentsWrapper>(wrapper);
    context.Bind<awards::IParticipationTournaments>(participation);
    // AchievementsWrapper is looked up when the signal fires, so it need not be bound yet at this
    // point. The callback keeps the context by reference and the participation by plain pointer,
    // and both must still exist when it runs.
    wrapper->OnRealTournamentsControllerCreated.AddCall(participation.get(), [&context, source = participation.get()] {
        context.GetInstance<AchievementsWrapper>()->AttachTournamentsController(source);
    });
}

void StartTournaments(ContextBase& context) {
    context.GetInstance<TournamentsWrapper>()->Init(context);
}

}  // namespace vellicor::adapters
