/*
 * Plays random changes and random input against a small user interface, and checks after each
 * frame that the picture and places the engine kept equal those it makes once everything is marked
 * dirty. Act changes the tree of nodes, Disturb posts window events, Frame lets the engine work
 * and Check compares, in that order. The choices come from one seeded generator, so a roll added
 * or removed changes what follows it under the same seed. Differences and log messages gather in
 * one list, which ends the run and is reported with the seed.
 */
#include <SDL_keycode.h>

#include <random>

#include "engine/Log.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/RoundedCorners.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TwoColorGradient.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/Files.h"
#include "tests/support/Picture.h"

namespace vellicor::engine {
namespace {

// Windows that nobody would build, played by two fingers that know no rest while the screen changes. What is kept from
// frame to frame must be what would be made from scratch.
class RandomInterface : public InterfaceTest {
protected:
    RandomInterface() { drawsEveryFrame = true; }

    std::mt19937 dice;
    std::vector<std::string> problems;
    std::shared_ptr<Font> font;
    std::vector<std::shared_ptr<Sprite>> pictures;
    // Set by LoseAssets and cleared by the next Check that gets as far as drawing.
    bool hasLost = false;

    // Gives 0 to sides - 1. Sides must be above zero, as it is the divisor.
    int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }
    // Moves in thousandths of the range with both ends included: a roll of 250 in Some(-80, 80)
    // gives -40.
    float Some(float from, float to) { return Lerp(from, to, static_cast<float>(Roll(1001)) / 1000); }
    // The list must not be empty. The result refers into the list, which lets LoseAssets replace
    // an entry through it.
    template <class T>
    T& One(std::vector<T>& list) {
        return list[static_cast<size_t>(Roll(static_cast<int>(list.size())))];
    }

    // Goes depth first, a parent before its children. A destroyed node that still hangs in the
    // tree is passed over with everything below it. The node it starts from is not added, so Act
    // never picks the screen itself.
    static void Collect(Node* node, std::vector<Node*>& nodes) {
        for (const auto& child : node->Children()) {
            if (child->IsDestroyed()) continue;
            nodes.push_back(child.get());
            Collect(child.get(), nodes);
        }
    }
    std::vector<Node*> Nodes() const {
        std::vector<Node*> nodes;
        Collect(Screen(), nodes);
        return nodes;
    }

    // Each node gets up to three children until depth runs out, so depth 3 makes at most 1 + 3 + 9
    // + 27 = 40 nodes and depth 1 at most 4. Furnish runs before these children are built, so the
    // parts that need a child must wait for a later Furnish from Act.
    Node* Build(Node* parent, int depth) {
        Node* node = AddBox(parent, {Some(-80, 80), Some(-150, 150)}, {Some(20, 200), Some(20, 200)},
                            "n" + std::to_string(Roll(1000)));
        if (Roll(4) == 0) node->GetRectangle()->Stretch(Some(0, 10));
        node->GetRectangle()->SetPivot({Some(0, 1), Some(0, 1)});
        Furnish(node);
        for (int i = depth > 0 ? Roll(4) : 0; i > 0; --i) Build(node, depth - 1);
        return node;
    }

