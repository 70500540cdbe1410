/*
 * Checks the shipped game screen from the side of the code that plugs into it: references that
 * must be filled, objects that are made on demand, touches that are passed on, and modifiers and
 * win handlers that are called in order. Each test calls Start before Open. Modifiers and handlers
 * are added between the two, optional objects after Open but before they are first asked for. The
 * last test plays a level to its end and compares the calls it has noted with the expected list.
 */
#include <gmock/gmock.h>

#include <set>

#include "app/features/OptionalObjectsProvider.h"
#include "app/navigation/SceneHelper.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/win/GroupWinCallbackResolver.h"
#include "game/win/WinHandlerDefault.h"
#include "savedata/player/PlayerData.h"
#include "tests/game/window/ShippedScreenTest.h"
#include "tests/support/Fields.h"

// What variants, the economy and the retention features rely on in the shipped game screen.
namespace vellicor::game {
namespace {

using app::OptionalObjectType;

struct GameScreenPlacesTest : ShippedScreenTest {
    GameWindowViewAbObjects& Objects() { return *Screen().AbObjectsContainer(); }

    // Lets a template of the kit stand in for a feature's object.
    static void Supply(OptionalObjectType type, const char* name) {
        auto provider = ProjectContext::GetInstance<app::OptionalObjectsProvider>();
        // The list is reached by the name of the field, so the two must be kept in step.
        auto& objects = tests::FieldOf<std::vector<app::OptionalObjectData>>(provider.Get(), "objects");
        // Put in front, so that a search from the start meets this entry before a shipped one of
        // the same type.
        objects.insert(objects.begin(), {type, AssetLink<Template>(name)});
    }

