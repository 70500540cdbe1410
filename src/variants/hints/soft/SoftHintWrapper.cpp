/*
 * Plugs the soft hint into the game by registering providers with the game's aggregators.
 * Initialize checks the feature switch and the configuration, then adds a booster provider, and
 * adds the bar, badge and present button providers only where their templates exist. When a game
 * screen asks for its booster, Chain builds the two configured stages, a tip controller and the
 * orchestrator that drives them. The saved tip data is the one part these screens share.
 */
#include "variants/hints/soft/SoftHintWrapper.h"

#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "game/hints/DefaultHintView.h"
#include "game/hints/HintBooster.h"
#include "game/hints/HintBoosterAggregator.h"
#include "game/window/HintView.h"
#include "game/window/NavBarProviderAggregate.h"
#include "game/window/PresentButtonProviders.h"
#include "variants/hints/soft/SoftHintOrchestrators.h"
#include "variants/hints/soft/SoftHintStage1Flare.h"
#include "variants/hints/soft/SoftHintStage1Scroll.h"
#include "variants/hints/soft/SoftHintStage2.h"

namespace vellicor::variants {

namespace {

// Builds the stages and their orchestrator anew for each game screen.
class SoftHintBoosterProvider : public game::IHintBoosterProvider {
public:
    // The tip data controller is made once here and handed to each tip controller, so what one
    // screen records about shown tips is seen by the next.
    SoftHintBoosterProvider(app::SoftHintConfigParams params, Ref<app::OptionalObjectsProvider> objects,
                            savedata::SaveDataStorage& storage)
        : _params(std::move(params)),
          _objects(std::move(objects)),
          _tipData(std::make_shared<SoftHintTipDataController>(storage)) {}

    // Accepts any screen, since Initialize registers this provider only after the feature and its
    // configuration have been checked.
    bool CanProvide(const game::HintBoosterData&) override { return true; }
    bool IsFinal() const override { return true; }
    std::shared_ptr<game::Booster> Chain(std::shared_ptr<game::Booster> current,
                                         const game::HintBoosterData& data) override {
        // The booster built so far is replaced, not wrapped, so it is disposed before the new one
        // is made. There may be none.
        if (current) current->Dispose();
        return std::make_shared<game::HintBooster>(data, MakeOrchestrator(data));
    }

private:
    using enum app::OptionalObjectType;

    std::shared_ptr<ISoftHintStage1> MakeStage1(const game::HintBoosterData& data) const {
        // The 2 here must match ScrollStage in SoftHintTipController.cpp, which allows the deck
        // tip for that stage alone. Any number other than 1 or 2 gives the mock, so the
        // orchestrator still receives a stage object.
        switch (_params.Stage1) {
            case 1:
                return std::make_shared<SoftHintStage1Flare>(data, _objects->GetOptionalObjectTemplate(SoftHintFairy));
            case 2:
                return std::make_shared<SoftHintStage1Scroll>(
                    data, _objects->GetOptionalObjectTemplate(SoftHintStarsUnderPuzzle));
            default:
                return std::make_shared<MockSoftHintStage1>();
        }
    }

    std::shared_ptr<ISoftHintStage2> MakeStage2(const game::HintBoosterData& data) const {
        // Chosen independently of Stage1, so either first stage can go with either second one. The
        // beam accepts a missing template and then shows nothing.
        switch (_params.Stage2) {
            case 1:
                return std::make_shared<SoftHintStage2Finger>(data);
            case 2:
                return std::make_shared<SoftHintStage2Beam>(data, _objects->GetOptionalObjectTemplate(SoftHintLights));
            default:
                return std::make_shared<MockSoftHintStage2>();
        }
    }

