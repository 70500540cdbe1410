/*
 * Builds the menu's controls and works them as a finger would, then checks their values and the
 * callbacks they make. The fixture puts an empty fast menu into the bare host. A test fills it,
 * taps or drags by node name, and often waits before it checks, since a roll or list may go on
 * moving after the finger has left.
 */
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/widgets/PirkLongText.h"
#include "devtools/menu/widgets/PirkPickers.h"
#include "devtools/menu/widgets/PirkScrollView.h"
#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/Clock.h"
#include "engine/text/Utf8.h"
#include "engine/ui/TouchArea.h"
#include "tests/devtools/menu/DebugMenuFixture.h"

namespace vellicor::devtools {
namespace {

struct PirkWidgetsTest : DebugMenuFixture {
    PirkFastMenu* menu = nullptr;

    PirkWidgetsTest() {
        SwitchOnBare();
        menu = PirkUiTemplates::GetFastMenuInstance(Host().GetNode()->Find("Views"), "Menu");
    }
    template <class T>
    T* Add(const std::string& name) {
        return PirkUiTemplates::CreateItem<T>(menu->Content(), name);
    }
    PirkRoll& Roll(const std::string& name) { return *player.Find("Rolls/" + name)->Get<PirkRoll>(); }
    // A roll's items are 32 units high. Dragging up leads to greater values.
    void Turn(const std::string& roll, float items, int frames = 60) {
        const Vec2 middle = player.Place(Roll(roll).GetNode());
        player.Drag(middle, middle + Vec2{0, items * 32 * PixelsPerUnit()}, frames);
    }
};

TEST_F(PirkWidgetsTest, NeighbouringRowsFormOneGroup) {
    using enum SplitableSpriteType;
    for (const char* text : {"top", "middle", "bottom"}) menu->CreateButton(text);
    menu->CreateLabel("label");
    menu->CreateButton("after a label");
    // The final false keeps the toggle out of any group, and the label above has ended the first
    // one. That leaves three joined buttons and two single rows.
    menu->CreateToggle("apart", false, {}, false);
    std::vector<SplitableSpriteType> looks;
    for (const auto* row : menu->Content()->GetAllInChildren<PirkSplitable>()) looks.push_back(row->SpriteType());
    EXPECT_EQ(looks, (std::vector{Top, Middle, Bottom, Single, Single}));
}

TEST_F(PirkWidgetsTest, ControlsCallBackForChangesButNotForTheirFirstValue) {
    std::vector<std::string> calls;
    const auto note = [&](auto value) { calls.push_back(std::to_string(static_cast<int>(value))); };
    Toggle* toggle = menu->CreateToggle("Switch", true, note);
    // The empty name is skipped and not counted, so the list starts on Two, and tapping One
    // reports 1.
    menu->CreateDropdown("Choice", {"Zero", "", "One", "Two"}, 2, note);
    menu->CreateSlider("Amount", 10, 21, 12, note);
    EXPECT_TRUE(calls.empty());

    Tap("Rows/Switch");
    Tap("Rows/Choice");
    Tap("One");
    Tap("Amount/Slider");
    toggle->SetOn(true);
    EXPECT_TRUE(PirkUiExtensions::ToPirkToggleSwitch(toggle)->IsOn());
    PirkUiExtensions::ToPirkToggleSwitch(toggle)->SetInteractable(false);
    Tap("Rows/Switch");
    EXPECT_EQ(calls, (std::vector<std::string>{"0", "1", "15", "1"}));
}

TEST_F(PirkWidgetsTest, RefreshesInRealTimeAndOnlyWhileShown) {
    int refreshes = 0;
    App().GetClock().SetTimeScale(0);
    menu->StartRefresh([&] { ++refreshes; });
    player.Seconds(2.5);
    // The refreshes fall at about 0, 1 and 2 seconds, although the time scale is 0.
    EXPECT_EQ(refreshes, 3);
    menu->GetNode()->SetActive(false);
    player.Seconds(2);
    menu->GetNode()->SetActive(true);
    EXPECT_EQ(refreshes, 4);
}

TEST_F(PirkWidgetsTest, ANewHintStartsTheFadeAgain) {
    menu->ShowHint("first");
    player.Seconds(1.8);
    EXPECT_LT(CanvasGroup::AlphaOf(player.Find("Hint")), 0.8);
    // Without a fresh start the second hint would be 2.8 seconds into its life by the next check,
    // and already gone.
    menu->ShowHint("second");
    player.Seconds(1);
    EXPECT_GT(CanvasGroup::AlphaOf(player.Find("second")), 0.99);
    player.Seconds(1.1);
    EXPECT_EQ(player.TryFind("Hint"), nullptr);
}

TEST_F(PirkWidgetsTest, ANumberFieldValidatesAllButItsFirstValue) {
    auto* field = Add<PirkInputFieldWithButtons>("Number");
    // The first 50 is kept though it lies outside 0 to 9. Plus then gives 51, cut to 9, and Minus
    // gives 8. Text that is no number brings back the 8, and -4 is raised to 0.
    field->Initialize(50, [](int value) { return std::clamp(value, 0, 9); });
    EXPECT_EQ(field->Value(), 50);
    Tap("Number/Plus");
    Tap("Number/Minus");
    EXPECT_EQ(field->Value(), 8);
    Enter("Number/Field", "x");
    EXPECT_NE(player.TryFind("8"), nullptr);
    Enter("Number/Field", "-4");
    EXPECT_EQ(field->Value(), 0);
}

TEST_F(PirkWidgetsTest, TheColorPickerTakesDigitsAndTouches) {
    Color chosen = Clear;
    PirkColorPicker* picker = menu->CreateColorPicker("Tint", {1, 0, 0, 1}, [&](Color color) { chosen = color; });
    // The middle of the bar is cyan: no red, and green, blue and alpha add up to 3.
    Tap("HueBar");
    EXPECT_NEAR(chosen.r, 0, 0.02);
    EXPECT_NEAR(chosen.g + chosen.b + chosen.a, 3, 0.04);

    // Characters that are no hex digits drop out, digits after the eighth are cut, and short input
    // is filled with zeros: "f0#3" becomes F03 and then F0300000.
    for (const auto& [typed, shown] :
         {std::pair{"#12abXY", "#12AB0000"}, {"80c0ff409", "#80C0FF40"}, {"f0#3", "#F0300000"}}) {
        Enter("HEX", typed);
        EXPECT_NE(player.TryFind(shown), nullptr) << typed;
        EXPECT_EQ(chosen, picker->CurrentColor());
    }
}

TEST_F(PirkWidgetsTest, ARollWrapsAndRestsOnAWholeItem) {
    auto* button = Add<PirkButtonTime>("Time");
    button->SetTime({2024, 1, 1, 23, 10, 42});
    Tap("Rows/Time");
    int rests = 0;
    Roll("Hour").ChangeValueCallback = [&](int) { ++rests; };
    // 23 and 2.2 items more come to rest on 25, which wraps to 1. The tap that follows lands 64 /
    // 32 = 2 items above the middle and leads back to 23.
    Turn("Hour", 2.2f);
    EXPECT_EQ(Roll("Hour").CurrentValue(), 1);
    player.Tap(player.Place(Roll("Hour").GetNode()) + Vec2{0, 64 * PixelsPerUnit()});
    player.Seconds(0.5);
    EXPECT_EQ(rests, 2);
    Tap("Done");
    EXPECT_EQ(button->Time(), DateTime(1, 1, 1, 23, 10, 42));

    Tap("Rows/Time");
    // Two frames make the drag a flick, so the roll goes on after the release. It must come to
    // rest exactly on an item, which leaves the strip at 0.
    Turn("Minute", 4, 2);
    const int released = Roll("Minute").CurrentValue();
    player.Seconds(0.5);
    EXPECT_NE(Roll("Minute").CurrentValue(), released);
    EXPECT_EQ(player.Find("Minute/Strip")->GetRectangle()->AnchoredPosition().y, 0);
}

TEST_F(PirkWidgetsTest, TheDatePickerNeverChoosesADayThatDoesNotExist) {
    auto* button = Add<PirkButtonDate>("Date");
    button->SetDate({2024, 3, 31});
    Tap("Rows/Date");
    // March turns to February 2024, a leap year, and 31 is cut to 29. The second tap on the row
    // closes the picker without taking the date.
    Turn("Month", -1.1f);
    EXPECT_EQ(Roll("Day").CurrentValue(), 29);
    Tap("Rows/Date");
    EXPECT_EQ(button->Date(), DateTime(2024, 3, 31));

    button->SetDate({2023, 2, 28});
    Tap("Rows/Date");
    // February 2023 has 28 days, so the day after 28 wraps to 1.
    Turn("Day", 1.1f);
    Tap("Done");
    EXPECT_EQ(button->Date(), DateTime(2023, 2, 1));

    button->SetDate({2023, 3, 31});
    Tap("Rows/Date");
    Roll("Month").SetCurrentValue(4);  // as in the middle of a glide
    // The day was 31 when the month jumped to April, so closing with true has to fit it to 30
    // days.
    button->HideDateChooser(true);
    EXPECT_EQ(button->Date(), DateTime(2023, 4, 30));
}

TEST_F(PirkWidgetsTest, TheScrollViewReusesAFewViews) {
    Node* node = menu->GetNode()->AddChild("List");
    node->Add<Rectangle>()->SetSize({200, 100});
    node->Add<TouchArea>();
    Node* item = node->AddChild();
    item->Add<Rectangle>()->SetHeight(20);
    item->SetActive(false);
    auto* list = node->Add<PirkScrollView>();
    for (const auto& [name, part] : {std::pair{"viewport", node}, {"item", item}}) {
        const Field& field = *ClassOf<PirkScrollView>().Find(name);
        field.type().setObject(field.In(list), part->GetRectangle());
    }
    int count = 0;
    std::vector<int> filled;
    list->CollectionCount = [&] { return count; };
    list->IndexChanged.AddCall(list, [&](Node*, int index) { filled.push_back(index); });
    list->AllCollectionChanged();
    EXPECT_TRUE(list->GetItems().empty());

    count = 1000;
    list->CollectionCountChanged();
    // At 20 units a row, the list of height 100 shows five rows. Scrolled by 45 it covers 45 to
    // 145, which touches rows 2 to 7, so by now rows 0 to 7 have been filled once each.
    list->Scroll(45);
    EXPECT_EQ(std::exchange(filled, {}), (std::vector{0, 1, 2, 3, 4, 5, 6, 7}));
    list->Scroll(1e9f);
    EXPECT_EQ(std::exchange(filled, {}), (std::vector{995, 996, 997, 998, 999}));
    player.Scroll(player.Place(node), 1);
    player.Frames(2);
    EXPECT_LT(std::exchange(filled, {}).at(0), 995);

    const Vec2 middle = player.Place(node);
    const Vec2 below = middle - Vec2{0, 40 * PixelsPerUnit()};
    for (const bool rests : {false, true}) {
        list->Scroll(-1e9f);
        player.Press(below);
        player.MoveTo(middle, 4);
        // Two seconds of rest use up the finger's speed, so the release no longer counts as a
        // flick.
        if (rests) player.Seconds(2);
        player.Release();
        filled.clear();
        player.Seconds(1);
        EXPECT_EQ(filled.empty(), rests) << "a flick goes on after the finger has left";
    }

    list->Scroll(-1e9f);
    filled.clear();
    list->SetInverse(true);
    EXPECT_EQ(filled.at(0), 999);
    count = 0;
    list->CollectionCountChanged();
    ASSERT_EQ(list->GetItems().size(), 1u);
    EXPECT_FALSE(list->GetItems()[0]->ActiveSelf());
}

TEST_F(PirkWidgetsTest, ALongTextIsSplitIntoBlocksAndCutOff) {
    menu->GetNode()->SetActive(false);
    Text* style = menu->CreateText("style");
    PirkLongText text(style);
    const auto blocksOf = [&](const std::u32string& characters) {
        text.SetText(EncodeUtf8(characters));
        std::vector<size_t> lengths;
        for (const Text* block : style->GetNode()->GetAllInChildren<Text>(true)) {
            if (block != style) lengths.push_back(DecodeUtf8(block->GetText()).size());
        }
        return lengths;
    };
    using Lengths = std::vector<size_t>;
    const std::u32string line = std::u32string(5000, U'a') + U" \n";
    const size_t mark = std::string_view(PirkLongText::TruncatedMark).size();
    // Four blocks of 12000 are kept from the 50000 characters. The mark follows, and its first
    // character still goes to the fourth block, which leaves mark - 1 for the last.
    EXPECT_EQ(blocksOf(std::u32string(50000, U'é')), (Lengths{12000, 12000, 12000, 12001, mark - 1}));
    // The full text is kept despite the cut: 50000 characters of two bytes each.
    EXPECT_EQ(text.FullText().size(), 100000u);
    EXPECT_EQ(blocksOf(std::u32string(30000, U'a')), (Lengths{12000, 12000, 6000}));
    // A line has 5000 + 2 characters. Three would pass 12000, so the first block ends after the
    // second line, at 10004.
    EXPECT_EQ(blocksOf(line + line + line), (Lengths{10004, 5002}));
    EXPECT_EQ(blocksOf(U""), Lengths{});
}

}  // namespace
}  // namespace vellicor::devtools
