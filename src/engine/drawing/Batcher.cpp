/*
 * Turns a drawing list into as few draw calls as the order of overlapping things allows. For one
 * pass, Draw measures the clips, makes pieces of the visible items and gathers pieces of the same
 * look into batches. Masks become pieces too, which change the stencil and show nothing. Submit
 * then copies the vertices of the batches in `_order` into shared buffers and draws them. Pieces
 * and looks point to meshes, transforms, materials and properties without owning them, so these
 * must stay in place until Draw returns.
 */
#include "engine/drawing/Batcher.h"

#include <GLES3/gl3.h>

#include <cstddef>
#include <span>

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ShaderSource.h"
#include "engine/drawing/SpriteMask.h"

namespace vellicor::engine {

namespace {

// Pieces in world space keep a pointer to this, so it has to outlive them.
const Transform3 Unmoved;

Color32 Times(Color32 a, Color32 b) {
    // Adding 127 rounds to the nearest value: 255 times 128 gives 32767 / 255, which is 128 again.
    auto channel = [](unsigned x, unsigned y) { return static_cast<uint8_t>((x * y + 127) / 255); };
    return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}

}  // namespace

Batcher::Batcher() = default;

Batcher::~Batcher() {
    // The buffers are made together with the array, at the first Submit that has something to
    // draw. Without it there is nothing to delete.
    if (!_array) return;
    glDeleteVertexArrays(1, &_array);
    for (GLuint buffer : {_vertexBuffer, _moreBuffer, _indexBuffer}) glDeleteBuffers(1, &buffer);
}

void Batcher::Draw(const DrawingList& list, const Pass& pass, Programs& programs, DrawingFigures& figures) {
    _pass = &pass;
    _white = Texture::White();
    _seen = {pass.Seen.x, pass.Seen.y, pass.Seen.MaxX(), pass.Seen.MaxY()};
    _pieces.clear();
    _batches.clear();
    _order.clear();
    _materials.clear();
    _properties.clear();
    _lineMarks.clear();
    _spriteMasks.clear();
    _openMask = -1;
    _root = nullptr;
    // Null stands for the world outside all canvases. AddItem asks again only when the root
    // changes, so the answer for null must be ready before the first item.
    _isRootSeen = IsSeen(nullptr);
    // Pieces refer to clips by their index in `_clips`, which has to be filled before any item is
    // added.
    MeasureClips(list);
    constexpr size_t ahead = 12, line = 64;
    for (size_t i = 0; i < list.Items.size(); ++i) {
        if (i + ahead < list.Items.size()) {
            // Most of the time goes into waiting for memory: ask for it early.
            const DrawingList::Item& later = list.Items[i + ahead];
            // Touches the object once per 64 bytes. A prefetch is only a hint and changes nothing
            // that the code computes.
            for (size_t part = 0; part < sizeof(Drawable); part += line) {
                __builtin_prefetch(reinterpret_cast<const char*>(later.What) + part);
            }
            for (size_t part = 0; part < sizeof(Node); part += line) {
                __builtin_prefetch(reinterpret_cast<const char*>(later.Where) + part);
            }
        }
        AddItem(list, list.Items[i]);
    }
    // Counts pieces, not items: a mesh with three parts can count three times, and the marks of
    // masks count as well.
    figures.Drawables += static_cast<int>(_pieces.size());
    programs.SetView(pass.View);
    Submit(programs, figures);
}

// ---- What is to be drawn ----

// Each clip is cut by those around it, in its own space, where it stays a rectangle however it is turned.
void Batcher::MeasureClips(const DrawingList& list) {
    // A clip's parent must stand before it in the list, because the parent's finished frame is
    // read here.
    _clips.clear();
    for (const DrawingList::Clip& clip : list.Clips) {
        const Transform3& world = clip.What->GetNode()->World();
        Transform3 inverse = world.Inverse();
        Area area = clip.What->ClipArea();
        if (clip.Parent >= 0) {
            // Leads from the parent's space into this clip's own.
            Transform3 over = inverse * list.Clips[static_cast<size_t>(clip.Parent)].What->GetNode()->World();
            Area outer = _clips[static_cast<size_t>(clip.Parent)].Local;
            // All four corners are carried over, since in a turned parent the lowest corner may be
            // any of them. Their bounding box is what cuts this clip.
            Vec2 a = over.Point(outer.Min()).XY(), b = over.Point(outer.Max()).XY();
            Vec2 c = over.Point({outer.x, outer.MaxY()}).XY(), d = over.Point({outer.MaxX(), outer.y}).XY();
            Vec2 low{std::min({a.x, b.x, c.x, d.x}), std::min({a.y, b.y, c.y, d.y})};
            Vec2 high{std::max({a.x, b.x, c.x, d.x}), std::max({a.y, b.y, c.y, d.y})};
            low = {std::max(low.x, area.x), std::max(low.y, area.y)};
            // The high corner never falls below the low one. A parent from 0 to 10 and a clip from
            // 20 to 30 give an area from 20 to 20, which is empty but not negative.
            high = {std::max(low.x, std::min(high.x, area.MaxX())), std::max(low.y, std::min(high.y, area.MaxY()))};
            area = Area::Of(low, high);
        }
        ClipFrame frame{};
        frame.Local = area;
        Vec2 center = world.Point(area.Center()).XY(), half = area.Size() / 2;
        Vec3 right = world.right * half.x, up = world.up * half.y;
        // Half the size of the upright box around the turned rectangle. With halves of 3 and 4, a
        // quarter turn gives right (0, 3) and up (-4, 0), so the reach is (4, 3).
        Vec2 reach{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
        frame.Place = {center.x - reach.x, center.y - reach.y, center.x + reach.x, center.y + reach.y};
        // An empty clip keeps zeros here, which avoids a division by zero.
        if (half.x > 0 && half.y > 0) {
            // Points of the world lie at the clip's own depth.
            Vec3 origin = inverse.Point({0, 0, world.origin.z});
            Vec2 middle = area.Center();
            // X and Y take a point of the world to -1 and 1 at the clip's edges. For an unturned
            // clip from 0 to 100, X is (1/50, 0, -1): 0 becomes -1, 50 becomes 0 and 100 becomes
            // 1.
            frame.X = {inverse.right.x / half.x, inverse.up.x / half.x, (origin.x - middle.x) / half.x, 0};
            frame.Y = {inverse.right.y / half.y, inverse.up.y / half.y, (origin.y - middle.y) / half.y, 0};
        }
        auto fade = [](float softness, float half) {
            // The softness as a share of the half size, from 1 to 65535 and so never 0. A softness
            // of 10 on a half size of 50 gives 13107.
            return static_cast<uint16_t>(1 + Clamp01(half > 0 ? softness / half : 0) * 65534);
        };
        frame.FadeX = fade(clip.What->Softness().x, half.x);
        frame.FadeY = fade(clip.What->Softness().y, half.y);
        _clips.push_back(frame);
    }
}

// Whether this pass draws what a canvas holds, or what stands in the world outside all canvases.
bool Batcher::IsSeen(const Canvas* root) const {
    // `Through` is the camera of the pass, and null in the pass that draws the overlays.
    if (!root || root->Mode() == CanvasMode::World) return _pass->Through;
    if (root->Mode() == CanvasMode::Overlay) return !_pass->Through;
    // The first test keeps a canvas without a camera from matching a pass without one.
    return _pass->Through && root->GetCamera() == _pass->Through;
}

void Batcher::AddItem(const DrawingList& list, const DrawingList::Item& item) {
    // The mask with 31 keeps the shift within the 32 possible layers.
    if (!(_pass->Layers >> (item.Where->Layer() & 31) & 1)) return;
    if (item.Root != _root) {
        _root = item.Root;
        _isRootSeen = IsSeen(_root);
    }
    if (!_isRootSeen) return;
    Color color = item.What->Tint();
    if (item.Group >= 0) color.a *= list.Groups[static_cast<size_t>(item.Group)].Alpha;
    // What can't be seen is left out before it causes any mask to be marked.
    if (color.a <= 0) return;
    // Plain white becomes the default Color32, by which Fill knows that it needn't multiply.
    Color32 tint = color == White ? Color32() : Color32(color);

    Stencil marks;
    // An item that heeds sprite masks is tested against their bit alone, and its place among the
    // nested masks isn't looked at.
    if (item.Interaction != MaskInteraction::None) {
        // The marks have to enter the order before the item that is tested against them.
        EnsureSpriteMasks(list, item.What->SortingOrder());
        marks = {.Tests = Stencil::Equal, .ReadBits = SpriteBit};
        marks.Value = item.Interaction == MaskInteraction::VisibleInsideMask ? SpriteBit : 0;
    } else if (item.Mask >= 0) {
        EnterMask(list, item.Mask);
        int depth = list.Masks[static_cast<size_t>(item.Mask)].Depth;
        // A depth of 1 also passes where an inner mask has raised the stencil to 2, so inner marks
        // can stay while their parent's content is drawn.
        marks = {.Tests = Stencil::AtLeast, .Value = static_cast<uint8_t>(depth), .ReadBits = DepthBits};
    }
    AddDrawable(*item.What, marks, tint, item.Clip, 0, false);
}

void Batcher::AddDrawable(Drawable& what, const Stencil& marks, Color32 tint, int clip, float cutoff, bool opaque) {
    const DrawnMesh& mesh = what.Geometry();
    if (mesh.Triangles.empty()) return;
    Piece piece{};
    piece.What = &mesh;
    piece.World = what.IsInWorldSpace() ? &Unmoved : &what.GetNode()->World();
    Vec2 half = mesh.Bounds.Size() / 2;
    Vec2 center = piece.World->Point(mesh.Bounds.Center()).XY();
    Vec3 right = piece.World->right * half.x, up = piece.World->up * half.y;
    Vec2 reach{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
    // The upright box around the mesh, cut to the view and the clip. It decides whether the piece
    // is dropped, and later which pieces are in each other's way, so it must not be smaller than
    // what shows.
    piece.Place = Box{center.x - reach.x, center.y - reach.y, center.x + reach.x, center.y + reach.y}.Cut(_seen);
    if (clip >= 0) piece.Place = piece.Place.Cut(_clips[static_cast<size_t>(clip)].Place);
    if (piece.Place.IsEmpty()) return;
    piece.Tint = tint;
    piece.Clip = clip;
    piece.IsOpaque = opaque;

    Look look;
    const Material& material = *what.MaterialInUse();
    look.Marks = marks;
    look.Cutoff = cutoff;
    // Looks hold representatives in place of the originals, so that equal values lead to equal
    // pointers and the pieces can share a batch.
    if (!what.OwnProperties().Empty()) look.Own = Representative(&what.OwnProperties());
    if (material.GetShader()->Source().Marks != LineMarks::None) MarkLines(material, look.Marks);
    auto add = [&](const Material& with, const Texture* picture, size_t from, size_t to) {
        // The part's or drawable's own picture comes first, then the material's, then plain white.
        if (!picture) picture = with.MainTexture().get();
        if (!picture) picture = _white.get();
        // Without a texture id or without indices nothing is added.
        if (!picture->Id() || from == to) return;
        look.DrawnWith = Representative(&with);
        look.Picture = picture;
        piece.FirstIndex = static_cast<uint32_t>(from);
        piece.IndexCount = static_cast<uint32_t>(to - from);
        AddPiece(look, piece);
    };
    // Must come before the piece itself is added, or it would be dropped along with what it
    // covers.
    if (HidesAll(what, piece, look)) DropShownBatches();
    if (mesh.Parts.empty()) return add(material, what.MainTexture(), 0, mesh.Triangles.size());
    for (size_t i = 0; i < mesh.Parts.size(); ++i) {
        const MeshPart& part = mesh.Parts[i];
        // A part reaches to where the next one begins, so the parts must be sorted by their first
        // index.
        size_t end = i + 1 < mesh.Parts.size() ? mesh.Parts[i + 1].FirstIndex : mesh.Triangles.size();
        add(part.DrawnWith ? *part.DrawnWith : material, part.Picture.get(), part.FirstIndex, end);
    }
}

// Recognises the paper of a window that fills the screen: an upright rectangle of one opaque colour over the whole view.
bool Batcher::HidesAll(Drawable& what, const Piece& piece, const Look& look) const {
    const DrawnMesh& mesh = *piece.What;
    if (mesh.Vertices.size() != 4 || mesh.Triangles.size() != 6 || !mesh.Parts.empty()) return false;
    // Rounding may leave a window's edge short of the view's, by far less than a pixel.
    const float slack = (_seen.MaxY - _seen.MinY) * 0.00002f;
    const Box& place = piece.Place;
    // The place was already cut to the view, so it can only match the view or fall short of it.
    if (place.MinX > _seen.MinX + slack || place.MaxX < _seen.MaxX - slack) return false;
    if (place.MinY > _seen.MinY + slack || place.MaxY < _seen.MaxY - slack) return false;
    // Anything that could let the ground shine through rules the piece out: transparency, a clip,
    // properties of its own or a stencil test.
    if (piece.Tint.a < 255 || piece.Clip >= 0 || look.Own || look.Marks != Stencil()) return false;
    // Any turn is refused, because the upright box would then be larger than the rectangle itself.
    if (piece.World->right.y != 0 || piece.World->up.x != 0) return false;
    if (what.MainTexture() && what.MainTexture() != _white.get()) return false;
    if (what.MaterialInUse() != App().GetRenderer().SpriteMaterial()) return false;

    unsigned corners = 0;
    const Vec2 low = mesh.Bounds.Min(), size = mesh.Bounds.Size();
    for (const DrawnMesh::Vertex& vertex : mesh.Vertices) {
        const Vec2 from = vertex.Position.XY() - low;
        const bool isCorner = (from.x == 0 || from.x == size.x) && (from.y == 0 || from.y == size.y);
        // Each corner has its own bit: 1 for low x and low y, 2 for high y, 4 for high x and 8 for
        // both high. All four are set only if each vertex is opaque and at a different corner. A
        // rectangle without width never sets 4 or 8.
        if (isCorner && vertex.Colour.a == 255) corners |= 1u << ((from.x != 0) * 2 + (from.y != 0));
    }
    return corners == 0b1111;
}

// Marks in the stencil stay, since they may still rule what follows.
void Batcher::DropShownBatches() {
    // Only the order is thinned out. The batches stay in `_batches`, as they are known by their
    // index there, but AddPiece can no longer find them.
    std::erase_if(_order,
                  [&](int number) { return _batches[static_cast<size_t>(number)].How.Marks.Changes == Stencil::Keep; });
}

// Materials count as one when their shader finds the same values in both; it doesn't read all that was set.
const Material* Batcher::Representative(const Material* material) {
    // The pointers are compared first, since comparing values costs more.
    for (const Material* known : _materials) {
        if (known == material) return known;
    }
    const std::shared_ptr<Shader>& shader = material->GetShader();
    auto valueIn = [&](const Material* of, const Properties::Value& standard) -> const Properties::Value& {
        const Properties::Value* value = of->Values().Find(standard.Name);
        // A value that isn't set counts as the shader's default, so a material that sets the
        // default is like one that leaves it out.
        return value ? *value : standard;
    };
    for (const Material* known : _materials) {
        if (known->GetShader() != shader) continue;
        bool alike = std::ranges::all_of(shader->Defaults().Values(), [&](const Properties::Value& standard) {
            return valueIn(known, standard) == valueIn(material, standard);
        });
        if (alike) return known;
    }
    _materials.push_back(material);
    return material;
}

const Properties* Batcher::Representative(const Properties* own) {
    for (const Properties* known : _properties) {
        if (*known == *own) return known;
    }
    _properties.push_back(own);
    return own;
}

// Goes down through the batches as far as nothing is in the way, and joins the lowest one that looks alike. A new batch
// is put as low as possible, to keep the way free for those to come.
void Batcher::AddPiece(const Look& look, const Piece& piece) {
    // Limits the comparisons with single pieces for one call. Giving up early may cost another
    // batch but never spoils the order.
    constexpr int mostTests = 600;
    int tests = 0;
    int joined = -1;
    size_t place = _order.size();
    while (place > 0) {
        const Batch& below = _batches[static_cast<size_t>(_order[place - 1])];
        if (below.How == look) {
            joined = _order[place - 1];
            auto isAlike = [&](int number) { return _batches[static_cast<size_t>(number)].How == look; };
            // A batch that looks alike has been found. Going further down pays only if another one
            // lies below it.
            if (std::none_of(_order.begin(), _order.begin() + static_cast<ptrdiff_t>(place) - 1, isAlike)) break;
        }
        // The piece may pass below a batch only where they don't overlap. The box of the whole
        // batch is tried first, and its pieces one by one only if that box is in the way.
        if (below.Place.Overlaps(piece.Place)) {
            // After 590 tests, a batch of 20 counts as being in the way without a look at its
            // pieces.
            bool free = tests + below.Count <= mostTests;
            for (int i = below.First; free && i >= 0; i = _pieces[static_cast<size_t>(i)].Next) {
                free = !_pieces[static_cast<size_t>(i)].Place.Overlaps(piece.Place);
            }
            tests += below.Count;
            if (!free) break;
        }
        --place;
    }
    // The pieces of a batch form a chain of indices, not of pointers, because `_pieces` moves when
    // it grows.
    int added = static_cast<int>(_pieces.size());
    _pieces.push_back(piece);
    _pieces.back().Next = -1;
    if (joined < 0) {
        // Inserting shifts only the numbers in `_order`, while batches keep their index for good.
        _order.insert(_order.begin() + static_cast<ptrdiff_t>(place), static_cast<int>(_batches.size()));
        _batches.push_back({look, piece.Place, added, added, 1});
        return;
    }
    Batch& batch = _batches[static_cast<size_t>(joined)];
    // The piece goes to the end of the chain, so pieces that overlap within a batch are still
    // drawn in the order they came.
    _pieces[static_cast<size_t>(batch.Last)].Next = added;
    batch.Last = added;
    ++batch.Count;
    batch.Place.Include(piece.Place);
}

// ---- Masks ----

void Batcher::EnterMask(const DrawingList& list, int mask) {
    auto parent = [&](int of) { return list.Masks[static_cast<size_t>(of)].Parent; };
    // Climbs from the inner mask through its parents. A mask counts as inside itself.
    auto isInside = [&](int inner, int outer) {
        while (inner >= 0 && inner != outer) inner = parent(inner);
        return inner == outer;
    };
    // Marks of inner masks don't harm what their parents hold; they go when another mask comes beside them.
    if (isInside(_openMask, mask)) return;
    // Closes masks from the innermost outwards until one holds the wanted mask. With B and C both
    // in A and B open, a call for C lowers B, stops at A and then marks C.
    while (_openMask >= 0 && !isInside(mask, _openMask)) {
        MarkMask(list, _openMask, false);
        _openMask = parent(_openMask);
    }
    if (_openMask == mask) return;
    int outer = parent(mask);
    // Parents are marked first, because each mask raises only pixels that already have its
    // parent's depth.
    if (outer != _openMask) EnterMask(list, outer);
    MarkMask(list, mask, true);
    _openMask = mask;
}

void Batcher::MarkMask(const DrawingList& list, int mask, bool enter) {
    const DrawingList::StencilMask& entry = list.Masks[static_cast<size_t>(mask)];
    // AddItem passes a cutoff of 0 for things that are shown. A mask's stays above 0 even if its
    // component asks for 0.
    float cutoff = std::max(0.001f, entry.What->AlphaCutoff());
    int inside = entry.Depth, outside = entry.Depth - 1;
    // Testing for the exact depth changes a pixel once only, even where triangles of the shape
    // overlap: after the first change it no longer matches.
    Stencil marks{.Tests = Stencil::Equal, .ReadBits = DepthBits, .WriteBits = DepthBits, .IsShown = false};
    if (entry.What->IsInverted()) {
        // An inverted mask raises the whole view first and then lowers its shape again. At depth
        // 2, pixels at 1 become 2, and those under the shape return to 1. On leaving, lowering the
        // view is enough, as the shape is already at the outer depth.
        MarkView(enter ? outside : inside, enter ? Stencil::Raise : Stencil::Lower);
        if (!enter) return;
        marks.Value = static_cast<uint8_t>(inside);
        marks.Changes = Stencil::Lower;
    } else {
        marks.Value = static_cast<uint8_t>(enter ? outside : inside);
        marks.Changes = enter ? Stencil::Raise : Stencil::Lower;
    }
    // The last argument makes Fill ignore the shape's vertex colours, so a faded shape still marks
    // fully.
    AddDrawable(*entry.Shape, marks, White, entry.Clip, cutoff, true);
}

void Batcher::MarkView(int depth, Stencil::Change change) {
    Mesh mesh;
    mesh.AddQuad(_pass->Seen, {}, White);
    // Pieces keep a pointer to `_view`, which each call fills anew. That holds because the quad is
    // the same throughout a pass.
    _view.Take(mesh);
    Look look;
    look.DrawnWith = Representative(App().GetRenderer().SpriteMaterial().get());
    look.Picture = Texture::White().get();
    look.Marks = {.Tests = Stencil::Equal,
                  .Changes = change,
                  .Value = static_cast<uint8_t>(depth),
                  .ReadBits = DepthBits,
                  .WriteBits = DepthBits,
                  .IsShown = false};
    AddPiece(look, {_seen, &_view, &Unmoved, 0, static_cast<uint32_t>(_view.Triangles.size()), White, -1, true, -1});
}

// Sprite masks mark the pixels that they cover together. Only where some of them rule a part of the order alone does
// the set change on the way.
void Batcher::EnsureSpriteMasks(const DrawingList& list, int sortingOrder) {
    _wantedSpriteMasks.clear();
    for (SpriteMask* mask : list.SpriteMasks) {
        // Keeps the order of the list, so that the comparison below finds an unchanged set equal.
        if (mask->Rules(sortingOrder)) _wantedSpriteMasks.push_back(mask);
    }
    if (_wantedSpriteMasks == _spriteMasks) return;
    // Clears the old marks before setting the new ones. The other way round, a pixel under both an
    // old and a new mask would end up without its mark.
    for (uint8_t value : {uint8_t{0}, SpriteBit}) {
        for (const SpriteMask* mask : value ? _wantedSpriteMasks : _spriteMasks) {
            Stencil marks{.Tests = Stencil::Off,
                          .Changes = Stencil::Set,
                          .Value = value,
                          .WriteBits = SpriteBit,
                          .IsShown = false};
            AddDrawable(const_cast<SpriteMask&>(*mask), marks, White, -1, std::max(0.001f, mask->AlphaCutoff()), true);
        }
    }
    _spriteMasks = _wantedSpriteMasks;
}

// Pieces that were placed before their stage leave its mark, and the lines of that stage keep off it.
void Batcher::MarkLines(const Material& material, Stencil& marks) {
    static const PropertyName reference("_LinesStencilRef");
    constexpr int insideField = 1;
    // Drops the lowest bit, so that 4 and 5 belong to the same stage.
    auto stage = static_cast<float>(material.GetInt(reference) & ~insideField);
    auto known = std::ranges::find(_lineMarks, stage);
    // Stages are numbered from 1 as they first appear in the pass, so that no stage shares the 0
    // of unmarked pixels. The number is taken before `push_back`, which may invalidate the
    // iterator.
    auto number = static_cast<int>(known - _lineMarks.begin()) + 1;
    if (known == _lineMarks.end()) _lineMarks.push_back(stage);
    // The number goes above the three lowest bits: the first stage gets 8, the second 16. From the
    // fifteenth on they share 120.
    auto value = static_cast<uint8_t>(std::min(number, 15) << 3);
    if (material.GetShader()->Source().Marks == LineMarks::Write) {
        marks = {
            .Tests = Stencil::Off, .Changes = Stencil::Set, .Value = value, .WriteBits = LineBits, .IsShown = false};
    } else if (marks.Tests == Stencil::Off) {
        marks = {.Tests = Stencil::Differs, .Value = value, .ReadBits = LineBits};
    }
}

// ---- Drawing ----

void Batcher::Fill(const Batch& batch) {
    bool more = batch.How.DrawnWith->GetShader()->Source().MoreCoordinates;
    // `_more` holds entries only for batches that use them, so such a batch counts its vertices
    // from its own start, and Submit moves the attributes there. Other batches count from the
    // start of the buffer.
    size_t base = more ? _vertexCount : 0;
    int later = batch.First;
    constexpr int ahead = 8;
    // `later` runs eight pieces ahead of the loop, so that the memory of its mesh is on the way by
    // the time it is needed.
    for (int k = 0; k < ahead && later >= 0; ++k) later = _pieces[static_cast<size_t>(later)].Next;
    for (int i = batch.First; i >= 0; i = _pieces[static_cast<size_t>(i)].Next) {
        if (later >= 0) {
            const Piece& next = _pieces[static_cast<size_t>(later)];
            __builtin_prefetch(next.What->Vertices.data());
            __builtin_prefetch(next.What->Vertices.data() + 2);
            __builtin_prefetch(next.What->Triangles.data());
            later = next.Next;
        }
        const Piece& piece = _pieces[static_cast<size_t>(i)];
        const DrawnMesh& mesh = *piece.What;
        const uint32_t* triangles = mesh.Triangles.data() + piece.FirstIndex;
        uint32_t low = 0, high = static_cast<uint32_t>(mesh.Vertices.size());
        // A part takes along only the span of vertices that its indices use: with indices from 4
        // to 7, four vertices are copied. AddDrawable adds no empty range, so there is a smallest
        // and a largest one.
        if (piece.IndexCount != mesh.Triangles.size()) {
            auto [min, max] = std::minmax_element(triangles, triangles + piece.IndexCount);
            low = *min;
            high = *max + 1;
        }
        size_t first = _vertexCount;
        _vertexCount += high - low;
        // The vector only grows and is reused from pass to pass. `_vertexCount`, not its size,
        // tells how much of it is valid.
        if (_vertices.size() < _vertexCount) _vertices.resize(_vertexCount);
        Vertex* out = _vertices.data() + first;
        const Transform3& world = *piece.World;
        bool isTinted = !(piece.Tint == Color32());
        const ClipFrame* clip = piece.Clip >= 0 ? &_clips[static_cast<size_t>(piece.Clip)] : nullptr;
        for (const DrawnMesh::Vertex* in = mesh.Vertices.data() + low; in < mesh.Vertices.data() + high; ++in, ++out) {
            Vec3 p = in->Position;
            // The vertices are moved into the world here, since one draw call covers pieces with
            // different transforms.
            out->X = world.right.x * p.x + world.up.x * p.y + world.forward.x * p.z + world.origin.x;
            out->Y = world.right.y * p.x + world.up.y * p.y + world.forward.y * p.z + world.origin.y;
            out->Colour = piece.IsOpaque ? Color32() : isTinted ? Times(in->Colour, piece.Tint) : in->Colour;
            out->uv0 = in->uv0;
            if (clip) {
                out->ClipX = clip->X.x * out->X + clip->X.y * out->Y + clip->X.z;
                out->ClipY = clip->Y.x * out->X + clip->Y.y * out->Y + clip->Y.z;
                out->FadeX = clip->FadeX;
                out->FadeY = clip->FadeY;
            } else {
                // Without a clip each vertex lies at the middle of an imaginary one with the
                // widest fade.
                out->ClipX = out->ClipY = 0;
                out->FadeX = out->FadeY = 65535;
            }
        }
        if (more) {
            for (uint32_t v = low; v < high; ++v) {
                // A mesh without these coordinates gets default ones, to keep `_more` in step with
                // the vertices.
                _more.push_back(mesh.More.empty() ? DrawnMesh::MoreCoordinates() : mesh.More[v]);
            }
        }
        size_t firstIndex = _indices.size();
        _indices.resize(firstIndex + piece.IndexCount);
        // May wrap around, which unsigned arithmetic undoes: with the first vertex at 0 and `low`
        // at 4 the shift is -4, and index 4 becomes 0.
        auto shift = static_cast<uint32_t>(first - base) - low;
        for (uint32_t k = 0; k < piece.IndexCount; ++k) _indices[firstIndex + k] = triangles[k] + shift;
    }
}

void Batcher::PointAttributes(size_t firstVertex, size_t firstMore, bool more) const {
    auto at = [&](size_t offset) { return reinterpret_cast<const void*>(firstVertex * sizeof(Vertex) + offset); };
    // glVertexAttribPointer remembers the buffer bound at its call, so each buffer is bound before
    // its attributes are set.
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, X)));
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, Colour)));
    glVertexAttribPointer(2, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv0)));
    glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, ClipX)));
    // Normalised, so 65535 reaches the shader as 1.
    glVertexAttribPointer(4, 2, GL_UNSIGNED_SHORT, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, FadeX)));
    for (GLuint i = 0; i < 5; ++i) glEnableVertexAttribArray(i);
    if (more) glBindBuffer(GL_ARRAY_BUFFER, _moreBuffer);
    for (GLuint i = 0; i < 3; ++i) {
        if (more) {
            constexpr size_t size = sizeof(DrawnMesh::MoreCoordinates);
            glVertexAttribPointer(5 + i, 4, GL_FLOAT, GL_FALSE, size,
                                  reinterpret_cast<const void*>(firstMore * size + i * sizeof(Vec4)));
            glEnableVertexAttribArray(5 + i);
        } else {
            // A disabled attribute reads a constant, so batches without further coordinates never
            // reach into `_moreBuffer`.
            glDisableVertexAttribArray(5 + i);
        }
    }
}

