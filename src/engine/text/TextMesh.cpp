/*
 * Turns a composed text into quads at the end of a mesh: first underlines and strikes, then
 * letters page by page, then inline pictures. AddText clears the visibility flags of the layout
 * and runs a short-lived MeshMaker over the composer's glyphs. Quads belong to the part begun
 * last, so Start has to come before the quads that need its texture. While letters and pictures
 * are added, the layout is told the first vertex and the colour of their characters.
 */
#include "engine/text/TextMesh.h"

#include "engine/Application.h"
#include "engine/drawing/Renderer.h"
#include "engine/text/Font.h"
#include "engine/text/FontFace.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/TextComposer.h"

namespace vellicor::engine {

namespace {

// Holds references to the mesh, the layout and the composer's text and style, so all of them must
// outlive it.
class MeshMaker {
public:
    MeshMaker(Mesh& mesh, const TextComposer& composer, TextLayout& layout, const Color& color)
        : _mesh(mesh), _text(composer.Source()), _style(composer.Style()), _layout(layout), _color(color) {}

    // Letters of one atlas page, or pictures of one texture, follow each other, so that each takes one part.
    void Run(const std::vector<TextComposer::Placed>& glyphs) {
        AddLines();
        // The count grows while the loop runs: the first pass looks at all letters and so learns
        // the highest page. With letters on pages 0 and 2 there are three passes, and the part
        // begun for page 1 stays empty until the next Start drops it.
        int pages = 1;
        for (int page = 0; page < pages; ++page) {
            Start(_atlas.Page(page), nullptr);
            for (const TextComposer::Placed& placed : glyphs) {
                if (!placed.Face) continue;
                const FontFace::Glyph& glyph = placed.Face->GlyphOf(placed.Number);
                pages = std::max(pages, glyph.Place.Page + 1);
                if (glyph.Place.Page == page) AddLetter(placed, glyph);
            }
        }
        for (const TextComposer::Placed& placed : glyphs) {
            if (!placed.Face) AddPicture(placed);
        }
    }

private:
    const RichText::Look& LookOf(int character) const {
        return _text.Looks[static_cast<size_t>(_text.Characters[static_cast<size_t>(character)].Style)];
    }

    // A look's own colour replaces that of the text, but opacities multiply: 0.5 for the text and
    // 0.5 for the look give 0.25. The look's opacity counts even where it has no colour of its
    // own.
    Color32 ColorOf(int character) const {
        const RichText::Look& look = LookOf(character);
        Color color = look.HasColor ? look.Colour : _color;
        color.a = _color.a * look.Colour.a;
        return color;
    }

    // Goes on with the last part if picture and material are the same. A last part that got no
    // triangles is removed first, as the new one would begin at the same index.
    void Start(const std::shared_ptr<Texture>& picture, std::shared_ptr<Material> material) {
        auto first = static_cast<uint32_t>(_mesh.Triangles.size());
        if (!_mesh.Parts.empty()) {
            MeshPart& last = _mesh.Parts.back();
            if (last.Picture == picture && last.DrawnWith == material) return;
            if (last.FirstIndex == first) _mesh.Parts.pop_back();
        }
        _mesh.Parts.push_back({first, picture, std::move(material)});
    }

    void AddQuad(int character, Area place, Area uv, Color32 colour, bool isBold, float slant, float baseline) {
        auto first = static_cast<int>(_mesh.Vertices.size());
        _mesh.AddQuad(place, uv, colour);
        for (int i = first; i < first + 4; ++i) {
            MeshVertex& vertex = _mesh.Vertices[static_cast<size_t>(i)];
            vertex.uv0.z = isBold ? 1 : 0;
            vertex.uv0.w = _style.Typeface->BoldStyle();
            // Slants by moving each corner in proportion to its height over the baseline. At a
            // slant of 0.2, a corner 10 above moves 2 to the right, one 5 below moves 1 to the
            // left, and the foot of the letter stays where it is.
            vertex.Position.x += (vertex.Position.y - baseline) * slant;
        }
        TextCharacter& shown = _layout.Characters[static_cast<size_t>(character)];
        // A character may have several glyphs; the first of them gives its vertex. This relies on
        // AddText having cleared IsVisible.
        if (!shown.IsVisible) shown.FirstVertex = first;
        shown.IsVisible = true;
        shown.Colour = colour;
    }

    void AddLetter(const TextComposer::Placed& placed, const FontFace::Glyph& glyph) {
        const RichText::Look& look = LookOf(placed.Character);
        Area place{placed.Origin.x + glyph.Box.x * placed.Size, placed.Origin.y + glyph.Box.y * placed.Size,
                   glyph.Box.width * placed.Size, glyph.Box.height * placed.Size};
        constexpr float italic = 0.2f;
        AddQuad(placed.Character, place, glyph.Place.uv, ColorOf(placed.Character), look.Bold, look.Italic ? italic : 0,
                placed.Origin.y);
    }

