/*
 * Checks that colliders are found by the area of their sprite, topmost first, and that they can be
 * asked about a touch which the interface is using as well. AddPiece builds a node with sprite and
 * collider, and the tests then query by world position.
 */
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/input/BoxCollider.h"
#include "engine/ui/ScrollView.h"
#include "tests/engine/ui/InterfaceFixture.h"

namespace vellicor::engine {
namespace {

struct BoxColliderTest : InterfaceTest {
    // A sprite of 2 by 1 units whose pivot is its lower left corner.
    BoxCollider* AddPiece(Vec2 place, int order) {
        Node* node = app->GetScenes().Root()->AddChild();
        node->SetPosition(place);
        auto* renderer = node->Add<SpriteRenderer>();
        auto texture = Texture::FromPixels(200, 100, std::vector<uint8_t>(200 * 100 * 4, 255));
        renderer->SetSprite(Sprite::Make(texture, {0, 0, 200, 100}, {0, 0}, 100));
        renderer->SetSortingOrder(order);
        return node->Add<BoxCollider>();
    }
};

TEST_F(BoxColliderTest, IsFoundWhereItsSpriteIsSeenTheTopmostFirst) {
    BoxCollider* low = AddPiece({0, 0}, 1);
    BoxCollider* high = AddPiece({1, 0}, 2);
    EXPECT_EQ(low->Bounds(), (Area{0, 0, 2, 1}));
    using Hits = std::vector<BoxCollider*>;
    low->Get<SpriteRenderer>()->FitRectangle();
    EXPECT_EQ(low->GetRectangle()->WorldBounds(), (Area{0, 0, 2, 1}));
    // The pieces cover x from 0 to 2 and from 1 to 3, so 1.5 lies in both and 0.5 in low alone.
    EXPECT_EQ(BoxCollider::AllAt({1.5f, 0.5f}), (Hits{high, low}));
    low->Get<SpriteRenderer>()->SetSortingOrder(3);
    EXPECT_EQ(BoxCollider::FirstAt({1.5f, 0.5f}), low);
    EXPECT_EQ(BoxCollider::AllAt({0.5f, 0.5f}), Hits{low});
    // The point is on the upper edge of both pieces, which doesn't belong to them.
    EXPECT_EQ(BoxCollider::FirstAt({2, 1}), nullptr);
    // Mirrors the piece about its pivot, the left edge, so that it covers x from -2 to 0. The zero
    // in z mustn't matter.
    low->GetNode()->SetScale({-1, 1, 0});
    EXPECT_EQ(BoxCollider::AllAt({-1.5f, 0.5f}), Hits{low});
    low->GetNode()->Destroy();
    EXPECT_EQ(BoxCollider::FirstAt({-1.5f, 0.5f}), nullptr);
}

// As the deck does: the touch that scrolls the list is read for the piece under it too.
TEST_F(BoxColliderTest, SharesATouchWithTheScrollViewAboveIt) {
    BoxCollider* piece = AddPiece({-1, -0.5f}, 0);
    auto* view = AddTarget(Screen(), {}, {300, 300})->Add<ScrollView>();
    view->SetContent(AddBox(view->GetNode(), {}, {1000, 300})->GetRectangle());
    Vec2 start = PixelOf(Screen());
    Press(start);
    const Input& input = app->GetInput();
    EXPECT_TRUE(input.PointerWentDown());
    EXPECT_EQ(BoxCollider::FirstAt(camera->ScreenToWorld(input.PointerPosition()).XY()), piece);
    Move(start + Vec2{100, 0});
    Move(start + Vec2{200, 0});
    EXPECT_EQ(input.FindTouch(0)->Position, start + Vec2(200, 0));
    EXPECT_TRUE(view->IsDragging());
    float before = view->Content()->AnchoredPosition().x;
    // Disabling the view in mid-drag ends its hold: the touch moves another 100 pixels and the
    // content stays where it was.
    view->SetEnabled(false);  // the piece was pulled out
    Move(start + Vec2{300, 0});
    EXPECT_EQ(view->Content()->AnchoredPosition().x, before);
    Release(start);
    EXPECT_TRUE(input.PointerWentUp());
}

}  // namespace
}  // namespace vellicor::engine
