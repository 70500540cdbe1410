/*
 * Checks the order of banners in a registry, the comparers that decide it, and the measures of the
 * row they form, with no carousel around them. The fixture makes holders from the holder template
 * and gives them just the data a comparison needs. A test then adds them to a registry, compares
 * them in pairs or attaches a layout to the registry.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/banners/JexoBannerHolder.h"
#include "ui/banners/LayoutApiMarkup.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui::banners {
namespace {

struct BannerOrderTest : testing::Test {
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    Node* screen = tests::AddWindows("ui/Popup")->GetNode();
    BannerHolderFactory factory{App().GetAssets().Get<Template>("ui/banners/holder")};

    BannerHolderPointer Holder(JexoId id, uint32_t startDate = 0, BannerState state = BannerState::None) {
        BannerHolderPointer holder = factory.GetBannerHolder(screen->GetRectangle(), {100, 100});
        holder->CreationData.BannerData = std::make_shared<BannerData>(false, id, startDate);
        holder->CreationData.BannerData->CurrentBannerState = state;
        return holder;
    }
    static std::vector<uint32_t> Systems(const BannersRegistry& registry) {
        std::vector<uint32_t> systems;
        for (const BannerHolderPointer& holder : registry.Order()) {
            // At this point the list holds only the holders before this one, so its size is this
            // holder's position.
            EXPECT_EQ(holder->Index, std::ssize(systems));
            systems.push_back(holder->CreationData.BannerData->JexoId.SystemId);
        }
        return systems;
    }
};

TEST_F(BannerOrderTest, PutsLaterStartsFirstAndANewcomerBehindTheFirstOfItsEquals) {
    BannersRegistry registry(std::make_shared<OrderComparer>());
    BannerHolderPointer second = Holder(JexoId(2), 100);
    // Equal starts go behind the first of their group: 1 alone, then 1 2, then 1 3 2. Banner 4
    // starts at 200, later than 100, and takes the front.
    for (const auto& holder : {Holder(JexoId(1), 100), second, Holder(JexoId(3), 100), Holder(JexoId(4), 200)}) {
        EXPECT_TRUE(registry.Add(holder));
    }
    EXPECT_EQ(Systems(registry), (std::vector<uint32_t>{4, 1, 3, 2}));
    EXPECT_FALSE(registry.Add(second));
    // Position 1 holds system 1, so removing it must close the gap in the indexes that Systems
    // checks.
    EXPECT_TRUE(registry.Remove(registry.Order()[1].get()));
    EXPECT_EQ(Systems(registry), (std::vector<uint32_t>{4, 3, 2}));

    // A holder that was destroyed unnoticed leaves with the next change.
    second->SelfRt()->GetNode()->Destroy();
    registry.Add(Holder(JexoId(5), 300));
    EXPECT_EQ(Systems(registry), (std::vector<uint32_t>{5, 4, 3}));
}

TEST_F(BannerOrderTest, TheGradualOrderAsksPriorityThenStateThenConditionsThenDates) {
    struct OddEventsAreLocked : Object, IEventUnlockConditions {
        bool IsEventUnlockConditionsReached(uint32_t, uint32_t eventId) override { return eventId % 2 == 0; }
    };
    auto conditions = std::make_shared<OddEventsAreLocked>();
    GradualOrderComparer comparer(
        {.IgnoredSystems = {7}, .IgnoredSubsystems = {}, .PrioritySystems = {8}, .PrioritySubsystems = {9}},
        conditions.get());
    using enum BannerState;
    struct Case {
        const char* why;
        BannerHolderPointer left, right;
    };
    // The left banner is to come first in each pair, often against what a later question would
    // say. In the first, subsystem 9 has priority although the other banner is locked and starts
    // later. In the fourth, the paused banner wins by its later date, because its state keeps the
    // other's unmet conditions from being asked.
    const Case cases[] = {
        {"priority", Holder(JexoId(1, 9, 2), 1), Holder(JexoId(1, 1, 1), 2, Locked)},
        {"two priorities: the date", Holder(JexoId(1, 9, 2), 2), Holder(JexoId(8, 1, 1), 1, Locked)},
        {"locked", Holder(JexoId(1, 1, 2), 1, Locked), Holder(JexoId(1, 1, 1), 2, Active)},
        {"any state skips the conditions", Holder(JexoId(1, 1, 2), 2, Paused), Holder(JexoId(1, 1, 1), 1)},
        {"unmet conditions", Holder(JexoId(1, 1, 1), 1), Holder(JexoId(1, 1, 2), 2)},
        {"ignored counts as met", Holder(JexoId(1, 1, 1), 1), Holder(JexoId(7, 1, 1), 2)},
        {"no data", factory.GetBannerHolder(screen->GetRectangle(), {}), Holder(JexoId(8), 2)},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(comparer.Compare(c.left.get(), c.right.get()), -1) << c.why;
        EXPECT_EQ(comparer.Compare(c.right.get(), c.left.get()), 1) << c.why;
    }
}

TEST_F(BannerOrderTest, TheRowFitsItsViewport) {
    struct Case {
        float viewport;
        int banners, onScreen;
        float width, padding, content, lastRightEdge;
    };
    // One banner is centred: (360 - 160) / 2 = 100. Otherwise the numbers add up with a gap of 8
    // between banners: five in 360 give 16 + 5 * 160 + 4 * 8 = 848 for the last right edge, and 16
    // more for the content, 864. When only one of two fits, the padding centres it again: (344 -
    // 160) / 2 = 92.
    const Case cases[] = {
        {360, 1, 2, 160, 100, 360, 260},
        {360, 5, 2, 160, 16, 864, 848},
        {344, 2, 1, 160, 92, 512, 420},  // two would fit with the small padding, which only narrow viewports get
        {120, 2, 1, 104, 8, 232, 224},   // narrower than one banner
    };
    auto settings = std::make_shared<DeviceSpecificBannersLayoutSettings>();
    tests::FieldOf<BannersLayoutSettings>(settings.get(), "phone").PreferredSize = {160, 100};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.viewport);
        auto* viewport = screen->AddChild()->Add<Rectangle>();
        viewport->SetWidth(c.viewport);
        BannersRegistry registry(std::make_shared<OrderComparer>());
        auto markup = std::make_shared<LayoutApiMarkup>();
        markup->Initialize(settings, registry, viewport);
        // The banners arrive after the layout was attached, so the measures below must follow
        // changes of the registry.
        for (int i = 0; i < c.banners; ++i) registry.Add(Holder(JexoId(1)));
        EXPECT_EQ(markup->MaxBannersOnScreen(), c.onScreen);
        EXPECT_EQ(markup->BannerSize(), (Vec2{c.width, 100}));
        EXPECT_FLOAT_EQ(markup->DynamicPadding(), c.padding);
        EXPECT_FLOAT_EQ(markup->ContentSize(), c.content);
        EXPECT_FLOAT_EQ(markup->GetRightCornerPosition(c.banners - 1), c.lastRightEdge);
    }
}

}  // namespace
}  // namespace vellicor::ui::banners