    void Furnish(Node* node) {
        Color color{Some(0, 1), Some(0, 1), Some(0, 1), Some(0.5f, 1)};
        // A node that can already be drawn keeps its look: 9 has no case and falls to the default,
        // as does a roll of 8.
        int look = node->Get<Drawable>() ? 9 : Roll(9);
        switch (look) {
            case 0:
                node->Add<Image>()->SetColor(color);
                break;
            case 1:
            case 2:
                node->Add<Image>()->SetSprite(One(pictures));
                node->Get<Image>()->SetType(static_cast<ImageType>(Roll(4)));
                node->Get<Image>()->SetFillAmount(Some(0, 1));
                break;
            case 3:
            case 4:
                node->Add<Text>()->SetFont(font);
                node->Get<Text>()->SetText("some words and more of them");
                node->Get<Text>()->SetFontSize(20);
                break;
            case 5:
                node->Add<TouchArea>();
                break;
            case 6:
                node->Add<SpriteRenderer>()->SetSprite(One(pictures));
                node->Get<SpriteRenderer>()->SetMaskInteraction(static_cast<MaskInteraction>(Roll(3)));
                break;
            case 7:
                node->Add<SpriteMask>()->SetSprite(One(pictures));
                break;
            default:
                break;
        }
        // Rolls of 18 and 19 add nothing. A node may be furnished many times, so parts are fetched
        // if present or guarded by a check; TextInput, Toggle, Button and Slider are added only
        // where no Selectable is yet.
        switch (Roll(20)) {
            case 14:
                node->GetOrAdd<RoundedCorners>()->SetRadius(Some(0, 40));
                break;
            case 15:
                node->GetOrAdd<TwoColorGradient>()->Color2 = color;
                node->Get<TwoColorGradient>()->ManualUpdate();
                break;
            case 16:
                if (node->Get<Text>() && !node->Get<Selectable>()) node->Add<TextInput>()->SetLabel(node->Get<Text>());
                break;
            case 17:
                if (!node->Get<Selectable>()) node->Add<Toggle>()->SetMark(node->GetInChildren<Graphic>());
                break;
            case 0:
                if (MayArrange(node)) node->Add<HorizontalLayout>()->SetControl(Roll(2), Roll(2));
                break;
            case 1:
                if (MayArrange(node)) node->Add<VerticalLayout>()->SetExpand(Roll(2), Roll(2));
                break;
            case 2:
                if (MayArrange(node)) node->Add<GridLayout>()->SetCellSize({Some(10, 60), Some(10, 60)});
                break;
            case 3:
                if (!node->Get<AspectFitter>())
                    node->GetOrAdd<ContentFitter>()->SetFit(static_cast<Fit>(Roll(3)), static_cast<Fit>(Roll(3)));
                break;
            case 4:
                node->GetOrAdd<CanvasGroup>()->SetAlpha(Some(0, 1));
                break;
            case 5:
                node->GetOrAdd<RectangleMask>();
                break;
            case 6:
                node->GetOrAdd<Mask>();
                break;
            case 7:
                node->GetOrAdd<Canvas>()->SetOverrideSorting(Roll(2));
                node->Get<Canvas>()->SetSortingOrder(Roll(4) - 1);
                break;
            case 8:
            case 9:
                if (node->Get<Selectable>()) break;
                // A click runs Act in the midst of the engine's input handling, so the button's
                // own node may be moved or destroyed while its click is still being told.
                node->Add<Button>()->Clicked.AddCall(node, [this] { Act(); });
                break;
            case 10:
                // The count is asked first, because Child(0) needs a child. That child's parent is
                // this node, so IsArranged tells here whether the node itself holds a layout
                // group, which would move the handle as well.
                if (node->Get<Selectable>() || !node->ChildCount() || IsArranged(node->Child(0))) break;
                node->Add<Slider>()->SetHandle(node->Child(0)->GetRectangle());
                break;
            case 11:
            case 12:
                if (!node->ChildCount() || IsArranged(node->Child(0))) break;
                node->GetOrAdd<ScrollView>()->SetContent(node->Child(0)->GetRectangle());
                node->Get<ScrollView>()->SetDirections(Roll(2), Roll(2));
                node->Get<ScrollView>()->SetMovement(static_cast<ScrollMovement>(Roll(3)));
                break;
            case 13:
                node->GetOrAdd<LayoutElement>()->SetPreferredWidth(Some(0, 100));
                break;
        }
    }

    // Nothing else moves what a group arranges.
    static bool IsArranged(const Node* node) { return node->Parent()->Get<LayoutGroup>(); }
    // Not a mere question: before it agrees it stops the tweens of the children, which would
    // otherwise go on moving what the new group arranges. Nodes with a scroll view or slider are
    // refused, because those move a child themselves.
    static bool MayArrange(const Node* node) {
        if (node->Get<LayoutGroup>() || node->Get<ScrollView>() || node->Get<Slider>()) return false;
        for (const auto& child : node->Children()) Tween::KillAll(child->GetRectangle());
        return true;
    }

