/*
 * Drives a chain of two boosters and reads the order of calls from a list that both visuals write
 * to. A primary tap begins an idle chain if its outer booster can be used. Once it runs, a tap is
 * offered to the visuals from the outside in until one takes it, and if none does, the use stops.
 * The second test covers the check of the data's type in the visuals' base class.
 */
#include <gmock/gmock.h>

#include "game/hints/Booster.h"

namespace vellicor::game {
namespace {

using testing::ElementsAre;

struct Recorder : Object, IBoosterVisual {
    // The list is held by reference and shared, so it must outlive its recorders.
    Recorder(std::string name, std::vector<std::string>& said) : Name(std::move(name)), Said(said) {}
    void StartUse(VisualUseData*) override { Said.push_back(Name + " starts"); }
    void StopUse(VisualUseData*) override { Said.push_back(Name + " stops"); }
    bool HandleTap(HintButtonPlacement) override {
        Said.push_back(Name + " tapped");
        return TakesTaps;
    }
    void Dispose() override { Said.push_back(Name + " ends"); }
    std::string Name;
    std::vector<std::string>& Said;
    // True means that the tap is used up here and goes no further.
    bool TakesTaps = false;
};

// Hands its start on to the next one, as wrapping boosters do.
struct Link : Booster {
    Link(std::shared_ptr<Recorder> visual, std::shared_ptr<Link> next) : Inner(std::move(next)) { Visual = visual; }
    savedata::BoosterType Type() const override { return savedata::BoosterType::Hint; }
    bool CanBeUsed() override { return IsUsable; }
    Booster* Next() const override { return Inner.get(); }
    // Only the innermost link reaches the base class and starts its visual; the outer visual is
    // never started.
    void StartUse(Action onComplete) override { Inner ? Inner->StartUse(onComplete) : Booster::StartUse(onComplete); }
    std::shared_ptr<VisualUseData> GetVisualUseData(Action) override { return std::make_shared<VisualUseData>(); }
    std::shared_ptr<Link> Inner;
    bool IsUsable = true;
};

TEST(BoosterTest, TapsGoAlongTheChain) {
    std::vector<std::string> said;
    auto outerVisual = std::make_shared<Recorder>("offer", said),
         innerVisual = std::make_shared<Recorder>("hint", said);
    auto inner = std::make_shared<Link>(innerVisual, nullptr);
    auto outer = std::make_shared<Link>(outerVisual, inner);
    auto tap = [&](HintButtonPlacement placement) {
        outer->HandleTap(placement);
        // Empties the list as it returns it, so a result holds the words of one tap only.
        return std::exchange(said, {});
    };
    EXPECT_THAT(tap(HintButtonPlacement::Stage2), ElementsAre());  // never begins a hint
    outer->IsUsable = false;
    EXPECT_THAT(tap(HintButtonPlacement::Primary), ElementsAre());
    outer->IsUsable = true;
    EXPECT_THAT(tap(HintButtonPlacement::Primary), ElementsAre("hint starts"));
    // The outer booster counts as active although only the inner one was started.
    EXPECT_TRUE(outer->IsActive());

    innerVisual->TakesTaps = true;
    // The hint takes the tap after the offer has passed it on, so the use goes on.
    EXPECT_THAT(tap(HintButtonPlacement::Primary), ElementsAre("offer tapped", "hint tapped"));
    EXPECT_TRUE(outer->IsActive());
    outerVisual->TakesTaps = true;
    EXPECT_THAT(tap(HintButtonPlacement::Stage2), ElementsAre("offer tapped"));
    innerVisual->TakesTaps = outerVisual->TakesTaps = false;
    // With no taker the use ends, and only the visual that was started is told to stop.
    EXPECT_THAT(tap(HintButtonPlacement::Stage2), ElementsAre("offer tapped", "hint tapped", "hint stops"));
    EXPECT_FALSE(outer->IsActive());
}

TEST(BoosterTest, VisualsRefuseDataOfAnotherKind) {
    struct HintVisual : BoosterVisualBase<HintVisualUseData> {
        void OnStartUse(HintVisualUseData* data) override { Started = data != nullptr; }
        void OnStopUse(HintVisualUseData*) override {}
        void Dispose() override {}
        bool Started = false;
    } visual;
    VisualUseData other;
    HintVisualUseData own;
    // Plain use data is not of the kind this visual is made for, so it is refused before
    // OnStartUse is reached.
    EXPECT_THROW(visual.StartUse(&other), std::invalid_argument);
    visual.StartUse(&own);
    EXPECT_TRUE(visual.Started);
    // Null passes the check and arrives as null, which sets Started back to false.
    visual.StartUse(nullptr);
    EXPECT_FALSE(visual.Started);
}

}  // namespace
}  // namespace vellicor::game