    void AddPicture(const TextComposer::Placed& placed) {
        const InlineSprites& sprites = *_style.Sprites;
        // A character whose picture is missing or destroyed gets no quad and so stays invisible in
        // the layout.
        if (placed.Number >= sprites.Glyphs.size()) return;
        const InlineSprites::Glyph& glyph = sprites.Glyphs[placed.Number];
        if (!glyph.Picture || glyph.Picture->IsDestroyed()) return;
        Start(glyph.Picture->GetTexture(),
              sprites.SpriteMaterial ? sprites.SpriteMaterial : App().GetRenderer().SpriteMaterial());
        const FontMetrics& metrics = _style.Typeface->Metrics();
        Vec2 size = glyph.Picture->PixelSize();
        // From picture pixels to the text's units, so that the full pixel height fills ascender to
        // descender. With 0.9 and -0.3, a glyph scale of 1, size 40 and 24 pixels, this is 1.2 *
        // 40 / 24 = 2.
        float scale = (metrics.Ascender - metrics.Descender) * glyph.Scale * placed.Size / size.y;
        Vec2 corner = placed.Origin + glyph.Picture->Offset() * scale;
        Vec2 shown = glyph.Picture->Frame().Size() * scale;
        // Pictures keep their colours and take the text's opacity.
        AddQuad(placed.Character, {corner.x, corner.y, shown.x, shown.y}, glyph.Picture->FrameInTexture(),
                White.WithAlpha(_color.a), false, 0, 0);
    }

    // Under and through the letters, one for each run of them.
    void AddLines() {
        // Lines are drawn with the solid spot of the atlas, so they can share a part with the
        // letters if these begin on the same page.
        Start(_atlas.Page(_atlas.Solid().Page), nullptr);
        size_t count = _layout.Characters.size();
        for (bool through : {false, true}) {
            for (size_t from = 0; from < count;) {
                const TextCharacter& first = _layout.Characters[from];
                auto isLined = [&](size_t i) {
                    const RichText::Look& look = LookOf(static_cast<int>(i));
                    return _layout.Characters[i].Line == first.Line && (through ? look.Struck : look.Underlined);
                };
                size_t to = from;
                float left = first.Bounds.x, right = left;
                for (; to < count && isLined(to); ++to) {
                    if (through && _layout.Characters[to].Code == U' ') continue;  // a strike ends at the last letter
                    // Neighbours in the text may stand in either order on the line when it runs
                    // from the right, hence the smallest and largest edges, not the first and
                    // last.
                    left = std::min(left, _layout.Characters[to].Bounds.x);
                    right = std::max(right, _layout.Characters[to].Bounds.MaxX());
                }
                // A run of nothing but spaces leaves right equal to left when striking, and so
                // gets no line.
                if (to > from && first.Line >= 0 && right > left) {
                    AddLine(first, left, right, through, ColorOf(static_cast<int>(from)));
                }
                // Goes on after the run, or by one character if there was none, so the loop moves
                // forward either way.
                from = std::max(to, from + 1);
            }
        }
    }

    void AddLine(const TextCharacter& first, float left, float right, bool through, Color32 colour) {
        const FontMetrics& metrics = _style.Typeface->Metrics();
        // A font's own line is thinner than a pixel in small text, and can then fall between two rows of them.
        constexpr float LeastStrikeThickness = 0.09f;
        float thickness = std::max(metrics.UnderlineThickness, through ? LeastStrikeThickness : 0) * first.Size;
        float y = first.Baseline + (through ? metrics.StrikePosition : metrics.UnderlinePosition) * first.Size;
        // Goes to the mesh directly, not through this class's AddQuad, so that a line doesn't
        // become the first vertex of a character or make a space visible.
        _mesh.AddQuad({left, y - thickness / 2, right - left, thickness}, _atlas.Solid().uv, colour);
    }

    Mesh& _mesh;
    const RichText& _text;
    const TextStyle& _style;
    TextLayout& _layout;
    Color _color;
    GlyphAtlas& _atlas = App().Shared<GlyphAtlas>();
};

}  // namespace

void AddText(Mesh& mesh, const TextComposer& composer, TextLayout& layout, const Color& color) {
    // Without lines nothing is touched, not even the visibility flags.
    if (layout.Lines.empty()) return;
    for (TextCharacter& character : layout.Characters) character.IsVisible = false;
    MeshMaker(mesh, composer, layout, color).Run(composer.Glyphs());
}

}  // namespace vellicor::engine