    // Pictures and fonts are given back while they are shown.
    void LoseAssets() {
        // Held by reference, so that the new picture takes the lost one's place in the list and
        // later rolls do not hand out a destroyed sprite.
        std::shared_ptr<Sprite>& picture = One(pictures);
        Roll(2) ? picture->Destroy() : picture->DestroyWithTexture();
        picture = MakePicture();
        hasLost = true;
        // Only a roll of 0 goes on, so the font is lost in one of three cases.
        if (Roll(3)) return;
        font->Destroy();
        font = tests::LoadFont();
    }
    std::shared_ptr<Sprite> MakePicture() {
        std::vector<uint8_t> pixels;
        // A row is 16 pixels of 4 bytes, so i / 64 is the row. Every third row from 0 on gets
        // random bytes, alpha included, and the others are solid white: byte 70 lies in row 1 and
        // is 255, byte 200 lies in row 3 and is rolled.
        for (int i = 0; i < 16 * 16 * 4; ++i) pixels.push_back(static_cast<uint8_t>(i / 64 % 3 ? 255 : Roll(256)));
        return Sprite::Make(Texture::FromPixels(16, 16, pixels), {0, 0, 16, 16}, {0.5f, 0.5f}, 4, {4, 4, 4, 4});
    }

    // Makes one change per call. The pointers in the list hold only until something is destroyed,
    // so nothing may use them after the change is made.
    void Act() {
        std::vector<Node*> nodes = Nodes();
        // Fills the empty screen at first and again when destruction has thinned it out. Past this
        // point the list has at least ten nodes, as One needs.
        if (nodes.size() < 10) {
            Build(Screen(), 3);
            return;
        }
        Node *node = One(nodes), *other = One(nodes);
        switch (Roll(23)) {
            case 0:
                if (nodes.size() < 60) Build(node, 1);
                break;
            case 1:
            case 2:
                node->SetActive(!node->ActiveSelf());
                break;
            case 3:
                // A node put below its own descendant would close the tree into a ring.
                if (other->IsInside(node)) break;
                // The new parent may be a layout group, and a tween still running would then move
                // the node against it.
                Tween::KillAll(node->GetRectangle());
                node->SetParent(other, Roll(2));
                break;
            case 4:
                // Asks for -1 to 2, so places outside the row of siblings are tried too.
                node->SetSiblingIndex(Roll(4) - 1);
                break;
            case 5:
                Roll(2) ? node->Destroy() : node->DestroyNow();
                break;
            case 6:
                Furnish(node);
                break;
            case 7: {
                // A copy of the list, whose shared pointers keep the component alive while it is
                // being destroyed.
                std::vector<std::shared_ptr<Component>> components = node->Components();
                Component* component = One(components).get();
                // The rectangle stays, since every node is placed and measured by it. Layout
                // groups stay too, since IsArranged and MayArrange go by their presence.
                if (component != node->GetRectangle() && !dynamic_cast<LayoutGroup*>(component))
                    Roll(2) ? component->Destroy() : component->SetEnabled(!component->Enabled());
                break;
            }
            case 8:
                node->GetRectangle()->SetSize({Some(10, 200), Some(10, 200)});
                break;
            case 9:
                // The width may be mirrored or shrink to nothing, and the depth is 0 or 1, so
                // transforms that cannot be inverted come up.
                node->SetScale({Some(-1.5, 1.5), 1, static_cast<float>(Roll(2))});
                break;
            case 10:
                node->SetEuler({0, 0, Some(0, 360)});
                break;
            case 11:
                if (!IsArranged(node)) Tween::AnchoredTo(node, {Some(-100, 100), Some(-100, 100)}, Some(0, 0.2f));
                break;
            case 12:
                if (auto* graphic = node->Get<Graphic>()) Tween::FadeTo(graphic, Some(0, 1), Some(0, 0.2f));
                break;
            case 13:
                if (auto* group = node->Get<CanvasGroup>()) Tween::FadeTo(group, Some(0, 1), Some(0, 0.2f));
                break;
            case 14:
                if (auto* group = node->Get<CanvasGroup>()) group->SetInteractable(Roll(2));
                break;
            case 15:
                if (auto* text = node->Get<Text>())
                    text->SetText(Roll(2) ? "words" : "some more words of them and more");
                break;
            case 16:
                if (nodes.size() < 60) node->Copy(other);
                break;
            case 17:
                if (auto* view = node->Get<ScrollView>()) view->SetPosition({Some(0, 1), Some(0, 1)});
                break;
            case 18:
                node->GetRectangle()->SetPivotInPlace({Some(0, 1), Some(0, 1)});
                break;
            case 19:
                // A click on a button can lead back into Act through the call that Furnish added.
                app->GetInput().Click(node);
                break;
            case 20:
                LoseAssets();
                break;
            case 21:
                if (auto* drawable = node->Get<Drawable>()) drawable->OwnMaterial()->SetColor("_Color", {1, 0, 0, 1});
                break;
            case 22:
                // Only the copy is destroyed. The drawable must go on looking as it did with the
                // material it has.
                if (auto* drawable = node->Get<Drawable>()) drawable->MaterialInUse()->Copy()->Destroy();
                break;
        }
    }