void Batcher::Submit(Programs& programs, DrawingFigures& figures) {
    _vertexCount = 0;
    _more.clear();
    _indices.clear();
    _runs.clear();
    for (int number : _order) {
        const Batch& batch = _batches[static_cast<size_t>(number)];
        // Noted before the batch is filled, so a run starts where the previous one ended.
        _runs.push_back({_indices.size(), _vertexCount, _more.size()});
        Fill(batch);
    }
    if (_indices.empty()) return;
    if (!_array) {
        glGenVertexArrays(1, &_array);
        for (GLuint* buffer : {&_vertexBuffer, &_moreBuffer, &_indexBuffer}) glGenBuffers(1, buffer);
    }
    // The binding of the index buffer belongs to the vertex array, which must therefore be bound
    // before the upload.
    glBindVertexArray(_array);
    auto upload = [](GLenum target, GLuint buffer, const auto& data) {
        glBindBuffer(target, buffer);
        glBufferData(target, static_cast<GLsizeiptr>(data.size() * sizeof data[0]), data.data(), GL_STREAM_DRAW);
    };
    // Leaves out the remains of larger passes behind `_vertexCount`.
    upload(GL_ARRAY_BUFFER, _vertexBuffer, std::span(_vertices).first(_vertexCount));
    if (!_more.empty()) upload(GL_ARRAY_BUFFER, _moreBuffer, _more);
    upload(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer, _indices);
    PointAttributes(0, 0, false);

    glEnable(GL_BLEND);
    // Expects colours already multiplied by their alpha. One with alpha 0 is purely added to what
    // is behind it.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_STENCIL_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // Describes the state set just above, with no stencil test and all colours written. Apply
    // relies on it to skip what is already in force.
    _appliedStencil = {};
    for (size_t i = 0; i < _order.size(); ++i) {
        const Batch& batch = _batches[static_cast<size_t>(_order[i])];
        size_t end = i + 1 < _runs.size() ? _runs[i + 1].FirstIndex : _indices.size();
        bool more = batch.How.DrawnWith->GetShader()->Source().MoreCoordinates;
        // The indices of this batch start at 0, so the attributes are moved to its first vertex,
        // and back again after the call.
        if (more) PointAttributes(_runs[i].FirstVertex, _runs[i].FirstMore, true);
        Apply(batch.How, programs);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - _runs[i].FirstIndex), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(_runs[i].FirstIndex * sizeof(uint32_t)));
        if (more) PointAttributes(0, 0, false);
        ++figures.Calls;
    }
    figures.Triangles += static_cast<int>(_indices.size() / 3);
    glBindVertexArray(0);
    // Clearing obeys the colour and stencil masks, so both are opened again for whatever follows.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(0xFF);
}

