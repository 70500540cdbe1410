/*
 * Checks how a vertical layout shares out its height when the children have priorities. Each case
 * builds a new column, rebuilds it at once without playing a frame and compares the first child's
 * top and the three heights.
 */
#include <gmock/gmock.h>

#include "engine/ui/Layout.h"
#include "screens/common/PrioritizedVerticalLayoutGroup.h"
#include "tests/engine/AppTest.h"

namespace vellicor::screens {
namespace {

struct PrioritizedLayoutTest : AppTest {
    // Three children of 10 to 30 units with the priorities 2, 1 and 1. Returns the first one's top, then the heights.
    std::vector<float> Arrange(float height, std::vector<float> flexible) {
        Node* column = Root()->AddChild();
        column->Add<Rectangle>()->SetSizeDelta({100, height});
        column->Add<PrioritizedVerticalLayoutGroup>()->SetChildAlignment(Alignment::LowerLeft);
        for (int i = 0; i < 3; ++i) {
            Node* child = column->AddChild();
            child->Add<Rectangle>();
            auto* element = child->Add<LayoutElement>();
            element->SetMinHeight(10);
            element->SetPreferredHeight(30);
            element->SetFlexibleHeight(flexible[i]);
            element->SetPriority(i == 0 ? 2 : 1);
        }
        App().GetLayout().RebuildNow(column);
        std::vector<float> result{-column->Child(0)->GetRectangle()->OffsetMax().y};
        for (const auto& child : column->Children()) {
            EXPECT_EQ(child->GetRectangle()->Size().x, 100);
            result.push_back(child->GetRectangle()->Size().y);
        }
        return result;
    }
};

// Minimums come first, even when 30 units do not fit into 20. Of 50, the spare 20 go to the first
// child; of 70, it takes 20 and the others share 20. Beyond the preferred 90, the spare 40 go to
// the highest priority that is flexible: all to the first child, or 10 and 30 by the weights 1 and
// 3. If no child is flexible they stay unused, and the column still starts at the top despite its
// lower alignment.
TEST_F(PrioritizedLayoutTest, HeightGoesToTheHighestPriorityFirst) {
    const struct {
        float Height;
        std::vector<float> Flexible, Expected;
    } cases[] = {
        {20, {0, 0, 0}, {0, 10, 10, 10}},  {50, {0, 0, 0}, {0, 30, 10, 10}},  {70, {0, 0, 0}, {0, 30, 20, 20}},
        {130, {1, 1, 3}, {0, 70, 30, 30}}, {130, {0, 1, 3}, {0, 30, 40, 60}}, {130, {0, 0, 0}, {0, 30, 30, 30}},
    };
    for (const auto& one : cases) EXPECT_EQ(Arrange(one.Height, one.Flexible), one.Expected) << one.Height;
}

}  // namespace
}  // namespace vellicor::screens
