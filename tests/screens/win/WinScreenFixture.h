/*
 * Provides the running game for win screen tests, together with a card that obeys and reports to a
 * script. The script belongs to the card's data, not to the widget, so a test can set it up before
 * the widget exists and read it after the widget is gone. Start comes first because it creates
 * Samples, then the offers, then Open, which sets View.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "tests/screens/win/WinSamples.h"
#include "ui/cards/AbstractWidgetController.h"

namespace vellicor::screens {

// A card of 100 units that does as its data says and writes down what it is told.
struct ScriptedCard : ui::cards::AbstractWidgetController {
    struct Script : ui::cards::JexoAbstractWidgetControllerData {
        // The analytics data is created here, so a test can read WidgetPosition from it.
        Script(core::JexoId id)
            : JexoAbstractWidgetControllerData(id, std::make_shared<ui::cards::JexoWidgetAnalyticsData>()) {}
        bool HasAnimation = false, HidesOnShow = false;
        std::string FailsAt;  // "initialize", "show", "subscribe" or "launch"
        // Set by Initialize, before that step can fail; empty means that the card has not been
        // made yet.
        Ref<ScriptedCard> Card;
        Action EndAnimation;  // set once it is launched
        std::string Heard;

        void Reach(const std::string& step) const {
            if (step == FailsAt) throw std::runtime_error("a broken card");
        }
    };
    static void Describe(auto& fields) { fields.template Class<ScriptedCard, AbstractWidgetController>(); }

    std::shared_ptr<Script> Data;

    CanvasGroup* Group() const override { return Get<CanvasGroup>(); }
    Rectangle* ContentParent() const override { return GetRectangle(); }
    bool HasAnimation() const override { return Data->HasAnimation; }
    bool IsNeedFocusForAnimation() const override { return true; }
    bool GetWidgetStateOnShow() const override { return true; }
    void Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) override {
        // The cast is unchecked, so any data given must be a Script. Without data the card gets a
        // script of its own.
        Data = data ? std::static_pointer_cast<Script>(data) : std::make_shared<Script>(JexoId());
        Data->Card = this;
        Data->Reach("initialize");
    }
    void Subscribe() override {
        // Reach comes before the note, so a step that throws leaves no word in Heard.
        Data->Reach("subscribe");
        Data->Heard += "subscribe ";
    }
    void Unsubscribe() override { Data->Heard += "unsubscribe "; }
    void Show() override {
        Data->Reach("show");
        Data->Heard += "show ";
        Data->HidesOnShow ? Hide() : GetNode()->SetActive(true);
    }
    void Hide() override {
        Data->Heard += "hide ";
        GetNode()->SetActive(false);
        OnHide();
    }
    void LaunchAnimation(Action onComplete) override {
        Data->Reach("launch");
        Data->EndAnimation = std::move(onComplete);
    }
    void OnOrientationChanged() override { Data->Heard += "turn "; }
    void OnWidgetTerminationRequest(const JexoId& id) override {
        // A request may name another card, so the ids are compared.
        if (id == Data->JexoId) Hide();
    }
};

// The whole game with a finished picture on its screen, and sample modules in place of the real ones.
struct WinScreenFixture : ::testing::Test {
    // Members are destroyed in reverse order, so the game outlives the samples and the view
    // reference.
    std::unique_ptr<tests::GamePlayer> Player;
    std::optional<tests::WinSamples> Samples;
    Ref<WinScreenView> View;

    virtual void ReplaceMoreServices() {}
    void Start(const char* device = "phone", const std::map<std::string, int>& configuration = {}) {
        Player = std::make_unique<tests::GamePlayer>(
            tests::Player::Setup{.Scenario = "five-pictures", .Device = device, .Scale = 0.25f});
        // The values are set on a game that is already built, hence the restart. The samples are
        // put in after it, and before the picture is opened.
        for (const auto& [key, value] : configuration) Player->GetScenario().Configuration[key] = value;
        if (!configuration.empty()) Player->Restart();
        Player->WaitForScreen("gallery_screen");
        Samples.emplace();
        ReplaceMoreServices();
        tests::OpenFinishedLevel(*Player, 1);
    }
    void Open(levels::LevelType type = levels::LevelType::Progression, bool isFirstComplete = true,
              std::shared_ptr<events::EventWinScreenData> colors = nullptr) {
        View = &tests::OpenWinScreen(type, isFirstComplete, std::move(colors));
    }
    Node& Part(const char* path) { return *Ref(View->GetNode()->Find(path)); }
    ScrollView& Scroll() { return *Part("Safe").Get<ScrollView>(); }

    static tests::CardPair MakeCard(JexoId id) {
        std::shared_ptr<Node> node = Node::Make("Scripted");
        node->Add<Rectangle>();
        node->Add<CanvasGroup>();
        // Gives the card the height that the column's layout reserves for it.
        node->Add<LayoutElement>()->SetPreferredHeight(100);
        node->Add<ScriptedCard>();
        return std::make_shared<ui::cards::JexoWidgetDataPair>(std::make_shared<Template>(node),
                                                               std::make_shared<ScriptedCard::Script>(id));
    }
    // The live events offer one more card.
    ScriptedCard::Script& Offer(uint32_t subsystemId = 1) {
        // The index makes each id unique: the first offer is (7, 1, 0), the second (7, 1, 1).
        // Terminate relies on this. The returned reference survives later offers, since the vector
        // holds shared pointers and the script itself does not move.
        auto& cards = Samples->Events->Cards;
        cards.push_back(MakeCard(JexoId(7, subsystemId, static_cast<uint32_t>(cards.size()))));
        return static_cast<ScriptedCard::Script&>(*cards.back()->Data);
    }
};

}  // namespace vellicor::screens