void Batcher::Apply(const Look& look, Programs& programs) {
    glBindTexture(GL_TEXTURE_2D, look.Picture->Id());
    programs.Use(*look.DrawnWith->GetShader(), *look.DrawnWith, look.Own, look.Cutoff, look.Picture->Size());
    const Stencil& marks = look.Marks;
    // Neighbouring batches often share their marks, and then no stencil call is needed.
    if (marks == _appliedStencil) return;
    _appliedStencil = marks;
    GLboolean shown = marks.IsShown ? GL_TRUE : GL_FALSE;
    glColorMask(shown, shown, shown, shown);
    if (marks.Tests == Stencil::Off && marks.Changes == Stencil::Keep) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    // Indexed by the values of `Tests` and `Changes`, so the entries must follow the order of
    // those enumerators. GL compares the given value with the stored one: GL_LEQUAL passes if the
    // wanted depth is at most the stored one.
    constexpr GLenum tests[] = {GL_ALWAYS, GL_LEQUAL, GL_EQUAL, GL_NOTEQUAL};
    constexpr GLenum changes[] = {GL_KEEP, GL_INCR, GL_DECR, GL_REPLACE};
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(tests[marks.Tests], marks.Value, marks.Tests == Stencil::Off ? 0xFF : marks.ReadBits);
    // Only pixels that pass the test are changed, and of these only the bits in `WriteBits`.
    glStencilOp(GL_KEEP, GL_KEEP, changes[marks.Changes]);
    glStencilMask(marks.WriteBits);
}

}  // namespace vellicor::engine