    std::shared_ptr<game::IBoosterVisual> MakeOrchestrator(const game::HintBoosterData& data) const {
        // Each orchestrator gets a tip controller of its own, because pending flags and waiting
        // anchors belong to one screen.
        auto tips = std::make_shared<SoftHintTipController>(data.View, _params, _tipData);
        // The tip controller compares with the same string to pick its tooltip's direction and
        // hand. Any other value, even an empty one, means the bottom layout.
        if (_params.ButtonPosition == "top") {
            return std::make_shared<SoftHintTopOrchestratorVisual>(data, MakeStage1(data), MakeStage2(data), tips);
        }
        return std::make_shared<SoftHintBottomOrchestratorVisual>(data, MakeStage1(data), MakeStage2(data), tips);
    }

    app::SoftHintConfigParams _params;
    Ref<app::OptionalObjectsProvider> _objects;
    std::shared_ptr<SoftHintTipDataController> _tipData;
};

// The bar and the present button are made for the usual deck, and leave any other to the next provider.
class SoftHintNavBarProvider : public game::IGameNavBarProvider {
public:
    explicit SoftHintNavBarProvider(std::shared_ptr<Template> bar) : _bar(std::move(bar)) {}
    std::shared_ptr<Template> GetNavBarTemplate(levels::LevelModel&, game::DeckType deckType) override {
        return deckType == game::DeckType::Default ? _bar : nullptr;
    }

private:
    std::shared_ptr<Template> _bar;
};

class SoftHintPresentButtonProvider : public game::IPresentButtonProvider {
public:
    explicit SoftHintPresentButtonProvider(std::shared_ptr<Template> button) : _button(std::move(button)) {}
    std::shared_ptr<Template> GetPresentButtonTemplate(game::DeckType deckType) override {
        return deckType == game::DeckType::Default ? _button : nullptr;
    }

private:
    std::shared_ptr<Template> _button;
};

// Leaves the badge alone while the button is wide.
class SoftHintHintViewProvider : public game::DefaultHintView {
public:
    void UpdateHintView(app::IAdsVellicorManager& ads, game::HintView& hintView, int availableHints) override {
        // A hint view without an expander is updated as usual.
        if (hintView.Expander() && hintView.Expander()->IsExpanded()) return;
        DefaultHintView::UpdateHintView(ads, hintView, availableHints);
    }
};

}  // namespace

void SoftHintWrapper::Initialize(const Services& services) {
    // The switch comes before the configuration is read, so a disabled feature does not even ask
    // for its value.
    if (app::FeatureExtensions::Disabled(app::Feature::SoftHint)) return;
    const auto params =
        services.AbController.GetValidatedConfigValue<app::SoftHintConfigParams>(app::ConfigValue::soft_hint);
    // Only exactly 1 turns the feature on; 0 or 2 leaves the game with its other providers.
    if (params.Enabled != 1) return;

    // Registered whether or not the templates below exist, so the hint works in two stages even
    // with the usual bar and present button.
    services.Boosters.AddProvider(game::HintBoosterAggregator::Priority::SoftHint,
                                  std::make_shared<SoftHintBoosterProvider>(params, _objects, services.Storage));
    // Without this bar the badge provider is left out too, and the hint view keeps its other
    // providers.
    if (auto bar = _objects->GetOptionalObjectTemplate(app::OptionalObjectType::SoftHintNavBarPhone)) {
        services.NavBars.AddProvider(game::NavBarProviderAggregate::Priority::SoftHint,
                                     std::make_shared<SoftHintNavBarProvider>(bar));
        services.HintViews.AddProvider(game::HintViewAggregator::Priority::SoftHint,
                                       std::make_shared<SoftHintHintViewProvider>());
    }
    // Checked apart from the bar: either template may be missing without affecting the other.
    if (auto button = _objects->GetOptionalObjectTemplate(app::OptionalObjectType::SoftHintPresentButtonPhone)) {
        services.PresentButtons.AddProvider(game::PresentButtonProviderAggregate::Priority::SoftHint,
                                            std::make_shared<SoftHintPresentButtonProvider>(button));
    }
}

}  // namespace vellicor::variants