    // Returns "Class.field" for each reference, or list of references, that is empty in the screen's own components.
    std::set<std::string> EmptyPlaces() {
        // As a set it names a field once, however many components leave it empty.
        std::set<std::string> empty;
        for (Component* component : Screen().GetNode()->GetAllInChildren<Component>(true)) {
            const ClassInfo& type = *component->Type().Class;
            // Components of other modules may leave fields empty, so only classes of the game are
            // looked at.
            if (!type.fullName.starts_with("game::")) continue;
            for (const Field& field : type.ownFields) {
                const ValueType& value = field.type();
                const void* place = field.In(type.fromObject(component));
                const bool isList = value.kind == ValueKind::List && value.element().kind == ValueKind::Reference;
                // A list is empty when it has no elements; an empty reference inside a longer list
                // isn't noticed. Fields that are neither references nor lists of references are
                // never reported.
                if (isList ? value.count(place) == 0 : value.kind == ValueKind::Reference && !value.object(place))
                    empty.insert(type.name + "." + field.name);
            }
        }
        return empty;
    }
};

TEST_F(GameScreenPlacesTest, TheShippedTemplatesFillEveryPlace) {
    Start();
    Open(1);
    // Only the bars and screens of variants have these.
    EXPECT_THAT(EmptyPlaces(), testing::IsSubsetOf({"GameNavBar.button", "GameNavBar.expandLayout", "HintView.button",
                                                    "HintView.expander", "GameWindowNavBarsController.localNavBar"}));
    auto* progress = Screen().GetInChildren<GameWindowProgressController>();
    Player->Seconds(5);
    for (int index : {1, 2}) {
        // No piece has been placed yet, so whichever text is selected must read 0 of the total.
        progress->SelectProgressText(index);
        progress->UpdatePiecesCount();
        EXPECT_TRUE(Player->TryFind("0/" + std::to_string(Window->GetLevel().GetLevelData()->TotalPiecesCount())));
        Player->Keep("screen-counter-" + std::to_string(index));
    }
}

TEST_F(GameScreenPlacesTest, ObjectsOfVariantsAppearInTheirPlaces) {
    for (const char* device : {"phone", "tablet"}) {
        SCOPED_TRACE(device);
        Start(device);
        ProjectContext::GetInstance<savedata::PlayerData>()->SetBoosterValue(savedata::BoosterType::Hint, 0);
        Open(1);
        Player->Seconds(5);
        // The templates must be in place before the first request below, because the objects are
        // made from them at that moment.
        Supply(OptionalObjectType::SoftHintStage2Button, "ui/button");
        Supply(OptionalObjectType::ExtraLevelPresent, "ui/button-white");
        Supply(OptionalObjectType::SoftHintScrollEffect, "ui/progress");
        Supply(OptionalObjectType::SoftHintTip, "ui/button-white");
        // Brings a node's bounds into pixels, so that they can be compared with those from
        // PixelsOf.
        auto boundsOf = [](Node* node) { return InPixels(node->GetRectangle()->WorldBounds()); };

        Node* second = Objects().GetOrCreateStage2HintButton();
        ASSERT_TRUE(second);
        // A second request returns the button that exists and doesn't make another.
        EXPECT_EQ(Objects().GetOrCreateStage2HintButton(), second);
        // The button starts hidden and waits for SetStage2HintButtonVisible.
        EXPECT_FALSE(second->Active());
        Objects().SetStage2HintButtonVisible(true);
        Node* effect = Objects().GetOrCreateScrollEffect();
        Node* present = Objects().GetOrCreatePresentButton(DeckType::Default);
        ASSERT_TRUE(effect && present);
        Player->Frames(2);
        EXPECT_NEAR(boundsOf(effect).Center().y, PixelsOf("Deck/Strip").Center().y, 1);
        // Pixels are counted upwards, so the lower edge of the button lies above the upper edge of
        // the panel.
        EXPECT_GT(boundsOf(second).y, PixelsOf("Deck/Panel").MaxY());
        int clicks = 0;
        second->Get<Button>()->Clicked.AddCall(second, [&] { ++clicks; });
        Player->Tap(Player->Place(second));
        EXPECT_EQ(clicks, 1);
        Player->Keep(std::string("screen-objects-") + device);

        // The fade takes the touches, except from what the spotlight lifts above it.
        Node* tip = Objects().CreateSoftHintTip();
        ASSERT_TRUE(tip);
        EXPECT_FALSE(tip->Active());
        Objects().GameWindowFade()->GetNode()->SetActive(true);
        Player->Frame();
        // The button is still in its place, but the fade lies over it, so the number of clicks
        // stays at 1.
        Player->Tap(Player->Place(second));
        EXPECT_EQ(clicks, 1);
        // The same tap counts again once the spotlight has the button. The place of the hint
        // button is grabbed too, so the spotlight has to hold two things at once.
        Objects().FadeSpotlight()->Grab(second->GetRectangle());
        Objects().FadeSpotlight()->Grab(Objects().HintButtonPosition());
        Player->Frame();
        Player->Tap(Player->Place(second));
        EXPECT_EQ(clicks, 2);
        Player->Keep(std::string("screen-fade-") + device);
    }
}

TEST_F(GameScreenPlacesTest, VariantsHearTouchesAndCanLockTheHintButton) {
    Start();
    Open(1);
    std::vector<Vec2> taps;
    int releases = 0;
    Objects().ScreenTapped.AddCall(&Screen(), [&](Vec2 place) { taps.push_back(place); });
    Objects().ScreenReleased.AddCall(&Screen(), [&] { ++releases; });
    Player->Tap(Vec2{40, 900});
    // One tap must be heard once as a touch, with its place, and once as a release.
    EXPECT_EQ(taps, (std::vector<Vec2>{{40, 900}}));
    EXPECT_EQ(releases, 1);

    // Unlocking is checked after locking, so a button that stayed locked would be noticed.
    for (bool isLocked : {true, false}) {
        Screen().Deck()->HintLockAnimationPlaying(isLocked);
        EXPECT_NE(Screen().HintView()->Get<Button>()->IsInteractable(), isLocked);
    }
}

using Diary = std::vector<std::string>;

// Notes each callback with a short text; the list of expected calls is built from the same words.
struct DiaryModifier : GameplayModifierBase {
    explicit DiaryModifier(Diary& diary) : Said(diary) {}
    void OnInitialize() override { Said.push_back("initialize"); }
    void Subscribe() override { Said.push_back("subscribe"); }
    void UnSubscribe() override { Said.push_back("unsubscribe"); }
    void OnStartGroupChange() override { Said.push_back("stage ends"); }
    void OnFinishGroupChange() override { Said.push_back("stage has ended"); }
    void OnUnInitialize() override { Said.push_back("uninitialize"); }
    // Refers to the list of the test, which must live as long as the game can still call this
    // modifier.
    Diary& Said;
};

// Builds on the default handler, so the level ends in the usual way while two of the steps are
// noted.
struct DiaryWinHandler : WinHandlerDefault {
    explicit DiaryWinHandler(Diary& diary)
        : WinHandlerDefault(std::make_shared<DefaultGameWinAnimation>()), Said(diary) {}
    void OnFadeUi() override { Said.push_back("screen fades"); }
    void OpenWinScreen() override {
        Said.push_back("win screen");
        // Without this call the step would be noted, but the default way of opening the win screen
        // would be skipped.
        WinHandlerDefault::OpenWinScreen();
    }
    Diary& Said;
};

TEST_F(GameScreenPlacesTest, AModifierAndAWinHandlerFollowALevelFromStartToEnd) {
    Diary diary;
    Start();
    // Added before the level opens, because the first callback, initialize, comes even before the
    // level's start is announced.
    ProjectContext::GetInstance<GameplayModifiersProvider>()->AddModifier(std::make_shared<PredefinedCondition>(true),
                                                                          std::make_shared<DiaryModifier>(diary));
    auto handlers = ProjectContext::GetInstance<GroupWinCallbackResolver>();
    // The highest active handler is chosen, so 200 has to be above any other that is active at
    // this level.
    handlers->AddWinHandler(200, std::make_shared<DiaryWinHandler>(diary));
    auto events = ProjectContext::GetInstance<VellicorGameEvents>();
    Diary counts;
    const auto count = [&](const char* event) {
        // The name is captured by value, because the returned call is used long after this
        // parameter has gone. The rest is captured by reference and lives in the test or its
        // fixture.
        return [&, event](DraggablePiece*) {
            // The first piece fills the four entries, and later pieces are ignored. The number is
            // how many pieces the level's data has as matched at that moment.
            if (counts.size() < 4) counts.push_back(event + std::to_string(Level->Data->IdsOfMatchedPieces().size()));
        };
    };
    events->OnLevelStarted.AddCall(events.Get(), [&](levels::LevelModel*) { diary.push_back("level starts"); });
    const auto pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    pieceEvents->PieceMatched.AddCall(events.Get(), count("board match "));
    pieceEvents->PiecePreMatched.AddCall(events.Get(), count("board pre-match "));
    events->OnMatchPiece.AddCall(events.Get(), count("match "));
    events->OnPreMatchPiece.AddCall(events.Get(), count("pre-match "));

    Open(1);
    Diary expected{"initialize", "level starts", "subscribe"};
    while (Stages().LevelGroupsCount() > 0) {
        Player->Seconds(6);
        // Read before the stage is placed, since the wait below needs the number from before the
        // change.
        const int stages = Stages().LevelGroupsCount();
        PlaceStage();
        Player->WaitUntil("the stage's end", [&] { return Stages().LevelGroupsCount() < stages; });
        expected.insert(expected.end(), {"stage ends", "stage has ended"});
    }
    // The modifier is unsubscribed only after the win screen, so this entry marks the end of the
    // level's part of the diary.
    Player->WaitUntil("the win screen", [&] { return diary.back() == "unsubscribe"; }, 1500);
    // Leaving the scene is what brings the last entry, uninitialize.
    app::SceneHelper::LoadScene(app::ProjectScenes::Menu);
    Player->Frames(3);
    expected.insert(expected.end(), {"screen fades", "win screen", "unsubscribe", "uninitialize"});
    EXPECT_EQ(diary, expected);
    // The data changes between the two pairs: the pre-match events still see 0 matched pieces, the
    // match events see 1. In each pair the board's event comes second, although it was subscribed
    // to first.
    EXPECT_EQ(counts, (Diary{"pre-match 0", "board pre-match 0", "match 1", "board match 1"}));
    Player = nullptr;  // before the diary
}

}  // namespace
}  // namespace vellicor::game
