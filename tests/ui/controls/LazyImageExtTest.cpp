/*
 * A small bundle with a texture, a sprite and a template is written to a temporary folder and
 * loaded by a new app, to see that a LazyImageExt gives its image the named sprite and takes it
 * away again. The entries refer to each other by name: the template to "star", the sprite to
 * "stars".
 */
#include <filesystem>

#include "engine/Node.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/Packed.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/controls/LazyImageExt.h"

namespace vellicor::ui {
namespace {

struct LazyImageExtTest : AppTest {
    const tests::TemporaryFolder folder;
};

TEST_F(LazyImageExtTest, LoadsTheSpriteWithTheImageThatShowsIt) {
    BundleWriter shipped;
    // One pixel, hence four bytes.
    shipped.Add("Texture", "stars", "stars.png", PackedTexture{1, 1, false, {9, 9, 9, 255}}.Write());
    PackedSprite star;
    star.Texture = "stars";
    star.Frame = {0, 0, 1, 1};
    star.Size = {1, 1};
    shipped.Add("Sprite", "star", "star.png", star.Write());
    shipped.Add("Template", "card", "card.xml", "<Node><Image/><LazyImageExt sprite='star'/></Node>");
    shipped.Save(folder / "main.bundle");
    // The fixture's own app has to be gone before one that reads the new folder takes its place.
    app.reset();
    app = Make({.AssetsFolder = folder.Path()});
    // The component must be registered before the template is instantiated, since the card names
    // it as an element.
    App().GetAssets().Registry().Add<LazyImageExt>();

    auto card = app->GetAssets().Get<Template>("card");
    Node* shown = card->Instantiate(Root());
    ASSERT_TRUE(shown->Get<Image>()->GetSprite());
    EXPECT_EQ(shown->Get<Image>()->GetSprite()->Name(), "star");

    // Hiding empties the image but keeps the component able to find the sprite again for Show.
    shown->Get<LazyImageExt>()->Hide();
    EXPECT_FALSE(shown->Get<Image>()->GetSprite());
    shown->Get<LazyImageExt>()->Show();
    EXPECT_TRUE(shown->Get<Image>()->GetSprite());
}

}  // namespace
}  // namespace vellicor::ui
