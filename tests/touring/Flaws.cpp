#include "tests/touring/Flaws.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cctype>

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/RawImage.h"
#include "engine/input/Handlers.h"
#include "engine/text/Text.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"
#include "presentation/themes/ThemedColor.h"
#include "tests/touring/Translation.h"

namespace vellicor::tests {

namespace {

constexpr float FaintestAlpha = 0.02f;

bool IsVisibleGraphic(const Graphic* graphic) {
    return graphic && graphic->IsActive() && graphic->Alpha() * graphic->FadedColor().a > FaintestAlpha;
}

// "win_screen_next"
bool LooksLikeKey(const std::string& text) {
    auto isOfKeys = [](unsigned char c) { return std::islower(c) || std::isdigit(c) || c == '_'; };
    return text.find('_') != text.npos && std::islower(static_cast<unsigned char>(text[0])) &&
           std::ranges::all_of(text, isOfKeys);
}

// "Level {0}", "{count} coins"
bool HasOpenMask(const std::string& text) {
    const size_t open = text.find('{');
    return open != text.npos && text.find('}', open) != text.npos;
}

std::string FlawOfWords(const Node& node) {
    if (!IsVisibleGraphic(node.Get<Text>())) return {};
    const std::string text = Player::ReadableText(node), key = TextKeyOf(node);
    if (LooksLikeKey(text) || HasOpenMask(text)) return fmt::format("'{}' is shown raw", text);
    if (node.Get<Text>()->GetText().empty() && !key.empty()) return fmt::format("the key {} has no text", key);
    // Windows are mirrored for Arabic, and their texts back again, which an animation of the scale can undo.
    if (const Vec3 scale = node.WorldScale(); scale.x * scale.y < 0) return fmt::format("'{}' is mirrored", text);
    if (IsLeftInEnglish(node)) return fmt::format("'{}' is left in English", text);
    return {};
}

std::string FlawOfTextBox(const Node& node) {
    const auto* text = node.Get<Text>();
    if (!IsVisibleGraphic(text) || text->GetText().empty() || !node.GetRectangle()) return {};
    const TextLayout& layout = text->Layout();
    const std::string words = Player::ReadableText(node);
    // An ellipsis is asked for where texts may be too long, such as names.
    if (layout.IsCut && text->Overflow() == TextOverflow::Truncate) return fmt::format("'{}' is cut off", words);
    // The room that a font keeps above the first line and below the last shows nothing, and Arabic has much of it.
    const float room = layout.Lines.empty() ? 0 : std::max(0.f, layout.Lines.front().Height - layout.FontSize);
    // A side of length 0 only anchors the text.
    const Vec2 box = node.GetRectangle()->Size();
    const bool isTooWide = box.x > 0 && layout.Size.x > box.x + 0.1f * layout.FontSize;
    const bool isTooHigh = box.y > 0 && layout.Size.y - room > box.y + 0.2f * layout.FontSize;
    if (!isTooWide && !isTooHigh) return {};
    return fmt::format("'{}' leaves its box: {:.0f} by {:.0f} in {:.0f} by {:.0f}", words, layout.Size.x, layout.Size.y,
                       box.x, box.y);
}

// An image without a sprite is a plain rectangle, which is meant when something gives it a colour or a shape.
bool IsMeantToBePlain(const Image& image) {
    if (image.PreservesAspect() || image.GetType() == ImageType::Sliced || image.GetType() == ImageType::Tiled) {
        return false;
    }
    const Node& node = *image.GetNode();
    return image.GetColor() != White || image.SharedMaterial() || node.Get<IMeshHook>() ||
           node.Get<presentation::ThemedColorBase>();
}

// A check is written the same way in every language.
bool ShowsCheck(const std::string& sprite) {
    constexpr std::array Checks = {"icons/check", "icons/check-small", "streak/day-full", "streak/star-full"};
    return std::ranges::count(Checks, sprite) > 0;
}

std::string FlawOfImage(const Node& node) {
    if (const auto* raw = node.Get<RawImage>(); IsVisibleGraphic(raw)) {
        if (!raw->GetTexture() && !raw->SharedMaterial()) return "its texture is missing";
    }
    const auto* image = node.Get<Image>();
    if (!IsVisibleGraphic(image)) return {};
    const std::shared_ptr<Sprite>& sprite = image->GetSprite();
    if (!sprite) return IsMeantToBePlain(*image) ? "" : "its sprite is missing";
    if (sprite->IsDestroyed() || sprite->GetTexture()->IsDestroyed()) return "its sprite is missing: it was unloaded";
    const Vec3 scale = node.WorldScale();
    return scale.x * scale.y < 0 && ShowsCheck(sprite->Name()) ? "its check is mirrored" : "";
}

// A touch area may reach a little over the edge, and a backdrop over both.
bool SticksOut(float low, float high, float screen) {
    const float slack = (high - low) / 5;
    return (low < -slack) != (high > screen + slack) && !(low <= 0 && high >= screen);
}

std::string FlawOfButton(Node& node, const Area& bounds, Vec2 screen) {
    const auto* button = node.Get<Selectable>();
    if (!button || !button->IsActive() || FindHandler<IDragHandler>(node.Parent())) return {};
    if (node.GetInParents<ScrollView>()) return {};  // a list that is locked for now
    const bool isOutside = SticksOut(bounds.x, bounds.MaxX(), screen.x) || SticksOut(bounds.y, bounds.MaxY(), screen.y);
    return isOutside ? "the button is outside the screen" : "";
}

}  // namespace

std::vector<std::string> FindFlaws(const Player& player) {
    std::vector<std::string> flaws;
    for (Node* node : player.Shown()) {
        const Vec3 scale = node->WorldScale();
        if (scale.x == 0 || scale.y == 0 || CanvasGroup::AlphaOf(node) <= FaintestAlpha) continue;
        const Area bounds = player.Bounds(node);
        const bool isOnScreen =
            bounds.width > 0 && bounds.height > 0 && bounds.Overlaps(Area::Of({}, player.ScreenSize()));
        for (const std::string& flaw : {FlawOfWords(*node), FlawOfTextBox(*node), isOnScreen ? FlawOfImage(*node) : "",
                                        FlawOfButton(*node, bounds, player.ScreenSize())}) {
            if (!flaw.empty()) flaws.push_back(node->Path() + ": " + flaw);
        }
    }
    return flaws;
}

}  // namespace vellicor::tests
