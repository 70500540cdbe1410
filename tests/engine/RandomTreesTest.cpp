/*
 * Plays random deeds on node trees and checks that component hooks keep their order. Act picks a
 * deed, from outside between frames and also from within hooks and routines, and Witness
 * components record breaches through Demand. After each frame Check walks the tree and compares
 * activity and places with its own calculation. All chance comes from one seeded generator, so a
 * failing seed can be played again.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::engine {
namespace {

// Whatever games do to their trees, also from within the hooks: each component lives through its hooks in their order,
// and tree and places stay consistent.
struct Game {
    std::mt19937 Dice;
    std::vector<std::string> Problems;
    // Refilled before each frame; without it, deeds in hooks that cause further hooks might go on
    // without end.
    int Budget = 0;  // of deeds within hooks
    // Counted by the constructor and destructor of Witness, so a component that is lost or kept
    // too long shows up against the tree.
    int Alive = 0;
    int Frame = 0;
    bool Closing = false;

    int Roll(int sides) { return static_cast<int>(Dice() % static_cast<unsigned>(sides)); }
    void Demand(bool holds, const char* what) {
        if (!holds) Problems.push_back("frame " + std::to_string(Frame) + ": " + what);
    }
    void Act();
    void ActWithinHook() {
        // About one hook in four acts. Closing comes first, so that no deed starts while the
        // application is being taken down.
        if (Closing || Budget <= 0 || Roll(4)) return;
        --Budget;
        Act();
    }
    std::vector<Node*> Nodes() const;
};

// Witnesses are also made by Copy and by Add, which pass them nothing, so they reach the game
// through this pointer. It must be set before the first one is made.
Game* game = nullptr;

struct Witness : Component {
    static void Describe(auto& fields) { fields.template Class<Witness, Component>(); }
    Witness() { ++game->Alive; }
    ~Witness() override { --game->Alive; }

    // What the hooks have told so far. Running goes on and off with enabling, while the other
    // three are set once and stay.
    bool Created = false, Running = false, Started = false, Ended = false;
    int Updated = -1, LateUpdated = -1;

    void OnCreated() override {
        game->Demand(!Created && !Ended, "created twice");
        Created = true;
        game->ActWithinHook();
    }
    void OnEnabled() override {
        game->Demand(Created && !Running && !Ended, "enabled out of turn");
        Running = true;
        game->ActWithinHook();
    }
    void OnStarted() override {
        // Running must hold already, and Started is never reset, so a second start after enabling
        // again would be reported.
        game->Demand(Running && !Started, "started out of turn");
        Started = true;
        game->ActWithinHook();
    }
    void OnUpdate() override {
        game->Demand(Running && Started && !IsDestroyed(), "updated out of turn");
        // Updated keeps the number of the last frame and begins at -1, which no frame has.
        game->Demand(Updated != game->Frame, "updated twice");
        Updated = game->Frame;
        game->ActWithinHook();
    }
    void OnLateUpdate() override {
        game->Demand(Running && Started && !IsDestroyed(), "late updated out of turn");
        game->Demand(LateUpdated != game->Frame, "late updated twice");
        LateUpdated = game->Frame;
        game->ActWithinHook();
    }
    void OnDisabled() override {
        game->Demand(Running, "disabled out of turn");
        Running = false;
        game->ActWithinHook();
    }
    void OnDestroyed() override {
        game->Demand(Created && !Running && !Ended, "destroyed out of turn");
        // By the time this hook runs, the component must already count as destroyed for those who
        // refer to it.
        game->Demand(IsDestroyed(), "destroyed while references to it hold");
        Ended = true;
        game->ActWithinHook();
    }
};

// Keeps a plain pointer to the witness, relying on the engine to end the routine before its
// component goes. Each step checks that the node is still active, whichever of the two waits came
// before it.
Routine Watch(Witness* witness) {
    for (int i = 0; i < 5; ++i) {
        game->Roll(2) ? co_await NextFrame() : co_await EndOfFrame();
        game->Demand(!witness->IsDestroyed() && witness->GetNode()->Active(), "a routine outlived its node");
        game->ActWithinHook();
    }
}

void Collect(Node* node, std::vector<Node*>& nodes) {
    for (const auto& child : node->Children()) {
        // Destroyed nodes can stay in their parent's list until the frame ends; they are left out
        // together with all below them.
        if (child->IsDestroyed()) continue;
        nodes.push_back(child.get());
        Collect(child.get(), nodes);
    }
}

std::vector<Node*> Game::Nodes() const {
    std::vector<Node*> nodes;
    Collect(App().GetScenes().Root(), nodes);
    return nodes;
}

void Game::Act() {
    std::vector<Node*> nodes = Nodes();
    // Keeps the tree from dying out, and guarantees that the rolls below have something to choose
    // from.
    if (nodes.size() < 5) {
        App().GetScenes().Root()->AddChild()->Add<Witness>();
        return;
    }
    Node* node = nodes[static_cast<size_t>(Roll(static_cast<int>(nodes.size())))];
    // May be the same node as the first or lie below it, so the cases that move nodes check for
    // that.
    Node* other = nodes[static_cast<size_t>(Roll(static_cast<int>(nodes.size())))];
    auto* witness = node->Get<Witness>();
    switch (Roll(16)) {
        case 0:
        // Builds the tree outside the application, so both components get their first hooks
        // together on adoption. The child is inactive in one case of three.
        case 1: {
            auto tree = Node::Make();
            tree->Add<Witness>();
            tree->AddChild()->Add<Witness>();
            tree->Child(0)->SetActive(Roll(3) > 0);
            node->Adopt(tree);
            break;
        }
        case 2:
        case 3:
            node->SetActive(!node->ActiveSelf());
            break;
        case 4:
            // Off and on in one go has to run both hooks, although the node ends as it began.
            node->SetActive(false);
            node->SetActive(true);
            break;
        case 5:
            if (witness) witness->SetEnabled(!witness->Enabled());
            break;
        case 6:
        case 7:
            // A node must not end up below itself. In one case of four it moves to no parent at
            // all.
            if (!other->IsInside(node)) node->SetParent(Roll(4) ? other : nullptr, Roll(2));
            break;
        case 8:
            // Gives -1 to 2, so places outside the list of children are tried as well.
            node->SetSiblingIndex(Roll(4) - 1);
            break;
        case 9:
        case 10: {
            // Taken before the destruction, to try afterwards whether a child can still be moved
            // out of a destroyed parent.
            Node* child = node->ChildCount() ? node->Child(0) : node;
            Roll(2) ? node->Destroy() : node->DestroyNow();
            // Who has destroyed something may go on with it.
            if (Roll(2)) node->AddChild()->Add<Witness>();
            if (Roll(2)) node->Add<Witness>();
            if (Roll(2)) node->SetActive(true);
            if (Roll(2) && !other->IsInside(child)) child->SetParent(other);
            if (Roll(2)) child->SetSiblingIndex(0);
            break;
        }
        case 11:
            witness ? witness->Destroy() : void(node->Add<Witness>());
            break;
        case 12:
            // Places are all that changes here, never scale or rotation, which is why Check may
            // simply add them up.
            node->SetPosition({static_cast<float>(Roll(100)), static_cast<float>(Roll(100))});
            break;
        case 13:
            if (nodes.size() < 60) node->Copy(other);
            break;
        case 14:
            if (Roll(10) == 0) App().GetScenes().Load("next");
            break;
        default:
            // Starting a routine on an inactive node logs an error, and any logged line counts as
            // a problem here.
            if (witness && node->Active()) witness->StartRoutine(Watch(witness));
            break;
    }
}

// Works out activity and place from the parent's down, independently of what the node reports
// about itself. A place is the sum of the positions above it: (10, 0) below (5, 5) must be at (15,
// 5).
void Check(const Node& node, bool parentActive, Vec3 parentPlace) {
    bool active = parentActive && node.ActiveSelf();
    Vec3 place = parentPlace + node.Position();
    game->Demand(!node.IsDestroyed(), "a destroyed node is still there after its frame");
    game->Demand(node.Active() == active, "a node is wrong about its activity");
    game->Demand(Approximately(node.WorldPosition(), place), "a node is wrong about its place");
    for (const auto& component : node.Components()) {
        auto* witness = dynamic_cast<Witness*>(component.get());
        if (!witness) continue;
        bool runs = active && witness->Enabled();
        game->Demand(witness->Running == runs && witness->IsActive() == runs,
                     "a component is wrong about its activity");
    }
    for (const auto& child : node.Children()) Check(*child, active, place);
}

TEST(RandomTrees, KeepTheOrderOfTheirHooks) {
    for (unsigned seed = 1; seed <= 10 && !HasFailure(); ++seed) {
        // Must outlive the application declared below it, since witnesses destroyed along with
        // that still count down Alive. The braces set Dice, the first member.
        Game played{std::mt19937(seed)};
        game = &played;
        auto time = std::make_shared<tests::SteppedTime>();
        ApplicationOptions options;
        options.Headless = true;
        options.Time = time;
        Application app(std::move(options));
        app.GetLog().SetQuiet(true);
        app.GetLog().Listen(
            [&](const std::string& text, const std::string&, LogKind) { played.Demand(false, text.c_str()); });
        // Ends at the first frame with a problem, as what follows would mostly be its
        // consequences.
        for (played.Frame = 1; played.Frame <= 100 && played.Problems.empty(); ++played.Frame) {
            played.Budget = 30;
            for (int i = played.Roll(4); i > 0; --i) played.Act();
            time->Pass(0.01);
            app.Frame();
            Node* root = app.GetScenes().Root();
            for (const auto& child : root->Children()) Check(*child, true, {});
            std::vector<Node*> nodes = played.Nodes();
            // Counting nodes is enough: a living node has at most one witness, since Act adds one
            // to new nodes, to nodes without one or to a node it has just destroyed.
            auto witnesses = std::ranges::count_if(nodes, [](Node* node) { return node->Get<Witness>() != nullptr; });
            played.Demand(played.Alive == witnesses, "components were lost");
            // Cuts the tree back by its first branch when it grows too large; the hooks of that
            // follow in the next frame.
            if (nodes.size() > 60) nodes[0]->Destroy();
        }
        played.Closing = true;
        for (const std::string& problem : played.Problems) ADD_FAILURE() << "seed " << seed << ", " << problem;
    }
}

}  // namespace
}  // namespace vellicor::engine
