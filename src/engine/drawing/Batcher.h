#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Programs.h"

namespace vellicor::engine {

class Camera;
class SpriteMask;
struct DrawingFigures;

// Draws a list with as few calls as it can. Things that look alike are drawn together, also when others come between
// them in the order, as long as these others don't overlap them: then nobody sees the difference. That holds for marks
// in the stencil too, so masks beside each other take one call. What lies below a window's opaque paper is left out.
class Batcher {
public:
    // What is drawn this time: the part of the world in view, and what belongs to it.
    struct Pass {
        Programs::View View;
        Area Seen;
        unsigned Layers = ~0u;
        const Camera* Through = nullptr;  // null for the overlay canvases
    };

    Batcher();
    ~Batcher();
    Batcher(const Batcher&) = delete;
    Batcher& operator=(const Batcher&) = delete;

    void Draw(const DrawingList& list, const Pass& pass, Programs& programs, DrawingFigures& figures);

private:
    struct Box {
        float MinX, MinY, MaxX, MaxY;
        bool Overlaps(const Box& o) const { return MinX < o.MaxX && o.MinX < MaxX && MinY < o.MaxY && o.MinY < MaxY; }
        bool IsEmpty() const { return MinX >= MaxX || MinY >= MaxY; }
        Box Cut(const Box& o) const {
            return {std::max(MinX, o.MinX), std::max(MinY, o.MinY), std::min(MaxX, o.MaxX), std::min(MaxY, o.MaxY)};
        }
        void Include(const Box& o) {
            *this = {std::min(MinX, o.MinX), std::min(MinY, o.MinY), std::max(MaxX, o.MaxX), std::max(MaxY, o.MaxY)};
        }
    };
    // How the stencil is tested and changed.
    struct Stencil {
        enum Test : uint8_t { Off, AtLeast, Equal, Differs };
        enum Change : uint8_t { Keep, Raise, Lower, Set };
        Test Tests = Off;
        Change Changes = Keep;
        uint8_t Value = 0, ReadBits = 0, WriteBits = 0;
        bool IsShown = true;  // else only the stencil changes
        bool operator==(const Stencil&) const = default;
    };
    struct Look {
        const Material* DrawnWith = nullptr;
        const Properties* Own = nullptr;
        const Texture* Picture = nullptr;
        Stencil Marks;
        float Cutoff = 0;
        bool operator==(const Look&) const = default;
    };
    // A run of a mesh's triangles.
    struct Piece {
        Box Place;
        const DrawnMesh* What;
        const Transform3* World;
        uint32_t FirstIndex, IndexCount;
        Color32 Tint;
        int Clip;
        bool IsOpaque;  // masks count with their shape alone
        int Next;
    };
    struct Batch {
        Look How;
        Box Place;
        int First, Last, Count;
    };
    struct ClipFrame {
        Area Local;  // what is left of the clip, in its node's space
        Box Place;   // the same in the world
        Vec4 X, Y;   // world to -1..1: factors of x and y, and a constant
        uint16_t FadeX, FadeY;
    };
    struct Vertex {
        float X, Y;
        Color32 Colour;
        Vec4 uv0;
        float ClipX, ClipY;
        uint16_t FadeX, FadeY;
    };

    void MeasureClips(const DrawingList& list);
    bool IsSeen(const Canvas* root) const;
    void AddItem(const DrawingList& list, const DrawingList::Item& item);
    void AddDrawable(Drawable& what, const Stencil& marks, Color32 tint, int clip, float cutoff, bool opaque);
    bool HidesAll(Drawable& what, const Piece& piece, const Look& look) const;
    void DropShownBatches();
    void AddPiece(const Look& look, const Piece& piece);
    const Material* Representative(const Material* material);
    const Properties* Representative(const Properties* own);

    // Stencil bits: how many masks of the interface surround a pixel; the mark of a stage's lines; sprite masks.
    static constexpr uint8_t DepthBits = 0x07, LineBits = 0x78, SpriteBit = 0x80;
    void EnterMask(const DrawingList& list, int mask);
    void MarkMask(const DrawingList& list, int mask, bool enter);
    void MarkView(int depth, Stencil::Change change);
    void EnsureSpriteMasks(const DrawingList& list, int sortingOrder);
    void MarkLines(const Material& material, Stencil& marks);

    void Fill(const Batch& batch);
    void Submit(Programs& programs, DrawingFigures& figures);
    void Apply(const Look& look, Programs& programs);
    void PointAttributes(size_t firstVertex, size_t firstMore, bool more) const;

    const Pass* _pass = nullptr;
    std::shared_ptr<Texture> _white;
    Box _seen{};
    const Canvas* _root = nullptr;  // of the last item
    bool _isRootSeen = false;
    std::vector<ClipFrame> _clips;
    std::vector<Piece> _pieces;
    std::vector<Batch> _batches;
    std::vector<int> _order;  // of the batches
    std::vector<const Material*> _materials;
    std::vector<const Properties*> _properties;
    int _openMask = -1;
    std::vector<const SpriteMask*> _spriteMasks, _wantedSpriteMasks;
    std::vector<float> _lineMarks;
    DrawnMesh _view;  // a rectangle over all that is seen

    std::vector<Vertex> _vertices;  // never shrinks, since growing it again would clear what is overwritten anyway
    size_t _vertexCount = 0;
    std::vector<DrawnMesh::MoreCoordinates> _more;
    std::vector<uint32_t> _indices;
    struct Run {
        size_t FirstIndex, FirstVertex, FirstMore;
    };
    std::vector<Run> _runs;  // one a batch, in their order
    unsigned _vertexBuffer = 0, _moreBuffer = 0, _indexBuffer = 0, _array = 0;
    Stencil _appliedStencil;
};

}  // namespace vellicor::engine
