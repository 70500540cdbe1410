/*
 * Checks that DeliveredOrders reads the order list out of an older record, keeps it through later
 * writes and drops the oldest entries when it is full.
 */
#include "savedata/player/DeliveredOrders.h"

#include "savedata/records/IapEconomyDataContainer.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::savedata {
namespace {

// As older versions kept the wallet's last deal.
struct OldJournal {
    IapEconomyDataContainer Record;
    int HintsBefore = 3;
    std::vector<std::string> DeliveredOrders{"order-1"};

    static void Describe(auto& fields) {
        fields.template Class<OldJournal>(ClassId(1), ContainerId(1));
        fields("Record", &OldJournal::Record, At(0));
        fields("HintsBefore", &OldJournal::HintsBefore, At(1));
        // The list stands at position 3, the same number that DeliveredOrders gets as its template
        // argument; the two have to agree.
        fields("DeliveredOrders", &OldJournal::DeliveredOrders, At(3));
    }
};

struct DeliveredOrdersTest : SaveDataTest {};

TEST_F(DeliveredOrdersTest, KnowsTheLastOnesAlsoFromOlderFiles) {
    Storage->CreateWrapper<storage::LazyDataWrapper<OldJournal>>("orders")->Write();
    Restart();
    // An empty order id must leave no entry, and must not cost the older record its order-1.
    DeliveredOrders<3>(*Storage, "orders").Add("");
    Restart();
    DeliveredOrders<3> orders(*Storage, "orders");
    EXPECT_TRUE(orders.Contains("order-1"));
    EXPECT_FALSE(orders.Contains(""));
    // With order-1 these are 33 orders. The last 32 are kept, so order-1 falls out and order-2 is
    // the oldest left.
    for (int i = 2; i <= 33; ++i) orders.Add("order-" + std::to_string(i));
    EXPECT_FALSE(orders.Contains("order-1"));
    EXPECT_TRUE(orders.Contains("order-2"));
    EXPECT_TRUE(orders.Contains("order-33"));
}

}  // namespace
}  // namespace vellicor::savedata