    // What a player does to the device.
    void Disturb() {
        // Keeps to the upright 108 by 192 even after the window was resized, so some touches fall
        // outside a window that is 108 high.
        Vec2 place{Some(0, 108), Some(0, 192)};
        int finger = Roll(2);
        static constexpr int keys[] = {SDLK_LEFT,      SDLK_UP,     SDLK_DOWN,  SDLK_END,
                                       SDLK_BACKSPACE, SDLK_RETURN, SDLK_ESCAPE};
        // The events of a finger are rolled independently: it may move or lift without having
        // touched, or touch twice. Downs outnumber ups three to two, so fingers are often left
        // resting on the screen.
        switch (Roll(15)) {
            case 12:
                app->GetWindow().Post({.What = Kind::Text, .Text = Roll(2) ? "more " : "\u00e9\n"});
                break;
            case 13:
                app->GetWindow().Post({.What = Kind::Composition, .Text = Roll(2) ? "words" : ""});
                break;
            case 14:
                app->GetWindow().Post(
                    {.What = Kind::KeyDown, .Key = keys[Roll(7)], .Modifiers = Roll(2) * KMOD_LSHIFT});
                break;
            case 0:
            case 1:
            case 2:
                Post(Kind::TouchDown, place, finger);
                break;
            case 3:
            case 4:
            case 5:
            case 6:
                Post(Kind::TouchMoved, place, finger);
                break;
            case 7:
            case 8:
                Post(Kind::TouchUp, place, finger);
                break;
            case 9:
                app->GetWindow().Post({.What = Kind::Wheel, .X = place.x, .Y = place.y, .TurnY = Some(-3, 3)});
                break;
            case 10:
                if (Roll(4) == 0) app->GetWindow().Post({.What = Roll(2) ? Kind::FocusLost : Kind::FocusGained});
                break;
            case 11:
                if (Roll(4)) break;
                // A minimised window is always resized and not minimised again. Width and height
                // are rolled apart, so square windows occur as well.
                if (app->GetWindow().IsMinimised() || Roll(2)) {
                    app->GetWindow().Resize(Roll(2) ? 108 : 192, Roll(2) ? 192 : 108);
                } else {
                    app->GetWindow().Minimise();
                }
                break;
        }
    }

    // Writes a line per node in tree order: path, component names, then the bounds, or "off" for
    // an inactive node, whose bounds are not compared. Two decimals let tiny rounding differences
    // pass.
    std::string Places() const {
        std::string places;
        for (const Node* node : Nodes()) {
            Rectangle* rectangle = node->GetRectangle();
            Area area = rectangle->WorldBounds();
            char line[200];
            snprintf(line, sizeof line, " %.2f %.2f %.2f %.2f\n", area.x, area.y, area.width, area.height);
            places += node->Path();
            for (const auto& component : node->Components()) places += " " + component->Type().Class->name;
            places += node->Active() ? line : " off\n";
        }
        return places;
    }

    // No Frame runs in here, so two looks with only Refresh between them should show the same
    // picture.
    tests::Picture Look() {
        for (int i = 0; i < 2; ++i) app->GetRenderer().Draw();  // new letters are there in the second
        return tests::Picture::OfScreen(app->Device().Width, app->Device().Height);
    }

    void Compare(const std::string& one, const std::string& other, const std::string& what) {
        if (one == other) return;
        size_t at = static_cast<size_t>(std::ranges::mismatch(one, other).in1 - one.begin());
        // Both texts are equal up to the difference, so the start of the line found in one serves
        // for the other. Without an earlier line break rfind gives npos, and adding one wraps it
        // to 0, the start of the text.
        size_t line = one.rfind('\n', at) + 1;
        problems.push_back(what + ": " + one.substr(line, one.find('\n', at) - line) + " | " +
                           other.substr(line, other.find('\n', at) - line));
    }
    // A pixel counts when its red, green and blue differ by more than 100 together: 40 + 40 + 20
    // still passes, one more does not. Alpha is left out, and a single such pixel is a problem.
    void Compare(const tests::Picture& one, const tests::Picture& other, const std::string& what) {
        int different = 0;
        for (size_t i = 0; i < one.Pixels.size() && i < other.Pixels.size(); ++i) {
            auto a = one.Pixels[i], b = other.Pixels[i];
            different +=
                std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 100;  // edges may be a little softer
        }
        if (different) problems.push_back(what + ": " + std::to_string(different) + " pixels");
    }

    // Marks layout, geometry and drawing order as stale for every node, then runs the layout at
    // once. Places is up to date on return, while the geometry waits for the next drawing.
    void Refresh() {
        for (Node* node : Nodes()) {
            app->GetLayout().Mark(node);
            for (Drawable* drawable : node->GetAll<Drawable>()) drawable->MarkGeometryDirty();
        }
        app->GetRenderer().MarkOrderChanged();
        app->GetLayout().Run();
    }

    // The picture and the change count as the previous Check left them. The test empties the
    // picture for each seed, so nothing is compared with the seed before.
    tests::Picture last;
    uint64_t lastChanges = 0;

    // The order matters: places and picture must be taken before Refresh, which overwrites what
    // the engine had kept.
    void Check() {
        std::string places = Places();
        if (places.find("nan") != std::string::npos || places.find("inf") != std::string::npos) {
            // npos is the largest value, so the smaller of the two is the one that was found.
            size_t at = std::min(places.find("nan"), places.find("inf"));
            size_t line = places.rfind('\n', at) + 1;
            Compare(places.substr(line, places.find('\n', at) - line + 1), "\n", "no number");
        }
        // Nothing is drawn or compared while minimised. The flag, the last picture and its count
        // wait for the window to return.
        if (app->GetWindow().IsMinimised()) return;
        if (std::exchange(hasLost, false)) {  // what shows them may go on until it changes
            Look();
            Refresh();
            places = Places();
        }
        tests::Picture seen = Look();
        // When the count has not moved, the screen must look as it did. A turned window has
        // another width and cannot be compared pixel by pixel.
        if (app->Changes() == lastChanges && last.Width == seen.Width) Compare(last, seen, "a change was not told");
        Refresh();
        Compare(seen, Look(), "drawn otherwise from scratch");
        Compare(places, Places(), "arranged otherwise from scratch");
        // Taken after Refresh, and the count after that, so that the marks made here do not pass
        // for changes in the next frame.
        last = Look();
        lastChanges = app->Changes();
    }
};

TEST_F(RandomInterface, KeepsWhatWouldBeMadeFromScratch) {
    for (unsigned seed = 1; seed <= 4 && !HasFailure(); ++seed) {
        dice.seed(seed);
        problems.clear();
        last = {};
        Start({.Name = "small", .Model = "small", .Width = 108, .Height = 192, .Dpi = 42});
        font = tests::LoadFont();
        pictures = {MakePicture(), MakePicture(), MakePicture()};
        app->GetLog().SetQuiet(true);
        // Any message that reaches the listener, whatever its kind, is a problem and ends this
        // seed.
        app->GetLog().Listen(
            [&](const std::string& text, const std::string& trace, LogKind) { problems.push_back(text + trace); });
        for (int frame = 0; frame < 60 && problems.empty(); ++frame) {
            for (int i = Roll(4); i > 0; --i) Act();
            for (int i = Roll(3); i > 0; --i) Disturb();
            // Uneven steps let tweens, which last up to 0.2, end in the middle of a frame.
            Frame(Some(0.005, 0.05));
            Check();
        }
        for (const std::string& problem : problems) ADD_FAILURE() << "seed " << seed << ": " << problem;
    }
}

}  // namespace
}  // namespace vellicor::engine
